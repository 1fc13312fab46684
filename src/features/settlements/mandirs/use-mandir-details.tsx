import { useState } from 'react';

import { useLookup } from '@/api/use-lookup';
import { formatDate } from '@/common/dates';
import { dialCall } from '@/common/device';
import { withoutPlus91 } from '@/common/numbers';
import { Section, type CardRow } from '@/shared-views/cards/record-card';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';
import { useModalState } from '@/ui/layers/use-modal-state';
import { PrimaryText } from '@/ui/text';

import { fetchAdvances, fetchBills, fetchWorkers } from './queries';
import type { MandirAdvance, MandirBill, MandirRow, MandirWorker } from './records';

const workerRows = ({ worker_name, alt_contact_no, worker_fc }: MandirWorker): CardRow[] => [
  { label: 'Worker name', value: worker_name },
  {
    label: 'Phone number',
    value: withoutPlus91(alt_contact_no),
    empty: '---',
    onPress: () => void dialCall(alt_contact_no),
  },
  { label: 'Worker code', value: worker_fc },
];

const advanceRows = ({ advance_amount, advance_date, description }: MandirAdvance): CardRow[] => [
  { label: 'Advance Amount', value: advance_amount },
  { label: 'Advance Date', value: formatDate(advance_date), empty: '---' },
  { label: 'Description', value: description },
];

const billRows = (bill: MandirBill): CardRow[] => [
  { label: 'Bill amount', value: bill.bill_amount, empty: '---' },
  { label: 'Bill date', value: formatDate(bill.bill_receive_date), empty: '---' },
  { label: 'Submitted by', value: bill.bill_submitted_by, empty: '---' },
  { label: 'Comments', value: bill.comments },
];

type Asked = { detail: Detail; mandir: MandirRow; year?: number };

const details = {
  workers: {
    title: 'Worker lists',
    none: 'No worker found',
    load: async (asked: Asked, signal: AbortSignal) =>
      (await fetchWorkers(asked, signal)).map(workerRows),
  },
  advances: {
    title: 'All advance bills',
    none: 'No advance found',
    load: async (asked: Asked, signal: AbortSignal) =>
      (await fetchAdvances(asked, signal)).map(advanceRows),
  },
  bills: {
    title: 'All submitted bills',
    none: 'No bill found',
    load: async (asked: Asked, signal: AbortSignal) =>
      (await fetchBills(asked, signal)).map(billRows),
  },
};

export type Detail = keyof typeof details;

/** The details behind a mandir's card. After several taps, only the newest one opens the sheet. */
export function useMandirDetails(year?: number) {
  const [asked, setAsked] = useState<Asked>();
  const opened = useModalState<Asked & { records: CardRow[][] }>();
  const lookup = useLookup(
    (of: Asked, signal) => details[of.detail].load(of, signal),
    (records, of) => opened.show({ ...of, records }),
  );

  function show(detail: Detail, mandir: MandirRow) {
    const next = { detail, mandir, year };
    setAsked(next);
    lookup.run(next);
  }

  const isLoading = (detail: Detail, mandir: MandirRow) =>
    lookup.busy && asked?.detail === detail && asked.mandir === mandir;

  const { subject: shown } = opened;
  const sheet = shown && (
    <Sheet
      open={opened.open}
      onClose={opened.close}
      title={details[shown.detail].title}
      height="75%"
      header={<PrimaryText>{shown.mandir.scoa_name}</PrimaryText>}
    >
      <SheetScroll>
        {shown.records.map((rows, index) => (
          <Section key={index} stacked empty="--" rows={rows} />
        ))}
        {!shown.records.length && (
          <PrimaryText style={{ textAlign: 'center' }}>{details[shown.detail].none}</PrimaryText>
        )}
      </SheetScroll>
    </Sheet>
  );
  return { show, isLoading, sheet };
}
