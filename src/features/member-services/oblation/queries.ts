import { useQuery } from '@tanstack/react-query';
import { useId } from 'react';

import { messageOf, rowsOf, type Answer } from '@/api/answers';
import { isOutcomeUnknown } from '@/api/api-error';
import { getAPI, patchAPI } from '@/api/client';
import { idempotentWrite, NOT_ARRIVED } from '@/api/idempotent-write';
import { inBackground } from '@/api/request-slots';
import { URLS } from '@/api/urls';
import { allowRefusal, readIfAllowed } from '@/api/write-checks';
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
export async function fetchFamilyPapers(familyCode: string, signal: AbortSignal) {
  const answer = await getAPI<Answer<unknown>>(URLS.getMemberPhlData, {
    query: { familyCode },
    signal,
  });
  return { message: messageOf(answer), data: rowsOf<MemberPhlRecord>(answer?.data) };
}

const RETRY_MS = 5000;

type OnRead = (family: MemberPhlRecord[]) => void;

/**
 * Silently reads a family again, until the service answers: after a lost response nothing else
 * tells that its cards are stale.
 */
export function useRefetchFamily(familyCode: string, onRead: OnRead) {
  const { refetch } = useQuery({
    queryKey: ['family papers', useId(), familyCode],
    queryFn: async ({ signal }) => {
      onRead((await fetchFamilyPapers(familyCode, allowRefusal(inBackground(signal)))).data);
      return null;
    },
    initialData: null,
    enabled: false,
    retry: (_tries, error) => isOutcomeUnknown(error),
    retryDelay: RETRY_MS,
    meta: { silent: true },
  });
  return () => void refetch();
}

export type Filing = {
  familyCode: string;
  /** With what he owes right before the papers are sent. */
  member: MemberPhlRecord;
  papers: TaxPapers;
};

async function readAgain({ familyCode, member }: Filing, signal: AbortSignal, onRead?: OnRead) {
  const { data } = await fetchFamilyPapers(familyCode, signal);
  onRead?.(data);
  return data.find(({ memberCode }) => memberCode === member.memberCode) ?? member;
}

/** Sends the papers still owed. The result says what the member owes now, and what wasn't sent. */
async function send({ member, papers }: Filing) {
  const owed = stillOwed(member, papers);
  const notSent = filedBefore(member, papers);
  if (!Object.values(owed).some(Boolean)) return { message: '', member, notSent };
  const body = createFormData(formOf(member, owed));
  const message = messageOf(await patchAPI(URLS.submitMemberPhlData, { body }));
  return { message, member: afterFiling(member, owed), notSent };
}

const fileOnce = idempotentWrite({
  keyOf: ({ member }) => `tax papers of ${member.memberCode}`,
  send,
  look: async (filing: Filing, tries, signal) => {
    const { member, papers } = tries.at(-1)!;
    const sent = stillOwed(member, papers);
    const now = await readAgain(filing, signal);
    if (!settles(member, sent) || settles(now, sent)) return NOT_ARRIVED;
    return () => send({ ...filing, member: now, papers: editedSince(sent, filing.papers) });
  },
});

/**
 * Files a member's papers, but never over those that a colleague has filed meanwhile. `onRead` gets
 * the family as it was read right before sending.
 */
export async function filePapers(filing: Filing, onRead?: OnRead) {
  const member = await readIfAllowed((signal) => readAgain(filing, signal, onRead));
  return fileOnce({ ...filing, member: member ?? filing.member });
}
