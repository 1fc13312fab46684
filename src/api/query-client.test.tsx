import { useQuery } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react-native';

import { toastRef } from '@/common/toast';

import { WithQueries } from '../../tests/screen';
import { playService, sealed } from '../../tests/service';
import { dataOf, type Answer } from './answers';
import { getAPI } from './client';
import { reportFailure } from './failures';
import { cachedFetch, CacheNS, clearAllCache } from './query-client';
import { URLS } from './urls';

const show = jest.fn();
beforeEach(() => {
  clearAllCache();
  toastRef.current = { show };
  show.mockClear();
});

describe('a short list', () => {
  const districts = (state: string, fetcher: () => Promise<unknown>, ttlMs?: number) =>
    cachedFetch(CacheNS.DISTRICTS, { state }, fetcher, { ttlMs });

  test('is requested once for all callers, and kept', async () => {
    const fetcher = jest.fn(async () => ['NADIA']);
    const both = [districts('WEST BENGAL', fetcher), districts('WEST BENGAL', fetcher)];
    expect(await Promise.all(both)).toEqual([['NADIA'], ['NADIA']]);
    jest.advanceTimersByTime(24 * 60 * 60 * 1000);
    expect(await districts('WEST BENGAL', fetcher)).toEqual(['NADIA']);
    expect(fetcher).toHaveBeenCalledTimes(1);
    await districts('ASSAM', fetcher);
    expect(fetcher).toHaveBeenCalledTimes(2);
  });

  test('is requested again after its expiry, a failure and a sign-out', async () => {
    const fetcher = jest.fn(async () => ['NADIA']);
    await districts('WEST BENGAL', fetcher, 30_000);
    jest.advanceTimersByTime(29_999);
    await districts('WEST BENGAL', fetcher, 30_000);
    expect(fetcher).toHaveBeenCalledTimes(1);
    jest.advanceTimersByTime(1);
    fetcher.mockRejectedValueOnce({ message: 'Closed' });
    await expect(districts('WEST BENGAL', fetcher, 30_000)).rejects.toEqual({ message: 'Closed' });
    await districts('WEST BENGAL', fetcher, 30_000);
    clearAllCache();
    await districts('WEST BENGAL', fetcher, 30_000);
    expect(fetcher).toHaveBeenCalledTimes(4);
    expect(show).not.toHaveBeenCalled();
  });

  test('that was on its way at a sign-out is dropped without a message', async () => {
    let answer = (_: string[]) => {};
    const late = districts('ASSAM', () => new Promise((resolve) => (answer = resolve)));
    const told = late.catch((error) => reportFailure(error));
    clearAllCache();
    answer(['JORHAT']);
    await told;
    expect(show).not.toHaveBeenCalled();
    expect(await districts('ASSAM', async () => ['CACHAR'])).toEqual(['CACHAR']);
  });
});

test.each([
  ['a failure', sealed({ message: 'Closed today' }, 400), 'Closed today'],
  ['an answer that can’t be read', { status: 200, text: 'x' }, 'Something went wrong'],
  ['an answer without data', sealed({ message: 'None' }), 'Something went wrong'],
])('a screen that reads %s says so once', async (_, reply, text) => {
  // TanStack Query logs an error for a response without data.
  jest.spyOn(console, 'error').mockImplementation(() => {});
  const requests = playService(() => reply);
  const queryFn = async () => dataOf(await getAPI<Answer<string[]>>(URLS.fetchCategories));
  renderHook(() => useQuery({ queryKey: ['categories'], queryFn }), { wrapper: WithQueries });
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  expect(requests).toHaveLength(1);
  expect(show.mock.calls).toEqual([[{ type: 'error', text }]]);
});
