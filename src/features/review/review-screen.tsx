import { useState, type ComponentType } from 'react';

import { PermissionsMapper } from '@/common/permission-names';
import { useSession } from '@/session/context';
import type { Area } from '@/shared-views/areas/records';
import { Trail } from '@/shared-views/areas/trail';
import { trailTo } from '@/shared-views/areas/trail-to';
import { useWithOnlyDistrict } from '@/shared-views/areas/use-with-only-district';
import { HorizontalChipGroup } from '@/ui/chips';
import { HeaderComponent } from '@/ui/headers';
import { useFilter } from '@/ui/layers/use-filter';
import { PrimaryView } from '@/ui/screen';

import { AreaCounts } from './area-counts';
import { ReviewFilterPanel } from './filter-panel';
import { MergeFCReviewList } from './merges/family-merges';
import { MemkeyMergeReviewList } from './merges/serial-merges';
import {
  countFilters,
  isReviewTab,
  startFilter,
  type ReviewFilter,
  type ListProps,
  type ReviewTab,
} from './records';
import { UpdatedDataCountScreen } from './updates/updated-records';
import { useSerialSearch } from './use-serial-search';

/** The list that each tab shows for a district. */
const lists: Record<ReviewTab, ComponentType<ListProps>> = {
  'Update Data': UpdatedDataCountScreen,
  'FC Merge data': MergeFCReviewList,
  'SL Merge Review': MemkeyMergeReviewList,
};

const PAGE = 'Review Data';

/** What others have changed or asked to merge, from the country's counts to a district's list. */
export function ReviewDataScreen() {
  const { loadMenuTabs, loadGlobalStateAndDistrict, getGlobalPermissionFromPage, getPermissions } =
    useSession();
  const tabs = loadMenuTabs(PAGE, 0).filter(isReviewTab);
  const [tab, setTab] = useState<ReviewTab>(tabs[0]);
  const startOf = (name: ReviewTab) => startFilter(loadGlobalStateAndDistrict(name, 1, PAGE));
  const grant = loadGlobalStateAndDistrict(tab, 1, PAGE);

  const filter = useFilter<ReviewFilter>(startOf(tab));
  const { query } = filter.applied;
  const { state, district, found } = query;
  const near = useWithOnlyDistrict({ state, district }, grant);
  const rightsIn = (area: Area) =>
    getGlobalPermissionFromPage(tab, 1, PAGE, area.state, area.district);
  // A found record without a state is in no area: the reviewer has the rights of all his areas.
  const rights = found && !state ? getPermissions(tab, 1, PAGE) : rightsIn(near);
  const home = useWithOnlyDistrict(startOf(tab), grant);
  const maySearch = (area: Area) => rightsIn(area).includes(PermissionsMapper.CAN_FW_UPDATE_REVIEW);
  // A search may lead outside the reviewer's area, where he has no rights. He must still be able to
  // search again.
  const searches = tab === 'Update Data' && (found || maySearch(near) || maySearch(home));
  const isAway = !grant.hasAllStates && (state ? !grant.states.includes(state) : found);
  // Outside his area he sees no counts either, so every way up leads to where he started.
  const wayHome = isAway ? startOf(tab) : undefined;
  const search = useSerialSearch({
    onFound: (records) => {
      const [{ permanentState, permanentDistrict } = {}] = records;
      filter.apply({
        state: permanentState ?? undefined,
        district: permanentDistrict ?? undefined,
        found: records,
      });
    },
    onFailed: () => filter.apply(startOf(tab)),
  });

  function go(to: ReviewFilter) {
    search.clear();
    filter.apply(to);
  }

  function openTab(name: string) {
    if (name === tab || !isReviewTab(name)) return;
    setTab(name);
    go(startOf(name));
  }

  const filterIcon = { ...filter.icon, badge: countFilters({ ...query, ...near }) };
  const List = lists[tab];
  return (
    <PrimaryView>
      <HeaderComponent
        title={PAGE}
        icons={searches ? [search.icon, filterIcon] : [filterIcon]}
        chips={<HorizontalChipGroup tabs={tabs} selected={tab} onSelect={openTab} />}
      >
        <Trail
          steps={trailTo({ state, district }, wayHome ? undefined : grant, 'name', true)}
          onPress={({ state, district }) => go(wayHome ?? { state, district })}
          // A found record without a district lies below its state: back leads to the state first.
          backTo={wayHome ?? (found && !district ? { state } : undefined)}
        />
      </HeaderComponent>
      {district || found ? (
        <List key={tab} applied={filter.applied} rights={rights} />
      ) : (
        <AreaCounts
          key={`${tab}|${state}`}
          tab={tab}
          at={state || grant.hasAllStates || grant.hasMultipleStates ? { state } : null}
          turn={filter.applied.turn}
          // A count opens all that it counted: the rest of the filter is dropped.
          onDown={go}
        />
      )}
      <ReviewFilterPanel tab={tab} filter={filter} grant={grant} rightsIn={rightsIn} />
      {search.panel}
    </PrimaryView>
  );
}
