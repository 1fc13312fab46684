import { apart, digits, firstPhone, PHONE_LENGTH, phoneDigits } from '@/common/input';
import type { AddressAttribute } from '@/session/records';
import { INDIA } from '@/shared-views/address/countries';

/** A phone number that was typed with the code of its country, and how long it is with that. */
function withCode({ country, isdCode, contactNumberLength }: AddressAttribute, text: string) {
  const code = country === INDIA.country ? '' : digits(isdCode ?? '');
  const length = code.length + (Number(contactNumberLength) || Infinity);
  // Ten digits may as well be an Indian number.
  if (!code || !text.startsWith(code) || length <= PHONE_LENGTH) return undefined;
  // "971 050…": the 0 is only dialled within the country.
  const isOver = text.length > length;
  return { number: isOver ? code + text.slice(code.length).replace(/^0+/, '') : text, length };
}

/** What is dialled within a country of a typed or pasted phone number. */
export function phoneWithin(country: AddressAttribute, input: string, before = '') {
  const text = apart(input, before);
  if (country.country === INDIA.country) return phoneDigits(text);
  const typed = phoneDigits(text, '', country.isdCode ?? '');
  const most = Number(country.contactNumberLength) || Infinity;
  if (typed.startsWith('+') || typed.length <= most) return typed;
  const abroad = withCode(country, typed);
  if (abroad) {
    const { number, length } = abroad;
    // Cut before its last digit comes, it would be another number.
    return number.length < length ? number : number.slice(length - most, length);
  }
  const indian = phoneDigits(text);
  return typed.endsWith(indian) ? indian : typed.slice(0, Math.max(most, PHONE_LENGTH));
}

/**
 * What is dialled from India. A number abroad that is typed without its "+" gets it with its last digit, and
 * loses it with that, since it may have been an Indian one with a digit too many.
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

/** Whether these ten digits may be the first ones of a number abroad, cut as an Indian one. */
export const mayBeCut = (country: AddressAttribute, phone: string | undefined) =>
  phone?.length === PHONE_LENGTH && withCode(country, phone) !== undefined;
