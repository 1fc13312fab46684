import { Directory, File } from 'expo-file-system';
import { printToFileAsync } from 'expo-print';
import { Platform } from 'react-native';

import { exportsFolder, removeFile } from './session-files';

// A4 landscape in points. iPhones know no margins but these, Android none but the page's own.
export const SHEET = {
  width: 842,
  height: 595,
  margins: { top: 34, right: 34, bottom: 34, left: 34 },
  // Android prints in the letter size that the user has set for his screen, and tables run over.
  textZoom: 100,
};

/** The library leaves brackets in an address as they are, and then Android refuses it. */
const fileIn = (folder: Directory, name: string) =>
  new File(`${folder.uri}/${encodeURIComponent(name)}`);

let exported = 0;

/**
 * The file that an export goes into. It has a folder of its own: another one of this name may still
 * be in an open share sheet.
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
 * Turns a page into a PDF, keeps it until the sign-out and gives its address. `check` throws after a
 * sign-out, here and below: nothing would remove a file that is kept later.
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

/** Puts a copy where the user finds downloaded files; false if he was asked for a folder and left. */
export async function copyToDownloads(address: string, mimeType: string, check: () => void) {
  const folder = await downloadsFolder();
  if (!folder) return false;
  const source = new File(address);
  const content = await source.bytes();
  check();
  // An iPhone creates no second file of the same name, but writes the first one anew.
  const copy =
    Platform.OS === 'ios' ? fileIn(folder, source.name) : folder.createFile(source.name, mimeType);
  copy.write(content);
  return true;
}

/** An app may add files there since Android 11; anywhere else the user shows the folder. */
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
