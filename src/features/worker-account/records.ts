import { rowsSince } from '@/api/idempotent-write';
import { isFilled, type Rule } from '@/common/rules';
import type { UploadFile } from '@/platform/upload-file';

/** A worker's bank account as the service shows it. */
export type BankDetails = {
  accHolderName?: string | null;
  /** Only its last digits can be read. */
  masked_account?: string | null;
  ifscCode?: string | null;
  bankName?: string | null;
};

export type WorkerAccountInfo = {
  /** In rupees, maybe as a text with commas. */
  totalBalance?: number | string | null;
  bankDetailsPresent?: boolean;
  /** There when `bankDetailsPresent` says so. */
  bankDetails?: BankDetails | null;
};

export const sumOf = (rupees: number | string) => Number(String(rupees).replaceAll(',', ''));

export function balanceOf(info?: WorkerAccountInfo | null) {
  const rupees = info?.totalBalance ?? '';
  return rupees === '' ? undefined : sumOf(rupees);
}

/** What a worker has asked to be paid. */
export type WithdrawalRequest = {
  statusId: number;
  statusDesc: string;
  description?: string | null;
  appliedOn: string;
  /** In the same form as `totalBalance`. */
  amount: number | string;
};

/**
 * The requests added since `before`. The key leaves out their status and reason, which may change.
 */
export const addedSince = (before: WithdrawalRequest[], now: WithdrawalRequest[]) =>
  rowsSince(before, now, ({ appliedOn, amount }) => `${appliedOn} ${amount}`);

export const REQUEST_STATUS = { inProcess: 84, rejected: 85 };

/** The fields in the order in which they are sent. */
export type BankDetailsForm = {
  bankAccountNumber: string;
  bankIfscCode: string;
  accountHolderName: string;
  bankName: string;
  bankBranchName: string;
  bankDoc: UploadFile | null;
};

export const noBankDetails: BankDetailsForm = {
  bankAccountNumber: '',
  bankIfscCode: '',
  accountHolderName: '',
  bankName: '',
  bankBranchName: '',
  bankDoc: null,
};

export const IFSC_LENGTH = 11;

const REQUIRED = 'This field is required';

const isIfscCode = (code: string) => /^[A-Z]{4}0[A-Z0-9]{6}$/.test(code);
/** The bank's fields are filled from the code, so they are only validated once that is valid. */
const hasCode = ({ bankIfscCode }: BankDetailsForm) => isIfscCode(bankIfscCode);

export const bankRules: Rule<BankDetailsForm>[] = [
  { field: 'accountHolderName', test: isFilled, message: REQUIRED },
  { field: 'bankAccountNumber', test: isFilled, message: REQUIRED },
  {
    field: 'bankAccountNumber',
    test: (number) => /^\d{9,18}$/.test(number),
    message: 'Invalid account number',
  },
  { field: 'bankIfscCode', test: isFilled, message: REQUIRED },
  { field: 'bankIfscCode', test: isIfscCode, message: 'Invalid IFSC code' },
  { field: 'bankName', when: hasCode, test: isFilled, message: REQUIRED },
  { field: 'bankBranchName', when: hasCode, test: isFilled, message: REQUIRED },
  {
    field: 'bankDoc',
    test: (picture) => isFilled(picture?.uri),
    message: 'Bank document is required',
  },
];

/** Whether the service has the account that was typed, as far as its number can be read. */
export function isSaved(
  { masked_account, ifscCode }: BankDetails,
  { bankAccountNumber, bankIfscCode }: BankDetailsForm,
) {
  const readable = /^\d{9,}$/.test(masked_account ?? '') ? 0 : -4;
  return (
    ifscCode === bankIfscCode &&
    masked_account?.slice(readable) === bankAccountNumber.slice(readable)
  );
}

/** The details to show after a save, without a refetch. */
export const savedDetails = (form: BankDetailsForm): BankDetails => ({
  accHolderName: form.accountHolderName,
  masked_account: form.bankAccountNumber,
  ifscCode: form.bankIfscCode,
  bankName: form.bankName,
});
