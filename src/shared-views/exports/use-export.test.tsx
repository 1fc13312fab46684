import { render, screen } from '@testing-library/react-native';

import { stopTokenRefresh } from '@/api/token';
import { toastRef } from '@/common/toast';
import { PrimaryButton } from '@/ui/buttons';
import { OverlayHost } from '@/ui/layers/overlay';

import { press, pressBack, wait } from '../../../tests/screen';
import type { ExportDescriptor } from './descriptor';
import { exportReport } from './export-report';
import { formatsFor, useExport } from './use-export';

jest.mock('./export-report', () => ({ exportReport: jest.fn() }));

const written = jest.mocked(exportReport);
const told = jest.fn();
beforeEach(() => {
  written.mockReset();
  told.mockClear();
  toastRef.current = { show: ({ text }) => told(text) };
});

const report: ExportDescriptor<{ pin: number }> = {
  title: 'Visits',
  columns: { pin: 'PIN' },
  rows: [],
};

type Props = { rights: string[]; make?: () => Promise<typeof report> };

function Report({ rights, make = async () => report }: Props) {
  const { startExport, layers } = useExport(formatsFor(rights));
  return (
    <>
      {startExport && <PrimaryButton title="Print" onPress={() => startExport(make)} />}
      {layers}
      <OverlayHost />
    </>
  );
}

const PRINT = 'can_print_datum';
const EXCEL = 'can_export_to_excel';

test.each([
  [[PRINT], undefined, 'pdf'],
  [[EXCEL], undefined, 'xlsx'],
  [[PRINT, EXCEL], 'Export as PDF', 'pdf'],
  [[EXCEL, PRINT], 'Export as Excel', 'xlsx'],
  [[PRINT, EXCEL], 'No, cancel', undefined],
])('with the rights %j and the answer %p it writes %p', async (rights, answer, format) => {
  render(<Report rights={rights} />);
  press('Print');
  await wait();
  if (answer) {
    expect(written).not.toHaveBeenCalled();
    press(answer);
    await wait();
  }
  expect(written.mock.calls).toEqual(format ? [[report, format]] : []);
});

test('a user without export rights sees no export button', () => {
  render(<Report rights={['can_mark_reach']} />);
  expect(screen.queryByText('Print')).toBeNull();
});

test('the loader stays until the file is there, and a failure is told', async () => {
  let end = () => {};
  written.mockReturnValueOnce(new Promise((_, reject) => (end = () => reject(new Error('full')))));
  render(<Report rights={[EXCEL]} />);
  press('Print');
  await wait();
  screen.getByLabelText('Fetching');
  end();
  await wait();
  expect(screen.queryByLabelText('Fetching')).toBeNull();
  expect(told.mock.calls).toEqual([['Failed to export EXCEL']]);
});

test.each([
  ['its button', () => press('Cancel')],
  ['back', pressBack],
])('an export can be cancelled by %s only before its file is written', async (_, cancel) => {
  let read = () => {};
  const make = () => new Promise<typeof report>((resolve) => (read = () => resolve(report)));
  render(<Report rights={[PRINT]} make={make} />);
  press('Print');
  await wait();
  cancel();
  await wait();
  expect(screen.queryByLabelText('Fetching')).toBeNull();
  read();
  await wait();
  expect(written).not.toHaveBeenCalled();

  written.mockReturnValueOnce(new Promise(() => {}));
  press('Print');
  await wait();
  read();
  await wait();
  expect(screen.queryByText('Cancel')).toBeNull();
  pressBack();
  await wait();
  screen.getByLabelText('Fetching');
});

test.each([
  ['asked for', [PRINT, EXCEL]],
  ['read', [PRINT]],
])('a report that is being %s when the user signs out is dropped', async (_, rights) => {
  let read = () => {};
  const make = () => new Promise<typeof report>((resolve) => (read = () => resolve(report)));
  render(<Report rights={rights} make={make} />);
  press('Print');
  await wait();
  if (rights.length > 1) press('Export as PDF');
  await stopTokenRefresh();
  await wait();
  read();
  await wait();
  expect(written).not.toHaveBeenCalled();
  expect(told).not.toHaveBeenCalled();
});

test('a report that can’t be made says why', async () => {
  const make = () => Promise.reject(new Error('No data available to export'));
  render(<Report rights={[PRINT]} make={make} />);
  press('Print');
  await wait();
  expect(told.mock.calls).toEqual([['No data available to export']]);
  expect(written).not.toHaveBeenCalled();
});
