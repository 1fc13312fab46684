import { useEffect } from 'react';

import { messageOf } from '@/api/answers';
import { getData, getRows, patchAPI, postAPI } from '@/api/client';
import { idempotentWrite, NOT_ARRIVED } from '@/api/idempotent-write';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { compactObject, fillIn } from '@/common/form';
import { dispatchAction, STAGNANT_ACTION } from '@/session/event-bus';
import { useIsMe } from '@/session/use-is-me';
import { takePosition } from '@/shared-views/reach/use-location-gate';

import { placeOf } from '../queries';
import type { VisitedMember } from '../records';
import {
  bodyOf,
  formOf,
  isStored,
  visitGroups,
  type VisitForm,
  type VisitHistoryRecord,
  type VisitStart,
} from './records';

const fetchVisits = (member: VisitedMember, signal: AbortSignal) =>
  getRows<VisitHistoryRecord>(URLS.fetchVisitHistory, {
    query: compactObject({ memKey: member.SL_NO, ...placeOf(member) }),
    signal,
  });

function useIsOwn() {
  const isMe = useIsMe();
  return ({ user_id }: VisitHistoryRecord) => isMe(user_id);
}

/** All visits to a member, the signed-in worker's own first. */
export function useVisitHistory(applied: Applied<VisitedMember> | null) {
  const isOwn = useIsOwn();
  const list = usePagedList({
    name: 'visits',
    applied,
    load: async (member, _page, signal) => {
      const visits = await fetchVisits(member, signal);
      return [...visits.filter(isOwn), ...visits.filter((visit) => !isOwn(visit))];
    },
    pageSize: Infinity,
  });
  const own = list.rows.find(isOwn);
  // If the response to a visit was lost, the mounted lists hear of the visit here.
  const visited = own && applied?.query.SL_NO;
  useEffect(() => {
    if (visited) dispatchAction({ type: STAGNANT_ACTION.ADD_VISIT, payload: visited });
  }, [visited]);
  return { ...list, own };
}

type Sent = {
  text: string;
  /** The visit as the service has it now. */
  visit: VisitForm;
};

/** Records a new visit, with the worker's position. */
async function recordVisit(
  member: VisitedMember,
  visit: VisitForm,
  start: VisitStart,
): Promise<Sent> {
  const { lat, long } = await takePosition();
  const body = { ...bodyOf(visit, member, start), latitude: lat, longitude: long };
  return { text: messageOf(await postAPI(URLS.addVisitData, { body })), visit };
}

async function rewriteVisit(
  member: VisitedMember,
  visit: VisitForm,
  record: VisitHistoryRecord,
): Promise<Sent> {
  const body = bodyOf(visit, member, { record });
  return { text: messageOf(await patchAPI(URLS.updateVisitData, { body })), visit };
}

/** The name under which a visit is kept until it has arrived. */
export const VISIT = 'visit';

/** Sends a new visit, or an edit of the worker's earlier one. He has one at most. */
export function useSendVisit(
  member: VisitedMember,
  start: VisitStart,
  earlier: VisitHistoryRecord | undefined,
) {
  const isOwn = useIsOwn();
  const write = idempotentWrite({
    keyOf: () => `visit to ${member.SL_NO}`,
    send: (form: VisitForm) =>
      earlier ? rewriteVisit(member, form, earlier) : recordVisit(member, form, start),
    // The history may have failed to load, so an earlier visit may be missing from it.
    looksFirst: !earlier,
    look: async (form, sent, signal) => {
      const stored = (await fetchVisits(member, signal)).find(isOwn);
      if (!stored) return NOT_ARRIVED;
      if (isStored(form, member, stored)) return { text: '', visit: form };
      if (earlier) return NOT_ARRIVED;
      // The worker may have edited the form since the try that got through.
      const isFromHere = sent.some((tried) => isStored(tried, member, stored));
      const visit = isFromHere ? form : fillIn(formOf({ record: stored }), form, visitGroups);
      return () => rewriteVisit(member, visit, stored);
    },
  });
  return async (form: VisitForm) => {
    const result = await write(form);
    // Here and not in `onSuccess`, so that it also runs after the form has unmounted.
    dispatchAction({ type: STAGNANT_ACTION.ADD_VISIT, payload: member.SL_NO });
    return result;
  };
}

/** The member's phone number in full. */
export const fetchVisitContact = (member: VisitedMember, signal: AbortSignal) =>
  getData<string | null>(URLS.getVisitContact, {
    query: { ...placeOf(member), memKey: member.SL_NO },
    signal,
  });
