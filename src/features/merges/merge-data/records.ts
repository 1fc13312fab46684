import type { FamilyCodeMember } from '@/session/records';
import { mergeStatus } from '@/shared-views/members/merge-status';
import type { FamilyUpdateStatus, MemberSearchResult } from '@/shared-views/members/records';

import {
  isSame,
  philName,
  type Code,
  type FamilyCodeMerge,
  type MergeEligibility,
  type MergeFCEntry,
} from '../records';

/** What the member was found by. The request begins with the same kind of code. */
export type MergeType = 'FC' | 'S.No.';

export type Found =
  { mergeType: 'FC'; info: FamilyUpdateStatus } | { mergeType: 'S.No.'; info: MemberSearchResult };

/** The member for whom a request is made, whichever search has found him. */
export type Subject = {
  mergeType: MergeType;
  /** For a merged record, the serial number of the primary one. */
  serial: string | number;
  fullName?: string;
  /** His name in the philanthropy office's records. Only set if he was found by family code. */
  philName?: string;
  familyCode?: Code;
  memberCode?: Code;
  /** 2 active, 3 inactive. */
  memStatus?: Code;
  lastOffering?: string;
  /** Only set if he was found by serial number. */
  record?: MemberSearchResult;
};

export function subjectOf({ mergeType, info }: Found): Subject {
  if (mergeType === 'FC') {
    return {
      mergeType,
      serial: info.mk!,
      fullName: info.memberName || info.philName,
      philName: info.philName,
      familyCode: info.fc,
      memberCode: info.mc,
      lastOffering: info.lastIvDate,
    };
  }
  return {
    mergeType,
    serial: info.primaryMemKey || info.memberKey,
    fullName: info.fullName,
    familyCode: info.memberFamilyCode,
    memberCode: info.phlMemberCode,
    memStatus: info.memStatus,
    record: info,
  };
}

/** What the worker puts together, without what was merged earlier. */
export type MergeForm = {
  subject: Subject;
  serials: MemberSearchResult[];
  people: FamilyCodeMember[];
  /** The person whose family code stays when family codes are merged. */
  primary?: MergeFCEntry;
  /** Absent until something is typed. */
  comments?: string;
};

/** A serial number that was merged with the member's, or is to be. */
type SerialMerge = {
  memKey?: Code;
  memberCode?: Code;
  familyCode?: Code;
  statusId?: Code;
  fullName?: string | null;
  guardianName?: string | null;
};

export type SlMergeHistory = {
  /** The serial number that was looked up is the primary one of its merge. */
  isPrimary?: boolean;
  primaryMemKey?: string | number | null;
  mergeDetails?: SerialMerge[] | null;
};

export type SerialHistory = {
  isPrimary: boolean;
  primaryMemKey?: string | number | null;
  merges: SerialMerge[];
  /** The member's own records, listed before the worker has added any. */
  records: MemberSearchResult[];
};

/** Every request was rejected: the record that was found is still the member's own. */
export const isUntouched = ({ isPrimary, mergeDetails }: SlMergeHistory) =>
  !isPrimary &&
  Boolean(mergeDetails?.length) &&
  mergeDetails!.every(({ statusId }) => mergeStatus(statusId).isRejected);

/** Nothing more can be requested until a reviewer has looked at one of the requests. */
export const waitsForReview = ({ isPrimary, merges }: SerialHistory) =>
  !isPrimary &&
  merges.length > 0 &&
  merges.every(({ statusId }) => mergeStatus(statusId).outcome === 'Pending');

export type FamilyHistory = {
  merges: FamilyCodeMerge[];
  /** The primary family code so far, and how its card names the person. */
  own: MergeFCEntry;
  ownName: string;
};

export const primaryOf = (merges: FamilyCodeMerge[]) =>
  merges.find(({ primary_flag }) => isSame(primary_flag, 1));

/** The last word is the surname. */
function splitName(fullName: string) {
  const words = fullName.split(' ');
  const surname = words.length > 1 ? words.pop()! : '';
  return { memName: words.join(' ').trim(), sn: surname };
}

export function familyHistoryOf(
  { prevFCMergedata, kxMemkeyUpdateDetails: record = {} }: MergeEligibility,
  subject: Subject,
): FamilyHistory {
  const merges = prevFCMergedata ?? [];
  const primary = primaryOf(merges);
  if (primary) {
    const own = {
      fc: primary.family_code,
      mc: primary.member_code,
      memName: primary.phl_mem_name,
      sn: primary.phl_mem_surname,
      lastIVDate: primary.last_istavrity_date,
    };
    return { merges, own, ownName: philName(primary) };
  }
  const own = {
    fc: record.mem_family_code || subject.familyCode,
    mc: record.phl_member_code || subject.memberCode,
    ...splitName(record.mem_full_name || subject.philName || subject.fullName || ''),
    lastIVDate: record.last_istavrity_date || subject.lastOffering,
  };
  return { merges, own, ownName: philName(record) };
}
