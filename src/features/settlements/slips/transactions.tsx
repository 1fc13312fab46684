import { RecordCard } from '@/shared-views/cards/record-card';
import { useModalState } from '@/ui/layers/use-modal-state';
import { PagedList } from '@/ui/paged-list';

import type { useTransactions } from './queries';
import type { TraceDetails, UnsettledTransaction } from './records';
import { TraceDialog } from './trace-dialog';
import type { useSlipUpload } from './use-slip-upload';

type Props = {
  list: ReturnType<typeof useTransactions>;
  upload: ReturnType<typeof useSlipUpload>;
};

/** The payments of an area, each with its slip or a way to upload one. */
export function Transactions({ list, upload }: Props) {
  const trace = useModalState<TraceDetails>();
  return (
    <>
      <PagedList
        list={list}
        rowHeight={400}
        keyOf={({ id, txnId }, index) => String(id ?? txnId ?? index)}
        empty="No records match filters"
        renderItem={({ item }) => (
          <UnsettledTransactionCard
            transaction={item}
            onUpload={upload.open}
            busy={upload.isBusy(item.id)}
            onTrace={trace.show}
          />
        )}
      />
      <TraceDialog details={trace.subject} open={trace.open} onClose={trace.close} />
    </>
  );
}

type CardProps = {
  transaction: UnsettledTransaction;
  onUpload: (transaction: UnsettledTransaction) => void;
  /** The upload of its slip is in flight. */
  busy: boolean;
  onTrace: (details: TraceDetails) => void;
};

function UnsettledTransactionCard({ transaction, onUpload, busy, onTrace }: CardProps) {
  const { txnDate, txnId, txnAmount, txnDesc, txnBranch, traceDetails } = transaction;
  const isOpen = traceDetails === null;
  return (
    <RecordCard
      empty="---"
      rows={[
        { label: 'Txn. Date', value: txnDate },
        { label: 'Txn ID', value: txnId },
        { label: 'Ammount', value: txnAmount, figure: true },
        { label: 'Txn. Details', value: txnDesc },
        { label: "Bank's name", value: txnBranch?.bank_name },
        { label: 'IFSC Code', value: txnBranch?.ifsc },
        { label: 'Branch', value: txnBranch?.branch_name },
        { label: 'City', value: txnBranch?.city },
        { label: 'Pincode', value: txnBranch?.pincode },
      ]}
      actions={[
        { title: 'Upload', onPress: () => onUpload(transaction), busy, when: isOpen },
        {
          title: 'Uploaded',
          icon: { name: 'check', type: 'Feather' },
          disabled: true,
          onPress: () => {},
          when: !isOpen,
        },
        { title: 'View Details', onPress: () => onTrace(traceDetails ?? {}), when: !isOpen },
      ]}
    />
  );
}
