import { launchCameraAsync, launchImageLibraryAsync } from 'expo-image-picker';

import { releaseCamera } from './one-camera';
import { pageCopy } from './page-copy';

/** The address of one photo, or null when the user left without one. */
export async function pickImage(from: 'camera' | 'library'): Promise<string | null> {
  const open = from === 'camera' ? launchCameraAsync : launchImageLibraryAsync;
  // Full quality, because `pageCopy` compresses the photo. The pickers do it badly: an iPhone's
  // leaves ".heic" as it is, and Android's writes a JPEG under the old extension.
  const { assets } = await open({ mediaTypes: ['images'], quality: 1 });
  releaseCamera();
  return assets ? pageCopy(assets[0].uri) : null;
}
