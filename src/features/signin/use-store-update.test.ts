import { isNewer, offeredVersion } from './use-store-update';

test.each([
  ['2.8.6', false],
  ['2.8.7', true],
  ['2.8.10', true],
  ['2.10', true],
  ['3', true],
  ['2.8.6.1', true],
  ['2.8', false],
  ['2.7.9', false],
  ['1.9.9', false],
  ['', false],
])('the store offers "%s" to a phone with 2.8.6: %s', (offered, newer) => {
  expect(isNewer(offered, '2.8.6')).toBe(newer);
});

test("the store's page names the version in its script", () => {
  const page = `<p>Rated 4.5</p><script>f({data:[1,["In-app"],[[["2.9.0"]],[[[33]]]]]})</script>`;
  expect(offeredVersion(page)).toBe('2.9.0');
  expect(offeredVersion('<h1>Not found</h1>')).toBe('');
});
