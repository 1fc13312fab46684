/** Searches all pages of a list for one row, where no endpoint returns a single row. */
export async function findInPages<Row>(
  load: (page: number) => Promise<Row[]>,
  keyOf: (row: Row) => unknown,
  key: unknown,
) {
  for (let page = 1, before: unknown[] = []; ; page += 1) {
    const rows = await load(page);
    const keys = rows.map(keyOf);
    const found = rows[keys.indexOf(key)] as Row | undefined;
    // An endpoint that ignores the page number would otherwise be asked in an endless loop.
    if (found || keys.every((one) => before.includes(one))) return found;
    before = keys;
  }
}
