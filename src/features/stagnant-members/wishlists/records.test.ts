import type { StagnantWishlist } from '../records';
import { withPinTurned } from './records';

/** Capitals are pinned. */
const rowsOf = (names: string) =>
  [...names].map((title) => ({
    id: title.toLowerCase().charCodeAt(0),
    title,
    isPinned: title === title.toUpperCase(),
  }));

const namesOf = (rows: StagnantWishlist[]) =>
  rows
    .map(({ title, isPinned }) => (isPinned ? title.toUpperCase() : title.toLowerCase()))
    .join('');

test.each([
  ['ABcd', 'd', 'ABDc'],
  ['ABcd', 'a', 'Bacd'],
  ['AB', 'a', 'Ba'],
  ['ab', 'b', 'Ba'],
  ['ABcd', 'x', 'ABcd'],
])('of %s, %s turned gives %s', (names, turned, shown) => {
  expect(namesOf(withPinTurned(rowsOf(names), turned.charCodeAt(0)))).toBe(shown);
});
