import { countFilters, openArea, withoutPictures, type MonitorFilter } from './records';

test('an address keeps its house number and loses what the service takes for a picture', () => {
  expect(withoutPictures('12/A #3 * সদর রোড 🏠👨‍👩‍👧👍🏽🇮🇳❤️')).toBe('12/A #3 * সদর রোড ');
});

test.each<[number, string, Partial<MonitorFilter>]>([
  [3, 'a PIN code', { view: 'open', address: ' ' }],
  [4, 'an address in it', { view: 'open', address: 'STATION' }],
  [5, 'a name too', { view: 'listed', address: 'STATION', name: 'das' }],
  [3, 'a name left from another view', { view: 'visited', name: 'das' }],
  [3, 'a visitor left from another view', { view: 'open', visitor: { user_id: 1, userName: 'A' } }],
])('the badge counts %i for %s', (count, _, filter) => {
  const street = openArea({ state: 'WEST BENGAL', district: 'NADIA', pin: '741101' });
  expect(countFilters({ ...street, ...filter })).toBe(count);
});
