import { SOMETHING_WENT_WRONG } from '@/common/toast';
import { openSalted } from '@/platform/answer-cipher';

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

function readable<Body>(body: Body | undefined): Body {
  if (body === undefined || body === null || body === '') throw new Error(SOMETHING_WENT_WRONG);
  return body;
}

/** The payload of an answer. An answer without a body that can be read counts as a failure. */
export const dataOf = <Data>(body: Answer<Data> | undefined): Data => readable(body).data;

/** The text that the service sends along with a success. */
export const messageOf = (body: Answer<unknown> | undefined): string => {
  const { message } = readable(body);
  return typeof message === 'string' ? message : '';
};

/** For a write whose answer tells nothing more: some other server's page is no success. */
export async function expectDone(answer: Promise<unknown>) {
  if ((await answer) === undefined) throw new Error(SOMETHING_WENT_WRONG);
}
