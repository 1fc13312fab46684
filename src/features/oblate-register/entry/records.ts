import { deepEqual } from '@/common/form';
import { digits, normalizePhone } from '@/common/input';
import { isFilled } from '@/common/rules';
import type { UploadFile } from '@/platform/upload-file';
import { INDIA, type Countries } from '@/shared-views/address/countries';
import type { AddressFields } from '@/shared-views/address/records';
import { placeRules } from '@/shared-views/address/rules';

/** "online": filled in with the initiate present; "offline": copied from a paper form. */
export type EntryMode = 'online' | 'offline';

/** A photo or a signature; null once it is removed. */
type Picture = UploadFile | null;

type Text =
  | `${'devotee' | 'guardian'}${'First' | 'Middle' | 'Last'}Name`
  | `perm${'Addrs' | 'Country' | 'Pincode' | 'State' | 'District'}`
  | 'familyCode'
  | 'mobile'
  | 'age'
  | 'dikshaPranami'
  | 'acharyaPranami'
  | 'govIdType'
  | 'govIdNum'
  | 'workerName'
  | 'workerCode'
  // Where the entry was made
  | 'lat'
  | 'long';

/** What the KX and the SP form have in common. */
export type EntryRecord = { [Field in Text]?: string } & {
  [Field in 'govIdFrontPage' | 'govIdBackPage' | 'workerSign' | 'devoteeSign']?: Picture;
} & {
  /** The pledge is accepted. */
  isAgree?: '' | 'true';
};

export type PictureField = {
  [Field in keyof EntryRecord]-?: EntryRecord[Field] extends Picture | undefined ? Field : never;
}[keyof EntryRecord];

/** The service expects the worker's name and code, but they are always sent empty. */
export const emptyEntry = {
  permCountry: INDIA.country,
  workerName: '',
  workerCode: '',
  isAgree: '',
} as const satisfies EntryRecord;

export const permanentAddress = {
  line: 'permAddrs',
  country: 'permCountry',
  pin: 'permPincode',
  state: 'permState',
  district: 'permDistrict',
} as const satisfies AddressFields<EntryRecord>;

/** Rules for an address whose places are required. `pin` is the message for a missing PIN code. */
export const requiredPlaceRules = <Data extends EntryRecord>(
  fields: AddressFields<Data>,
  countries: Countries,
  pin: string,
) => placeRules(fields, { isRequired: () => true, countries, messages: { pin } });

export const hasPicture = (picture: Picture | undefined) => Boolean(picture?.uri);

type Who = 'devotee' | 'guardian';

function fullName(record: EntryRecord, who: Who, middle = record[`${who}MiddleName`]) {
  const names = [record[`${who}FirstName`], middle, record[`${who}LastName`]];
  return names.join(' ').trim().replace(/\s+/g, ' ').toUpperCase();
}

/** The person whom an entry is about. Only an SP entry names a registered member. */
type Person = EntryRecord & { memKey?: string; memCode?: string };

const memberOf = ({ memCode, memKey }: Person) => memCode || memKey;

export const personOf = (record: Person) =>
  memberOf(record) || `${fullName(record, 'devotee')} ${record.mobile}`;

/**
 * Whether two versions of a form are about the same person. A correction may change his name or his
 * phone number, but not both.
 */
export function isSamePerson(one: Person, other: Person) {
  if (memberOf(one) || memberOf(other)) return memberOf(one) === memberOf(other);
  return fullName(one, 'devotee') === fullName(other, 'devotee') || one.mobile === other.mobile;
}

/** Whether two versions of a form are equal, apart from the position they were sent from. */
export const saysTheSame = (one: EntryRecord, other: EntryRecord) =>
  deepEqual({ ...one, lat: '', long: '' }, { ...other, lat: '', long: '' });

const dialled = ({ mobile }: EntryRecord) => digits(normalizePhone(mobile));

/**
 * Whether an entry in the service's list is one of these versions of a form. The list may leave out
 * middle names or join them to the first names, and foreign numbers may have lost their "+".
 */
export const matchesEntry = (versions: EntryRecord[], listed: EntryRecord) =>
  versions.some(
    (sent) =>
      dialled(sent) === dialled(listed) &&
      (['devotee', 'guardian'] as const).every((who) =>
        [fullName(sent, who), fullName(sent, who, '')].includes(fullName(listed, who)),
      ),
  );

/** A PAN card has nothing on its back. */
export const hasBackPage = ({ govIdType }: EntryRecord) => govIdType !== 'pan';

/** The amount of a typed offering; a missing one counts as 0. */
export const amount = (text: string | undefined) => Number(text ?? 0);

export const isAddress = (line: string | undefined) => isFilled(line) && (line ?? '').length >= 10;

/** The service's message after an entry, and the serial number of a new initiate. */
export type Registered = { message: string; serial?: string };
