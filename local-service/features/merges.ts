import { Refusal, type Operations } from '../operation';
import type { Member, PhilPerson } from '../records';
import { choiceOf, familyOf, findMember, findPerson, personOf } from '../shared/members';
import {
  familyMerges,
  isApproved,
  mergeStatus,
  requestFamilyMerges,
  requestSerialMerges,
  serialMerges,
  type FamilyMerge,
} from '../shared/merges';
import { userName } from '../shared/staff';
import type { Store } from '../store';

const { approvedBySuperUser, pending } = mergeStatus;

const philFields = (person?: PhilPerson) => ({
  phl_mem_name: person?.name,
  phl_mem_surname: person?.surname,
  last_istavrity_date: person?.lastOffering,
});

// Family codes

const familyRow = (store: Store, merge: FamilyMerge) => {
  const person = findPerson(store, merge.memberCode);
  return {
    family_code: person?.familyCode,
    member_code: merge.memberCode,
    ...philFields(person),
    record_status: merge.status,
  };
};

/** After an approved merge one family code is primary: the record's own if no other is marked. */
function familyHistory(store: Store, member: Member, merges: FamilyMerge[]) {
  const rows = merges.map((merge) => ({
    ...familyRow(store, merge),
    mem_key: member.memberKey,
    primary_flag: merge.isPrimary && isApproved(merge) ? 1 : 0,
    requestorName: userName(store, merge.by),
  }));
  const person = personOf(store, member);
  if (!person || !merges.some(isApproved) || rows.some((row) => row.primary_flag)) return rows;
  const own = {
    family_code: person.familyCode,
    member_code: person.code,
    ...philFields(person),
    mem_key: member.memberKey,
    primary_flag: 1,
    record_status: approvedBySuperUser,
  };
  return [own, ...rows];
}

function eligibility(store: Store, member: Member) {
  const merges = familyMerges(store).filter(({ into }) => into === member.memberKey);
  const person = personOf(store, member);
  return {
    memberDetails: {
      mem_key: member.memberKey,
      mem_full_name: member.fullName,
      mem_guardian_name: member.guardianName,
      mem_ritwiki_name: member.ritwikName,
      updated_by_fw: userName(store, member.updatedBy),
      mem_family_code: member.memberFamilyCode,
      ...philFields(person),
    },
    FCdata: merges.map((merge) => ({
      ...familyRow(store, merge),
      isRejected: merge.status === pending || isApproved(merge) ? 0 : 1,
      fw_updated_by: merge.by,
      rejectedReason: merge.reason,
    })),
    prevFCMergedata: merges.length ? familyHistory(store, member, merges) : null,
    kxMemkeyUpdateDetails: {
      mem_family_code: member.memberFamilyCode,
      mem_full_name: member.fullName,
      phl_member_code: member.memCode,
      ...philFields(person),
    },
  };
}

type Entry = { mc: string; isPrimary?: boolean };

/** Leaves out the member's own family code, which may be among those to merge. */
const requestedOf = (member: Member, entries: Entry[], comments = '') =>
  entries
    .filter(({ mc }) => mc !== member.memCode)
    .map(({ mc, isPrimary }) => ({
      into: member.memberKey,
      memberCode: mc,
      isPrimary,
      comments,
    }));

// Serial numbers

/** All requests to merge into the member's primary record, which may be his own; or null. */
function serialHistory(store: Store, member: Member) {
  const requests = serialMerges(store);
  const asPart = requests.find(
    (merge) =>
      merge.memberKey === member.memberKey && (isApproved(merge) || merge.status === pending),
  );
  const into = asPart?.into ?? member.memberKey;
  const group = requests.filter((merge) => merge.into === into);
  if (!group.length) return null;
  const hasPrimary = group.some(isApproved);
  const detailsOf = (memberKey: number, statusId: number) => {
    const { memCode, memberFamilyCode, fullName, guardianName } = findMember(store, memberKey);
    return {
      ...{ memKey: memberKey, memberCode: memCode, familyCode: memberFamilyCode },
      ...{ statusId, fullName, guardianName },
    };
  };
  return {
    isPrimary: hasPrimary && into === member.memberKey,
    primaryMemKey: hasPrimary ? into : null,
    mergeDetails: [
      ...(hasPrimary ? [detailsOf(into, approvedBySuperUser)] : []),
      ...group.map((merge) => detailsOf(merge.memberKey, merge.status)),
    ],
  };
}

export const mergesOperations: Operations = {
  'GET v1/members/merge-family-code/:memKey': ({ store, path }) => ({
    data: eligibility(store, findMember(store, path.memKey)),
  }),
  'POST v1/members/merge-family-code/:memKey': ({ store, user, path, body }) => {
    const member = findMember(store, path.memKey);
    requestFamilyMerges(store, user, requestedOf(member, body.fcData, body.comments));
    return { message: 'Merge requested successfully' };
  },
  'GET v1/philFamilyMembers/:familyCode': ({ store, path }) => ({
    data: familyOf(store, path.familyCode).map(choiceOf),
  }),

  'GET v1/member/sl/merge/check': ({ store, query }) => ({
    data: serialHistory(store, findMember(store, query.memKey)),
  }),
  'GET v1/member/fc/merge/check': ({ store, query }) => {
    const isTaken = familyMerges(store).some(
      (merge) => merge.memberCode === query.mc && (isApproved(merge) || merge.status === pending),
    );
    if (isTaken) throw new Refusal('This member is part of another merge request');
    return {};
  },
  'POST v1/member/sl/FC/merge/request': ({ store, user, body }) => {
    const { slMergeReqData: serials, fcMergeReqData: families, comments = '' } = body;
    if (serials) {
      // If no primary record is named, the last one takes the others in.
      const keys = serials.mergeRequestMemKeys.map(Number) as number[];
      const into = Number(serials.primaryMemKey ?? keys.at(-1));
      const others = keys.filter((memberKey) => memberKey !== into);
      requestSerialMerges(
        store,
        user,
        others.map((memberKey) => ({ into, memberKey, comments, source: 'FWREQUESTED' })),
      );
    }
    if (families) {
      const member = findMember(store, families.memKey);
      requestFamilyMerges(store, user, requestedOf(member, families.fcData, comments));
    }
    return { message: 'Merge request submitted successfully' };
  },
};
