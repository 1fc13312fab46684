import type { ComponentType } from 'react';

import { MastersearchScreen } from '@/features/member-search';
import { UpdateScreen } from '@/features/member-update';
import { featureStack } from '@/ui/feature-stack';

import { NotBuiltYet } from './not-built-yet';

/** The side menu's routes, the start screen first. Each shows the root screen of one feature. */
export const menuRoutes: Record<string, ComponentType> = {
  Statistics: featureStack({ Dashboard: NotBuiltYet }),
  Update: UpdateScreen,
  namesToupdate: NotBuiltYet,
  findDatails: NotBuiltYet,
  'Merge FC': NotBuiltYet,
  'Oblate register': NotBuiltYet,
  'Work History': NotBuiltYet,
  'Master search': MastersearchScreen,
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
