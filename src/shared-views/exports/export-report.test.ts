import { Directory, File, Paths } from 'expo-file-system';
import * as Print from 'expo-print';
import * as Sharing from 'expo-sharing';
import { Platform } from 'react-native';

import { useNotice } from '@/common/notice';
import { exportsFolder } from '@/platform/session-files';

import { downloadReport, exportReport } from './export-report';
import { shareReportCard } from './report-card';

jest.mock('expo-print', () => ({ printToFileAsync: jest.fn() }));
jest.mock('expo-sharing', () => ({ shareAsync: jest.fn() }));

const report = { title: 'Phase 1', columns: { pin: 'Pincode' }, rows: [{ pin: 700001 }] };
const saved = (name: string) => new File(exportsFolder(), name);
const print = jest.mocked(Print.printToFileAsync);
const share = jest.mocked(Sharing.shareAsync);

beforeEach(() => {
  jest.setSystemTime(new Date(2025, 2, 5));
  useNotice.setState({ open: false, title: '', text: '' });
  share.mockReset().mockResolvedValue();
  print.mockReset().mockImplementation(async () => {
    const file = new File(Paths.cache, 'printed.pdf');
    file.write('%PDF');
    return { uri: file.uri, numberOfPages: 1 };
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
  const { uri, exists } = saved('a_b.pdf');
  expect(exists).toBe(true);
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

test('a PDF that fails is told to the user, not to the caller', async () => {
  print.mockRejectedValue(new Error('no memory'));
  await finished(exportReport(report, 'pdf'));
  expect(useNotice.getState()).toEqual({
    open: true,
    title: 'Error',
    text: 'Failed to download PDF: no memory',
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
  expect(saved('Report card Anil.pdf').exists).toBe(true);
});

test('a workbook is kept and shared; the caller hears only of one that could not be saved', async () => {
  share.mockRejectedValue(new Error('no app takes it'));
  await finished(exportReport({ ...report, fileName: 'Phases' }, 'xlsx'));
  expect(saved('Phases 05-03-2025.xlsx').exists).toBe(true);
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

test('an iPhone writes the same report anew, and says nothing when no folder is chosen', async () => {
  jest.replaceProperty(Platform, 'OS', 'ios');
  const folder = new Directory(Paths.cache, 'iCloud');
  folder.create();
  const pick = jest.spyOn(Directory, 'pickDirectoryAsync').mockResolvedValue(folder);
  for (let time = 0; time < 2; time += 1) expect(await finished(downloadReport(report))).toBe(true);
  expect(folder.list().map(({ name }) => name)).toEqual(['Phase 1 05-03-2025.pdf']);

  pick.mockRejectedValue(new Error('File picking was cancelled by the user'));
  await expect(finished(downloadReport(report))).rejects.toMatchObject({ name: 'AbortError' });
  expect(useNotice.getState().open).toBe(false);
});
