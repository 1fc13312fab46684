import { queryOptions } from '@tanstack/react-query';

import { messageOf } from '@/api/answers';
import { getAPI, getData, getRows, postAPI } from '@/api/client';
import { ARRIVED, idempotentWrite, NOT_ARRIVED } from '@/api/idempotent-write';
import { queryClient } from '@/api/query-client';
import { URLS } from '@/api/urls';
import { abortWithNotice, conflict } from '@/api/write-checks';
import { deepEqual } from '@/common/form';
import { SOMETHING_WENT_WRONG } from '@/common/toast';
import type { FamilyCodeMember } from '@/session/records';
import { nameOf } from '@/shared-views/family/family-members';
import { findBySerial } from '@/shared-views/members/find-by-serial';
import type { MergeHistoryRecord } from '@/shared-views/members/merge-card';

import {
  familyHistoryOf,
  isUntouched,
  primaryOf,
  type FamilyHistory,
  type Found,
  type MergeForm,
  type SerialHistory,
  type SlMergeHistory,
  type Subject,
} from './merge-data/records';
import type { MergeRequest } from './merge-data/request';
import { entryOf, isRequested, isSame, type Code, type MergeEligibility } from './records';

/**
 * The spread throws if an object comes in place of a list. Read as an empty list, it would hide
 * earlier requests, which could then be sent twice.
 */
const requestsOf = <Row>(list?: Row[] | null) => [...(list ?? [])];

/** Tells which removed items an earlier try has filed: requests can't be withdrawn here. */
function tellOfFormer(former: string[]) {
  if (!former.length) return;
  abortWithNotice(
    'Not sent yet',
    `Your earlier request had arrived, and stands: ${former.join(', ')}. To send this one as well, press the button once more.`,
  );
}

// Merge FC

/** The member with this serial number, and the family codes already requested for him. */
export async function fetchMergeable(serial: string, signal: AbortSignal) {
  const path = { memKey: serial };
  const { memberDetails, FCdata } = await getData<MergeEligibility>(URLS.checkMergeEligibility, {
    path,
    signal,
  });
  if (!memberDetails) throw new Error(SOMETHING_WENT_WRONG);
  return { member: { ...memberDetails, mem_key: serial }, rows: requestsOf(FCdata) };
}

export const fetchMergeHistory = (signal: AbortSignal) =>
  getRows<MergeHistoryRecord>(URLS.getFCMergeHistory, { signal });

export const findInPhilRecords = (familyCode: string, signal: AbortSignal) =>
  getRows<FamilyCodeMember>(URLS.getPhilDataforFCMerge, {
    path: { familyCode },
    signal,
  });

type FamilyMerge = { serial: string; people: FamilyCodeMember[] };

const postFamilyMerge = async ({ serial, people }: FamilyMerge) =>
  messageOf(
    await postAPI(URLS.submitMergeFC, {
      path: { memKey: serial },
      body: { fcData: people.map(entryOf), comments: '' },
    }),
  );

/** Asks to merge these persons' family codes into a member's record, each only once. */
export const requestFamilyMerge = idempotentWrite({
  keyOf: ({ serial }) => `merge of family codes into ${serial}`,
  send: postFamilyMerge,
  // A colleague may have asked for the same since the member was looked up.
  looksFirst: true,
  look: async ({ serial, people }, sent, signal) => {
    const { rows } = await fetchMergeable(serial, signal);
    const missing = people.filter((person) => !isRequested(person, rows));
    if (!missing.length) return ARRIVED;
    const isKept = ({ mem_key }: FamilyCodeMember) =>
      people.some((now) => isSame(now.mem_key, mem_key));
    const former = sent.at(-1)?.people.filter((one) => isRequested(one, rows) && !isKept(one));
    tellOfFormer((former ?? []).map(nameOf));
    if (missing.length === people.length) return NOT_ARRIVED;
    return () => postFamilyMerge({ serial, people: missing });
  },
  typed: ({ people }) => people,
});

// Merge data

/** Fails if the service accepts no request for this member. */
export const checkMember = async ({ mergeType, info }: Found, signal: AbortSignal) =>
  messageOf(
    mergeType === 'FC'
      ? await getAPI(URLS.checkFcMergeThroughSlReq, { path: { memKey: info.mk }, signal })
      : await getAPI(URLS.checkSlMergeReq, { query: { memKey: info.memberKey }, signal }),
  );

/** Fails if the service doesn't accept this person in any request. */
export const checkPerson = async ({ mem_family_code: fc, mem_key: mc }: FamilyCodeMember) =>
  messageOf(await getAPI(URLS.checkFcMergeReq, { query: { fc, mc }, signal: undefined }));

/** The service may send nothing at all where nobody has asked for a merge. */
async function fetchSerialMerges(
  memKey: Code,
  signal: AbortSignal | undefined,
): Promise<SlMergeHistory> {
  const query = { memKey };
  return (await getData<SlMergeHistory | null>(URLS.checkSlMergeReq, { query, signal })) ?? {};
}

/** Fails if this serial number is part of another merge. */
export async function checkSerial(memKey: number) {
  const { mergeDetails } = await fetchSerialMerges(memKey, undefined);
  if (mergeDetails?.length) throw new Error('This sl no. is either merged / requested.');
}

/**
 * What was merged with a member's serial number, or is to be. The history that the request begins
 * with, this one or `familyHistory`, tells which serial number the other one asks for.
 */
export const serialHistory = (subject: Subject) =>
  queryOptions({
    queryKey: ['serialHistory', subject.mergeType, subject.serial],
    queryFn: async ({ signal }): Promise<SerialHistory> => {
      const { merges: families } =
        subject.mergeType === 'FC'
          ? await queryClient.ensureQueryData(familyHistory(subject))
          : { merges: [] };
      const memKey = primaryOf(families)?.mem_key ?? subject.serial;
      const history = await fetchSerialMerges(memKey, signal);
      const { isPrimary = false, mergeDetails } = history;
      const primaryMemKey = history.primaryMemKey || null;
      const { record } = subject;
      const isOwn = isUntouched(history) && isSame(record?.memberKey, memKey);
      const records = isOwn ? [record!] : await findBySerial(primaryMemKey ?? memKey, signal);
      return { isPrimary, primaryMemKey, merges: requestsOf(mergeDetails), records: records ?? [] };
    },
    meta: { silentRefetch: true },
  });

export const familyHistory = (subject: Subject) =>
  queryOptions({
    queryKey: ['familyHistory', subject.mergeType, subject.serial],
    queryFn: async ({ signal }): Promise<FamilyHistory> => {
      const { primaryMemKey } =
        subject.mergeType === 'FC'
          ? { primaryMemKey: null }
          : await queryClient.ensureQueryData(serialHistory(subject));
      const path = { memKey: primaryMemKey ?? subject.serial };
      const answer = await getData<MergeEligibility | null>(URLS.checkFcMergeThroughSlReq, {
        path,
        signal,
      });
      return familyHistoryOf(answer ?? {}, subject);
    },
    meta: { silentRefetch: true },
  });

type Filing = { request: MergeRequest; form: MergeForm };

/** The serial numbers and persons of a request that the service has by now. */
async function filedOf({ request, form }: Filing, signal: AbortSignal) {
  const { slMergeReqData, fcMergeReqData } = request;
  const { serials, people } = form;
  const [serialMerges, familyMerges] = await Promise.all([
    slMergeReqData &&
      getData<SlMergeHistory>(URLS.checkSlMergeReq, {
        query: { memKey: slMergeReqData.mergeRequestMemKeys.at(-1) },
        signal,
      }),
    fcMergeReqData &&
      getData<MergeEligibility>(URLS.checkFcMergeThroughSlReq, {
        path: { memKey: fcMergeReqData.memKey },
        signal,
      }),
  ]);
  const earlier = {
    serials: requestsOf(serialMerges?.mergeDetails),
    families: requestsOf(familyMerges?.prevFCMergedata),
  };
  return [
    ...serials.filter(({ memberKey }) =>
      earlier.serials.some(({ memKey }) => isSame(memKey, memberKey)),
    ),
    ...people.filter((person) => isRequested(person, earlier.families)),
  ];
}

const codeOf = (part: Awaited<ReturnType<typeof filedOf>>[number]) =>
  String('mem_key' in part ? part.mem_family_code : part.memberKey);

/** Finds out whether a request without a response has arrived. */
async function findMergeRequest(filing: Filing, sent: readonly Filing[], signal: AbortSignal) {
  const parts = [...filing.form.serials, ...filing.form.people];
  const filed = await filedOf(filing, signal);
  if (filed.length === parts.length) return ARRIVED;
  const last = sent.at(-1);
  if (last && last !== filing) {
    const former = (await filedOf(last, signal)).filter(
      (one) => !parts.some((part) => deepEqual(part, one)),
    );
    tellOfFormer(former.map(codeOf));
  }
  if (!filed.length) return NOT_ARRIVED;
  throw conflict(`Already merged / requested: ${filed.map(codeOf).join(', ')}`);
}

export const sendMergeRequest = idempotentWrite({
  keyOf: ({ form }) => `merge request for ${form.subject.serial}`,
  // Meanwhile a colleague may have asked to merge these serials elsewhere, or into each other.
  check: async ({ form }, signal) => {
    for (const { memberKey } of form.serials) {
      const { mergeDetails } = await fetchSerialMerges(memberKey, signal);
      if (mergeDetails?.length) throw conflict(`Already merged / requested: ${memberKey}`);
    }
  },
  send: async ({ request }: Filing) =>
    messageOf(await postAPI(URLS.mergeSlAndFcReq, { body: request })),
  looksFirst: true,
  look: findMergeRequest,
  typed: ({ form }) => form,
});
