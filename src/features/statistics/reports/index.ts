import type { Report } from '../records';
import { allReports } from './all-reports';
import { defaulterDynamics } from './defaulter-dynamics';
import { ivDeposits } from './iv-deposits';
import { phaseOne, phaseThree, phaseTwo } from './phases';
import { reach } from './reach';
import { rejections } from './rejections';
import { stagnantWishlists } from './stagnant-wishlists';
import { userLogins } from './user-logins';
import { visits } from './visits';

export { leaderboard } from './leaderboard';

export const ALL_REPORTS = 'All Reports';

/** The reports with figures of areas, by the names of their tabs in the user's rights. */
export const reports: Record<string, Report<object> | undefined> = {
  [ALL_REPORTS]: allReports,
  'Phase 1': phaseOne,
  'Phase 2': phaseTwo,
  'Phase 3': phaseThree,
  'Reach Report': reach,
  'Stag WishList Report': stagnantWishlists,
  'Rejections Report': rejections,
  'Visit Report': visits,
  'User Login Report': userLogins,
  'IV Deposit Report': ivDeposits,
  'Defaulter dynamics report': defaulterDynamics,
};
