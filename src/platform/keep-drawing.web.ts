import { createFileUri } from './file-part';

/** Keeps a drawn picture, a PNG in Base64, and gives its address. */
export async function keepDrawing(content: string, _name: string) {
  const bytes = Uint8Array.from(atob(content), (character) => character.charCodeAt(0));
  return createFileUri(new Blob([bytes], { type: 'image/png' }), 'png');
}
