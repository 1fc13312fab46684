import { featureStack } from '@/ui/feature-stack';

import type { MemberUpdateRecord } from './records';
import { SearchResultScreen } from './search-screen';
import { Updatestepper } from './stepper';

export type { MemberUpdateRecord };

/** For features that open a correction, and already know which person of a family the member is. */
export { useLoadRecord } from './queries';
export { linkFields } from './records';
/** For buttons that lead to the form. */
export { useMayUpdate } from './use-may-update';

type Serial = { upDateKey?: string | number };

declare module '@/common/navigation' {
  interface Routes {
    Update: Serial | undefined;
    /** The same inside another feature's stack, whose screens are still there on return. */
    ReSubmit: Serial | Inside<'UpdateStepper'>;
    Updates: Serial | undefined;
    /** `isPicked`: the worker has just picked which person of a family the member is. */
    UpdateStepper: { memberData: MemberUpdateRecord; isPicked?: boolean };
  }
}

/** Finds a member and corrects the record. Other features mount it as "ReSubmit". */
export const UpdateScreen = featureStack(
  { Updates: SearchResultScreen, UpdateStepper: Updatestepper },
  {
    Updates: ({ upDateKey }) => upDateKey,
    UpdateStepper: ({ memberData }) => memberData?.memberKey,
  },
);
