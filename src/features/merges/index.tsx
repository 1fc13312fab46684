import { featureStack } from '@/ui/feature-stack';

import { subjectOf, type Found } from './merge-data/records';
import { FindMember } from './merge-data/search-screen';
import { MergeDataStepper } from './merge-data/stepper';

export { MergeFC } from './merge-fc/merge-fc-screen';

declare module '@/common/navigation' {
  interface Routes {
    serachMergedata: undefined;
    mergeStepper: Found;
  }
}

/** Finds a member and asks to merge his other serial numbers and family codes. */
export const MergeData = featureStack(
  { serachMergedata: FindMember, mergeStepper: MergeDataStepper },
  { mergeStepper: (found) => found.info && subjectOf(found as Found).serial },
);
