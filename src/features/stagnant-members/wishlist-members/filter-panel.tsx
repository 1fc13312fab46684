import { digits } from '@/common/input';
import { allCapsToTitleCase } from '@/common/text';
import { ContributorField } from '@/shared-views/wishlists/contributor-field';
import { useContributors } from '@/shared-views/wishlists/items';
import { ChoiceField } from '@/ui/forms/choice';
import { SearchField } from '@/ui/forms/search-field';
import { FilterPanel } from '@/ui/layers/filter-panel';
import type { useFilter } from '@/ui/layers/use-filter';

import { wishlistKinds, type MembersOf, type WishlistKind } from '../records';
import { statusesOf, type ItemFilter } from './records';

const kinds: WishlistKind[] = ['defaulter', 'updated', 'not_updated'];

type Filter = ReturnType<typeof useFilter<ItemFilter>>;
type Props = { filter: Filter; of: MembersOf; onSubmit: () => void };

/** Narrows the members of a wishlist. */
export function ItemFilterPanel({ filter, of, onSubmit }: Props) {
  const { draft, edit, panel } = filter;
  const { kind, address, memKeyFilter, status } = draft;
  const contributors = useContributors({ id: of.wishlist.id, area: of.area });
  const statuses = statusesOf[kind];
  return (
    <FilterPanel
      {...panel}
      title={`Filter in ${allCapsToTitleCase(of.wishlist.title)}`}
      onClear={() => edit({ address: '', contributor: undefined, status: undefined })}
      onSubmit={onSubmit}
    >
      <SearchField
        placeholder="Search by address"
        value={address}
        onChangeText={(text) => edit({ address: text })}
        onSearch={onSubmit}
      />
      <SearchField
        placeholder="Search by KX serial"
        keyboardType="number-pad"
        value={memKeyFilter}
        onChangeText={(text) => edit({ memKeyFilter: digits(text) })}
        onSearch={onSubmit}
      />
      <ContributorField
        label="By contributor user"
        list={contributors}
        contributor={draft.contributor}
        onChange={(contributor) => edit({ contributor })}
      />
      <ChoiceField
        label="View type"
        title="Select view type"
        prompt="Select view type"
        rows={kinds}
        text={(row) => wishlistKinds[row].title}
        asWritten
        value={kind === 'all' ? null : wishlistKinds[kind].title}
        onChoose={(chosen) => edit({ kind: chosen, status: undefined })}
        onClear={() => edit({ kind: 'all', status: undefined })}
      />
      {statuses && (
        <ChoiceField
          label="By status"
          title="Select a status"
          prompt="(Select a status)"
          rows={statuses}
          text={({ title }) => title}
          asWritten
          value={statuses.find(({ value }) => value === status)?.title}
          onChoose={({ value }) => edit({ status: value })}
          onClear={() => edit({ status: undefined })}
        />
      )}
    </FilterPanel>
  );
}
