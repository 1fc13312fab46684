import { SOMETHING_WENT_WRONG } from '@/common/toast';
import { openSalted } from '@/platform/cipher';

import { config } from './urls';

/** The usual response body, after decryption. */
export type Answer<Data> = { data: Data; message?: string };

/** Decrypts a response. Undefined when it can't be decrypted or isn't JSON. */
export function decryptAES(text: string): unknown {
  try {
    // The service inserts three filler characters after the first eight.
    return JSON.parse(openSalted(text.slice(0, 8) + text.slice(11), config.answerKey));
  } catch {
    return undefined;
  }
}

/** Whether a response is an HTML page: from another server, such as a Wi-Fi login. */
export const isHtml = (text: string) => /^\s*<|<html/i.test(text);

/** The payload of a read. Throws if the response is empty or couldn't be decrypted. */
export function dataOf<Data>(body: Answer<Data> | undefined): Data {
  if (!body) throw new Error(SOMETHING_WENT_WRONG);
  return body.data;
}

/** The rows of a list in a response, without nulls. Anything but a list counts as an empty one. */
export const rowsOf = <Row>(list: unknown) =>
  Array.isArray(list) ? (list.filter((row) => row !== null) as Row[]) : [];

/**
 * The service's message after a successful write, '' without one. An empty response is a success:
 * if it counted as a failure, the user would retry and the write would be sent twice. Undefined
 * stands for the page of another server (see `isHtml`), which is a failure.
 */
export function messageOf(body: unknown): string {
  if (body === undefined) throw new Error(SOMETHING_WENT_WRONG);
  const message = (body as Partial<Answer<unknown>> | null)?.message;
  return typeof message === 'string' ? message : '';
}
