import type { ComponentProps } from 'react';

import { useSession } from '@/session/context';
import { AreaFields } from '@/shared-views/areas/area-fields';
import { ChoiceField } from '@/ui/forms/choice';
import { FilterPanel } from '@/ui/layers/filter-panel';

import type { HistoryProps } from './history-props';
import { statusesOf } from './records';

/** The filter of every tab. */
export const HistoryFilterPanel = (props: ComponentProps<typeof FilterPanel>) => (
  <FilterPanel title="Work History" submitTitle="Apply filters" {...props} />
);

export const areaTexts = {
  state: 'Select state',
  noState: 'Select',
  district: 'Select district',
  noDistrict: 'Select',
};

type Props = Pick<HistoryProps, 'tab' | 'filter'>;

/** Narrows to a place where the user may see the tab's records. */
export function PlaceFields({ tab, filter: { draft, edit } }: Props) {
  const { loadStateAndDistrict } = useSession();
  return (
    <AreaFields
      area={draft}
      onChange={({ state, district }) => edit({ state, district })}
      grant={loadStateAndDistrict(tab, 1, 'Work History')}
      texts={areaTexts}
    />
  );
}

export function StatusField({ tab, filter: { draft, edit } }: Props) {
  const all = tab === 'Member Updates' ? 'ALL' : 'All';
  return (
    <ChoiceField
      label="Filter by Status"
      title="Filter by Status"
      prompt={all}
      rows={[all, ...statusesOf[tab]]}
      asWritten
      value={draft.status ?? all}
      onChoose={(chosen) => edit({ status: chosen === all ? undefined : chosen })}
      optional
    />
  );
}
