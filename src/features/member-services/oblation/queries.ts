import { messageOf, rowsOf, type Answer } from '@/api/answers';
import { getAPI, patchAPI } from '@/api/client';
import { URLS } from '@/api/urls';
import { createFormData } from '@/shared-views/documents/form-data';

import { formOf, type MemberPhlRecord, type TaxPapers } from './records';

/** The members of a family, with what the service says about them. */
export async function fetchFamilyPapers(familyCode: string, signal: AbortSignal) {
  const answer = await getAPI<Answer<unknown>>(URLS.getMemberPhlData, {
    query: { familyCode },
    signal,
  });
  return { message: messageOf(answer), data: rowsOf<MemberPhlRecord>(answer?.data) };
}

export const filePapers = async (member: MemberPhlRecord, papers: TaxPapers) =>
  messageOf(
    await patchAPI(URLS.submitMemberPhlData, { body: createFormData(formOf(member, papers)) }),
  );
