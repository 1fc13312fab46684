import { removeKeysFromObject } from '@/common/form';
import { normalizeWithKeyMap, trimmed } from '@/common/text';
import type { Area } from '@/shared-views/areas/records';
import {
  ACTIVE,
  DA_APPROVED,
  DA_REJECTED,
  FW_COMPLETED,
  FW_PENDING,
  INACTIVE,
  SU_APPROVED,
  SU_REJECTED,
} from '@/shared-views/members/record-status';

/** One of the ritwik's oblates, with the service's names. */
export type OblateRegisterRecord = {
  id?: string | number;
  /** The serial number. */
  mk?: string | number;
  /** The code of the record's status. */
  rs?: string;
  /** Who last updated the record. */
  ub?: string;
  fn?: string;
  ln?: string;
  gfn?: string;
  gln?: string;
  /** The ritwik. */
  rn?: string;
  mob?: string;
  /** The day of initiation. */
  md?: string;
  add?: string;
  dn?: string;
  st?: string;
  pn?: string | number;
  mst?: string;
};

export type OblateFilter = {
  name?: string;
  area?: Area;
  /** A district that was chosen offers its PIN codes; without one they are typed. */
  picksPin?: boolean;
  memberStatus?: string;
  recordStatus?: string;
};

export const memberStatuses = { Active: String(ACTIVE), Inactive: String(INACTIVE) };

export const recordStatuses = {
  'FW completed': String(FW_COMPLETED),
  'FW pending': String(FW_PENDING),
  'DA approved': String(DA_APPROVED),
  'DA rejected': String(DA_REJECTED),
  'SU approved': String(SU_APPROVED),
  'SU rejected': String(SU_REJECTED),
};

const queryKeys = {
  name: 'oblateName',
  state: 'stateName',
  district: 'districtName',
  pin: 'pinCode',
  memberStatus: 'memStatus',
  recordStatus: 'recStatus',
};

/**
 * The filter under the names of the list's request. A field that was emptied is an empty text there;
 * one that was never set is absent.
 */
export const queryOf = (filter: OblateFilter) =>
  trimmed(
    normalizeWithKeyMap(
      { ...removeKeysFromObject(filter, ['area', 'picksPin']), ...filter.area },
      queryKeys,
    ),
  );

export type OblateCounts = {
  TotalRecords?: number | string | null;
  TotalActiveRecords?: number | string | null;
  TotalInactiveRecords?: number | string | null;
};

/** "62.5%" of the ritwik's members are active. */
export function activeShare({ TotalRecords, TotalActiveRecords }: OblateCounts) {
  const total = Number(TotalRecords ?? 0);
  return total > 0 ? `${((Number(TotalActiveRecords ?? 0) / total) * 100).toFixed(1)}%` : '0%';
}
