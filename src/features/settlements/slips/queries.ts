import { useQuery } from '@tanstack/react-query';

import { messageOf, rowsOf } from '@/api/answers';
import { getData, getRows, postAPI } from '@/api/client';
import { idempotentWrite, NOT_ARRIVED } from '@/api/idempotent-write';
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
  type TraceDetails,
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

const fetchTransactions = (filter: SlipFilter, signal: AbortSignal) =>
  getRows<UnsettledTransaction>(URLS.fetchSettlementRecords, { query: queryOf(filter), signal });

/** Disabled while only the counts are on screen. */
export const useTransactions = (applied: Applied<SlipFilter>) =>
  usePagedList({
    name: 'transactions',
    applied: applied.query.listed ? applied : null,
    load: (filter, _page, signal) => fetchTransactions(filter, signal),
    idOf: ({ id }) => id,
    pageSize: Infinity,
  });

/** Loaded lazily, when the field opens. */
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

type Upload = {
  transaction: UnsettledTransaction;
  slip: Slip;
  /** The filter of the list that shows the transaction. */
  filter: SlipFilter;
};

/** Uploads a transaction's only slip. Returns the stored one, which may be a colleague's. */
export const uploadSlip = idempotentWrite({
  keyOf: ({ transaction }) => `slip of ${transaction.id}`,
  send: async ({ transaction, slip: { document, comment } }: Upload) => {
    const body = { bankTransUUID: transaction.id, status: 'Slip-found', comment, docs: document };
    const answer = await postAPI(URLS.uploadSettlementDoc, { body: createFormData(body) });
    return { message: messageOf(answer), details: { comment } as TraceDetails };
  },
  look: async ({ transaction, filter }, _sent, signal) => {
    const rows = await fetchTransactions(filter, signal);
    const now = rows.find(({ id }) => id === transaction.id);
    if (!now || now.traceDetails === null) return NOT_ARRIVED;
    return { message: 'This payment has its slip', details: now.traceDetails ?? {} };
  },
  typed: ({ slip }) => slip,
});
