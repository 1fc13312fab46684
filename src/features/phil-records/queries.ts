import { messageOf } from '@/api/answers';
import { makeApiError } from '@/api/api-error';
import { deleteAPI, getRows, patchAPI, postAPI, type Request } from '@/api/client';
import { findInPages } from '@/api/find-in-pages';
import type { QueryParams } from '@/api/request-url';
import { sentOnce } from '@/api/sent-once';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { workerName } from '@/shared-views/areas/places';
import { uiArea, type Area } from '@/shared-views/areas/records';
import type { Wishlist } from '@/shared-views/wishlists/wishlist';

import {
  corrected,
  givenSince,
  isOffered,
  matchedSince,
  type About,
  type Changes,
  type Correction,
  type Gift,
  type PhilRecord,
  type PhilWishlist,
  type WishlistTransferRequest,
} from './records';

/** These screens tell what went through and what didn't in the simple toast. */
export const told = { simple: true };

const PHL = { listType: 'PHL' };

type Asked = Pick<Request, 'path' | 'query'>;

/** A paginated list of rows with an id. `pageSize: Infinity` for endpoints without pagination. */
const useRows = <Row extends { id: number }, Query>(
  url: string,
  applied: Applied<Query> | null,
  ask: (query: Query, pageNo: number) => Asked,
  pageSize?: number,
) =>
  usePagedList({
    name: url,
    applied,
    load: (query, pageNo, signal) => getRows<Row>(url, { ...ask(query, pageNo), signal }),
    idOf: ({ id }) => id,
    pageSize,
    meta: told,
  });

const inArea = (area: Area, pageNo?: number): Asked => ({ query: { ...uiArea(area), pageNo } });

export type NamesQuery = Area & {
  /** Without it assigned records and free ones. */
  assigned?: boolean;
  name: string;
  address: string;
  pincode: string;
};

/** The phil records of a district whose members are to be found. */
export const useNames = (applied: Applied<NamesQuery>) =>
  useRows<PhilRecord, NamesQuery>(
    URLS.namesAllURL,
    applied,
    ({ assigned, name, address, pincode, state, district }, pageNo) => ({
      query: { assigned, name, address, pincode, pageNo, uiState: state, uiDistrict: district },
    }),
  );

/** The records on which the user works. */
export const useAssigned = (applied: Applied<Area> | null) =>
  useRows<PhilRecord, Area>(URLS.findAssignedDataURL, applied, inArea);

/** The records whose members can't be found. */
export const useNotFound = (applied: Applied<Area>) =>
  useRows<PhilRecord, Area>(URLS.userUnTrackableURL, applied, inArea);

/** The wishlists that other workers want to hand over to the user. */
export const useTransferRequests = (applied: Applied<Area>) =>
  useRows<WishlistTransferRequest, Area>(URLS.requestedWishlistURL, applied, inArea);

const wishlistsIn = (area: Area): Asked => ({ query: { ...PHL, ...uiArea(area) } });

export const usePhilWishlists = (applied: Applied<Area> | null) =>
  useRows<PhilWishlist, Area>(URLS.viewAssignWishlistURL, applied, wishlistsIn, Infinity);

export const fetchPhilWishlists = (area: Area, signal?: AbortSignal) =>
  getRows<PhilWishlist>(URLS.viewAssignWishlistURL, { ...wishlistsIn(area), signal });

type ItemsQuery = { id: number; area: Area };

export const useWishlistItems = (applied: Applied<ItemsQuery> | null) =>
  useRows<PhilRecord, ItemsQuery>(URLS.viewWishlistItemURL, applied, ({ id, area }, pageNo) => ({
    path: { id },
    query: { ...PHL, pageNo, requested: false, ...uiArea(area) },
  }));

const offeredIn = ({ id }: WishlistTransferRequest): Asked => ({
  path: { id },
  query: { ...PHL, pageNo: 1, requested: true },
});

const fetchOffered = (request: WishlistTransferRequest) =>
  getRows<PhilRecord>(URLS.viewWishlistItemURL, offeredIn(request));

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

/** All records of a wishlist at once, or without one all favourites. */
export const fetchListed = (area: Area, wishlist?: ListId, signal?: AbortSignal) => {
  const all = { printAll: true, ...uiArea(area) };
  return wishlist
    ? getRows<PhilRecord>(URLS.viewWishlistItemURL, {
        path: { id: wishlist.id },
        query: { ...PHL, ...all },
        signal,
      })
    : getRows<PhilRecord>(URLS.addAndFetchFavouriteURL, { query: all, signal });
};

/** Reserves a record for the user; the service tells searching from editing. */
export const pickRecord = async ({ id }: PhilRecord, toSearch: boolean, { state }: Area) =>
  messageOf(
    await patchAPI(URLS.pickingsURL, {
      path: { memcode: id },
      body: { memCode: id, userAction: toSearch ? 'M' : undefined, uiState: state },
    }),
  );

/** Saves what is corrected; an empty serial number takes the match back. */
export const saveRecord = async (
  { id }: PhilRecord,
  { serialNo, contact, addr }: Correction,
  { state }: Area,
) =>
  messageOf(
    await patchAPI(URLS.saveChangePhildata, {
      path: { memCode: id },
      body: {
        kxwMemKey: serialNo ?? '',
        address: addr?.replace(/\*/g, ' '),
        contact_no: contact,
        uiState: state,
      },
    }),
  );

const findRow = <Row extends { id: number }>(
  { id }: Row,
  url: string,
  query: QueryParams,
  signal?: AbortSignal,
) =>
  findInPages(
    (pageNo) => getRows<Row>(url, { query: { ...query, pageNo }, signal }),
    (row) => row.id === id,
  );

/** The current version of a record. Undefined once it has left the lists of its area. */
const findRecord = (record: PhilRecord, area: Area, signal?: AbortSignal) => {
  const texts = { name: record.mNm ?? '', address: '', pincode: record.pin ?? '' };
  return findRow(record, URLS.namesAllURL, { ...uiArea(area), ...texts }, signal);
};

export async function fetchRecord(record: PhilRecord, area: Area, signal?: AbortSignal) {
  const now = await findRecord(record, area, signal);
  if (!now) throw makeApiError(404, { message: 'This record can’t be found any more' });
  return now;
}

/**
 * Saves the user's edits. The service overwrites the whole record, and a colleague may have matched
 * or corrected it since the form was opened. To avoid a lost update, the other fields are refetched
 * first.
 */
export async function correctRecord(record: PhilRecord, changes: Changes, area: Area) {
  const now = await fetchRecord(record, area);
  const saved = corrected(now, changes);
  return { message: await saveRecord(record, saved, area), saved };
}

type Since = (listed: PhilRecord, now: PhilRecord) => string | undefined;

/** Rejects if a colleague was first since the record was listed. A failed look refuses nothing. */
async function expectUntouched(record: PhilRecord, area: Area, since: Since) {
  const news = since(record, await fetchRecord(record, area).catch(() => record));
  if (news) throw makeApiError(409, { message: news });
}

/** Matches a record with the member of this serial number. */
export const matchRecord = sentOnce({
  keyOf: ({ record }: About & { serialNo: string }) => `match of phil record ${record.id}`,
  check: ({ record, area }) => expectUntouched(record, area, matchedSince),
  send: ({ record, area, serialNo }) => saveRecord(record, { serialNo }, area),
  look: async ({ record, area, serialNo }) =>
    String((await fetchRecord(record, area)).serialNo) === serialNo ? '' : null,
});

export const assignRecord = sentOnce({
  keyOf: ({ subject }: Gift<PhilRecord>) => `worker of phil record ${subject.id}`,
  check: ({ subject, area }) => expectUntouched(subject, area, givenSince),
  send: async ({ subject, worker, area }) =>
    messageOf(
      await postAPI(URLS.findAssignedDataURL, {
        query: { memCodes: JSON.stringify([subject.id]) },
        body: { assignedTo: worker.email_id, assignedToId: worker.id, ...uiArea(area) },
      }),
    ),
  look: async ({ subject, worker, area }) =>
    (await fetchRecord(subject, area)).assignedFwId === workerName(worker) ? '' : null,
});

export const markNotFound = sentOnce({
  keyOf: ({ record }: About & { comments: string }) => `phil record ${record.id} not found`,
  check: ({ record, area }) => expectUntouched(record, area, matchedSince),
  send: async ({ record, comments }) =>
    messageOf(
      await patchAPI(URLS.dataNotFoundURL, { path: { memberCode: record.id }, body: { comments } }),
    ),
  look: async ({ record, area }) =>
    (await findRow(record, URLS.userUnTrackableURL, uiArea(area))) ? '' : null,
});

const hasLeft = async ({ record, area }: About) => ((await findRecord(record, area)) ? null : '');

/** The person lives in another country, or was never initiated. */
export const markOutside = sentOnce({
  keyOf: ({ record }: About & { status: 'oc' | 'ni' }) => `phil record ${record.id} outside`,
  check: ({ record, area }) => expectUntouched(record, area, matchedSince),
  send: async ({ record, status }) =>
    messageOf(
      await patchAPI(URLS.nonInitiatedAndOCountryURL, {
        path: { memberCode: record.id },
        body: { status },
      }),
    ),
  look: hasLeft,
});

export const migrateRecord = sentOnce({
  keyOf: ({ record }: About & { to: Area }) => `migration of phil record ${record.id}`,
  send: async ({ record, area, to }) =>
    messageOf(
      await postAPI(URLS.dataMigrateURL, {
        body: {
          memberCode: record.id,
          currState: area.state,
          migrState: to.state,
          migrDistrict: to.district,
        },
      }),
    ),
  look: hasLeft,
});

/** Whether a wishlist holds a record by now, or without one the favourites do. */
const isListed = async ({ record, area }: About, wishlist?: ListId) =>
  (await fetchListed(area, wishlist)).some(({ id }) => id === record.id);

export const addFavourite = sentOnce({
  keyOf: ({ record }: About) => `phil favourite ${record.id}`,
  send: async ({ record, area }) =>
    messageOf(
      await postAPI(URLS.addAndFetchFavouriteURL, {
        body: { memCode: record.id, ...uiArea(area) },
      }),
    ),
  look: async (about) => ((await isListed(about)) ? '' : null),
});

export const removeFavourite = sentOnce({
  keyOf: ({ record }: About) => `removal of phil favourite ${record.id}`,
  send: async ({ record }) =>
    messageOf(await deleteAPI(URLS.deleteFavouriteURL, { path: { memberCode: record.id } })),
  look: async (about) => ((await isListed(about)) ? null : ''),
});

export const createWishlist = async (title: string, area: Area) =>
  messageOf(
    await postAPI(URLS.viewAssignWishlistURL, { body: { ...PHL, title, ...uiArea(area) } }),
  );

/** The current version of a wishlist. Undefined once it is deleted, or somebody else's. */
const fetchWishlist = async ({ id }: ListId, area: Area) =>
  (await fetchPhilWishlists(area)).find((wishlist) => wishlist.id === id);

/** Idempotent, but after a lost response the user would read of a failure. */
export const renameWishlist = sentOnce({
  keyOf: ({ wishlist }) => `name of phil wishlist ${wishlist.id}`,
  send: async ({ wishlist, title }: { wishlist: PhilWishlist; title: string; area: Area }) =>
    messageOf(
      await patchAPI(URLS.deleteAndeditWishlistURL, {
        path: { wishListID: wishlist.id },
        body: { ...PHL, title },
      }),
    ),
  look: async ({ wishlist, title, area }) =>
    (await fetchWishlist(wishlist, area))?.title === title ? '' : null,
});

export const deleteWishlist = sentOnce({
  keyOf: ({ wishlist }: { wishlist: PhilWishlist; area: Area }) =>
    `deletion of phil wishlist ${wishlist.id}`,
  send: async ({ wishlist }) =>
    messageOf(
      await deleteAPI(URLS.deleteAndeditWishlistURL, {
        path: { wishListID: wishlist.id },
        query: PHL,
      }),
    ),
  look: async ({ wishlist, area }) => ((await fetchWishlist(wishlist, area)) ? null : ''),
});

type Item = About & { wishlist: ListId };

export const addToWishlist = sentOnce({
  keyOf: ({ record, wishlist }: Item) => `phil record ${record.id} into ${wishlist.id}`,
  send: async ({ record, area, wishlist }) =>
    messageOf(
      await postAPI(URLS.viewWishlistItemURL, {
        path: { id: wishlist.id },
        body: { ...PHL, memberId: record.id, ...uiArea(area) },
      }),
    ),
  look: async (item) => ((await isListed(item, item.wishlist)) ? '' : null),
});

export const removeFromWishlist = sentOnce({
  keyOf: ({ record, wishlist }: Item) => `phil record ${record.id} out of ${wishlist.id}`,
  send: async ({ record, wishlist }) =>
    messageOf(
      await deleteAPI(URLS.deleteWishlistItemURL, {
        path: { id: wishlist.id, memberCode: record.id },
        query: PHL,
      }),
    ),
  look: async (item) => ((await isListed(item, item.wishlist)) ? null : ''),
});

export const transferWishlist = sentOnce({
  keyOf: ({ subject }: Gift<PhilWishlist>) => `transfer of phil wishlist ${subject.id}`,
  send: async ({ subject, worker, area }) =>
    messageOf(
      await postAPI(URLS.transferWishlistURL, {
        body: { userId: worker.id, wishlistId: subject.id, ...uiArea(area) },
      }),
    ),
  look: async ({ subject, worker, area }) => {
    const now = await fetchWishlist(subject, area);
    return now && isOffered(now) && now.transferredToName === workerName(worker) ? '' : null;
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
      // The service wants to know from whom it comes, not to whom it goes.
      body: {
        transferTo: request.transferedById,
        wishlistItemKey: record?.id ?? null,
        ...uiArea(area),
      },
    }),
  );

/** Takes over an offered wishlist or not. */
export const answerRequest = sentOnce({
  keyOf: ({ request }: Reply) => `answer to phil wishlist ${request.id}`,
  send: (reply) => sendReply(reply),
  // An answered request leaves the list, whatever the answer was: the worker may have changed his mind.
  look: async ({ request, area }, sent) =>
    (await findRow(request, URLS.requestedWishlistURL, uiArea(area)))
      ? null
      : answers[sent.at(-1)!.answer].arrived,
});

/** Refuses one record of an offered wishlist. */
export const refuseItem = sentOnce({
  keyOf: ({ request, record }: Omit<Reply, 'answer'> & { record: PhilRecord }) =>
    `refusal of ${record.id} in phil wishlist ${request.id}`,
  send: ({ record, ...reply }) => sendReply({ ...reply, answer: 'reject' }, record),
  look: async ({ request, record }) =>
    (await fetchOffered(request)).some(({ id }) => id === record.id) ? null : '',
});
