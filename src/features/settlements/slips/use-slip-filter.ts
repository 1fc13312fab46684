import type { Area } from '@/shared-views/areas/records';
import { useFilter } from '@/ui/layers/use-filter';

import { getFinancialYearDates, type SlipFilter } from './records';

const endOfYear = () => getFinancialYearDates().endDate;

const countOf = ({ end, bank }: SlipFilter) =>
  [bank, end && end !== endOfYear()].filter(Boolean).length;

/** The area on screen, from the country down to a PIN code, and what narrows its payments. */
export function useSlipFilter() {
  const start: SlipFilter = { area: {}, by: 'name' };
  const { draft, edit, apply, applied, icon, panel } = useFilter(start, countOf);
  const { query } = applied;
  return {
    draft,
    edit,
    applied,
    icon,
    /** Goes down to an area. The applied filter stays, the draft is dropped. */
    goDown: (area: Area) => apply({ ...query, area, by: 'name' }),
    /** Goes up the trail. This resets the bank, and for the whole country the end date too. */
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
