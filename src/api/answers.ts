import { SOMETHING_WENT_WRONG } from '@/common/toast';
import { openSalted } from '@/platform/cipher';

import { config } from './urls';

/** The usual answer body, once decrypted. */
export type Answer<Data> = { data: Data; message?: string };

/** The value inside an encrypted answer text, or nothing when the text does not decrypt. */
export function decryptAES(text: string): unknown {
  try {
    // The service puts three filler characters after the eighth.
    return JSON.parse(openSalted(text.slice(0, 8) + text.slice(11), config.answerKey));
  } catch {
    return undefined;
  }
}

/** The payload of an answer. A read without one that can be read has failed. */
export function dataOf<Data>(body: Answer<Data> | undefined): Data {
  if (!body) throw new Error(SOMETHING_WENT_WRONG);
  return body.data;
}

/** The rows of a list in an answer, without empty ones; anything but a list counts as none. */
export const rowsOf = <Row>(list: unknown) =>
  Array.isArray(list) ? (list.filter((row) => row !== null) as Row[]) : [];

/**
 * What the service says to a write that went through, or nothing. An empty answer is a success: the
 * write would be sent twice if it counted as a failure. Some other server's page is none.
 */
export function messageOf(body: unknown): string {
  if (body === undefined) throw new Error(SOMETHING_WENT_WRONG);
  const message = (body as Partial<Answer<unknown>> | null)?.message;
  return typeof message === 'string' ? message : '';
}
