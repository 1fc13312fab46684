export type PathVariables = Record<string, string | number | boolean | null | undefined>;
export type QueryParams = Record<string, unknown>;

/** Fills the colon segments of a catalogue address. */
export const resolvePathVariables = (url: string, variables: PathVariables = {}) =>
  url.replace(/:([A-Za-z]\w*)/g, (segment, name: string) => {
    const value = variables[name];
    // The service would take the segment's name, or "null", for somebody's key.
    if (__DEV__ && (value ?? '') === '') throw new Error(`No value for ${segment} of ${url}`);
    if (!(name in variables)) return segment;
    const text = String(value ?? null);
    // Address parsers drop these segments even when encoded, which would call another operation.
    if (text === '.' || text === '..') throw new Error('Not a valid search text');
    return encodeURIComponent(text);
  });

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
