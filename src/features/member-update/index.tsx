import { featureStack } from '@/ui/feature-stack';

import { SearchResultScreen } from './search-screen';
import type { MemberSearchResult, MemberUpdateRecord } from './records';
import { Updatestepper } from './stepper';

export type { MemberSearchResult, MemberUpdateRecord };

/** Finds a member by serial number and corrects the record. Other features mount it as "ReSubmit". */
export const UpdateScreen = featureStack(
  { Updates: SearchResultScreen, UpdateStepper: Updatestepper },
  {
    subjects: {
      Updates: ({ upDateKey }) => upDateKey,
      UpdateStepper: ({ memberData }) => (memberData as MemberUpdateRecord | undefined)?.memberKey,
    },
  },
);
