import { createFileUri } from './file-part';
import { releaseCamera } from './one-camera';
import { smallerSize } from './photo-size';

const extensionOf = (name: string) => name.slice(name.lastIndexOf('.') + 1).toLowerCase();

/** The address of a picture that is no larger than a page has to be. */
async function pageOf(file: File) {
  // A picture that the browser can't read goes to the service as it is.
  const picture = await createImageBitmap(file).catch(() => null);
  const size = picture && smallerSize(picture);
  if (!size) return createFileUri(file, extensionOf(file.name));
  const canvas = Object.assign(document.createElement('canvas'), size);
  const context = canvas.getContext('2d')!;
  // A JPEG has no transparency: transparent places would turn black.
  context.fillStyle = 'white';
  context.fillRect(0, 0, size.width, size.height);
  context.drawImage(picture, 0, 0, size.width, size.height);
  const page = await new Promise<Blob | null>((resolve) =>
    canvas.toBlob(resolve, 'image/jpeg', 0.8),
  );
  return page && createFileUri(page, 'jpg');
}

/** The address of one photo, or null when the user left without one. */
export const pickImage = (from: 'camera' | 'library') =>
  new Promise<string | null>((resolve) => {
    const input = document.createElement('input');
    input.type = 'file';
    input.accept = 'image/jpeg,image/png';
    input.hidden = true;
    if (from === 'camera') input.capture = 'environment';
    const finish = () => {
      const file = input.files?.[0];
      input.remove();
      releaseCamera();
      resolve(file ? pageOf(file) : null);
    };
    input.addEventListener('change', finish);
    input.addEventListener('cancel', finish);
    // Safari reports a choice only if the input is in the page.
    document.body.append(input);
    input.click();
  });
