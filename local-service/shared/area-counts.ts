import { count, type Area } from '../areas';
import { statusCode, type Member, type RecordStatus } from '../records';
import type { Store } from '../store';
import type { User } from '../users';
import { isActive, isDefaulter, isInactive, isStagnant, memberFigures } from './members';
import { sharedWishlists } from './wishlists';

const countOf = (...statuses: RecordStatus[]) => {
  const codes = statuses.map(statusCode);
  return count(({ recordStatus }: Member) => codes.includes(recordStatus));
};

/** The figures of the areas one level below, as the service names them. */
export const areaCounts = (store: Store, user: User, area: Area) =>
  memberFigures(store, user, area, {
    total_devotees: (members) => members.length,
    total_active_count: count(isActive),
    total_inactive_count: count(isInactive),
    total_stagnant_data: count(isStagnant),
    total_defaulter_count: count((member: Member) => isDefaulter(store, member)),
    fw_completed: count((member: Member) => !isStagnant(member)),
    da_approved: countOf('DA Approved', 'SU Pending', 'SU Rejected', 'SU Approved', 'SU Checked'),
    da_rejected: countOf('DA Rejected'),
    da_pending: countOf('FW Completed'),
    su_approved: countOf('SU Approved', 'SU Checked'),
    su_rejected: countOf('SU Rejected'),
    su_pending: countOf('DA Approved', 'SU Pending'),
  }).map((row) => ({ ...row, total_wishlists_count: sharedWishlists(store, row).length }));
