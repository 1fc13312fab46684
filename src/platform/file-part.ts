import { File } from 'expo-file-system';

import { PICTURE_GONE, type UploadFile } from './upload-file';

/** Adds a file to a form. Its bytes are read from its address when the form is sent. */
export function appendFile(form: FormData, field: string, { uri, type, name }: UploadFile) {
  // React Native would report a missing file as a network error.
  if (!new File(uri).exists) throw new Error(PICTURE_GONE);
  // React Native's `FormData` takes a file's address, but the browser's types know only bytes.
  form.append(field, { uri, type, name } as unknown as Blob);
}
