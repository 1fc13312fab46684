import { act, renderHook } from '@testing-library/react-native';

import { makeApiError } from '@/api/api-error';
import { clearAllCache } from '@/api/query-client';
import { useNotice } from '@/common/notice';

import { wait, WithQueries } from '../../../../tests/screen';
import type { SPEntryRecord } from '../sp-entry/records';
import { useSendEntry } from './use-send-entry';

const kamala: SPEntryRecord = {
  devoteeFirstName: 'KAMALA',
  devoteeLastName: 'DAS',
  mobile: '9800123456',
  memKey: '400123',
};
const corrected = { ...kamala, mobile: '9800123457' };
const gopal = { ...kamala, devoteeFirstName: 'GOPAL', memKey: '400124' };

/** A new initiate, who has no serial number yet. */
const ram = { ...kamala, devoteeFirstName: 'RAM', memKey: undefined };

const lost = makeApiError(0, { message: 'No connection' }, { isNetworkError: true });

/** How the simulated network behaves at a press. */
type Line = { sends?: boolean; answers?: boolean; lists?: boolean; isInNewForm?: boolean };
const well: Line = { sends: true, answers: true, lists: true };
const lostAnswer: Line = { sends: true };

/** Submits these forms in turn. Returns each result, and how many entries were filed. */
async function pressAll(
  before: SPEntryRecord[],
  atStart: Line,
  presses: [SPEntryRecord, Line][],
  kind: 'SP' | 'KX' = 'SP',
) {
  clearAllCache();
  useNotice.setState({ open: false });
  const filed = [...before];
  let line = atStart;
  const options = {
    kind,
    list: async () => {
      if (!line.lists) throw lost;
      return filed.map((form, at) => ({ ...form, SLNo: form.memKey ?? String(at) }));
    },
    answerOf: (_: SPEntryRecord, isChanged: boolean) => (isChanged ? 'arrived before' : 'arrived'),
    send: async (form: SPEntryRecord) => {
      if (line.sends) filed.push(form);
      if (!line.answers) throw lost;
      return 'done';
    },
  };
  let turn = 0;
  const { result, rerender, unmount } = renderHook(() => useSendEntry({ ...options, turn }), {
    wrapper: WithQueries,
  });
  await wait();
  const told: string[] = [];
  for (const [form, next] of presses) {
    line = next;
    if (next.isInNewForm) {
      turn += 1;
      rerender(null);
      await wait();
    }
    await act(async () => {
      told.push(await result.current(form).catch(({ message }) => message));
    });
  }
  unmount();
  return { told, filed: filed.length - before.length };
}

test.each<[string, SPEntryRecord[], Line, [SPEntryRecord, Line][], string[], number]>([
  [
    'an older entry isn’t taken for one that never arrived',
    [kamala],
    well,
    [
      [kamala, { lists: true }],
      [kamala, well],
    ],
    ['No connection', 'done'],
    1,
  ],
  [
    'one that arrived isn’t sent again when it is corrected',
    [kamala],
    well,
    [
      [kamala, lostAnswer],
      [corrected, well],
    ],
    ['No connection', 'arrived before'],
    1,
  ],
  [
    'another member in the same form has an entry of his own',
    [],
    well,
    [
      [kamala, lostAnswer],
      [gopal, well],
    ],
    ['No connection', 'done'],
    2,
  ],
  ['nobody waits for a list that can’t be read', [kamala], {}, [[kamala, well]], ['done'], 1],
])('SP entries: %s', async (_, before, atStart, presses, told, filed) => {
  expect(await pressAll(before, atStart, presses)).toEqual({ told, filed });
});

test('the user decides about a second entry if the earlier ones could not be read at the start', async () => {
  const presses: [SPEntryRecord, Line][] = [
    [kamala, lostAnswer],
    [kamala, well],
  ];
  expect(await pressAll([], {}, presses)).toMatchObject({ filed: 1 });
  expect(useNotice.getState()).toMatchObject({
    open: true,
    text: expect.stringContaining('KAMALA DAS has an entry already'),
  });
  expect(await pressAll([], {}, [...presses, [kamala, well]])).toMatchObject({ filed: 2 });
});

test.each<[string, SPEntryRecord[], Line, [SPEntryRecord, Line][], string[], number]>([
  [
    'one who may have been registered before a sign-out is asked about once',
    [ram],
    well,
    [
      [ram, well],
      [ram, { lists: true }],
      [ram, well],
    ],
    ['The request was cancelled', 'No connection', 'done'],
    1,
  ],
  [
    'one is sent at the first press, though the entries can’t be read',
    [],
    {},
    [[ram, { sends: true, answers: true }]],
    ['done'],
    1,
  ],
  [
    'one that arrived isn’t sent again from a new form',
    [],
    well,
    [
      [ram, lostAnswer],
      [ram, { ...well, isInNewForm: true }],
    ],
    ['No connection', 'arrived'],
    1,
  ],
])('KX entries of new initiates: %s', async (_, before, atStart, presses, told, filed) => {
  expect(await pressAll(before, atStart, presses, 'KX')).toEqual({ told, filed });
});
