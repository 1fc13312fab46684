import { File } from 'expo-file-system';
import { manipulateAsync, SaveFormat } from 'expo-image-manipulator';
import { Platform } from 'react-native';
import DocumentScanner from 'react-native-document-scanner-plugin';

import { pickImage } from './pick-image';
import { removeFile } from './session-files';

const withScheme = (path: string) => (path.startsWith('file://') ? path : `file://${path}`);

/**
 * Android's scanner fails only where it can't open: without Google's services, or with little
 * memory. An iPhone's says so.
 */
const cannotOpen = (error: unknown) =>
  Platform.OS === 'android' ||
  (error instanceof Error && error.message.includes('not supported on this device'));

/**
 * The address of one scanned and cropped page, or null when the user left the scanner. `quality` is
 * that of its JPEG, up to 1.
 */
export async function scanPage(quality = 0.8): Promise<string | null> {
  let pages: string[] | undefined;
  try {
    pages = (await DocumentScanner.scanDocument({ maxNumDocuments: 1 })).scannedImages;
  } catch (error) {
    if (cannotOpen(error)) return pickImage('camera');
    throw error;
  }
  return pages?.[0] ? smallerCopy(withScheme(pages[0]), quality) : null;
}

/** The scanner's own quality setting doesn't reach Android's files. */
async function smallerCopy(page: string, compress: number) {
  try {
    return (await manipulateAsync(page, [], { compress, format: SaveFormat.JPEG })).uri;
  } finally {
    removeFile(new File(page));
  }
}
