import { documentFile, generateFileName, getFileExtension, getMimeType } from './file-names';

beforeEach(() => jest.setSystemTime(new Date(2025, 0, 31, 14, 25, 1)));

test.each([
  ['file:///cache/scan_01.JPG', 'jpg', 'image/jpg'],
  ['file:///cache/photo.JPEG', 'jpeg', 'image/jpeg'],
  ['file:///cache/B.PNG', 'png', 'image/png'],
  ['no-dot-at-all', 'jpg', 'image/jpg'],
])('%s is a picture of type %s', (uri, extension, type) => {
  expect(getFileExtension(uri)).toBe(extension);
  expect(getMimeType(extension)).toBe(type);
});

test.each(['heic', 'webp', '', 'constructor'])('the extension "%s" is refused', (extension) => {
  expect(() => getMimeType(extension)).toThrow(`Unsupported file extension: ${extension}`);
});

test.each([
  ['KX Front Page', '.JPG', /^kx_front_page_20250131_142501_[1-9]\d{3}\.jpg$/],
  [undefined, undefined, /^file_20250131_142501_\d{4}$/],
  ['', 'png', /^_20250131_142501_\d{4}\.png$/],
])('a file name for %p and %p holds date, time and a number', (base, extension, pattern) => {
  expect(generateFileName(base, extension)).toMatch(pattern);
});

test('the photo of a document is named after the document and the time', () => {
  expect(documentFile('file:///cache/1.png', 'Govt. Id Front Page')).toEqual({
    uri: 'file:///cache/1.png',
    name: `govt_id_front_page_${Date.now()}.png`,
    type: 'image/png',
  });
});
