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

/** One of the ritwik's oblates, with the service's field names. */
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
  /** Whether the PIN code is picked from those of the chosen district, not typed. */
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
 * The filter as the list's request expects it. An emptied field is sent as an empty text; one that
 * was never set is left out.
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

/** The share of active members, such as "62.5%". */
export function activeShare({ TotalRecords, TotalActiveRecords }: OblateCounts) {
  const total = Number(TotalRecords ?? 0);
  return total > 0 ? `${((Number(TotalActiveRecords ?? 0) / total) * 100).toFixed(1)}%` : '0%';
}
