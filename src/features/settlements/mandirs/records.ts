import type { Area } from '@/shared-views/areas/records';

import { financialYearOf } from '../financial-year';

/** How many mandirs of an area have money to settle. */
export type MandirCountRow = {
  state_name?: string;
  district_name?: string;
  total_mandirs?: number | string;
};

/** A mandir with the money advanced to it, and the part for which it has submitted bills. */
export type MandirRow = {
  scoa_code?: string;
  scoa_name?: string;
  state_name?: string;
  district_name?: string;
  last_advance_date?: string | null;
  last_bill_receive_date?: string | null;
  /** Amounts come as texts. */
  total_advance_given?: string;
  total_bill_payment?: string;
  remaining_amount?: string;
};

export type MandirWorker = {
  worker_name?: string;
  alt_contact_no?: string | number | null;
  worker_fc?: string;
};

export type MandirAdvance = {
  advance_amount?: number | string;
  advance_date?: string | null;
  description?: string | null;
};

export type MandirBill = {
  bill_amount?: number | string;
  bill_receive_date?: string | null;
  bill_submitted_by?: string | null;
  comments?: string | null;
};

export type MandirFilter = Pick<Area, 'state' | 'district'> & {
  /** The calendar year in which the financial year begins. */
  year?: number;
};

/** A mandir without a code is identified by its name and place. */
export const idOfMandir = ({ scoa_code, scoa_name, district_name, state_name }: MandirRow) =>
  scoa_code || [scoa_name, district_name, state_name].join('-');

const YEARS = 7;

/** The present financial year and those before it, the newest first. */
export function financialYearOptions(today = new Date()) {
  const newest = financialYearOf(today);
  return Array.from({ length: YEARS }, (_, index) => newest - index).map((value) => ({
    title: `${value}-${value + 1}`,
    value,
  }));
}
