import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native';
import { memo, useState } from 'react';
import { Text, TextInput } from 'react-native';

import { toastRef } from '@/common/toast';

import { WithQueries } from '../../tests/screen';
import { useApplied } from './use-applied';
import { usePagedList, type Page } from './use-paged-list';

type Row = { id: string; seen?: boolean };
type Answer = Row[] | Page<Row, string>;

/** Requests wait here until the test answers them. */
let waiting: {
  asked: string;
  signal: AbortSignal;
  tell: (answer: Answer) => void;
  fail: () => void;
}[] = [];

const load = (query: string, page: number, signal: AbortSignal) =>
  new Promise<Answer>((resolve, reject) =>
    waiting.push({
      asked: `${query} ${page}`,
      signal,
      tell: resolve,
      fail: () => reject(new Error('No connection')),
    }),
  );

const rowsOf = (ids: string[]): Row[] => ids.map((id) => ({ id }));

const show = jest.fn();
beforeEach(() => {
  waiting = [];
  toastRef.current = { show };
  show.mockClear();
});

/** `live` by default: earlier pages are loaded again only after rows were changed here. */
function openList(pageSize?: number, options: { keepRows?: boolean; live?: boolean } = {}) {
  const { result } = renderHook(
    () => {
      const search = useApplied<string>();
      const list = usePagedList({
        name: 'rows',
        applied: search.applied,
        load,
        pageSize,
        idOf: ({ id }: Row) => id,
        live: true,
        ...options,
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
    answer: (...ids: string[]) => run(() => waiting.shift()!.tell(rowsOf(ids))),
    tell: (page: Page<Row, string>) => run(() => waiting.shift()!.tell(page)),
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

test('a late answer never shows in another search, even one for the same text', async () => {
  const { run, list, answer, asked, ids } = openList();
  await run(() => list().apply('das'));
  await run(() => list().apply('roy'));
  await run(() => list().apply('roy'));
  expect(asked()).toEqual(['das 1', 'roy 1', 'roy 1']);
  const newest = waiting.pop()!;
  await run(() => newest.tell(rowsOf(['new'])));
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

describe('rows changed on the phone', () => {
  test.each([
    ['the next page', 'loadMore', ['c', 'd', 'e'], ['b', 'c', 'd'], ['das 3', 'das 2', 'das 1']],
    ['a refresh', 'refresh', ['a', 'b', 'e'], ['b'], ['das 2', 'das 1']],
  ] as const)(
    'stay changed when %s arrives that was requested before the change',
    async (_, ask, told, left, then) => {
      const { run, list, answer, asked, ids } = openList();
      await run(() => list().apply('das'));
      await answer('a', 'b');
      await run(() => list()[ask]());
      // "e" isn't loaded yet.
      await run(() => list().remove('a', 'e'));
      await run(() => list().patch('b', { seen: true }));
      await answer(...told);
      expect(ids()).toEqual(left);
      expect(list().rows[0].seen).toBe(true);
      const { rows } = list();
      await run(() => list().remove('of another list'));
      expect(list().rows).toBe(rows);
      // The removal has shifted rows to a page that is already loaded.
      await run(() => list().loadMore());
      expect(asked()).toEqual(then);
    },
  );

  test.each([
    ['taken out', 'remove', ['d', 'e', 'f', 'g', 'h']],
    // Like a decided record: it stays on screen, but has left the service's list.
    ['marked as done', 'mark', ['a', 'b', 'c', 'd', 'e', 'f', 'g', 'h']],
  ] as const)('cause no row to be skipped by the next page when %s', async (_, edit, left) => {
    const { run, list, answer, asked, ids } = openList(2);
    await run(() => list().apply('das'));
    await answer('a', 'b');
    await run(() => list().loadMore());
    await answer('c', 'd');
    // The service's list now begins with "d".
    for (const id of ['a', 'b', 'c']) {
      await run(() => (edit === 'mark' ? list().patch(id, { seen: true }) : list().remove(id)));
    }
    await run(() => list().loadMore());
    expect(asked()).toEqual(['das 3', 'das 2', 'das 1']);
    await answer('h');
    await answer('f', 'g');
    await answer('d', 'e');
    expect(ids()).toEqual(left);
  });

  test('cause no row to be skipped while a page is on its way, even the last one', async () => {
    const { run, list, answer, asked, ids } = openList(2);
    await run(() => list().apply('das'));
    await answer('a', 'b');
    await run(() => list().loadMore());
    await run(() => list().remove('a'));
    // A race: the service had removed "a" before it read this page, so "c" was on the first page by
    // then.
    await answer('d');
    await run(() => list().loadMore());
    expect(asked()).toEqual(['das 3', 'das 2', 'das 1']);
    await answer();
    await answer('d');
    await answer('b', 'c');
    await run(() => list().loadMore());
    expect([ids().sort(), asked()]).toEqual([['b', 'c', 'd'], []]);
  });

  test('load the next page when no row is left', async () => {
    const { run, list, answer, asked } = openList(2);
    await run(() => list().apply('das'));
    await answer('a', 'b');
    await run(() => list().change(() => []));
    expect(asked()).toEqual(['das 2', 'das 1']);
  });
});

describe('rows that colleagues remove unnoticed', () => {
  const two = async () => {
    const opened = openList(2, { live: false });
    const { run, list, answer } = opened;
    await run(() => list().apply('das'));
    await answer('a', 'b');
    await run(() => list().loadMore());
    await answer('c', 'd');
    await answer('a', 'b');
    await run(() => list().loadMore());
    expect(opened.asked()).toEqual(['das 3', 'das 2']);
    return opened;
  };

  test('hide no other row of the list', async () => {
    const { run, list, answer, asked, ids } = await two();
    // A colleague has removed "a", and removes "e" between the two answers.
    await answer('f', 'g');
    await answer('d', 'f');
    expect([ids(), asked()]).toEqual([['a', 'b', 'c', 'd', 'f', 'g'], []]);

    // Removing "b" and "c" here causes no additional page to be loaded.
    await run(() => list().remove('b', 'c'));
    await run(() => list().loadMore());
    expect(asked()).toEqual(['das 4', 'das 3']);
    await answer();
    await answer('g', 'h');
    expect([ids(), asked()]).toEqual([['a', 'd', 'f', 'g', 'h'], []]);
  });

  test.each([
    ['all but one', [[], ['f'], ['d', 'e']], ['a', 'b', 'c', 'd', 'e', 'f']],
    ['all', [[], [], ['e']], ['a', 'b', 'c', 'd', 'e']],
  ])('hide no other row when %s of those loaded are gone', async (_, pages, left) => {
    const { run, list, answer, asked, ids } = await two();
    for (const page of pages) await answer(...page);
    await run(() => list().loadMore());
    expect([ids(), asked(), list().loadingMore]).toEqual([left, [], false]);
  });
});

test('a page requested before a renewal brings back neither removed rows nor outdated values', async () => {
  const { run, list, answer, ids } = openList(2, { live: false });
  await run(() => list().apply('das'));
  await answer('a', 'b');
  await run(() => list().loadMore());
  await run(() => list().remove('a'));
  await run(() => list().renew());
  const renewed = waiting.pop()!;
  await run(() => renewed.tell([{ id: 'b', seen: true }, { id: 'c' }]));
  await answer('c', 'd');
  await answer('a', 'b');
  expect(ids()).toEqual(['b', 'c', 'd']);
  expect(list().rows[0].seen).toBe(true);
});

test('a row without an id is recognised when its page is read again', async () => {
  const unnamed = { seen: false } as unknown as Row;
  const { run, list, tell } = openList(2, { live: false });
  await run(() => list().apply('das'));
  await tell({ rows: [unnamed, { id: 'a' }] });
  await run(() => list().loadMore());
  await tell({ rows: [{ id: 'b' }] });
  await tell({ rows: [{ ...unnamed }, { id: 'a' }] });
  expect(list().rows).toEqual([unnamed, { id: 'a' }, { id: 'b' }]);
});

test('a page may say itself whether it is the last one, and bring further information', async () => {
  const { run, list, tell, asked, ids } = openList(50);
  await run(() => list().apply('das'));
  await tell({ rows: rowsOf(['a', 'b', 'a']), last: false, info: 'As of today' });
  expect([ids(), list().info]).toEqual([['a', 'b'], 'As of today']);
  await run(() => list().loadMore());
  // A page without a new row: the list wouldn't grow, and `onEndReached` would never fire again.
  await tell({ rows: rowsOf(['b']), last: false });
  expect(asked()).toEqual(['das 3']);
  await tell({ rows: rowsOf(['c']), last: true });
  await run(() => list().loadMore());
  expect([ids(), asked()]).toEqual([['a', 'b', 'c'], []]);
});

test('a service that gives the same answer for every page is not asked endlessly', async () => {
  const { run, list, answer, asked, ids } = openList();
  await run(() => list().apply('das'));
  await answer('a');
  await run(() => list().loadMore());
  for (let page = 0; page < 20 && asked().length; page += 1) await answer('a');
  await run(() => list().loadMore());
  expect([ids(), asked(), list().loadingMore]).toEqual([['a'], [], false]);
});

test('kept rows stay until those of the next search arrive, and are removed if it fails', async () => {
  const { run, list, answer, fail, ids } = openList(1, { keepRows: true });
  await run(() => list().apply('das'));
  await answer('a');
  await run(() => list().apply('roy'));
  expect([ids(), list().loading, list().refreshing]).toEqual([['a'], false, true]);
  await answer('b');
  expect([ids(), list().refreshing]).toEqual([['b'], false]);
  await run(() => list().apply('sen'));
  await fail();
  expect([ids(), list().failure]).toEqual([[], 'No connection']);
});

test('another search cancels a running refresh instead of waiting for it', async () => {
  const { run, list, answer, asked, ids } = openList();
  await run(() => list().apply('das'));
  await answer('a');
  await run(() => list().refresh());
  await run(() => list().apply('roy'));
  expect(asked()).toEqual(['das 1', 'roy 1']);
  expect(waiting.shift()!.signal.aborted).toBe(true);
  expect(list().refreshing).toBe(false);
  await answer('b');
  await run(() => list().loadMore());
  expect([ids(), asked()]).toEqual([['b'], ['roy 2']]);
});

describe('a list renewed in place', () => {
  test('takes no rows that were requested before the renewal', async () => {
    const { run, list, answer, ids } = openList();
    await run(() => list().apply('das'));
    await run(() => list().renew());
    expect(waiting.shift()!.signal.aborted).toBe(true);
    await answer('a');
    expect(ids()).toEqual(['a']);
  });

  test('reloads all of its pages, including one that was added meanwhile', async () => {
    const { run, list, answer, asked, ids } = openList(2);
    await run(() => list().apply('das'));
    await answer('a', 'b');
    await run(() => list().loadMore());
    await answer('c', 'd');
    await run(() => list().renew());
    expect([asked(), list().refreshing]).toEqual([['das 1', 'das 2'], false]);
    await run(() => list().loadMore());
    const next = waiting.pop()!;
    await run(() => next.tell(rowsOf(['e'])));
    await answer('new', 'a');
    await answer('b', 'c');
    expect(ids()).toEqual(['a', 'b', 'c', 'd', 'e']);
    expect(asked()).toEqual(['das 1', 'das 2', 'das 3']);
    await answer('new', 'a');
    await answer('b', 'c');
    await answer('d', 'e');
    expect(ids()).toEqual(['new', 'a', 'b', 'c', 'd', 'e']);
    await run(() => list().loadMore());
    expect(asked()).toEqual(['das 4']);
  });

  test('shows the answer to its latest renewal, and repeats a renewal that fails', async () => {
    const { run, list, answer, fail, asked, ids } = openList();
    await run(() => list().apply('das'));
    await answer('a');
    await run(() => list().renew());
    await run(() => list().renew());
    await answer('too early', 'a');
    await answer('newest', 'a');
    expect(ids()).toEqual(['newest', 'a']);

    await run(() => list().renew());
    await fail();
    expect([ids(), list().failure]).toEqual([['newest', 'a'], null]);
    expect(show).not.toHaveBeenCalled();
    await act(() => jest.advanceTimersByTimeAsync(5000));
    await answer('through', 'a');
    expect(ids()).toEqual(['through', 'a']);

    await run(() => list().renew());
    await run(() => list().refresh());
    expect(waiting.shift()!.signal.aborted).toBe(true);
    expect(asked()).toEqual(['das 1']);
  });
});

test('two open screens with the same search each load their own rows', async () => {
  const one = openList();
  await one.run(() => one.list().apply('das'));
  await one.answer('a');
  const other = openList();
  await other.run(() => other.list().apply('das'));
  await other.answer('b');
  expect([one.ids(), other.ids()]).toEqual([['a'], ['b']]);
});

test('a row is redrawn only when it changes, not on typing, a removal or a next page', async () => {
  const drawn: string[] = [];
  const Card = memo(function Card({ row, onPress }: { row: Row; onPress: (id: string) => void }) {
    drawn.push(row.id);
    return <Text onPress={() => onPress(row.id)}>{row.id}</Text>;
  });
  function Screen() {
    const [text, setText] = useState('');
    const { applied } = useApplied('das');
    const list = usePagedList({ name: 'cards', applied, load, idOf: ({ id }: Row) => id });
    const { rows, patch, remove } = list;
    const like = (id: string) => patch(id, { seen: true });
    return (
      <>
        <TextInput aria-label="Search" value={text} onChangeText={setText} />
        <Text onPress={() => remove('a')}>Remove</Text>
        <Text onPress={list.loadMore}>More</Text>
        {rows.map((row) => (
          <Card key={row.id} row={row} onPress={like} />
        ))}
      </>
    );
  }
  render(<Screen />, { wrapper: WithQueries });
  await act(async () => {
    waiting.shift()!.tell(rowsOf(['a', 'b']));
    await jest.advanceTimersByTimeAsync(0);
  });
  fireEvent.changeText(screen.getByLabelText('Search'), 'd');
  fireEvent.press(screen.getByText('b'));
  await act(() => jest.advanceTimersByTimeAsync(0));
  fireEvent.press(screen.getByText('Remove'));
  await act(() => jest.advanceTimersByTimeAsync(0));
  expect(screen.queryByText('a')).toBeNull();
  expect(drawn).toEqual(['a', 'b', 'b']);

  fireEvent.press(screen.getByText('More'));
  await act(async () => {
    waiting.shift()!.tell(rowsOf(['d']));
    waiting.shift()!.tell(rowsOf(['b', 'c']));
    await jest.advanceTimersByTimeAsync(0);
  });
  expect(drawn).toEqual(['a', 'b', 'b', 'c', 'd']);
});
