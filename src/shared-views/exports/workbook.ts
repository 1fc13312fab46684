import { strToU8, zipSync } from 'fflate';

import { escapeHtml } from './html';

/** The looks of a row, in the order of the workbook's styles. The first is Excel's default. */
const LOOKS = ['none', 'title', 'heading', 'line'] as const;

export type SheetRow = {
  /** Numbers and booleans keep their type, all else is text; null leaves the cell empty. */
  cells: readonly unknown[];
  look?: (typeof LOOKS)[number];
  /** In points. */
  height?: number;
};

export type Sheet = {
  name: string;
  rows: readonly SheetRow[];
  /** Of each column, in characters. */
  widths: readonly number[];
  /** Ranges that become one cell, such as "A1:D1". */
  merges?: readonly string[];
};

const LONGEST_TEXT = 32_767; // Excel refuses a file with a longer one.
const OUTSIDE_XML = /[^\t\n\r\u{20}-\u{D7FF}\u{E000}-\u{FFFD}\u{10000}-\u{10FFFF}]/gu;

const xmlText = (value: unknown) =>
  escapeHtml(String(value).slice(0, LONGEST_TEXT).replace(OUTSIDE_XML, ''));

/** 0 is "A", 26 is "AA". */
export const columnName = (index: number): string =>
  (index < 26 ? '' : columnName(Math.floor(index / 26) - 1)) +
  String.fromCharCode(65 + (index % 26));

function cell(value: unknown, place: string, style: number) {
  const start = `<c r="${place}" s="${style}"`;
  if (value === null || value === undefined) return `${start}/>`;
  if (typeof value === 'boolean') return `${start} t="b"><v>${Number(value)}</v></c>`;
  if (Number.isFinite(value)) return `${start}><v>${value}</v></c>`;
  // An inline string prevents formula injection, whatever the text begins with.
  return `${start} t="inlineStr"><is><t xml:space="preserve">${xmlText(value)}</t></is></c>`;
}

function line({ cells, look = 'line', height }: SheetRow, index: number) {
  const size = height ? ` ht="${height}" customHeight="1"` : '';
  const style = LOOKS.indexOf(look);
  const content = cells.map((value, column) =>
    cell(value, columnName(column) + (index + 1), style),
  );
  return `<row r="${index + 1}"${size}>${content.join('')}</row>`;
}

const SPREADSHEET = 'http://schemas.openxmlformats.org/spreadsheetml/2006/main';
const PACKAGE = 'http://schemas.openxmlformats.org/package/2006';
const OFFICE = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships';
const CONTENT = 'application/vnd.openxmlformats-officedocument.spreadsheetml';

const contentTypes = `<Types xmlns="${PACKAGE}/content-types">
<Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/>
<Override PartName="/xl/workbook.xml" ContentType="${CONTENT}.sheet.main+xml"/>
<Override PartName="/xl/worksheets/sheet1.xml" ContentType="${CONTENT}.worksheet+xml"/>
<Override PartName="/xl/styles.xml" ContentType="${CONTENT}.styles+xml"/>
</Types>`;

const relations = (targets: Record<string, string>) =>
  `<Relationships xmlns="${PACKAGE}/relationships">${Object.entries(targets)
    .map(
      ([type, target]) =>
        `<Relationship Id="${type}" Type="${OFFICE}/${type}" Target="${target}"/>`,
    )
    .join('')}</Relationships>`;

const side = (name: string) => `<${name} style="thin"><color rgb="FFBFBFBF"/></${name}>`;

const styles = `<styleSheet xmlns="${SPREADSHEET}">
<fonts count="3">
<font><sz val="11"/><name val="Calibri"/></font>
<font><b/><sz val="11"/><name val="Calibri"/></font>
<font><b/><sz val="13"/><name val="Calibri"/></font>
</fonts>
<fills count="3">
<fill><patternFill patternType="none"/></fill>
<fill><patternFill patternType="gray125"/></fill>
<fill><patternFill patternType="solid"><fgColor rgb="FFF2F2F2"/></patternFill></fill>
</fills>
<borders count="2"><border/><border>${['left', 'right', 'top', 'bottom'].map(side).join('')}</border></borders>
<cellStyleXfs count="1"><xf/></cellStyleXfs>
<cellXfs count="4">
<xf/>
<xf fontId="2" applyFont="1" applyAlignment="1"><alignment horizontal="center" vertical="center"/></xf>
<xf fontId="1" fillId="2" borderId="1" applyFont="1" applyFill="1" applyBorder="1" applyAlignment="1"><alignment vertical="center"/></xf>
<xf borderId="1" applyBorder="1" applyAlignment="1"><alignment vertical="center" wrapText="1"/></xf>
</cellXfs>
</styleSheet>`;

const workbookXml = (name: string) =>
  `<workbook xmlns="${SPREADSHEET}" xmlns:r="${OFFICE}"><sheets><sheet name="${xmlText(name)}" sheetId="1" r:id="worksheet"/></sheets></workbook>`;

function sheetXml({ rows, widths, merges = [] }: Sheet) {
  const columns = widths.map(
    (width, index) =>
      `<col min="${index + 1}" max="${index + 1}" width="${width}" customWidth="1"/>`,
  );
  const merged = merges.map((range) => `<mergeCell ref="${range}"/>`).join('');
  return `<worksheet xmlns="${SPREADSHEET}"><sheetPr><pageSetUpPr fitToPage="1"/></sheetPr>${columns.length ? `<cols>${columns.join('')}</cols>` : ''}<sheetData>${rows.map(line).join('')}</sheetData>${merged && `<mergeCells>${merged}</mergeCells>`}<pageSetup paperSize="9" orientation="landscape" fitToHeight="0"/></worksheet>`;
}

/** The bytes of an xlsx workbook with one sheet. */
export function workbook(sheet: Sheet) {
  const parts = {
    '[Content_Types].xml': contentTypes,
    '_rels/.rels': relations({ officeDocument: 'xl/workbook.xml' }),
    'xl/workbook.xml': workbookXml(sheet.name),
    'xl/_rels/workbook.xml.rels': relations({
      worksheet: 'worksheets/sheet1.xml',
      styles: 'styles.xml',
    }),
    'xl/styles.xml': styles,
    'xl/worksheets/sheet1.xml': sheetXml(sheet),
  };
  const files = Object.entries(parts).map(([path, xml]) => [
    path,
    strToU8(`<?xml version="1.0" encoding="UTF-8" standalone="yes"?>\n${xml}`),
  ]);
  // The fastest compression: at the default level, thousands of rows take a phone many seconds.
  return zipSync(Object.fromEntries(files), { level: 1 });
}
