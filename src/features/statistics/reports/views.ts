import type { QueryParams } from '@/api/request-url';
import { uiArea } from '@/shared-views/areas/records';

import type { Asked } from '../records';

/** The query of stagnant wishlists and of visits, which differ only in the mode for "by user". */
export const viewQuery =
  (userMode: number) =>
  ({ at, way, byUser }: Asked): QueryParams => {
    if (at.allCountries) return { cumulative: true, mode: 1 };
    const mode = at.pin || (at.district && byUser) ? userMode : 1;
    return {
      ...uiArea(at),
      mode: way === 'opened' && at.district ? undefined : mode,
      cumulative: way === 'down' ? false : undefined,
    };
  };
