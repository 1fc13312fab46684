import { featureStack } from '@/ui/feature-stack';

import { screensBehind } from './behind';
import { Dashboard } from './dashboard';

declare module '@/common/navigation' {
  interface Routes {
    Dashboard: undefined;
    /** The work history, from where it leads back to the statistics. */
    Workhistory: Inside<'WorkHistory'>;
  }
}

/** The app's start screen, with the screens behind its figures. */
export const DashboardScreen = featureStack({ Dashboard, ...screensBehind });
