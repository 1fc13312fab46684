import { navigate } from '@/common/navigation';
import { reportDetails } from '@/features/report-details';
import { WorkHistoryScreen } from '@/features/work-history';

/** What opens above the statistics. */
export const screensBehind = { ...reportDetails, Workhistory: WorkHistoryScreen };

/** Opens what is behind a figure. */
export const behind =
  <Name extends keyof typeof screensBehind>(...to: Parameters<typeof navigate<Name>>) =>
  () =>
    navigate(...to);
