import { ALL } from './records';

/** The role types of the workers whose reaches can be counted. */
export const roleTypes = [ALL, 'SPR', 'JK', 'ADJ', 'NON-WORKER'];

/** Adds a choice, or removes it if it was chosen already. */
export const toggled = (chosen: string[], one: string) =>
  chosen.includes(one) ? chosen.filter((other) => other !== one) : [...chosen, one];

/** "ALL" excludes the other types, and replaces them once all of them are chosen. */
export function toggledRoleType(chosen: string[], type: string) {
  if (type === ALL) return [ALL];
  const next = toggled(
    chosen.filter((one) => one !== ALL),
    type,
  );
  return next.length === roleTypes.length - 1 ? [ALL] : next;
}
