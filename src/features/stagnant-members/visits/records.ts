import { rowsOf } from '@/api/answers';
import { compactObject, deepEqual, removeKeysFromObject } from '@/common/form';
import { isMobileNumber, normalizePhone } from '@/common/input';
import { isFilled, type Rule } from '@/common/rules';
import type { FamilyCodeMember } from '@/session/records';
import { INDIA, isWholePin } from '@/shared-views/address/countries';
import type { AddressFields } from '@/shared-views/address/records';
import { placeRules } from '@/shared-views/address/rules';
import { nameOf } from '@/shared-views/family/family-members';
import { workerRule, type WorkerListItem } from '@/shared-views/people/lists';

import type { FeedbackCategory, VisitedMember } from '../records';

/** With this category the visitor gives the member's new address. */
const ADDRESS_CHANGED = 5;

type Text = string | null;

type RecordedCategory = { feedbackCategoryId: number | string; feedbackCategoryMsg: string };
type Companion = {
  accompWrkId: string;
  accompWrkName: string;
  accompWrkType?: string;
  accompWrkState?: string;
  accompWrkDistrict?: string;
};

/** A recorded visit. Keep unknown fields: an edit sends the whole record back. */
export type VisitHistoryRecord = {
  memKey: string | number;
  visitDate?: Text;
  visitedBy?: Text;
  /** The visitor. */
  user_id?: number | string;
  feedbackCategory?: RecordedCategory[] | null;
  comments?: Text;
  accomp_wrk_dtl?: Companion[] | null;
  contact?: Text;
  familyCode?: Text;
  latitude?: Text;
  longitude?: Text;
} & { [Part in 'address' | 'landmark' | 'visitDistrict' | 'visitState' | 'visitPincode']?: Text };

/**
 * The member's new address, as far as the visitor was told; empty if the member hasn't moved. An
 * address typed by mistake stays in the record: only its category can be removed.
 */
export const newAddressOf = (visit: VisitHistoryRecord) =>
  isAddressChanged({ categories: categoriesOf(visit) })
    ? [visit.address, visit.landmark, visit.visitDistrict, visit.visitState, visit.visitPincode]
        .filter(Boolean)
        .join(', ')
    : '';

/** What the visitor has reported. */
export const categoriesOf = ({ feedbackCategory }: VisitHistoryRecord): FeedbackCategory[] =>
  rowsOf<RecordedCategory>(feedbackCategory).map((category) => ({
    feedbackCd: category.feedbackCategoryId,
    feedbackMsg: category.feedbackCategoryMsg,
  }));

/** The workers who came along. */
export const companionsOf = ({ accomp_wrk_dtl }: VisitHistoryRecord): WorkerListItem[] =>
  rowsOf<Companion>(accomp_wrk_dtl).map((worker) => ({
    ritwikCode: worker.accompWrkId,
    fullName: worker.accompWrkName,
    workerType: worker.accompWrkType,
    state: worker.accompWrkState,
    district: worker.accompWrkDistrict,
  }));

const texts = [
  'contact',
  'comments',
  'familyCode',
  // The person in the family who is this member.
  'phlMemCode',
  'phlFullName',
  'lastIstavrityDate',
  'address',
  'landmark',
  'visitPincode',
  'visitDistrict',
  'visitState',
] as const;

type Texts = Record<(typeof texts)[number], string>;

export type VisitForm = Texts & {
  categories: FeedbackCategory[];
  workers: WorkerListItem[];
  /** The name of the next worker, as far as it is typed. */
  typedWorker: string;
  /** The member was picked among the persons with this family code. */
  isVerified: boolean;
};

/** Names a visit in messages that may show on another screen. */
export const subjectOf = ({ dikshyarthi_name, SL_NO }: VisitedMember) =>
  `Visit to ${dikshyarthi_name || SL_NO}`;

/** What a form begins with: a person of a family, the worker's own earlier visit, or nothing. */
export type VisitStart = { person?: FamilyCodeMember; record?: VisitHistoryRecord };

/** The fields for the family's person who is this member. Without a person, they undo the link. */
export const linkFields = (person?: FamilyCodeMember): Partial<VisitForm> => ({
  phlMemCode: person?.mem_key ?? '',
  phlFullName: person ? nameOf(person) : '',
  lastIstavrityDate: String(person?.mem_last_transaction_date ?? ''),
  isVerified: person !== undefined,
});

/** The family in which the visited member was found. */
export const familyOf = ({ person }: VisitStart): Partial<VisitForm> => ({
  familyCode: person?.mem_family_code ?? '',
  ...linkFields(person),
});

export function formOf({ person, record }: VisitStart): VisitForm {
  const known = (record ?? {}) as Partial<Record<(typeof texts)[number], unknown>>;
  const form: VisitForm = {
    ...(Object.fromEntries(texts.map((name) => [name, String(known[name] ?? '')])) as Texts),
    contact: normalizePhone(record?.contact),
    isVerified: Boolean(record?.familyCode),
    categories: record ? categoriesOf(record) : [],
    workers: record ? companionsOf(record) : [],
    typedWorker: '',
  };
  return person ? { ...form, ...familyOf({ person }) } : form;
}

export const isAddressChanged = ({ categories }: Pick<VisitForm, 'categories'>) =>
  categories.some(({ feedbackCd }) => Number(feedbackCd) === ADDRESS_CHANGED);

/** Half a PIN code is dropped if the new categories lock the address: nobody could complete it. */
export function withCategories(form: VisitForm, categories: FeedbackCategory[]) {
  const canComplete = isAddressChanged({ ...form, categories });
  const stays = !form.visitPincode || canComplete || isWholePin(form.visitPincode, INDIA);
  return { categories, ...(!stays && { visitPincode: '' }) };
}

/** The fields of a recorded visit that aren't sent back. */
const onlyShown = [
  'wishlistName',
  'wishlistId',
  'visitedBy',
  'visitDate',
  'user_id',
  'feedbackCategoryName',
] as (keyof VisitHistoryRecord)[];

/** Whether this is an edit; undefined for a new visit that began without a person of a family. */
function isEdited({ person, record }: VisitStart) {
  if (record) return true;
  return person ? false : undefined;
}

/** The body to send: filled fields only, with those of an earlier visit that the form lacks. */
export function bodyOf(form: VisitForm, member: VisitedMember, { person, record }: VisitStart) {
  const { categories, workers, typedWorker: _, isVerified: __, ...fields } = form;
  const codes = workers.map(({ ritwikCode }) => ritwikCode);
  return compactObject({
    memKey: member.SL_NO,
    uiState: member.state_name,
    uiDistrict: member.district_name,
    validPincode: member.pin,
    ...(record && removeKeysFromObject(record, onlyShown)),
    ...fields,
    feedbackCategory: categories.map(({ feedbackCd }) => String(feedbackCd)),
    accomp_wrk_dtl: person && !codes.length ? undefined : codes,
    isEdited: isEdited({ person, record }),
  });
}

/** Whether the recorded visit has all that the form would send. */
export function isStored(form: VisitForm, member: VisitedMember, record: VisitHistoryRecord) {
  const contentOf = (visit: VisitForm): Record<string, unknown> =>
    bodyOf(visit, member, { record });
  // The service may list categories and workers in another order.
  const inOrder = (value: unknown) => (Array.isArray(value) ? [...value].sort() : value);
  const stored = contentOf(formOf({ record }));
  return Object.entries(contentOf(form)).every(([field, value]) =>
    deepEqual(inOrder(value), inOrder(stored[field])),
  );
}

export const addressFields = {
  line: 'address',
  landmark: 'landmark',
  pin: 'visitPincode',
  state: 'visitState',
  district: 'visitDistrict',
} as const satisfies AddressFields<VisitForm>;

/** Fields that are kept or replaced together when a visit is written over an earlier version. */
export const visitGroups: (keyof VisitForm)[][] = [
  ['familyCode', 'phlMemCode', 'phlFullName', 'lastIstavrityDate', 'isVerified'],
  ['visitPincode', 'visitState', 'visitDistrict'],
];

export const visitRules: Rule<VisitForm>[] = [
  {
    field: 'categories',
    test: (chosen) => chosen.length > 0,
    message: 'Select feedback category',
  },
  {
    field: 'contact',
    test: isMobileNumber,
    message: 'Mobile number should be 10 digits',
  },
  { field: 'comments', test: isFilled, message: 'Please write a comment' },
  workerRule('typedWorker'),
  {
    field: 'familyCode',
    // An emptied code isn't sent, so the service would keep the one of the earlier visit.
    test: (code, { isVerified }, initial) => (code ? isVerified : !initial.familyCode),
    message: 'Please verify familycode',
  },
  // Empty fields aren't sent: the service would keep the places of the earlier visit.
  ...placeRules<VisitForm>(addressFields, {
    isRequired: (_form, { visitPincode, visitState }) =>
      visitPincode || visitState ? undefined : false,
  }),
];
