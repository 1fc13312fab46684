import type { Rule } from './rules';

const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;

export const isEmail = (text: string) => EMAIL.test(text);

/** What a number field keeps of the typed or pasted text. */
export const digits = (text: string, most = Infinity) => text.replace(/\D/g, '').slice(0, most);

/** The zeros of India's scripts and of Urdu. In Unicode, the other digits follow their zero. */
const ZEROS = [...'०০੦૦୦௦౦೦൦۰٠'].map((zero) => zero.charCodeAt(0));

/** An iPhone's number pad types the digits of the phone's language. */
export const latinDigits = (text: string) =>
  text.replace(/[\u0660-\u0DFF]/g, (sign) => {
    const places = ZEROS.map((zero) => sign.charCodeAt(0) - zero);
    return String(places.find((place) => place >= 0 && place <= 9) ?? sign);
  });

/**
 * Cleans a text that is searched for in names and numbers alike: a number loses the blanks and
 * hyphens that group it, and an Indian phone number also its prefix.
 */
export function nameOrNumber(text: string) {
  const plain = latinDigits(text).trim();
  const isDialled = /^[^\p{L}1-9]*[+0]\P{L}*$/u.test(plain);
  const typed = isDialled ? normalizePhone(plain) : plain;
  return /^[\d\s-]+$/.test(typed) ? digits(typed) : typed;
}

/**
 * Cuts a text as a phone's own `maxLength` does: what was inserted into the text `before` loses its
 * end, and what follows it stays. With `multiline` this also holds for a word that replaced another
 * one. Without it, such a text is cut at its end: two numbers may end in the same digits by chance.
 */
export function fitting(text: string, before: string, most = Infinity, multiline = false) {
  if (text.length <= most) return text;
  let head = 0;
  while (head < before.length && text[head] === before[head]) head += 1;
  let behind = before.length - head;
  while (!text.endsWith(before.slice(before.length - behind))) behind = multiline ? behind - 1 : 0;
  return text.slice(0, most - behind) + text.slice(text.length - behind);
}

export const FAMILY_CODE_LENGTH = 12;

/** For e-mail addresses: keyboards and the clipboard add blanks. */
export const withoutBlanks = (text: string) => text.replace(/\s/g, '');

/** For codes and card numbers, which are copied in groups: "1234 5678-9012". */
export const ungrouped = (text: string) => text.replace(/[\s-]/g, '');

/** Cleans an amount in rupees, such as "₹ 1,500". A point stays: "99.50" isn't 9950. */
export function rupees(text: string) {
  const typed = withoutBlanks(text).replace(/^(₹|Rs\.?)/i, '');
  const isGrouped = /^\d{1,3}(,\d{2,3})*,\d{3}(\.\d*)?$/.test(typed);
  return isGrouped ? typed.replaceAll(',', '') : typed;
}

/** Digits of an Indian phone number without the country code. */
export const PHONE_LENGTH = 10;
const INDIAN_CODE = '91';

/** A phone number ends at a sign such as "/", or where six digits follow ten: none has sixteen. */
const UP_TO_SIGN = /^.*?(\d[^\d/,;&|+a-z\n]*){6,}/is;
const UP_TO_SECOND = /^[\D0]*[1-9]\D*(\d\D*){8,}?\d(?=\D+(\d\D*){6})/;
/** Twenty digits are two Indian numbers, each with or without the 0 for calls within India. */
const TEN_OF_TWENTY = /^[^\d+]*0?[1-9]\d{9}(?=0?[1-9]\d{9}\D*$)/;

/** In "+971 (0)4 321 1234" the 0 is only dialled within the country. */
const BRACKETED_ZERO = /(\d[\s).-]*)\(\s*0\s*\)/;

/** Splits a copied text after its first phone number, and leaves out a 0 in brackets. */
function splitPhones(copied: string) {
  const text = copied.replace(BRACKETED_ZERO, '$1');
  const [upTo] = UP_TO_SECOND.exec(text) ?? TEN_OF_TWENTY.exec(text) ?? [text];
  const first = UP_TO_SIGN.exec(upTo)?.[0] ?? upTo;
  return { first, rest: text.slice(first.length) };
}

/** The first phone number: "91234 56789, 98300 12345", run together, would be a third one. */
export const firstPhone = (copied: string) => splitPhones(copied).first;

const ONE_NUMBER = /^\+?\d+$/;
const WITH_SIGN = /^(\+?\d+)\D(\d*)$/;

/**
 * Puts a blank between the field's number `before` and what is added beside it: maybe a second
 * number. A "+" that remains of a deleted number is dropped: it would make the next one foreign.
 */
export function apart(text: string, before: string) {
  if (!before) return text;
  if (text === '+' && before.startsWith('+')) return '';
  // A sign typed into the number is a slip: it would pass for the number's end.
  if (digits(text) === digits(before) && text[0] === before[0]) return before;
  // The sign may also replace selected digits. A stored pair of numbers has a sign of its own.
  const mayReplace = text.length <= before.length && ONE_NUMBER.test(before);
  const [, head, tail] = (mayReplace && WITH_SIGN.exec(text)) || [];
  if (head && before.startsWith(head) && before.endsWith(tail)) return head + tail;
  if (text.startsWith(before)) return `${before} ${text.slice(before.length)}`;
  return text.endsWith(before) ? `${text.slice(0, -before.length)} ${before}` : text;
}

/**
 * What a phone number field keeps of "+91 98300 12345", as phones copy it, or of "098300 12345":
 * the number that is dialled within the country. A number of another country stays whole, with its
 * "+": cut to ten digits, it would be somebody else's. `before` is what the field held. `isdCode`
 * is the code of the member's country, if that isn't India.
 */
export function phoneDigits(input: string, before = '', isdCode?: string) {
  const text = apart(input, before);
  const isIndian = isdCode === undefined;
  const all = digits(firstPhone(text));
  // The user may be replacing the first digit of "9051234567": the 0 after it is no prefix.
  if (isIndian && all.length < PHONE_LENGTH && !text.includes('+')) return all;
  const typed = all.replace(/^0+/, '');
  const code = [INDIAN_CODE, digits(isdCode ?? '')].find((one) => one && typed.startsWith(one));
  const number = code ? typed.slice(code.length).replace(/^0+/, '') : typed;
  const most = isIndian ? PHONE_LENGTH : undefined;

  if (/^\D*(\+|00)/.test(text)) return code ? number.slice(0, most) : `+${typed}`;
  // Many numbers begin with 91 themselves: it is the country code only with two digits too many.
  // These are typed one by one, so the first of them is kept.
  const over = isIndian && code ? typed.length - PHONE_LENGTH : 0;
  if (over === 1) return typed;
  return (over > 1 ? number : typed).slice(0, most);
}

/** Whether the phone number is complete. One from abroad has a "+" and the country code. */
export const isPhoneNumber = (text: string) => /^(\d{10}|\+\d{8,15})$/.test(text);

/**
 * A stored number of 12 to 15 digits is one from abroad, unless it begins with 0 or 91, as Indian
 * numbers do, or with 1, as toll-free ones (1800) do.
 */
const WITHOUT_PLUS = /^(?!91)(?=(\D?\d){12,15}$)[2-9]\d{0,2}[ -]?\d+$/;

/** Puts back the "+" that a stored number from abroad may have lost. */
export const withPlus = (stored: string) => (WITHOUT_PLUS.test(stored) ? `+${stored}` : stored);

/** A stored number as it is dialled. A text that isn't one complete number stays as it is. */
export function normalizePhone(stored?: string | number | null) {
  const text = String(stored ?? '');
  const { first, rest } = splitPhones(text);
  const number = phoneDigits(withPlus(first));
  return isPhoneNumber(number) && digits(first + rest).endsWith(digits(number)) ? number : text;
}

/**
 * For a form that also accepts an incomplete number. `phoneDigits` keeps an eleventh digit, since
 * the first two may be the country code; without a twelfth it is a slip. Unchanged numbers pass.
 */
export const phoneRule = <Data>(field: keyof Data) =>
  ({
    field,
    test: (number: unknown, _: Data, initial: Partial<Data>) =>
      number === initial[field] || !/^\d{11}/.test(String(number ?? '')),
    message: 'Enter a correct phone number of 10 digits',
  }) as Rule<Data>;

/** Whether it is a whole Indian mobile number. */
export const isMobileNumber = (text: string) => /^[6-9]\d{9}$/.test(text);

/** Digits of an Indian PIN code. */
export const PIN_LENGTH = 6;

/** iPhones turn a typed ' into ’, and the service accepts only the plain signs. */
export const plainSigns = (text: string) =>
  text.replace(/[‘’]/g, "'").replace(/[“”]/g, '"').replace(/[–—]/g, '-');

/** What a field for a person's name keeps. */
export const nameChars = (text: string) => plainSigns(text).replace(/[^a-zA-Z '-]/g, '');

/** What a field for a corrected name keeps. */
export const letters = (text: string) => text.replace(/[^a-zA-Z\s]/g, '');

/** What an address may hold besides letters, digits and blanks. */
export const ADDRESS_SIGNS = `- _ , . | \` ; : / ( ) + & = ' "`;

const NOT_IN_ADDRESS = /[^\w\s,.|`;:/()+&='"-]/g;

/** Whether the service takes a text as part of an address. */
export const isAddressText = (text: string) => text.search(NOT_IN_ADDRESS) < 0;

/** An address is copied with its line breaks, which the service doesn't take. */
export const inOneLine = (text: string) => plainSigns(text).replace(/[^\S ]+/g, ' ');

/** For an address field that drops what the service doesn't accept. */
export const addressText = (text: string) =>
  inOneLine(text).replace(NOT_IN_ADDRESS, '').toUpperCase();

const refusedInRemark = (text: string) =>
  text.replace(/\*/g, '').match(NOT_IN_ADDRESS)?.length ?? 0;

/**
 * Whether the service accepts a text as a remark. A stored remark with other signs can still be
 * edited, but may not get more of them than it had `before`.
 */
export const isRemark = (text: string, before = '') =>
  refusedInRemark(text) <= refusedInRemark(before);
