import type { Area } from '@/shared-views/areas/records';
import { useFilter } from '@/ui/layers/use-filter';

import { getFinancialYearDates, type SlipFilter } from './records';

const endOfYear = () => getFinancialYearDates().endDate;

const countOf = ({ end, bank }: SlipFilter) =>
  [bank, end && end !== endOfYear()].filter(Boolean).length;

/** Where the user stands between the country and a PIN code, and what narrows the money there. */
export function useSlipFilter() {
  const start: SlipFilter = { area: {}, end: endOfYear(), by: 'name' };
  const { draft, edit, apply, applied, icon, panel } = useFilter(start, countOf);
  const { end, bank } = draft;
  return {
    draft,
    edit,
    applied,
    icon,
    /** Down to an area: the counts are those of all banks, the field keeps its choice. */
    goDown: (area: Area) => {
      apply({ area, end, by: 'name' });
      edit({ bank });
    },
    /** Up the trail, where the choice of a bank ends, and at the top that of a day. */
    goBack: (area: Area) => apply({ area, end: area.state ? end : endOfYear(), by: 'name' }),
    /** The transactions behind a count, of the chosen bank. The next choice starts afresh. */
    list: (area: Area) => {
      apply({ area, end, bank, by: 'count', listed: true });
      edit({ bank: undefined });
    },
    panel: {
      ...panel,
      onClear: undefined,
      onSubmit: () => apply({ ...draft, by: 'filter' }),
    },
  };
}
