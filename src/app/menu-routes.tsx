import type { ComponentType } from 'react';

import { Defaulter } from '@/features/defaulters';
import { KX4_0, OblationDevotion, PanjaStatus, RAZI } from '@/features/member-services';
import { MastersearchScreen } from '@/features/member-search';
import { UpdateScreen } from '@/features/member-update';
import { KXNF } from '@/features/members-not-found';
import { MergeData, MergeFC } from '@/features/merges';
import { OblateRegister } from '@/features/oblate-register';
import { FindDetails, NamesToUpdate } from '@/features/phil-records';
import { ReviewDataScreen } from '@/features/review';
import { MandirBills, SettlementSlips } from '@/features/settlements';
import { GlobalWishlist, PrintAndMonitorScreen } from '@/features/stagnant-members';
import { DashboardScreen } from '@/features/statistics';
import { ManageUser, NoticesScreen, PointOfContact, Profilesettings } from '@/features/users';
import { WorkHistoryScreen } from '@/features/work-history';
import { RitwikiAccount } from '@/features/worker-account';

/**
 * The side menu's routes, the start screen first. Each is a getter for the root screen of one
 * feature: calling it loads the feature's code (see `inlineRequires` in metro.config.js).
 */
export const menuRoutes: Record<string, () => ComponentType> = {
  Statistics: () => DashboardScreen,
  Update: () => UpdateScreen,
  namesToupdate: () => NamesToUpdate,
  findDatails: () => FindDetails,
  'Merge FC': () => MergeFC,
  'Oblate register': () => OblateRegister,
  'Work History': () => WorkHistoryScreen,
  'Master search': () => MastersearchScreen,
  'Defaulter list': () => Defaulter,
  PrintAndMonitor: () => PrintAndMonitorScreen,
  'Review Data': () => ReviewDataScreen,
  view_notifications: () => NoticesScreen,
  KXNF: () => KXNF,
  'Manage users': () => ManageUser,
  'Profile settings': () => Profilesettings,
  PointOfContact: () => PointOfContact,
  'kx-4-0': () => KX4_0,
  ritwiki_account: () => RitwikiAccount,
  prvrt_account: () => RitwikiAccount,
  oblation_devotion: () => OblationDevotion,
  razi: () => RAZI,
  panja_details: () => PanjaStatus,
  vod_unsettled: () => SettlementSlips,
  mandir_bill_unsettled: () => MandirBills,
  merge_data: () => MergeData,
  global_wishlists: () => GlobalWishlist,
};
