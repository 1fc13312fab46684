import { Directory, File, Paths } from 'expo-file-system';

import { DRAWINGS } from './session-files';

/** Keeps a drawn picture, a PNG in Base64, in the app's cache and gives its address. */
export async function keepDrawing(content: string, name: string) {
  const folder = new Directory(Paths.cache, DRAWINGS);
  folder.create({ idempotent: true });
  const file = new File(folder, name);
  file.write(content, { encoding: 'base64' });
  return file.uri;
}
