import type { ExportDescriptor } from '@/shared-views/exports/descriptor';

import { isUserEntries, levelOf, type Page, type Report } from './records';

/** What is on screen as a PDF or a workbook; fails with what the user is told. */
export function paperOf(
  tab: string,
  { paper }: Pick<Report<any>, 'paper'>,
  { at, query }: Pick<Page, 'at' | 'query'>,
  rows: object[] | null,
): ExportDescriptor<any> {
  const level = levelOf(at);
  const [first] = rows ?? [];
  const byUser = paper?.entries && (level === 'pin' || (first && isUserEntries(first)));
  const columns = byUser ? paper.entries : paper?.columns[level];
  if (!paper || !columns) throw new Error('Whole Country Report cannot be exported for now');
  if (!rows) throw new Error('The figures are not there yet');
  const look = { title: paper.title(tab, at, query), columns, fileName: paper.fileName };
  return byUser ? { ...look, groups: rows } : { ...look, rows };
}
