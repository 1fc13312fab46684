import type { Applied } from '@/api/use-applied';
import { RecordCard } from '@/shared-views/cards/record-card';
import { PagedList } from '@/ui/paged-list';

import { useWishlistMembers } from './queries';
import type { Kx4Filter } from './records';

/** The members on the wishlists of a PIN code, or on one of these lists. */
export function WishlistMembers({ applied }: { applied: Applied<Kx4Filter> }) {
  const list = useWishlistMembers(applied);
  const { wishlist } = applied.query;
  return (
    <PagedList
      list={list}
      rowHeight={330}
      // Named, because a wishlist stays chosen when another PIN code is opened.
      empty={wishlist && `No data found in “${wishlist.wishlist_name}”`}
      keyOf={(_, index) => String(index)}
      renderItem={({ item }) => (
        <RecordCard
          rows={[
            { label: 'SL. NO', value: item.serialNo, copy: true, empty: '---' },
            { label: 'Wishlist Name', value: item.wishListName },
            { label: 'Member Name', value: item.mNm, title: true, empty: '---' },
            { label: 'Ritwik Name', value: item.rNm, empty: '---' },
            { label: 'Address', value: item.addr, empty: '--' },
            { label: 'Familycode', value: item.fc },
            { label: 'PAN number', value: item.pan, empty: '---' },
            { label: 'AADHAAR number', value: item.adhar, empty: '---' },
          ]}
        />
      )}
    />
  );
}
