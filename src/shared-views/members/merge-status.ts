type MergeStatus = {
  /** Who decided what; undefined for a request that was deleted or has an unknown status. */
  decision?: string;
  /** What became of the request. */
  outcome: string;
  isRejected?: boolean;
};

const statuses: Record<string, MergeStatus> = {
  1: { decision: 'Pending', outcome: 'Pending' },
  2: { decision: 'Approved by DA', outcome: 'Merged' },
  3: { decision: 'Rejected by DA', outcome: 'Rejected', isRejected: true },
  4: { decision: 'Approved by SU', outcome: 'Merged' },
  5: { decision: 'Rejected by SU', outcome: 'Rejected', isRejected: true },
  6: { outcome: 'Deleted' },
};

/** The meaning of the status code of a request to merge family codes or serial numbers. */
export const mergeStatus = (code: string | number | null | undefined): MergeStatus =>
  statuses[String(code)] ?? { outcome: 'Unknown' };
