import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { goBack, type ScreenProps } from '@/common/navigation';
import { useThemeColors } from '@/common/theme';
import { useSession } from '@/session/context';
import { useWithOnlyDistrict } from '@/shared-views/areas/use-with-only-district';
import { EffortLine } from '@/shared-views/efforts/effort-line';
import { CustomHeader } from '@/ui/headers';
import { AppImages } from '@/ui/icons/images';
import { useFilter } from '@/ui/layers/use-filter';
import { useModalState } from '@/ui/layers/use-modal-state';
import { PagedList } from '@/ui/paged-list';
import { Pressable } from '@/ui/pressable';
import { PrimaryView } from '@/ui/screen';

import { Period } from '../period';
import { usePdfExport } from '../use-pdf-export';
import { DailyEfforts } from './daily-efforts';
import { EffortFilterPanel } from './effort-filter';
import { useEfforts } from './queries';
import {
  boardColumns,
  effortQuery,
  levels,
  paperTitle,
  placeName,
  type EffortFilter,
  type EffortRow,
} from './records';

/** The whole of a leaderboard, and what each user on it did day by day. */
export function UsersEffortDetails({ route }: ScreenProps<'EffortDetails'>) {
  const { data, permissions } = route.params;
  const { loadGlobalStateAndDistrict } = useSession();
  const grant = loadGlobalStateAndDistrict('All Reports', 1, 'Statistics');
  const filter = useFilter<EffortFilter>({
    area: { state: data.uiState ?? undefined, district: data.uiDistrict ?? undefined },
    filterBy: data.filterBy,
    fromDate: data.fromDate,
    toDate: data.toDate,
  });
  const list = useEfforts(filter.applied);
  const days = useModalState<EffortRow>();

  /** After a submit the panel stays open until the new rows have loaded. */
  const [awaited, setAwaited] = useState(false);
  if (awaited && (list.answered || !filter.panel.open)) {
    setAwaited(false);
    filter.panel.onClose();
  }

  const { query } = filter.applied;
  const applied = { ...query, area: useWithOnlyDistrict(query.area, grant) };
  const draft = { ...filter.draft, area: useWithOnlyDistrict(filter.draft.area, grant) };
  const { area, filterBy } = applied;
  /** The days that the service counts, which may differ from the chosen ones. */
  const { fromDate, toDate } = effortQuery(applied);
  const { option, title } = levels[filterBy];
  const { print, layers } = usePdfExport(list.rows, {
    title: paperTitle(option, area),
    columns: boardColumns(filterBy),
    fileName: 'User effort',
  });

  return (
    <PrimaryView>
      <CustomHeader
        title={`${title}(IN)`}
        subtitle={subtitleOf(applied)}
        onBack={() => goBack()}
        icons={[
          { label: 'Export', path: AppImages.PrintMonitor, onPress: () => print?.() },
          { ...filter.icon, badge: undefined },
        ]}
      >
        <Period days={{ start: fromDate, end: toDate }} />
      </CustomHeader>
      <PagedList
        list={list}
        refreshable={false}
        rowHeight={66}
        keyOf={(_, index) => String(index)}
        renderItem={({ item }) => <UserLine user={item} onPress={() => days.show(item)} />}
      />
      {days.subject && (
        <DailyEfforts open={days.open} onClose={days.close} user={days.subject} filter={applied} />
      )}
      <EffortFilterPanel
        filter={{ ...filter, draft }}
        grant={grant}
        permissions={permissions}
        busy={awaited && list.loading}
        onSubmit={() => {
          filter.apply(draft, true);
          setAwaited(true);
        }}
      />
      {layers}
    </PrimaryView>
  );
}

/** The longest title is cut off beside the icons, so the subtitle repeats it. */
function subtitleOf({ area, filterBy }: EffortFilter) {
  const repeated = filterBy === 'da' && area.district ? `${levels.da.title} ` : '';
  return area.state && `${repeated}(${placeName(area)})`;
}

type LineProps = { user: EffortRow; onPress: () => void };

function UserLine({ user, onPress }: LineProps) {
  const { borderColor } = useThemeColors();
  return (
    <Pressable role="button" onPress={onPress} style={[styles.user, { borderColor }]}>
      <EffortLine user={user} count={user.totalUpdateCount ?? user.totalReviewCount} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  user: { padding: 12, marginBottom: 12, borderWidth: 1, borderRadius: 8 },
});
