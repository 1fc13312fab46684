import { useState } from 'react';

import { showDone } from '@/api/show-done';
import { useAction } from '@/api/use-action';
import { toastRef } from '@/common/toast';
import { useSession } from '@/session/context';
import { AreaFields } from '@/shared-views/areas/area-fields';
import { ChoiceField, rowsFrom } from '@/ui/forms/choice';
import { FilterPanel } from '@/ui/layers/filter-panel';

import { addArea, useWorkerTypes } from './queries';
import { missingIn, PANJA_LEVEL, reachOf, type ManagedUser, type NewArea } from './records';

type Props = {
  userId: ManagedUser['id'];
  level: string;
  open: boolean;
  onClose: () => void;
  onAdded: () => void;
};

/** Gives a user one more area at a level. */
export function AddAreaPanel({ userId, level, open, onClose, onAdded }: Props) {
  const { loadGlobalStateAndDistrict } = useSession();
  const [area, setArea] = useState<NewArea>({});
  const { state, district, workerType } = area;
  const workerTypes = useWorkerTypes();
  const reach = reachOf(level);

  /** The next area is often for the same kind of worker. */
  function finish() {
    setArea({ workerType });
    onClose();
  }

  const add = useAction(
    (added: NewArea) =>
      addArea(userId, level, added).catch((failure) => {
        finish();
        throw failure;
      }),
    {
      onSuccess: (message) => {
        finish();
        showDone(message, 'Area added');
        onAdded();
      },
    },
  );

  function submit() {
    const missing = missingIn(area, level);
    if (missing) toastRef.current?.show({ type: 'error', text: missing, duration: 2000 });
    else add.run(area);
    return false;
  }

  return (
    <FilterPanel
      open={open}
      onClose={onClose}
      title="Add new area"
      submitTitle="Add New Area"
      onSubmit={submit}
      busy={add.busy}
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
