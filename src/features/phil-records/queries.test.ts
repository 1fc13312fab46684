import { playService, sealed } from '../../../tests/service';
import { correctRecord } from './queries';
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
