import { filterOutNullValues } from '@/common/form';
import { matchPhonetically } from '@/common/match-phonetically';
import { joinNames } from '@/common/text';
import type { Area } from '@/shared-views/areas/records';
import { computeBadgeCount } from '@/ui/layers/use-filter';

/** The texts of a filing that go out and come back under the same names. */
const texts = [
  'dikshyarthiFName',
  'dikshyarthiMName',
  'dikshyarthiLName',
  'guardianFName',
  'guardianMName',
  'guardianLName',
  'husbandFName',
  'husbandMName',
  'husbandLName',
  // "M" or "F"; then "M" for married, "U" for unmarried.
  'gender',
  'maritialStatus',
  'contactNumber',
  'familyCode',
  // The person in the family who is this member, as the philanthropy office knows him.
  'phlMemCode',
  'phlMemName',
  'phlMemSurname',
  'ritwickName',
  'ritwickCode',
  // Where the member lived when he was initiated.
  'pincode',
  'state',
  'district',
  'address',
  'landmark',
  'permState',
  'permDistrict',
  'permPO',
  'permAddress',
  'permLandmark',
  'currentPinCode',
  'currentState',
  'currentDistrict',
  'currentPO',
  'currentAddress',
  'currentLandmark',
  'dob',
  'day',
] as const;

type Text = string | null;
type Texts = { [Field in (typeof texts)[number]]?: Text };

/** What a worker fills in. A field that he never touched isn't there. */
export type KXNFForm = Texts & {
  permPinCode?: Text;
  comments?: Text;
  /** The initiation, as far as it is known. */
  year?: number | null;
  month?: number | null;
  /** The member's name when it was last compared with the picked person's. It isn't sent. */
  comparedName?: string;
};

/** A member of whom a worker found no record, as the lists show him. Any field may be missing. */
export type KXNFRecord = Texts &
  Pick<KXNFForm, 'year' | 'month'> & {
    id: number;
    /** A code, maybe as text. The service has its label; the checks below say what it allows. */
    status?: number | string | null;
    /** The serial number that the service has found for him after all. */
    memKey?: Text;
    /** Why the filing was rejected. */
    remark?: Text;
    submittedBy?: number | string | null;
    submittedByUserName?: Text;
    lastUpdatedAt?: Text;
    dikshyarthiName?: Text;
    guardianName?: Text;
    husbandName?: Text;
    /** What the form calls `permPinCode` and `comments`. */
    permPincode?: Text;
    comment?: Text;
  };

const has =
  (...codes: number[]) =>
  ({ status }: KXNFRecord) =>
    codes.includes(Number(status));

/** The worker may still change the filing. */
export const isOpen = has(1, 2);
export const isRejected = has(2);
/** The serial number is shown. With any other status, or one that came as text, it isn't. */
export const hasSerial = (filing: KXNFRecord) =>
  typeof filing.status === 'number' && has(3, 7, 9, 11, 12)(filing);
export const isUpdatedByOther = has(11, 12);
/** The worker may say that the serial number is another member's. */
export const isDisputable = has(7, 9, 12);

/** What the form of a listed filing starts with. */
export function toForm(record: KXNFRecord): KXNFForm {
  const { year, month, permPincode, comment } = record;
  return {
    ...Object.fromEntries(texts.map((field) => [field, String(record[field] ?? '')])),
    comparedName: fullName(record),
    permPinCode: String(permPincode ?? ''),
    comments: comment ?? '',
    year: Number(year) || null,
    month: Number(month) || null,
  };
}

export const toBody = ({ comparedName: _, ...form }: KXNFForm, id?: number) =>
  filterOutNullValues(id === undefined ? form : { ...form, id });

/** Whether a listed filing holds all that a form says. The service may keep names in capitals. */
export function saysTheSame(record: KXNFRecord, form: KXNFForm) {
  const listed: Record<string, unknown> = toBody(toForm(record));
  return Object.entries(toBody(form)).every(
    ([field, said]) => String(listed[field]).toUpperCase() === String(said).toUpperCase(),
  );
}

export const allNames = ({ dikshyarthiFName, dikshyarthiMName, dikshyarthiLName }: KXNFForm) =>
  joinNames(dikshyarthiFName, dikshyarthiMName, dikshyarthiLName).toUpperCase();

type Named = KXNFForm | KXNFRecord;

const agreeOn = (one: Named, other: Named, ...fields: (keyof Texts)[]) =>
  fields.every((field) => String(one[field]) === String(other[field]));

/**
 * Whether a form that was edited after a try is still about the same member. Relatives share most
 * details, so in doubt it counts as another: a duplicate does less harm than a lost filing.
 */
export function isSameMember(tried: KXNFForm, form: KXNFForm) {
  if (allNames(tried) === allNames(form)) return true;
  const soundsAlike = matchPhonetically(tried.dikshyarthiFName, form.dikshyarthiFName);
  return (
    agreeOn(tried, form, 'phlMemCode', 'gender') &&
    (soundsAlike || agreeOn(tried, form, 'dob', 'contactNumber'))
  );
}

/**
 * Whether a listed filing is about the form's member: several members may be filed under the same
 * person of a family. `versions` are earlier tries of the same form, one of which may have arrived.
 */
export function isFilingOf(filing: KXNFRecord, form: KXNFForm, versions: KXNFForm[]) {
  const isNamed = (one: KXNFForm) =>
    agreeOn(filing, one, 'phlMemCode') && allNames(one) === allNames(filing);
  const isVersion = (one: KXNFForm) =>
    isNamed(one) && agreeOn(filing, one, 'dob', 'gender', 'contactNumber');
  return isNamed(form) || versions.some(isVersion);
}

export const fullName = ({ dikshyarthiFName, dikshyarthiLName }: KXNFForm) =>
  joinNames(dikshyarthiFName, dikshyarthiLName);

export type KXNFOtherUser = {
  userId: number;
  firstName?: Text;
  lastName?: Text;
};

export const workerName = ({ firstName, lastName }: KXNFOtherUser) =>
  joinNames(firstName, lastName);

/** Groups of statuses, as the service calls them. */
export const statusParams = {
  '': 'All',
  foundIncomplete: 'Found',
  kxUpdated: 'Kx Updated',
};

/** Which filings a list shows. */
export type KXNFListFilter = {
  /** Where the members live. */
  home: Area;
  /** The area whose workers are offered. Without it, the user's start area counts. */
  workersOf?: Area;
  worker?: KXNFOtherUser;
  filterBy: keyof typeof statusParams;
  familyCode: string;
};

export const noFilter: KXNFListFilter = { home: {}, filterBy: '', familyCode: '' };

export const countOfArea = ({ state, district }: Area) => computeBadgeCount({ state, district });

export const countOfRest = ({ worker, filterBy, familyCode }: KXNFListFilter) =>
  computeBadgeCount({ worker, filterBy, familyCode });
