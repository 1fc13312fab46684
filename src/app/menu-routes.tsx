import { lazy, type ComponentType } from 'react';

import { featureStack } from '@/ui/feature-stack';

import { NotBuiltYet } from './not-built-yet';

/** A feature's code is read when its route is first opened. */
const later = (load: () => Promise<ComponentType>) => lazy(async () => ({ default: await load() }));

/** The side menu's routes, the start screen first. Each shows the root screen of one feature. */
export const menuRoutes: Record<string, ComponentType> = {
  Statistics: featureStack({ Dashboard: NotBuiltYet }),
  Update: NotBuiltYet,
  namesToupdate: NotBuiltYet,
  findDatails: NotBuiltYet,
  'Merge FC': NotBuiltYet,
  'Oblate register': NotBuiltYet,
  'Work History': NotBuiltYet,
  'Master search': later(async () => (await import('@/features/member-search')).MastersearchScreen),
  'Defaulter list': NotBuiltYet,
  PrintAndMonitor: NotBuiltYet,
  'Review Data': NotBuiltYet,
  view_notifications: NotBuiltYet,
  KXNF: NotBuiltYet,
  'Manage users': NotBuiltYet,
  'Profile settings': NotBuiltYet,
  PointOfContact: NotBuiltYet,
  'kx-4-0': NotBuiltYet,
  ritwiki_account: NotBuiltYet,
  prvrt_account: NotBuiltYet,
  oblation_devotion: NotBuiltYet,
  razi: NotBuiltYet,
  panja_details: NotBuiltYet,
  vod_unsettled: NotBuiltYet,
  mandir_bill_unsettled: NotBuiltYet,
  merge_data: NotBuiltYet,
  global_wishlists: NotBuiltYet,
};
