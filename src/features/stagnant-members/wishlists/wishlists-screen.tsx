import { useState } from 'react';

import type { ScreenProps } from '@/common/navigation';
import { useSession } from '@/session/context';
import { startArea, type Area } from '@/shared-views/areas/records';
import { Trail } from '@/shared-views/areas/trail';
import { trailTo } from '@/shared-views/areas/trail-to';
import { HeaderComponent } from '@/ui/headers';
import { PrimaryView } from '@/ui/screen';

import { AreaCounts } from '../area-counts';
import type { WishlistsOf } from '../records';
import { DistrictWishlists } from './district-wishlists';

const figures = {
  total_stagnant_data: 'Stagnant',
  fw_completed: 'Total KX updated',
  total_wishlists_count: 'Total wishlist',
  total_defaulter_count: 'Total defaulters',
};

/** The counts from the country down to a district, then the wishlists that its workers share. */
export function GlobalWishlistScreen({ route }: Partial<ScreenProps<'globalWishlist'>>) {
  const { loadGlobalStateAndDistrict } = useSession();
  const grant = loadGlobalStateAndDistrict('Global wishlists', 0);
  const params = route?.params;
  const [opened, setOpened] = useState<WishlistsOf>(
    // A push message may open this screen with the params of another one.
    params?.area?.state ? params : { area: { state: startArea(grant).state } },
  );
  const { state, district } = opened.area;
  const go = ({ state, district }: Area) => setOpened({ area: { state, district, pin: '' } });
  const trail = <Trail steps={trailTo({ state, district }, grant)} onPress={go} />;

  if (district) return <DistrictWishlists key={`${state}|${district}`} {...opened} trail={trail} />;
  return (
    <PrimaryView>
      <HeaderComponent title="Global wishlists">{trail}</HeaderComponent>
      <AreaCounts key={state} at={{ state }} grant={grant} figures={figures} onDown={go} />
    </PrimaryView>
  );
}
