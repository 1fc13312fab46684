import { deepEqual } from '@/common/form';

/** Looks for a row through all pages of a list, where no endpoint gives a single one. */
export async function findInPages<Row>(
  load: (page: number) => Promise<Row[]>,
  isIt: (row: Row) => boolean,
) {
  for (let page = 1, before: Row[] = []; ; page += 1) {
    const rows = await load(page);
    const found = rows.find(isIt);
    // An endpoint that ignores the page number would be asked in an endless loop.
    if (found || !rows.length || deepEqual(rows, before)) return found;
    before = rows;
  }
}
