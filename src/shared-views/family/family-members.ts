import { getData } from '@/api/client';
import { URLS } from '@/api/urls';
import type { FamilyCodeMember } from '@/session/records';

/** The persons whom the offerings know under a family code; none where nobody has it. */
export const familyMembers = async (familyCode: string, signal: AbortSignal) =>
  (await getData<FamilyCodeMember[] | undefined>(URLS.verifyFCUpdate, {
    path: { fc: familyCode },
    signal,
  })) ?? [];
