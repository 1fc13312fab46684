import { formatDate, formatDateOnly, parseYMDToDate } from './dates';

test.each([
  ['a day alone, also west of Greenwich', '2024-03-05', '5 Mar 2024'],
  ['a moment, in the zone of the phone', '2024-03-05T02:00:00Z', '4 Mar 2024'],
  ['a date', new Date(2024, 11, 31), '31 Dec 2024'],
  ['no date', null, null],
  ['an empty text', '', null],
  ['another text', 'soon', null],
  ['a day written in another order', '31-12-2024', null],
  ['a day in words', 'March 5, 2024', null],
  ['a day that no calendar has', '2024-02-31', null],
])('%s (%j) is shown as %j', (_, value, text) => {
  expect(formatDate(value)).toBe(text);
});

test('a day stays the same day when it is read and written', () => {
  const day = '2024-03-05';
  expect(formatDateOnly(parseYMDToDate(day)!)).toBe(day);
  expect(formatDateOnly(new Date(2024, 2, 5, 23, 59))).toBe(day);
});
