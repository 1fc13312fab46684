import { File, Paths } from 'expo-file-system';
import { manipulateAsync } from 'expo-image-manipulator';
import { Platform } from 'react-native';
import DocumentScanner from 'react-native-document-scanner-plugin';

import { saveFile } from './files';
import { scanPage } from './scanner';
import { clearFiles } from './session-files';

jest.mock('expo-image-manipulator', () => ({ manipulateAsync: jest.fn(), SaveFormat: {} }));
jest.mock('./pick-image', () => ({ pickImage: jest.fn(async () => 'file:///photo.jpg') }));

const scan = jest.mocked(DocumentScanner.scanDocument);
const original = new File(Paths.document, 'DOCUMENT_SCAN_0_20250305_101500.jpg');
const copy = new File(Paths.cache, 'ImageManipulator', '1.jpg');

beforeEach(() => {
  original.write('page');
  scan.mockResolvedValue({ scannedImages: [original.uri] } as never);
  jest.mocked(manipulateAsync).mockImplementation(async () => {
    copy.parentDirectory.create({ intermediates: true, idempotent: true });
    copy.write('smaller');
    return { uri: copy.uri, width: 1, height: 1 };
  });
});

test('only the smaller copy of a scan stays, and nothing of it after the sign-out', async () => {
  const other = new File(Paths.document, 'settings');
  other.write('{}');
  expect(await scanPage()).toBe(copy.uri);
  expect([original.exists, copy.exists]).toEqual([false, true]);

  original.write('left by a crash');
  const report = new File(await saveFile(new Uint8Array(1), 'Members 05-03-2025.xlsx'));
  await clearFiles();
  const left = [original, copy, report, other].filter(({ exists }) => exists);
  expect(left.map(({ name }) => name)).toEqual(['settings']);
});

test('a scan that can’t be made smaller leaves nothing behind', async () => {
  jest.mocked(manipulateAsync).mockRejectedValueOnce(new Error('Out of memory'));
  await expect(scanPage()).rejects.toThrow('Out of memory');
  expect(original.exists).toBe(false);
});

test.each([
  ['android', 'No Google services', true],
  ['ios', 'Document scanning is not supported on this device', true],
  ['ios', 'Unable to save scanned image', false],
] as const)('on %s, "%s" opens the plain camera: %s', async (system, message, opens) => {
  jest.replaceProperty(Platform, 'OS', system);
  scan.mockRejectedValue(new Error(message));
  const page = scanPage();
  if (opens) await expect(page).resolves.toBe('file:///photo.jpg');
  else await expect(page).rejects.toThrow(message);
});
