import type { useFilter } from '@/ui/layers/use-filter';

import type { useSPFilter } from './entries/use-sp-filter';
import type { HistoryFilter } from './records';

/** What the work history gives each of its tabs. */
export type HistoryProps = {
  tab: string;
  /** Belongs to the tab on screen: the next tab starts with all of its rows. */
  filter: ReturnType<typeof useFilter<HistoryFilter>>;
  /** Is kept while other tabs are shown. */
  spFilter: ReturnType<typeof useSPFilter>;
  /** The counter of entries that is chosen at first. */
  status?: string;
};
