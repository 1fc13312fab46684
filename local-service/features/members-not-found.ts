import { areaOf, isWithin, type Area } from '../areas';
import { begins, matchesFilter, pageOf } from '../lists';
import { Refusal, type Operations } from '../operation';
import {
  amendFiling,
  fileMissing,
  filings,
  filingStatuses,
  withdrawFiling,
  type Filing,
  type FilingStatus,
} from '../shared/filings';
import { findMember } from '../shared/members';
import { userName } from '../shared/staff';
import type { Store } from '../store';
import type { User } from '../users';

const groups: Record<string, FilingStatus[]> = {
  foundIncomplete: [3, 7, 9],
  kxUpdated: [11, 12],
};

const fullName = (form: Filing['form'], who: string) =>
  ['FName', 'MName', 'LName']
    .map((part) => form[who + part])
    .filter(Boolean)
    .join(' ');

/** The status of a filing that nobody has looked at yet is sent as text, all others as numbers. */
const codeOf = (status: number) => (status === 1 ? String(status) : status);

function rowOf(store: Store, { id, status, by, at, memKey, remark, form }: Filing) {
  const { permPinCode: permPincode, comments: comment, ...asSent } = form;
  return {
    ...asSent,
    permPincode,
    comment,
    id,
    status: codeOf(status),
    memKey: memKey && String(memKey),
    remark,
    submittedBy: by,
    submittedByUserName: userName(store, by),
    lastUpdatedAt: at,
    dikshyarthiName: fullName(form, 'dikshyarthi'),
    guardianName: fullName(form, 'guardian'),
    husbandName: fullName(form, 'husband'),
  };
}

const worksIn = ({ areas }: User, area: Area) => areas.some((own) => isWithin(own, area));

function findOwn(store: Store, user: User, id: unknown): Filing {
  const filing = filings(store).find((one) => one.id === Number(id) && one.by === user.id);
  if (!filing) throw new Refusal('You have no such filing', 404);
  if (filing.status > 2) throw new Refusal('This filing is being worked on', 409);
  return filing;
}

export const membersNotFoundOperations: Operations = {
  'GET v1/kxnf/fetch-:fetchType-kxnf-list': ({ store, user, path, query }) => {
    const isMine = ({ by }: Filing) => by === user.id;
    const worksHere = new Set(
      store.users.filter((one) => worksIn(one, areaOf(query))).map(({ id }) => id),
    );
    const isListed = ({ status, by, form }: Filing) =>
      matchesFilter(form.permState, query.kxnfState) &&
      matchesFilter(form.permDistrict, query.kxnfDistrict) &&
      matchesFilter(form.familyCode, query.familyCode, begins) &&
      matchesFilter(by, query.userId) &&
      (!query.filterBy || groups[query.filterBy]?.includes(status));
    const found = filings(store)
      .filter(path.fetchType === 'my' ? isMine : (one) => !isMine(one) && worksHere.has(one.by))
      .filter(isListed)
      .reverse();
    return { data: pageOf(found, query.pageNo, 10).map((filing) => rowOf(store, filing)) };
  },
  'GET v1/kxnf/nf-status': () => ({
    data: Object.entries(filingStatuses).map(([id, label]) => ({
      id: codeOf(Number(id)),
      label,
    })),
  }),
  'GET v1/kxnf/fetchOtherUsers': ({ store, user, query }) => ({
    data: store.users
      .filter((one) => one.id !== user.id && worksIn(one, areaOf(query)))
      .map(({ id, profile }) => ({
        userId: id,
        firstName: profile.first_name,
        lastName: profile.last_name,
      })),
  }),

  'POST v1/kxnf/member-not-found': ({ store, user, body }) => {
    fileMissing(store, user, body);
    return { message: 'Member added to KXNF successfully' };
  },
  'PUT v1/kxnf/member-not-found': ({ store, user, body: { id, ...form } }) => {
    amendFiling(store, findOwn(store, user, id), form);
    return { message: 'KXNF details updated successfully' };
  },
  'DELETE v1/kxnf/member-not-found': ({ store, user, body }) => {
    withdrawFiling(store, findOwn(store, user, body?.id));
    return { message: 'KXNF item deleted successfully' };
  },
  'PATCH v1/reporter-feedback': ({ store, body: { reqId, feedback } }) => {
    const filing = filings(store).find(({ id }) => id === Number(reqId));
    if (!filing) throw new Refusal('No such filing', 404);
    filing.feedback = feedback;
    return 'OK';
  },

  'GET v1/kxnf-fw-updatedby': ({ store, query }) => ({
    data: { fwName: userName(store, findMember(store, query.memKey).updatedBy) },
  }),
  // A person who has a record already can't be missing.
  'GET v1/kxnf-status/:FCMemcode': ({ store, path }) => {
    const member = store.members.find(({ memCode }) => memCode === path.FCMemcode);
    const message = member && `This member is in KX already, as serial number ${member.memberKey}`;
    return { data: { isAllowed: !member, message } };
  },
};
