import { URLS } from '@/api/urls';
import { fuseFilter } from '@/common/search';

import type { Report } from '../records';
import { AreaCard, figures } from '../cards';

/** How many families of an area deposit their offerings; the field names are the service's own. */
type IVDepositRow = {
  states?: string;
  districs?: string;
  pincode?: string | number;
  totalFcs?: number;
};

export const ivDeposits: Report<IVDepositRow> = {
  url: URLS.reportIVdeposit,
  query({ at: { state, district }, way, everywhere }) {
    if (state) return { state, district };
    if (way === 'down' || way === 'applied') return { cumulative: false };
    return way === 'opened' && everywhere ? { cumulative: true } : {};
  },
  // The service ignores the PIN code, so the rows are filtered here.
  rowsOf: (rows: IVDepositRow[], { at: { pin } }) =>
    rows.filter(({ pincode }) => !pin || String(pincode) === pin),
  card(row, { at, goDown }) {
    const { states, districs, pincode } = row;
    const title = String(pincode || districs || states || '--');
    const isLast = pincode || title.trim().toUpperCase() === 'UNKNOWN';
    return (
      <AreaCard
        title={title}
        onPress={
          isLast ? undefined : () => goDown({ state: states || at.state, district: districs })
        }
        rows={figures(row, { totalFcs: 'Total Family codes' }, { nothing: '--' })}
      />
    );
  },
  lines: 1,
  startsInIndia: true,
  search: {
    placeholder: 'Search by anything',
    maxLength: 12,
    find: (rows, text) => fuseFilter(rows, text, ['states', 'districs', 'pincode']),
  },
  filter: { pin: 'typed', hasShortTexts: () => true },
};
