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
 * Trims texts that are searched for: keyboards put a blank after each word that they complete, and
 * "DAS " doesn't find "DAS".
 */
export const trimmed = <Texts extends Record<string, string | undefined>>(texts: Texts) =>
  Object.fromEntries(Object.entries(texts).map(([field, text]) => [field, text?.trim()])) as Texts;

/** Renames the fields that `keyMap` lists, and turns every value into text. */
export const normalizeWithKeyMap = (record: object, keyMap: Record<string, string>) =>
  Object.fromEntries(
    Object.entries(record).map(([name, value]) => [keyMap[name] ?? name, String(value ?? '')]),
  );
