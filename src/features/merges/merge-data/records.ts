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

/** By what the member was found, and which of his codes the request begins with. */
export type MergeType = 'FC' | 'S.No.';

export type Found =
  { mergeType: 'FC'; info: FamilyUpdateStatus } | { mergeType: 'S.No.'; info: MemberSearchResult };

/** For whom a request is made, whichever search has found him. */
export type Subject = {
  mergeType: MergeType;
  /** Of a merged record, that of the primary one. */
  serial: string | number;
  fullName?: string;
  /** In the philanthropy office's records; only where he was found by family code. */
  philName?: string;
  familyCode?: Code;
  memberCode?: Code;
  /** 2 active, 3 inactive. */
  memStatus?: Code;
  lastOffering?: string;
  /** Only where he was found by serial number. */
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

/** What the worker puts together. What was merged earlier is none of it. */
export type MergeForm = {
  subject: Subject;
  serials: MemberSearchResult[];
  people: FamilyCodeMember[];
  /** The person whose family code stays, once family codes are to be merged. */
  primary?: MergeFCEntry;
  /** Only there once something was typed. */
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
  /** The serial number asked for is the primary one of its merge. */
  isPrimary?: boolean;
  primaryMemKey?: string | number | null;
  mergeDetails?: SerialMerge[] | null;
};

export type SerialHistory = {
  isPrimary: boolean;
  primaryMemKey?: string | number | null;
  merges: SerialMerge[];
  /** The records that are there without any request: the member's own. */
  records: MemberSearchResult[];
};

/** Nothing of what was asked for has come about: the found record still is the member's own. */
export const isUntouched = ({ isPrimary, mergeDetails }: SlMergeHistory) =>
  !isPrimary &&
  Boolean(mergeDetails?.length) &&
  mergeDetails!.every(({ statusId }) => mergeStatus(statusId).isRejected);

/** More can't be asked for until a reviewer has looked at one of the requests. */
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
