import { useState, type ReactNode } from 'react';

import { cancelOnSignOut } from '@/api/cancel-on-sign-out';
import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import { navigate } from '@/common/navigation';
import { useSession } from '@/session/context';
import { dispatchAction, STAGNANT_ACTION } from '@/session/event-bus';
import { useIsMe } from '@/session/use-is-me';
import type { Area } from '@/shared-views/areas/records';
import { downloadReport } from '@/shared-views/exports/export-report';
import { useRenaming } from '@/shared-views/wishlists/use-renaming';
import { useQuestion } from '@/ui/layers/use-question';
import { PagedList } from '@/ui/paged-list';

import type { StagnantWishlist, WishlistKind } from '../records';
import {
  deleteWishlist,
  fetchAllItems,
  renameWishlist,
  togglePinned,
  type Deletion,
  type useWishlists,
} from './queries';
import { reportOf, withPin } from './records';
import { WishlistItem } from './wishlist-card';

type List = ReturnType<typeof useWishlists>;

type Props = {
  list: List;
  /** The rows in their order on screen. */
  shown: StagnantWishlist[];
  /** The title of the sort order. */
  sort: string | undefined;
  bar: ReactNode;
  /** The area and the kind of members with which a wishlist is opened. */
  area: Area;
  kind: WishlistKind;
};

/** The wishlists as cards, with all that can be done to them. */
export function WishlistList({ list, shown, sort, bar, area, kind }: Props) {
  const { getGlobalPermissionFromPage } = useSession();
  const isMe = useIsMe();
  const { state, district, pin } = area;
  const rights = getGlobalPermissionFromPage('Global wishlists', 0, undefined, state, district);
  const pins = usePins(list);
  const renaming = useRenaming<StagnantWishlist>({
    placeholder: 'Enter a new wishlist name',
    write: async (wishlist, title) => {
      if (!title.trim()) throw new Error('Wishlist name is required');
      return renameWishlist(wishlist, title.trim());
    },
    done: 'Updated',
    onRenamed: ({ id }, title) => list.patch(id, { title }),
    onFailure: list.renew,
  });
  const deletion = useDeletion(list);
  const downloads = useDownloads(kind);
  const actions = {
    view: ({ id, title }: StagnantWishlist) =>
      navigate('WishlistViewItems', { wishlist: { id, title }, area, kind }),
    togglePinned: pins.run,
    rename: renaming.rename,
    download: downloads.run,
    remove: (wishlist: StagnantWishlist) =>
      deletion.ask({ wishlist, count: wishlist.item_count ?? 0 }),
  };

  return (
    <>
      <PagedList
        list={{ ...list, rows: shown }}
        bar={bar}
        scrollToTopKey={`${sort} ${pins.count}`}
        // During a refresh the old rows may still be those of another PIN code.
        empty={pin && !list.refreshing ? `No data found in PIN code ${pin}` : undefined}
        rowHeight={220}
        keyOf={({ id }) => String(id)}
        renderItem={({ item }) => (
          <WishlistItem
            wishlist={item}
            actions={actions}
            isMine={isMe(item.wishlistCreatedBy)}
            rights={rights}
            pinning={pins.isBusy(item.id)}
            downloading={downloads.isBusy(item.id)}
          />
        )}
      />
      {renaming.question}
      {deletion.question}
    </>
  );
}

/** Pins wishlists to the top of the list, and unpins them. */
function usePins({ change, renew }: List) {
  const [count, setCount] = useState(0);
  const tell = ({ text }: { text: string }) => showSuccess(text, 'Success');
  const { run, isBusy } = useAction(togglePinned, {
    keyOf: ({ id }) => id,
    onSuccess: (answer, { id }) => {
      tell(answer);
      change((rows) => withPin(rows, id, answer.isPinned));
      if (answer.isPinned) setCount(count + 1);
    },
    onSuccessAfterUnmount: tell,
    // The list may be stale: a colleague has deleted the wishlist, or a response was lost.
    onFailure: renew,
  });
  return { run, isBusy, count };
}

const useDeletion = ({ remove, renew }: List) =>
  useQuestion({
    wording: (_deletion: Deletion) => ({
      title: 'Are you sure you want to delete this wishlist?',
      confirmTitle: 'Yes, delete',
    }),
    write: deleteWishlist,
    onDone: (text, { wishlist: { id } }) => {
      showSuccess(text, 'Deleted');
      remove(id);
      dispatchAction({ type: STAGNANT_ACTION.DELETE_WISHLIST, payload: id });
    },
    onFailure: renew,
  });

/** Saves a wishlist's members as a PDF, one wishlist at a time. */
function useDownloads(kind: WishlistKind) {
  const tell = () => showSuccess('The wishlist has been downloaded');
  const { run, busy, isBusy } = useAction(
    async (wishlist: StagnantWishlist) => {
      const rows = await cancelOnSignOut(() => fetchAllItems(wishlist, kind));
      if (!rows.length) throw new Error('No data found');
      if (!(await downloadReport(reportOf(wishlist, kind, rows)))) {
        throw new Error('Generated PDF filePath is undefined');
      }
    },
    { keyOf: ({ id }) => id, onSuccess: tell, onSuccessAfterUnmount: tell },
  );
  function start(wishlist: StagnantWishlist) {
    if (!busy) run(wishlist);
  }
  return { run: start, isBusy };
}
