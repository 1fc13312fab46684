import { Directory, File } from 'expo-file-system';
import { printToFileAsync } from 'expo-print';
import { Platform } from 'react-native';

import { exportsFolder, removeFile } from './session-files';

// A4 landscape in points. iPhones use only these margins, Android only those in the page's CSS.
export const SHEET = {
  width: 842,
  height: 595,
  margins: { top: 34, right: 34, bottom: 34, left: 34 },
  // Otherwise Android prints in the text size set for the screen, and tables get too wide.
  textZoom: 100,
};

/** Encodes the name: the library leaves brackets in an address, which Android refuses. */
const fileIn = (folder: Directory, name: string) =>
  new File(`${folder.uri}/${encodeURIComponent(name)}`);

let exported = 0;

/**
 * The file for an export. It gets a folder of its own, because an earlier export of the same name
 * may still be in an open share sheet.
 */
export function exportNamed(name: string) {
  exported += 1;
  const folder = new Directory(exportsFolder(), String(exported));
  folder.create({ intermediates: true, idempotent: true });
  return fileIn(folder, name);
}

/** Keeps a file until the sign-out and gives its address. */
export async function saveFile(content: Uint8Array, name: string) {
  const file = exportNamed(name);
  file.write(content);
  return file.uri;
}

/**
 * Turns a page into a PDF, keeps it until the sign-out and gives its address. `check`, here and
 * below, throws after a sign-out: a file that is saved later would stay on the phone.
 */
export async function savePdf(html: string, name: string, check: () => void) {
  const { uri } = await printToFileAsync({ html, ...SHEET });
  if (!uri) throw new Error('Generated PDF filePath is undefined');
  const file = new File(uri);
  try {
    check();
    file.moveSync(exportNamed(name), { overwrite: true });
  } catch (error) {
    removeFile(file);
    throw error;
  }
  return file.uri;
}

/** Saves a copy in the downloads, or in a folder that the user picks; false if he picks none. */
export async function copyToDownloads(address: string, mimeType: string, check: () => void) {
  const folder = await downloadsFolder();
  if (!folder) return false;
  const source = new File(address);
  const content = await source.bytes();
  check();
  // An iPhone refuses to create a file that exists already, but it can overwrite one.
  const copy =
    Platform.OS === 'ios' ? fileIn(folder, source.name) : folder.createFile(source.name, mimeType);
  copy.write(content);
  return true;
}

/** Since Android 11 apps may add files to the downloads. Elsewhere the user picks a folder. */
async function downloadsFolder() {
  if (Platform.OS === 'android' && Platform.Version >= 30) {
    return new Directory('file:///sdcard/Download');
  }
  try {
    return await Directory.pickDirectoryAsync();
  } catch (error) {
    if (/cancelled by the user/.test(String(error))) return null;
    throw error;
  }
}
