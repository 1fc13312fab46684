import { countFilters, filterForArea, withoutEmojis, type MonitorFilter } from './records';

const visitor = { user_id: 1, userName: 'A' };

test('an address loses its emojis, but keeps digits, # and *', () => {
  expect(withoutEmojis('12/A #3 * সদর রোড 🏠👨‍👩‍👧👍🏽🇮🇳❤️')).toBe('12/A #3 * সদর রোড ');
});

test.each<[number, string, Partial<MonitorFilter>]>([
  [2, 'a district', { pin: undefined, view: undefined }],
  [3, 'a PIN code, whatever narrows its open members', { view: 'open', address: 'STATION' }],
  [3, 'those in a wishlist, also with a name', { view: 'listed', address: 'STATION', name: 'das' }],
  [5, 'visited members', { view: 'visited', address: 'STATION', visitor, name: 'das' }],
  [3, 'a visitor left from another view', { view: 'open', visitor }],
])('the badge counts %i for %s', (count, _, filter) => {
  const street = filterForArea({ state: 'WEST BENGAL', district: 'NADIA', pin: '741101' });
  expect(countFilters({ ...street, ...filter })).toBe(count);
});
