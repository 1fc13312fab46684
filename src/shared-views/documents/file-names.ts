import { formatDateOnly } from '@/common/dates';
import type { UploadFile } from '@/platform/upload-file';

const MEDIA_TYPES = new Map([
  ['png', 'image/png'],
  ['jpg', 'image/jpg'],
  ['jpeg', 'image/jpeg'],
]);

export const getFileExtension = (uri: string) =>
  uri.includes('.') ? uri.slice(uri.lastIndexOf('.') + 1).toLowerCase() : 'jpg';

export function getMimeType(extension: string): string {
  const type = MEDIA_TYPES.get(extension);
  if (!type) throw new Error(`Unsupported file extension: ${extension}`);
  return type;
}

/** Such as "kx_front_page_20250131_142501_4821.jpg". */
export function generateFileName(base = 'file', extension = ''): string {
  const name = base
    .trim()
    .toLowerCase()
    .replace(/\s+/g, '_')
    .replace(/[^a-z0-9_-]/g, '');
  const now = new Date();
  const day = formatDateOnly(now).replace(/-/g, '');
  const time = now.toTimeString().slice(0, 8).replace(/:/g, '');
  const random = 1000 + Math.floor(Math.random() * 9000);
  const ending = extension.replace(/^\./, '').toLowerCase();
  return `${name}_${day}_${time}_${random}${ending && `.${ending}`}`;
}

/** "Govt. Id Front Page" becomes "govt_id_front_page". */
const fileBase = (title: string) =>
  title
    .toLowerCase()
    .replace(/[^a-z0-9\s]/g, '')
    .trim()
    .replace(/\s+/g, '_');

/** Such as "govt_id_front_page_1738313101000.jpg". */
const timedName = (title: string, extension: string) =>
  `${fileBase(title)}_${Date.now()}.${extension}`;

/** The file of a photographed document, named after the document and the time. */
export function documentFile(uri: string, title: string, nameFile = timedName): UploadFile {
  const extension = getFileExtension(uri);
  return { uri, name: nameFile(title, extension), type: getMimeType(extension) };
}
