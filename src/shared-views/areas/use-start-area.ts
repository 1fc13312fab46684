import { useSession } from '@/session/context';
import type { AreaScope } from '@/session/permissions';

import { useDistricts, useStates } from './places';
import { startArea, type Area, type Home } from './records';

/**
 * Where a user starts who always starts somewhere: at home if he may see it, else at the first
 * place. Nothing while the names for it are on their way.
 */
export function useStartArea(grant: AreaScope, home: Home): Area | undefined {
  const start = startArea(grant, home);
  const states = useStates({ enabled: grant.hasAllStates && !start.state });
  const state = start.state ?? states.data?.[0];
  const districts = useDistricts(start.district ? undefined : state);
  // Others may load the states while this waits for none.
  if ((!start.state && states.isLoading) || districts.isLoading) return undefined;
  return { state, district: start.district ?? districts.data?.[0] };
}

/** The same for the signed-in user; nothing either while it isn't known where he lives. */
export function useOwnStartArea(grant: AreaScope): Area | undefined {
  const { userInfo } = useSession();
  const start = useStartArea(grant, userInfo);
  return userInfo ? start : undefined;
}
