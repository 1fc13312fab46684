import { messageOf } from '@/api/answers';
import { getData, patchAPI, postAPI } from '@/api/client';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { compactObject } from '@/common/form';
import { dispatchAction, STAGNANT_ACTION } from '@/session/event-bus';
import { useIsMe } from '@/session/use-is-me';
import { takePosition } from '@/shared-views/reach/use-location-gate';

import type { VisitedMember } from '../records';
import { bodyOf, type VisitForm, type VisitHistoryRecord, type VisitStart } from './records';

const placeOf = ({ state_name, district_name }: VisitedMember) => ({
  uiState: state_name,
  uiDistrict: district_name,
});

/** All visits to a member, the signed-in worker's own first. */
export function useVisitHistory(applied: Applied<VisitedMember> | null) {
  const isMe = useIsMe();
  const isOwn = ({ user_id }: VisitHistoryRecord) => isMe(user_id);
  const list = usePagedList({
    name: 'visits',
    applied,
    load: async (member, _page, signal) => {
      const query = compactObject({ memKey: member.SL_NO, ...placeOf(member) });
      type Visits = VisitHistoryRecord[] | undefined;
      const visits = (await getData<Visits>(URLS.fetchVisitHistory, { query, signal })) ?? [];
      return [...visits.filter(isOwn), ...visits.filter((visit) => !isOwn(visit))];
    },
    pageSize: Infinity,
    keepRows: true,
  });
  return { ...list, own: list.rows.find(isOwn) };
}

/** Records a visit where the worker stands, or sends an earlier one anew. */
export async function sendVisit(member: VisitedMember, form: VisitForm, start: VisitStart) {
  const body = bodyOf(form, member, start);
  if (start.record) return messageOf(await patchAPI(URLS.updateVisitData, { body }));
  const { lat, long } = await takePosition();
  const visit = { ...body, latitude: lat, longitude: long };
  const text = messageOf(await postAPI(URLS.addVisitData, { body: visit }));
  // Also when the worker has left the form meanwhile.
  dispatchAction({ type: STAGNANT_ACTION.ADD_VISIT, payload: member.SL_NO });
  return text;
}

/** The number in full; the service is told that the user has agreed to the notice. */
export const fetchVisitContact = (member: VisitedMember, signal: AbortSignal) =>
  getData<string | null>(URLS.getVisitContact, {
    query: { ...placeOf(member), memKey: member.SL_NO },
    signal,
  });
