import type { FlashListProps } from '@shopify/flash-list';
import type { ReactNode } from 'react';

import type { PagedRows } from '@/api/use-paged-list';
import { EmptyText } from '@/ui/empty-text';
import { Sheet, SheetList } from '@/ui/layers/sheet';
import { Retry } from '@/ui/retry';
import { SkeletonLoader } from '@/ui/skeleton';

import type { PhilRecord } from './records';

type Props = {
  open: boolean;
  onClose: () => void;
  title: string;
  /** Under the title. */
  note?: ReactNode;
  list: PagedRows<PhilRecord>;
  renderItem: FlashListProps<PhilRecord>['renderItem'];
  /** Buttons for the whole list, shown once it has rows. */
  footer?: ReactNode;
};

/** The records of one wishlist, or the favourites. */
export function WishlistBottomSheet(props: Props) {
  const { open, onClose, title, note, list, renderItem, footer } = props;
  const isLoading = list.loading || list.loadingMore;
  return (
    <Sheet
      open={open}
      onClose={onClose}
      title={title}
      height="95%"
      header={note}
      footer={list.rows.length > 0 && footer}
    >
      <SheetList
        data={list.rows}
        keyExtractor={({ id }) => String(id)}
        renderItem={renderItem}
        onEndReached={list.loadMore}
        onEndReachedThreshold={0.5}
        ListEmptyComponent={isLoading || list.failure ? null : <EmptyText />}
        ListFooterComponent={
          <>
            {isLoading && <SkeletonLoader type="card" />}
            {list.failure && <Retry failure={list.failure} onPress={list.retry} />}
          </>
        }
      />
    </Sheet>
  );
}
