import { areaOf, isWithin, type Area } from '../areas';
import { daysAgo, now } from '../days';
import type { Dice } from '../dice';
import { begins, pageOf, suits } from '../lists';
import { men, splitName } from '../names';
import { Refusal, type Operations } from '../operation';
import { pinsOf, places } from '../places';
import type { PhilPerson } from '../records';
import { samples as registrySamples } from '../registry';
import { findMember, personOf } from '../shared/members';
import { fileMissing, workOn } from '../shared/phil-records';
import { userName } from '../shared/staff';
import { defineRecords, nextId, removeRecords, type Store } from '../store';
import type { User } from '../users';

/** What becomes of a filing. */
const statuses = {
  1: 'Submitted',
  2: 'Rejected',
  3: 'Found in KX',
  5: 'Under verification',
  7: 'Found, to be updated',
  9: 'Found, update incomplete',
  11: 'Kx updated',
  12: 'Kx updated by another worker',
};

type Status = keyof typeof statuses;

const groups: Record<string, Status[]> = {
  foundIncomplete: [3, 7, 9],
  kxUpdated: [11, 12],
};

/** A member of whom a worker finds no record. */
type Filing = {
  id: number;
  status: Status;
  by: number;
  at: string;
  /** The record that was found after all. */
  memKey?: number;
  /** Why it was rejected. */
  remark?: string;
  /** What the worker said to a record that isn't the member's. */
  feedback?: string;
  /** Under the names that the app sends. */
  form: Record<string, any>;
};

const fullName = (form: Filing['form'], who: string) =>
  ['FName', 'MName', 'LName']
    .map((part) => form[who + part])
    .filter(Boolean)
    .join(' ');

function rowOf(store: Store, { id, status, by, at, memKey, remark, form }: Filing) {
  const { permPinCode: permPincode, comments: comment, ...asSent } = form;
  return {
    ...asSent,
    permPincode,
    comment,
    id,
    status,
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

type Home = Required<{ [Level in keyof Area]: string }>;

/** A worker files mostly whom the phil records know and the registry doesn't. */
function sampleForm({ pick, upTo, chance }: Dice, person: PhilPerson, name: string, home: Home) {
  const { first, middle, last } = splitName(name);
  const isWoman = !men.includes(first);
  const isMarried = isWoman && chance(0.7);
  const line = `${1 + upTo(90)}, COLLEGE PARA, ${home.district}`;
  const landmark = 'NEAR KALI MANDIR';
  const office = places[home.state][home.district].offices[0];
  const address = (kind: 'perm' | 'current') => ({
    [`${kind}PinCode`]: home.pin,
    [`${kind}State`]: home.state,
    [`${kind}District`]: home.district,
    [`${kind}PO`]: office,
    [`${kind}Address`]: line,
    [`${kind}Landmark`]: landmark,
  });
  return {
    dikshyarthiFName: first,
    dikshyarthiMName: middle,
    dikshyarthiLName: last,
    guardianFName: pick(men),
    guardianLName: last,
    ...(isMarried && { husbandFName: pick(men), husbandLName: last }),
    gender: isWoman ? 'F' : 'M',
    maritialStatus: isMarried ? 'M' : 'U',
    contactNumber: String(5_700_000_000 + upTo(1e6)),
    familyCode: person.familyCode,
    phlMemCode: person.code,
    phlMemName: person.name,
    phlMemSurname: person.surname,
    pincode: home.pin,
    state: home.state,
    district: home.district,
    address: line,
    landmark,
    ...address('perm'),
    ...address('current'),
    dob: `${1940 + upTo(40)}-06-15`,
    year: 1990 + upTo(25),
    month: chance(0.5) ? 1 + upTo(12) : '',
    comments: chance(0.5) ? 'Initiated at the festival' : '',
  };
}

const REMARK = 'The family code is that of another family';

const filings = defineRecords('filings', (store, dice): Filing[] => {
  const registered = new Set(store.members.map(({ memCode }) => memCode));
  // Who is filed already, or open on somebody's phone, stays as other samples have him.
  const missing = store.philPersons.filter(
    (person) =>
      !registered.has(person.code) &&
      person.familyCode !== registrySamples.family &&
      !person.notFoundBy &&
      !workOn(store, person).lockedBy,
  );
  if (!missing.length) return [];
  const updated = store.members.filter((one) => one.updatedBy && personOf(store, one));
  const codes = Object.keys(statuses).map(Number) as Status[];
  const samples: Filing[] = [];
  for (const { id: by, email, level, profile } of store.users) {
    const isFirst = email.startsWith('nation@');
    if (level !== 'fw' && !isFirst) continue;
    const { state_name: state, district_name: district } = profile;
    const home = { state, district, pin: dice.pick(pinsOf(state, district)) };
    for (let index = 0; index < (isFirst ? 2 * codes.length : 3); index++) {
      // The newest come last: those of the first user show each status, beginning with the open ones.
      const status = isFirst ? codes[codes.length - 1 - (index % codes.length)] : dice.pick(codes);
      const member = [3, 7, 9, 11, 12].includes(status) ? dice.pick(updated) : undefined;
      const person = (member && personOf(store, member)) ?? dice.pick(missing);
      const name = member?.fullName ?? `${person.name} ${person.surname}`;
      const at = `${daysAgo(40 - 2 * index)}T09:30:00.000Z`;
      if (!member) fileMissing(store, person.code, by, at);
      samples.push({
        id: samples.length + 1,
        status,
        by,
        at,
        memKey: member?.memberKey,
        remark: status === 2 ? REMARK : undefined,
        form: sampleForm(dice, person, name, home),
      });
    }
  }
  return samples;
});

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
      suits(form.permState, query.kxnfState) &&
      suits(form.permDistrict, query.kxnfDistrict) &&
      suits(form.familyCode, query.familyCode, begins) &&
      suits(by, query.userId) &&
      (!query.filterBy || groups[query.filterBy]?.includes(status));
    const found = filings(store)
      .filter(path.fetchType === 'my' ? isMine : (one) => !isMine(one) && worksHere.has(one.by))
      .filter(isListed)
      .reverse();
    return { data: pageOf(found, query.pageNo, 10).map((filing) => rowOf(store, filing)) };
  },
  'GET v1/kxnf/nf-status': () => ({
    data: Object.entries(statuses).map(([id, label]) => ({ id: Number(id), label })),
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
    const id = nextId(filings(store));
    filings(store).push({ id, status: 1, by: user.id, at: now(), form: body });
    fileMissing(store, body.phlMemCode, user.id);
    return { message: 'Member added to KXNF successfully' };
  },
  'PUT v1/kxnf/member-not-found': ({ store, user, body: { id, ...form } }) => {
    const filing = findOwn(store, user, id);
    fileMissing(store, filing.form.phlMemCode);
    Object.assign(filing, { status: 1, at: now(), remark: undefined, form });
    fileMissing(store, form.phlMemCode, user.id);
    return { message: 'KXNF details updated successfully' };
  },
  'DELETE v1/kxnf/member-not-found': ({ store, user, body }) => {
    const filing = findOwn(store, user, body?.id);
    removeRecords(filings(store), (one) => one === filing);
    fileMissing(store, filing.form.phlMemCode);
    return { message: 'KXNF item deleted successfully' };
  },
  'PATCH v1/reporter-feedback': ({ store, body: { reqId, feedback } }) => {
    const filing = filings(store).find(({ id }) => id === Number(reqId));
    if (!filing) throw new Refusal('No such filing', 404);
    filing.feedback = feedback;
    return { message: 'Your feedback has been submitted' };
  },

  'GET v1/kxnf-fw-updatedby': ({ store, query }) => ({
    data: { fwName: userName(store, findMember(store, query.memKey).updatedBy) },
  }),
  // Who has a record already can't be missing.
  'GET v1/kxnf-status/:FCMemcode': ({ store, path }) => {
    const member = store.members.find(({ memCode }) => memCode === path.FCMemcode);
    const message = member && `This member is in KX already, as serial number ${member.memberKey}`;
    return { data: { isAllowed: !member, message } };
  },
};
