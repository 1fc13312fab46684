import { cancelOnSignOut } from '@/api/cancel-on-sign-out';

import type { ExportDescriptor } from './descriptor';
import { fileName, today } from './file-name';
import { groupedHtml, pagedHtml, tableHtml } from './html';
import { downloadPdf, sharePdf, shareWorkbook } from './share';
import { flatSheet, groupedSheet } from './sheets';
import { workbook } from './workbook';

/**
 * Exports a report: on a phone through the share sheet, in a browser as a print page or a download.
 * Returns false after a failed PDF, which was reported to the user. A failed workbook rejects.
 */
export async function exportReport<Row extends object>(
  report: ExportDescriptor<Row>,
  format: 'pdf' | 'xlsx',
) {
  await cancelOnSignOut(loaderDrawn);
  const name = nameOf(report, format);
  if (format === 'pdf') return sharePdf(() => htmlOf(report), name);
  await shareWorkbook(workbook(sheetOf(report)), name);
  return true;
}

/**
 * Saves a report as a PDF in the phone's Downloads. Returns false after a failure, which was
 * reported to the user.
 */
export async function downloadReport<Row extends object>(report: ExportDescriptor<Row>) {
  await cancelOnSignOut(loaderDrawn);
  return downloadPdf(() => htmlOf(report), nameOf(report, 'pdf'));
}

/** Building a long report blocks the JavaScript thread, so let the caller's loader render first. */
const loaderDrawn = () => new Promise<void>((resolve) => setTimeout(resolve, 50));

const nameOf = (
  {
    title,
    fileName: name = title,
    undated,
  }: Pick<ExportDescriptor, 'title' | 'fileName' | 'undated'>,
  format: 'pdf' | 'xlsx',
) => fileName(name, `${undated ? '' : today()}.${format}`);

const htmlOf = <Row extends object>(report: ExportDescriptor<Row>) => {
  const { title, columns, rows, groups, rowsPerPage, styles } = report;
  if (groups) return groupedHtml(title, columns, groups);
  return rowsPerPage
    ? pagedHtml(title, columns, rows, rowsPerPage)
    : tableHtml(title, columns, rows, styles);
};

const sheetOf = <Row extends object>({ title, columns, rows, groups }: ExportDescriptor<Row>) =>
  groups ? groupedSheet(title, columns, groups) : flatSheet(title, columns, rows);
