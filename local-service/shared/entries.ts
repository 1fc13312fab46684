import { daysAgo, now } from '../days';
import { givenName, men, surnames } from '../names';
import { pinsOf } from '../places';
import { statusCode, type Member, type SentFile } from '../records';
import { defineRecords, nextId, type Store } from '../store';
import { nameOf, type User } from '../users';
import { findMember } from './members';

/** What a form holds, under the names that the app gives its fields. */
type Form = Record<string, string | SentFile | undefined>;

/** A form that registers a new initiate (KX), or a member who takes a further vow (SP). */
export type Entry = {
  id: number;
  kind: 'kx' | 'sp';
  mode: 'online' | 'offline';
  /** None if the person on an SP form has no member's record. */
  memberKey?: number;
  by: number;
  at: string;
  /** A draft: the photos of its pages are still missing. */
  isPending: boolean;
  form: Form;
};

/** The fields of a new initiate's record, as his form gives them. */
function recordOf(form: Form) {
  const text = (field: string) => (form[field] as string | undefined) || undefined;
  const nameIn = (who: string) =>
    ['FirstName', 'MiddleName', 'LastName']
      .map((part) => text(who + part))
      .filter(Boolean)
      .join(' ');
  return {
    fullName: nameIn('devotee'),
    guardianName: nameIn('guardian'),
    memberShipDate: text('dateOfInit'),
    contactNumber: text('mobile'),
    memberFamilyCode: text('familyCode'),
    addressPermanent: text('permAddrs'),
    recommendedPinCode: text('permPincode'),
    recommendedDistrict: text('permDistrict'),
    recommendedState: text('permState'),
  };
}

/** Creates the record of a new initiate, which then waits for a field worker. */
function register({ members }: Store, user: User, form: Form): Member {
  const member: Member = {
    memberKey: Math.max(...members.map(({ memberKey }) => memberKey)) + 1,
    ...recordOf(form),
    ritwikName: user.ritwikCode && nameOf(user),
    ritwikCode: user.ritwikCode,
    memStatus: 1,
    recordStatus: statusCode('Not Updated'),
  };
  members.push(member);
  return member;
}

type Filed = Pick<Entry, 'kind' | 'mode' | 'form'>;

function createEntry(store: Store, user: User, id: number, { kind, mode, form }: Filed): Entry {
  const member =
    kind === 'kx' ? register(store, user, form) : form.memKey && findMember(store, form.memKey);
  const isPending = kind === 'kx' && mode === 'offline';
  const memberKey = member ? member.memberKey : undefined;
  return { id, kind, mode, memberKey, by: user.id, at: now(), isPending, form };
}

export const entries = defineRecords('entries', (store, dice): Entry[] => {
  const [state, district] = ['WEST BENGAL', 'NADIA'];
  const samples: Entry[] = [];
  function sampleForm(day: string): Form {
    const line = `${1 + dice.upTo(90)}, COLLEGE PARA, KRISHNAGAR`;
    const pin = dice.pick(pinsOf(state, district));
    return {
      ...particulars(day),
      permCountry: 'INDIA',
      permAddrs: line,
      permPincode: pin,
      permDistrict: district,
      permState: state,
      presCountry: 'INDIA',
      presAddrs: line,
      presPincode: pin,
      presDistrict: district,
      presState: state,
    };
  }
  const particulars = (day: string): Form => ({
    devoteeFirstName: givenName(dice).toUpperCase(),
    devoteeLastName: dice.pick(surnames).toUpperCase(),
    guardianFirstName: dice.pick(men).toUpperCase(),
    guardianLastName: dice.pick(surnames).toUpperCase(),
    familyCode: store.philPersons.at(-1 - samples.length)?.familyCode,
    mobile: String(5_600_000_000 + dice.upTo(1e6)),
    dateOfInit: day,
    placeOfInit: 'KRISHNAGAR',
    age: String(18 + dice.upTo(50)),
    race: 'Bengali',
    varna: 'Bipra',
    qualification: 'School',
    occupation: 'Farming',
    dikshaPranami: '101',
    acharyaPranami: '51',
  });
  const workers = store.users.filter(
    ({ email, ritwikCode }) => ritwikCode || /^(nation|worker|colleague)@/.test(email),
  );
  for (const user of workers) {
    for (const [index, mode] of (['online', 'offline', 'online', 'offline'] as const).entries()) {
      const day = daysAgo(3 + dice.upTo(100));
      const file = (kind: Entry['kind'], form: Form) => {
        const entry = createEntry(store, user, samples.length + 1, { kind, mode, form });
        samples.push({
          ...entry,
          at: `${day}T12:00:00.000Z`,
          isPending: entry.isPending && index === 1,
        });
        return entry;
      };
      const form = sampleForm(day);
      const { memberKey } = file('kx', form);
      if (mode === 'online') file('sp', { ...form, memKey: String(memberKey) });
    }
  }
  return samples;
});

/** A worker's own entries of one kind, the newest first. */
export const entriesOf = (store: Store, user: User, kind: Entry['kind']) =>
  entries(store)
    .filter((entry) => entry.kind === kind && entry.by === user.id)
    .reverse();

export function fileEntry(store: Store, user: User, filed: Filed): Entry {
  const entry = createEntry(store, user, nextId(entries(store)), filed);
  entries(store).push(entry);
  return entry;
}

/** Adds to a draft what came later: its pages, and what was corrected meanwhile. */
export function completeEntry(store: Store, entry: Entry, changes: Form) {
  const { form } = Object.assign(entry, { form: { ...entry.form, ...changes } });
  entry.isPending = !(form.kxFrontPage && form.kxBackPage);
  Object.assign(findMember(store, entry.memberKey), recordOf(form));
}
