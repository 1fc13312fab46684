// A browser's own parts take the scheme from their style.
export const setNativeScheme = (_scheme: 'light' | 'dark' | 'system') => {};
