import { getRows } from '@/api/client';
import { URLS } from '@/api/urls';
import { joinNames } from '@/common/text';
import type { FamilyCodeMember } from '@/session/records';

/** The persons whom the offerings know under a family code; none where nobody has it. */
export const familyMembers = (familyCode: string, signal: AbortSignal) =>
  getRows<FamilyCodeMember>(URLS.verifyFCUpdate, {
    path: { fc: familyCode },
    signal,
  });

/** A person's name and surname, as far as the offerings know them. */
export const nameOf = ({ mem_name, mem_surname }: FamilyCodeMember) =>
  joinNames(mem_name, mem_surname);
