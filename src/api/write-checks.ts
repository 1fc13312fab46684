import { showNotice } from '@/common/notice';

import { cancelled, isUnreached, makeApiError } from './api-error';
import { cancelOnSignOut } from './cancel-on-sign-out';
import { isCancelled } from './failures';

const cautious = new WeakSet<AbortSignal>();

/**
 * Marks the reads that serve only the app's own caution, such as whether a colleague was first. The
 * service may refuse them to a user who may write all the same: their 403 ends no session.
 */
export function allowRefusal(signal: AbortSignal) {
  cautious.add(signal);
  return signal;
}

export const allowsRefusal = (signal: AbortSignal | undefined) =>
  signal !== undefined && cautious.has(signal);

const conflicts = new WeakSet<object>();

/**
 * The clear finding that holds a write back, such as that a colleague was first. The service's own
 * refusals are none.
 */
export function conflict(message: string) {
  const error = makeApiError(409, { message });
  conflicts.add(error);
  return error;
}

/**
 * Holds a write back until the user has read why, and presses again. In a dialog: the next toast would
 * replace another one unread.
 */
export function abortWithNotice(title: string, text: string): never {
  showNotice(title, text);
  throw cancelled();
}

/**
 * Asks the service something for the app's own caution. Only a clear finding may hold a write back:
 * an answer that is refused or unreadable is none, and gives undefined. Rejects with a conflict, or
 * where the service can't be reached.
 */
export const readIfAllowed = <Found>(ask: (signal: AbortSignal) => Promise<Found>) =>
  cancelOnSignOut(async () => {
    try {
      return await ask(allowRefusal(new AbortController().signal));
    } catch (failure) {
      const holdsBack = conflicts.has(failure as object) || isCancelled(failure);
      if (holdsBack || isUnreached(failure)) throw failure;
      return undefined;
    }
  });
