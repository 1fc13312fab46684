import { pressInDoubt } from '../../../tests/press-in-doubt';
import { playService, sealed } from '../../../tests/service';
import {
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

/** Plays the list with these pages, and gives what a correction then sends. */
async function correct(...pages: PhilRecord[][]) {
  const requests = playService(({ method, url }) => {
    if (method === 'PATCH') return sealed({ message: 'Saved' });
    const { searchParams } = new URL(url);
    expect(searchParams.get('pincode')).toBe('741101');
    return sealed({ data: pages[Number(searchParams.get('pageNo')) - 1] ?? [] });
  });
  const changes = { contact: '5500100000', wrongSerial: '1' };
  const failure = await correctRecord(listed, changes, nadia).catch((error) => error.message);
  const sent = requests.filter(({ method }) => method === 'PATCH');
  return { failure, sent: sent.map(({ body }) => JSON.parse(String(body))) };
}

test.each([
  ['is taken back', '1', ''],
  ['stays if it is another one by now', '2', '2'],
])('a wrong serial number %s', async (_, serialNo, kxwMemKey) => {
  const namesake = { ...listed, id: 58 };
  const { sent } = await correct([namesake], [{ ...listed, serialNo, addr: 'NEW' }]);
  expect(sent).toMatchObject([{ kxwMemKey, address: 'NEW', contact_no: '5500100000' }]);
});

test('a record that has left the list isn’t changed', async () => {
  const { failure, sent } = await correct([{ ...listed, id: 58 }]);
  expect(failure).toBe('This record can’t be found any more');
  expect(sent).toEqual([]);
});

const record = { ...listed, serialNo: null };
const worker = { id: 4, first_name: 'Rekha', last_name: 'Biswas' };
const about = { record, area: nadia };

const match = () => matchRecord({ ...about, serialNo: '2' });
const assign = () => assignRecord({ subject: record, worker, area: nadia });
const miss = () => markNotFound({ ...about, comments: '' });
const matched = { ...record, serialNo: 2 };
const given = { ...record, assignedFwId: 'Rekha Biswas' };

const records = '/members/phil-data';
const missing = '/phil-op/phil-untrackable-data';

test.each<[string, () => Promise<string>, string, object[], object[]]>([
  ['a match', match, records, [record], [matched]],
  ['an assignment', assign, records, [record], [given]],
  ['"not found"', miss, missing, [], [record]],
  ['"other country"', () => markOutside({ ...about, status: 'oc' }), records, [record], []],
  ['a migration', () => migrateRecord({ ...about, to: { state: 'ASSAM' } }), records, [record], []],
])('%s is sent again only if it hasn’t arrived', async (_, ...row) => {
  expect(await pressInDoubt(...row)).toBe(2);
});

const matchedWith3 = [
  { ...record, serialNo: 3 },
  'This record has been matched with 3 meanwhile',
] as const;

test.each([
  ['a match', match, ...matchedWith3],
  ['"not found"', miss, ...matchedWith3],
  ['"other country"', () => markOutside({ ...about, status: 'oc' }), ...matchedWith3],
  ['an assignment', assign, given, 'This record has been given to Rekha Biswas meanwhile'],
])('%s undoes nothing of a colleague’s, but a failed look refuses nothing', async (...row) => {
  const [, write, now, message] = row;
  let status = 200;
  const requests = playService(({ method }) =>
    method === 'GET' ? sealed({ data: [now] }, status) : sealed({ message: 'Saved' }),
  );
  await expect(write()).rejects.toMatchObject({ message });
  expect(requests.filter(({ method }) => method !== 'GET')).toEqual([]);
  status = 500;
  expect(await write()).toBe('Saved');
});
