import { featureStack } from '@/ui/feature-stack';

import { SearchResultScreen } from './search-screen';
import { Updatestepper } from './stepper';

export type { MemberSearchResult, MemberUpdateRecord } from './records';

/** Finds a member by serial number and corrects the record. Other features mount it as "ReSubmit". */
export const UpdateScreen = featureStack({
  Updates: SearchResultScreen,
  UpdateStepper: Updatestepper,
});
