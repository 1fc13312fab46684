import { postData } from '@/api/client';
import { URLS } from '@/api/urls';

import type { MemberSearchResult } from './records';

/** The members with a serial number, one or none; null where the service sends no list at all. */
export async function findBySerial(memberKey: string | number, signal: AbortSignal) {
  const members = await postData<unknown>(URLS.memSearchURL, {
    body: { memberKey },
    onlyReads: true,
    signal,
  });
  return Array.isArray(members) ? (members as MemberSearchResult[]) : null;
}
