import { useQueries, type QueryFunctionContext } from '@tanstack/react-query';

import { getData } from '@/api/client';
import { failureText, reportFailure } from '@/api/failures';
import { queryClient } from '@/api/query-client';
import { URLS } from '@/api/urls';

import { useSession } from './context';
import type { AddressAttribute, UserInfo } from './records';

/** What the whole session needs from the service. */
export type StartUpPart = 'profile' | 'settings' | 'statuses' | 'addressRules';

const START_UP = 'startUp';

/** The query is retried, so only its first failure is reported, and none once there is data. */
function tellOnce(error: unknown, queryKey: readonly unknown[]) {
  const state = queryClient.getQueryState(queryKey);
  if (!state?.data && !state?.errorUpdateCount) reportFailure(error);
}

/**
 * Loads parts of the start-up data into the session. Components that need the same part share one
 * request.
 */
export function useStartUpData(parts: readonly StartUpPart[]) {
  const session = useSession();

  const load =
    <Data>(url: string, keep: (data: Data) => void) =>
    async ({ signal, queryKey }: QueryFunctionContext) => {
      try {
        keep(await getData<Data>(url, { signal }));
        return true;
      } catch (error) {
        tellOnce(error, queryKey);
        throw error;
      }
    };

  const loads = {
    // Merged, so that a refetch keeps a picture that was chosen on the phone.
    profile: load<UserInfo | null>(URLS.fetchProfileURL, (profile) =>
      session.setUserInfo((current) => profile && { ...current, ...profile }),
    ),
    settings: load(URLS.RefreshDateURL, session.setRefreshdate),
    statuses: load(URLS.cataLogueURL, session.setCataLogue),
    addressRules: load<AddressAttribute[] | null>(URLS.fetchAttributes, (rules) =>
      session.setAttributesDetails(rules ?? []),
    ),
  };
  const asked = useQueries({
    queries: parts.map((part) => ({
      queryKey: [START_UP, part],
      queryFn: loads[part],
      meta: { silent: true },
    })),
  });

  const failed = asked.find(({ isError }) => isError);
  return {
    ready: asked.every(({ data }) => data),
    /** The error text of a part that failed to load. */
    failure: failed ? failureText(failed.error) : null,
  };
}

/** Refetches parts that failed or are stale: when a page opens, and once back online. */
export const retryStartUpData = () =>
  queryClient.refetchQueries(
    { queryKey: [START_UP], predicate: ({ state }) => state.isInvalidated },
    { cancelRefetch: false },
  );

/** Marks the profile as stale, after a write whose result can't be read back now. */
export const expireProfile = () =>
  queryClient.invalidateQueries({ queryKey: [START_UP, 'profile'], refetchType: 'none' });
