import { navigate } from '@/common/navigation';
import { reportDetails } from '@/features/report-details';
import { WorkHistoryScreen } from '@/features/work-history';
import { NotBuiltYet } from '@/ui/not-built-yet';

/** What opens above the statistics. */
export const screensBehind = { ...reportDetails, Workhistory: WorkHistoryScreen };

type Behind = keyof typeof screensBehind;

/** Opens what is behind a figure; nothing while its screen isn't there. */
export const behind = <Name extends Behind>(...to: Parameters<typeof navigate<Name>>) =>
  screensBehind[to[0]] === NotBuiltYet ? undefined : () => navigate(...to);
