import { useQuery } from '@tanstack/react-query';

import { messageOf } from '@/api/answers';
import { getRows, postAPI } from '@/api/client';
import { ARRIVED, idempotentWrite, NOT_ARRIVED } from '@/api/idempotent-write';
import type { QueryParams } from '@/api/request-url';
import { showSuccess } from '@/api/show-success';
import { URLS } from '@/api/urls';
import { compactObject } from '@/common/form';
import { useQuestion } from '@/ui/layers/use-question';

import { uiArea, type RowArea } from '../areas/records';

/** A member in a wishlist of stagnant members. */
export type StagnantWishlistItem = {
  SL_NO: string | number;
  dikshyarthi_name?: string | null;
  /** The misspelled name of the same field in some responses. */
  dikshyatri_name?: string | null;
  guardian_name?: string | null;
  ritwiki_name?: string | null;
  initiation_date?: string | null;
  familyCode?: string | null;
  lastIstavrityDate?: string | null;
  permanent_address?: string | null;
  updatedAddress?: string | null;
  landmark?: string | null;
  pin?: string | null;
  state_name?: string | null;
  district_name?: string | null;
  /** The member's code in the phil records. */
  memberCode?: string | null;
  /** The ids of the users who have reached the member: a text with commas, or a single number. */
  touchUserId?: string | number | null;
  touchUserName?: string | null;
  touch_user_name?: string | null;
  /** 1 once the signed-in worker has visited him. */
  isVisitedByMe?: number | null;
  visit_count?: number;
  /** A code of the status catalogue. */
  record_status?: number;
  /** 2 active, 3 inactive. */
  mem_status?: number;
  isDefaulter?: number;
  /** The worker who last updated the member's record. */
  fw_updated_by?: string | number | null;
  wishlistItemAddedBy?: string | number | null;
};

export const memberName = (item: StagnantWishlistItem) =>
  item.dikshyarthi_name || item.dikshyatri_name;

export const idsOfReachers = ({ touchUserId }: Pick<StagnantWishlistItem, 'touchUserId'>) =>
  String(touchUserId ?? '').match(/[^,\s]+/g) ?? [];

/** A user who has put members into wishlists. */
export type WishlistContributor = { userId: string | number; name: string; email?: string | null };

/** What identifies a wishlist in requests. */
type Place = { id: string | number; area: RowArea };

/** One page of a wishlist's members, narrowed by the other fields of the query. */
export const fetchWishlistItems = (
  { id, area }: Place,
  query: QueryParams,
  signal: AbortSignal | undefined,
) =>
  getRows<StagnantWishlistItem>(URLS.showStagWishlistItemsURL, {
    query: { wishlistId: id, ...compactObject(uiArea(area)), ...query },
    signal,
  });

/** The current data of a member in a wishlist. Undefined once he has been taken out. */
export async function findInWishlist(place: Place, serial: string | number, signal: AbortSignal) {
  // The filter also finds longer serial numbers that contain this one.
  const query = { memKeyFilter: serial, pageNo: 1, pageLimit: 5000 };
  const rows = await fetchWishlistItems(place, query, signal);
  return rows.find(({ SL_NO }) => String(SL_NO) === String(serial));
}

/** The users who put members into a wishlist. Loaded lazily, when the field opens. */
export const useContributors = ({ id, area: { state, district } }: Place) =>
  useQuery({
    queryKey: ['contributors', id, state, district],
    queryFn: ({ signal }) =>
      getRows<WishlistContributor>(URLS.fetchContributersOfWishlist, {
        query: compactObject({ wishlistId: id, ...uiArea({ state, district }) }),
        signal,
      }),
    enabled: false,
  });

/**
 * Takes a member out of a wishlist after a question: `ask` opens it; draw `question` in the screen.
 * After a failure the list may be stale.
 */
export function useDeleteItem(
  place: Place,
  onDeleted: (item: StagnantWishlistItem) => void,
  onFailure: () => void,
) {
  const { id, area } = place;
  const deleteItem = idempotentWrite({
    keyOf: ({ SL_NO }: StagnantWishlistItem) => `removal of ${SL_NO} from wishlist ${id}`,
    send: async ({ SL_NO }) => {
      const item = { wishlistId: String(id), memKeysToDelete: [String(SL_NO)] };
      const body = compactObject({ ...item, ...uiArea(area) });
      return messageOf(await postAPI(URLS.deleteStagWishlistItemURL, { body }));
    },
    look: async ({ SL_NO }, _sent, signal) =>
      (await findInWishlist(place, SL_NO, signal)) ? NOT_ARRIVED : ARRIVED,
  });
  return useQuestion({
    wording: (_item: StagnantWishlistItem) => ({
      title: 'Are you sure you want to delete this Item?',
      confirmTitle: 'Yes, delete',
    }),
    write: deleteItem,
    onDone: (text, item) => {
      showSuccess(text, 'Deleted');
      onDeleted(item);
    },
    onFailure,
  });
}
