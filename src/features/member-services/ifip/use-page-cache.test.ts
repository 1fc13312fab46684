import { act, renderHook } from '@testing-library/react-native';

import { wait } from '../../../../tests/screen';
import { usePageCache, type PageAsked } from './use-page-cache';

type Asked = PageAsked<string>;

/** A list of 45 rows. `answer` decides when a page comes, or that it fails. */
function open(answer: (asked: Asked) => Promise<void>) {
  const asked: string[] = [];
  const load = async (one: Asked) => {
    asked.push(`${one.query} ${one.page}/${one.size}`);
    await answer(one);
    const left = Math.min(one.size, 45 - (one.page - 1) * one.size);
    return Array.from({ length: Math.max(0, left) }, () => `${one.query} ${one.page}`);
  };
  const { result } = renderHook(() => usePageCache(load));
  const shown = () => `${result.current.list.rows[0]} of ${result.current.pager.pages}`;
  return { asked, result, shown };
}

const after = (ms: number) => new Promise<void>((resolve) => void setTimeout(resolve, ms));

test('each page is asked for once, up to the one that isn’t full', async () => {
  const { asked, result, shown } = open(() => after(10));
  act(() => result.current.start('A'));
  await wait();
  act(() => result.current.pager.goNext());
  await wait();
  act(() => result.current.pager.goTo(1));
  expect(shown()).toBe('A 1 of 2');
  act(() => result.current.pager.goNext());
  expect(shown()).toBe('A 2 of 2');
  act(() => result.current.pager.goNext());
  await wait();
  expect(result.current.pager.hasNext).toBe(false);
  expect(asked).toEqual(['A 1/20', 'A 2/20', 'A 3/20']);

  act(() => result.current.start('A', 50));
  expect(result.current.list.rows).toEqual([]);
  await wait();
  expect(shown()).toBe('A 1 of 1');
});

test('the page requested last is shown, and a failed one leaves the previous page on screen', async () => {
  const { result, shown } = open(async ({ query, page }) => {
    await after(query === 'slow' ? 500 : 10);
    if (query === 'down' || (query === 'B' && page === 2)) throw new Error('Down');
  });
  act(() => result.current.start('slow'));
  act(() => result.current.start('B'));
  await wait();
  expect(shown()).toBe('B 1 of 1');
  act(() => result.current.pager.goNext());
  await wait();
  expect(shown()).toBe('B 1 of 1');
  expect(result.current.list.failure).toBeNull();

  act(() => result.current.start('A'));
  await wait();
  act(() => result.current.pager.goNext());
  act(() => result.current.pager.goTo(1));
  expect(shown()).toBe('A 1 of 1');
  await wait();
  expect(shown()).toBe('A 1 of 1');

  act(() => result.current.start('down'));
  await wait();
  expect(result.current.list.failure).toBe('Down');
});
