import type { ExportDescriptor } from './descriptor';
import { fileName, today } from './file-name';
import { groupedHtml, pagedHtml, tableHtml } from './html';
import { downloadPdf, sharePdf, shareWorkbook } from './share';
import { flatSheet, groupedSheet } from './sheets';
import { workbook } from './workbook';

/**
 * Hands a report to the user: on a phone through the share sheet, in a browser as its print page or
 * a download. The user is told of a PDF that fails; a workbook that can't be made or saved rejects.
 */
export async function exportReport<Row extends object>(
  report: ExportDescriptor<Row>,
  format: 'pdf' | 'xlsx',
) {
  await loaderDrawn();
  const name = nameOf(report, format);
  if (format === 'pdf') await sharePdf(() => htmlOf(report), name);
  else await shareWorkbook(workbook(sheetOf(report)), name);
}

/** Puts a report as PDF into the phone's Downloads, and says whether it is there. */
export async function downloadReport<Row extends object>(report: ExportDescriptor<Row>) {
  await loaderDrawn();
  return downloadPdf(() => htmlOf(report), nameOf(report, 'pdf'));
}

/** A long report keeps the phone busy; the caller's loader must be on screen before. */
const loaderDrawn = () => new Promise((resolve) => setTimeout(resolve, 50));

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
