import { showNotice } from '@/common/notice';

import { cancelled, isUnreached, makeApiError } from './api-error';
import { cancelOnSignOut } from './cancel-on-sign-out';
import { isCancelled } from './failures';

const refusable = new WeakSet<AbortSignal>();

/**
 * Marks reads that the app makes only as a precaution, for instance to see whether a colleague was
 * first. The service may refuse them to a user who may write, so their 403 ends no session.
 */
export function allowRefusal(signal: AbortSignal) {
  refusable.add(signal);
  return signal;
}

export const allowsRefusal = (signal: AbortSignal | undefined) =>
  signal !== undefined && refusable.has(signal);

const conflicts = new WeakSet<object>();

/**
 * Creates the error that holds a write back for a definite reason, such as that a colleague was
 * first. The service's own refusals aren't conflicts.
 */
export function conflict(message: string) {
  const error = makeApiError(409, { message });
  conflicts.add(error);
  return error;
}

/**
 * Holds a write back until the user has read why and presses again. It uses a dialog, because a
 * toast may be replaced before it is read.
 */
export function abortWithNotice(title: string, text: string): never {
  showNotice(title, text);
  throw cancelled();
}

/**
 * Runs a read that the app makes only as a precaution. Only a definite reason may hold a write
 * back, so a refused or unreadable answer gives undefined. Rejects with a conflict, as cancelled,
 * or when the service can't be reached.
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
