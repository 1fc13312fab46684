import { randomInt, randomUUID } from 'node:crypto';

import { Refusal } from '../operation';
import { defineRecords, removeRecords, type Store } from '../store';
import type { User } from '../users';

const MOST_CODES = 5;
const CODE_LASTS_MS = 600_000;

/** One step of a sign-in, a reset or a profile change. The app sends its id with the next one. */
type AccountStep = {
  id: string;
  user: User;
  /** The phone number or e-mail address that a code went to. */
  to?: string;
  code?: string;
  /** Until when the code counts. */
  until?: number;
  /** The code proves that the user belongs to this family. */
  familyCode?: string;
};

export const accountSteps = defineRecords<AccountStep>('account steps');

export function openStep(store: Store, user: User, known: Omit<AccountStep, 'id' | 'user'> = {}) {
  const id = randomUUID();
  accountSteps(store).push({ id, user, ...known });
  return id;
}

export function findStep(store: Store, id: unknown) {
  const step = accountSteps(store).find((one) => one.id === id);
  if (!step) throw new Refusal('This session has expired');
  return step;
}

/** Nothing is sent from here: the code is printed where the service runs. */
export function sendCode(store: Store, user: User, to: string) {
  const code = String(randomInt(100_000, 1_000_000));
  const sessionId = openStep(store, user, { to, code, until: Date.now() + CODE_LASTS_MS });
  store.announce(`Code for ${to}: ${code}`);
  const sent = accountSteps(store).filter((step) => step.to === to).length;
  return { sessionId, attemptsLeft: Math.max(0, MOST_CODES - sent) };
}

export function checkCode(store: Store, id: unknown, code: unknown): AccountStep {
  const step = findStep(store, id);
  if (step.code !== code) throw new Refusal('Invalid OTP');
  if (Date.now() > step.until!) throw new Refusal('This OTP has expired');
  return step;
}

/** The user has done what was asked of him; the codes sent for it are void. */
export function endSteps(store: Store, user: User) {
  removeRecords(accountSteps(store), (step) => step.user === user);
}
