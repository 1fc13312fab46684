import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useAction } from '@/api/use-action';
import { usePagedList } from '@/api/use-paged-list';
import { useThemeColors } from '@/common/theme';
import { exportReport } from '@/shared-views/exports/export-report';
import { philColumns } from '@/shared-views/exports/phil-columns';
import { awaitPdfData } from '@/shared-views/exports/share';
import { EmptyText } from '@/ui/empty-text';
import { Icon } from '@/ui/icons/icon';
import { Sheet, SheetList } from '@/ui/layers/sheet';
import { Loader } from '@/ui/loader';
import { Pressable } from '@/ui/pressable';
import { Retry } from '@/ui/retry';
import { SkeletonLoader } from '@/ui/skeleton';
import { PrimaryText } from '@/ui/text';
import { useLocalFilter } from '@/ui/use-local-filter';

import {
  fetchPhase2Members,
  fetchPhase2Wishlists,
  type Phase2Wishlist,
  type PhilWorker,
} from '../queries';

type Worker = PhilWorker & { user_email_id?: string | null };

type Props = { row: Worker | null; onClose: () => void };

/** The wishlists into which a worker has gathered phil records, to look through and to print. */
export function Phase2WishlistModalComponent({ row, onClose }: Props) {
  // The last worker is kept when the sheet closes. Opened for him again, the sheet shows his cached
  // lists at once and refreshes them.
  const [worker, setWorker] = useState(row);
  if (row && row !== worker) setWorker(row);
  const { refresh, ...list } = usePagedList({
    name: 'phase2Wishlists',
    applied: worker && {
      query: { user_id: worker.user_id, uiState: worker.uiState },
      turn: 0,
    },
    load: (of, _page, signal) => fetchPhase2Wishlists(of, signal),
    pageSize: Infinity,
  });
  useEffect(() => {
    if (row) refresh();
  }, [row, refresh]);
  const print = usePrint(worker);

  const { box, text, shown } = useLocalFilter(list.rows, ['title'], {
    placeholder: 'Search for a wishlist by name',
    contains: true,
  });
  return (
    <Sheet open={row !== null} onClose={onClose} title="My wishlists" height="92%" header={box}>
      {list.failure ? (
        <Retry failure={list.failure} onPress={list.retry} />
      ) : (
        <SheetList
          data={shown ?? list.rows}
          scrollToTopKey={text}
          extraData={print.isBusy}
          keyExtractor={({ id }) => String(id)}
          renderItem={({ item }) => (
            <WishlistLine
              wishlist={item}
              busy={print.isBusy(item.id)}
              onPrint={() => print.run(item)}
            />
          )}
          ListEmptyComponent={list.loading ? null : <EmptyText>No wishlist record found</EmptyText>}
          ListFooterComponent={
            list.loading || list.refreshing ? <SkeletonLoader type="wishlist" /> : null
          }
        />
      )}
    </Sheet>
  );
}

const usePrint = (worker: Worker | null) =>
  useAction(
    async (wishlist: Phase2Wishlist) => {
      if (!worker) return;
      const rows = await awaitPdfData(fetchPhase2Members(worker, wishlist));
      const title = `${worker.user_email_id ?? ''}'s ${wishlist.title ?? ''}`;
      await exportReport({ title, columns: philColumns, rows, undated: true }, 'pdf');
    },
    { keyOf: ({ id }) => id },
  );

type LineProps = { wishlist: Phase2Wishlist; busy: boolean; onPrint: () => void };

function WishlistLine({ wishlist: { title, item_count }, busy, onPrint }: LineProps) {
  const { borderColor, buttonBackground, secondaryView, titleText } = useThemeColors();
  return (
    <View style={styles.line}>
      <View style={[styles.box, { borderColor }]}>
        <PrimaryText style={[styles.title, { color: titleText }]}>{title}</PrimaryText>
        <View style={[styles.count, { backgroundColor: secondaryView }]}>
          <PrimaryText style={{ color: titleText }}>{item_count}</PrimaryText>
        </View>
      </View>
      <Pressable
        role="button"
        aria-label={`Print ${title ?? ''}`}
        aria-busy={busy}
        onPress={onPrint}
        style={styles.print}
      >
        {busy ? (
          <Loader size={22} color={buttonBackground} />
        ) : (
          <Icon name="print" type="MaterialIcons" size={24} color={buttonBackground} />
        )}
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 8, marginBottom: 12 },
  box: {
    flex: 1,
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderWidth: 1,
    borderRadius: 8,
  },
  title: { flexShrink: 1 },
  count: {
    minWidth: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 8,
    borderRadius: 16,
  },
  print: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
});
