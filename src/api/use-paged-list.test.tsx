import { act, renderHook } from '@testing-library/react-native';

import { toastRef } from '@/common/toast';

import { WithQueries } from '../../tests/screen';
import { useApplied } from './use-applied';
import { usePagedList } from './use-paged-list';

type Row = { id: string; seen?: boolean };

/** Requests wait here until the test answers them. */
let waiting: { asked: string; answer: (ids: string[]) => void; fail: () => void }[] = [];

const load = (query: string, page: number) =>
  new Promise<Row[]>((resolve, reject) =>
    waiting.push({
      asked: `${query} ${page}`,
      answer: (ids) => resolve(ids.map((id) => ({ id }))),
      fail: () => reject(new Error('No connection')),
    }),
  );

const show = jest.fn();
beforeEach(() => {
  waiting = [];
  toastRef.current = { show };
  show.mockClear();
});

function openList(pageSize?: number) {
  const { result } = renderHook(
    () => {
      const search = useApplied<string>();
      const list = usePagedList({
        name: 'rows',
        applied: search.applied,
        load,
        pageSize,
        idOf: ({ id }: Row) => id,
      });
      return { ...search, ...list };
    },
    { wrapper: WithQueries },
  );
  const run = (change: () => unknown) =>
    act(async () => {
      change();
      await jest.advanceTimersByTimeAsync(0);
    });
  return {
    run,
    ids: () => result.current.rows.map(({ id }) => id),
    list: () => result.current,
    answer: (...ids: string[]) => run(() => waiting.shift()!.answer(ids)),
    fail: () => run(() => waiting.shift()!.fail()),
    asked: () => waiting.map(({ asked }) => asked),
  };
}

test.each([
  ['a short page', 2, ['c'], []],
  ['an empty page', undefined, ['c'], ['das 3']],
])('a list ends with %s', async (_, pageSize, secondPage, thirdRequest) => {
  const { run, list, answer, asked, ids } = openList(pageSize);
  await run(() => list().apply('das'));
  await answer('a', 'b');
  await run(() => list().loadMore());
  await run(() => list().loadMore());
  expect(asked()).toEqual(['das 2']);
  await answer(...secondPage);
  await run(() => list().loadMore());
  expect(asked()).toEqual(thirdRequest);
  if (thirdRequest.length) await answer();
  await run(() => list().loadMore());
  expect(asked()).toEqual([]);
  expect(ids()).toEqual(['a', 'b', 'c']);
});

test('a late answer never meets another search, even one for the same text', async () => {
  const { run, list, answer, asked, ids } = openList();
  await run(() => list().apply('das'));
  await run(() => list().apply('roy'));
  await run(() => list().apply('roy'));
  expect(asked()).toEqual(['das 1', 'roy 1', 'roy 1']);
  const newest = waiting.pop()!;
  await run(() => newest.answer(['new']));
  await answer('das');
  await answer('old');
  expect(ids()).toEqual(['new']);
});

test('a failed page or refresh leaves the rows, says why and can be asked for again', async () => {
  const { run, list, answer, fail, asked, ids } = openList();
  await run(() => list().apply('das'));
  await fail();
  expect(list().failure).toBe('No connection');
  await run(() => list().retry());
  await answer('a');
  await run(() => list().loadMore());
  await fail();
  expect([list().failure, ids()]).toEqual(['No connection', ['a']]);
  await run(() => list().retry());
  expect(asked()).toEqual(['das 2']);
  await answer('b');

  await run(() => list().refresh());
  expect(list().refreshing).toBe(true);
  await fail();
  expect([list().refreshing, ids()]).toEqual([false, ['a', 'b']]);
  expect(show).toHaveBeenCalledTimes(3);

  await run(() => list().refresh());
  await answer('c');
  expect(ids()).toEqual(['c']);
  await run(() => list().loadMore());
  expect(asked()).toEqual(['das 2']);
});

test('changed and removed rows don’t end the list or move its pages', async () => {
  const { run, list, answer, asked } = openList(2);
  await run(() => list().apply('das'));
  await answer('a', 'b');
  await run(() => list().patch('a', { seen: true }));
  await run(() => list().remove('b'));
  expect(list().rows).toEqual([{ id: 'a', seen: true }]);
  await run(() => list().loadMore());
  expect(asked()).toEqual(['das 2']);
});
