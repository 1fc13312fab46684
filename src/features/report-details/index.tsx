import { NotBuiltYet } from '@/ui/not-built-yet';

/** The members behind the figures of the statistics, whose stack mounts these. */
export const reportDetails = {
  Details: NotBuiltYet,
  StagWishlistDetail: NotBuiltYet,
  visitdetails: NotBuiltYet,
  rejectionDetails: NotBuiltYet,
  EffortDetails: NotBuiltYet,
  reachDetails: NotBuiltYet,
  dynamicReportDetails: NotBuiltYet,
};
