import { postData } from '@/api/client';
import { URLS } from '@/api/urls';

import type { FamilyUpdateStatus } from '../members/records';

/** A family's members, each with the state of the record's update; null where no list is sent. */
export async function fetchFamilyUpdateStatus(familyCode: string, signal: AbortSignal) {
  const answer = await postData<{ memberList?: unknown } | undefined>(URLS.areYouUpdatedURL, {
    body: { familyCode },
    onlyReads: true,
    signal,
  });
  const members = answer?.memberList;
  return Array.isArray(members) ? (members as FamilyUpdateStatus[]) : null;
}
