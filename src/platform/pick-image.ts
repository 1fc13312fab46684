import { launchCameraAsync, launchImageLibraryAsync } from 'expo-image-picker';

import { releaseCamera } from './one-camera';
import { pageCopy } from './page-copy';

/** The address of one photo, or null when the user left without one. */
export async function pickImage(from: 'camera' | 'library'): Promise<string | null> {
  const open = from === 'camera' ? launchCameraAsync : launchImageLibraryAsync;
  // Full quality, or the picker would compress the photo itself: an iPhone's as it is (".heic"), an
  // Android one as JPEG whatever its name says.
  const { assets } = await open({ mediaTypes: ['images'], quality: 1 });
  releaseCamera();
  return assets ? pageCopy(assets[0].uri) : null;
}
