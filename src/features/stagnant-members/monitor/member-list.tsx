import { useAction } from '@/api/use-action';
import { showDone } from '@/api/show-done';
import { navigate } from '@/common/navigation';
import { allCapsToTitleCase, getStateCode } from '@/common/text';
import { useSession } from '@/session/context';
import type { Area } from '@/shared-views/areas/records';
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
import { useWishlistStatus } from './use-wishlist-status';

const printed = {
  SL_NO: 'SL No',
  dikshyarthi_name: 'Name',
  ritwiki_name: 'Ritwik Name',
  guardian_name: 'Gurdian Name',
  initiation_date: 'Initiation date',
  permanent_address: 'Address',
};

type Props = { area: Area; list: ReturnType<typeof useLiveMembers> };

/** The members of a PIN code, to be ticked and printed, taken into wishlists, or visited. */
export function StagnantMembers({ area, list }: Props) {
  const { rows, patch, change, remove } = list;
  const wishlists = useWishlistSheet<StagnantRow>({
    sourceOf: ({ SL_NO, state_name, district_name, pin }) =>
      stagnantWishlists({ state: state_name, district: district_name, pin }, String(SL_NO)),
    onAdded: ({ SL_NO }) => remove(SL_NO),
  });
  const status = useWishlistStatus();
  const favour = useAction(addToFavourites, {
    keyOf: ({ SL_NO }) => SL_NO,
    onSuccess: (_answer, { SL_NO }) => {
      showDone('Successfully added to favourites');
      remove(SL_NO);
    },
  });
  const visits = useVisits(area);
  const print = useExport(['pdf']);

  const actions = {
    tick: ({ SL_NO, isChecked }: StagnantRow) => patch(SL_NO, { isChecked: !isChecked }),
    favour: favour.run,
    addToWishlist: (member: StagnantRow) =>
      member.wishlistId ? status.show(member) : wishlists.open(member),
    visit: visits.open,
  };

  function busyWith({ SL_NO }: StagnantRow) {
    if (favour.isBusy(SL_NO)) return 'favour';
    return [status.loadingSerial, wishlists.loadingRow?.SL_NO].includes(SL_NO)
      ? 'wishlist'
      : undefined;
  }

  const ticked = rows.filter(({ isChecked }) => isChecked);
  const allTicked = ticked.length === rows.length;

  function printTicked() {
    const { pin, district, state } = area;
    const title = [pin, allCapsToTitleCase(district), getStateCode(state)].filter(Boolean).join();
    print.offer?.(() => ({ title, fileName: 'Stagnant', columns: printed, rows: ticked }));
  }

  return (
    <>
      <PagedList
        list={list}
        rowHeight={400}
        keyOf={({ SL_NO }) => String(SL_NO)}
        header={
          rows.length > 0 ? (
            <CheckBox
              label={allTicked ? 'Deselect All' : 'Select All'}
              checked={allTicked}
              onChange={(isChecked) => change((all) => all.map((row) => ({ ...row, isChecked })))}
            />
          ) : null
        }
        renderItem={({ item }) => {
          const Card = isVisitedRow(item) ? VisitedItem : StagnantItem;
          return <Card member={item} actions={actions} busy={busyWith(item)} />;
        }}
        floating={(farDown) =>
          ticked.length > 0 && (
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
