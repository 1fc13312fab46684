import { messageOf } from '@/api/answers';
import { makeApiError } from '@/api/api-error';
import { deleteAPI, getRows, patchAPI, postAPI, type Request } from '@/api/client';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { uiArea, type Area } from '@/shared-views/areas/records';
import type { FieldWorker } from '@/shared-views/areas/places';

import {
  corrected,
  type Changes,
  type Correction,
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

/** The records in a wishlist that another worker wants to hand over: one page only. */
export const useOfferedItems = (applied: Applied<WishlistTransferRequest> | null) =>
  useRows<PhilRecord, WishlistTransferRequest>(
    URLS.viewWishlistItemURL,
    applied,
    ({ id }, pageNo) => ({ path: { id }, query: { ...PHL, pageNo, requested: true } }),
    Infinity,
  );

export const useFavourites = (applied: Applied<Area> | null) =>
  useRows<PhilRecord, Area>(
    URLS.addAndFetchFavouriteURL,
    applied,
    (area) => inArea(area),
    Infinity,
  );

/** All records of a wishlist at once, or all favourites, to be printed. */
export const fetchToPrint = (signal: AbortSignal, area: Area, wishlist?: PhilWishlist) => {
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

/** A limit, as the endpoint may ignore the page number: the loop would never end. */
const MOST_PAGES = 10;

/**
 * The current version of a record. There is no endpoint for a single one, so it is looked for in
 * its list.
 */
export async function fetchRecord({ id, mNm, pin }: PhilRecord, area: Area, signal?: AbortSignal) {
  const texts = { name: mNm ?? '', address: '', pincode: pin ?? '' };
  for (let pageNo = 1; pageNo <= MOST_PAGES; pageNo += 1) {
    const query = { ...uiArea(area), ...texts, pageNo };
    const rows = await getRows<PhilRecord>(URLS.namesAllURL, { query, signal });
    const record = rows.find((row) => row.id === id);
    if (record) return record;
    if (!rows.length) break;
  }
  throw makeApiError(404, { message: 'This record can’t be found any more' });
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

export const assignRecord = async ({ id }: PhilRecord, worker: FieldWorker, area: Area) =>
  messageOf(
    await postAPI(URLS.findAssignedDataURL, {
      query: { memCodes: JSON.stringify([id]) },
      body: { assignedTo: worker.email_id, assignedToId: worker.id, ...uiArea(area) },
    }),
  );

export const markNotFound = async ({ id }: PhilRecord, comments: string) =>
  messageOf(await patchAPI(URLS.dataNotFoundURL, { path: { memberCode: id }, body: { comments } }));

/** The person lives in another country, or was never initiated. */
export const markOutside = async ({ id }: PhilRecord, status: 'oc' | 'ni') =>
  messageOf(
    await patchAPI(URLS.nonInitiatedAndOCountryURL, { path: { memberCode: id }, body: { status } }),
  );

export const migrateRecord = async ({ id }: PhilRecord, from: Area, to: Area) =>
  messageOf(
    await postAPI(URLS.dataMigrateURL, {
      body: {
        memberCode: id,
        currState: from.state,
        migrState: to.state,
        migrDistrict: to.district,
      },
    }),
  );

export const addFavourite = async ({ id }: PhilRecord, area: Area) =>
  messageOf(
    await postAPI(URLS.addAndFetchFavouriteURL, { body: { memCode: id, ...uiArea(area) } }),
  );

export const removeFavourite = async ({ id }: PhilRecord) =>
  messageOf(await deleteAPI(URLS.deleteFavouriteURL, { path: { memberCode: id } }));

export const createWishlist = async (title: string, area: Area) =>
  messageOf(
    await postAPI(URLS.viewAssignWishlistURL, { body: { ...PHL, title, ...uiArea(area) } }),
  );

export const renameWishlist = async ({ id }: PhilWishlist, title: string) =>
  messageOf(
    await patchAPI(URLS.deleteAndeditWishlistURL, {
      path: { wishListID: id },
      body: { ...PHL, title },
    }),
  );

export const deleteWishlist = async ({ id }: PhilWishlist) =>
  messageOf(
    await deleteAPI(URLS.deleteAndeditWishlistURL, { path: { wishListID: id }, query: PHL }),
  );

export const addToWishlist = async (id: string | number, record: PhilRecord, area: Area) =>
  messageOf(
    await postAPI(URLS.viewWishlistItemURL, {
      path: { id },
      body: { ...PHL, memberId: record.id, ...uiArea(area) },
    }),
  );

export const removeFromWishlist = async (wishlist: PhilWishlist, record: PhilRecord) =>
  messageOf(
    await deleteAPI(URLS.deleteWishlistItemURL, {
      path: { id: wishlist.id, memberCode: record.id },
      query: PHL,
    }),
  );

export const transferWishlist = async ({ id }: PhilWishlist, worker: FieldWorker, area: Area) =>
  messageOf(
    await postAPI(URLS.transferWishlistURL, {
      body: { userId: worker.id, wishlistId: id, ...uiArea(area) },
    }),
  );

const answers = { accept: URLS.acceptWishlistURL, reject: URLS.rejectWishlistURL };

/** Takes over an offered wishlist or not, or refuses one of its records. */
export const answerRequest = async (
  answer: keyof typeof answers,
  { id, transferedById }: WishlistTransferRequest,
  area: Area,
  record?: PhilRecord,
) =>
  messageOf(
    await postAPI(answers[answer], {
      path: { wishListID: id },
      // The service wants to know from whom it comes, not to whom it goes.
      body: {
        transferTo: transferedById,
        wishlistItemKey: record?.id ?? null,
        ...uiArea(area),
      },
    }),
  );
