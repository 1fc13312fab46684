import { formatDateOnly } from '@/common/dates';
import { filterOutNullValues } from '@/common/form';
import { INDIA } from '@/shared-views/address/countries';
import { uiArea, type Area } from '@/shared-views/areas/records';

import { financialYearOf } from '../financial-year';

/** How many payments of one area wait for a slip. */
export type SettlementCountRow = {
  state?: string;
  district?: string;
  pincode?: string | number;
  unsettled?: number;
};

/** Who uploaded a slip, and what he said about it. */
export type TraceDetails = {
  firstName?: string | null;
  middleName?: string | null;
  lastName?: string | null;
  email?: string | null;
  updatedAt?: string | null;
  contactNo?: string | number | null;
  comment?: string | null;
  refDocPath?: string | null;
};

type Branch = {
  bank_name?: string;
  ifsc?: string;
  branch_name?: string;
  address?: string;
  city?: string;
  state?: string;
  district?: string;
  pincode?: string | number;
};

/** Money that came through a bank and awaits its slip. */
export type UnsettledTransaction = {
  id: string | number;
  txnDate?: string;
  txnId?: string;
  txnAmount?: number | string;
  txnDesc?: string;
  txnBranch?: Branch | null;
  /** Null until a slip is uploaded. */
  traceDetails?: TraceDetails | null;
};

/** One of the accounts into which offerings are paid. */
export type SettlementBankAccount = { sbamId: number; bankName: string };

/** The first and the last day of the financial year in which a date lies. */
export function getFinancialYearDates(date = new Date()) {
  const year = financialYearOf(date);
  return {
    startDate: formatDateOnly(new Date(year, 3, 1)),
    endDate: formatDateOnly(new Date(year + 1, 2, 31)),
  };
}

export type SlipFilter = {
  area: Area;
  /** The last day. Undefined: the financial year's end. Null: the user has cleared the field. */
  end?: string | null;
  bank?: SettlementBankAccount;
  /** What led here: an area's name or a step of the trail, an area's count, or the filter. */
  by: 'name' | 'count' | 'filter';
  /** Shows the transactions themselves, not their number in each area one level below. */
  listed?: boolean;
};

/**
 * The query parameters. The service reads the bank's name from `bankName` after a press on a count,
 * and otherwise from the misspelled `bannkId`.
 */
export function queryOf({ area, end, bank, by }: SlipFilter) {
  const { startDate, endDate } = getFinancialYearDates();
  const dated = { reportType: 'unsettledRegionWise', startDate, endDate: end || endDate };
  if (by === 'name' && !bank) return { ...dated, ...uiArea(area) };
  const place = area.state ? uiArea(area) : {};
  const filtered = filterOutNullValues({ ...dated, ...place, bankId: bank?.sbamId });
  return by === 'count'
    ? { ...filtered, country: INDIA.country, bankName: bank?.bankName }
    : { ...filtered, bannkId: bank?.bankName };
}

const printed = {
  txnDate: 'Txn Date',
  txnId: 'Txn Id',
  txnAmount: 'Amount',
  txnDesc: 'Txn Desc.',
  bank_name: 'Bank Name',
  ifsc: 'IFSC',
  branch_name: 'Branch Name',
  address: 'Branch Address',
  city: 'Branch City',
  state: 'Branch State',
  district: 'Branch District',
  pincode: 'Branch Pincode',
};

type PrintedRow = { [Field in keyof typeof printed]: string | number };

function printedRow({ txnBranch, ...transaction }: UnsettledTransaction) {
  const values: Partial<PrintedRow> = { ...transaction, ...txnBranch };
  const fields = Object.keys(printed) as (keyof PrintedRow)[];
  return Object.fromEntries(fields.map((field) => [field, values[field] ?? ''])) as PrintedRow;
}

/** The transactions of an area as a workbook, with all columns, even those that no row fills. */
export const workbookOf = (
  { state, district, pin = '' }: Area,
  transactions: readonly UnsettledTransaction[],
) => ({
  title: `Bank_Transaction ( ${state}_${district}_${pin} )`,
  fileName: `Bank_Transaction_${Date.now()}`,
  undated: true,
  columns: printed,
  rows: transactions.map(printedRow),
});
