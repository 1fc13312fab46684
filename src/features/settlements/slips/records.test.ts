import { renderHook } from '@testing-library/react-native';

import { flatSheet } from '@/shared-views/exports/sheets';

import { getFinancialYearDates, queryOf, workbookOf, type SlipFilter } from './records';
import { useSlipFilter } from './use-slip-filter';

test.each([
  ['2026-01-15', '2025-04-01', '2026-03-31'],
  ['2026-03-31', '2025-04-01', '2026-03-31'],
  ['2026-04-01', '2026-04-01', '2027-03-31'],
])('%s lies in the financial year from %s to %s', (day, startDate, endDate) => {
  expect(getFinancialYearDates(new Date(`${day}T12:00`))).toEqual({ startDate, endDate });
});

const bank = { sbamId: 7, bankName: 'GANGA BANK' };
const dates = { reportType: 'unsettledRegionWise', startDate: '2025-04-01', endDate: '2026-03-31' };
const puri = { uiState: 'ODISHA', uiDistrict: 'PURI' };

test.each<[string, Partial<SlipFilter>, object]>([
  ['an area is opened', { by: 'name' }, { ...dates, ...puri }],
  [
    'an area is opened while one bank is in force',
    { by: 'name', bank },
    { ...dates, ...puri, pincode: '', bankId: 7, bannkId: 'GANGA BANK' },
  ],
  [
    'a count of one bank is opened',
    { by: 'count', bank, end: '2025-12-31' },
    {
      ...dates,
      ...puri,
      endDate: '2025-12-31',
      pincode: '',
      country: 'INDIA',
      bankId: 7,
      bankName: 'GANGA BANK',
    },
  ],
  [
    'the filter is applied to a PIN code',
    { by: 'filter', bank, area: { state: 'ODISHA', district: 'PURI', pin: '752001' } },
    { ...dates, ...puri, pincode: '752001', bankId: 7, bannkId: 'GANGA BANK' },
  ],
  [
    'the filter is applied to the country',
    { by: 'filter', bank, area: {} },
    { ...dates, bankId: 7, bannkId: 'GANGA BANK' },
  ],
  [
    'the bank was taken out of the filter',
    { by: 'filter' },
    { ...dates, ...puri, pincode: '', bankId: '' },
  ],
])('the query for slips has the right fields when %s', (_, filter, query) => {
  jest.useFakeTimers({ now: new Date('2026-01-15T12:00') });
  const area = { state: 'ODISHA', district: 'PURI' };
  expect(queryOf({ area, end: null, by: 'name', ...filter })).toEqual(query);
});

test('a filter left open past the end of the financial year asks for the new year', () => {
  jest.useFakeTimers({ now: new Date('2026-03-31T23:00') });
  const { result } = renderHook(useSlipFilter);
  jest.setSystemTime(new Date('2026-04-01T09:00'));
  const year = { startDate: '2026-04-01', endDate: '2027-03-31' };
  expect(queryOf(result.current.applied.query)).toMatchObject(year);
});

test('a workbook has all columns, and amounts stay numbers', () => {
  const { title, columns, rows } = workbookOf(
    { state: 'ODISHA', district: 'PURI', pin: '752001' },
    [{ id: 1, txnId: 'T1', txnAmount: 0, txnBranch: null }],
  );
  const sheet = flatSheet(title, columns, rows);
  expect(sheet.name).toBe('Bank_Transaction ( ODISHA_PURI_');
  expect(sheet.rows.map(({ cells }) => cells.slice(0, 4))).toEqual([
    ['Txn Date', 'Txn Id', 'Amount', 'Txn Desc.'],
    ['', 'T1', 0, ''],
  ]);
  expect(sheet.rows[1].cells).toHaveLength(12);
});
