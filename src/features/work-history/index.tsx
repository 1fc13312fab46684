export { NotBuiltYet as WorkHistoryScreen } from '@/ui/not-built-yet';

declare module '@/common/navigation' {
  interface Routes {
    'Work History': Inside<'WorkHistory'> | undefined;
    /** The tab to show, and the status to narrow it to. */
    WorkHistory: { screen?: string; status?: string } | undefined;
  }
}
