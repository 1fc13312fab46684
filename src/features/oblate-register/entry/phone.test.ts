import { INDIA } from '@/shared-views/address/countries';

import { addressRules } from '../../../../local-service/places';
import { phoneFromIndia, phoneWithin } from './phone';

const countryOf = (name: string) => addressRules.find(({ country }) => country === name)!;

/** Types a text key by key, and cleans it after each key. */
const type = (text: string, clean: (text: string, before: string) => string, start = '') =>
  [...text].reduce((before, key) => clean(before + key, before), start);

test.each([
  ['NEPAL', '9779851012345', '9851012345', '+9779851012345'],
  ['NEPAL', '+977 98510-12345', '9851012345', '+9779851012345'],
  ['NEPAL', '9851012345', '9851012345', '9851012345'],
  ['NEPAL', '97798510123', '97798510123', '97798510123'],
  ['UNITED ARAB EMIRATES', '971501234567', '501234567', '+971501234567'],
  ['UNITED ARAB EMIRATES', '+971 4 321 1234', '43211234', '+97143211234'],
  // With the 0 that is only dialled within the country
  ['UNITED ARAB EMIRATES', '+971 (0)50 123 4567', '501234567', '+971501234567'],
  ['UNITED ARAB EMIRATES', '971 0501234567', '501234567', '+971501234567'],
  // Indian numbers of members abroad
  ['UNITED ARAB EMIRATES', '9830012345', '9830012345', '9830012345'],
  ['UNITED ARAB EMIRATES', '919830012345', '9830012345', '9830012345'],
  ['UNITED ARAB EMIRATES', '98300123456', '9830012345', '9830012345'],
  ['UNITED ARAB EMIRATES', '9711234567', '9711234567', '9711234567'],
  ['UNITED ARAB EMIRATES', '9710123456', '9710123456', '9710123456'],
  ['INDIA', '919830012345', '9830012345', '9830012345'],
])('in %s "%s" is dialled as %s, from India as %s', (name, text, within, fromIndia) => {
  const country = countryOf(name);
  const cleanWithin = (typed: string) => phoneWithin(country, typed);
  const cleanFromIndia = (typed: string, before = '') =>
    phoneFromIndia([INDIA, country], typed, before);
  expect([cleanWithin(text), type(text, cleanWithin)]).toEqual([within, within]);
  expect([cleanFromIndia(text), type(text, cleanFromIndia)]).toEqual([fromIndia, fromIndia]);
});

test('a pasted landline number loses the 0 in brackets, even if its length suits a mobile number', () => {
  const country = countryOf('UNITED ARAB EMIRATES');
  expect(phoneFromIndia([country], '+971 (0)4 321 1234')).toBe('+97143211234');
});

test('a digit too many that is deleted again leaves an Indian number as it was', () => {
  const qatar = { country: 'QATAR', isdCode: '+974', contactNumberLength: 8 };
  const clean = (text: string, before: string) => phoneFromIndia([qatar], text, before);
  const slipped = type('97412345678', clean);
  expect(slipped).toBe('+97412345678');
  expect(clean(slipped.slice(0, -1), slipped)).toBe('9741234567');
});
