import { fileNameOf, phoneDigits } from './records';

test.each([
  ['98765-43210', '9876543210'],
  ['+91 98765 43210', '9876543210'],
  ['9198765432', '9198765432'],
  ['98765432101', '9876543210'],
  ['no number', ''],
])('of "%s" the field for a phone number keeps "%s"', (typed, kept) => {
  expect(phoneDigits(typed)).toBe(kept);
});

test.each([
  ['../Near the river (2)', 'Near the river 2'],
  ['নদীর ধারে', 'Wishlist'],
])('the file of the wishlist "%s" is called "%s"', (title, name) => {
  expect(fileNameOf(title)).toBe(name);
});
