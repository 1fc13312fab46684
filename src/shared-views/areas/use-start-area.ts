import { useSession } from '@/session/context';
import type { AreaScope } from '@/session/permissions';

import { useDistricts, useStates } from './places';
import { startArea, type Area, type Home } from './records';

/**
 * For pages that always show one area: the user's home if he may see it, else the first place.
 * Undefined while the names are loading.
 */
export function useStartArea(grant: AreaScope, home: Home): Area | undefined {
  const start = startArea(grant, home);
  const isAnywhere = grant.hasAllStates && !start.state;
  // The query is shared: another screen may load the states while this one doesn't need them.
  const states = useStates({ enabled: isAnywhere });
  const state = isAnywhere ? states.data?.[0] : start.state;
  const districts = useDistricts(start.district ? undefined : state);
  if ((isAnywhere && states.isLoading) || districts.isLoading) return undefined;
  return { state, district: start.district ?? districts.data?.[0] };
}

/** The same for the signed-in user. Also undefined until his profile is loaded. */
export function useOwnStartArea(grant: AreaScope): Area | undefined {
  const { userInfo } = useSession();
  const start = useStartArea(grant, userInfo);
  return userInfo ? start : undefined;
}
