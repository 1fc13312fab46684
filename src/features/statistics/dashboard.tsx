import { useState, type ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';

import { formatDate } from '@/common/dates';
import { latinDigits } from '@/common/input';
import { allCapsToTitleCase } from '@/common/text';
import { useThemeColors } from '@/common/theme';
import { configValue } from '@/session/config-values';
import { useSession } from '@/session/context';
import { Trail } from '@/shared-views/areas/trail';
import { trailTo } from '@/shared-views/areas/trail-to';
import { formatsFor, useExport } from '@/shared-views/exports/use-export';
import { HorizontalChipGroup } from '@/ui/chips';
import { EmptyText } from '@/ui/empty-text';
import { FloatingButton } from '@/ui/floating-button';
import { SearchField } from '@/ui/forms/search-field';
import { SegmentedTextToggle } from '@/ui/forms/segmented-toggle';
import { HeaderComponent, type HeaderIcon } from '@/ui/headers';
import { AppImages } from '@/ui/icons/images';
import { FilterPanel } from '@/ui/layers/filter-panel';
import { PagedList } from '@/ui/paged-list';
import { PrimaryView } from '@/ui/screen';
import { PrimaryText } from '@/ui/text';

import { MyStats } from './my-stats';
import { paperOf } from './paper';
import type { Page } from './records';
import { ReportFilter } from './report-filter';
import { ALL_REPORTS, leaderboard } from './reports';
import { RitwikReport } from './ritwik-report/ritwik-report';
import { useReport } from './use-report';
import { OblationRepoScreen } from './workers-oblations';

/** Tabs that load their own figures, which belong to no area. */
const ownPages: Record<string, ComponentType | undefined> = {
  'My Stats': MyStats,
  'Oblate Statistics': OblationRepoScreen,
  'Ritwik Report': RitwikReport,
};

const views = ['User Wise', 'Pincode Wise'] as const;

/** The app's start screen: one report at a time, from the whole country down to one PIN code. */
export function Dashboard() {
  const { loadMenuTabs } = useSession();
  const tabs = loadMenuTabs('Statistics', 0);
  const statistics = useReport(tabs);
  const { tab, report, at, list, filter } = statistics;
  const search = useResultSearch(statistics);
  const [opened, setOpened] = useState<object | null>(null);
  const { startExport, layers } = useExport(formatsFor(statistics.rightsIn(at)));

  const shown = search.find(list.rows);
  const page: Page = {
    ...statistics.page,
    goDown(...to) {
      // The search has found this area. Its text must not filter the rows inside.
      search.clear();
      statistics.page.goDown(...to);
    },
    open: setOpened,
  };
  const icons: HeaderIcon[] = [
    ...search.icon,
    ...(startExport && report !== leaderboard
      ? [
          {
            label: 'Export',
            path: AppImages.PrintMonitor,
            onPress: () =>
              startExport(() => paperOf(tab, report?.paper, page, list.answered ? shown : null)),
          },
        ]
      : []),
    { label: 'Filter', path: AppImages.Filter, onPress: filter.show },
  ];
  const hasViews = report?.hasViews && at.district && !at.pin;
  const OwnPage = ownPages[tab];

  return (
    <PrimaryView>
      <HeaderComponent
        title="Statistics"
        icons={report?.filter ? icons : []}
        chips={
          tabs.length > 1 && (
            <HorizontalChipGroup
              tabs={tabs}
              selected={tab}
              onSelect={(next) => {
                search.leave();
                statistics.chooseTab(next);
              }}
            />
          )
        }
      >
        {hasViews && (
          <SegmentedTextToggle
            labels={views}
            value={views[statistics.byUser ? 0 : 1]}
            onToggle={(view) => statistics.switchView(view === views[0])}
          />
        )}
        {search.box}
      </HeaderComponent>
      {OwnPage && <OwnPage />}
      {!OwnPage && !report && <EmptyText />}
      {report && (
        <PagedList
          key={tab}
          list={list}
          shown={shown}
          refreshable={false}
          rowHeight={cardHeight(report.lines)}
          keyOf={(_, index) => String(index)}
          renderItem={({ item }) => report.card(item, page)}
          header={
            <Place
              {...statistics}
              goBack={(to) => {
                search.close();
                statistics.goBack(to);
              }}
            />
          }
          floating={
            tab === ALL_REPORTS
              ? (farDown) => (
                  <FloatingButton
                    iconOnly={farDown}
                    title={statistics.showsLeaders ? 'Back to Stats' : 'Leaderboard'}
                    icon={statistics.showsLeaders ? AppImages.Datum : AppImages.UserEffort}
                    onPress={statistics.toggleLeaderboard}
                  />
                )
              : undefined
          }
        />
      )}
      {report?.filter && (
        <FilterPanel {...filter.panel} title={allCapsToTitleCase(tab)} submitTitle="Apply Filters">
          <ReportFilter report={report} grant={statistics.grant} at={at} filter={filter} />
        </FilterPanel>
      )}
      {report?.Sheet && <report.Sheet row={opened} onClose={() => setOpened(null)} />}
      {layers}
    </PrimaryView>
  );
}

const cardHeight = (lines: number) => 54 + 38 * lines;

type Statistics = ReturnType<typeof useReport>;

/** The area of the figures, and the day when they were refreshed. */
function Place({ report, at, grant, list, goBack }: Statistics) {
  const { secondaryText } = useThemeColors();
  const { refreshDate } = useSession();
  const day = configValue(refreshDate, report?.refreshed ?? 'PHIL_REPORT_REFRESH_DATE');
  const steps = trailTo(at, grant, report?.startsInIndia ? 'name' : 'place');
  return (
    <View style={styles.place}>
      <Trail steps={steps} onPress={goBack} backLeaves />
      <PrimaryText style={[styles.day, { color: secondaryText }]}>
        {/* A blank while loading, to avoid a layout shift. */}
        {list.loading || list.refreshing ? ' ' : `Refreshed on : ${formatDate(day) ?? '--'}`}
      </PrimaryText>
    </View>
  );
}

/** Filters the loaded rows. The text of a hidden search box filters nothing. */
function useResultSearch({ tab, report, at }: Pick<Statistics, 'tab' | 'report' | 'at'>) {
  const [typed, setTyped] = useState({ tab, text: '' });
  const [open, setOpen] = useState(false);
  const text = typed.tab === tab ? typed.text : '';
  const setText = (letters: string) => setTyped({ tab, text: letters });
  const search = report?.search;
  const isThere = search && (!search.inDistrict || (at.district && !at.pin));
  const isOpen = isThere && (open || !search.inDistrict);

  const icon: HeaderIcon[] =
    isThere && search.inDistrict
      ? [{ label: 'Search', path: AppImages.MasterSearch, onPress: () => setOpen(!open) }]
      : [];
  const box = isOpen && (
    <SearchField
      placeholder={search.placeholder}
      maxLength={search.maxLength}
      value={text}
      onChangeText={setText}
    />
  );
  const find = (rows: object[]) =>
    isOpen && text.trim() ? search.find(rows, latinDigits(text)) : rows;
  return {
    icon,
    box,
    find,
    clear: () => isOpen && setText(''),
    close: () => setOpen(false),
    /** Empties a box that is always there. One that the user has opened keeps its text. */
    leave: () => isOpen && !search.inDistrict && setText(''),
  };
}

const styles = StyleSheet.create({
  place: { gap: 8 },
  day: { fontSize: 12 },
});
