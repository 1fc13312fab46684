import { digits } from '@/common/input';
import type { Area } from '@/shared-views/areas/records';
import { ChoiceField, rowsFrom } from '@/ui/forms/choice';
import { SearchField } from '@/ui/forms/search-field';
import { FilterPanel } from '@/ui/layers/filter-panel';
import type { useFilter } from '@/ui/layers/use-filter';

import { PinCodeField } from './pin-code-field';
import { useAllContributors } from './queries';
import { noFilter, type WishlistFilter } from './records';

const LONGEST_SERIAL = 10;

type Filter = ReturnType<typeof useFilter<WishlistFilter>>;
type Props = { filter: Filter; area: Area; onSubmit: () => void };

/** Narrows a district's wishlists. */
export function WishlistFilterPanel({ filter, area, onSubmit }: Props) {
  const { draft, edit, panel } = filter;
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
      />
      <SearchField
        placeholder="Search by KX serial"
        keyboardType="number-pad"
        value={draft.memKey}
        onChangeText={(text) => edit({ memKey: digits(text, LONGEST_SERIAL) })}
      />
      <ContributorField {...{ draft, edit, area }} />
    </FilterPanel>
  );
}

type FieldProps = Pick<Filter, 'draft' | 'edit'> & { area: Area };

function ContributorField({ draft: { pincode, contributor }, edit, area }: FieldProps) {
  const contributors = useAllContributors({ ...area, pin: pincode });
  return (
    <ChoiceField
      label="Field workers"
      title="Select a Field worker"
      prompt="Select a Field worker"
      {...rowsFrom(contributors)}
      text={({ name }) => name}
      subtitle={({ email }) => (email ? `(${email})` : undefined)}
      asWritten
      search={{ placeholder: 'Search contributor user' }}
      value={contributor?.name}
      isChosen={({ userId }) => userId === contributor?.userId}
      onChoose={(chosen) => edit({ contributor: chosen })}
      onClear={() => edit({ contributor: undefined })}
      optional
    />
  );
}
