import { columnList, type Columns, type GroupedReport } from './descriptor';
import { columnName, type Sheet, type SheetRow } from './workbook';

/** A sheet's name holds 31 characters at most, and some aren't allowed. */
export const sheetName = (title: string) =>
  title
    .replace(/[:\\/?*[\]]/g, '')
    .slice(0, 31)
    .replace(/^'+|'+$/g, '')
    .trim() || 'Report';

/** One line for each row. A column that no row has is left out. */
export function flatSheet<Row extends object>(
  title: string,
  columns: Columns<Row>,
  rows: readonly Row[],
): Sheet {
  const list = columnList(columns);
  const records = rows.map(
    (row) =>
      new Map(
        list.filter(([field]) => field in row).map(([field, heading]) => [heading, row[field]]),
      ),
  );
  const headings = [...new Set(records.flatMap((record) => [...record.keys()]))];
  const lines = records.map((record) => headings.map((heading) => record.get(heading)));
  return {
    name: sheetName(title),
    rows: headings.length
      ? [{ cells: headings, look: 'heading' }, ...lines.map((cells) => ({ cells }))]
      : [],
    widths: headings.map((heading, index) =>
      widthFor([heading, ...lines.map((cells) => cells[index])]),
    ),
  };
}

/** Room for the longest value, up to what a page can show. */
const widthFor = (values: unknown[]) =>
  values.reduce<number>((width, value) => Math.max(width, Math.min(text(value).length + 2, 50)), 0);

const text = (value: unknown) => String(value ?? '');

/** The title, an empty line, the headings, then a line for each entry beside its user. */
export function groupedSheet<Entry extends object>(
  title: string,
  columns: Columns<Entry>,
  groups: GroupedReport<Entry>,
): Sheet {
  const list = columnList(columns);
  const rows: SheetRow[] = [
    { cells: [title], look: 'title', height: 24 },
    { cells: [], height: 20 },
    { cells: ['User', ...list.map(([, heading]) => heading)], look: 'heading', height: 22 },
  ];
  const merges = [`A1:${columnName(list.length)}1`];
  for (const { userName, emailId, entries } of groups) {
    const lines = entries?.length ? entries : [{} as Entry];
    const first = rows.length + 1;
    lines.forEach((entry, index) => {
      const user = index === 0 ? `${text(userName)}\n${text(emailId)}` : null;
      rows.push({
        cells: [user, ...list.map(([field]) => text(entry[field]))],
        // The user's name and e-mail address need the height of two lines.
        height: lines.length === 1 ? 40 : 20,
      });
    });
    if (lines.length > 1) merges.push(`A${first}:A${rows.length}`);
  }
  return { name: 'Report', rows, widths: [28, ...list.map(() => 18)], merges };
}
