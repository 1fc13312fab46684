import { messageOf, rowsOf, type Answer } from '@/api/answers';
import { getAPI, patchAPI } from '@/api/client';
import { sentOnce } from '@/api/sent-once';
import { URLS } from '@/api/urls';
import { createFormData } from '@/shared-views/documents/form-data';

import {
  afterFiling,
  editedSince,
  filedBefore,
  formOf,
  settles,
  stillOwed,
  type MemberPhlRecord,
  type TaxPapers,
} from './records';

/** The members of a family, with what the service says about them. */
export async function fetchFamilyPapers(familyCode: string, signal?: AbortSignal) {
  const answer = await getAPI<Answer<unknown>>(URLS.getMemberPhlData, {
    query: { familyCode },
    signal,
  });
  return { message: messageOf(answer), data: rowsOf<MemberPhlRecord>(answer?.data) };
}

type Filing = {
  familyCode: string;
  /** With what he owes right before the papers are sent. */
  member: MemberPhlRecord;
  papers: TaxPapers;
};

async function readAgain({ familyCode, member }: Filing) {
  const { data } = await fetchFamilyPapers(familyCode);
  return data.find(({ memberCode }) => memberCode === member.memberCode) ?? member;
}

/** Sends what is still owed. The result says what he owes now, and which papers were not sent. */
async function send({ member, papers }: Filing) {
  const owed = stillOwed(member, papers);
  const notSent = filedBefore(member, papers);
  if (!Object.values(owed).some(Boolean)) return { message: '', member, notSent };
  const body = createFormData(formOf(member, owed));
  const message = messageOf(await patchAPI(URLS.submitMemberPhlData, { body }));
  return { message, member: afterFiling(member, owed), notSent };
}

const fileOnce = sentOnce({
  keyOf: ({ member }) => `tax papers of ${member.memberCode}`,
  send,
  look: async (filing: Filing, tries) => {
    const { member, papers } = tries.at(-1)!;
    const sent = stillOwed(member, papers);
    const now = await readAgain(filing);
    if (!settles(member, sent) || settles(now, sent)) return null;
    return send({ ...filing, member: now, papers: editedSince(sent, filing.papers) });
  },
});

/** Files a member's papers, but never over those that a colleague has filed meanwhile. */
export const filePapers = async (filing: Filing) =>
  fileOnce({ ...filing, member: await readAgain(filing) });
