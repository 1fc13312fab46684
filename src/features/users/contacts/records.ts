import type { Area } from '@/shared-views/areas/records';

const SUPPORT = 'SUPPORT USER';

/** One person whom others may call. */
export type ContactPersonRow = {
  name: string;
  alt_contact_no?: string | null;
  /** The number of the support desk; others are called at `alt_contact_no`. */
  contact_no?: string | null;
  user_state?: string | null;
  user_district?: string | null;
  user_role: string;
};

type Entry = { name: string; number?: string | null };

type ContactGroup = { role: string; title: string; entries: Entry[] };

/** The contacts of an area, from its district up to the support desk. Empty groups are left out. */
export function contactsOf(persons: ContactPersonRow[], { state, district }: Area): ContactGroup[] {
  const inState = ({ user_state }: ContactPersonRow) => Boolean(state) && user_state === state;
  const inDistrict = (person: ContactPersonRow) =>
    inState(person) && Boolean(district) && person.user_district === district;

  const groupOf = (role: string, title: string, isHere: (person: ContactPersonRow) => boolean) => {
    const entries = persons
      .filter((person) => person.user_role === role && isHere(person))
      .map(({ name, contact_no, alt_contact_no }): Entry => ({
        name,
        number: role === SUPPORT ? contact_no : alt_contact_no,
      }));
    return { role, title: `${title} (${entries.length})`, entries };
  };

  return [
    groupOf('DISTRICT LEVEL USER', `DISTRICT LEVEL USER - ${district}`, inDistrict),
    groupOf('STATE LEVEL USER', `STATE LEVEL USER - ${state}`, inState),
    groupOf('SPECIAL USER', 'CENTRAL LEVEL USER', () => true),
    groupOf(SUPPORT, 'Kelvora IT Wing, Velmar (10.00 AM - 8.00 PM)', () => true),
  ].filter(({ entries }) => entries.length);
}
