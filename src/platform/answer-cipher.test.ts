import { seal } from '../../local-service/protocol';
import { openSalted as openOnPhone } from './answer-cipher';
import { openSalted as openInBrowser } from './answer-cipher.web';

const key = process.env.EXPO_PUBLIC_KX_ANSWER_KEY!;

describe.each([
  ['a phone', openOnPhone],
  ['a browser', openInBrowser],
])('%s', (_, openSalted) => {
  test('opens what the service sealed, once its filler is out', () => {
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
});
