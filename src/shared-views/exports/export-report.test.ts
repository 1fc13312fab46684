import { Directory, File, Paths } from 'expo-file-system';
import * as Print from 'expo-print';
import * as Sharing from 'expo-sharing';
import { AppState, Platform } from 'react-native';

import { useNotice } from '@/common/notice';
import { exportsFolder } from '@/platform/session-files';
import { logout } from '@/session/sign-out';

import { downloadReport, exportReport } from './export-report';
import { shareReportCard } from './report-card';

jest.mock('expo-print', () => ({ printToFileAsync: jest.fn() }));
jest.mock('expo-sharing', () => ({ shareAsync: jest.fn() }));

const report = { title: 'Phase 1', columns: { pin: 'Pincode' }, rows: [{ pin: 700001 }] };
/** Each export has a folder of its own. */
const saved = (name: string) =>
  exportsFolder()
    .list()
    .map((folder) => new File(folder.uri, name))
    .find(({ exists }) => exists);
const printed = () => new File(Paths.cache, 'printed.pdf');
const print = jest.mocked(Print.printToFileAsync);
const share = jest.mocked(Sharing.shareAsync);

beforeEach(async () => {
  jest.setSystemTime(new Date(2025, 2, 5));
  useNotice.setState({ open: false, title: '', text: '' });
  // The last share sheet has slid away.
  await jest.advanceTimersByTimeAsync(1000);
  share.mockReset().mockResolvedValue();
  print.mockReset().mockImplementation(async () => {
    printed().write('%PDF');
    return { uri: printed().uri, numberOfPages: 1 };
  });
});

/** Advances the fake timers past the delay before an export. */
async function finished<Result>(work: Promise<Result>) {
  const [result] = await Promise.all([work, jest.advanceTimersByTimeAsync(100)]);
  return result;
}

test('a PDF is kept under its name and offered for sharing', async () => {
  share.mockRejectedValue(new Error('dismissed'));
  await finished(exportReport({ ...report, fileName: 'a/b', undated: true }, 'pdf'));
  const { uri } = saved('a_b.pdf')!;
  expect(share).toHaveBeenCalledWith(uri, { mimeType: 'application/pdf' });
  expect(useNotice.getState().open).toBe(false);
});

test('a file is saved whatever its title holds', async () => {
  const title = 'Stagnant (WB, Nadia) [new] 100%';
  await finished(exportReport({ ...report, title, undated: true }, 'pdf'));
  const address = share.mock.lastCall![0];
  expect(decodeURIComponent(address)).toMatch(`/${title}.pdf`);
  // The characters that Android's URI parser accepts in a path.
  expect(address).toMatch(/^file:(%[0-9A-F]{2}|[\w\-.!~'()*,;:$&+=@/])+$/);
});

test.each([
  ['no memory', async () => Promise.reject(new Error('no memory'))],
  // If an iPhone can't save the PDF, the call resolves with an exception instead of rejecting.
  ['Generated PDF filePath is undefined', async () => ({}) as Print.FilePrintResult],
])('a PDF that fails is told to the user, not to the caller: %s', async (reason, fail) => {
  print.mockImplementation(fail);
  await finished(exportReport(report, 'pdf'));
  expect(useNotice.getState()).toEqual({
    open: true,
    title: 'Error',
    text: `Failed to download PDF: ${reason}`,
  });
  expect(await finished(downloadReport(report))).toBe(false);
  expect(share).not.toHaveBeenCalled();
});

test('a report card without its percentage is not made', async () => {
  const counts = { TotalDiksha: 3, TotalActive: 1, TotalInctive: 2 };
  const record = { RitwikName: 'Anil', RitwikCode: 'W1', ...counts };
  const text = { certHeader: '', certContent: '' };
  await shareReportCard({ ...record, ActivePerct: undefined as never }, text);
  expect(useNotice.getState().text).toContain('Failed to download PDF: ');
  expect(print).not.toHaveBeenCalled();
  await shareReportCard({ ...record, ActivePerct: 45.5 }, text);
  expect(print.mock.lastCall?.[0]?.html).toContain('<b>45.50%</b>');
  expect(saved('Report card Anil.pdf')).toBeDefined();
});

test('an export fails for its caller if the workbook can’t be saved, but not if it can’t be shared', async () => {
  share.mockRejectedValue(new Error('no app takes it'));
  await finished(exportReport({ ...report, fileName: 'Phases' }, 'xlsx'));
  expect(saved('Phases 05-03-2025.xlsx')).toBeDefined();
  expect(useNotice.getState().text).toContain('no app takes it');

  jest.spyOn(File.prototype, 'write').mockImplementationOnce(() => {
    throw new Error('disk full');
  });
  await expect(finished(exportReport(report, 'xlsx'))).rejects.toThrow('disk full');
});

test('a download lands in the Downloads folder, under a name which that folder takes', async () => {
  jest.spyOn(Platform, 'Version', 'get').mockReturnValue(33);
  const folder = new Directory('file:///sdcard/Download');
  folder.create({ intermediates: true });
  expect(await finished(downloadReport({ ...report, title: 'Nadia | "new": 1' }))).toBe(true);
  expect(new File(folder, 'Nadia _ _new__ 1 05-03-2025.pdf').exists).toBe(true);
});

test('an iPhone overwrites an earlier download of a report, and is silent if no folder is chosen', async () => {
  jest.replaceProperty(Platform, 'OS', 'ios');
  const folder = new Directory(Paths.cache, 'iCloud');
  folder.create();
  const pick = jest.spyOn(Directory, 'pickDirectoryAsync').mockResolvedValue(folder);
  for (let time = 0; time < 2; time += 1) expect(await finished(downloadReport(report))).toBe(true);
  expect(folder.list().map(({ name }) => name)).toEqual(['Phase 1 05-03-2025.pdf']);

  pick.mockImplementation(async () => {
    logout();
    return folder;
  });
  const late = downloadReport({ ...report, title: 'Phase 2' });
  await expect(finished(late)).rejects.toMatchObject({ name: 'AbortError' });
  expect(folder.list()).toHaveLength(1);

  pick.mockRejectedValue(new Error('File picking was cancelled by the user'));
  await expect(finished(downloadReport(report))).rejects.toMatchObject({ name: 'AbortError' });
  expect(useNotice.getState().open).toBe(false);
});

test.each([
  ['PDF', 60, () => exportReport(report, 'pdf')],
  ['PDF that is not printed yet', 40, () => exportReport(report, 'pdf')],
  ['workbook', 40, () => exportReport(report, 'xlsx')],
  ['download', 60, () => downloadReport(report)],
])('a %s is dropped with its file when the user signs out meanwhile', async (_, after, make) => {
  const printing = print.getMockImplementation()!;
  let end = () => {};
  print.mockImplementation(async (options) => {
    await new Promise<void>((resolve) => (end = resolve));
    return printing(options);
  });
  const made = make().catch(({ name }) => name);
  await jest.advanceTimersByTimeAsync(after);
  logout();
  end();
  expect(await finished(made)).toBe('AbortError');
  expect(share).not.toHaveBeenCalled();
  expect(printed().exists || exportsFolder().exists).toBe(false);
  expect(useNotice.getState().open).toBe(false);
});

/** Plays Android's library, which takes one request at a time. Returns what closes the sheet. */
function playSheets() {
  let answer: (() => void) | undefined;
  share.mockImplementation(async () => {
    if (answer) throw new Error('Another share request is being processed now.');
    await new Promise<void>((resolve) => (answer = resolve));
    answer = undefined;
  });
  return () => answer?.();
}

/** The app goes to the background and comes back, as it also does for Android's share sheet. */
function goTo(state: 'background' | 'active') {
  AppState.currentState = state;
  jest.mocked(AppState.addEventListener).mock.calls.forEach(([, change]) => change(state as never));
}

const contentOf = (address: string) => new File(address).textSync();

test('a second PDF waits until the share sheet is closed, and leaves the first one as it was', async () => {
  const close = playSheets();
  let turn = 0;
  print.mockImplementation(async () => {
    printed().write(`%PDF ${(turn += 1)}`);
    return { uri: printed().uri, numberOfPages: 1 };
  });
  await finished(exportReport(report, 'pdf'));
  await finished(exportReport(report, 'pdf'));
  goTo('background');
  await jest.advanceTimersByTimeAsync(60_000);
  expect(share.mock.calls.map(([address]) => contentOf(address))).toEqual(['%PDF 1']);

  close();
  goTo('active');
  await jest.advanceTimersByTimeAsync(1000);
  expect(share.mock.calls.map(([address]) => contentOf(address))).toEqual(['%PDF 1', '%PDF 2']);

  // The next in line belongs to a user who signs out.
  await finished(exportReport(report, 'pdf'));
  logout();
  close();
  await jest.advanceTimersByTimeAsync(60_000);
  expect(share).toHaveBeenCalledTimes(2);
});

test('a share sheet that never opens delays the next one, but doesn’t block it for good', async () => {
  share.mockReturnValueOnce(new Promise(() => {}));
  await finished(exportReport(report, 'pdf'));
  await finished(exportReport(report, 'xlsx'));
  expect(share).toHaveBeenCalledTimes(1);
  await jest.advanceTimersByTimeAsync(31_000);
  expect(share).toHaveBeenCalledTimes(2);
});

test('a PDF made in the background is offered once the user is back, and still signed in', async () => {
  goTo('background');
  await finished(exportReport(report, 'pdf'));
  expect(share).not.toHaveBeenCalled();
  goTo('active');
  await jest.advanceTimersByTimeAsync(1000);
  expect(share).toHaveBeenCalledTimes(1);

  // At the moment of the return it isn't known yet whether the user was away for too long.
  goTo('active');
  await finished(exportReport(report, 'xlsx'));
  expect(share).toHaveBeenCalledTimes(1);
  await jest.advanceTimersByTimeAsync(1000);
  expect(share).toHaveBeenCalledTimes(2);
});

test('a PDF that Android refuses to share is reported to the user', async () => {
  share.mockRejectedValue(new Error('Another share request is being processed now.'));
  await finished(exportReport(report, 'pdf'));
  expect(useNotice.getState().text).toContain('Failed to download PDF: Another share request');
});
