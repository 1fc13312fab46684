import { manipulateAsync, SaveFormat } from 'expo-image-manipulator';
import DocumentScanner from 'react-native-document-scanner-plugin';

const withScheme = (path: string) => (path.startsWith('file://') ? path : `file://${path}`);

/** The address of one scanned and cropped page, or null when the user left the scanner. */
export async function scanPage(): Promise<string | null> {
  const { scannedImages } = await DocumentScanner.scanDocument({ maxNumDocuments: 1 });
  const page = scannedImages?.[0];
  if (!page) return null;
  // The scanner's own quality setting doesn't reach Android's files.
  const smaller = { compress: 0.8, format: SaveFormat.JPEG };
  return (await manipulateAsync(withScheme(page), [], smaller)).uri;
}
