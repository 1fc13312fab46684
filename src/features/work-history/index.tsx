export { NotBuiltYet as WorkHistoryScreen } from '@/ui/not-built-yet';
