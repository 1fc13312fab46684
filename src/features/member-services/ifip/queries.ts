import { rowsOf } from '@/api/answers';
import { getRows } from '@/api/client';
import { URLS } from '@/api/urls';
import type { Area } from '@/shared-views/areas/records';

import type { RAZIContact, RAZIFamily } from './records';
import type { PageAsked } from './use-page-cache';

/** The service wants empty texts for all of India, and no district at all for a whole state. */
const placeOf = ({ state, district }: Area) =>
  state ? { uiState: state, uiDistrict: district } : { uiState: '', uiDistrict: '' };

export async function fetchFamilies(
  { query, page, size }: PageAsked<Area>,
  signal: AbortSignal,
): Promise<RAZIFamily[]> {
  const families = await getRows<RAZIFamily>(URLS.fetchRAZI, {
    query: { pageNo: page, pageSize: size, ...placeOf(query) },
    signal,
  });
  return families.map((family) => ({ ...family, contactNumber: rowsOf(family.contactNumber) }));
}

type ListedContact = Pick<RAZIContact, 'memkey'> & { area: Area };

export async function fetchNumber({ memkey, area }: ListedContact, signal: AbortSignal) {
  const query = { agreedTnc: true, ...placeOf(area), memkey };
  type Contact = Pick<RAZIContact, 'contactNo'> | undefined;
  const [contact] = await getRows<Contact>(URLS.getRAZIContactNumber, { query, signal });
  return contact?.contactNo;
}
