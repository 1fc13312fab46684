import { cancelled } from '@/api/api-error';
import { failureText, isCancelled } from '@/api/failures';
import { showNotice } from '@/common/notice';
import { copyToDownloads, saveFile, savePdf, shareFile } from '@/platform/files';

import type { FileName } from './file-name';

const PDF = 'application/pdf';
const WORKBOOK = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';

/** Makes a PDF and opens the share sheet. False after a failure, which the user has been told. */
export const sharePdf = (html: () => string, name: FileName) =>
  offerPdf(async () => savePdf(html(), name));

/** The same with a custom `make`, which returns the file's URI. */
export const offerPdf = (make: () => Promise<string>) =>
  tellFailure(async () => {
    const address = await make();
    shareFile(address, PDF).catch(() => {});
  });

/** Saves a PDF in the phone's Downloads. False after a failure, which the user has been told. */
export async function downloadPdf(html: () => string, name: FileName) {
  let left = false;
  const made = await tellFailure(async () => {
    left = !(await copyToDownloads(await savePdf(html(), name), PDF));
  });
  if (left) throw cancelled();
  return made;
}

/** Awaits the data of a PDF. A failed request is reported as a failed PDF. */
export async function readToPrint<Rows>(reading: Promise<Rows>) {
  try {
    return await reading;
  } catch (error) {
    if (!isCancelled(error)) showNotice('Error', `Failed to download PDF: ${failureText(error)}`);
    throw cancelled();
  }
}

async function tellFailure(steps: () => Promise<void>) {
  try {
    await steps();
    return true;
  } catch (error) {
    showNotice('Error', `Failed to download PDF: ${messageOf(error)}`);
    return false;
  }
}

/** Saves a workbook and opens the share sheet on it. Rejects when it can't be saved. */
export async function shareWorkbook(content: Uint8Array, name: FileName) {
  const address = await saveFile(content, name);
  shareFile(address, WORKBOOK).catch((error) =>
    showNotice('Error', `Sharing the spreadsheet failed: ${messageOf(error)}`),
  );
}

const messageOf = (error: unknown) => (error instanceof Error ? error.message : String(error));
