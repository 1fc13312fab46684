import { useState, type ComponentType } from 'react';

import { compactObject } from '@/common/form';
import { goBack, type Routes, type ScreenProps } from '@/common/navigation';
import { useSession } from '@/session/context';
import { HorizontalChipGroup } from '@/ui/chips';
import { HeaderComponent } from '@/ui/headers';
import { AppImages } from '@/ui/icons/images';
import { computeBadgeCount, useFilter } from '@/ui/layers/use-filter';
import { PrimaryView } from '@/ui/screen';
import { StartUpData } from '@/ui/start-up-data';
import { useWayBack } from '@/ui/use-way-back';

import { OblateHistory } from './entries/oblate-history';
import { SPHistory } from './entries/sp-history';
import { useSPFilter } from './entries/use-sp-filter';
import type { HistoryProps } from './history-props';
import { MergedFCs } from './merged-family-codes';
import { UpdatedDataScreen } from './member-updates';
import { startOf, type HistoryFilter } from './records';
import { DistrictReviewScreen } from './reviews';

/** The content of each tab, by the tab's name in the rights. */
const histories: Record<string, ComponentType<HistoryProps>> = {
  'Member Updates': UpdatedDataScreen,
  'Merged FCs': MergedFCs,
  'District Review History': DistrictReviewScreen,
  'Final Review History': DistrictReviewScreen,
  'My Oblates': OblateHistory,
  'SP Entries': SPHistory,
};

/** What the signed-in worker has done and what became of it. */
export function WorkHistory({ route: { params } }: ScreenProps<'WorkHistory'>) {
  const [opened, setOpened] = useState({ params, times: 1 });
  // New params remount the page, so that a link from another screen opens its tab with fresh rows.
  if (opened.params !== params) setOpened({ params, times: opened.times + 1 });
  return <Histories key={opened.times} {...params} />;
}

function Histories({ screen = '', status }: NonNullable<Routes['WorkHistory']>) {
  const { loadMenuTabs, userInfo } = useSession();
  const tabs = loadMenuTabs('Work History', 0);
  // Without a right to any tab, a figure still leads to the corrections that it counts.
  const permitted = tabs.length ? tabs : ['Member Updates'];
  const named = permitted.includes(screen) ? screen : undefined;
  const [tab, setTab] = useState(named ?? permitted[0]);
  const History = histories[tab];

  const onlyRejected = tab === named && tab === 'Member Updates' && status === 'Rejected';
  const start = { ...startOf(tab), ...(onlyRejected && { status: 'REJECTED' }) };
  const ownState = tab === 'Member Updates' ? userInfo?.state_name : undefined;
  const filter = useFilter<HistoryFilter>(start, (inForce) =>
    computeBadgeCount({ ...inForce, state: inForce.state ?? ownState }),
  );
  const panel = {
    ...filter.panel,
    onSubmit: () => filter.apply(compactObject(filter.draft)),
  };
  const spFilter = useSPFilter();
  const icon = tab === 'SP Entries' ? spFilter.icon : filter.icon;
  const close = useWayBack() && {
    label: 'Close',
    path: AppImages.Close,
    onPress: () => goBack(),
  };

  function choose(chosen: string) {
    if (chosen === tab) return;
    filter.apply(startOf(chosen));
    spFilter.leave();
    setTab(chosen);
  }

  return (
    <PrimaryView>
      <HeaderComponent
        title="Work History"
        icons={[tab !== 'My Oblates' && icon, close].filter((shown) => shown !== false)}
        chips={<HorizontalChipGroup tabs={tabs} selected={tab} onSelect={choose} />}
      />
      <StartUpData needs={['profile']}>
        {History && (
          <History
            key={tab}
            tab={tab}
            filter={{ ...filter, panel }}
            spFilter={spFilter}
            status={tab === named ? status : undefined}
          />
        )}
      </StartUpData>
    </PrimaryView>
  );
}
