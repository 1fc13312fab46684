import { daysAgo, now } from '../days';
import type { Dice } from '../dice';
import { men, splitName } from '../names';
import { pinsOf, places } from '../places';
import type { PhilPerson } from '../records';
import { samples as registrySamples } from '../registry';
import { defineRecords, nextId, removeRecords, type Store } from '../store';
import type { User } from '../users';
import { findPerson, personOf, philNameOf } from './members';
import { philWorkOf, removeFromWorkLists } from './phil-records';

export const filingStatuses = {
  1: 'Submitted',
  2: 'Rejected',
  3: 'Found in KX',
  5: 'Under verification',
  7: 'Found, to be updated',
  9: 'Found, update incomplete',
  11: 'Kx updated',
  12: 'Kx updated by another worker',
};

export type FilingStatus = keyof typeof filingStatuses;

/** A member of whom a worker finds no record (KXNF). */
export type Filing = {
  id: number;
  status: FilingStatus;
  by: number;
  at: string;
  /** The record that was found after all. */
  memKey?: number;
  /** Why it was rejected. */
  remark?: string;
  /** The worker's answer if the record that was found isn't the member's. */
  feedback?: string;
  /** The fields, under the names that the app sends. */
  form: Record<string, any>;
};

type Home = { state: string; district: string; pin?: string | null };

const personFields = ({ code, familyCode, name, surname }: PhilPerson) => ({
  familyCode,
  phlMemCode: code,
  phlMemName: name,
  phlMemSurname: surname,
});

/** Workers mostly file people whom the phil records know and the registry doesn't. */
function sampleForm({ pick, upTo, chance }: Dice, person: PhilPerson, name: string, home: Home) {
  const { first, middle, last } = splitName(name);
  const isWoman = !men.includes(first);
  const isMarried = isWoman && chance(0.7);
  const line = `${1 + upTo(90)}, COLLEGE PARA, ${home.district}`;
  const landmark = 'NEAR KALI MANDIR';
  const office = places[home.state]?.[home.district]?.offices[0];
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
    ...personFields(person),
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

function sampleFilings(store: Store, dice: Dice): Filing[] {
  const registered = new Set(store.members.map(({ memCode }) => memCode));
  const filedBefore = store.philPersons.filter(({ notFoundBy }) => notFoundBy);
  // Leaves out records that a user has open: other samples need them as they are.
  const missing = store.philPersons.filter(
    (person) =>
      !registered.has(person.code) &&
      person.familyCode !== registrySamples.family &&
      !person.notFoundBy &&
      !philWorkOf(store, person).lockedBy,
  );
  if (!missing.length) return [];
  const updated = store.members.filter((one) => one.updatedBy && personOf(store, one));
  const codes = Object.keys(filingStatuses).map(Number) as FilingStatus[];
  const samples: Omit<Filing, 'id'>[] = [];
  for (const { id: by, email, level, profile } of store.users) {
    const isFirst = email.startsWith('nation@');
    if (level !== 'fw' && !isFirst) continue;
    const { state_name: state, district_name: district } = profile;
    const home = { state, district, pin: dice.pick(pinsOf(state, district)) };
    for (let index = 0; index < (isFirst ? 2 * codes.length : 3); index++) {
      // The first user has filings of each status. The last ones are the newest, and still open.
      const status = isFirst ? codes[codes.length - 1 - (index % codes.length)] : dice.pick(codes);
      const member = [3, 7, 9, 11, 12].includes(status) ? dice.pick(updated) : undefined;
      const person = (member && personOf(store, member)) ?? dice.pick(missing);
      const name = member?.fullName ?? philNameOf(person);
      samples.push({
        status,
        by,
        at: `${daysAgo(40 - 2 * index)}T09:30:00.000Z`,
        memKey: member?.memberKey,
        remark: status === 2 ? REMARK : undefined,
        form: sampleForm(dice, person, name, home),
      });
    }
  }
  for (const person of filedBefore) {
    samples.push({
      status: dice.pick([1, 5]),
      by: person.notFoundBy!,
      at: `${daysAgo(50 + dice.upTo(300))}T09:30:00.000Z`,
      form: sampleForm(dice, person, philNameOf(person), person),
    });
  }
  return samples
    .sort((one, other) => one.at.localeCompare(other.at))
    .map((filing, index) => ({ id: index + 1, ...filing }));
}

/** All filings, the oldest first. */
export const filings = defineRecords('filings', (store, dice) => {
  const samples = sampleFilings(store, dice);
  for (const { form } of samples) noteMissing(store, samples, form.phlMemCode);
  return samples;
});

/** Notes in a person's phil record who has filed him as missing: the last open filing counts. */
function noteMissing(store: Store, all: Filing[], code: unknown) {
  const person = findPerson(store, code);
  if (!person) return;
  const open = all.filter(({ memKey, form }) => !memKey && form.phlMemCode === person.code).at(-1);
  Object.assign(person, { notFoundBy: open?.by, notFoundAt: open?.at });
  if (open) removeFromWorkLists(store, person.code);
}

export function fileMissing(store: Store, user: User, form: Filing['form']) {
  const all = filings(store);
  all.push({ id: nextId(all), status: 1, by: user.id, at: now(), form });
  noteMissing(store, all, form.phlMemCode);
}

/** Files a person with only what his phil record says. */
export const fileFromRecord = (store: Store, user: User, person: PhilPerson, comments: string) =>
  fileMissing(store, user, {
    ...personFields(person),
    dikshyarthiFName: person.name,
    dikshyarthiLName: person.surname,
    contactNumber: person.contactNumber,
    permPinCode: person.pin,
    permState: person.state,
    permDistrict: person.district,
    permAddress: person.address,
    comments,
  });

export function amendFiling(store: Store, filing: Filing, form: Filing['form']) {
  const { phlMemCode } = filing.form;
  Object.assign(filing, { status: 1, at: now(), remark: undefined, form });
  for (const code of [phlMemCode, form.phlMemCode]) noteMissing(store, filings(store), code);
}

export function withdrawFiling(store: Store, filing: Filing) {
  removeRecords(filings(store), (one) => one === filing);
  noteMissing(store, filings(store), filing.form.phlMemCode);
}
