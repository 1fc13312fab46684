import { appendFile } from '@/platform/file-part';
import type { UploadFile } from '@/platform/upload-file';

const isFile = (value: unknown): value is Partial<UploadFile> & { uri: string } =>
  typeof value === 'object' &&
  value !== null &&
  'uri' in value &&
  typeof value.uri === 'string' &&
  value.uri !== '';

/**
 * A multipart body, for requests with files. Nested fields are sent as `outer[inner]`, files of a
 * list as `pics[]`; null and undefined are left out.
 */
export function createFormData(record: object): FormData {
  const form = new FormData();
  for (const [field, value] of Object.entries(record)) append(form, field, value);
  return form;
}

function append(form: FormData, name: string, value: unknown) {
  if (value === null || value === undefined) return;
  if (isFile(value)) {
    const { uri, type = 'application/octet-stream', name: fileName = 'file' } = value;
    appendFile(form, name, { uri, type, name: fileName });
  } else if (value instanceof Date) {
    form.append(name, value.toISOString());
  } else if (typeof value === 'object') {
    for (const [member, inner] of Object.entries(value)) {
      const listed = Array.isArray(value) && isFile(inner);
      append(form, listed ? `${name}[]` : `${name}[${member}]`, inner);
    }
  } else {
    form.append(name, String(value));
  }
}
