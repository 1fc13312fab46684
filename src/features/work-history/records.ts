import { parseYMDToDate } from '@/common/dates';
import type { MemberUpdateRecord } from '@/features/member-update';
import { DA_RESET, isRejected } from '@/shared-views/members/record-status';

type Code = number | string | null;

/** One correction that the signed-in worker has filed. */
export type MemberUpdateRow = MemberUpdateRecord & {
  /** The initiation date, as the service writes it. */
  memberShipDate?: string | null;
  rejectedReason?: string | null;
  updatedAt?: string | null;
};

/** A member's record can be corrected several times, but not twice at the same moment. */
export const idOfUpdate = ({ memberKey, updatedAt }: MemberUpdateRow) =>
  memberKey && updatedAt ? `${memberKey} ${updatedAt}` : undefined;

const timeOf = ({ updatedAt }: MemberUpdateRow) => Number(parseYMDToDate(updatedAt) ?? NaN);

/** Whether `one` is a later correction of the same member. False if either time is missing. */
export const isNewer = (one: MemberUpdateRow, other: MemberUpdateRow) =>
  String(one.memberKey) === String(other.memberKey) && timeOf(one) > timeOf(other);

/** One decision of a reviewer. */
export type ReviewHistoryRow = {
  memKey?: number | string | null;
  dikshyarthiName?: string | null;
  guardianName?: string | null;
  state?: string | null;
  district?: string | null;
  modifiedDate?: string | null;
  recordStatus?: Code;
  rejectReason?: string | null;
};

/** A rejected or reset record goes back to the worker. */
export const isSentBack = (status: Code | undefined) =>
  isRejected(status) || Number(status) === DA_RESET;

/** The filters of all tabs. Each tab uses some of them. */
export type HistoryFilter = {
  /** Undefined in "Member Updates" stands for the worker's own state. */
  state?: string;
  district?: string;
  /** One of the tab's statuses; undefined for all of them. */
  status?: string;
  serial?: string;
  name?: string;
  address?: string;
};

/**
 * The filter for all rows of a tab. Its empty texts are sent, unlike fields left empty in the
 * panel. "Member Updates" has none, because the service needs a state there.
 */
export const startOf = (tab: string): HistoryFilter =>
  tab === 'Member Updates' ? {} : { state: '', district: '' };

/** The statuses that each tab can be narrowed to. */
export const statusesOf: Record<string, string[]> = {
  'Member Updates': ['REJECTED'],
  'Merged FCs': ['Rejected'],
  'District Review History': ['DA Approved', 'DA Rejected', 'DA Reset'],
  'Final Review History': ['SU Approved', 'SU Rejected', 'SU Checked', 'SU Reset'],
};
