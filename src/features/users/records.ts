import type { RoleLocationEntry } from '@/session/records';

/** One area in which a user works at one level. */
export type RoleArea = RoleLocationEntry & {
  durlm_id: number | string;
  durlm_country: string;
};

/** Whether a part of a role's area stands for all states, or for all districts of one. */
export const isWholeArea = (name?: string | null) => !name || name === 'null';
