import { contactsOf, type ContactPersonRow } from './records';

const person = (name: string, user_role: string, place = {}): ContactPersonRow => ({
  name,
  user_role,
  alt_contact_no: `+91 ${name}`,
  contact_no: `desk ${name}`,
  ...place,
});

const nadia = { user_state: 'WEST BENGAL', user_district: 'NADIA' };
const persons = [
  person('Dilip', 'DISTRICT LEVEL USER', nadia),
  person('Asha', 'DISTRICT LEVEL USER', { ...nadia, user_district: 'HOOGHLY' }),
  person('Sumitra', 'STATE LEVEL USER', { user_state: 'WEST BENGAL' }),
  person('Nirmal', 'SPECIAL USER'),
  person('Help', 'SUPPORT USER'),
  person('Tapan', 'FIELD LEVEL USER', nadia),
];

test('the listed contacts are those of the chosen area, the centre and the support desk', () => {
  const groups = contactsOf(persons, { state: 'WEST BENGAL', district: 'NADIA' });
  expect(
    groups.map(({ title, entries }) => [title, ...entries.map(({ number }) => number)]),
  ).toEqual([
    ['DISTRICT LEVEL USER - NADIA (1)', '+91 Dilip'],
    ['STATE LEVEL USER - WEST BENGAL (1)', '+91 Sumitra'],
    ['CENTRAL LEVEL USER (1)', '+91 Nirmal'],
    ['Kelvora IT Wing, Velmar (10.00 AM - 8.00 PM) (1)', 'desk Help'],
  ]);
  expect(contactsOf(persons, {}).map(({ role }) => role)).toEqual(['SPECIAL USER', 'SUPPORT USER']);
});
