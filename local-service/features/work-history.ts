import { formatDate } from '../../src/common/dates';
import { contains, matchesFilter, pageOf } from '../lists';
import type { Call, Operations } from '../operation';
import { statusCode, type SentFile } from '../records';
import {
  corrections,
  outcomeOf,
  standingCorrections,
  type Correction,
} from '../shared/corrections';
import { entriesOf, type Entry } from '../shared/entries';
import { addressOf, findMember, findPerson, personOf, philNameOf, sealed } from '../shared/members';
import { familyMerges, mergeStatus, type FamilyMerge } from '../shared/merges';
import type { Store } from '../store';
import type { User } from '../users';

/** A correction as it was filed, so that it can be filed again. */
function correctionRow(store: Store, correction: Correction) {
  const member = findMember(store, correction.memberKey);
  const { memberKey, fullName, guardianName, ritwikName } = member;
  const person = personOf(store, member);
  return {
    ...{ memberKey, fullName, guardianName, ritwikName },
    memberShipDate: formatDate(member.memberShipDate),
    ...correction.filed,
    // The address of a deceased member may be left out.
    permanentState: correction.filed.permanentState ?? addressOf(member).state,
    encryptedMemCode: person && sealed(person.code),
    encryptedLastIshtabhrityDate: person && sealed(person.lastOffering),
    recordStatus: statusCode(outcomeOf(correction)),
    rejectedReason: correction.reviews.at(-1)?.reason,
    updatedAt: correction.at,
  };
}

/** A page of the user's own corrections in a state, the newest first. */
function pageOfOwn({ store, query }: Call, own: Correction[]) {
  const found = own
    .map((correction) => correctionRow(store, correction))
    .filter(
      (row) =>
        row.permanentState === query.state &&
        matchesFilter(row.fullName, query.name, contains) &&
        matchesFilter(row.permanentAddressLine1, query.address, contains),
    )
    .reverse();
  return { data: pageOf(found, query.pageNo) };
}

/** What the user has reviewed, and what became of his own corrections; the newest first. */
const reviewsOf = (store: Store, user: User, level: 'DA' | 'SU') =>
  corrections(store)
    .flatMap(({ memberKey, by, reviews }) =>
      reviews
        .filter(({ status }) => status.startsWith(level))
        .filter((review) => [by, review.by].includes(user.id))
        .map((review) => ({ memberKey, ...review })),
    )
    .sort((one, other) => other.at.localeCompare(one.at));

function reviewRow(store: Store, review: ReturnType<typeof reviewsOf>[number]) {
  const member = findMember(store, review.memberKey);
  const { state, district } = addressOf(member);
  return {
    memKey: member.memberKey,
    dikshyarthiName: member.fullName,
    guardianName: member.guardianName,
    ...{ state, district },
    modifiedDate: review.at,
    recordStatus: statusCode(review.status),
    rejectReason: review.reason,
  };
}

const isRejected = ({ status }: FamilyMerge) =>
  [mergeStatus.rejectedByDistrict, mergeStatus.rejectedBySuperUser].some((code) => code === status);

/** The user's own merge requests, one row for each serial number that gets other family codes. */
function ownMerges({ store, user, query }: Call) {
  const own = familyMerges(store)
    .filter(({ by }) => by === user.id)
    .filter((merge) => query.status !== 'rejected' || isRejected(merge))
    .reverse();
  return [...new Set(own.map(({ into }) => into))]
    .filter((serialNo) => {
      const { state, district } = addressOf(findMember(store, serialNo));
      return matchesFilter(state, query.uiState) && matchesFilter(district, query.uiDistrict);
    })
    .map((serialNo) => ({
      serialNo,
      fcDetails: own
        .filter(({ into }) => into === serialNo)
        .map(({ memberCode, status, reason }) => {
          const person = findPerson(store, memberCode);
          return {
            fCode: person?.familyCode,
            memberName: person && philNameOf(person),
            status,
            rejectedReason: reason,
          };
        }),
    }));
}

type Field = string | SentFile | undefined;

const dayOf = (day: Field) => formatDate(day as string | undefined);

function entryRow({ id, memberKey, isPending, mode, form }: Entry) {
  const joined = (...parts: Field[]) => parts.filter(Boolean).join(' ');
  return {
    id,
    sn: memberKey,
    sts: isPending ? 'PENDING' : 'COMPLETED',
    fn: joined(form.devoteeFirstName, form.devoteeMiddleName),
    ln: form.devoteeLastName,
    gfn: joined(form.guardianFirstName, form.guardianMiddleName),
    gln: form.guardianLastName,
    mob: form.mobile,
    familyCode: form.familyCode,
    initdt: dayOf(form.dateOfInit),
    prsadrs: form.presAddrs ?? form.permAddrs,
    prmadrs: form.permAddrs,
    swasplc: form.placeOfSwast ?? form.placeOfInit,
    age: form.age,
    swasdt: dayOf(form.dateOfSwast ?? form.dateOfInit),
    kxrnm: form.dikshaPranami,
    aprnm: form.acharyaPranami,
    mode: mode.toUpperCase(),
  };
}

const ownEntries =
  (kind: Entry['kind']) =>
  ({ store, user, query }: Call) => {
    const found = entriesOf(store, user, kind).filter(
      ({ mode, memberKey, form }) =>
        matchesFilter(mode, query.type) &&
        matchesFilter(memberKey, query.slNo) &&
        matchesFilter(form.familyCode, query.familyCode) &&
        matchesFilter(form.permCountry, query.country) &&
        matchesFilter(form.permPincode, query.pincode) &&
        matchesFilter(form.permState, query.state) &&
        matchesFilter(form.permDistrict, query.district) &&
        matchesFilter(`${form.devoteeFirstName} ${form.devoteeLastName}`, query.fullName, contains),
    );
    return { data: pageOf(found, query.pageNo, query.pageSize).map(entryRow) };
  };

export const workHistoryOperations: Operations = {
  'GET v1/history/me': (call) =>
    pageOfOwn(
      call,
      corrections(call.store).filter(({ by }) => by === call.user.id),
    ),
  'GET v1/members/update_history': (call) =>
    pageOfOwn(
      call,
      standingCorrections(call.store, call.user).filter((one) =>
        outcomeOf(one).endsWith('Rejected'),
      ),
    ),
  'GET v1/merge-fc-details': (call) => ({ data: pageOf(ownMerges(call), call.query.pageNo) }),
  'GET v1/members/:type-review-history': ({ store, user, path, query }) => {
    const found = reviewsOf(store, user, path.type === 'initial' ? 'DA' : 'SU')
      .filter(({ status }) => matchesFilter(status.replace(' ', ''), query.reviewStatus))
      .map((review) => reviewRow(store, review))
      .filter(
        (row) =>
          matchesFilter(row.memKey, query.serialNo) &&
          matchesFilter(row.state, query.state) &&
          matchesFilter(row.district, query.district),
      );
    return { data: pageOf(found, query.pageNo) };
  },
  'GET v1/reports/oblate/list': ownEntries('kx'),
  'GET v1/reports/sp/list': ownEntries('sp'),
};
