/** "WEST BENGAL" becomes "West Bengal". */
export const allCapsToTitleCase = (text?: string | number | null) =>
  String(text ?? '')
    .toLowerCase()
    .split(/\s+/)
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1))
    .join(' ');

/** A person's names with blanks between them; a missing one leaves no gap. */
export const joinNames = (...names: (string | null | undefined)[]) =>
  names.filter(Boolean).join(' ');

/**
 * Typed texts as they are searched for: keyboards put a blank behind each word that they complete, and
 * "DAS " isn't found as "DAS".
 */
export const trimmed = <Texts extends Record<string, string | undefined>>(texts: Texts) =>
  Object.fromEntries(Object.entries(texts).map(([field, text]) => [field, text?.trim()])) as Texts;

/** The record under the names of `keyMap`, where it has one, with every value as text. */
export const normalizeWithKeyMap = (record: object, keyMap: Record<string, string>) =>
  Object.fromEntries(
    Object.entries(record).map(([name, value]) => [keyMap[name] ?? name, String(value ?? '')]),
  );
