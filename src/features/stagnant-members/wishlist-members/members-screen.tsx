import { goBack, type ScreenProps } from '@/common/navigation';
import { allCapsToTitleCase } from '@/common/text';
import { useSession } from '@/session/context';
import { GlobalWishlistRenderData } from '@/shared-views/wishlists/wishlist-item-card';
import { CustomHeader } from '@/ui/headers';
import { useFilter } from '@/ui/layers/use-filter';
import { PagedList } from '@/ui/paged-list';
import { PrimaryView } from '@/ui/screen';

import { ItemFilterPanel } from './filter-panel';
import { useWishlistMembers } from './queries';
import { countFilters, noFilter } from './records';
import { useItemActions } from './use-item-actions';
import { useNameSearch } from './use-name-search';

/** The members of one wishlist, with what workers do with them. */
export function GlobalWishlistItems({ route }: ScreenProps<'WishlistViewItems'>) {
  const { wishlist, area, kind = 'all' } = route.params;
  const { getGlobalPermissionFromPage } = useSession();
  const { state, district } = area;
  const rights = getGlobalPermissionFromPage('Global wishlists', 0, undefined, state, district);
  const filter = useFilter({ ...noFilter, kind }, countFilters);
  const name = useNameSearch();
  const { query, turn } = filter.applied;
  const list = useWishlistMembers(route.params, {
    query: { ...query, name: name.applied },
    turn: turn + name.turn,
  });
  const { actions, loadingSerial, layers } = useItemActions({
    of: route.params,
    query,
    rights,
    list,
  });

  /** The filter applies to all members, whatever name was searched for. */
  function submit() {
    name.clear();
    filter.apply();
  }

  return (
    <PrimaryView>
      <CustomHeader
        title={allCapsToTitleCase(wishlist.title)}
        onBack={() => goBack()}
        icons={[filter.icon]}
      />
      <PagedList
        list={list}
        bar={name.box}
        rowHeight={220}
        keepsPlace="renewed"
        keyOf={({ SL_NO }) => String(SL_NO)}
        renderItem={({ item }) => (
          <GlobalWishlistRenderData
            item={item}
            actions={actions}
            rights={rights}
            loading={String(item.SL_NO) === loadingSerial}
          />
        )}
      />
      <ItemFilterPanel filter={filter} of={route.params} onSubmit={submit} />
      {layers}
    </PrimaryView>
  );
}
