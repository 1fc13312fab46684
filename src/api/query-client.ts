import { QueryCache, QueryClient } from '@tanstack/react-query';

import { reportFailure, type FailureMeta } from './failures';
import { forgetDoubts } from './sent-once';

declare module '@tanstack/react-query' {
  interface Register {
    queryMeta: FailureMeta &
      Record<string, unknown> & {
        /** Once loaded, it is asked again by no press of the user: that failure isn't told. */
        renewsUnasked?: boolean;
      };
  }
}

const reportQuery: QueryCache['config']['onError'] = (error, { meta, state }) => {
  if (!meta?.renewsUnasked || state.data === undefined) reportFailure(error, meta);
};

/**
 * Nothing is asked again by itself: the HTTP client has its own retries, and a screen's data goes
 * away with the screen, so that one opened again loads afresh.
 */
export const queryClient = new QueryClient({
  queryCache: new QueryCache({ onError: reportQuery }),
  defaultOptions: {
    queries: {
      retry: false,
      networkMode: 'always',
      refetchOnWindowFocus: false,
      refetchOnReconnect: false,
      staleTime: Infinity,
      gcTime: 0,
    },
  },
});

export const CacheNS = {
  STATES: 'states',
  DISTRICTS: 'districts',
  PINCODES: 'pincodes',
  FIELD_WORKERS: 'fieldWorkers',
  DISTRICT_ADMINS: 'districtAdmins',
  SURNAMES: 'surnames',
  FILING_STATUSES: 'filingStatuses',
} as const;

type CacheOptions = {
  /** Milliseconds an answer may be old; without it, it serves until sign-out. */
  ttlMs?: number;
};

/**
 * A short list of places or workers as a query that all screens share: kept in memory until
 * sign-out, and asked for once by all who want it at the same moment.
 */
export const cachedQuery = <Data>(
  namespace: (typeof CacheNS)[keyof typeof CacheNS],
  parameters: Record<string, unknown>,
  fetcher: () => Promise<Data>,
  { ttlMs }: CacheOptions = {},
) => ({
  queryKey: [namespace, parameters],
  queryFn: fetcher,
  staleTime: ttlMs || Infinity,
  gcTime: Infinity,
  meta: { silent: true },
});

/** The same outside of a screen's drawing. A failure is the caller's to tell, and isn't kept. */
export const cachedFetch = <Data>(...list: Parameters<typeof cachedQuery<Data>>): Promise<Data> =>
  queryClient.fetchQuery(cachedQuery(...list));

/** What one session knows is nothing for the next one. */
export function clearAllCache() {
  queryClient.clear();
  forgetDoubts();
}
