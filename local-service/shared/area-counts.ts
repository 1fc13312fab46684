import { count, type Area } from '../areas';
import type { Member } from '../records';
import type { Store } from '../store';
import type { User } from '../users';
import { isActive, isDefaulter, isInactive, isStagnant, memberFigures } from './members';
import { sharedWishlists } from './wishlists';

/** The figures of the areas one level below, as the service names them. */
export const areaCounts = (store: Store, user: User, area: Area) =>
  memberFigures(store, user, area, {
    total_devotees: (members) => members.length,
    total_active_count: count(isActive),
    total_inactive_count: count(isInactive),
    total_stagnant_data: count(isStagnant),
    total_defaulter_count: count((member: Member) => isDefaulter(store, member)),
    fw_completed: count((member: Member) => !isStagnant(member)),
  }).map((row) => ({ ...row, total_wishlists_count: sharedWishlists(store, row).length }));
