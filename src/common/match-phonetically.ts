import { doubleMetaphone } from 'double-metaphone';

const soundsOf = (name: string | null | undefined) =>
  new Set((name ?? '').split(/\s+/).flatMap(doubleMetaphone).filter(Boolean));

/**
 * Whether any word of one name sounds like a word of the other, however they are spelled. A word
 * has one or two sounds; `wanted` is how many sounds must match.
 */
export function matchPhonetically(name: string | null | undefined, other: typeof name, wanted = 1) {
  const sounds = soundsOf(name);
  return [...soundsOf(other)].filter((sound) => sounds.has(sound)).length >= wanted;
}
