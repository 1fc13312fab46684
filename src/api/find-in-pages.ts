/** Looks for a row through all pages of a list, where no endpoint gives a single one. */
export async function findInPages<Row>(
  load: (page: number) => Promise<Row[]>,
  keyOf: (row: Row) => unknown,
  key: unknown,
) {
  for (let page = 1, before: unknown[] = []; ; page += 1) {
    const rows = await load(page);
    const keys = rows.map(keyOf);
    const found = rows[keys.indexOf(key)] as Row | undefined;
    // An endpoint that ignores the page number would be asked in an endless loop.
    if (found || keys.every((one) => before.includes(one))) return found;
    before = keys;
  }
}
