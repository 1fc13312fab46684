import { File } from 'expo-file-system';
import { manipulateAsync, SaveFormat } from 'expo-image-manipulator';
import { Platform } from 'react-native';

import { removeFile } from './session-files';

/** The bytes of a PNG that shows a photo in a small size; null where photos aren't looked at. */
export async function smallPicture(photo: string, width: number): Promise<Uint8Array | null> {
  if (Platform.OS !== 'android') return null;
  const { uri } = await manipulateAsync(photo, [{ resize: { width } }], { format: SaveFormat.PNG });
  const file = new File(uri);
  const bytes = await file.bytes();
  removeFile(file);
  return bytes;
}
