import { useState, type ReactNode } from 'react';

import { useDebouncedValue } from '@/common/use-debounced-value';
import { ChipButton, HorizontalChipGroup } from '@/ui/chips';
import { HeaderComponent } from '@/ui/headers';
import { AppImages } from '@/ui/icons/images';
import { computeBadgeCount, useFilter } from '@/ui/layers/use-filter';
import { PrimaryView } from '@/ui/screen';

import { wishlistKinds, type WishlistsOf } from '../records';
import { WishlistFilterPanel } from './filter-panel';
import { NewWishlist } from './new-wishlist';
import { useWishlists } from './queries';
import { kindsByTitle, noFilter, sortOptions, type WishlistFilter } from './records';
import { SortSheet } from './sort-sheet';
import { useSearchText } from './use-search-text';
import { WishlistList } from './wishlist-list';

/** Debounces presses on several chips into one request. */
const CHIP_REST_MS = 250;

const countFilters = ({ pincode, memKey, contributor }: WishlistFilter) =>
  computeBadgeCount({ pincode, memKey, contributor });

type Props = WishlistsOf & { trail: ReactNode };

/** The wishlists of a district. They can be searched by name, filtered, sorted and created here. */
export function DistrictWishlists({ area, kind = 'all', trail }: Props) {
  const filter = useFilter<WishlistFilter>(
    { ...noFilter, kind, pincode: area.pin ?? '' },
    countFilters,
  );
  const chosen = filter.applied.query;
  const rested = useDebouncedValue(filter.applied, CHIP_REST_MS);
  const search = useSearchText();
  const [sort, setSort] = useState<string>();
  const [open, setOpen] = useState<'sort' | 'creation'>();
  const close = () => setOpen(undefined);

  const here = { state: area.state, district: area.district };
  // Until a filter is applied, the query holds only what the screen was opened with.
  const unfiltered = rested.turn === 0 && { pincode: area.pin, memKey: undefined };
  const list = useWishlists({
    query: { ...rested.query, ...unfiltered, area: here, search: search.applied },
    turn: rested.turn,
  });
  const order = sortOptions.find(({ title }) => title === sort)?.order;

  /** A filter applies to all wishlists, whatever name was searched for. */
  function apply(query: WishlistFilter) {
    search.clear();
    filter.apply(query);
  }

  function chooseKind(title: string) {
    const next = kindsByTitle[title];
    // Another kind keeps only the PIN code of the filter, unless its field has been emptied since.
    if (next !== chosen.kind) {
      filter.apply({ ...noFilter, kind: next, pincode: filter.draft.pincode && chosen.pincode });
    }
  }

  return (
    <PrimaryView>
      <HeaderComponent
        title="Global wishlists"
        icons={[
          filter.icon,
          {
            label: 'Create a wishlist',
            source: AppImages.add,
            onPress: () => setOpen('creation'),
          },
        ]}
      >
        {trail}
        <HorizontalChipGroup
          tabs={Object.keys(kindsByTitle)}
          selected={wishlistKinds[chosen.kind].title}
          onSelect={chooseKind}
          lead={
            <ChipButton
              title={sort ? `Sort by: ${sort}` : 'Sort by'}
              chosen={sort !== undefined}
              icon={AppImages.DownArrow}
              onPress={() => setOpen('sort')}
            />
          }
        />
      </HeaderComponent>
      <WishlistList
        list={list}
        shown={order ? [...list.rows].sort(order) : list.rows}
        sort={sort}
        bar={search.box}
        area={{ ...here, pin: chosen.pincode }}
        kind={chosen.kind}
      />
      <WishlistFilterPanel
        filter={filter}
        area={here}
        onSubmit={() => apply({ ...filter.draft, newest: undefined })}
      />
      <SortSheet open={open === 'sort'} onClose={close} sort={sort} onSort={setSort} />
      <NewWishlist
        open={open === 'creation'}
        onClose={close}
        area={here}
        others={list.rows}
        onCreated={(newest) =>
          apply({
            ...noFilter,
            kind: 'all',
            pincode: chosen.pincode === newest.pin ? newest.pin : '',
            newest,
          })
        }
        renew={list.renew}
      />
    </PrimaryView>
  );
}
