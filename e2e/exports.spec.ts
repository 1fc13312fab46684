import { expect, test, type Page } from '@playwright/test';
import { strFromU8, unzipSync } from 'fflate';
import { readFileSync } from 'node:fs';

import type { ExportDescriptor } from '../src/shared-views/exports/descriptor';
import { bundle } from './bundle';
import { pdfPages } from './pdf-text';

declare const papers: typeof import('../src/shared-views/exports/export-report');

// The tests run in a page that holds nothing but the code of the exports.
let exportsBuild = '';
test.beforeAll(async () => {
  exportsBuild = await bundle('papers', ['@/shared-views/exports/export-report']);
});
test.beforeEach(async ({ page }) => {
  await page.addScriptTag({ content: exportsBuild });
});

const NAMES = [
  'শ্রীমতী অনিন্দিতা চট্টোপাধ্যায়',
  'श्रीमान् कृष्णमूर्ति त्रिपाठी',
  '<b>Rina</b> & "Sons"',
  '=1+1',
];
const TITLE =
  'Defaulter dynamics (West Bengal/South Twenty Four Parganas, 700001) | (2024-01-01 - 2025-03-05)';

const members = (count: number): ExportDescriptor => ({
  title: TITLE,
  columns: { serial: 'SL No', name: 'Name', total: 'Total', note: 'Note' },
  rows: Array.from({ length: count }, (_, index) => ({
    serial: `S${index}.`,
    name: NAMES[index % NAMES.length],
    total: index,
    note: index === 1 ? 'x'.repeat(300) : null,
  })),
});

const visits: ExportDescriptor = {
  title: 'Visit Report',
  columns: { pin: 'PIN Code', visited: 'Total Visited' },
  groups: [
    {
      userName: NAMES[0],
      emailId: 'one@kx.example',
      entries: [{ pin: 700001, visited: 1200 }, {}],
    },
    { userName: NAMES[1], emailId: null, entries: [] },
  ],
};

const squeezed = (text: string) => text.replace(/\s/g, '');

/** The text of each page that the browser would print. */
async function printed(page: Page, report: ExportDescriptor) {
  await page.evaluate((given) => papers.exportReport(given, 'pdf'), report);
  const html = await page.frames().at(-1)!.content();
  const paper = await page.context().newPage();
  await paper.setContent(html);
  return pdfPages(await paper.pdf({ preferCSSPageSize: true }));
}

test('a report of 5,000 members prints every one of them', async ({ page }) => {
  test.slow();
  const pages = await printed(page, members(5000));
  const text = pages.join('');
  expect(text).toContain(squeezed(TITLE).toUpperCase());
  for (const name of NAMES) expect(text).toContain(squeezed(name));
  expect(text.match(/S\d+\./g)).toEqual(Array.from({ length: 5000 }, (_, index) => `S${index}.`));
  expect(pages.filter((part) => !part.includes('SLNoNameTotalNote'))).toEqual([]);
});

test('ten members with long addresses fit on a numbered page', async ({ page }) => {
  const address = 'C/O Late Haripada Das, 12/3 Station Road, Near Kali Mandir, Krishnagar, Nadia';
  const pages = await printed(page, {
    title: 'To visit by Sunday',
    columns: {
      serial: 'SL No',
      name: 'Name',
      ritwik: 'Ritwick',
      pin: 'Pincode',
      address: 'Address',
    },
    rows: Array.from({ length: 25 }, (_, index) => ({
      serial: `S${index}.`,
      name: 'Fanindra Nath Chattopadhyay',
      ritwik: null,
      pin: 741101,
      address,
    })),
    rowsPerPage: 10,
  });
  expect(pages.map((text) => text.match(/S\d+\./g)?.length)).toEqual([10, 10, 5]);
  pages.forEach((text, index) => {
    expect(text).toMatch(/^TOVISITBYSUNDAYSLNoName/);
    expect(text).toContain(`Page${index + 1}of3`);
  });
});

test('a report by user prints, and so does an empty one', async ({ page }) => {
  const [first, second] = NAMES.map(squeezed);
  expect(await printed(page, visits)).toEqual([
    `VisitReportUserPINCodeTotalVisited${first}one@kx.example7000011200${second}--`,
  ]);
  expect(await printed(page, members(0))).toEqual([
    `${squeezed(TITLE).toUpperCase()}SLNoNameTotalNote`,
  ]);
});

type Cell = { place: string; type: string | null; text: string };

/** Downloads a workbook and has the browser read its parts. */
async function downloaded(page: Page, report: ExportDescriptor) {
  const [download] = await Promise.all([
    page.waitForEvent('download'),
    page.evaluate((given) => papers.exportReport(given, 'xlsx'), report),
  ]);
  const parts = Object.entries(unzipSync(readFileSync(await download.path())));
  const texts = Object.fromEntries(parts.map(([path, bytes]) => [path, strFromU8(bytes)]));
  const workbook = await page.evaluate((xml) => {
    const read = (path: string) => {
      const part = new DOMParser().parseFromString(xml[path], 'application/xml');
      if (part.querySelector('parsererror')) throw new Error(`${path} is no XML`);
      return part;
    };
    Object.keys(xml).forEach(read);
    const sheet = read('xl/worksheets/sheet1.xml');
    const all = (selector: string) => Array.from(sheet.querySelectorAll(selector));
    return {
      sheet: read('xl/workbook.xml').querySelector('sheet')!.getAttribute('name'),
      merges: all('mergeCell').map((merge) => merge.getAttribute('ref')),
      cells: all('c').map((cell) => ({
        place: cell.getAttribute('r')!,
        type: cell.getAttribute('t'),
        text: cell.textContent!,
      })),
    };
  }, texts);
  return { name: download.suggestedFilename(), ...workbook };
}

const texts = (cells: Cell[], row: number) =>
  cells.filter(({ place }) => place.replace(/\D/g, '') === `${row}`).map(({ text }) => text);

test('a workbook holds 5,000 members, their names as text and their figures as numbers', async ({
  page,
}) => {
  const { name, sheet, cells } = await downloaded(page, members(5000));
  expect(name).toMatch(/^Defaulter dynamics \(West Bengal_South .* \d\d-\d\d-\d{4}\.xlsx$/);
  expect(sheet).toBe('Defaulter dynamics (West Bengal');
  expect(texts(cells, 1)).toEqual(['SL No', 'Name', 'Total', 'Note']);
  expect(texts(cells, 2)).toEqual(['S0.', NAMES[0], '0', '']);
  expect(texts(cells, 5001)).toEqual(['S4999.', NAMES[3], '4999', '']);
  expect(cells.find(({ place }) => place === 'B5')).toEqual({
    place: 'B5',
    type: 'inlineStr',
    text: '=1+1',
  });
  expect(cells.find(({ place }) => place === 'C5')).toEqual({ place: 'C5', type: null, text: '3' });
});

test('a workbook by user joins the cells of each user', async ({ page }) => {
  const { sheet, merges, cells } = await downloaded(page, visits);
  expect(sheet).toBe('Report');
  expect(merges).toEqual(['A1:C1', 'A4:A5']);
  expect([1, 2, 3, 4, 5, 6].map((row) => texts(cells, row))).toEqual([
    ['Visit Report'],
    [],
    ['User', 'PIN Code', 'Total Visited'],
    [`${NAMES[0]}\none@kx.example`, '700001', '1200'],
    ['', '', ''],
    [`${NAMES[1]}\n`, '', ''],
  ]);
});
