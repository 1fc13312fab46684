import { messageOf } from '@/api/answers';
import { deleteAPI, getRows, patchAPI, postAPI } from '@/api/client';
import { ARRIVED, idempotentWrite, NOT_ARRIVED } from '@/api/idempotent-write';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { workerName } from '@/shared-views/areas/places';
import { uiArea, type Area } from '@/shared-views/areas/records';
import type { Wishlist } from '@/shared-views/wishlists/wishlist';

import { findRow, inArea, useRows, type Asked, type Source } from '../queries';
import {
  isOffered,
  type Handover,
  type PhilRecord,
  type PhilWishlist,
  type RecordInArea,
  type WishlistTransferRequest,
} from '../records';

const PHL = { listType: 'PHL' };

/** The wishlists that other workers want to hand over to the user. */
export const useTransferRequests = (applied: Applied<Area> | null) =>
  useRows<WishlistTransferRequest, Area>(URLS.requestedWishlistURL, applied, inArea);

const wishlistsIn = (area: Area): Asked => ({ query: { ...PHL, ...uiArea(area) } });

export const wishlistsKey = (area: Area) => [URLS.viewAssignWishlistURL, area];

export const usePhilWishlists = (applied: Applied<Area> | null) =>
  useRows<PhilWishlist, Area>(URLS.viewAssignWishlistURL, applied, wishlistsIn, Infinity);

export const fetchPhilWishlists = (area: Area, signal: AbortSignal) =>
  getRows<PhilWishlist>(URLS.viewAssignWishlistURL, { ...wishlistsIn(area), signal });

type ItemsQuery = { id: number; area: Area };

export const itemsIn = ({ id, area }: ItemsQuery, pageNo?: number): Source => ({
  url: URLS.viewWishlistItemURL,
  path: { id },
  query: { ...PHL, pageNo, requested: false, ...uiArea(area) },
});

export const useWishlistItems = (applied: Applied<ItemsQuery> | null) =>
  useRows<PhilRecord, ItemsQuery>(URLS.viewWishlistItemURL, applied, itemsIn);

const offeredIn = ({ id }: WishlistTransferRequest): Asked => ({
  path: { id },
  query: { ...PHL, pageNo: 1, requested: true },
});

const fetchOffered = (request: WishlistTransferRequest, signal: AbortSignal) =>
  getRows<PhilRecord>(URLS.viewWishlistItemURL, { ...offeredIn(request), signal });

/** The records in a wishlist that another worker wants to hand over: one page only. */
export const useOfferedItems = (applied: Applied<WishlistTransferRequest> | null) =>
  useRows<PhilRecord, WishlistTransferRequest>(
    URLS.viewWishlistItemURL,
    applied,
    offeredIn,
    Infinity,
  );

export const useFavourites = (applied: Applied<Area> | null) =>
  useRows<PhilRecord, Area>(
    URLS.addAndFetchFavouriteURL,
    applied,
    (area) => inArea(area),
    Infinity,
  );

type ListId = Pick<Wishlist, 'id'>;

/** All records of a wishlist at once; without a wishlist, all favourites. */
export const fetchListed = (area: Area, wishlist: ListId | undefined, signal: AbortSignal) => {
  const all = { printAll: true, ...uiArea(area) };
  return wishlist
    ? getRows<PhilRecord>(URLS.viewWishlistItemURL, {
        path: { id: wishlist.id },
        query: { ...PHL, ...all },
        signal,
      })
    : getRows<PhilRecord>(URLS.addAndFetchFavouriteURL, { query: all, signal });
};

/** Whether the record is in the wishlist by now; without a wishlist, in the favourites. */
const isListed = async (
  { record, area }: RecordInArea,
  wishlist: ListId | undefined,
  signal: AbortSignal,
) => (await fetchListed(area, wishlist, signal)).some(({ id }) => id === record.id);

export const addFavourite = idempotentWrite({
  keyOf: ({ record }: RecordInArea) => `phil favourite ${record.id}`,
  send: async ({ record, area }) =>
    messageOf(
      await postAPI(URLS.addAndFetchFavouriteURL, {
        body: { memCode: record.id, ...uiArea(area) },
      }),
    ),
  look: async (about, _sent, signal) =>
    (await isListed(about, undefined, signal)) ? ARRIVED : NOT_ARRIVED,
});

export const removeFavourite = async ({ id }: PhilRecord) =>
  messageOf(await deleteAPI(URLS.deleteFavouriteURL, { path: { memberCode: id } }));

export const createWishlist = async (title: string, area: Area) =>
  messageOf(
    await postAPI(URLS.viewAssignWishlistURL, { body: { ...PHL, title, ...uiArea(area) } }),
  );

/** The current version of a wishlist. Undefined once it is deleted, or somebody else's. */
const fetchWishlist = async ({ id }: ListId, area: Area, signal: AbortSignal) =>
  (await fetchPhilWishlists(area, signal)).find((wishlist) => wishlist.id === id);

export const renameWishlist = async ({ id }: PhilWishlist, title: string) =>
  messageOf(
    await patchAPI(URLS.deleteAndeditWishlistURL, {
      path: { wishListID: id },
      body: { ...PHL, title },
    }),
  );

export const deleteWishlist = idempotentWrite({
  keyOf: ({ wishlist }: { wishlist: PhilWishlist; area: Area }) =>
    `deletion of phil wishlist ${wishlist.id}`,
  send: async ({ wishlist }) =>
    messageOf(
      await deleteAPI(URLS.deleteAndeditWishlistURL, {
        path: { wishListID: wishlist.id },
        query: PHL,
      }),
    ),
  look: async ({ wishlist, area }, _sent, signal) =>
    (await fetchWishlist(wishlist, area, signal)) ? NOT_ARRIVED : ARRIVED,
});

type Item = RecordInArea & { wishlist: ListId };

export const addToWishlist = idempotentWrite({
  keyOf: ({ record, wishlist }: Item) => `phil record ${record.id} into ${wishlist.id}`,
  send: async ({ record, area, wishlist }) =>
    messageOf(
      await postAPI(URLS.viewWishlistItemURL, {
        path: { id: wishlist.id },
        body: { ...PHL, memberId: record.id, ...uiArea(area) },
      }),
    ),
  look: async (item, _sent, signal) =>
    (await isListed(item, item.wishlist, signal)) ? ARRIVED : NOT_ARRIVED,
});

export const removeFromWishlist = idempotentWrite({
  keyOf: ({ record, wishlist }: Item) => `phil record ${record.id} out of ${wishlist.id}`,
  send: async ({ record, wishlist }) =>
    messageOf(
      await deleteAPI(URLS.deleteWishlistItemURL, {
        path: { id: wishlist.id, memberCode: record.id },
        query: PHL,
      }),
    ),
  look: async (item, _sent, signal) =>
    (await isListed(item, item.wishlist, signal)) ? NOT_ARRIVED : ARRIVED,
});

export const transferWishlist = idempotentWrite({
  keyOf: ({ subject }: Handover<PhilWishlist>) => `transfer of phil wishlist ${subject.id}`,
  send: async ({ subject, worker, area }) =>
    messageOf(
      await postAPI(URLS.transferWishlistURL, {
        body: { userId: worker.id, wishlistId: subject.id, ...uiArea(area) },
      }),
    ),
  look: async ({ subject, worker, area }, _sent, signal) => {
    const now = await fetchWishlist(subject, area, signal);
    return now && isOffered(now) && now.transferredToName === workerName(worker)
      ? ARRIVED
      : NOT_ARRIVED;
  },
});

const answers = {
  accept: { url: URLS.acceptWishlistURL, arrived: 'You have accepted this wishlist' },
  reject: { url: URLS.rejectWishlistURL, arrived: 'You have rejected this wishlist' },
};

type Reply = { answer: keyof typeof answers; request: WishlistTransferRequest; area: Area };

const sendReply = async ({ answer, request, area }: Reply, record?: PhilRecord) =>
  messageOf(
    await postAPI(answers[answer].url, {
      path: { wishListID: request.id },
      // Despite its name, `transferTo` is the worker from whom the wishlist comes.
      body: {
        transferTo: request.transferedById,
        wishlistItemKey: record?.id ?? null,
        ...uiArea(area),
      },
    }),
  );

/** Accepts or rejects an offered wishlist. */
export const answerRequest = idempotentWrite({
  keyOf: ({ request }: Reply) => `answer to phil wishlist ${request.id}`,
  send: (reply) => sendReply(reply),
  // An answered request leaves the list, whatever the answer was. Report the one sent last: the
  // worker may have pressed the other button since.
  look: async ({ request, area }, sent, signal) =>
    (await findRow(request, { url: URLS.requestedWishlistURL, ...inArea(area) }, signal))
      ? NOT_ARRIVED
      : answers[sent.at(-1)!.answer].arrived,
});

/** Refuses one record of an offered wishlist. */
export const refuseItem = idempotentWrite({
  keyOf: ({ request, record }: Omit<Reply, 'answer'> & { record: PhilRecord }) =>
    `refusal of ${record.id} in phil wishlist ${request.id}`,
  send: ({ record, ...reply }) => sendReply({ ...reply, answer: 'reject' }, record),
  look: async ({ request, record }, _sent, signal) =>
    (await fetchOffered(request, signal)).some(({ id }) => id === record.id)
      ? NOT_ARRIVED
      : ARRIVED,
});
