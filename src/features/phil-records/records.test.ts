import { fileNameOf } from './records';

test.each([
  ['../Near the river (2)', 'Near the river 2'],
  ['নদীর ধারে', 'Wishlist'],
])('the file of the wishlist "%s" is called "%s"', (title, name) => {
  expect(fileNameOf(title)).toBe(name);
});
