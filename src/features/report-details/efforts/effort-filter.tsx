import { daysAgo } from '@/common/dates';
import { PermissionsMapper } from '@/common/permission-names';
import { showError } from '@/common/toast';
import type { AreaScope } from '@/session/permissions';
import { AreaFields } from '@/shared-views/areas/area-fields';
import { startArea } from '@/shared-views/areas/records';
import { EffortDays } from '@/shared-views/efforts/effort-days';
import { ChoiceField } from '@/ui/forms/choice';
import { FilterPanel } from '@/ui/layers/filter-panel';
import type { useFilter } from '@/ui/layers/use-filter';

import { levels, type EffortFilter, type Level } from './records';

type Props = {
  filter: ReturnType<typeof useFilter<EffortFilter>>;
  grant: AreaScope;
  permissions: string[];
  /** The rows of the applied filter are in flight. */
  busy: boolean;
  onSubmit: () => void;
};

/** Narrows a leaderboard. */
export function EffortFilterPanel({ filter, grant, permissions, busy, onSubmit }: Props) {
  const { draft, edit, panel } = filter;
  const seesSuperUsers = permissions.includes(PermissionsMapper.CAN_SEE_ACTIVE_DATUM);
  const options = (Object.keys(levels) as Level[]).filter((one) => one !== 'su' || seesSuperUsers);

  function submit() {
    if (draft.fromDate && !draft.toDate) {
      showError('Select a to-date');
    } else onSubmit();
    return false;
  }

  return (
    <FilterPanel
      {...panel}
      title="Filter by effort"
      onClear={() => edit({ area: startArea(grant), fromDate: '', toDate: '' })}
      onSubmit={submit}
      submitTitle="Apply Filters"
      busy={busy}
    >
      <AreaFields
        area={draft.area}
        onChange={(area) => edit({ area })}
        grant={grant}
        defaultDistrict="only"
        hidesOnlyState
        texts={texts}
      />
      <ChoiceField
        label="Effort by"
        title="Effort by"
        prompt="Select status"
        rows={options}
        text={(level) => levels[level].option}
        asWritten
        value={levels[draft.filterBy].option}
        onChoose={(filterBy) => edit({ filterBy })}
      />
      <EffortDays days={draft} onChange={edit} last={daysAgo(1)} />
    </FilterPanel>
  );
}

const texts = {
  state: 'Select state',
  noState: 'Select',
  district: 'Select district',
  noDistrict: '(Select a district)',
};
