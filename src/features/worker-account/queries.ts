import { useQuery } from '@tanstack/react-query';

import { getData, getRows, postAPI } from '@/api/client';
import { messageOf } from '@/api/answers';
import { URLS } from '@/api/urls';
import { usePagedList } from '@/api/use-paged-list';
import { createFormData } from '@/shared-views/documents/form-data';

import type { Account } from './accounts';
import {
  balanceOf,
  type BankDetailsForm,
  type WithdrawalRequest,
  type WorkerAccountInfo,
} from './records';

/** The digits of a balance roll at least so long. */
const ROLLING_MS = 900;

export function useMoney({ balance }: Account) {
  const { data, isFetching, isError, refetch } = useQuery({
    queryKey: ['workerAccount', balance],
    queryFn: async ({ signal }) => {
      const info = await getData<WorkerAccountInfo>(balance, { signal });
      await new Promise((resolve) => setTimeout(resolve, ROLLING_MS));
      return info;
    },
    meta: { silent: true },
  });
  return {
    info: data,
    /** Nothing unless it was read since the last withdrawal: no money is asked for twice. */
    balance: isFetching || isError ? undefined : balanceOf(data),
    loading: isFetching,
    failed: isError && !isFetching,
    readAgain: () => refetch(),
  };
}

export type Money = ReturnType<typeof useMoney>;

export const useRequests = ({ requests }: Account, pageSize: number) =>
  usePagedList({
    name: 'withdrawals',
    applied: { query: requests, turn: 0 },
    load: (url, pageNo, signal) =>
      getRows<WithdrawalRequest>(url, { query: { pageNo, pageSize }, signal }),
    pageSize,
  });

export type Withdrawal = { amount: number; description: string };

export const askForMoney = async ({ withdraw }: Account, body: Withdrawal) =>
  messageOf(await postAPI(withdraw, { body }));

type Branch = { bankName?: string; branchName?: string };

/** The bank and branch behind an IFSC code; nothing for an unknown one. */
export async function findBranch(code: string, signal: AbortSignal): Promise<Branch | undefined> {
  const query = { ifsc: code.toUpperCase() };
  const [branch] = await getRows<Branch>(URLS.workerBankDetails, { query, signal });
  return branch;
}

export const saveBankDetails = async (form: BankDetailsForm) =>
  messageOf(await postAPI(URLS.workerBankDetails, { body: createFormData(form) }));
