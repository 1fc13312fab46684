import { navigate } from '@/common/navigation';
import { reportDetails } from '@/features/report-details';
import { WorkHistoryScreen } from '@/features/work-history';

/** The screens that are pushed above the statistics. */
export const detailScreens = { ...reportDetails, Workhistory: WorkHistoryScreen };

/** A press handler that pushes the screen behind a figure. */
export const behind =
  <Name extends keyof typeof detailScreens>(...to: Parameters<typeof navigate<Name>>) =>
  () =>
    navigate(...to);
