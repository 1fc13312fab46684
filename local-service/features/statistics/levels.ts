import { areaOf, type Area } from '../../areas';
import type { Call } from '../../operation';

type Row = Record<string, any>;

function totalOf(rows: Row[]): Row {
  const total: Row = {};
  for (const [name, value] of rows.flatMap((row) => Object.entries(row))) {
    if (typeof value === 'number') total[name] = (total[name] ?? 0) + value;
  }
  return total;
}

const isWhole = ({ cumulated, cumulative }: Call['query']) =>
  cumulated === 'true' || cumulative === 'true';

/** The areas one level below the one asked for, or the whole country as one row. */
export const byLevel = ({ query }: Call, rowsIn: (area: Area) => Row[]): Row[] =>
  isWhole(query) ? [{ country: 'INDIA', ...totalOf(rowsIn({})) }] : rowsIn(areaOf(query));

export const distinct = <Value>(values: Value[]) => new Set(values).size;
