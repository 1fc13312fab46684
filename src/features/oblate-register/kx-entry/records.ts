import { formatDateOnly } from '@/common/dates';
import { phoneRule } from '@/common/input';
import { isFilled, type Rule } from '@/common/rules';
import { INDIA, type Countries } from '@/shared-views/address/countries';
import type { AddressFields } from '@/shared-views/address/records';

import {
  emptyEntry,
  hasBackPage,
  hasPicture,
  isAddress,
  permanentAddress,
  requiredPlaceRules,
  type EntryMode,
  type EntryRecord,
} from '../entry/records';

type Text =
  | `pres${'Addrs' | 'Country' | 'Pincode' | 'State' | 'District'}`
  | 'placeOfInit'
  | 'race'
  | 'varna'
  | 'otherVarnaName'
  | 'qualification'
  | 'occupation'
  | 'initMemCount'
  | 'dateOfInit'
  /** The serial number of a paper form, known once its particulars are filed. */
  | 'SLNo';

/** A new initiate, as written on the paper form. */
export type KXEntryRecord = EntryRecord & { [Field in Text]?: string } & {
  [Page in 'kxFrontPage' | 'kxBackPage']?: EntryRecord['workerSign'];
};

/** A paper form that has its serial number; its pages are still to come. */
export type Draft = KXEntryRecord & { SLNo: string };

/** The service's names for a draft's fields, where they differ from the form's. */
export const draftKeys = {
  fName: 'devoteeFirstName',
  mName: 'devoteeMiddleName',
  lName: 'devoteeLastName',
  gfName: 'guardianFirstName',
  gmName: 'guardianMiddleName',
  glName: 'guardianLastName',
  memKey: 'SLNo',
  kxrnm: 'dikshaPranami',
  aprnm: 'acharyaPranami',
  initDate: 'dateOfInit',
  contactNo: 'mobile',
  initiationPlace: 'placeOfInit',
  permAddress: 'permAddrs',
  presAddress: 'presAddrs',
} as const satisfies Record<string, keyof KXEntryRecord>;

export const presentAddress = {
  line: 'presAddrs',
  country: 'presCountry',
  pin: 'presPincode',
  state: 'presState',
  district: 'presDistrict',
} as const satisfies AddressFields<KXEntryRecord>;

/** Called for each new entry, as the date may have changed since the last one. */
export const makeInitialFormData = (mode: EntryMode): KXEntryRecord => ({
  ...emptyEntry,
  presCountry: INDIA.country,
  dateOfInit: mode === 'online' ? formatDateOnly(new Date()) : '',
});

export const isOther = (varna: string | undefined) => varna?.toUpperCase() === 'OTHERS';

const required = (field: keyof KXEntryRecord, what: string) =>
  ({ field, test: isFilled, message: `${what} is required.` }) as Rule<KXEntryRecord>;

const picture = (
  field:
    | 'govIdFrontPage'
    | 'govIdBackPage'
    | 'workerSign'
    | 'devoteeSign'
    | 'kxFrontPage'
    | 'kxBackPage',
  what: string,
  when?: (data: KXEntryRecord) => boolean,
): Rule<KXEntryRecord> => ({ field, when, test: hasPicture, message: `${what} is required.` });

const TOO_SHORT = 'Address must be at least 10 characters.';

const always: Rule<KXEntryRecord>[] = [
  required('devoteeFirstName', 'First name'),
  required('devoteeLastName', 'Last name'),
  required('guardianFirstName', 'Guardian first name'),
  required('guardianLastName', 'Guardian last name'),
  required('mobile', 'Contact number'),
  phoneRule('mobile'),
  required('placeOfInit', 'Initiation address'),
  required('dateOfInit', 'Initiation date'),
  { field: 'permAddrs', test: isAddress, message: TOO_SHORT },
  { field: 'presAddrs', test: isAddress, message: TOO_SHORT },
  required('age', 'Age'),
  required('race', 'Race'),
  required('varna', 'Varna'),
  {
    field: 'otherVarnaName',
    when: ({ varna }) => isOther(varna),
    test: isFilled,
    message: 'Please specify the varna.',
  },
  required('qualification', 'Qualification'),
  required('occupation', 'Occupation'),
];

const ofMode: Record<EntryMode, Rule<KXEntryRecord>[]> = {
  online: [
    required('dikshaPranami', 'Diksha pranami'),
    required('acharyaPranami', 'Acharya pranami'),
    required('govIdNum', 'Govt. ID number'),
    picture('govIdFrontPage', 'Govt. ID front page'),
    picture('govIdBackPage', 'Govt. ID back page', hasBackPage),
    picture('workerSign', 'Worker signature'),
    picture('devoteeSign', 'Devotee signature'),
  ],
  offline: [
    picture('kxFrontPage', 'KX front page', ({ SLNo }) => Boolean(SLNo)),
    picture('kxBackPage', 'KX back page', ({ SLNo }) => Boolean(SLNo)),
  ],
};

/** What must hold before an entry is sent. */
export const rulesFor = (mode: EntryMode, countries: Countries): Rule<KXEntryRecord>[] => [
  ...always,
  ...requiredPlaceRules<KXEntryRecord>(
    permanentAddress,
    countries,
    'Permanent pincode is required.',
  ),
  ...requiredPlaceRules<KXEntryRecord>(presentAddress, countries, 'Present pincode is required.'),
  ...ofMode[mode],
];
