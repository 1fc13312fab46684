import type { useFilter } from '@/ui/layers/use-filter';

import type { useSPFilter } from './entries/use-sp-filter';
import type { HistoryFilter } from './records';

/** What the work history gives each of its tabs. */
export type HistoryProps = {
  tab: string;
  /** Belongs to the tab: another one starts with all of its rows. */
  filter: ReturnType<typeof useFilter<HistoryFilter>>;
  /** Stays while other tabs are shown. */
  spFilter: ReturnType<typeof useSPFilter>;
  /** What kind of entries to begin with. */
  status?: string;
};
