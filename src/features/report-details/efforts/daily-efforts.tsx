import { formatDate } from '@/common/dates';
import { formatNumber } from '@/common/numbers';
import { allCapsToTitleCase } from '@/common/text';
import { RecordCard, type CardRow } from '@/shared-views/cards/record-card';
import { FloatingButton } from '@/ui/floating-button';
import { AppImages } from '@/ui/icons/images';
import { SidePanel } from '@/ui/layers/side-panel';
import { PagedList } from '@/ui/paged-list';

import { usePdfExport } from '../use-pdf-export';
import { useEfforts } from './queries';
import { dailyColumns, paperTitle, type EffortFilter, type EffortRow } from './records';

type Props = { user: EffortRow; filter: EffortFilter };

/** What one user has done, day by day. */
export const DailyEfforts = ({
  open,
  onClose,
  ...props
}: Props & { open: boolean; onClose: () => void }) => (
  <SidePanel
    open={open}
    onClose={onClose}
    title={allCapsToTitleCase(props.user.fullName)}
    leadsBack
    scrolls={false}
  >
    <Days {...props} />
  </SidePanel>
);

function Days({ user: { userId, fullName }, filter }: Props) {
  const { filterBy, area } = filter;
  const list = useEfforts({ query: filter, turn: 0 }, userId);
  const name = fullName ?? '';
  const { print, layers } = usePdfExport(list.rows, {
    title: paperTitle(name, area),
    columns: dailyColumns(filterBy),
    fileName: name,
  });
  return (
    <>
      <PagedList
        list={list}
        refreshable={false}
        keyOf={(_, index) => String(index)}
        renderItem={({ item }) => <RecordCard rows={card(item, filterBy === 'su')} />}
        floating={(farDown) => (
          <FloatingButton
            title="Effort detail"
            icon={AppImages.PrintMonitor}
            iconOnly={farDown}
            onPress={() => print?.()}
          />
        )}
      />
      {layers}
    </>
  );
}

const count = (label: string, value?: number | null): CardRow => ({
  label,
  value: formatNumber(value),
  figure: true,
  when: value !== null && value !== undefined,
});

const card = (day: EffortRow, withResets: boolean): CardRow[] => [
  count('Total updated count', day.totalUpdateCount),
  count('Total review count', day.totalReviewCount),
  count('Total approve count', day.approveCount),
  count('Total reject count', day.rejectCount),
  count('Total reset count', withResets ? day.resetCount : null),
  { label: 'State', value: day.state, when: Boolean(day.state) },
  { label: 'District', value: day.district, when: Boolean(day.district) },
  {
    label: 'Working date',
    value: formatDate(day.updateDate),
    title: true,
    when: Boolean(day.updateDate),
  },
];
