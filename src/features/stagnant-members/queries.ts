import { getRows } from '@/api/client';
import { URLS } from '@/api/urls';
import { uiArea, type Area } from '@/shared-views/areas/records';

import type { FeedbackCategory } from './records';

/** What a visitor can report. */
export const categoriesQuery = ({ state, district }: Area) => ({
  queryKey: ['feedbackCategories', state, district],
  queryFn: async ({ signal }: { signal: AbortSignal }) => {
    const query = uiArea({ state, district });
    return getRows<FeedbackCategory>(URLS.fetchCategories, { query, signal });
  },
});
