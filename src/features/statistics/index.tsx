import { reportDetails } from '@/features/report-details';
import { featureStack } from '@/ui/feature-stack';

import { Dashboard } from './dashboard';
import { detailScreens } from './detail-screens';

declare module '@/common/navigation' {
  interface Routes {
    Dashboard: undefined;
    /** The work history, opened above the statistics, so that back leads to them. */
    Workhistory: Inside<'WorkHistory'>;
  }
}

/** A screen's identity: the query of the figure that it was opened from. */
const counted = (params: { data?: object; parameters?: object }) =>
  JSON.stringify(params.data ?? params.parameters);

/** The app's start screen, with the screens behind its figures. */
export const DashboardScreen = featureStack(
  { Dashboard, ...detailScreens },
  Object.fromEntries(Object.keys(reportDetails).map((name) => [name, counted])),
);
