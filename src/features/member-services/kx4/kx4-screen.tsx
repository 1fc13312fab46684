import { useSession } from '@/session/context';
import type { Area } from '@/shared-views/areas/records';
import { Trail } from '@/shared-views/areas/trail';
import { useOwnStartArea } from '@/shared-views/areas/use-start-area';
import { HeaderComponent } from '@/ui/headers';
import { useFilter } from '@/ui/layers/use-filter';
import { PrimaryView } from '@/ui/screen';
import { StartUpData } from '@/ui/start-up-data';

import { Kx4FilterPanel } from './filter-panel';
import { PinCodes } from './pin-codes';
import type { Kx4Filter } from './records';
import { WishlistMembers } from './wishlist-members';

/** The badge counts only the wishlist: the trail already shows the area. */
const countOf = ({ wishlist }: Kx4Filter) => (wishlist ? 1 : 0);

/** The members on the philanthropy office's wishlists, by the PIN codes of a district. */
export function KX4_0() {
  const grant = useSession().loadGlobalStateAndDistrict('KX 4.0', 0);
  const start = useOwnStartArea(grant);
  const filter = useFilter<Kx4Filter>({}, countOf);
  const { applied, apply } = filter;
  const area = applied.query.area ?? start ?? {};
  // Only nation-wide users see a list at once. The others apply the filter first.
  const isAsked = applied.turn > 0 || grant.hasAllStates;
  const open = (pin?: string) => apply({ ...applied.query, area: { ...area, pin } });

  return (
    <PrimaryView>
      <HeaderComponent title="KX 4.0" icons={[filter.icon]}>
        <Trail steps={trailOf(area)} onPress={() => open()} />
      </HeaderComponent>
      {area.pin ? (
        <WishlistMembers applied={applied} />
      ) : (
        <StartUpData needs={applied.query.area ? [] : ['profile']}>
          <PinCodes area={area} turn={isAsked ? applied.turn : undefined} onOpen={open} />
        </StartUpData>
      )}
      <Kx4FilterPanel filter={filter} start={start} grant={grant} />
    </PrimaryView>
  );
}

/** Only the district is a link: it leads back from one of its PIN codes. */
function trailOf({ state, district, pin }: Area) {
  const steps = [
    { label: 'India' },
    { label: state },
    { label: district, to: pin && district },
    { label: pin },
  ];
  return steps.flatMap(({ label, to }) => (label ? [{ label, to }] : []));
}
