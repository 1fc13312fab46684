import { digits } from '@/common/input';
import type { Area } from '@/shared-views/areas/records';
import { ContributorField } from '@/shared-views/wishlists/contributor-field';
import { SearchField } from '@/ui/forms/search-field';
import { FilterPanel } from '@/ui/layers/filter-panel';
import type { useFilter } from '@/ui/layers/use-filter';

import { PinCodeField } from './pin-code-field';
import { useAllContributors } from './queries';
import { noFilter, type WishlistFilter } from './records';

const LONGEST_SERIAL = 10;

type Filter = ReturnType<typeof useFilter<WishlistFilter>>;
type Props = { filter: Filter; area: Area; onSubmit: () => void };

export function WishlistFilterPanel({ filter, area, onSubmit }: Props) {
  const { draft, edit, panel } = filter;
  const contributors = useAllContributors({ ...area, pin: draft.pincode });
  return (
    <FilterPanel
      {...panel}
      title="Filter on wishlist"
      onClear={() => edit(noFilter)}
      onSubmit={onSubmit}
    >
      <PinCodeField
        placeholder="Search by pincode"
        area={area}
        pin={draft.pincode}
        onChange={(pincode) => edit({ pincode })}
        onSearch={onSubmit}
      />
      <SearchField
        placeholder="Search by KX serial"
        keyboardType="number-pad"
        value={draft.memKey}
        clean={(text) => digits(text, LONGEST_SERIAL)}
        onChangeText={(text) => edit({ memKey: text })}
        onSearch={onSubmit}
      />
      <ContributorField
        label="Field workers"
        list={contributors}
        contributor={draft.contributor}
        onChange={(contributor) => edit({ contributor })}
      />
    </FilterPanel>
  );
}
