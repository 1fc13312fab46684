export type PathVariables =
  Record<string, string | number | boolean | null | undefined> | '' | null;
export type QueryParams = Record<string, unknown> | null;

const escaped = (name: string) => name.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

/** Fills the colon segments of a catalogue address. */
export function resolvePathVariables(url: string, variables?: PathVariables): string {
  return Object.entries(variables || {}).reduce((filled, [name, value]) => {
    const text = String(value ?? null);
    // Address parsers drop these segments even when encoded, which would call another operation.
    if (text === '.' || text === '..') throw new Error('Not a valid search text');
    return filled.replace(new RegExp(`:${escaped(name)}(?![A-Za-z0-9_])`, 'g'), () =>
      encodeURIComponent(text),
    );
  }, url);
}

/** Members without a value are left out; an empty text is sent as an empty value. */
export function withQuery(url: string, params?: QueryParams): string {
  const pairs = Object.entries(params ?? {})
    .filter(([, value]) => value !== null && value !== undefined)
    .map(([name, value]) => {
      const text = typeof value === 'object' ? JSON.stringify(value) : String(value);
      return `${encodeURIComponent(name)}=${encodeURIComponent(text)}`;
    });
  return pairs.length ? `${url}${url.includes('?') ? '&' : '?'}${pairs.join('&')}` : url;
}
