import { Directory, File } from 'expo-file-system';
import { printToFileAsync } from 'expo-print';
import { shareAsync } from 'expo-sharing';
import { Platform } from 'react-native';

import { exportsFolder } from './session-files';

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

/** The file that an export goes into. */
export function exportNamed(name: string) {
  const folder = exportsFolder();
  folder.create({ idempotent: true });
  return fileIn(folder, name);
}

/** Keeps a file until the sign-out and gives its address. */
export async function saveFile(content: Uint8Array, name: string) {
  const file = exportNamed(name);
  file.write(content);
  return file.uri;
}

/** Turns a page into a PDF, keeps it until the sign-out and gives its address. */
export async function savePdf(html: string, name: string) {
  const { uri } = await printToFileAsync({ html, ...SHEET });
  if (!uri) throw new Error('the PDF has no file path');
  const file = new File(uri);
  await file.move(exportNamed(name), { overwrite: true });
  return file.uri;
}

/** Ends when the user has chosen or left the share sheet. */
export const shareFile = (address: string, mimeType: string) => shareAsync(address, { mimeType });

/** Puts a copy where the user finds downloaded files; false if he was asked for a folder and left. */
export async function copyToDownloads(address: string, mimeType: string) {
  const folder = await downloadsFolder();
  if (!folder) return false;
  const source = new File(address);
  // An iPhone creates no second file of the same name, but writes the first one anew.
  const copy =
    Platform.OS === 'ios' ? fileIn(folder, source.name) : folder.createFile(source.name, mimeType);
  copy.write(await source.bytes());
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
