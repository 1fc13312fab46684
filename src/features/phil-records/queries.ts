import { messageOf } from '@/api/answers';
import { cancelled } from '@/api/api-error';
import { getRows, patchAPI, postAPI, type Request } from '@/api/client';
import { findInPages } from '@/api/find-in-pages';
import { ARRIVED, idempotentWrite, NOT_ARRIVED } from '@/api/idempotent-write';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { conflict, readIfAllowed } from '@/api/write-checks';
import { trimmed } from '@/common/text';
import { workerName } from '@/shared-views/areas/places';
import { uiArea, type Area } from '@/shared-views/areas/records';
import { findMember } from '@/shared-views/members/find-by-serial';
import { MERGED } from '@/shared-views/members/record-status';

import {
  corrected,
  givenSince,
  matchedSince,
  type Changes,
  type Correction,
  type Handover,
  type PhilRecord,
  type RecordInArea,
} from './records';

/** These screens report successes and failures in the simple toast. */
export const inSimpleToast = { simple: true };

export type Asked = Pick<Request, 'path' | 'query'>;

/** A list in which a single row is looked for. */
export type Source = Asked & { url: string };

/** A record, and the list from which the user opened it. */
export type Listed = RecordInArea & { source: Source };

/** A paginated list of rows with an id. `pageSize: Infinity` for endpoints without pagination. */
export const useRows = <Row extends { id: number }, Query>(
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
    meta: inSimpleToast,
  });

export const inArea = (area: Area, pageNo?: number): Asked => ({
  query: { ...uiArea(area), pageNo },
});

export type NamesQuery = Area & {
  /** Undefined for both assigned and free records. */
  assigned?: boolean;
  name: string;
  address: string;
  pincode: string;
};

/** The phil records of a district, each to be matched with its member. */
export const useNames = (applied: Applied<NamesQuery>) =>
  useRows<PhilRecord, NamesQuery>(
    URLS.namesAllURL,
    applied,
    ({ assigned, name, address, pincode, state, district }, pageNo) => ({
      query: {
        assigned,
        ...trimmed({ name, address, pincode }),
        pageNo,
        uiState: state,
        uiDistrict: district,
      },
    }),
  );

/** The records assigned to the user. */
export const useAssigned = (applied: Applied<Area> | null) =>
  useRows<PhilRecord, Area>(URLS.findAssignedDataURL, applied, inArea);

export const assignedIn = (area: Area): Source => ({
  url: URLS.findAssignedDataURL,
  ...inArea(area),
});

/** The records whose members can't be found. */
export const useNotFound = (applied: Applied<Area>) =>
  useRows<PhilRecord, Area>(URLS.userUnTrackableURL, applied, inArea);

/** Reserves a record for the user, either to search for its member or to edit it. */
export const pickRecord = async ({ id }: PhilRecord, toSearch: boolean, { state }: Area) =>
  messageOf(
    await patchAPI(URLS.pickingsURL, {
      path: { memcode: id },
      body: { memCode: id, userAction: toSearch ? 'M' : undefined, uiState: state },
    }),
  );

/** Saves a correction. An empty serial number removes the match. */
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

/** The current version of a row. Undefined once it has left its list. */
export const findRow = <Row extends { id: number }>(
  { id }: Row,
  { url, path, query }: Source,
  signal: AbortSignal,
) =>
  findInPages(
    (pageNo) => getRows<Row>(url, { path, query: { ...query, pageNo }, signal }),
    (row) => row.id,
    id,
  );

/** The current version of a record of "Names to update". Undefined if the service finds none. */
export async function findRecord(record: PhilRecord, area: Area, signal: AbortSignal) {
  const { mNm, pin } = record;
  const find = (name: string) => {
    const query = { ...uiArea(area), name, address: '', pincode: pin ?? '' };
    return findRow(record, { url: URLS.namesAllURL, query }, signal);
  };
  // A service that compares first names and surnames separately finds nobody by the full name: look
  // again without a name. Without a PIN code, that would read a whole district.
  return (await find(mNm ?? '')) ?? (pin ? find('') : undefined);
}

/**
 * Saves the user's edits. The service overwrites the whole record, and a colleague may have matched
 * or corrected it since the form was opened. To avoid a lost update, the other fields are refetched
 * first.
 */
export async function correctRecord(listed: PhilRecord, changes: Changes, area: Area) {
  const now = await readIfAllowed((signal) => findRecord(listed, area, signal));
  const saved = corrected(now ?? listed, changes);
  return { message: await saveRecord(listed, saved, area), saved };
}

type Since = (listed: PhilRecord, now: PhilRecord) => string | undefined;

/** Rejects if a colleague has changed the record since it was listed; `since` tells how. */
async function expectUntouched(
  listed: PhilRecord,
  look: Promise<PhilRecord | undefined>,
  since: Since,
) {
  const now = await look;
  const news = now && since(listed, now);
  if (news) throw conflict(news);
}

export type Match = RecordInArea & {
  serialNo: string;
  /**
   * Called with the family code if the member is already matched with another phil record; nothing
   * is sent then. Without `ask`, the match is sent all the same.
   */
  ask?: (familyCode: string) => void;
};

async function expectFree({ record, serialNo, ask }: Match, signal: AbortSignal) {
  const member = await findMember(serialNo, signal);
  const { recordStatus, primaryMemKey, phlMemberCode, memberFamilyCode } = member ?? {};
  if (Number(recordStatus) === MERGED && primaryMemKey) {
    throw conflict(`${serialNo} has been merged into ${primaryMemKey}. Please select that one.`);
  }
  const other = Number(phlMemberCode);
  if (!ask || !other || other === Number(record.id)) return;
  ask(memberFamilyCode || '--');
  throw cancelled();
}

/** Matches a record with the member of this serial number. */
export const matchRecord = idempotentWrite({
  keyOf: ({ record }: Match) => `match of phil record ${record.id}`,
  check: async (match, signal) => {
    const { record, area } = match;
    await expectUntouched(record, findRecord(record, area, signal), matchedSince);
    await expectFree(match, signal);
  },
  send: ({ record, area, serialNo }) => saveRecord(record, { serialNo }, area),
  look: async ({ record, area, serialNo }, _sent, signal) =>
    String((await findRecord(record, area, signal))?.serialNo) === serialNo ? ARRIVED : NOT_ARRIVED,
});

export const assignRecord = idempotentWrite({
  keyOf: ({ subject }: Handover<PhilRecord>) => `worker of phil record ${subject.id}`,
  check: ({ subject, area }, signal) =>
    expectUntouched(subject, findRecord(subject, area, signal), givenSince),
  send: async ({ subject, worker, area }) =>
    messageOf(
      await postAPI(URLS.findAssignedDataURL, {
        query: { memCodes: JSON.stringify([subject.id]) },
        body: { assignedTo: worker.email_id, assignedToId: worker.id, ...uiArea(area) },
      }),
    ),
  look: async ({ subject, worker, area }, _sent, signal) =>
    (await findRecord(subject, area, signal))?.assignedFwId === workerName(worker)
      ? ARRIVED
      : NOT_ARRIVED,
});

/**
 * The current version of a record that is to be closed. Once a colleague has matched it and updated
 * the member, it has left the user's list, and is only in "Names to update".
 */
const findListed = async ({ record, area, source }: Listed, signal: AbortSignal) =>
  (await findRow(record, source, signal)) ?? findRecord(record, area, signal);

/**
 * Whether a list holds any rows. An empty one proves nothing: the service may also send it to a
 * user who may not read the list.
 */
const holdsOthers = async ({ url, path, query }: Source, signal: AbortSignal) =>
  (await getRows(url, { path, query: { ...query, pageNo: 1 }, signal })).length > 0;

/**
 * Rejects if a record was matched, closed or moved since it was listed. The user himself may have
 * done so, by another write whose answer was lost.
 */
async function expectOpen(listed: Listed, signal: AbortSignal) {
  const { record, area, source } = listed;
  const look = findListed(listed, signal);
  await expectUntouched(record, look, matchedSince);
  // Without a PIN code, the search by name may miss a record that is still open.
  if ((await look) || !record.pin) return;
  const names = { url: URLS.namesAllURL, ...inArea(area) };
  if ((await holdsOthers(source, signal)) || (await holdsOthers(names, signal))) {
    throw conflict('This record has been closed or moved meanwhile. Nothing was sent.');
  }
}

export const markNotFound = idempotentWrite({
  keyOf: ({ record }: Listed & { comments: string }) => `phil record ${record.id} not found`,
  check: expectOpen,
  send: async ({ record, comments }) =>
    messageOf(
      await patchAPI(URLS.dataNotFoundURL, { path: { memberCode: record.id }, body: { comments } }),
    ),
  look: async ({ record, area }, _sent, signal) =>
    (await findRow(record, { url: URLS.userUnTrackableURL, ...inArea(area) }, signal))
      ? ARRIVED
      : NOT_ARRIVED,
  typed: ({ comments }) => comments,
});

const hasLeft = async (
  { record, source }: Listed,
  _sent: readonly Listed[],
  signal: AbortSignal,
) => ((await findRow(record, source, signal)) ? NOT_ARRIVED : ARRIVED);

/** Closes a record whose person lives in another country, or was never initiated. */
export const markOutside = idempotentWrite({
  keyOf: ({ record }: Listed & { status: 'oc' | 'ni' }) => `phil record ${record.id} outside`,
  check: expectOpen,
  send: async ({ record, status }) =>
    messageOf(
      await patchAPI(URLS.nonInitiatedAndOCountryURL, {
        path: { memberCode: record.id },
        body: { status },
      }),
    ),
  look: hasLeft,
  typed: ({ status }) => status,
});

export const migrateRecord = idempotentWrite({
  keyOf: ({ record }: Listed & { to: Area }) => `migration of phil record ${record.id}`,
  check: expectOpen,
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
  typed: ({ to }) => to,
});
