import { ALL } from './records';

/** Whose reaches count. */
export const roleTypes = [ALL, 'SPR', 'JK', 'ADJ', 'NON-WORKER'];

/** A second press gives a choice up. */
export const toggled = (chosen: string[], one: string) =>
  chosen.includes(one) ? chosen.filter((other) => other !== one) : [...chosen, one];

/** "ALL" stands alone, and for all the others together. */
export function toggledRoleType(chosen: string[], type: string) {
  if (type === ALL) return [ALL];
  const next = toggled(
    chosen.filter((one) => one !== ALL),
    type,
  );
  return next.length === roleTypes.length - 1 ? [ALL] : next;
}
