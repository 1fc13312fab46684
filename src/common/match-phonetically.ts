import { doubleMetaphone } from 'double-metaphone';

const soundsOf = (name: string | null | undefined) =>
  (name ?? '').split(/\s+/).flatMap(doubleMetaphone).filter(Boolean);

/** Whether any word of one name sounds like a word of the other, however they are spelled. */
export function matchPhonetically(name: string | null | undefined, other: typeof name) {
  const sounds = soundsOf(name);
  return soundsOf(other).some((sound) => sounds.includes(sound));
}
