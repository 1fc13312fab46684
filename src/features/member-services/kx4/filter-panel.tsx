import { showError } from '@/common/toast';
import type { AreaScope } from '@/session/permissions';
import { AreaFields } from '@/shared-views/areas/area-fields';
import type { Area } from '@/shared-views/areas/records';
import { ChoiceField, rowsFrom } from '@/ui/forms/choice';
import { FilterPanel } from '@/ui/layers/filter-panel';
import type { useFilter } from '@/ui/layers/use-filter';

import { useWishlists } from './queries';
import { UNKNOWN_PIN, type Kx4Filter } from './records';

type Props = {
  filter: ReturnType<typeof useFilter<Kx4Filter>>;
  /** What the fields show before anything is chosen. */
  start?: Area;
  grant: AreaScope;
};

export function Kx4FilterPanel({ filter, start = {}, grant }: Props) {
  const { draft, edit, apply, panel } = filter;
  const { area = start, wishlist } = draft;
  const { state, district, pin } = area;
  const wishlists = useWishlists(pin);

  /** A new district is applied at once, to show its PIN codes. A new state clears the wishlist. */
  function change(next: Area) {
    const edited = { area: next, wishlist: next.state === state ? wishlist : undefined };
    if (next.district && next.district !== district) apply(edited, true);
    else edit(edited);
  }

  function submit() {
    if (district || !state) return apply({ area, wishlist });
    showError('please specify district');
    return false;
  }

  return (
    <FilterPanel
      {...panel}
      title="KX 4.0"
      onClear={() => edit({ area: { state, district }, wishlist: undefined })}
      onSubmit={submit}
    >
      <AreaFields
        area={area}
        onChange={change}
        grant={grant}
        defaultDistrict={grant.hasAllStates ? undefined : 'own'}
        pin="picked"
        furtherPins={[UNKNOWN_PIN]}
      />
      <ChoiceField
        label="Wishlist"
        title="Select a wishlist"
        prompt={pin ? '(Select wishlist)' : '(Select a pincode first)'}
        {...rowsFrom(wishlists)}
        text={({ wishlist_name }) => wishlist_name ?? ''}
        asWritten
        isChosen={({ wishlist_id }) => wishlist_id === wishlist?.wishlist_id}
        search={{ placeholder: 'Search wishlist' }}
        emptyText="No search results found"
        value={pin && wishlist?.wishlist_name}
        onChoose={(chosen) => edit({ wishlist: chosen })}
        onClear={() => edit({ wishlist: undefined })}
        disabled={!pin}
        optional
      />
    </FilterPanel>
  );
}
