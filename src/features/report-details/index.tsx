import { AllReportsDetailsView } from './all-reports';
import { DynamicReportDetails } from './defaulter-dynamics';
import { UsersEffortDetails } from './efforts/efforts-screen';
import { ReachReportDetails } from './reach';
import { RejectionsRepoDetails } from './rejections';
import { VisitedReportDetails } from './visits';
import { StagWishlistRepoView } from './wishlists/wishlists-screen';

/** The area that a figure counts, with the service's names for its levels. */
type CountedArea = {
  uiState?: string | null;
  uiDistrict?: string | null;
  pincode?: string | number | null;
};

/** One worker; his name is the title of the screen that opens. */
type CountedWorker = { userId?: string | number; userName?: string | null };

/** What the user may do in the counted area. */
type Rights = { permissions: string[] };

declare module '@/common/navigation' {
  interface Routes {
    Details: { data: CountedArea & { status: 'active' | 'inactive' | 'stagnant' } } & Rights;
    StagWishlistDetail: { parameters: CountedArea & CountedWorker & { mode: 3 } };
    visitdetails: { parameters: CountedArea & CountedWorker };
    rejectionDetails: {
      data: {
        user_name?: string | null;
        userId?: string | number;
        state_name?: string;
        district_name?: string;
      };
    };
    /** The days are written like "2024-03-05", or empty. */
    EffortDetails: {
      data: CountedArea & { filterBy: 'fw' | 'da' | 'su'; fromDate: string; toDate: string };
    } & Rights;
    reachDetails: {
      parameters: CountedArea &
        CountedWorker & {
          type: 'REACHED' | 'RESTORED';
          /** Role types, joined by commas. */
          roles?: string;
          start?: string;
          end?: string;
        };
    };
    dynamicReportDetails: {
      parameters: CountedArea & {
        type: 'NEW ADDED' | 'CLEARED' | 'PHIL CLEARED' | 'INACTIVE/RESET CLEARED';
        start?: string;
        end?: string;
        isPrint: boolean;
      };
    };
  }
}

/** The screens behind the figures of the statistics. The stack of the statistics mounts them. */
export const reportDetails = {
  Details: AllReportsDetailsView,
  StagWishlistDetail: StagWishlistRepoView,
  visitdetails: VisitedReportDetails,
  rejectionDetails: RejectionsRepoDetails,
  EffortDetails: UsersEffortDetails,
  reachDetails: ReachReportDetails,
  dynamicReportDetails: DynamicReportDetails,
};
