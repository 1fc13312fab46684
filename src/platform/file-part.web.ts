import { PICTURE_GONE, type UploadFile } from './upload-file';

/**
 * The blobs by their object URLs: a `FormData` needs the blob at once, while reading it from the
 * URL is asynchronous.
 */
const kept = new Map<string, Blob>();

/** Gives a file an address that ends in its extension, as addresses on a phone do. */
export function createFileUri(file: Blob, extension: string): string {
  const address = `${URL.createObjectURL(file)}#page.${extension}`;
  kept.set(address, file);
  return address;
}

export function forgetFiles() {
  for (const address of kept.keys()) URL.revokeObjectURL(address.split('#')[0]);
  kept.clear();
}

export function appendFile(form: FormData, field: string, { uri, type, name }: UploadFile) {
  const bytes = kept.get(uri);
  if (!bytes) throw new Error(PICTURE_GONE);
  form.append(field, new File([bytes], name, { type }));
}
