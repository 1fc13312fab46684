import { useState } from 'react';

import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import { PermissionsMapper } from '@/common/permission-names';
import { TOAST_MS } from '@/common/toast';
import { useLatestCallback } from '@/common/use-latest-callback';
import { useModalState } from '@/ui/layers/use-modal-state';
import { PagedList } from '@/ui/paged-list';

import type { ListProps } from '../records';
import { useWorkerSheet } from '../use-worker-sheet';
import { useDecision, useUpdatedRecords, type Decided } from './queries';
import { UpdatedRecordItem } from './record-card';
import { decisions, type MemberUnderReview } from './records';
import { ReviewSheet } from './review-sheet';
import { useHistory } from './use-history';

const keyOf = ({ memberKey }: MemberUnderReview) => memberKey ?? undefined;

/** The records of a district that field workers have updated. */
export function UpdatedDataCountScreen({ applied, rights }: ListProps) {
  const list = useUpdatedRecords(applied);
  const { change, patch } = list;
  const worker = useWorkerSheet();
  const history = useHistory();

  const { applied: managed, open, show, close } = useModalState<MemberUnderReview>();
  /** The managed record, if a colleague has changed it since. */
  const [newer, setNewer] = useState<MemberUnderReview>();
  const shown = newer ?? managed?.query;
  function manage(record: MemberUnderReview) {
    setNewer(undefined);
    show(record);
  }
  // A race: the reviewer may have opened another record while the decision was in flight.
  const isManaged = ({ memberKey }: MemberUnderReview) => open && memberKey === shown?.memberKey;

  const decide = useDecision(
    useLatestCallback((now: MemberUnderReview) => {
      change((rows) => rows.map((row) => (row.memberKey === now.memberKey ? now : row)));
      if (!isManaged(now)) return;
      if (now.isDisabled) close();
      else setNewer(now);
    }),
  );
  const tellSuccess = ({ message }: { message: string }, { decision }: Decided) =>
    showSuccess(message, decisions[decision].done);
  const { run, isBusy } = useAction(decide, {
    keyOf: ({ seen }) => keyOf(seen),
    onSuccess: (answer, decided) => {
      const { seen } = decided;
      patch(seen.memberKey!, { isDisabled: true, ...answer.changes });
      if (isManaged(seen)) close();
      tellSuccess(answer, decided);
    },
    onSuccessAfterUnmount: tellSuccess,
    meta: { toastMs: TOAST_MS.long },
  });

  return (
    <>
      <PagedList
        list={list}
        refreshable={!applied.query.found}
        keyOf={({ memberKey }, index) => String(memberKey ?? index)}
        renderItem={({ item }) => (
          <UpdatedRecordItem
            record={item}
            showsReviewer={rights.includes(PermissionsMapper.CAN_FW_UPDATE_REVIEW)}
            onWorker={worker.show}
            onHistory={history.show}
            onManage={manage}
          />
        )}
      />
      {managed && shown && (
        <ReviewSheet
          key={managed.turn}
          record={shown}
          rights={rights}
          open={open}
          onClose={close}
          busy={isBusy(keyOf(shown))}
          onDecide={(decision, record, reason) =>
            run({ decision, seen: shown, record, filter: applied.query, reason })
          }
        />
      )}
      {worker.sheet}
      {history.sheet}
    </>
  );
}
