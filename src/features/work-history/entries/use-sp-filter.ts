import { useState } from 'react';

import { INDIA } from '@/shared-views/address/countries';
import { computeBadgeCount, useFilter } from '@/ui/layers/use-filter';

/** The names are the service's. A place that was never chosen is null, and isn't sent. */
type SPFilter = {
  country: string | null;
  pincode: string | null;
  state: string | null;
  district: string | null;
  slNo: string;
  fullName: string;
  familyCode: string;
};

const noFilter: SPFilter = {
  country: INDIA.country,
  pincode: '',
  state: null,
  district: null,
  slNo: '',
  fullName: '',
  familyCode: '',
};

const countFilters = ({ country, ...others }: SPFilter) =>
  computeBadgeCount({ ...others, country: country === INDIA.country ? null : country });

/**
 * The filter of SP entries. It is in force from "Apply filters" on. "Clear all" only empties its
 * fields: the old filter stays in force until the user chooses another counter or tab.
 */
export function useSPFilter() {
  const { apply, clear, ...filter } = useFilter(noFilter, countFilters);
  const { draft, edit, panel, applied, icon } = filter;
  const [state, setState] = useState<'off' | 'on' | 'ending'>('off');
  const inForce = state === 'off' ? null : applied.query;
  const endCleared = () => setState(state === 'ending' ? 'off' : state);
  return {
    ...filter,
    icon: { ...icon, badge: inForce ? icon.badge : 0 },
    panel: {
      ...panel,
      onClear: () => {
        clear();
        setState(state === 'off' ? 'off' : 'ending');
      },
      onSubmit: () => {
        // A new object, so that applying the same filter again refetches.
        apply({ ...draft });
        setState('on');
      },
    },
    inForce,
    endCleared,
    /** For a change of tab. Resets the fields that all tabs share, and keeps the others. */
    leave: () => {
      endCleared();
      edit({ state: null, district: null, slNo: '' });
    },
  };
}
