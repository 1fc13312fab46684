import type { AreaScope } from '@/session/permissions';
import { rowsFrom } from '@/ui/forms/choice';

import { useDistricts, usePins, useStates } from './places';
import { districtsGranted, type Area } from './records';

/**
 * The options at each level: the places that the rights name, else all that the service knows.
 * Never stale ones of another state or district. PIN codes are loaded lazily, when their field
 * opens.
 */
export function useAreaChoice(area: Area, grant?: AreaScope) {
  const everywhere = !grant || grant.hasAllStates;
  const named = area.state ? districtsGranted(area.state, grant) : [];
  const states = useStates({ enabled: everywhere });
  const districts = useDistricts(named.length ? undefined : area.state);
  const pins = usePins(area, { enabled: false });
  return {
    state: everywhere ? rowsFrom<string>(states) : { rows: grant.states },
    district: named.length ? { rows: named } : rowsFrom<string>(districts),
    pin: rowsFrom<string>(pins),
  };
}
