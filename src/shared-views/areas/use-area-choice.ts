import type { AreaScope } from '@/session/permissions';
import { rowsFrom } from '@/ui/forms/choice';

import { useDistricts, usePins, useStates } from './places';
import { districtsGranted, type Area } from './records';

/**
 * What can be chosen at each level: the places that the rights name, else all that the service
 * knows. They always belong to the chosen state and district. PIN codes load when their field opens.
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
