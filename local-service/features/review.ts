import { formatDate } from '../../src/common/dates';
import { areaOf, count, figuresByArea, type Area } from '../areas';
import { isBetween } from '../days';
import { equals, matchesFilter, pageOf } from '../lists';
import { Refusal, type Call, type Operations } from '../operation';
import { recordStatuses, type Member, type RecordStatus } from '../records';
import {
  amendCorrection,
  correctionsOf,
  reviewCorrection,
  type Correction,
} from '../shared/corrections';
import {
  addressOf,
  familyOf,
  findMember,
  findPerson,
  memberFigures,
  membersIn,
  personOf,
  philNameOf,
} from '../shared/members';
import {
  familyMerges,
  mergeStatus,
  reviewMerges,
  serialMerges,
  type FamilyMerge,
  type SerialMerge,
} from '../shared/merges';
import { findUser, userName } from '../shared/staff';
import type { Store } from '../store';
import { nameOf, type User } from '../users';

const placeNames = ({ state, district }: Area) => ({ stateName: state, districtName: district });

// Updated records

/** What waits for a reviewer of this level. */
const waiting: Record<User['level'], RecordStatus[]> = {
  fw: ['FW Completed'],
  da: ['FW Completed'],
  su: ['DA Approved', 'SU Pending'],
};

const waitsFor =
  ({ level }: User) =>
  ({ recordStatus }: Member) =>
    waiting[level].includes(recordStatuses[recordStatus]);

/** The app's names for the statuses that a list can be narrowed to. */
const reviewStatuses: Record<string, RecordStatus> = {
  approved: 'DA Approved',
  rejected: 'DA Rejected',
  pending: 'FW Completed',
  reviewed: 'SU Checked',
  surejected: 'SU Rejected',
  suapproved: 'SU Approved',
  merged: 'Merged',
};

const memberStatuses: Record<string, number> = { active: 2, inactive: 3 };

const staffFields = (user: User | undefined, prefix: string) =>
  user && {
    [`${prefix}contact_number`]: user.profile.contact_number,
    [`${prefix}email_id`]: user.email,
    [`${prefix}pincode`]: user.profile.pincode,
    [`${prefix}address`]: user.profile.address,
    [`${prefix}district_name`]: user.profile.district_name,
    [`${prefix}state_name`]: user.profile.state_name,
  };

/** The cycles of a record on which a reviewer has decided. */
const endedCycles = (store: Store, member: Member) =>
  correctionsOf(store, member).filter(({ reviews }) => reviews.length);

const reviewerOf = (store: Store, member: Member) =>
  findUser(store, correctionsOf(store, member).at(-1)?.reviews[0]?.by);

function recordUnderReview(store: Store, member: Member) {
  const worker = findUser(store, member.updatedBy);
  const reviewer = reviewerOf(store, member);
  return {
    ...member,
    philFirstName: member.memName,
    philLastName: member.memSurname,
    lastIVDate: formatDate(personOf(store, member)?.lastOffering),
    updatedById: member.updatedBy,
    updatedBy: worker && nameOf(worker),
    updateCount: endedCycles(store, member).length,
    reviewedBy: reviewer && nameOf(reviewer),
    ...staffFields(worker, 'fw_'),
    ...staffFields(reviewer, 'da_'),
  };
}

const isMismatch = ({ memName, memSurname, fullName }: Member) =>
  Boolean(memName) && fullName !== `${memName} ${memSurname}`;

function updatedMembers({ store, user, query }: Call) {
  const asked = reviewStatuses[query.reviewStatus];
  const isWanted = query.reviewStatus
    ? (member: Member) => recordStatuses[member.recordStatus] === asked
    : waitsFor(user);
  return membersIn(store, user, areaOf(query)).filter(
    (member) =>
      isWanted(member) &&
      matchesFilter(member.memStatus, memberStatuses[query.status]) &&
      matchesFilter(member.updatedBy, query.updatedByFW) &&
      matchesFilter(reviewerOf(store, member)?.id, query.reviewedByDA) &&
      matchesFilter(member.memberKey, query.serialNumber) &&
      matchesFilter(member.memberFamilyCode, query.fc) &&
      (query.mismatchRecords !== 'true' || isMismatch(member)) &&
      isBetween(member.updatedAt ?? '', query.fromDate, query.toDate),
  );
}

const reasonOf = ({ reviews }: Correction, isFinal: boolean) =>
  reviews.find(({ status, reason }) => reason && status.startsWith('SU') === isFinal)?.reason;

const cycle = (store: Store, member: Member, correction: Correction) => {
  const { filed } = correction;
  return {
    suRejectedReason: reasonOf(correction, true),
    daRejectedReason: reasonOf(correction, false),
    mem_comments: filed.comments,
    phl_mem_name: filed.memName,
    phl_mem_surname: filed.memSurname,
    sug_member_name: filed.suggestedMemberName,
    sug_guardian_name: filed.suggestedGuardianName,
    sug_ritwiki_name: filed.suggestedRitwikName,
    mem_status: filed.memStatus,
    phl_member_code: filed.memberFamilyCode,
    last_istavrity_date: formatDate(personOf(store, member)?.lastOffering),
    mem_contact_no: filed.contactNumber,
    mem_email: filed.email,
    mem_address_permanent_line1: filed.permanentAddressLine1,
    mem_address_permanent_line2: filed.permanentAddressLine2,
    mem_perm_pin: filed.permanentPin,
    mem_perm_po: filed.permanentPO,
    mem_perm_district_name: filed.permanentDistrict,
    mem_perm_state_name: filed.permanentState,
    mem_address_present_line1: filed.presentAddressLine1,
    mem_address_present_line2: filed.presentAddressLine2,
    mem_present_pin: filed.presentPin,
    mem_present_po: filed.presentPO,
    mem_present_district_name: filed.presentDistrict,
    mem_present_state_name: filed.presentState,
  };
};

const decide = ({ store, user }: Call, key: unknown, status: string, reason?: string) =>
  reviewCorrection(
    store,
    user,
    findMember(store, key),
    `${user.level === 'su' ? 'SU' : 'DA'} ${status}` as RecordStatus,
    reason,
  );

// Merges

type Merge = FamilyMerge | SerialMerge;

const openRequests = <Request extends Merge>(requests: Request[], key?: unknown) =>
  requests.filter(
    ({ status, into }) => status === mergeStatus.pending && matchesFilter(into, key, equals),
  );

/** The members into whose records something is to be merged, each once. */
const requestedFor = (store: Store, requests: Merge[]) =>
  [...new Set(requests.map(({ into }) => into))].map((key) => findMember(store, key));

const requestedIn = ({ store, user, query }: Call, requests: Merge[]) => {
  const within = new Set(membersIn(store, user, areaOf(query)));
  return requestedFor(store, requests).filter((member) => within.has(member));
};

const mergeCounts = ({ store, user, query }: Call, requests: Merge[]) =>
  figuresByArea(user, areaOf(query), requestedFor(store, requests), addressOf, {
    pending: (members) => members.length,
  }).map((row) => ({ ...placeNames(row), pending: row.pending }));

/** A list first shows the requests from this source; the counts are always about it. */
const FIRST_SOURCE: SerialMerge['source'] = 'FAMILYCODE';

const serialRequests = (store: Store, source: unknown = FIRST_SOURCE, key?: unknown) =>
  openRequests(serialMerges(store), key).filter((request) => request.source === source);

const workerFields = (user: User | undefined, prefix: 'fw' | 'da') =>
  user && {
    [`${prefix}Contact`]: user.profile.contact_number,
    [`${prefix}Email`]: user.email,
    [`${prefix}Pincode`]: user.profile.pincode,
    [`${prefix}Address`]: user.profile.address,
    [`${prefix}District`]: user.profile.district_name,
    [`${prefix}State`]: user.profile.state_name,
  };

function serialRecord(store: Store, member: Member, comments?: string) {
  const worker = findUser(store, member.updatedBy);
  const reviewer = reviewerOf(store, member);
  const { line, state } = addressOf(member);
  return {
    memKey: member.memberKey,
    familyCode: member.memberFamilyCode,
    philanthropyName: [member.memName, member.memSurname].filter(Boolean).join(' ') || null,
    dikshyarthiName: member.fullName,
    guardianName: member.guardianName,
    ritwikName: member.ritwikName,
    permanentAddress: line,
    permanentState: state,
    currentRecordStatus: member.recordStatus,
    memberCode: member.memCode,
    comments,
    fwUpdatedBy: worker && nameOf(worker),
    ...workerFields(worker, 'fw'),
    daReviewedBy: reviewer && nameOf(reviewer),
    ...workerFields(reviewer, 'da'),
  };
}

/**
 * A review closes the whole request: an approval rejects all that it doesn't name. A rejection may
 * name nothing, as for a request without details.
 */
function closeRequest(
  { store, user }: Call,
  requests: Merge[],
  named: (string | number)[],
  isApproved: boolean,
  reason: string,
) {
  const keys = named.map(String);
  const isNamed = (request: Merge) =>
    keys.includes(String('memberCode' in request ? request.memberCode : request.memberKey));
  const parts = isApproved || keys.length ? requests.filter(isNamed) : requests;
  if (!parts.length) throw new Refusal('This request has been reviewed already', 409);
  if (isApproved) reviewMerges(store, user, parts, true, reason);
  reviewMerges(store, user, requests, false, reason);
}

export const reviewOperations: Operations = {
  'GET v1/reviews-pending': ({ store, user, query }) => ({
    data: memberFigures(store, user, areaOf(query), { pending: count(waitsFor(user)) }).map(
      (row) => ({ ...placeNames(row), pending: row.pending }),
    ),
  }),
  'GET v1/members/updated': (call) => ({
    data: pageOf(updatedMembers(call), call.query.pageNo, 20).map((member) =>
      recordUnderReview(call.store, member),
    ),
  }),
  'GET v1/members/updated-details/:serialNo': ({ store, path }) => ({
    data: [recordUnderReview(store, findMember(store, path.serialNo))],
  }),
  'GET v1/trail': ({ store, query }) => {
    const member = findMember(store, query.memKey);
    return {
      data: endedCycles(store, member).map((correction) => cycle(store, member, correction)),
    };
  },
  'POST v1/skipped-members': (call) => {
    const { store, user, body } = call;
    const member = findMember(store, body.memKey);
    reviewCorrection(store, user, member, 'SU Checked');
    amendCorrection(member, body);
    return { message: 'Record checked successfully' };
  },
  'PATCH v1/members/reset/:memKey': ({ store, user, path }) => {
    reviewCorrection(store, user, findMember(store, path.memKey), 'DA Reset');
    return { message: 'Record reset successfully' };
  },
  'PATCH v1/members/updated/:memCode': (call) => {
    const { approved, rejectedReason } = call.body;
    decide(call, call.path.memCode, approved ? 'Approved' : 'Rejected', rejectedReason);
    return { message: approved ? 'Record approved successfully' : 'Record rejected successfully' };
  },

  'GET v1/merge-fc-reviews-pending': (call) => ({
    data: mergeCounts(call, openRequests(familyMerges(call.store))),
  }),
  'GET v1/members/merged-family-codes-review': (call) => {
    const { store, query } = call;
    const requests = openRequests(familyMerges(store), query.memKey).filter(({ by }) =>
      matchesFilter(by, query.updatedByFW),
    );
    const members = pageOf(requestedIn(call, requests), query.pageNo, 20);
    return {
      data: members.map((member) => {
        const request = requests.find(({ into }) => into === member.memberKey);
        return {
          memkey: member.memberKey,
          familyCode: member.memberFamilyCode,
          fullName: member.fullName,
          guardianName: member.guardianName,
          ritwikName: member.ritwikName,
          reqBy: userName(store, request?.by),
          address: addressOf(member).line,
        };
      }),
    };
  },
  'GET v1/members/merged-family-codes/:memKey': ({ store, path }) => ({
    data: openRequests(familyMerges(store), path.memKey).map(({ memberCode, comments }) => {
      const person = findPerson(store, memberCode);
      return {
        memberCode,
        familyCode: person?.familyCode,
        phlName: person && philNameOf(person),
        comments,
      };
    }),
  }),
  'PATCH v1/members/merge-family-code/:memKey': (call) => {
    const { path, body } = call;
    const parts: { memberCode: string; isApproved: boolean }[] = body.reviewFCArr;
    closeRequest(
      call,
      openRequests(familyMerges(call.store), path.memKey),
      parts.map(({ memberCode }) => memberCode),
      parts.some(({ isApproved }) => isApproved),
      body.rejectReason,
    );
    return { message: 'Merge reviewed successfully' };
  },
  'GET v1/check/fc/details': ({ store, query }) => ({
    data: familyOf(store, query.fc).map((person) => ({
      memFullName: philNameOf(person),
      lastIvDate: formatDate(person.lastOffering),
      memberCode: person.code,
      addressFields: { fullAddress: person.address },
    })),
  }),

  'GET v1/member/memKey/merge-review-pending-count': (call) => ({
    data: mergeCounts(call, serialRequests(call.store)),
  }),
  'GET v1/member/memKey/merge-review-pending-list': (call) => {
    const { store, query } = call;
    const members = requestedIn(call, serialRequests(store, query.sourceType)).filter((member) =>
      matchesFilter(member.memberFamilyCode, query.familyCode),
    );
    return {
      data: pageOf(members, query.pageNo, 20).map((member) => {
        const { pin, state, district } = addressOf(member);
        const { fwUpdatedBy, daReviewedBy } = serialRecord(store, member);
        return {
          memKey: member.memberKey,
          fullName: member.fullName,
          DA_name: daReviewedBy,
          FW_name: fwUpdatedBy,
          memberCode: member.memCode,
          pincode: pin,
          currentRecordStatus: member.recordStatus,
          state,
          district,
        };
      }),
    };
  },
  'GET v1/member/memKey/merge-review-details': ({ store, query }) => {
    const requested = serialRequests(store, query.sourceType, query.sourceMemKey).map(
      ({ memberKey, comments }) => serialRecord(store, findMember(store, memberKey), comments),
    );
    return {
      data: {
        primaryMemkeyData: serialRecord(store, findMember(store, query.sourceMemKey)),
        mergeRequestedMemKeysData: requested.length ? requested : null,
      },
    };
  },
  'POST v1/member/memKey/merge-review': (call) => {
    const { primaryMemKey, mergeMemKeys, remarks, action, sourceFilter } = call.body;
    const parts: { memKey: number | string }[] = mergeMemKeys;
    closeRequest(
      call,
      serialRequests(call.store, sourceFilter, primaryMemKey),
      parts.map(({ memKey }) => memKey),
      action === 'approved',
      remarks,
    );
    return { message: 'Merge reviewed successfully' };
  },
};
