// A browser's own parts, such as its calendar, get the scheme from their style.
export const setNativeScheme = (_scheme: 'light' | 'dark' | 'system') => {};
