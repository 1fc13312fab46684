/** A panja, by which a worker is entitled to his work; it must be renewed from time to time. */
export type PanjaCard = {
  workerType?: string;
  familyCode?: string;
  lastPanjaRenew?: string | null;
  panjaDate?: string | null;
  /** Year and month, such as 202506. */
  panjaRenewDewOn?: number | string | null;
  pendingPanjaRenewal?: boolean;
};
