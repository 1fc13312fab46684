import { getRows } from '@/api/client';
import { URLS } from '@/api/urls';

import type { ReviewCountRow, ReviewTab } from './records';

const countURLs: Record<ReviewTab, string> = {
  'Update Data': URLS.reviewUpdatedCountURL,
  'FC Merge data': URLS.reviewMergeFCCountURL,
  'SL Merge Review': URLS.mergeMemkeyCount,
};

/** How much waits in each district of a state; without a state, in each state. */
export const fetchCounts = (tab: ReviewTab, uiState: string | undefined, signal: AbortSignal) =>
  getRows<ReviewCountRow>(countURLs[tab], { query: { uiState }, signal });
