import { withoutPictures } from './records';

test('an address keeps its house number and loses what the service takes for a picture', () => {
  expect(withoutPictures('12/A #3 * সদর রোড 🏠👨‍👩‍👧👍🏽🇮🇳❤️')).toBe('12/A #3 * সদর রোড ');
});
