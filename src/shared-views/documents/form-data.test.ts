import { createFileUri } from '@/platform/file-part.web';

import { createFormData } from './form-data';

// The browser's `FormData` can be read, React Native's can't.
jest.mock('@/platform/file-part', () => require('@/platform/file-part.web'));

beforeEach(() => {
  jest.spyOn(URL, 'createObjectURL').mockReturnValue('blob:http://kx.test/1');
});

const partsOf = (record: object) =>
  [...createFormData(record)].map(([name, value]) => [
    name,
    typeof value === 'string' ? value : { file: value.name, type: value.type, size: value.size },
  ]);

const photo = (name: string) => ({
  uri: createFileUri(new Blob(['page']), 'jpg'),
  type: 'image/jpg',
  name,
});

test('a record becomes the parts that the service reads, in its order', () => {
  const record = {
    memKey: '123',
    flags: { a: true, b: 0 },
    tags: ['x', null, 'y'],
    pics: [photo('a.jpg'), 'note', photo('b.jpg'), { label: 'back' }],
    at: new Date(Date.UTC(2025, 2, 5, 4, 30)),
    gone: null,
    absent: undefined,
    none: [],
    blank: ' ',
    noPhoto: { uri: '', name: '' },
  };
  expect(partsOf(record)).toEqual([
    ['memKey', '123'],
    ['flags[a]', 'true'],
    ['flags[b]', '0'],
    ['tags[0]', 'x'],
    ['tags[2]', 'y'],
    ['pics[]', { file: 'a.jpg', type: 'image/jpg', size: 4 }],
    ['pics[1]', 'note'],
    ['pics[]', { file: 'b.jpg', type: 'image/jpg', size: 4 }],
    ['pics[3][label]', 'back'],
    ['at', '2025-03-05T04:30:00.000Z'],
    ['blank', ' '],
    ['noPhoto[uri]', ''],
    ['noPhoto[name]', ''],
  ]);
});

test('a file without name and type gets the usual ones', () => {
  expect(partsOf({ page: { uri: photo('a.jpg').uri } })).toEqual([
    ['page', { file: 'file', type: 'application/octet-stream', size: 4 }],
  ]);
});
