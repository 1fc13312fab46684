import { navigate } from '@/common/navigation';
import { PermissionsMapper } from '@/common/permission-names';
import { useKeepMounted } from '@/common/use-keep-mounted';
import { useSession } from '@/session/context';
import { startArea, type Area } from '@/shared-views/areas/records';
import { Trail } from '@/shared-views/areas/trail';
import { trailTo } from '@/shared-views/areas/trail-to';
import { useWithOnlyDistrict } from '@/shared-views/areas/use-with-only-district';
import { RefreshedOn } from '@/shared-views/refreshed-on';
import { HeaderComponent } from '@/ui/headers';
import { AppImages } from '@/ui/icons/images';
import { useFilter } from '@/ui/layers/use-filter';
import { PrimaryView } from '@/ui/screen';

import { AreaCounts } from '../area-counts';
import { MonitorFilterPanel } from './filter-panel';
import { StagnantMembers } from './member-list';
import { countFilters, filterForArea, type MonitorFilter } from './records';
import { useLiveMembers } from './use-live-members';
import { useTicks } from './use-ticks';

const figures = {
  total_stagnant_data: 'Stagnant',
  total_active_count: 'Active',
  total_inactive_count: 'Inactive',
};

/** The counts down to a PIN code, and there the members whose records wait for a worker. */
export function PrintAndMonitorIndex() {
  const { loadGlobalStateAndDistrict } = useSession();
  const grant = loadGlobalStateAndDistrict('Print & Monitor', 1, 'Datum');
  const filter = useFilter<MonitorFilter>(filterForArea({ state: startArea(grant).state }));
  // Destructured, so that typing into the filter doesn't re-render the screen below it.
  const { applied, apply, icon } = filter;
  const { state, district, pin } = applied.query;
  const at: Area = { state, district, pin };
  const near = useWithOnlyDistrict(at, grant);
  const opener = { ...icon, badge: countFilters({ ...applied.query, ...near }) };
  const members = useLiveMembers(applied);
  const ticks = useTicks(members, applied.turn);
  useKeepMounted(ticks.any, !ticks.printed);
  const go = (area: Area) => apply(filterForArea(area, applied.query));

  const wishlists = {
    label: 'Wishlists',
    path: AppImages.Wishlist,
    onPress: () => navigate('WishlistView', { area: near, kind: 'not_updated' }),
  };

  return (
    <PrimaryView>
      <HeaderComponent
        title="Print and Monitor"
        icons={near.district ? [wishlists, opener] : [opener]}
      >
        {pin && <RefreshedOn setting={PermissionsMapper.MASTER_SEARCH_REFRESHED} />}
        {/* While members are ticked, back leaves the page: a step up would lose the ticks. */}
        <Trail steps={trailTo(at, grant)} onPress={go} backLeaves={ticks.any && !ticks.printed} />
      </HeaderComponent>
      {pin ? (
        // Remounts for each search, so that the list begins at its top.
        <StagnantMembers key={applied.turn} area={at} list={members} ticks={ticks} />
      ) : (
        <AreaCounts
          key={`${state}|${district}`}
          at={at}
          grant={grant}
          figures={figures}
          onDown={go}
          searchable
        />
      )}
      <MonitorFilterPanel filter={filter} grant={grant} />
    </PrimaryView>
  );
}
