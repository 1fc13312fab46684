import { filterOutNullValues, removeKeysFromObject } from '@/common/form';
import { isPhoneNumber, normalizePhone, phoneRule } from '@/common/input';
import { isFilled, type Rule } from '@/common/rules';
import type { FamilyCodeMember } from '@/session/records';
import type { AddressFields } from '@/shared-views/address/records';
import { placeRules, textRules } from '@/shared-views/address/rules';
import {
  ACTIVE,
  DA_APPROVED,
  DA_RESET,
  FW_COMPLETED,
  FW_IN_PROGRESS,
  FW_PENDING,
  INACTIVE,
  isRejected,
  NOT_UPDATED,
} from '@/shared-views/members/record-status';
import type { MemberSearchResult } from '@/shared-views/members/records';
import { NOT_PICKED, workerRule, type WorkerListItem } from '@/shared-views/people/lists';

/**
 * Whether a user may correct the record now. "unclear": no rule covers it, mostly because another
 * worker's correction is in progress. `isMine`: the user filed the last correction.
 */
export function correctionPermission(record: MemberSearchResult, isMine: boolean) {
  const { recordStatus, migrationReviewed, migrated } = record;
  // `parseInt` gives NaN for an absent status, which must not count as 0.
  const status = parseInt(String(recordStatus), 10);
  if ([NOT_UPDATED, DA_RESET, FW_PENDING].includes(status)) return 'yes';
  if (isRejected(status) && isMine) return 'yes';
  if (isMine && migrationReviewed !== 1) return 'no';
  if (migrationReviewed === 1 && migrated === 2) return 'no';
  if ((status === FW_COMPLETED || status >= DA_APPROVED) && !isMine) return 'no';
  return 'unclear';
}

/**
 * Whether a correction of the record may be sent, wherever its form was opened: yes, unless a rule
 * forbids it. Lists of visits lead to every record in progress, whoever began it.
 */
export const mayFile = (record: MemberSearchResult, isMine: boolean) =>
  correctionPermission(record, isMine && Number(record.recordStatus) !== FW_IN_PROGRESS) !== 'no';

export const MAY_BE_PENDING =
  'Another correction of this record may be pending. It can’t be updated now.';

/** The family, and the person in it who is this member. Encrypted values go back as received. */
const link = [
  'memberFamilyCode',
  'memCode',
  'memName',
  'memSurname',
  'encryptedMemCode',
  'encryptedLastIshtabhrityDate',
] as const;

/** The texts of the form, under the names that the service knows. */
const texts = [
  // The registered names are only shown.
  'fullName',
  'guardianName',
  'ritwikName',
  'suggestedMemberName',
  'suggestedGuardianName',
  'suggestedRitwikName',
  'suggestedRitwikCode',
  'contactNumber',
  'email',
  ...link,
  'permanentAddressLine1',
  'permanentLandmark',
  'permanentPin',
  'permanentState',
  'permanentDistrict',
  'permanentPO',
  'presentAddressLine1',
  'presentLandmark',
  'presentPin',
  'presentState',
  'presentDistrict',
  'presentPO',
  'comments',
] as const;

type Texts = Record<(typeof texts)[number], string | null>;

export type UpdateForm = Texts & {
  memStatus: number | null;
  inactiveReason: number | null;
  involvedWorkers: WorkerListItem[] | null;
  /** What is typed to find the next worker. */
  typedWorker: string;
  /** Only set once a person was linked here, or the link removed. */
  lastIshtabhrityDate?: string | number;
};

/** A member's record as the service gives it to be corrected, or a rejected correction of it. */
export type MemberUpdateRecord = Partial<UpdateForm> & {
  /** The serial number. */
  memberKey: number | string;
  /** The landmarks, which the service expects back under another name. */
  permanentAddressLine2?: string | null;
  presentAddressLine2?: string | null;
  /** The old address, where there is no permanent one yet. */
  addressPermanent?: string | null;
  recommendedPinCode?: string | number | null;
  recommendedState?: string | null;
  recordStatus?: number | string | null;
};

/** Names a correction in a message on another screen. */
export const subjectOf = ({ fullName, memberKey }: MemberUpdateRecord) =>
  `Correction of ${fullName || memberKey}`;

/** The only reason that a worker can give for `INACTIVE`. */
export const DECEASED = 7;

/** A code or a phone number may come as a number; the fields and rules of the form want text. */
const textOf = (value?: string | number | null) => (value == null ? null : String(value));

const textsOf = <Field extends keyof Texts>(record: MemberUpdateRecord, fields: readonly Field[]) =>
  Object.fromEntries(fields.map((field) => [field, textOf(record[field])])) as Pick<Texts, Field>;

export const linkOf = (record: MemberUpdateRecord) => textsOf(record, link);

/** What the form starts with. */
export function formOf(record: MemberUpdateRecord): UpdateForm {
  const { inactiveReason = null } = record;
  const memStatus = Number(record.memStatus);
  const taken = textsOf(record, texts);
  return {
    ...taken,
    contactNumber: normalizePhone(record.contactNumber),
    permanentAddressLine1: taken.permanentAddressLine1 || textOf(record.addressPermanent),
    permanentLandmark: textOf(record.permanentAddressLine2),
    permanentPin: taken.permanentPin || textOf(record.recommendedPinCode),
    presentLandmark: textOf(record.presentAddressLine2),
    // Any other status means "not updated yet": the worker has to choose.
    memStatus: memStatus === ACTIVE || memStatus === INACTIVE ? memStatus : null,
    inactiveReason: memStatus === INACTIVE ? inactiveReason : null,
    involvedWorkers: record.involvedWorkers || null,
    typedWorker: '',
  };
}

/** The fields that a worker types. The others are picked, or stay as they came. */
const typed = [
  'suggestedMemberName',
  'suggestedGuardianName',
  'suggestedRitwikName',
  'memberFamilyCode',
  'contactNumber',
  'email',
  'permanentAddressLine1',
  'permanentLandmark',
  'permanentPin',
  'presentAddressLine1',
  'presentLandmark',
  'presentPin',
  'comments',
] as const;

/** Undoes the trimming of fields that aren't typed: encrypted values may end in a line break. */
export const withPicked = (trimmed: UpdateForm, form: UpdateForm): UpdateForm => ({
  ...trimmed,
  ...removeKeysFromObject(form, typed),
});

/** What is sent: every field that can be corrected, an empty one as an empty text. */
export const bodyOf = (form: UpdateForm) =>
  filterOutNullValues(
    removeKeysFromObject(form, ['fullName', 'guardianName', 'ritwikName', 'typedWorker']),
  );

/** The fields that link the member to a person in a family. Without a person they unlink him. */
export const linkFields = (person?: FamilyCodeMember): Partial<UpdateForm> => ({
  memCode: person?.mem_key ?? '',
  memName: person?.mem_name ?? '',
  memSurname: person?.mem_surname ?? '',
  lastIshtabhrityDate: person?.mem_last_transaction_date ?? '',
  encryptedMemCode: person?.enc_mem_key ?? '',
  encryptedLastIshtabhrityDate: person?.enc_last_transaction_date ?? '',
});

const fieldsOf = <Kind extends 'permanent' | 'present'>(kind: Kind) =>
  ({
    line: `${kind}AddressLine1`,
    landmark: `${kind}Landmark`,
    pin: `${kind}Pin`,
    state: `${kind}State`,
    district: `${kind}District`,
    po: `${kind}PO`,
  }) as const satisfies AddressFields<UpdateForm>;

export const permanent = fieldsOf('permanent');
export const present = fieldsOf('present');

export const isActive = ({ memStatus }: UpdateForm) => memStatus === ACTIVE;

export const personalRules: Rule<UpdateForm>[] = [
  {
    field: 'suggestedRitwikName',
    test: (name, { suggestedRitwikCode }) => !name || isFilled(suggestedRitwikCode),
    message: NOT_PICKED,
  },
];

export const initiationRules: Rule<UpdateForm>[] = [
  { field: 'memStatus', test: isFilled, message: 'Please select a status' },
  {
    field: 'memberFamilyCode',
    when: isActive,
    test: isFilled,
    message: 'Familycode is required',
  },
  {
    field: 'memberFamilyCode',
    // For other members, only if the code was changed in this form.
    when: (form) => isActive(form) || form.lastIshtabhrityDate !== undefined,
    test: (code, { encryptedMemCode }) => !isFilled(code) || isFilled(encryptedMemCode),
    message: 'Please verify FC',
  },
  {
    field: 'contactNumber',
    when: isActive,
    test: (number) => isPhoneNumber(number ?? ''),
    message: 'Required a correct phone number of 10 digits',
  },
  phoneRule('contactNumber'),
];

/** For members who aren't active, a text of the address may be empty, or as it is stored. */
const forActive = (rule: Rule<UpdateForm>) =>
  ({
    ...rule,
    test: (text: never, form: UpdateForm, stored: Partial<UpdateForm>) =>
      (!isActive(form) && (!isFilled(text) || text === stored[rule.field])) ||
      rule.test(text, form, stored),
  }) as Rule<UpdateForm>;

function addressRules(fields: AddressFields<UpdateForm>) {
  const { pin, state, district } = fields;
  // A new PIN code clears the places. If its own didn't load, the stored ones would be lost.
  const isLost = (form: UpdateForm, stored: Partial<UpdateForm>) =>
    (stored[pin] && form[pin] !== stored[pin]) ||
    [state, district].some((place) => stored[place] && !form[place]);
  const isRequired = (form: UpdateForm, stored: Partial<UpdateForm>) =>
    isActive(form) || (isLost(form, stored) ? undefined : false);
  return [
    ...textRules<UpdateForm>(fields).map(forActive),
    ...placeRules<UpdateForm>(fields, { isRequired }),
  ];
}

export const addressesRules = [...addressRules(permanent), ...addressRules(present)];

export const remarksRules: Rule<UpdateForm>[] = [
  workerRule('typedWorker'),
  { field: 'comments', test: isFilled, message: 'Comments is required' },
];
