import { File } from 'expo-file-system';
import { Platform } from 'react-native';
import DocumentScanner from 'react-native-document-scanner-plugin';

import { releaseCamera } from './one-camera';
import { pageCopy } from './page-copy';
import { pickImage } from './pick-image';
import { removeFile } from './session-files';

const withScheme = (path: string) => (path.startsWith('file://') ? path : `file://${path}`);

/**
 * Android's scanner fails only if it can't open: without Google's services, or with little memory.
 * On iPhones the error tells whether it could open.
 */
const cannotOpen = (error: unknown) =>
  Platform.OS === 'android' ||
  (error instanceof Error && error.message.includes('not supported on this device'));

/**
 * The address of one scanned and cropped page, or null when the user left the scanner. `quality` is
 * that of its JPEG, up to 1. An iPhone's scanner takes page after page: only the first one counts,
 * and `onMore` can tell the user so.
 */
export async function scanPage(quality?: number, onMore?: () => void): Promise<string | null> {
  let pages: string[];
  try {
    pages = (await DocumentScanner.scanDocument({ maxNumDocuments: 1 })).scannedImages ?? [];
  } catch (error) {
    if (cannotOpen(error)) return pickImage('camera');
    throw error;
  }
  releaseCamera();
  const [page, ...more] = pages.map(withScheme);
  more.forEach((spare) => removeFile(new File(spare)));
  if (more.length) onMore?.();
  return page ? pageCopy(page, quality) : null;
}
