import type { AreaScope } from '@/session/permissions';

import { pickDefaultDistrict, type Area } from './records';
import { useAreaChoice } from './use-area-choice';

/** The area, with its district filled in if the state offers only one. */
export function useWithOnlyDistrict(area: Area, grant: AreaScope): Area {
  const { rows } = useAreaChoice(area, grant).district;
  if (!area.state || area.district || !rows) return area;
  return { ...area, district: pickDefaultDistrict(area.state, [...rows], 'only') };
}
