import { groupedHtml, pagedHtml, tableHtml } from './html';

const columns = { pin: 'PIN <code>', visited: 'Visited', left: undefined };

/** The cells of each line, as they stand in the page. */
const lines = (html: string) =>
  Array.from(html.matchAll(/<tr>(.*?)<\/tr>/g), ([, line]) =>
    Array.from(line.matchAll(/<t[hd][^>]*>(.*?)<\/t[hd]>/g), ([, cell]) => cell),
  );

test('a table prints "-" for what a record lacks, and typed text as it was typed', () => {
  const rows = [
    { pin: `<script>"O'Neil" & co`, visited: null },
    { visited: 0 },
    { visited: false },
  ];
  const html = tableHtml('A & B', columns, rows);
  expect(html).toContain('<h1>A &amp; B</h1>');
  expect(lines(html)).toEqual([
    ['PIN &lt;code&gt;', 'Visited'],
    ['&lt;script&gt;&quot;O&#039;Neil&quot; &amp; co', '-'],
    ['-', '0'],
    ['-', 'false'],
  ]);
});

test.each([
  [25, [10, 10, 5]],
  [10, [10]],
  [11, [10, 1]],
  [0, []],
])('%d rows print on pages of %j, each with title, headings and its number', (count, sizes) => {
  const rows = Array.from({ length: count }, (_, index) => ({ pin: index, visited: null }));
  const pages = pagedHtml('Wishlist', columns, rows, 10).split('<section>').slice(1);
  expect(pages.map((page) => lines(page).length - 1)).toEqual(sizes);
  expect(pages.flatMap((page) => lines(page).slice(1))).toEqual(
    rows.map(({ pin }) => [`${pin}`, '-']),
  );
  pages.forEach((page, index) => {
    expect(page).toContain('<h1>Wishlist</h1>');
    expect(lines(page)[0]).toEqual(['PIN &lt;code&gt;', 'Visited']);
    expect(page).toContain(`Page ${index + 1} of ${sizes.length}<`);
  });
});

test('a report by user leaves missing values empty, and dashes for a user without entries', () => {
  const html = groupedHtml('Visits', columns, [
    { userName: 'Rina', entries: [{ pin: 1, visited: null }, {}, { visited: 3 }] },
    { userName: null, emailId: 'a@kx.example' },
  ]);
  const user = (name: string, email: string) =>
    `<div class="name">${name}</div><div class="email">${email}</div>`;
  expect(lines(html).slice(1)).toEqual([
    [user('Rina', ''), '1', ''],
    ['', ''],
    ['', '3'],
    [user('', 'a@kx.example'), '-', '-'],
  ]);
  expect(html.match(/rowspan="\d"/g)).toEqual(['rowspan="3"', 'rowspan="1"']);
  expect(lines(groupedHtml('Visits', columns, []))).toEqual([
    ['User', 'PIN &lt;code&gt;', 'Visited'],
    ['No data available'],
  ]);
});
