import type { Area } from '@/shared-views/areas/records';
import { useFilter } from '@/ui/layers/use-filter';

import { getFinancialYearDates, type SlipFilter } from './records';

const endOfYear = () => getFinancialYearDates().endDate;

const countOf = ({ end, bank }: SlipFilter) =>
  [bank, end && end !== endOfYear()].filter(Boolean).length;

/** Where the user stands between the country and a PIN code, and what narrows the money there. */
export function useSlipFilter() {
  const start: SlipFilter = { area: {}, by: 'name' };
  const { draft, edit, apply, applied, icon, panel } = useFilter(start, countOf);
  const { query } = applied;
  return {
    draft,
    edit,
    applied,
    icon,
    /** Down to an area. The applied filter stays, the draft is dropped. */
    goDown: (area: Area) => apply({ ...query, area, by: 'name' }),
    /** Up the trail. This resets the bank, and at the top the day too. */
    goBack: (area: Area) =>
      apply({
        ...query,
        area,
        by: 'name',
        listed: undefined,
        bank: undefined,
        end: area.state ? query.end : undefined,
      }),
    /** The transactions behind a count. */
    list: (area: Area) => apply({ ...query, area, by: 'count', listed: true }),
    panel: {
      ...panel,
      onClear: undefined,
      onSubmit: () => apply({ ...draft, by: 'filter' }),
    },
  };
}
