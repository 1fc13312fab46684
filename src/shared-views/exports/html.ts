import { columnList, type Columns, type GroupedReport } from './descriptor';

const REFERENCES: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#039;',
};

/** Prevents HTML and XML injection: every text in a page or a workbook must pass through here. */
export const escapeHtml = (value: unknown) =>
  String(value ?? '').replace(/[&<>"']/g, (character) => REFERENCES[character]);

/** An A4 page. It uses system fonts, so that exports also work offline. */
export const htmlPage = (title: string, styles: string, body: string) => `<!DOCTYPE html>
<html>
<head>
<meta charset="utf-8">
<title>${escapeHtml(title)}</title>
<style>
@page { size: A4 landscape; margin: 12mm }
* { box-sizing: border-box; print-color-adjust: exact; -webkit-print-color-adjust: exact }
body { margin: 0; font: 12px Roboto, sans-serif; overflow-wrap: break-word }
/* Joined borders reach past the table, and the page would cut them. */
table { width: calc(100% - 1px); border-collapse: collapse }
tr { break-inside: avoid }
.day { white-space: nowrap }
${styles}
</style>
</head>
<body>
${body}
</body>
</html>`;

const th = (value: unknown) => `<th>${escapeHtml(value)}</th>`;

/** "2026-12-13", "13-12-2026" or "13 Dec 2026": hard to read when broken across two lines. */
const DAY = /^\d{1,4}([-/ ])(\d{1,2}|[A-Z][a-z]+)\1\d{2,4}$/;

const td = (value: unknown) =>
  `<td${DAY.test(String(value)) ? ' class="day"' : ''}>${escapeHtml(value)}</td>`;

const TABLE_STYLES = `
h1 { margin: 0 0 20px; font-size: 28px; text-align: center; text-transform: uppercase }
th, td { max-width: 300px; border: 1px solid #000; padding: 8px; text-align: left }
th { background: #f2f2f2 }`;

/** A table with one line for each row. */
export const tableHtml = <Row extends object>(
  title: string,
  columns: Columns<Row>,
  rows: readonly Row[],
  styles = '',
) =>
  htmlPage(
    title,
    `${TABLE_STYLES}\nh1 { text-decoration: underline }\n${styles}`,
    titledTable(title, columns, rows),
  );

const PAGED_STYLES = `${TABLE_STYLES}
@page { margin: 8mm }
section + section { break-before: page }
footer { margin-top: 10px; text-align: center; break-before: avoid }`;

/** The same, split into pages that each have their own title and headings. */
export function pagedHtml<Row extends object>(
  title: string,
  columns: Columns<Row>,
  rows: readonly Row[],
  rowsPerPage: number,
) {
  const count = Math.ceil(rows.length / rowsPerPage);
  const pages = Array.from({ length: count }, (_, index) => {
    const onPage = rows.slice(index * rowsPerPage, (index + 1) * rowsPerPage);
    return `<section>
${titledTable(title, columns, onPage)}
<footer>Page ${index + 1} of ${count}</footer>
</section>`;
  });
  return htmlPage(title, PAGED_STYLES, pages.join('\n'));
}

function titledTable<Row extends object>(
  title: string,
  columns: Columns<Row>,
  rows: readonly Row[],
) {
  const list = columnList(columns);
  const line = (row: Row) => `<tr>${list.map(([field]) => td(row[field] ?? '-')).join('')}</tr>`;
  return `<h1>${escapeHtml(title)}</h1>
<table>
<thead><tr>${list.map(([, heading]) => th(heading)).join('')}</tr></thead>
<tbody>${rows.map(line).join('\n')}</tbody>
</table>`;
}

const GROUPED_STYLES = `
h1 { margin: 0 0 20px; text-align: center }
th, td { border: 1px solid #ddd; padding: 8px; text-align: center; vertical-align: middle; word-break: break-word }
th { background: #f4f4f4; font-weight: 500 }
tbody { break-inside: avoid }
.name { font-weight: 500 }
.email { margin-top: 2px; font-size: 10px; color: #555 }
.none { padding: 20px; color: #999 }`;

/** A table with one block for each user, which stays together on a page. */
export function groupedHtml<Entry extends object>(
  title: string,
  columns: Columns<Entry>,
  groups: GroupedReport<Entry>,
) {
  const list = columnList(columns);
  const cells = (entry: Entry) => list.map(([field]) => td(entry[field])).join('');
  const dashes = list.map(() => td('-')).join('');

  function block({ userName, emailId, entries }: GroupedReport<Entry>[number]) {
    const [first = dashes, ...others] = (entries ?? []).map(cells);
    const user = `<td rowspan="${others.length + 1}"><div class="name">${escapeHtml(userName)}</div><div class="email">${escapeHtml(emailId)}</div></td>`;
    return `<tbody>${[user + first, ...others].map((line) => `<tr>${line}</tr>`).join('')}</tbody>`;
  }

  const nothing = `<tbody><tr><td class="none" colspan="${list.length + 1}">No data available</td></tr></tbody>`;
  return htmlPage(
    title,
    GROUPED_STYLES,
    `<h1>${escapeHtml(title)}</h1>
<table>
<thead><tr>${['User', ...list.map(([, heading]) => heading)].map(th).join('')}</tr></thead>
${groups.map(block).join('\n') || nothing}
</table>`,
  );
}
