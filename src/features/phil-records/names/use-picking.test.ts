import { act, renderHook } from '@testing-library/react-native';

import { getItem, removeItem, setItem } from '@/platform/key-value';

import { wait } from '../../../../tests/screen';
import { playService, sealed } from '../../../../tests/service';
import { usePicking } from './use-picking';

const nadia = { state: 'WEST BENGAL', district: 'NADIA' };

function start() {
  const searchable: number[] = [];
  const { result } = renderHook(() => usePicking(nadia, ({ id }) => searchable.push(id)));
  const open = (id: number, toSearch = true) => act(() => result.current({ id }, toSearch));
  return { open, searchable };
}

beforeEach(() => removeItem('memCode'));

test('a record is reserved when it is opened, unless the user has it already', async () => {
  const requests = playService(() => sealed({ message: 'Reserved' }));
  const { open, searchable } = start();
  await open(57, false);
  await wait();
  expect(searchable).toEqual([]);
  await open(57);
  await wait();
  expect(requests.map(({ method, url, body }) => [method, url, body])).toEqual([
    [
      'PATCH',
      'https://kx.test/api/v1/phil-op/user-pickings/57',
      JSON.stringify({ memCode: 57, uiState: 'WEST BENGAL' }),
    ],
  ]);
  expect(searchable).toEqual([57]);
});

test('a record whose reservation fails can’t be assigned, and the previous one stays reserved', async () => {
  await setItem('memCode', '12');
  playService(() => sealed({ message: 'Somebody has it' }, 409));
  const { open, searchable } = start();
  await open(57);
  await wait();
  expect(searchable).toEqual([]);
  expect(await getItem('memCode')).toBe('12');
});

test('of two records the one opened last stays reserved, whichever answer comes first', async () => {
  const answers: Record<string, () => void> = {};
  playService(
    ({ url }) =>
      new Promise((resolve) => {
        answers[url.split('/').at(-1)!] = () => resolve(sealed({ message: 'Reserved' }));
      }),
  );
  const { open, searchable } = start();
  await open(1);
  await open(2);
  await wait();
  answers['2']();
  await wait();
  answers['1']();
  await wait();
  expect(searchable).toEqual([2, 1]);
  expect(await getItem('memCode')).toBe('2');
});
