import { formatDateOnly } from '@/common/dates';
import { FAMILY_CODE_LENGTH, phoneRule } from '@/common/input';
import { isFilled, type Rule } from '@/common/rules';
import { INDIA, type Countries } from '@/shared-views/address/countries';

import {
  amount,
  emptyEntry,
  hasBackPage,
  hasPicture,
  isAddress,
  permanentAddress,
  requiredPlaceRules,
  type EntryMode,
  type EntryRecord,
} from '../entry/records';

/** The swastayani of a member, as written on the paper form. */
export type SPEntryRecord = EntryRecord & {
  /** The member's serial number, and his code in the phil records. */
  memKey?: string;
  memCode?: string;
  placeOfSwast?: string;
  dateOfSwast?: string;
  spFrontPage?: EntryRecord['workerSign'];
};

export const freshSPEntry = (): SPEntryRecord => ({
  ...emptyEntry,
  dateOfSwast: formatDateOnly(new Date()),
});

/**
 * Empties the form for another member, including photos, signatures and the pledge. Only the
 * position stays. A day that the user had chosen becomes empty, not today: today would pass for the
 * day on the paper.
 */
export function startedOver(filled: SPEntryRecord, mode: EntryMode): SPEntryRecord {
  const fresh = freshSPEntry();
  const isChosen = mode === 'offline' && filled.dateOfSwast !== fresh.dateOfSwast;
  return {
    ...Object.fromEntries(Object.keys(filled).map((field) => [field, undefined])),
    ...fresh,
    dateOfSwast: isChosen ? '' : fresh.dateOfSwast,
    lat: filled.lat,
    long: filled.long,
  };
}

/** The fields are locked until a member with a complete family code is found. */
export const isLocked = ({ familyCode }: SPEntryRecord) =>
  familyCode?.length !== FAMILY_CODE_LENGTH;

/** The service sends codes as texts or as numbers. */
type Sent = string | number | null | undefined;

const text = (sent: Sent) => String(sent ?? '');

type MemberDetails = {
  [
    Field in
      | 'FAMILY_CODE'
      | 'FIRST_NAME'
      | 'MIDDLE_NAME'
      | 'LAST_NAME'
      | 'PINCODE'
      | 'STATE_NAME'
      | 'DISTRICT_NAME'
      // Of the registry
      | 'KX_SERIAL_NUMBER'
      | 'PHL_MEMBER_CODE'
      | 'GUARDIAN_NAME'
      | 'NEW_PERMANENT_ADDRESS'
      // Of the phil records
      | 'ADDRESS'
  ]?: Sent;
};

/** What is known of one member: in the KX registry, and in the phil records. */
export type MemberPhilDetails = Partial<Record<'kxData' | 'philData', MemberDetails | null>>;

/** A member by his serial number, or as he was picked from his family. */
export type MemberQuery = { memKey?: string; memCode?: string; familyCode?: string };

/** Every word between the first and the last one belongs to the middle name. */
function guardianNames(name: Sent) {
  const [first = '', ...others] = text(name).trim().split(/\s+/);
  const last = others.pop() ?? '';
  return {
    guardianFirstName: first,
    guardianMiddleName: others.join(' '),
    guardianLastName: last,
  };
}

/**
 * All fields about the member, so that nothing of the previous one stays; null if nobody was found.
 * The service may not know a person who was picked from his family: then only his codes are filled
 * in, and the worker types the rest. The serial number is emptied, as one typed before may be
 * another member's.
 */
export function fieldsOf(
  { kxData, philData }: MemberPhilDetails,
  asked: MemberQuery,
): Partial<SPEntryRecord> | null {
  const found = kxData ?? philData;
  if (!found) return asked.memCode ? { ...asked, memKey: '' } : null;
  const familyCode = text(found.FAMILY_CODE);
  return {
    ...guardianNames(kxData?.GUARDIAN_NAME),
    memCode: text(kxData?.PHL_MEMBER_CODE || asked.memCode),
    // Some records hold only part of a family code.
    familyCode: isLocked({ familyCode }) ? asked.familyCode || familyCode : familyCode,
    memKey: text(kxData?.KX_SERIAL_NUMBER),
    devoteeFirstName: text(found.FIRST_NAME),
    devoteeMiddleName: text(found.MIDDLE_NAME),
    devoteeLastName: text(found.LAST_NAME),
    permAddrs: text(kxData ? kxData.NEW_PERMANENT_ADDRESS : philData?.ADDRESS),
    permPincode: text(found.PINCODE),
    permState: text(found.STATE_NAME),
    permDistrict: text(found.DISTRICT_NAME),
  };
}

/** Besides letters, digits and blanks, the service accepts only , : ( ) . ' / - in this address. */
const ADDRESS = /^[A-Za-z0-9\s,:().'/-]{3,}$/;

const always: Rule<SPEntryRecord>[] = [
  { field: 'devoteeFirstName', test: isFilled, message: 'First Name is required.' },
  { field: 'devoteeLastName', test: isFilled, message: 'Last name is required.' },
  { field: 'guardianFirstName', test: isFilled, message: 'Guardian name is required.' },
  { field: 'guardianLastName', test: isFilled, message: 'Guardin last Name is required.' },
  { field: 'mobile', test: isFilled, message: 'Contact number is required.' },
  {
    ...phoneRule<SPEntryRecord>('mobile'),
    when: ({ permCountry }) => !permCountry || permCountry === INDIA.country,
  },
  {
    field: 'permAddrs',
    test: (line) => !line || ADDRESS.test(line),
    message:
      "Please use only letters, numbers, spaces, commas (,), periods (.), apostrophes ('), and hyphens (-).",
  },
  {
    field: 'permAddrs',
    test: isAddress,
    message: 'Address is required with at least 10 characters',
  },
  { field: 'age', test: isFilled, message: 'Age is required.' },
  { field: 'dateOfSwast', test: isFilled, message: 'Initiation date is required.' },
];

const ofMode: Record<EntryMode, Rule<SPEntryRecord>[]> = {
  online: [
    { field: 'dikshaPranami', test: isFilled, message: 'DikshaPranami is required.' },
    {
      field: 'dikshaPranami',
      test: (given, { acharyaPranami }) => amount(given) >= amount(acharyaPranami),
      message: 'Swastayani Pranami must be greater than or equal to Acharya Pranami',
    },
    { field: 'acharyaPranami', test: isFilled, message: 'AcharyaPranami is required.' },
    { field: 'govIdNum', test: isFilled, message: 'Govt. Id number is required.' },
    { field: 'govIdFrontPage', test: hasPicture, message: 'Govt. Id FrontPage is required.' },
    {
      field: 'govIdBackPage',
      when: hasBackPage,
      test: hasPicture,
      message: 'Govt. Id BackPage is required.',
    },
    { field: 'workerSign', test: hasPicture, message: 'Worker sign is required.' },
    { field: 'devoteeSign', test: hasPicture, message: 'Devotee sign is required.' },
  ],
  offline: [],
};

/** What must hold before an entry is sent. */
export const rulesFor = (mode: EntryMode, countries: Countries): Rule<SPEntryRecord>[] => [
  ...always,
  ...requiredPlaceRules<SPEntryRecord>(
    permanentAddress,
    countries,
    'Permanent pincode is required.',
  ),
  ...ofMode[mode],
];
