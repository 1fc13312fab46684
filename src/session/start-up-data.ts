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

/** It is asked for again by itself, so only the first failure is told, and none of what is there. */
function tellOnce(error: unknown, queryKey: readonly unknown[]) {
  const state = queryClient.getQueryState(queryKey);
  if (!state?.data && !state?.errorUpdateCount) reportFailure(error);
}

/** Loads parts of the start-up data into the session. All who need a part share one request. */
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
    // Read again, it keeps a picture that was chosen on the phone.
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
    /** Why a part didn't come. */
    failure: failed ? failureText(failed.error) : null,
  };
}

/** Asks again for what didn't come, or is out of date: at each page that opens, and once online. */
export const retryStartUpData = () =>
  queryClient.refetchQueries(
    { queryKey: [START_UP], predicate: ({ state }) => state.isInvalidated },
    { cancelRefetch: false },
  );

/** For a profile that was changed, or may have been, and can't be read back now. */
export const expireProfile = () =>
  queryClient.invalidateQueries({ queryKey: [START_UP, 'profile'], refetchType: 'none' });
