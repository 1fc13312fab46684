import { digits, firstPhone, PHONE_LENGTH, phoneDigits } from '@/common/input';
import type { AddressAttribute } from '@/session/records';
import { INDIA } from '@/shared-views/address/countries';

/** How long a phone number is together with the code of its country, if it was typed with that. */
function lengthWithCode({ country, isdCode, contactNumberLength }: AddressAttribute, text: string) {
  const code = country === INDIA.country ? '' : digits(isdCode ?? '');
  const length = code.length + (Number(contactNumberLength) || Infinity);
  // Ten digits may as well be an Indian number.
  return code && text.startsWith(code) && length > PHONE_LENGTH ? length : undefined;
}

/** What is dialled within a country of a typed or pasted phone number. */
export function phoneWithin(country: AddressAttribute, text: string) {
  if (country.country === INDIA.country) return phoneDigits(text);
  const typed = phoneDigits(text, country.isdCode ?? '');
  const most = Number(country.contactNumberLength) || Infinity;
  if (typed.startsWith('+') || typed.length <= most) return typed;
  const length = lengthWithCode(country, typed);
  // Cut before its last digit comes, it would be another number.
  if (length) return typed.length < length ? typed : typed.slice(length - most, length);
  const indian = phoneDigits(text);
  return typed.endsWith(indian) ? indian : typed.slice(0, Math.max(most, PHONE_LENGTH));
}

/**
 * What is dialled from India. Number pads have no "+": a number abroad gets it with its last digit, and
 * loses it with that, since it may have been an Indian one with a digit too many.
 */
export function phoneFromIndia(countries: AddressAttribute[], text: string, before = '') {
  const typed = digits(firstPhone(text));
  const length = countries.map((country) => lengthWithCode(country, typed)).find(Boolean);
  if (!length) return phoneDigits(text);
  if (typed.length >= length) return `+${typed.slice(0, length)}`;
  const isShortened = before.length > length && before.startsWith(text);
  return text.startsWith('+') && !isShortened ? phoneDigits(text) : typed;
}
