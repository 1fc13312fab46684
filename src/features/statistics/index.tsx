import { featureStack } from '@/ui/feature-stack';
import { NotBuiltYet } from '@/ui/not-built-yet';

/** The app's start screen. */
export const DashboardScreen = featureStack({ Dashboard: NotBuiltYet });
