import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import { navigate } from '@/common/navigation';
import { allCapsToTitleCase } from '@/common/text';
import { useSession } from '@/session/context';
import type { Area } from '@/shared-views/areas/records';
import { getStateCode } from '@/shared-views/areas/states';
import { useExport } from '@/shared-views/exports/use-export';
import { useLocationGate } from '@/shared-views/reach/use-location-gate';
import { stagnantWishlists } from '@/shared-views/wishlists/stagnant';
import { useWishlistSheet } from '@/shared-views/wishlists/use-wishlist-sheet';
import { FloatingButton } from '@/ui/floating-button';
import { CheckBox } from '@/ui/forms/check-box';
import { AppImages } from '@/ui/icons/images';
import { PagedList } from '@/ui/paged-list';

import { StagnantItem, VisitedItem } from './member-cards';
import { addToFavourites } from './queries';
import { isVisitedRow, type StagnantRow } from './records';
import type { useLiveMembers } from './use-live-members';
import type { useTicks } from './use-ticks';
import { useWishlistStatus } from './use-wishlist-status';

const printed = {
  SL_NO: 'SL No',
  dikshyarthi_name: 'Name',
  ritwiki_name: 'Ritwik Name',
  guardian_name: 'Gurdian Name',
  initiation_date: 'Initiation date',
  permanent_address: 'Address',
};

type Props = {
  area: Area;
  list: ReturnType<typeof useLiveMembers>;
  ticks: ReturnType<typeof useTicks>;
};

/** The members of a PIN code, to be ticked and printed, taken into wishlists, or visited. */
export function StagnantMembers({ area, list, ticks }: Props) {
  const { rows, loadAll, markFavourite, markListed } = list;
  const wishlists = useWishlistSheet<StagnantRow>({
    sourceOf: ({ SL_NO, state_name, district_name, pin }) =>
      stagnantWishlists({ state: state_name, district: district_name, pin }, String(SL_NO)),
    idOf: ({ SL_NO }) => SL_NO,
    nameOf: ({ dikshyarthi_name }) => dikshyarthi_name,
    onAdded: markListed,
    onFailure: list.catchUp,
  });
  const status = useWishlistStatus();
  function finishFavour(_answer: string, member: StagnantRow) {
    showSuccess('Successfully added to favourites');
    markFavourite(member);
  }
  const favour = useAction(addToFavourites, {
    keyOf: ({ SL_NO }) => SL_NO,
    onSuccess: finishFavour,
    onSuccessAfterUnmount: finishFavour,
  });
  const visits = useVisits(area);
  const print = useExport(['pdf']);

  const actions = {
    tick: ticks.turn,
    favour: favour.run,
    addToWishlist: (member: StagnantRow) =>
      member.wishlistId ? status.show(member) : wishlists.open(member),
    visit: visits.open,
  };

  function busyWith({ SL_NO }: StagnantRow) {
    if (favour.isBusy(SL_NO)) return 'favour';
    return status.loadingSerial === SL_NO ? 'wishlist' : undefined;
  }

  function printTicked() {
    const { pin, district, state } = area;
    const title = [pin, allCapsToTitleCase(district), getStateCode(state)].filter(Boolean).join();
    print.startExport?.(async (signal) => {
      const all = ticks.reachFurther ? await loadAll(signal) : rows;
      const ticked = all.filter(ticks.has);
      if (!ticked.length) {
        ticks.turnAll(false);
        throw new Error('Colleagues have taken the ticked members meanwhile');
      }
      return { title, fileName: 'Stagnant', columns: printed, rows: ticked };
    }, ticks.notePrinted);
  }

  return (
    <>
      <PagedList
        list={list}
        rowHeight={400}
        keepsPlace={list.isLive ? 'live' : 'renewed'}
        keyOf={({ SL_NO }) => String(SL_NO)}
        header={
          rows.length > 0 ? (
            <CheckBox
              label={ticks.all ? 'Deselect All' : 'Select All'}
              checked={ticks.all}
              onChange={ticks.turnAll}
            />
          ) : null
        }
        renderItem={({ item }) => {
          const Card = isVisitedRow(item) ? VisitedItem : StagnantItem;
          return (
            <Card member={item} actions={actions} ticked={ticks.has(item)} busy={busyWith(item)} />
          );
        }}
        floating={(farDown) =>
          ticks.any && (
            <FloatingButton
              title="Preview & print"
              icon={AppImages.PrintMonitor}
              iconOnly={farDown}
              onPress={printTicked}
            />
          )
        }
      />
      {wishlists.sheet}
      {status.popup}
      {visits.alert}
      {print.layers}
    </>
  );
}

/** Opens a member's visits, which are recorded on the spot. */
function useVisits({ state, district }: Area) {
  const { getGlobalPermissionFromPage } = useSession();
  const gate = useLocationGate();
  async function open(member: StagnantRow) {
    if (!(await gate.pass())) return;
    const page = ['Print & Monitor', 1, 'Datum', state, district] as const;
    navigate('visitscreen', { member, permissions: getGlobalPermissionFromPage(...page) });
  }
  return { open, alert: gate.alert };
}
