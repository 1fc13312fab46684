import type { ConfigEntry } from './records';

type ConfigList = readonly ConfigEntry[] | null | undefined;

/** A pledge in one language: its title, three paragraphs and the line to sign. */
type Pledge = Record<'title' | 'p1' | 'p2' | 'p3' | 'sign', string>;

/** The value of a setting: a date, a number or a text, as the service keeps it. */
export function configValue(list: ConfigList, name: string) {
  const entry = Array.isArray(list) ? list.find(({ configName }) => configName === name) : null;
  return (entry as ConfigEntry | null | undefined)?.date ?? null;
}

function readJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}

/** A list, or a record of lists, that the service writes with single quotes; null if unreadable. */
export function extractConfigArrays<Value extends object = string[]>(
  list: ConfigList,
  name: string,
): Value | null {
  const value = readJson(String(configValue(list, name)).replaceAll("'", '"'));
  return value && typeof value === 'object' ? (value as Value) : null;
}

function pledges(list: ConfigList, name: string) {
  const value = readJson(String(configValue(list, name)));
  const isRecord = value && typeof value === 'object' && !Array.isArray(value);
  return (isRecord ? value : {}) as Record<string, Pledge>;
}

/** The languages in which a pledge is offered. */
export const getLanguages = (list: ConfigList, name: string) => Object.keys(pledges(list, name));

export const getLanguageDetails = (list: ConfigList, name: string, language: string) =>
  pledges(list, name)[language] ?? null;
