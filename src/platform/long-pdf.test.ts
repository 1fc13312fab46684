import { decodePDFRawStream, PDFDocument, PDFRawStream, type PDFPage } from '@cantoo/pdf-lib';
import { Directory, File, Paths } from 'expo-file-system';
import * as Print from 'expo-print';

import { saveLongPdf } from './long-pdf';

jest.mock('expo-print', () => ({ printToFileAsync: jest.fn() }));

const printer = () => new Directory(Paths.cache, 'Print');
const print = jest.mocked(Print.printToFileAsync);
let printed: string[];

/** Prints a page for each hundred lines. The page's width shows which part it belongs to. */
async function printPart({ html = '' }: Print.FilePrintOptions = {}) {
  printed.push(html);
  const [from, to] = html.split('-').map(Number);
  const part = await PDFDocument.create();
  for (let line = from; line < to; line += 100) part.addPage([800 + printed.length, 600]);
  printer().create({ intermediates: true, idempotent: true });
  const file = new File(printer(), `${printed.length}.pdf`);
  file.write(await part.save());
  return { uri: file.uri, numberOfPages: 1 };
}

/** The text that was added to a printed page. */
function stampOn({ doc, node }: PDFPage) {
  const own = node.Contents()!;
  const parts = 'asArray' in own ? own.asArray().map((part) => doc.context.lookup(part)) : [own];
  const text = parts
    .filter((part) => part instanceof PDFRawStream)
    .map((part) => Buffer.from(decodePDFRawStream(part).decode()).toString('latin1'))
    .join('');
  return Buffer.from(/<(\w+)> Tj/.exec(text)![1], 'hex').toString('latin1');
}

beforeEach(() => {
  jest.useRealTimers();
  printed = [];
  print.mockReset().mockImplementation(printPart);
});

test('a long table is printed in parts and becomes one numbered document', async () => {
  const told: number[] = [];
  const address = await saveLongPdf(
    601,
    (from, to) => `${from}-${to}`,
    'Asha.pdf',
    (percentage) => told.push(percentage),
    () => {},
  );
  expect(printed).toEqual(['0-300', '300-600', '600-601']);
  const whole = await PDFDocument.load(await new File(address).bytes());
  const widths = whole.getPages().map((page) => page.getWidth());
  expect(widths).toEqual([801, 801, 801, 802, 802, 802, 803]);
  expect(stampOn(whole.getPage(6))).toBe('Page 7 of 7');
  expect(told).toEqual([...told].sort((one, other) => one - other));
  expect(printer().list()).toEqual([]);
});

test('nothing is left of a document that could not be made', async () => {
  print.mockImplementation(async (options) =>
    printed.length ? { uri: '', numberOfPages: 0 } : printPart(options),
  );
  await expect(
    saveLongPdf(
      301,
      (from, to) => `${from}-${to}`,
      'A.pdf',
      () => {},
      () => {},
    ),
  ).rejects.toThrow('Error occurred generating the pdf: PDF chunk failed: 1');
  expect(printer().list()).toEqual([]);
});
