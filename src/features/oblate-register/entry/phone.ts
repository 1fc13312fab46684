import { apart, digits, firstPhone, PHONE_LENGTH, phoneDigits } from '@/common/input';
import type { AddressAttribute } from '@/session/records';
import { INDIA } from '@/shared-views/address/countries';

/** A phone number typed with its country's code, and the full length of such a number. */
function withCode({ country, isdCode, contactNumberLength }: AddressAttribute, text: string) {
  const code = country === INDIA.country ? '' : digits(isdCode ?? '');
  const length = code.length + (Number(contactNumberLength) || Infinity);
  // With ten digits or fewer, it can't be told from an Indian number.
  if (!code || !text.startsWith(code) || length <= PHONE_LENGTH) return undefined;
  // "971 050…": the 0 is only dialled within the country.
  const isOver = text.length > length;
  return { number: isOver ? code + text.slice(code.length).replace(/^0+/, '') : text, length };
}

/** Turns a typed or pasted phone number into the one that is dialled within the country. */
export function phoneWithin(country: AddressAttribute, input: string, before = '') {
  const text = apart(input, before);
  if (country.country === INDIA.country) return phoneDigits(text);
  const typed = phoneDigits(text, '', country.isdCode ?? '');
  const most = Number(country.contactNumberLength) || Infinity;
  if (typed.startsWith('+') || typed.length <= most) return typed;
  const abroad = withCode(country, typed);
  if (abroad) {
    const { number, length } = abroad;
    // Keep the country's code until the last digit is there: without the code, the digits typed so
    // far would be another number.
    return number.length < length ? number : number.slice(length - most, length);
  }
  const indian = phoneDigits(text);
  return typed.endsWith(indian) ? indian : typed.slice(0, Math.max(most, PHONE_LENGTH));
}

/**
 * The phone number as it is dialled from India. A foreign number typed without its "+" gets one
 * with its last digit. If that digit is deleted, the "+" goes too: the number may be an Indian one
 * that had a digit too many.
 */
export function phoneFromIndia(countries: AddressAttribute[], input: string, before = '') {
  const text = apart(input, before);
  const typed = digits(firstPhone(text));
  const abroad = countries.map((country) => withCode(country, typed)).find(Boolean);
  if (!abroad) return phoneDigits(text);
  const { number, length } = abroad;
  if (number.length >= length) return `+${number.slice(0, length)}`;
  const isShortened = before.length > length && before.startsWith(text);
  return text.startsWith('+') && !isShortened ? phoneDigits(text) : number;
}

/** Whether these ten digits may be the start of a foreign number, cut like an Indian one. */
export const mayBeCut = (country: AddressAttribute, phone: string | undefined) =>
  phone?.length === PHONE_LENGTH && withCode(country, phone) !== undefined;
