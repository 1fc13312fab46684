import { UpdateScreen } from '@/features/member-update';
import { entrySubjects, oblateEntry } from '@/features/oblate-register';
import { featureStack } from '@/ui/feature-stack';

import { WorkHistory } from './history-screen';

declare module '@/common/navigation' {
  interface Routes {
    'Work History': Inside<'WorkHistory'> | undefined;
    /** The tab to show, and the status to narrow it to. */
    WorkHistory: { screen?: string; status?: string } | undefined;
  }
}

/** A worker's own work, tab by tab. Rejected corrections and drafts can be continued here. */
export const WorkHistoryScreen = featureStack(
  { WorkHistory, ReSubmit: UpdateScreen, ...oblateEntry },
  entrySubjects,
);
