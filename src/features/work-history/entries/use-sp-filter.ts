import { INDIA } from '@/shared-views/address/countries';
import { computeBadgeCount, useFilter } from '@/ui/layers/use-filter';

/** Under the service's names; a name that was never chosen isn't sent. */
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

/** The filter of SP entries. It is in force from "Apply filters" until "Clear all". */
export function useSPFilter() {
  const { apply, ...filter } = useFilter(noFilter, countFilters);
  const { draft, edit, panel, applied } = filter;
  return {
    ...filter,
    panel: {
      ...panel,
      onClear: () => apply(noFilter, true),
      // A record of its own, that `noFilter` can be told from it.
      onSubmit: () => apply({ ...draft }),
    },
    inForce: applied.query === noFilter ? null : applied.query,
    /** Another tab is shown. What narrows all tabs is forgotten, the rest is still there on return. */
    leave: () => edit({ state: null, district: null, slNo: '' }),
  };
}
