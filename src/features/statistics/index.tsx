import { featureStack } from '@/ui/feature-stack';
import { NotBuiltYet } from '@/ui/not-built-yet';

declare module '@/common/navigation' {
  interface Routes {
    Dashboard: undefined;
  }
}

/** The app's start screen. */
export const DashboardScreen = featureStack({ Dashboard: NotBuiltYet });
