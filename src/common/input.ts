const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;

export const isEmail = (text: string) => EMAIL.test(text);

/** What a number field keeps of the typed or pasted text. */
export const digits = (text: string, most = Infinity) => text.replace(/\D/g, '').slice(0, most);

/** What a field for a person's name keeps. */
export const nameChars = (text: string) => text.replace(/[^a-zA-Z '-]/g, '');
