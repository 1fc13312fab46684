import { useState } from 'react';

import { showDone } from '@/api/show-done';
import { useAction } from '@/api/use-action';
import { useNewest } from '@/common/use-newest';
import type { Area } from '@/shared-views/areas/records';
import { useFamilySheet } from '@/shared-views/family/use-family-sheet';
import { Sheet } from '@/ui/layers/sheet';
import { SuccessSheet } from '@/ui/layers/success';
import { useOpened } from '@/ui/layers/use-opened';
import { PagedList } from '@/ui/paged-list';

import { assignRecord, saveRecord, told, type useNames } from '../queries';
import type { Correction, PhilRecord } from '../records';
import { useGiveToWorker } from '../use-give-to-worker';
import { EditDetails } from './edit-details';
import { NameCard } from './name-card';
import { SearchModal } from './search-modal';
import { usePicking } from './use-picking';

type Props = {
  list: ReturnType<typeof useNames>;
  area: Area;
  /** Opening a record reserves it for the user; those of the "Assigned" tab have their worker. */
  picks: boolean;
};

/** Phil records to be corrected, matched with members, and given to workers. */
export function Allnames({ list, area, picks }: Props) {
  const { rows, patch } = list;
  const family = useFamilySheet();
  const editing = useOpened<PhilRecord>();
  const searching = useOpened<PhilRecord>();
  const pick = usePicking(area, ({ id }) => patch(id, { enable: true }));

  const saving = useAction(saveRecord, {
    keyOf: ({ id }) => id,
    onSuccess: (message, { id }, correction) => {
      patch(id, correction);
      if (editing.subject?.id === id) editing.close();
      showDone(message, 'Saved', told);
    },
    meta: told,
  });
  const save = (record: PhilRecord, correction: Correction) => saving.run(record, correction, area);

  const [assigned, setAssigned] = useState(false);
  const assignment = useGiveToWorker({
    area,
    workers: 'assignees',
    give: assignRecord,
    onGiven: ({ id }: PhilRecord, message) => {
      showDone(message, 'Assigned', { simple: 'top' });
      patch(id, { isAssigned: true, enable: false });
    },
    then: () => setAssigned(true),
    closesOnFailure: true,
  });

  const open = (sheet: typeof editing, toSearch: boolean) => (record: PhilRecord) => {
    sheet.show(record);
    if (picks) pick(record, toSearch);
  };
  const actions = {
    family: family.show,
    edit: useNewest(open(editing, false)),
    search: useNewest(open(searching, true)),
    assign: useNewest(assignment.choose),
  };

  /** As it is now: its serial number may have come after the form was opened. */
  const edited = rows.find(({ id }) => id === editing.subject?.id) ?? editing.subject;

  return (
    <>
      <PagedList
        list={list}
        rowHeight={420}
        keyOf={({ id }) => String(id)}
        renderItem={({ item }) => (
          <NameCard record={item} actions={actions} saving={saving.isBusy(item.id)} />
        )}
      />
      {family.sheet}
      <Sheet
        open={editing.open}
        onClose={editing.close}
        title="Edit details"
        height="90%"
        drag={false}
      >
        {edited && (
          <EditDetails
            record={edited}
            busy={saving.isBusy(edited.id)}
            onSave={(correction) => save(edited, correction)}
          />
        )}
      </Sheet>
      {searching.subject && (
        <SearchModal
          open={searching.open}
          onClose={searching.close}
          name={searching.subject.mNm ?? ''}
          onChoose={(serialNo) => {
            searching.close();
            save(searching.subject!, { serialNo });
          }}
        />
      )}
      {assignment.layers}
      <SuccessSheet
        open={assigned}
        onClose={() => setAssigned(false)}
        title="The data has assigned successfully!"
        subtitle="You can now track assigned-list under ‘Assigned’ tab"
      />
    </>
  );
}
