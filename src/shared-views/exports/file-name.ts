import { strToU8 } from 'fflate';

const LONGEST_NAME = 255; // bytes

/** A branded type: only `fileName` makes one. */
export type FileName = string & { readonly safe: true };

/**
 * A safe file name from a title, which may hold untrusted text: no path traversal, no hidden files,
 * no characters that a memory card's file system refuses, no overlong names.
 */
export function fileName(title: string, ending: string) {
  const name = title.replace(/[/\\:*?"<>|\p{Cc}]/gu, '_').replace(/^\.+/, '') || 'Report';
  let room = LONGEST_NAME - ending.length;
  let kept = '';
  for (const character of name) {
    room -= strToU8(character).length;
    if (room < 0) break;
    kept += character;
  }
  return (kept + ending) as FileName;
}

/** " 05-03-2025": what most names end with. */
export function today() {
  const now = new Date();
  const [day, month] = [now.getDate(), now.getMonth() + 1].map((n) => `${n}`.padStart(2, '0'));
  return ` ${day}-${month}-${now.getFullYear()}`;
}
