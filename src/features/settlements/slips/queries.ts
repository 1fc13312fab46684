import { useQuery } from '@tanstack/react-query';

import { messageOf, rowsOf } from '@/api/answers';
import { getData, getRows, postAPI } from '@/api/client';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import type { UploadFile } from '@/platform/upload-file';
import { createFormData } from '@/shared-views/documents/form-data';

import {
  queryOf,
  type SettlementBankAccount,
  type SettlementCountRow,
  type SlipFilter,
  type UnsettledTransaction,
} from './records';

export const useSlipCounts = (applied: Applied<SlipFilter>) =>
  usePagedList({
    name: 'slipCounts',
    applied,
    load: async (filter, _page, signal) => {
      const data = await getData<{ tableData?: unknown } | null>(URLS.fetchSettlementStats, {
        query: queryOf(filter),
        signal,
      });
      return rowsOf<SettlementCountRow>(data?.tableData ?? data);
    },
    pageSize: Infinity,
  });

/** None are asked for while only their counts are on screen. */
export const useTransactions = (applied: Applied<SlipFilter>) =>
  usePagedList({
    name: 'transactions',
    applied: applied.query.listed ? applied : null,
    load: (filter, _page, signal) =>
      getRows<UnsettledTransaction>(URLS.fetchSettlementRecords, {
        query: queryOf(filter),
        signal,
      }),
    idOf: ({ id }) => id,
    pageSize: Infinity,
  });

/** Waits until the field asks. */
export const useBankAccounts = () =>
  useQuery({
    queryKey: ['settlementBanks'],
    queryFn: ({ signal }) =>
      getRows<SettlementBankAccount>(URLS.fetchBankAccounts, {
        query: { t: 'DAZUVIVEVI' },
        signal,
      }),
    enabled: false,
  });

export type Slip = {
  document: UploadFile;
  /** Left out when nothing was ever typed. */
  comment?: string;
};

export const uploadSlip = async ({ id }: UnsettledTransaction, { document, comment }: Slip) => {
  const body = { bankTransUUID: id, status: 'Slip-found', comment, docs: document };
  return messageOf(await postAPI(URLS.uploadSettlementDoc, { body: createFormData(body) }));
};
