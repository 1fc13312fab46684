import { isHtml, type Answer } from '@/api/answers';
import { parsed, safeDecrypt, send } from '@/api/client';
import { URLS } from '@/api/urls';

import type { SignInResult } from './records';

export const TRY_AGAIN = 'Something went wrong. Please try again.';
const SERVERS_DOWN = 'We are extremely sorry! Our servers are currently down.';

const NO_ANSWER = {
  timeout: 'Request timed out. Please try again.',
  unreachable: 'Unable to connect to the server. Please check your internet connection.',
};

/** The text of an error page: its first paragraph of the class "message". */
function pageMessage(html: string): string {
  const paragraph = /<p\b[^>]*\sclass=(["'])message\1[^>]*>([\s\S]*?)<\/p>/i.exec(html)?.[2] ?? '';
  return paragraph
    .replace(/<br\s*\/?>/gi, ' ')
    .replace(/<[^>]*>/g, '')
    .replace(/\s+/g, ' ')
    .trim();
}

const firstText = (body: unknown, members: string[]): string | undefined =>
  members
    .map((member) => (body as Record<string, unknown> | null)?.[member])
    .find((value): value is string => typeof value === 'string' && value.trim() !== '');

/** What the user reads when the service refuses a sign-in. */
function getApiErrorMessage(status: number, text: string): string {
  const body = safeDecrypt(text) ?? parsed(text);
  const isText = typeof body === 'string';
  if (status >= 500) {
    const message = isText ? isHtml(body) && pageMessage(body) : firstText(body, ['message']);
    return message || SERVERS_DOWN;
  }
  if (isText) return (!isHtml(body) && body) || TRY_AGAIN;
  return firstText(body, ['message', 'error', 'detail']) ?? TRY_AGAIN;
}

/**
 * The first step of sign-in. It is sent without a token and skips the request queue. Rejects with
 * the text for the user.
 */
export async function requestSignIn(email: string, password: string): Promise<SignInResult> {
  const outcome = await send(URLS.loginURL, 'POST', { email, password });
  if (outcome.kind !== 'answer') throw new Error(NO_ANSWER[outcome.kind]);
  const { status, text } = outcome;
  if (status < 200 || status >= 300) throw new Error(getApiErrorMessage(status, text));

  const answer = safeDecrypt(text) as Partial<Answer<SignInResult>> | undefined;
  const { accessToken, sessionId } = answer?.data ?? {};
  // Without either, the user isn't signed in and can't take a further step.
  if (!answer?.data || !(accessToken || sessionId)) throw new Error('Invalid login response');
  return answer.data;
}
