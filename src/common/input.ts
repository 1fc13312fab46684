import type { Rule } from './rules';

const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;

export const isEmail = (text: string) => EMAIL.test(text);

/** What a number field keeps of the typed or pasted text. */
export const digits = (text: string, most = Infinity) => text.replace(/\D/g, '').slice(0, most);

/** The zeros of India's scripts and of Urdu; their other digits follow. */
const ZEROS = [...'०০੦૦୦௦౦೦൦۰٠'].map((zero) => zero.charCodeAt(0));

/** An iPhone's number pad has the digits of its language. */
export const latinDigits = (text: string) =>
  text.replace(/[\u0660-\u0DFF]/g, (sign) => {
    const places = ZEROS.map((zero) => sign.charCodeAt(0) - zero);
    return String(places.find((place) => place >= 0 && place <= 9) ?? sign);
  });

/**
 * A text that is searched for in names and numbers alike: a number loses what groups it, and a phone number
 * what is dialled in front of it.
 */
export function nameOrNumber(text: string) {
  const plain = latinDigits(text).trim();
  const isDialled = /^[^\p{L}1-9]*[+0]\P{L}*$/u.test(plain);
  const typed = isDialled ? normalizePhone(plain) : plain;
  return /^[\d\s-]+$/.test(typed) ? digits(typed) : typed;
}

/**
 * Cuts a text as a phone's own `maxLength` does: what was added to the text `before` loses its end, not
 * what stands behind it. In a text of several lines, so does a word that took another one's place, but not
 * a number: its last digits may be those of the former one by chance.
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

/** An amount in rupees, as it is typed or copied: "₹ 1,500". A point stays: "99.50" isn't 9950. */
export function rupees(text: string) {
  const typed = withoutBlanks(text).replace(/^(₹|Rs\.?)/i, '');
  const isGrouped = /^\d{1,3}(,\d{2,3})*,\d{3}(\.\d*)?$/.test(typed);
  return isGrouped ? typed.replaceAll(',', '') : typed;
}

/** Of an Indian number without the country's prefix. */
export const PHONE_LENGTH = 10;
const INDIAN_CODE = '91';

/** A phone number ends at such a sign, or where six digits follow ten: none has sixteen. */
const UP_TO_SIGN = /^.*?(\d[^\d/,;&|+a-z\n]*){6,}/is;
const UP_TO_SECOND = /^[\D0]*[1-9]\D*(\d\D*){8,}?\d(?=\D+(\d\D*){6})/;
/** Twenty digits are two Indian numbers, each maybe with the 0 that is dialled within the country. */
const TEN_OF_TWENTY = /^[^\d+]*0?[1-9]\d{9}(?=0?[1-9]\d{9}\D*$)/;

/** Of "+971 (0)4 321 1234" the 0 is only dialled within the country. */
const BRACKETED_ZERO = /(\d[\s).-]*)\(\s*0\s*\)/;

/** The first of the copied numbers, as it is dialled from abroad, and what follows it. */
function splitPhones(copied: string) {
  const text = copied.replace(BRACKETED_ZERO, '$1');
  const [upTo] = UP_TO_SECOND.exec(text) ?? TEN_OF_TWENTY.exec(text) ?? [text];
  const first = UP_TO_SIGN.exec(upTo)?.[0] ?? upTo;
  return { first, rest: text.slice(first.length) };
}

/** Of "91234 56789, 98300 12345" the first one: run together, they would be a third number. */
export const firstPhone = (copied: string) => splitPhones(copied).first;

/**
 * Puts a blank between the phone number that stood in the field and what is typed or pasted beside it,
 * which may be a second one. The "+" that is left of a deleted number would make the next one foreign.
 */
export function apart(input: string, before: string) {
  if (!before) return input;
  if (input === '+' && before.startsWith('+')) return '';
  // One key more: a sign behind a digit is a slip, and would pass for the number's end.
  const isTyped = input.length <= before.length + 1;
  const text = isTyped ? input.replace(/(\d)\D/, '$1') : input;
  if (text.startsWith(before)) return `${before} ${text.slice(before.length)}`;
  return text.endsWith(before) ? `${text.slice(0, -before.length)} ${before}` : text;
}

/**
 * What a field for a phone number keeps of "+91 98300 12345", as phones copy it, or "098300 12345": the
 * number that is dialled in the country. One of some other country stays whole, with its "+": cut to
 * ten digits it would be somebody else's. `before` is what the field held, and `isdCode` that of a
 * member's country, if not India's.
 */
export function phoneDigits(input: string, before = '', isdCode?: string) {
  const text = apart(input, before);
  const isIndian = isdCode === undefined;
  const all = digits(firstPhone(text));
  // Of "9051234567" the first digit may just be replaced: the 0 behind it belongs to the number.
  if (isIndian && all.length < PHONE_LENGTH && !text.includes('+')) return all;
  const typed = all.replace(/^0+/, '');
  const code = [INDIAN_CODE, digits(isdCode ?? '')].find((one) => one && typed.startsWith(one));
  const number = code ? typed.slice(code.length).replace(/^0+/, '') : typed;
  const most = isIndian ? PHONE_LENGTH : undefined;

  if (/^\D*(\+|00)/.test(text)) return code ? number.slice(0, most) : `+${typed}`;
  // Many numbers begin with 91 themselves: only two digits too many tell the code, and come one by one.
  const over = isIndian && code ? typed.length - PHONE_LENGTH : 0;
  if (over === 1) return typed;
  return (over > 1 ? number : typed).slice(0, most);
}

/** Whether the phone number is complete. That of a member abroad has the country's code. */
export const isPhoneNumber = (text: string) => /^(\d{10}|\+\d{8,15})$/.test(text);

/**
 * So many digits are a number abroad. Those of an Indian one begin with 0 or the country's code, of a
 * toll-free one with 1800.
 */
const WITHOUT_PLUS = /^(?!91)(?=(\D?\d){12,15}$)[2-9]\d{0,2}[ -]?\d+$/;

/** A stored number abroad may have lost the "+" in front of its country's code. */
export const withPlus = (stored: string) => (WITHOUT_PLUS.test(stored) ? `+${stored}` : stored);

/** A stored number as it is dialled. What isn't one complete number stays as it came. */
export function normalizePhone(stored?: string | number | null) {
  const text = String(stored ?? '');
  const { first, rest } = splitPhones(text);
  const number = phoneDigits(withPlus(first));
  return isPhoneNumber(number) && digits(first + rest).endsWith(digits(number)) ? number : text;
}

/**
 * For a form that also takes half a number. `phoneDigits` keeps an eleventh digit, since the first two
 * may be the country's code; without a twelfth one it is a slip. What is stored passes.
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

/** Of an Indian PIN code. */
export const PIN_LENGTH = 6;

/** iPhones write ’ for ' while it is typed, and the service only takes the plain signs. */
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

/** What a field for an address keeps that cleans what is typed. */
export const addressText = (text: string) =>
  inOneLine(text).replace(NOT_IN_ADDRESS, '').toUpperCase();

const refusedInRemark = (text: string) =>
  text.replace(/\*/g, '').match(NOT_IN_ADDRESS)?.length ?? 0;

/**
 * Whether the service takes a text as a remark. One that was stored with other signs can be edited: it
 * only gets no more of them than it had `before`.
 */
export const isRemark = (text: string, before = '') =>
  refusedInRemark(text) <= refusedInRemark(before);
