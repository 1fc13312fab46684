import { isFilled } from '@/common/rules';
import { allCapsToTitleCase, joinNames } from '@/common/text';
import { getStateCode } from '@/shared-views/areas/states';

import { isWholeArea, type RoleArea } from '../records';

type Count = number | string | null;

/** One user whom the signed-in administrator manages. */
export type ManagedUser = {
  id: number | string;
  first_name: string;
  last_name: string;
  email_id?: string | null;
  contact_number?: string | null;
  district_name?: string | null;
  role_name?: string | null;
  /** 1: active. */
  verified?: Count;
  /** 1: can't sign in. */
  blocked?: Count;
  /** In how many areas he works at one level. */
  [count: `${string}_role_count`]: Count | undefined;
};

export const fullName = ({ first_name, last_name }: ManagedUser) =>
  joinNames(first_name, last_name);

/** Whether a flag has this value, be it sent as a number or as text. */
export const flagIs = (value: Count | undefined, number: number) =>
  isFilled(value) && Number(value) === number;

export const ALL_LEVELS = 'ALL LEVEL';
const UNKNOWN_LEVEL = 'UNKNOWN LEVEL';
export const PANJA_LEVEL = 'PR/SPR WORKER';

type Level = {
  /** The labels of the level's badges, by the field that holds each one's count. */
  badges: Record<string, string>;
  /** The smallest area to choose, by default a district. Unless `complete`, larger ones will do. */
  reaches?: 'country' | 'state';
  complete?: boolean;
};

const levels: Record<string, Level> = {
  'JAJAK WORKER': { badges: { jk_role_count: 'JK' }, complete: true },
  'ADHURJYA WORKER': { badges: { adj_role_count: 'ADJ' }, complete: true },
  [PANJA_LEVEL]: { badges: { spr_role_count: 'SPR', pr_role_count: 'PR' }, complete: true },
  'MANDIR WORKER': { badges: { mw_role_count: 'MW' } },
  'STATE LEVEL': { badges: { sa_role_count: 'SA' }, reaches: 'state', complete: true },
  'DISTRICT LEVEL': { badges: { da_role_count: 'DA' }, complete: true },
  'FIELD LEVEL': { badges: { fw_role_count: 'FW' }, complete: true },
  'REPORT LEVEL': { badges: { ra_role_count: 'RA' } },
  'SPECIAL LEVEL': { badges: { su_role_count: 'SU' }, reaches: 'country' },
  'KX ENTRY USER': { badges: { kxu_role_count: 'KXU' } },
};

const COUNT = '_role_count';

/** A user's levels, each with its number of areas, in the order of the service. */
export const badgesOf = (user: ManagedUser) =>
  Object.entries(user)
    .filter(([field, count]) => field.endsWith(COUNT) && Number(count) > 0)
    .map(([field, count]) => {
      const known = Object.entries(levels).find(([, level]) => field in level.badges);
      return {
        label: known?.[1].badges[field] ?? field.slice(0, -COUNT.length).toUpperCase(),
        count: Number(count),
        level: known?.[0] ?? UNKNOWN_LEVEL,
      };
    });

/** An area that a user is to get at some level. */
export type NewArea = { state?: string; district?: string; workerType?: string };

export const reachOf = (level: string) => levels[level]?.reaches ?? 'district';

/** What the new area still lacks for its level. */
export function missingIn({ state, district, workerType }: NewArea, level: string) {
  const complete = levels[level]?.complete;
  if (reachOf(level) === 'state') return complete && !state ? 'Please select a state' : undefined;
  if (level === PANJA_LEVEL && !workerType) return 'Please select worker type';
  return complete && !(state && district) ? 'Please select both state and district' : undefined;
}

/** An area in short, such as "North 24 Parganas, WB". */
export function areaText({ durlm_country, durlm_state, durlm_district }: RoleArea) {
  const state = isWholeArea(durlm_state) ? durlm_country : getStateCode(durlm_state);
  if (isWholeArea(durlm_district)) return state;
  return `${allCapsToTitleCase(durlm_district)}, ${state}`;
}

/** A user's personal data, as the service has them. */
export type UserDetailsRecord = {
  phl_mem_name?: string | null;
  phl_mem_surname?: string | null;
  verifiedEmailId?: string | null;
  familyCode?: string | null;
  state_name?: string | null;
  district_name?: string | null;
  pincode?: string | null;
  address?: string | null;
  contact_number2?: string | null;
};

export type PermissionStatus = 'Active' | 'In-Active';

/** One right that an area gives on a page, and whether this user has it. */
export type ViewPermission = {
  dupd_id: number | string;
  dupd_dvhp_id: number | string;
  dupd_status: PermissionStatus;
  permissionLabel: string;
};

export type ViewPermissionGroup = {
  dwh_view_label: string;
  view_permissions: ViewPermission[];
};
