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
};

/**
 * A file among the app's documents. The library leaves brackets in an address as they are, and then
 * Android refuses it.
 */
export function documentNamed(name: string) {
  const folder = exportsFolder();
  folder.create({ idempotent: true });
  return new File(`${folder.uri}/${encodeURIComponent(name)}`);
}

/** Keeps a file among the app's documents and gives its address. */
export async function saveFile(content: Uint8Array, name: string) {
  const file = documentNamed(name);
  file.write(content);
  return file.uri;
}

/** Turns a page into a PDF among the app's documents and gives its address. */
export async function savePdf(html: string, name: string) {
  const { uri } = await printToFileAsync({ html, ...SHEET });
  if (!uri) throw new Error('the PDF has no file path');
  const file = new File(uri);
  await file.move(documentNamed(name), { overwrite: true });
  return file.uri;
}

/** Ends when the user has chosen or left the share sheet. */
export const shareFile = (address: string, mimeType: string) => shareAsync(address, { mimeType });

/** Puts a copy where the user finds downloaded files. */
export async function copyToDownloads(address: string, mimeType: string) {
  const source = new File(address);
  const folder = await downloadsFolder();
  folder.createFile(source.name, mimeType).write(await source.bytes());
}

/** An app may add files there since Android 11; anywhere else the user shows the folder. */
const downloadsFolder = async () =>
  Platform.OS === 'android' && Platform.Version >= 30
    ? new Directory('file:///sdcard/Download')
    : Directory.pickDirectoryAsync();
