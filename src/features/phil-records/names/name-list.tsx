import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';

import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import { useLookup } from '@/api/use-lookup';
import { allowRefusal, conflict } from '@/api/write-checks';
import { showError } from '@/common/toast';
import { useLatestCallback } from '@/common/use-latest-callback';
import type { Area } from '@/shared-views/areas/records';
import { useFamilySheet } from '@/shared-views/family/use-family-sheet';
import { AlertModal } from '@/ui/layers/alert-modal';
import { SuccessSheet } from '@/ui/layers/success';
import { useModalState } from '@/ui/layers/use-modal-state';
import { PagedList } from '@/ui/paged-list';

import {
  assignRecord,
  correctRecord,
  findRecord,
  inSimpleToast,
  matchRecord,
  type Match,
  type useNames,
} from '../queries';
import {
  givenSince,
  matchedSince,
  type Changes,
  type Correction,
  type PhilRecord,
} from '../records';
import { useGiveToWorker } from '../use-give-to-worker';
import { EditDetails } from './edit-details';
import { NameCard } from './name-card';
import { SearchModal } from './search-modal';
import { usePicking } from './use-picking';

type Props = {
  list: ReturnType<typeof useNames>;
  area: Area;
  /** Whether opening a record reserves it. Those of the "Assigned" tab already have a worker. */
  picks: boolean;
};

/** Phil records to be corrected, matched with members, and given to workers. */
export function Allnames({ list, area, picks }: Props) {
  const { rows, patch } = list;
  const family = useFamilySheet();
  const editing = useModalState<PhilRecord>();
  const searching = useModalState<PhilRecord>();
  const rematching = useModalState<{ match: Match; reason: string }>();
  const navigation = useNavigation();
  const pick = usePicking(area, ({ id }) => patch(id, { enable: true }));

  // The row may be stale: refetch it, so that a colleague's match or correction shows before the
  // user types, or searches in vain.
  const newest = useLookup(
    (record: PhilRecord, signal) => findRecord(record, area, allowRefusal(signal)),
    (record, listed) => {
      if (!record) return;
      patch(record.id, record);
      const news = givenSince(listed, record) ?? matchedSince(listed, record);
      if (!news || !searching.open || searching.subject?.id !== record.id) return;
      searching.close();
      showError(news);
    },
  );
  // Silent, because each write checks the record itself and reports a failure.
  const refetch = (record: PhilRecord) => newest.run(record, { silent: true });

  const finish = (message: string, { id }: PhilRecord, saved: Correction) => {
    patch(id, saved);
    if (editing.subject?.id === id) editing.close();
    showSuccess(message, 'Saved', inSimpleToast);
  };
  const matching = useAction(matchRecord, {
    keyOf: ({ record }) => record.id,
    onSuccess: (message, { record, serialNo }) => finish(message, record, { serialNo }),
    onFailure: ({ record }) => refetch(record),
    meta: inSimpleToast,
  });
  const correcting = useAction(correctRecord, {
    keyOf: ({ id }) => id,
    onSuccess: ({ message, saved }, record) => finish(message, record, saved),
    onFailure: (record) => refetch(record),
    meta: inSimpleToast,
  });

  const [assigned, setAssigned] = useState(false);
  const assignment = useGiveToWorker({
    area,
    workers: 'assignees',
    give: assignRecord,
    onGiven: ({ id }: PhilRecord, message) => {
      showSuccess(message, 'Assigned', { simple: 'top' });
      patch(id, { isAssigned: true, enable: false });
    },
    then: () => setAssigned(true),
    closesOnFailure: true,
    onFailure: refetch,
  });

  function edit(record: PhilRecord) {
    editing.show(record);
    refetch(record);
    if (picks) pick(record, false);
  }
  function search(record: PhilRecord) {
    searching.show(record);
    refetch(record);
    if (picks) pick(record, true);
  }
  const actions = {
    family: family.show,
    edit: useLatestCallback(edit),
    search: useLatestCallback(search),
    assign: useLatestCallback(assignment.choose),
  };

  // Each write drops the read in flight, whose stale response would overwrite what was saved.
  const correct = (record: PhilRecord, changes: Changes) => {
    newest.drop();
    correcting.run(record, changes, area);
  };
  const match = (chosen: Match) => {
    newest.drop();
    matching.run(chosen);
  };
  const choose = (record: PhilRecord, serialNo: string) => {
    const chosen = { record, area, serialNo };
    const ask = (familyCode: string) => {
      const reason = `${serialNo} is matched with another phil record already, in family ${familyCode}.`;
      // The question belongs to this screen, which unmounts once another page is open: the user
      // gets the reason as a failure instead.
      if (!navigation.isFocused()) throw conflict(reason);
      rematching.show({ match: chosen, reason });
    };
    match({ ...chosen, ask });
  };
  const isSaving = ({ id }: PhilRecord) => matching.isBusy(id) || correcting.isBusy(id);

  /** The current row, not the one that was opened: the refetch may have brought a serial number. */
  const edited = rows.find(({ id }) => id === editing.subject?.id) ?? editing.subject;

  return (
    <>
      <PagedList
        list={list}
        rowHeight={420}
        keyOf={({ id }) => String(id)}
        renderItem={({ item }) => (
          <NameCard record={item} actions={actions} saving={isSaving(item)} />
        )}
      />
      {family.sheet}
      {edited && (
        <EditDetails
          key={editing.applied!.turn}
          open={editing.open}
          onClose={editing.close}
          record={edited}
          busy={isSaving(edited)}
          onSave={(changes) => correct(edited, changes)}
        />
      )}
      {searching.subject && (
        <SearchModal
          open={searching.open}
          onClose={searching.close}
          name={searching.subject.mNm ?? ''}
          onChoose={(serialNo) => {
            searching.close();
            choose(searching.subject!, serialNo);
          }}
        />
      )}
      {rematching.subject && (
        <AlertModal
          open={rematching.open}
          onClose={rematching.close}
          title={`${rematching.subject.reason} Match it with this one instead?`}
          confirmTitle="Yes, match"
          onConfirm={() => {
            rematching.close();
            match(rematching.subject!.match);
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
