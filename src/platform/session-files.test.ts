import { manipulateAsync } from 'expo-image-manipulator';
import { Platform } from 'react-native';
import DocumentScanner from 'react-native-document-scanner-plugin';

import { saveFile } from './files';
import { scanPage } from './scanner';
import { clearFiles } from './session-files';

const mockDisk = new Set<string>();

jest.mock('expo-file-system', () => {
  class Entry {
    uri: string;
    constructor(...parts: (string | Entry)[]) {
      this.uri = parts.map((part) => (typeof part === 'string' ? part : part.uri)).join('/');
    }
    get name() {
      return this.uri.slice(this.uri.lastIndexOf('/') + 1);
    }
    get inside() {
      return [...mockDisk].filter((file) => `${file}/`.startsWith(`${this.uri}/`));
    }
    get exists() {
      return this.inside.length > 0;
    }
    create() {}
    write() {
      mockDisk.add(this.uri);
    }
    list() {
      return this.inside.map((file) => new Entry(file));
    }
    delete() {
      this.inside.forEach((file) => mockDisk.delete(file));
    }
  }
  const Paths = { document: new Entry('file:///documents'), cache: new Entry('file:///cache') };
  return { File: Entry, Directory: Entry, Paths };
});
jest.mock('expo-image-manipulator', () => ({
  manipulateAsync: jest.fn(async () => {
    mockDisk.add('file:///cache/ImageManipulator/1.jpg');
    return { uri: 'file:///cache/ImageManipulator/1.jpg' };
  }),
  SaveFormat: {},
}));
jest.mock('./pick-image', () => ({ pickImage: jest.fn(async () => 'file:///photo.jpg') }));

const scan = jest.mocked(DocumentScanner.scanDocument);
const ORIGINAL = 'file:///documents/DOCUMENT_SCAN_0_20250305_101500.jpg';

beforeEach(() => {
  mockDisk.clear();
  mockDisk.add(ORIGINAL);
  scan.mockResolvedValue({ scannedImages: [ORIGINAL] } as never);
});

test('only the smaller copy of a scan stays, and nothing of it after the sign-out', async () => {
  mockDisk.add('file:///documents/settings');
  expect(await scanPage()).toBe('file:///cache/ImageManipulator/1.jpg');
  expect([...mockDisk]).not.toContain(ORIGINAL);
  await saveFile(new Uint8Array(), 'Members 05-03-2025.xlsx');
  expect(mockDisk.size).toBe(3);
  await clearFiles();
  expect([...mockDisk]).toEqual(['file:///documents/settings']);
});

test('a scan that can’t be made smaller leaves nothing behind', async () => {
  jest.mocked(manipulateAsync).mockRejectedValueOnce(new Error('Out of memory'));
  await expect(scanPage()).rejects.toThrow('Out of memory');
  expect([...mockDisk]).toEqual([]);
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
