import type { CardRow } from '../cards/record-card';

/** By the code of a record: a reviewer has rejected its last correction. */
export const isRejected = (code: number | string | null | undefined) =>
  [6, 8].includes(Number(code));

const done = ['DA Approved', 'FW Completed', 'SU Approved', 'Merged'];
const open = ['FW Pending', 'DA Rejected', 'SU Rejected'];

/**
 * A record's status for the line of a card: as the service words it, and what it means at a glance.
 * `by` is who looked in vain for the member's record.
 */
export function recordStatus(status?: string | null, by?: string): Pick<CardRow, 'value' | 'mark'> {
  if (!status) return { value: status };
  const mark = done.includes(status) ? 'check' : open.includes(status) ? 'alert' : undefined;
  return { value: status === 'KXNF Added' && by ? `${status}\n(by ${by})` : status, mark };
}
