import { launchCameraAsync, launchImageLibraryAsync } from 'expo-image-picker';

/** The address of one photo, or null when the user left without one. */
export async function pickImage(from: 'camera' | 'library'): Promise<string | null> {
  const open = from === 'camera' ? launchCameraAsync : launchImageLibraryAsync;
  // Below full quality iPhones give a JPEG instead of their own format.
  const { assets } = await open({ mediaTypes: ['images'], quality: 0.8 });
  return assets?.[0].uri ?? null;
}
