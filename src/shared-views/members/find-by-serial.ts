import { postData } from '@/api/client';
import { URLS } from '@/api/urls';

import type { MemberSearchResult } from './records';

/** What the service finds for a serial number; null where it sends no list at all. */
export async function findBySerial(memberKey: string | number, signal: AbortSignal) {
  const members = await postData<unknown>(URLS.memSearchURL, {
    body: { memberKey },
    onlyReads: true,
    signal,
  });
  return Array.isArray(members) ? (members as MemberSearchResult[]) : null;
}

/** The member with this very number: the search may hit others too. */
export async function findMember(serial: string | number, signal: AbortSignal) {
  const hits = (await findBySerial(serial, signal)) ?? [];
  return hits.find(({ memberKey }) => String(memberKey) === String(serial));
}
