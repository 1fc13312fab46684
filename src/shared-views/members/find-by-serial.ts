import { postData } from '@/api/client';
import { URLS } from '@/api/urls';

import type { MemberSearchResult } from './records';

/** The members with a serial number, one or none; null where the service sends no list at all. */
export const findBySerial = async (memberKey: string | number, signal: AbortSignal) =>
  (await postData<MemberSearchResult[] | undefined>(URLS.memSearchURL, {
    body: { memberKey },
    signal,
  })) ?? null;
