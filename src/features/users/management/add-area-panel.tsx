import { useState } from 'react';

import { showError } from '@/common/toast';
import { useSession } from '@/session/context';
import { AreaFields } from '@/shared-views/areas/area-fields';
import { ChoiceField, rowsFrom } from '@/ui/forms/choice';
import { FilterPanel } from '@/ui/layers/filter-panel';

import { useWorkerTypes } from './queries';
import {
  fullName,
  missingIn,
  PANJA_LEVEL,
  reachOf,
  type ManagedUser,
  type NewArea,
} from './records';

type Props = {
  user: ManagedUser;
  level: string;
  open: boolean;
  onClose: () => void;
  /** Resolves after a failure, too. */
  onAdd: (area: NewArea) => Promise<void>;
  busy: boolean;
};

/** Gives a user one more area at a level. */
export function AddAreaPanel({ user, level, open, onClose, onAdd, busy }: Props) {
  const { loadGlobalStateAndDistrict } = useSession();
  const [area, setArea] = useState<NewArea>({});
  const { state, district, workerType } = area;
  const workerTypes = useWorkerTypes();
  const reach = reachOf(level);

  async function submit() {
    const missing = missingIn(area, level);
    if (missing) return showError(missing);
    await onAdd(area);
    // The next area is often for the same kind of worker.
    setArea({ workerType });
    onClose();
  }

  return (
    <FilterPanel
      open={open}
      onClose={onClose}
      title="Add new area"
      subtitle={`${fullName(user)}, ${level}`}
      submitTitle="Add New Area"
      onSubmit={() => {
        submit();
        return false;
      }}
      busy={busy}
    >
      {level === PANJA_LEVEL && (
        <ChoiceField
          label={workerType ? 'Selected Panja Level' : 'Select Panja Level'}
          title="Select Panja Level"
          prompt="Select"
          {...rowsFrom<string>(workerTypes)}
          value={workerType?.toUpperCase()}
          isChosen={(type) => type === workerType}
          onChoose={(type) => setArea({ ...area, workerType: type })}
          onClear={() => setArea({ ...area, workerType: undefined })}
          disabled={busy}
          optional
        />
      )}
      {reach !== 'country' && (
        <AreaFields
          area={area}
          onChange={(chosen) =>
            setArea({ workerType, state: chosen.state, district: chosen.district })
          }
          grant={loadGlobalStateAndDistrict('Manage User', 0)}
          disabled={busy}
          stateOnly={reach === 'state'}
          texts={{
            state: state ? 'Selected State' : 'Select state',
            noState: 'Select',
            district: district ? 'Selected District' : 'Select District',
            noDistrict: 'Select',
          }}
        />
      )}
    </FilterPanel>
  );
}
