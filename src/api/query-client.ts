import { QueryCache, QueryClient } from '@tanstack/react-query';

import { reportFailure, type FailureMeta } from './failures';
import { forgetDoubts } from './idempotent-write';
import { forgetUnsent } from './unsent';

declare module '@tanstack/react-query' {
  interface Register {
    queryMeta: FailureMeta &
      Record<string, unknown> & {
        /** The query refetches by itself: once it has data, a failed refetch isn't reported. */
        silentRefetch?: boolean;
      };
  }
}

const reportQuery: QueryCache['config']['onError'] = (error, { meta, state }) => {
  if (!meta?.silentRefetch || state.data === undefined) reportFailure(error, meta);
};

/**
 * No automatic refetch and no retries here: the HTTP client retries reads itself. With `gcTime: 0`
 * a screen's data is dropped at unmount, so that no screen starts with stale rows.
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
  /**
   * Milliseconds until the cached data is stale and loaded again. By default it is cached until
   * sign-out.
   */
  ttlMs?: number;
};

/**
 * Query options for a short list of places or workers: cached in memory until sign-out and shared
 * by all screens. Concurrent callers share one request.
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

/** `cachedQuery` outside of rendering. The caller reports a failure; failures aren't cached. */
export const cachedFetch = <Data>(...list: Parameters<typeof cachedQuery<Data>>): Promise<Data> =>
  queryClient.fetchQuery(cachedQuery(...list));

/** One user's cached data must not reach the next user. */
export function clearAllCache() {
  queryClient.clear();
  forgetDoubts();
  forgetUnsent();
}
