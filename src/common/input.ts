const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;

export const isEmail = (text: string) => EMAIL.test(text);

/** What a number field keeps of the typed or pasted text. */
export const digits = (text: string, most = Infinity) => text.replace(/\D/g, '').slice(0, most);

export const FAMILY_CODE_LENGTH = 12;

/** Of an Indian number without the country's prefix. */
export const PHONE_LENGTH = 10;

/** Whether it is a whole Indian mobile number. */
export const isMobileNumber = (text: string) => /^[6-9]\d{9}$/.test(text);

/** Of an Indian PIN code. */
export const PIN_LENGTH = 6;

/** What a field for a person's name keeps. */
export const nameChars = (text: string) => text.replace(/[^a-zA-Z '-]/g, '');

/** What a field for a corrected name keeps. */
export const letters = (text: string) => text.replace(/[^a-zA-Z\s]/g, '');

/** What an address may hold besides letters, digits and blanks. */
export const ADDRESS_SIGNS = `- _ , . | \` ; : / ( ) + & = ' "`;

const NOT_IN_ADDRESS = /[^\w\s,.|`;:/()+&='"-]/g;

/** Whether the service takes a text as part of an address. */
export const isAddressText = (text: string) => text.search(NOT_IN_ADDRESS) < 0;

/** What a field for an address keeps that cleans what is typed. */
export const addressText = (text: string) => text.replace(NOT_IN_ADDRESS, '').toUpperCase();

/** Whether the service takes a text as a remark. */
export const isRemark = (text: string) => isAddressText(text.replace(/\*/g, ''));
