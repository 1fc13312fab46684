type Value = string | number | boolean | null | undefined;
export type PathVariables = Record<string, Value>;
export type QueryParams = Record<string, Value | Value[]>;

/** Fills the `:name` segments of a URL from `URLS`. */
export const resolvePathVariables = (url: string, variables: PathVariables = {}) =>
  url.replace(/:([A-Za-z]\w*)/g, (segment, name: string) => {
    const value = variables[name];
    // The service would take the segment's name, or "null", for a record's key.
    if (__DEV__ && (value ?? '') === '') throw new Error(`No value for ${segment} of ${url}`);
    if (!(name in variables)) return segment;
    const text = String(value ?? null);
    // Path traversal: URL parsers resolve these segments even when encoded, which would call
    // another operation.
    if (text === '.' || text === '..') throw new Error('Not a valid search text');
    return encodeURIComponent(text);
  });

/**
 * Parameters without a value are left out; an empty text is sent as an empty value. A list is sent
 * as one parameter for each of its values, an empty list not at all.
 */
export function withQuery(url: string, query: QueryParams = {}): string {
  const pairs = Object.entries(query).flatMap(([name, value]) => {
    const sent = encodeURIComponent(Array.isArray(value) ? `${name}[]` : name);
    return [value]
      .flat()
      .filter((one) => one !== null && one !== undefined)
      .map((one) => `${sent}=${encodeURIComponent(one)}`);
  });
  return pairs.length ? `${url}${url.includes('?') ? '&' : '?'}${pairs.join('&')}` : url;
}
