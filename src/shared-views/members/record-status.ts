import type { CardRow } from '../cards/record-card';

// The codes of the service's status catalogue: how far the correction of a member's record has
// come. A field worker (FW) files it, a district administrator (DA) reviews it, then a super user
// (SU). Only the service decides which status a record gets. `useStatusText` gives the texts.
export const NOT_UPDATED = 0;
export const FW_IN_PROGRESS = 1;
export const FW_COMPLETED = 2;
export const DA_RESET = 3;
export const FW_PENDING = 4;
export const DA_APPROVED = 5;
export const DA_REJECTED = 6;
export const SU_PENDING = 7;
export const SU_REJECTED = 8;
export const SU_APPROVED = 9;
export const SU_CHECKED = 10;
export const MERGED = 11;

/** A reviewer has agreed to the correction. */
export const APPROVED = [DA_APPROVED, SU_PENDING, SU_APPROVED, SU_CHECKED];

/** A reviewer has rejected the last correction. */
export const isRejected = (code: number | string | null | undefined) =>
  [DA_REJECTED, SU_REJECTED].includes(Number(code));

// What the field worker found the member to be (`memStatus`). Until then it is UNDETERMINED.
export const UNDETERMINED = 1;
export const ACTIVE = 2;
export const INACTIVE = 3;

export const updatedAs: Record<string, string> = { [ACTIVE]: 'Active', [INACTIVE]: 'Inactive' };

// The texts of the catalogue's codes.
const done = ['DA Approved', 'FW Completed', 'SU Approved', 'Merged'];
const open = ['FW Pending', 'DA Rejected', 'SU Rejected'];

/**
 * A record's status for the line of a card: the service's text, and a mark for what it means. `by`
 * is the user who looked in vain for the member's record.
 */
export function recordStatus(status?: string | null, by?: string): Pick<CardRow, 'value' | 'mark'> {
  if (!status) return { value: status };
  const mark = done.includes(status) ? 'check' : open.includes(status) ? 'alert' : undefined;
  return { value: status === 'KXNF Added' && by ? `${status}\n(by ${by})` : status, mark };
}
