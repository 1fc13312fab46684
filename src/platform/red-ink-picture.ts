import { File } from 'expo-file-system';
import { manipulateAsync, SaveFormat } from 'expo-image-manipulator';
import { Platform } from 'react-native';

import { removeFile } from './session-files';

/** A photo as a small PNG, to look for red ink in it; null except on Android. */
export async function redInkPicture(photo: string, width: number): Promise<Uint8Array | null> {
  if (Platform.OS !== 'android') return null;
  const { uri } = await manipulateAsync(photo, [{ resize: { width } }], { format: SaveFormat.PNG });
  const file = new File(uri);
  const bytes = await file.bytes();
  removeFile(file);
  return bytes;
}
