import { Directory, File, Paths } from 'expo-file-system';

/** Exported reports. They are in the cache because an iPhone's backup includes its documents. */
export const exportsFolder = () => new Directory(Paths.cache, 'exports');

/** Signatures, in the app's cache. */
export const DRAWINGS = 'signatures';

/**
 * Where camera, scanner and printer leave their files, in the app's cache. "image_cache" has the
 * pictures that Android has downloaded (Fresco), such as a user's own.
 */
const CACHES = [
  DRAWINGS,
  'ImagePicker',
  'ImageManipulator',
  'mlkit_docscan_ui_client',
  'Print',
  'image_cache',
];

/** An iPhone's scanner keeps its pictures among the app's documents, which are backed up. */
const isScan = ({ name }: File | Directory) => name.startsWith('DOCUMENT_SCAN_');

export function removeFile(file: File | Directory) {
  try {
    if (file.exists) file.delete();
  } catch {
    // The next start tries again.
  }
}

/** Removes what a session leaves on the phone: photos of members' papers, and reports. */
export async function clearFiles() {
  const caches = CACHES.map((name) => new Directory(Paths.cache, name));
  [exportsFolder(), ...caches, ...Paths.document.list().filter(isScan)].forEach(removeFile);
}
