import { useState } from 'react';

import { showSuccess } from '@/api/show-success';
import { PermissionsMapper } from '@/common/permission-names';
import { dispatchAction, PHIL_RECORD_CLOSED } from '@/session/event-bus';
import { useAppEvent } from '@/session/use-app-event';
import { MoreActions } from '@/shared-views/cards/more-actions';
import { useModalState } from '@/ui/layers/use-modal-state';
import { useQuestion } from '@/ui/layers/use-question';

import { MigrateBottomModal } from './migrate-sheet';
import { inSimpleToast, markNotFound, markOutside, type Listed } from './queries';
import type { PhilRecord } from './records';

type Outcome = {
  button: string;
  right: string;
  title: string;
  confirmTitle: string;
  notes?: boolean;
  /** Whether this outcome is possible for a record. */
  suits?: (record: PhilRecord) => boolean;
  write: (listed: Listed, notes: string) => Promise<string>;
};

/** The outcomes of a search that found no member. */
const outcomes: Outcome[] = [
  {
    button: 'Data not found',
    right: PermissionsMapper.CAN_MARK_NOT_FOUND,
    title: 'Are you sure you want to mark this datum as ‘not-found’?',
    confirmTitle: 'Yes, data not-found',
    notes: true,
    write: (listed, comments) => markNotFound({ ...listed, comments }),
  },
  {
    button: 'Other country',
    right: PermissionsMapper.CAN_MARK_OC,
    title: 'Are you sure you want to mark this datum as ‘other country’?',
    confirmTitle: 'Yes, data is from other country',
    write: (listed) => markOutside({ ...listed, status: 'oc' }),
  },
  {
    button: 'Not-initiated',
    right: PermissionsMapper.CAN_MARK_ENTITY,
    title: 'Are you sure you want to mark this datum as ‘Non-Initiated’?',
    confirmTitle: 'Yes, Non-Initiated',
    suits: ({ rNm }) => !rNm,
    write: (listed) => markOutside({ ...listed, status: 'ni' }),
  },
];

type Options = {
  rights: readonly string[];
  /** The record is closed, or has moved to another district. */
  onClosed: (record: PhilRecord) => void;
  /** The list may be stale: a response was lost, or a colleague was first. */
  onFailure: () => void;
};

/** Closes a record with one of the outcomes, or moves it: call `open`, and draw `layers`. */
export function useMoreOptions({ rights, onClosed, onFailure }: Options) {
  const { subject: listed, open, show, close } = useModalState<Listed>();
  const [migrating, setMigrating] = useState(false);

  function finish(message: string, { record }: Listed) {
    showSuccess(message, 'Saved', inSimpleToast);
    onClosed(record);
    dispatchAction({ type: PHIL_RECORD_CLOSED, payload: record.id });
  }

  const { ask, dismiss, question } = useQuestion({
    wording: ({ outcome }: { outcome: Outcome; of: Listed }) => outcome,
    write: ({ outcome, of }, notes) => outcome.write(of, notes),
    onDone: (message, { of }) => finish(message, of),
    closesOnFailure: true,
    onFailure,
    meta: inSimpleToast,
  });

  // The question may have been opened again while the write was in flight, maybe on another tab.
  // Close it, or the write would be sent twice.
  useAppEvent(PHIL_RECORD_CLOSED, (id) => {
    if (listed?.record.id !== id) return;
    close();
    dismiss();
    setMigrating(false);
  });

  const layers = listed && (
    <>
      <MoreActions
        open={open}
        onClose={close}
        actions={[
          ...outcomes.map((outcome) => ({
            title: outcome.button,
            critical: outcome.notes,
            when: rights.includes(outcome.right) && outcome.suits?.(listed.record) !== false,
            onPress: () => ask({ outcome, of: listed }),
          })),
          {
            title: 'Migrate',
            when: rights.includes(PermissionsMapper.CAN_MIGRATE),
            onPress: () => setMigrating(true),
          },
        ]}
      />
      {question}
      <MigrateBottomModal
        open={migrating}
        onClose={() => setMigrating(false)}
        listed={listed}
        onMigrated={finish}
        onFailure={onFailure}
      />
    </>
  );
  return { open: show, layers };
}
