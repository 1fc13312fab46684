import { playService, sealed } from '../../../../tests/service';
import { isAsBefore } from './queries';
import { filterForArea } from './records';

const filter = filterForArea({ state: 'WEST BENGAL', district: 'NADIA', pin: '741101' });

test.each<[string, street: number[], serials: number[], isWhole: boolean, boolean]>([
  ['nobody has left', [1, 2, 3, 4, 5], [1, 2, 3, 4, 5], true, true],
  ['nobody has left, and more pages follow', [1, 2, 3, 4, 5], [1, 2, 3, 4], false, true],
  ['one has left', [1, 3, 4, 5], [1, 2, 3, 4], false, false],
  // Member 3 moved up to the first page after that page had been loaded.
  ['one had left before the second page came', [1, 3, 4, 5], [1, 2, 4, 5], true, false],
  ['one has come', [1, 2, 3], [1, 2], true, false],
  ['nobody was there', [], [], true, true],
  ['nobody was there, and one has come', [1], [], true, false],
])('a quick look tells if the list changed: %s', async (_, street, serials, isWhole, expected) => {
  const requests = playService(({ url }) => {
    const place = Number(new URL(url).searchParams.get('pageNo'));
    return sealed({ data: street.slice(place - 1, place).map((SL_NO) => ({ SL_NO })) });
  });
  const loaded = { serials, pageSize: 2, isWhole };
  expect(await isAsBefore(filter, loaded, new AbortController().signal)).toBe(expected);
  expect(requests.filter(({ url }) => url.includes('pageNo=0'))).toEqual([]);
});
