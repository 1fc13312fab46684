import { useQuery } from '@tanstack/react-query';

import { getRows } from '@/api/client';
import type { FailureMeta } from '@/api/failures';
import { cachedQuery, CacheNS, queryClient } from '@/api/query-client';
import { URLS } from '@/api/urls';
import { joinNames } from '@/common/text';

import { INDIA } from '../address/countries';
import type { Area } from './records';

/**
 * The names in a list of places. The service sends either objects or plain names. A place without a
 * name is left out, as nobody could choose it.
 */
async function getNames(field: string, ...request: Parameters<typeof getRows>) {
  type Name = string | number | null;
  const rows = await getRows<Name | Record<string, Name>>(...request);
  const names = rows.map((row) => (typeof row === 'object' ? row?.[field] : row));
  return names.map((name) => String(name ?? '')).filter((name) => name.trim());
}

const statesOf = (country: string) =>
  cachedQuery(CacheNS.STATES, { country }, () =>
    country === INDIA.country
      ? getNames('stateName', URLS.getStatesURL)
      : getNames('stateName', URLS.fetchForeignState, { query: { country } }),
  );

const districtsOf = (state: string, country = INDIA.country) =>
  cachedQuery(CacheNS.DISTRICTS, { country, state }, () =>
    country === INDIA.country
      ? getNames('district_name', URLS.getDistrictsURL, { path: { stateName: state } })
      : getNames('district_name', URLS.fetchForeignDistrict, { query: { country, state } }),
  );

/** With `enabled: false` they are loaded lazily, as when a field opens. */
type Options = { country?: string; enabled?: boolean };

export const useStates = ({ country = INDIA.country, enabled = true }: Options = {}) =>
  useQuery({ ...statesOf(country), enabled });

/** The names of a state's districts, once there is a state. */
export const useDistricts = (
  state: string | null | undefined,
  { country, enabled = true }: Options = {},
) => useQuery({ ...districtsOf(state ?? '', country), enabled: enabled && Boolean(state) });

/**
 * Whether the cached response is empty: the service knows no states of a country, or no districts
 * of a state. False before anything was loaded.
 */
export const namesNoPlaces = (country: string, state?: string | null) =>
  queryClient.getQueryData<string[]>(
    (state ? districtsOf(state, country) : statesOf(country)).queryKey,
  )?.length === 0;

export const fetchDistricts = (state: string) => queryClient.fetchQuery(districtsOf(state));

const pinsOf = ({ state, district }: Area) =>
  cachedQuery(CacheNS.PINCODES, { state, district }, () =>
    getNames('pincode', URLS.pincodeURL, { path: { state, dist: district } }),
  );

/** Reports a failure in the toast, too. For states and districts it shows only in the open list. */
const told = { meta: undefined };

/** The PIN codes of a district, once a district is chosen. */
export const usePins = (area: Area, { enabled = true }: Options = {}) =>
  useQuery({ ...pinsOf(area), ...told, enabled: enabled && Boolean(area.state && area.district) });

export const fetchPins = (area: Area) => queryClient.fetchQuery(pinsOf(area));

/** A worker in the lists of an area. */
export type FieldWorker = {
  id: number;
  first_name: string;
  last_name: string;
  email_id?: string | null;
};

const workerLists = {
  fieldWorkers: { url: URLS.fetchfwURL, query: { contactVerified: true } },
  districtAdmins: { url: URLS.fetchDAURL, query: { contactVerified: true } },
  /** The workers to whom a phil record can be assigned. */
  assignees: { url: URLS.fetchNamesToUpdatefwURL, query: {} },
};

const WORKERS_LAST_MS = 30_000;

/** The workers of a district, once a district is chosen. */
export const useFieldWorkers = (
  { state, district }: Area,
  list: keyof typeof workerLists = 'fieldWorkers',
  { enabled = true, meta }: Options & { meta?: FailureMeta } = {},
) => {
  const { url, query } = workerLists[list];
  const area = { uiState: state, uiDistrict: district };
  return useQuery({
    ...cachedQuery(
      CacheNS.FIELD_WORKERS,
      { list, ...area },
      () => getRows<FieldWorker>(url, { query: { ...area, ...query } }),
      { ttlMs: WORKERS_LAST_MS },
    ),
    meta,
    enabled: enabled && Boolean(state && district),
  });
};

export const workerName = ({ first_name, last_name }: FieldWorker) =>
  joinNames(first_name, last_name);
