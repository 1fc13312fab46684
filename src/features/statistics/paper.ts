import type { QueryParams } from '@/api/request-url';
import { allCapsToTitleCase } from '@/common/text';
import { getStateCode } from '@/shared-views/areas/states';
import type { Scope } from '@/shared-views/areas/trail-to';
import type { Columns, ExportDescriptor } from '@/shared-views/exports/descriptor';

import { isUserEntries } from './user-entries';

type Level = 'world' | 'country' | 'state' | 'district' | 'pin';

/** What goes into a PDF or a workbook. Without columns, a level can only be exported by user. */
export type Paper = {
  columns: { [At in Level]?: Columns<Record<string, unknown>> };
  /** The columns of each user's entries. */
  entries?: Columns<Record<string, unknown>>;
  title(tab: string, at: Scope, query: QueryParams): string;
  fileName?: string;
};

/** The same columns for the states of the country and for the districts of a state. */
export const byArea = (columns: Columns<Record<string, unknown>>): Paper['columns'] => ({
  state: { district: 'District', ...columns },
  country: { state: 'State', ...columns },
});

export function levelOf({ allCountries, state, district, pin }: Scope): Level {
  if (allCountries) return 'world';
  if (pin) return 'pin';
  if (district) return 'district';
  return state ? 'state' : 'country';
}

/** "Phase 2 (WB, Nadia)" */
export function areaTitle(tab: string, { state, district }: Scope) {
  return district
    ? `${tab} (${getStateCode(state)}, ${allCapsToTitleCase(district)})`
    : `${tab} ( ${state ? getStateCode(state) : 'INDIA'} )`;
}

/** "Visit Report (Nadia, WB)" */
export function districtTitle(tab: string, { state, district }: Scope) {
  if (district) return `${tab} (${allCapsToTitleCase(district)}, ${getStateCode(state)})`;
  return state ? `${tab} ( ${allCapsToTitleCase(state)}, INDIA )` : `${tab} ( INDIA )`;
}

/**
 * The rows on screen, to be exported as a PDF or a workbook. The message of an error is shown to
 * the user.
 */
export function paperOf(
  tab: string,
  paper: Paper | undefined,
  { at, query }: { at: Scope; query: QueryParams },
  rows: object[] | null,
): ExportDescriptor<object> {
  const level = levelOf(at);
  const [first] = rows ?? [];
  const byUser = paper?.entries && (level === 'pin' || (first && isUserEntries(first)));
  const columns = byUser ? paper.entries : paper?.columns[level];
  if (!paper || !columns) throw new Error('Whole Country Report cannot be exported for now');
  if (!rows) throw new Error('The figures are not there yet');
  const look = { title: paper.title(tab, at, query), columns, fileName: paper.fileName };
  return byUser ? { ...look, groups: rows } : { ...look, rows };
}
