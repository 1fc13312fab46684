import type { StagnantWishlist } from '../records';
import { withPin } from './records';

/** A capital letter stands for a pinned wishlist. */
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
  ['ABcd', 'D', 'ABDc'],
  ['ABcd', 'a', 'Bacd'],
  ['AB', 'a', 'Ba'],
  ['ab', 'B', 'Ba'],
  ['ABcd', 'x', 'ABcd'],
  // Another response has brought this change already.
  ['ABcd', 'A', 'ABcd'],
])('with pinned wishlists in capitals, %s changed by %s becomes %s', (names, turned, shown) => {
  const id = turned.toLowerCase().charCodeAt(0);
  expect(namesOf(withPin(rowsOf(names), id, turned === turned.toUpperCase()))).toBe(shown);
});
