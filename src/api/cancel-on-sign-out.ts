import { cancelled } from './api-error';
import { currentSession } from './token';

/** Throws `cancelled()` once the user has signed out. */
export type SessionCheck = () => void;

/** A check for the present session: take it when the user presses. */
export function sessionCheck(): SessionCheck {
  const session = currentSession();
  return () => {
    if (session !== currentSession()) throw cancelled();
  };
}

/** Does what a press has begun. After a sign-out it ends as cancelled, whatever came of it. */
export async function cancelOnSignOut<Result>(work: (check: SessionCheck) => Promise<Result>) {
  const check = sessionCheck();
  try {
    const result = await work(check);
    check();
    return result;
  } catch (error) {
    check();
    throw error;
  }
}
