import type { Applied } from '@/api/use-applied';
import { formatDate } from '@/common/dates';
import { formatNumber } from '@/common/numbers';
import { RecordCard } from '@/shared-views/cards/record-card';
import { PagedList } from '@/ui/paged-list';

import { useMandirs } from './queries';
import { idOfMandir, type MandirFilter, type MandirRow } from './records';
import { useMandirDetails, type Detail } from './use-mandir-details';

/** A district's mandirs that have money to settle. */
export function MandirList({ applied }: { applied: Applied<MandirFilter> }) {
  const list = useMandirs(applied);
  const details = useMandirDetails(applied.query.year);
  return (
    <>
      <PagedList
        list={list}
        rowHeight={330}
        keyOf={idOfMandir}
        renderItem={({ item }) => (
          <MandirCard
            mandir={item}
            onShow={details.show}
            busy={details.isLoading('workers', item)}
          />
        )}
      />
      {details.sheet}
    </>
  );
}

type CardProps = {
  mandir: MandirRow;
  onShow: (detail: Detail, mandir: MandirRow) => void;
  /** The request for its workers is in flight. */
  busy: boolean;
};

function MandirCard({ mandir, onShow, busy }: CardProps) {
  const { total_advance_given, total_bill_payment, remaining_amount } = mandir;
  return (
    <RecordCard
      empty="--"
      rows={[
        { label: 'Mandir name', value: mandir.scoa_name, title: true },
        { label: 'Mandir code', value: mandir.scoa_code },
        { label: 'Last advance date', value: formatDate(mandir.last_advance_date) },
        { label: 'Last bill received date', value: formatDate(mandir.last_bill_receive_date) },
        {
          label: 'Advance taken',
          value: formatNumber(total_advance_given),
          onPress: () => onShow('advances', mandir),
          quiet: total_advance_given === '0',
        },
        {
          label: 'Bill payment',
          value: formatNumber(total_bill_payment),
          onPress: () => onShow('bills', mandir),
          quiet: total_bill_payment === '0',
        },
        { label: 'Bill unsettled', value: formatNumber(remaining_amount) },
      ]}
      actions={[{ title: 'Contact', onPress: () => onShow('workers', mandir), busy }]}
    />
  );
}
