import { decryptDistrict, seal } from '../../local-service/protocol';
import * as onPhone from './cipher';
import * as inBrowser from './cipher.web';

const key = process.env.EXPO_PUBLIC_KX_ANSWER_KEY!;

describe.each([
  ['a phone', onPhone],
  ['a browser', inBrowser],
])('%s', (_, { openSalted, sealSalted }) => {
  test('opens what the service sealed, but only without its filler and with the right key', () => {
    const value = { data: 'অনুকূল ₹ '.repeat(1000) };
    const text = seal(value);
    const salted = text.slice(0, 8) + text.slice(11);
    expect(JSON.parse(openSalted(salted, key))).toEqual(value);
    expect(() => openSalted(text, key)).toThrow();
    expect(() => JSON.parse(openSalted(salted, 'another key'))).toThrow();
  });

  test.each(['', 'Forbidden', btoa('Salted__12345678')])('refuses "%s"', (text) => {
    expect(() => JSON.parse(openSalted(text, key))).toThrow();
  });

  test('seals what the service can open, never twice alike', () => {
    const sealed = [1, 2].map(() => sealSalted('নদিয়া', process.env.EXPO_PUBLIC_KX_WISHLIST_KEY!));
    expect(sealed.map(decryptDistrict)).toEqual(['নদিয়া', 'নদিয়া']);
    expect(sealed[0]).not.toBe(sealed[1]);
  });
});
