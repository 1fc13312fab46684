import type { AreaScope } from '@/session/permissions';
import type { UserInfo } from '@/session/records';

/** A part of India: a state, a district in it, a PIN code there. Without a state, all of India. */
export type Area = { state?: string; district?: string; pin?: string };

/** The same in a row from the service, where a missing level may be null. */
export type RowArea = { [Level in keyof Area]: Area[Level] | null };

/** An area under the field names of most requests. */
export const uiArea = ({ state, district, pin }: RowArea) => ({
  uiState: state,
  uiDistrict: district,
  pincode: pin,
});

/** Where the signed-in user lives; null while that isn't known. */
export type Home = Pick<UserInfo, 'state_name' | 'district_name'> | null;

/** The districts that the rights name in a state; none if they cover the whole state. */
export const districtsGranted = (state: string, grant?: AreaScope) =>
  grant?.districts.find((entry) => entry.state === state)?.districts ?? [];

/**
 * Which district is filled in with a chosen state: one of those that the rights name there, or of
 * all its districts where the rights cover the whole state.
 * - "only": if there is just one;
 * - "own": where the user lives, else the first;
 * - "first": the first;
 * - "named": the first that the rights name, and none where they cover the whole state.
 */
export type DefaultDistrict = 'only' | 'named' | 'own' | 'first';

export function pickDefaultDistrict(
  state: string,
  districts: string[],
  rule: DefaultDistrict,
  home?: Home,
) {
  if (rule === 'only') return districts.length === 1 ? districts[0] : undefined;
  const own = rule === 'own' && home?.state_name === state ? home.district_name : null;
  return own && districts.includes(own) ? own : districts[0];
}

/**
 * Where a user starts. Without `home`: at the place granted, if there is only one. With `home`:
 * there if he may see it, else at the first place granted. `useStartArea` also finds the first
 * district of a state that is granted as a whole.
 */
export function startArea(grant: AreaScope, home?: Home): Area {
  const { states, hasAllStates } = grant;
  const own = home?.state_name;
  const atHome = own && (hasAllStates || states.includes(own));
  const state = atHome ? own : home !== undefined || states.length === 1 ? states[0] : undefined;
  if (!state) return {};
  const districts = districtsGranted(state, grant);
  if (atHome && !districts.length) return { state, district: home?.district_name ?? undefined };
  return {
    state,
    district: pickDefaultDistrict(state, districts, home === undefined ? 'only' : 'own', home),
  };
}
