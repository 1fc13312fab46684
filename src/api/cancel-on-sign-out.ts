import { cancelled } from './api-error';
import { currentSession } from './token';

/** Throws `cancelled()` once the user has signed out. */
export type SessionCheck = () => void;

/** Returns a check for the present session: create it when the user presses. */
export function sessionCheck(): SessionCheck {
  const session = currentSession();
  return () => {
    if (session !== currentSession()) throw cancelled();
  };
}

/** Runs the work of a press. After a sign-out it rejects as cancelled, whatever the outcome. */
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
