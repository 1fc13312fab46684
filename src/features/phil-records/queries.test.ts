import { isCancelled } from '@/api/failures';

import { pressInDoubt } from '../../../tests/press-in-doubt';
import { wait } from '../../../tests/screen';
import { playService, sealed } from '../../../tests/service';
import {
  assignedIn,
  assignRecord,
  correctRecord,
  markNotFound,
  markOutside,
  matchRecord,
  migrateRecord,
} from './queries';
import type { PhilRecord } from './records';

const nadia = { state: 'WEST BENGAL', district: 'NADIA' };
const listed: PhilRecord = { id: 57, mNm: 'Tapan Das', pin: '741101', serialNo: '1', addr: 'OLD' };

const changes = { contact: '5500100000', wrongSerial: '1' };

/** Sends a correction, and returns what was sent. `answer` gives each page of a search by name. */
async function correct(answer: (name: string, page: number) => ReturnType<typeof sealed>) {
  const requests = playService(({ method, url }) => {
    if (method === 'PATCH') return sealed({ message: 'Saved' });
    const { searchParams } = new URL(url);
    expect(searchParams.get('pincode')).toBe('741101');
    return answer(searchParams.get('name')!, Number(searchParams.get('pageNo')));
  });
  const end = correctRecord(listed, changes, nadia).catch(() => {});
  // Leave time for the retries of failed reads.
  await wait(60_000);
  await end;
  const sent = requests.filter(({ method }) => method === 'PATCH');
  return sent.map(({ body }) => JSON.parse(String(body)));
}

test.each([
  ['empties the field', '1', ''],
  ['keeps one that a colleague has set since', '2', '2'],
])('removing a wrong serial number %s', async (_, serialNo, kxwMemKey) => {
  const namesake = { ...listed, id: 58 };
  const pages = [[namesake], [{ ...listed, serialNo, addr: 'NEW' }]];
  const sent = await correct((_name, page) => sealed({ data: pages[page - 1] ?? [] }));
  expect(sent).toMatchObject([{ kxwMemKey, address: 'NEW', contact_no: '5500100000' }]);
});

const now = { data: [{ ...listed, addr: 'NEW' }] };

test.each<[string, Parameters<typeof correct>[0], string[]]>([
  ['finds nobody by his full name', (name) => sealed(name ? { data: [] } : now), ['NEW']],
  ['finds nobody', () => sealed({ data: [] }), ['OLD']],
  ['refuses the search', () => sealed({ message: 'Not allowed here' }, 401), ['OLD']],
  ['can’t be reached', () => 'no connection', []],
])(
  'a correction builds on the newest record found, and is not sent offline: the service %s',
  async (_, answer, addresses) => {
    expect((await correct(answer)).map(({ address }) => address)).toEqual(addresses);
  },
);

const record = { ...listed, serialNo: null };
const worker = { id: 4, first_name: 'Rekha', last_name: 'Biswas' };
const about = { record, area: nadia };
const chosen = { ...about, source: assignedIn(nadia) };

const match = () => matchRecord({ ...about, serialNo: '2' });
const assign = () => assignRecord({ subject: record, worker, area: nadia });
const miss = () => markNotFound({ ...chosen, comments: '' });
const abroad = () => markOutside({ ...chosen, status: 'oc' });
const migrate = () => migrateRecord({ ...chosen, to: { state: 'ASSAM' } });
const matched = { ...record, serialNo: 2 };
const given = { ...record, assignedFwId: 'Rekha Biswas' };

/** In `pressInDoubt`, all lists but the given one hold a row with this id. */
const first = { ...record, id: 1 };

const records = '/members/phil-data';
const assigned = '/members/assign-data';
const missing = '/phil-op/phil-untrackable-data';

test.each<[string, () => Promise<string>, string, object[], object[]]>([
  ['a match', match, records, [record], [matched]],
  ['an assignment', assign, records, [record], [given]],
  [
    '"not found"',
    () => markNotFound({ ...chosen, record: first, comments: '' }),
    missing,
    [],
    [first],
  ],
  ['"other country"', abroad, assigned, [record], []],
  ['a migration', migrate, assigned, [record], []],
])('%s is sent again only if it hasn’t arrived', async (_, ...row) => {
  expect(await pressInDoubt(...row)).toBe(2);
});

const matchedWith3 = [
  { ...record, serialNo: 3 },
  'This record has been matched with 3 meanwhile',
] as const;
const closed = [
  { ...record, id: 58 },
  'This record has been closed or moved meanwhile. Nothing was sent.',
] as const;

const member = { memberKey: 2, phlMemberCode: '57', memberFamilyCode: '5', recordStatus: 9 };

test.each<[string, object, string, string[]]>([
  ['of this record is saved', {}, 'Saved', []],
  ['of another phil record asks the user first', { phlMemberCode: '58' }, 'cancelled', ['5']],
  [
    'merged by now is refused',
    { recordStatus: '11', primaryMemKey: 8 },
    '2 has been merged into 8. Please select that one.',
    [],
  ],
])('a match with a member %s', async (_, now, end, asked) => {
  const requests = playService(({ method, url }) => {
    if (url.endsWith('/membersSearch')) return sealed({ data: [{ ...member, ...now }] });
    return sealed(method === 'GET' ? { data: [record] } : { message: 'Saved' });
  });
  const ask = jest.fn();
  const told = await matchRecord({ ...about, serialNo: '2', ask }).catch((error: Error) =>
    isCancelled(error) ? 'cancelled' : error.message,
  );
  expect([told, ask.mock.calls.flat()]).toEqual([end, asked]);
  const sent = requests.filter(({ method }) => method === 'PATCH');
  expect(sent).toHaveLength(end === 'Saved' ? 1 : 0);
  // After reading the question, the user may match the member all the same.
  if (asked.length) expect(await match()).toBe('Saved');
});

test.each([
  ['a match', match, records, ...matchedWith3],
  ['"not found"', miss, assigned, ...matchedWith3],
  ['"not found" for an updated member', miss, records, ...matchedWith3],
  ['"other country"', abroad, records, ...matchedWith3],
  ['a migration', migrate, records, ...matchedWith3],
  ['"not found" for a closed record', miss, assigned, ...closed],
  ['"other country" for a closed record', abroad, assigned, ...closed],
  ['a migration of a closed record that was the list’s last', migrate, records, ...closed],
  ['an assignment', assign, records, given, 'This record has been given to Rekha Biswas meanwhile'],
])('%s never undoes a colleague’s work, but is sent if that can’t be looked up', async (...row) => {
  const [, write, list, now, message] = row;
  let status = 200;
  const requests = playService(({ method, url }) =>
    method === 'GET'
      ? sealed({ data: url.includes(list) ? [now] : [] }, status)
      : sealed({ message: 'Saved' }),
  );
  await expect(write()).rejects.toMatchObject({ message });
  expect(requests.filter(({ method }) => method !== 'GET')).toEqual([]);
  status = 500;
  expect(await write()).toBe('Saved');
});
