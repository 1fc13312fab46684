import { daysWithin } from './records';

test('a quarter and a range hold their last day, whatever its time', () => {
  const [march, april, june, ...others] = [
    '2025-03-31T23:30:00Z',
    '2025-04-01',
    '2024-06-30T10:00:00',
    'soon',
    null,
  ].map((submitDate) => ({ submitDate }));
  const days = [march, april, june, ...others];
  const none = { start: null, end: null };
  expect(daysWithin(days, undefined, none)).toEqual(days);
  expect(daysWithin(days, 'Q1 (Apr–Jun)', none)).toEqual([april, june]);
  expect(daysWithin(days, 'Q4 (Jan–Mar)', none)).toEqual([march]);
  expect(daysWithin(days, 'Custom Range', none)).toEqual(days);
  const range = { start: '2025-01-01', end: '2025-03-31' };
  expect(daysWithin(days, 'Custom Range', range)).toEqual([march]);
});
