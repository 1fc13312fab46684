import { useState, type ComponentType } from 'react';

import { navigate } from '@/common/navigation';
import { PermissionsMapper } from '@/common/permission-names';
import { allCapsToTitleCase } from '@/common/text';
import { showError } from '@/common/toast';
import { useSession } from '@/session/context';
import { STAGNANT_ACTION } from '@/session/event-bus';
import type { AreaScope } from '@/session/permissions';
import { useAppEvent } from '@/session/use-app-event';
import { AreaLine } from '@/shared-views/areas/area-line';
import { startArea, type Area } from '@/shared-views/areas/records';
import { getStateCode } from '@/shared-views/areas/states';
import { useOwnStartArea } from '@/shared-views/areas/use-start-area';
import { useExport } from '@/shared-views/exports/use-export';
import { useFamilySheet } from '@/shared-views/family/use-family-sheet';
import { RefreshedOn } from '@/shared-views/refreshed-on';
import { HorizontalChipGroup } from '@/ui/chips';
import { HeaderComponent } from '@/ui/headers';
import { AppImages } from '@/ui/icons/images';
import { useFilter } from '@/ui/layers/use-filter';
import { PrimaryView } from '@/ui/screen';
import { StartUpData } from '@/ui/start-up-data';

import { DefaultersTab, type TabProps } from './defaulters-tab';
import { DefaulterFilterPanel } from './filter-panel';
import { fetchAll, useDefaulters, type DefaulterQuery } from './queries';
import { ReachedTab } from './reached-tab';
import { countFilters, noFilter, withoutWishlist } from './records';
import { RestoredTab } from './restored-tab';

const page = ['KX 3.0', 'Defaulter List'] as const;

const RESTORED = 'Restored';

const bodies: Record<string, ComponentType<TabProps>> = {
  Reached: ReachedTab,
  [RESTORED]: RestoredTab,
};

/** The defaulters of an area, in tabs: those to be reached, those reached, and those won back. */
export function Defaulter_scrn() {
  const session = useSession();
  const tabs = session.loadMenuTabs('Defaulter List', 1, 'KX 3.0');
  const [chosen, setChosen] = useState(tabs[0]);
  const tab = tabs.includes(chosen) ? chosen : tabs[0];
  const isRestored = tab === RESTORED;

  const grant = session.loadGlobalStateAndDistrict(tab, 2, page);
  const start = useTabStart(grant);
  const filter = useFilter(noFilter, countFilters);
  const { draft, applied } = filter;
  const area = applied.query.area ?? start;
  const { state, district } = area ?? {};
  const rightsIn = (at: Area) =>
    session.getGlobalPermissionFromPage(tab, 2, page, at.state, at.district);
  const rights = rightsIn({ state, district });

  const query = area && { ...applied.query, tab, area };
  const maySee = grant.hasAllStates || grant.states.length > 0;
  const list = useDefaulters(query && maySee ? { query, turn: applied.turn } : null);
  const { change } = list;
  useAppEvent(STAGNANT_ACTION.DELETE_WISHLIST, (id) => change((rows) => withoutWishlist(rows, id)));
  const family = useFamilySheet();

  function openTab(next: string) {
    if (next === tab) return;
    setChosen(next);
    filter.apply({ ...noFilter, from: draft.from, to: draft.to });
  }

  const edited = draft.area ?? start ?? {};
  const isComplete = Boolean(edited.state && edited.district);
  const print = usePrint({ ...draft, tab, area: edited }, rightsIn(edited), () => {
    if (draft !== applied.query) filter.apply();
  });

  function submit() {
    if (isComplete) return filter.apply();
    showError('Please specify state and district');
    return false;
  }

  /** Refetches with the filter's draft, submitted or not. */
  function refresh() {
    if (draft !== applied.query && isComplete) filter.apply();
    else list.refresh();
  }

  const wishlists = {
    label: 'Wishlists',
    path: AppImages.Wishlist,
    onPress: () => navigate('WishlistView', { area: { state, district }, kind: 'defaulter' }),
  };
  const further = isRestored ? [] : [wishlists, ...print.icons];
  const Body = bodies[tab] ?? DefaultersTab;

  return (
    <PrimaryView>
      <HeaderComponent
        title="Defaulter List"
        icons={[...further, filter.icon]}
        chips={
          tabs.length > 0 && (
            <HorizontalChipGroup tabs={tabs} selected={tab} onSelect={openTab}>
              <RefreshedOn setting={PermissionsMapper.DEFAULTER_REFRESHED} />
            </HorizontalChipGroup>
          )
        }
      >
        <AreaLine area={{ state, district }} />
      </HeaderComponent>
      <StartUpData needs={['profile']}>
        <Body
          list={{ ...list, refresh, loading: list.loading || !area }}
          rights={rights}
          onFamily={family.show}
        />
      </StartUpData>
      <DefaulterFilterPanel
        filter={filter}
        area={edited}
        grant={grant}
        areaOnly={isRestored}
        onSubmit={submit}
      />
      {family.sheet}
      {print.layers}
    </PrimaryView>
  );
}

/** The area that a tab starts with; undefined until it is known. */
function useTabStart(grant: AreaScope): Area | undefined {
  const { userInfo } = useSession();
  const somewhere = useOwnStartArea(grant);
  // A nation-wide user without a home state starts with the whole country.
  return userInfo && grant.hasAllStates ? startArea(grant, userInfo) : somewhere;
}

const printed = {
  mem_key: 'SL No',
  fn: 'Dikshyarthi Name',
  gn: 'Guardian Name',
  rn: 'Ritwik Name',
  pmp: 'Pincode',
  apm1: 'Address',
  apm2: 'Landmark',
};

/**
 * Prints the defaulters of a PIN code that match the filter's draft. `showThem` applies the draft
 * to the list too, so that no filter narrows the paper unseen.
 */
function usePrint(query: DefaulterQuery, rights: string[], showThem: () => void) {
  const { startExport, layers } = useExport(
    rights.includes(PermissionsMapper.CAN_PRINT_DATUM) ? ['pdf'] : [],
  );

  function print() {
    const { state, district, pin } = query.area;
    if (!state || !district || !pin) {
      return showError('Please select state, district and pincode to print');
    }
    const place = [pin, allCapsToTitleCase(district), getStateCode(state)].join();
    startExport?.(async (signal) => {
      const rows = await fetchAll(query, signal);
      // Not before the request: without a connection the rows on screen would be lost.
      showThem();
      return {
        title: `${query.tab} (${place})`,
        fileName: `${query.tab}_${pin}`,
        columns: printed,
        rows,
      };
    });
  }

  const icon = { label: 'Print', path: AppImages.PrintMonitor, onPress: print };
  return { icons: startExport ? [icon] : [], layers };
}
