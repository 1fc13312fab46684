import { rowsOf } from '@/api/answers';
import { getRows } from '@/api/client';
import { URLS } from '@/api/urls';
import { uiArea, type Area } from '@/shared-views/areas/records';

import type { AreaFigures, FeedbackCategory, StagnantCountRow, VisitedMember } from './records';

type PinCounts = AreaFigures & { state_name: string; district_name: string; pincode: string };

/** The areas one level below, with their figures. */
export async function fetchCounts(area: Area, signal: AbortSignal): Promise<StagnantCountRow[]> {
  const query = uiArea(area);
  if (!area.district) {
    const url = URLS.printAndMonitorCountURL;
    return getRows<StagnantCountRow>(url, { query, signal });
  }
  const url = URLS.PrintMonitorPincodeCountURL;
  const [first] = await getRows(url, { query, signal });
  return rowsOf<PinCounts>(first).map(
    ({ state_name: state, district_name: district, pincode: pin, ...counts }) => ({
      ...counts,
      state,
      district,
      pin,
    }),
  );
}

/** Requests about a member also say where he lives. */
export const placeOf = ({ state_name, district_name }: VisitedMember) => ({
  uiState: state_name,
  uiDistrict: district_name,
});

/** What a visitor can report. */
export const categoriesQuery = ({ state, district }: Area) => ({
  queryKey: ['feedbackCategories', state, district],
  queryFn: async ({ signal }: { signal: AbortSignal }) => {
    const query = uiArea({ state, district });
    return getRows<FeedbackCategory>(URLS.fetchCategories, { query, signal });
  },
});
