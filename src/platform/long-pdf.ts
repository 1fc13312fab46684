import { File } from 'expo-file-system';
import { printToFileAsync } from 'expo-print';

import { exportNamed, SHEET } from './files';
import { removeFile } from './session-files';

/** Lines that are printed at once. */
const PART = 300;

/** The percentage at which joining the parts begins. */
const PRINTED = 85;

/** A pause between two parts, so that the progress can re-render. */
const PAUSE_MS = 40;

/**
 * Prints a table as one PDF with numbered pages, in parts if it is too long to be printed at once,
 * and gives its address. `html` makes a page of the lines from `from` up to, not including, `to`;
 * `check` throws after a sign-out.
 */
export async function saveLongPdf(
  lines: number,
  html: (from: number, to: number) => string,
  name: string,
  onProgress: (percentage: number) => void,
  check: () => void,
) {
  const count = Math.ceil(lines / PART);
  const parts: File[] = [];
  try {
    for (let index = 0; index < count; index += 1) {
      onProgress(Math.round((index / (count + 2)) * 100));
      const page = html(index * PART, Math.min((index + 1) * PART, lines));
      const { uri } = await printToFileAsync({ html: page, ...SHEET });
      if (!uri) throw new Error(`PDF chunk failed: ${index}`);
      parts.push(new File(uri));
      check();
      await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
    }
    const whole = await join(parts, onProgress);
    check();
    const file = exportNamed(name);
    file.write(whole);
    parts.forEach(removeFile);
    return file.uri;
  } catch (error) {
    parts.forEach(removeFile);
    throw new Error(`Error occurred generating the pdf: ${(error as Error).message}`);
  }
}

async function join(parts: File[], onProgress: (percentage: number) => void) {
  // Imported lazily: large, and few users need it.
  const { PDFDocument, StandardFonts } = await import('@cantoo/pdf-lib');
  const whole = await PDFDocument.create();
  for (const [index, file] of parts.entries()) {
    onProgress(Math.round(PRINTED + (index / parts.length) * (99 - PRINTED)));
    const part = await PDFDocument.load(await file.bytes(), { ignoreEncryption: true });
    const copies = await whole.copyPages(part, part.getPageIndices());
    copies.forEach((page) => whole.addPage(page));
  }
  const font = await whole.embedFont(StandardFonts.Helvetica);
  const pages = whole.getPages();
  for (const [index, page] of pages.entries()) {
    const text = `Page ${index + 1} of ${pages.length}`;
    page.drawText(text, { x: page.getWidth() - 120, y: 20, size: 10, font });
  }
  return whole.save();
}
