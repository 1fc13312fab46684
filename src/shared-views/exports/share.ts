import { cancelled } from '@/api/api-error';
import { cancelOnSignOut, type SessionCheck } from '@/api/cancel-on-sign-out';
import { failureText, isCancelled } from '@/api/failures';
import { showNotice } from '@/common/notice';
import { copyToDownloads, saveFile, savePdf } from '@/platform/files';
import { shareFile } from '@/platform/share-sheet';

import type { FileName } from './file-name';

const PDF = 'application/pdf';
const WORKBOOK = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';

/**
 * Makes a PDF and opens the share sheet. Returns false after a failure, which was reported to the
 * user. Like all exports it rejects as cancelled after a sign-out.
 */
export const sharePdf = (html: () => string, name: FileName) =>
  offerPdf(async (check) => savePdf(html(), name, check));

/** The same with a custom `make`, which returns the file's URI. */
export const offerPdf = (make: (check: SessionCheck) => Promise<string>) =>
  tellFailure(async (check) => {
    const address = await make(check);
    cancelOnSignOut(() => shareFile(address, PDF, check)).catch((error) => {
      // Any other failure counts as a share sheet that the user has closed.
      if (isRefused(error)) tellFailed(error);
    });
  });

/** Android refuses a file while an earlier one is still being shared. */
const isRefused = (error: unknown) => messageOf(error).includes('Another share request');

/** Saves a PDF in the phone's Downloads. Returns false after a reported failure. */
export const downloadPdf = (html: () => string, name: FileName) =>
  tellFailure(async (check) => {
    const address = await savePdf(html(), name, check);
    if (!(await copyToDownloads(address, PDF, check))) throw cancelled();
  });

/** Awaits the data of a PDF. A failed request is reported as a failed PDF. */
export async function awaitPdfData<Rows>(reading: Promise<Rows>) {
  try {
    return await cancelOnSignOut(() => reading);
  } catch (error) {
    if (!isCancelled(error)) showNotice('Error', `Failed to download PDF: ${failureText(error)}`);
    throw cancelled();
  }
}

async function tellFailure(steps: (check: SessionCheck) => Promise<void>) {
  try {
    await cancelOnSignOut(steps);
    return true;
  } catch (error) {
    if (isCancelled(error)) throw error;
    tellFailed(error);
    return false;
  }
}

const tellFailed = (error: unknown) =>
  showNotice('Error', `Failed to download PDF: ${messageOf(error)}`);

/** Saves a workbook and opens the share sheet on it. Rejects when it can't be saved. */
export async function shareWorkbook(content: Uint8Array, name: FileName) {
  const address = await saveFile(content, name);
  cancelOnSignOut((check) => shareFile(address, WORKBOOK, check)).catch((error) => {
    if (isCancelled(error)) return;
    showNotice('Error', `Sharing the spreadsheet failed: ${messageOf(error)}`);
  });
}

const messageOf = (error: unknown) => (error instanceof Error ? error.message : String(error));
