import { useQuery } from '@tanstack/react-query';

import { messageOf } from '@/api/answers';
import type { ApiError } from '@/api/api-error';
import { getData, getRows, postAPI } from '@/api/client';
import { idempotentWrite, NOT_ARRIVED } from '@/api/idempotent-write';
import { URLS } from '@/api/urls';
import { usePagedList } from '@/api/use-paged-list';
import { abortWithNotice, readIfAllowed } from '@/api/write-checks';
import { deepEqual } from '@/common/form';
import { createFormData } from '@/shared-views/documents/form-data';

import type { Account } from './accounts';
import {
  addedSince,
  balanceOf,
  isSaved,
  savedDetails,
  sumOf,
  type BankDetailsForm,
  type WithdrawalRequest,
  type WorkerAccountInfo,
} from './records';

/** The minimum time of the loading animation. */
const ROLLING_MS = 900;

const fetchInfo = ({ balance }: Account, signal: AbortSignal) =>
  getData<WorkerAccountInfo>(balance, { signal });

export function useAccountBalance(account: Account) {
  const { data, isFetching, isError, refetch } = useQuery({
    queryKey: ['workerAccount', account.balance],
    queryFn: async ({ signal }) => {
      const info = await fetchInfo(account, signal);
      await new Promise((resolve) => setTimeout(resolve, ROLLING_MS));
      return info;
    },
    meta: { silent: true },
  });
  return {
    info: data,
    /**
     * Undefined during a refetch and after a failed one: a stale balance would let the worker
     * withdraw the same money twice.
     */
    balance: isFetching || isError ? undefined : balanceOf(data),
    loading: isFetching,
    failed: isError && !isFetching,
    readAgain: () => refetch(),
  };
}

export type AccountBalance = ReturnType<typeof useAccountBalance>;

export const useRequests = ({ requests }: Account, pageSize: number) =>
  usePagedList({
    name: 'withdrawals',
    applied: { query: requests, turn: 0 },
    load: (url, pageNo, signal) =>
      getRows<WithdrawalRequest>(url, { query: { pageNo, pageSize }, signal }),
    pageSize,
    meta: { toastMs: 2300 },
  });

export type Withdrawal = {
  amount: number;
  description: string;
  /** When the draft was begun. This tells two withdrawals of the same sum apart. */
  begun: number;
};

type Asking = {
  withdrawal: Withdrawal;
  account: Account;
  /** The requests that stood before this one; undefined if the service refuses to list them. */
  before: WithdrawalRequest[] | undefined;
  /** A slow service may still store the request after it was looked for in vain. */
  timedOut?: boolean;
};

const askOnce = idempotentWrite({
  keyOf: ({ account }) => `withdrawal from ${account.title}`,
  send: async (asking: Asking) => {
    const { withdrawal, account } = asking;
    const body = { amount: withdrawal.amount, description: withdrawal.description };
    try {
      return messageOf(await postAPI(account.withdraw, { body }));
    } catch (failure) {
      asking.timedOut = (failure as Partial<ApiError>).isTimeout;
      throw failure;
    }
  },
  look: async ({ account, withdrawal }, sent, signal) => {
    const [{ before }] = sent;
    if (!before) return undefined;
    const [arrived] = addedSince(before, await fetchRequests(account, signal));
    if (!arrived) return sent.some(({ timedOut }) => timedOut) ? undefined : NOT_ARRIVED;
    const isThis = deepEqual(
      { ...sent.at(-1)!.withdrawal, amount: sumOf(arrived.amount) },
      withdrawal,
    );
    if (isThis) return `Your request for ₹${arrived.amount} has arrived`;
    return abortWithNotice(
      'Not sent yet',
      `Your earlier request for ₹${arrived.amount} has arrived. To ask for this one as well, send it once more.`,
    );
  },
});

const fetchRequests = ({ requests }: Account, signal: AbortSignal) =>
  getRows<WithdrawalRequest>(requests, { query: { pageNo: 1, pageSize: 100 }, signal });

/**
 * Requests a withdrawal. Withdrawals have no id, so `before` tells which of them are new.
 */
export async function requestWithdrawal(account: Account, withdrawal: Withdrawal) {
  const before = await readIfAllowed((signal) => fetchRequests(account, signal));
  return askOnce({ withdrawal, account, before });
}

type Branch = { bankName?: string; branchName?: string };

/** The bank and branch behind an IFSC code; nothing for an unknown one. */
export async function findBranch(code: string, signal: AbortSignal): Promise<Branch | undefined> {
  const query = { ifsc: code.toUpperCase() };
  const [branch] = await getRows<Branch>(URLS.workerBankDetails, { query, signal });
  return branch;
}

/** Saves a worker's bank account. It can be saved only once, and never be edited. */
export const saveBankDetails = idempotentWrite({
  keyOf: () => 'bank account',
  send: async ({ form }: { account: Account; form: BankDetailsForm }) => {
    messageOf(await postAPI(URLS.workerBankDetails, { body: createFormData(form) }));
    return savedDetails(form);
  },
  // The worker may have saved it on another phone.
  looksFirst: true,
  look: async ({ account }, sent, signal) => {
    const { bankDetailsPresent, bankDetails } = await fetchInfo(account, signal);
    if (!bankDetailsPresent) return NOT_ARRIVED;
    const details = bankDetails ?? {};
    const last = sent.at(-1)?.form;
    // With the whole number, for the sheet to compare: a corrected one may end in the same digits.
    return last && isSaved(details, last) ? savedDetails(last) : details;
  },
  typed: ({ form }) => form,
});
