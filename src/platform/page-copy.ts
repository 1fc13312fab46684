import { File } from 'expo-file-system';
import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';

import { smallerSize } from './photo-size';
import { removeFile } from './session-files';

/**
 * Replaces any picture by a JPEG that is no larger than a page has to be, and gives its address.
 * `compress` is its quality, up to 1.
 */
export async function pageCopy(picture: string, compress = 0.8): Promise<string> {
  const context = ImageManipulator.manipulate(picture);
  try {
    let image = await context.renderAsync();
    const size = smallerSize(image);
    if (size) {
      image.release();
      image = await context.resize(size).renderAsync();
    }
    const { uri } = await image.saveAsync({ compress, format: SaveFormat.JPEG });
    image.release();
    return uri;
  } finally {
    context.release();
    removeFile(new File(picture));
  }
}
