import { memberReportOperations } from './members';
import { philWorkOperations } from './phil-work';
import { userReportOperations } from './users';

/** Every figure is counted from the records themselves, so that it changes with them. */
export const statisticsOperations = {
  ...memberReportOperations,
  ...philWorkOperations,
  ...userReportOperations,
};
