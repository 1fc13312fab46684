import { getData, getRows } from '@/api/client';
import { URLS } from '@/api/urls';
import type { Area } from '@/shared-views/areas/records';

import type { RAZIContact, RAZIFamily } from './records';
import type { PageAsked } from './use-page-cache';

/** The service wants both, an empty one as an empty text. */
const placeOf = ({ state = '', district = '' }: Area) => ({ uiState: state, uiDistrict: district });

export const fetchFamilies = ({ query, page, size }: PageAsked<Area>, signal: AbortSignal) =>
  getRows<RAZIFamily>(URLS.fetchRAZI, {
    query: { pageNo: page, pageSize: size, ...placeOf(query) },
    signal,
  });

/** A contact in the list of an area. */
export type ListedContact = Pick<RAZIContact, 'memkey'> & { area: Area };

export async function fetchNumber({ memkey, area }: ListedContact, signal: AbortSignal) {
  const query = { agreedTnc: true, ...placeOf(area), memkey };
  type Answer = { contactNo?: string | null }[] | undefined;
  return (await getData<Answer>(URLS.getRAZIContactNumber, { query, signal }))?.[0]?.contactNo;
}
