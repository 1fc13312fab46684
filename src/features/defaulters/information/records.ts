/** What a worker fills in. */
export type DefaulterInfo = {
  contactNo: string;
  familyCode: string;
  /** The person whom he picked from the family. */
  memberCode: string;
  pincode: string;
  state: string;
  district: string;
  address: string;
  landmark: string;
  /** `INACTIVE`, or an empty text. */
  status: string;
};

export const INACTIVE = 'INACTIVE';

/** What one worker has learnt about a defaulter. */
export type DefaulterInfoVersion = { [Field in keyof DefaulterInfo]?: string | number | null } & {
  id: string | number;
  /** The defaulter's serial number. */
  memkey?: string | number | null;
  /** The user id of the worker. */
  createdBy?: string | number | null;
};

export const nothingYet: DefaulterInfo = {
  contactNo: '',
  familyCode: '',
  memberCode: '',
  pincode: '',
  state: '',
  district: '',
  address: '',
  landmark: '',
  status: '',
};

/** The form, filled in from a version. */
export const infoIn = (version: DefaulterInfoVersion) =>
  Object.fromEntries(
    (Object.keys(nothingYet) as (keyof DefaulterInfo)[]).map((field) => [
      field,
      String(version[field] ?? ''),
    ]),
  ) as DefaulterInfo;

/** Fields that stay together when information is merged with an earlier version. */
export const infoGroups: (keyof DefaulterInfo)[][] = [
  ['familyCode', 'memberCode'],
  ['pincode', 'state', 'district'],
];
