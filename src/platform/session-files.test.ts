import { File, Paths } from 'expo-file-system';
import { ImageManipulator } from 'expo-image-manipulator';
import { Platform } from 'react-native';
import DocumentScanner from 'react-native-document-scanner-plugin';

import { saveFile } from './files';
import { withCamera } from './one-camera';
import { scanPage } from './scanner';
import { clearFiles } from './session-files';

jest.mock('expo-image-manipulator', () => ({
  ImageManipulator: { manipulate: jest.fn() },
  SaveFormat: {},
}));
jest.mock('./pick-image', () => ({ pickImage: jest.fn(async () => 'file:///photo.jpg') }));

const scan = jest.mocked(DocumentScanner.scanDocument);
const scanOf = (page: number) =>
  new File(Paths.document, `DOCUMENT_SCAN_${page}_20250305_101500.jpg`);
const original = scanOf(0);
const copy = new File(Paths.cache, 'ImageManipulator', '1.jpg');

/** How the copy was made smaller. */
const resize = jest.fn();

beforeEach(() => {
  original.write('page');
  scan.mockResolvedValue({ scannedImages: [original.uri] } as never);
  let size = { width: 3000, height: 4000 };
  const context = {
    release() {},
    resize(smaller: typeof size) {
      size = smaller;
      resize(smaller);
      return context;
    },
    renderAsync: async () => ({
      ...size,
      release() {},
      async saveAsync() {
        copy.parentDirectory.create({ intermediates: true, idempotent: true });
        copy.write('smaller');
        return { uri: copy.uri };
      },
    }),
  };
  jest.mocked(ImageManipulator.manipulate).mockReturnValue(context as never);
});

test('only the smaller copy of a scan stays, and nothing of it after the sign-out', async () => {
  const other = new File(Paths.document, 'settings');
  other.write('{}');
  const spare = scanOf(1);
  spare.write('one more');
  scan.mockResolvedValue({ scannedImages: [original.uri, spare.uri] } as never);
  const onMore = jest.fn();
  expect(await scanPage(0.8, onMore)).toBe(copy.uri);
  expect(resize).toHaveBeenCalledWith({ width: 1500, height: 2000 });
  expect([original, spare, copy].map(({ exists }) => exists)).toEqual([false, false, true]);
  expect(onMore).toHaveBeenCalled();

  original.write('left by a crash');
  const report = new File(await saveFile(new Uint8Array(1), 'Members 05-03-2025.xlsx'));
  const downloaded = new File(Paths.cache, 'image_cache', 'user.jpg');
  downloaded.parentDirectory.create();
  downloaded.write('face');
  await clearFiles();
  const left = [original, copy, report, downloaded, other].filter(({ exists }) => exists);
  expect(left.map(({ name }) => name)).toEqual(['settings']);
});

test('a scan that can’t be made smaller leaves nothing behind', async () => {
  resize.mockImplementationOnce(() => {
    throw new Error('Out of memory');
  });
  await expect(scanPage()).rejects.toThrow('Out of memory');
  expect(original.exists).toBe(false);
});

test.each([
  ['android', 'No Google services', true],
  ['ios', 'Document scanning is not supported on this device', true],
  ['ios', 'Unable to save scanned image', false],
] as const)('on %s, the error "%s" opens the plain camera: %s', async (system, message, opens) => {
  jest.replaceProperty(Platform, 'OS', system);
  scan.mockRejectedValue(new Error(message));
  const page = scanPage();
  if (opens) await expect(page).resolves.toBe('file:///photo.jpg');
  else await expect(page).rejects.toThrow(message);
});

test('the next page can be scanned while the last one is made smaller', async () => {
  const next = jest.fn(async () => {});
  await withCamera(async () => {
    const page = scanPage();
    await withCamera(next);
    expect(next).not.toHaveBeenCalled();
    resize.mockImplementationOnce(() => void withCamera(next));
    await page;
  });
  expect(next).toHaveBeenCalledTimes(1);
});

test.each([
  // The gallery has closed, but the photo is still on its way from iCloud.
  ['ios', 3000, 1],
  ['android', 3000, 0],
  ['android', 60_000, 1],
] as const)(
  'on %s, a camera that hasn’t answered for %d ms lets the next one open: %d',
  async (system, after, opened) => {
    jest.replaceProperty(Platform, 'OS', system);
    const next = jest.fn(async () => {});
    let come = () => {};
    const photo = withCamera(() => new Promise((resolve) => (come = resolve)));
    await withCamera(next);
    expect(next).not.toHaveBeenCalled();
    await jest.advanceTimersByTimeAsync(after);
    await withCamera(next);
    expect(next).toHaveBeenCalledTimes(opened);
    come();
    await photo;
  },
);
