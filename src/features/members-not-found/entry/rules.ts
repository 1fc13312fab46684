import { phoneRule } from '@/common/input';
import { isFilled, type Rule } from '@/common/rules';
import type { AddressFields } from '@/shared-views/address/records';
import { placeRules, textRules } from '@/shared-views/address/rules';

import type { KXNFForm } from '../records';

const required = (field: keyof KXNFForm, message: string, when?: (form: KXNFForm) => boolean) =>
  ({ field, test: isFilled, message, when }) as Rule<KXNFForm>;

const SURNAME = 'Select last name from sheet.';

/** The form asks for the husband of a married woman. */
export const hasHusband = ({ gender, maritialStatus }: KXNFForm) =>
  gender === 'F' && maritialStatus === 'M';

export const personalRules: Rule<KXNFForm>[] = [
  required('dikshyarthiFName', 'First Name is required.'),
  required('dikshyarthiLName', SURNAME),
  required('contactNumber', 'Contact number is required.'),
  phoneRule('contactNumber'),
  required('familyCode', 'Familycode is required.'),
  {
    field: 'familyCode',
    test: (_code, { phlMemCode }) => isFilled(phlMemCode),
    message: 'Please verify FC',
  },
  required('guardianFName', 'Guardian first name is required.'),
  required('guardianLName', SURNAME),
  required('gender', 'Select a gender.'),
  required('husbandFName', 'Husband first Name is required.', hasHusband),
  required('husbandLName', SURNAME, hasHusband),
];

/** Where the member lived when he was initiated. */
export const initiationAddress = {
  line: 'address',
  landmark: 'landmark',
  pin: 'pincode',
  state: 'state',
  district: 'district',
} as const satisfies AddressFields<KXNFForm>;

const fieldsOf = <Kind extends 'perm' | 'current'>(kind: Kind) =>
  ({
    line: `${kind}Address`,
    landmark: `${kind}Landmark`,
    pin: `${kind}PinCode`,
    state: `${kind}State`,
    district: `${kind}District`,
    po: `${kind}PO`,
  }) as const satisfies AddressFields<KXNFForm>;

export const permanent = fieldsOf('perm');
export const present = fieldsOf('current');

/** Fields that are kept or replaced together when a filing was edited on two phones. */
export const filingGroups: (keyof KXNFForm)[][] = [
  Object.values(initiationAddress),
  // The user can declare both addresses to be the same.
  [...Object.values(permanent), ...Object.values(present)],
  ['familyCode', 'phlMemCode', 'phlMemName', 'phlMemSurname'],
  ['dob', 'year', 'month', 'day'],
];

const addressRules = (fields: AddressFields<KXNFForm>, pin?: string) => [
  ...textRules<KXNFForm>(fields),
  ...placeRules<KXNFForm>(fields, { isRequired: () => true, messages: pin ? { pin } : undefined }),
];

export const addressesRules = [
  ...addressRules(initiationAddress),
  ...addressRules(permanent, 'Permanent PIN Code is required'),
  ...addressRules(present),
];

export const summaryRules: Rule<KXNFForm>[] = [
  required('dob', 'Date of birth is required'),
  required('year', 'Year is required'),
];
