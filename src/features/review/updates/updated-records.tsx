import { showDone } from '@/api/show-done';
import { dropUnsent } from '@/api/unsent';
import { useAction } from '@/api/use-action';
import { PermissionsMapper } from '@/common/permission-names';
import { TOAST_MS } from '@/common/toast';
import { useNewest } from '@/common/use-newest';
import { useOpened } from '@/ui/layers/use-opened';
import { PagedList } from '@/ui/paged-list';

import type { ListProps } from '../records';
import { useWorkerSheet } from '../use-worker-sheet';
import { useDecision, useUpdatedRecords, type Decided } from './queries';
import { UpdatedRecordItem } from './record-card';
import { decisions, type MemberUnderReview } from './records';
import { ReviewSheet } from './review-sheet';
import { useHistory } from './use-history';

const REVIEW = 'review';

const keyOf = ({ memberKey }: MemberUnderReview) => memberKey ?? undefined;

/** The records of a district that field workers have updated. */
export function UpdatedDataCountScreen({ applied, rights }: ListProps) {
  const list = useUpdatedRecords(applied);
  const { change, patch } = list;
  const worker = useWorkerSheet();
  const history = useHistory();

  const { applied: managed, open, show: manage, close } = useOpened<MemberUnderReview>();
  // A race: the reviewer may have opened another record while the decision was in flight.
  const isManaged = ({ memberKey }: MemberUnderReview) =>
    open && memberKey === managed?.query.memberKey;

  const decide = useDecision(
    useNewest((now: MemberUnderReview) => {
      dropUnsent(REVIEW, keyOf(now));
      change((rows) => rows.map((row) => (row.memberKey === now.memberKey ? now : row)));
      if (!isManaged(now)) return;
      if (now.isDisabled) close();
      else manage(now);
    }),
  );
  const tellDone = ({ message }: { message: string }, { decision }: Decided) =>
    showDone(message, decisions[decision].done);
  const { run, isBusy, unsent } = useAction(decide, {
    name: REVIEW,
    keyOf: ({ seen }) => keyOf(seen),
    onSuccess: (answer, decided) => {
      const { seen } = decided;
      patch(seen.memberKey!, { isDisabled: true, ...answer.changes });
      if (isManaged(seen)) close();
      tellDone(answer, decided);
    },
    onLeft: tellDone,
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
      {managed && (
        <ReviewSheet
          key={managed.turn}
          record={managed.query}
          rights={rights}
          open={open}
          onClose={close}
          busy={isBusy(keyOf(managed.query))}
          unsent={unsent(keyOf(managed.query))?.[0].reasons}
          onGivenUp={() => dropUnsent(REVIEW, keyOf(managed.query))}
          onDecide={(decision, record, reasons) =>
            run({ decision, seen: managed.query, record, filter: applied.query, reasons })
          }
        />
      )}
      {worker.sheet}
      {history.sheet}
    </>
  );
}
