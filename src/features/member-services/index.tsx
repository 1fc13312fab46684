export {
  NotBuiltYet as KX4_0,
  NotBuiltYet as OblationDevotion,
  NotBuiltYet as PanjaStatus,
  NotBuiltYet as RAZI,
} from '@/ui/not-built-yet';
