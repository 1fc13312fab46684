import { useState } from 'react';

import { showDone } from '@/api/show-done';
import { useAction } from '@/api/use-action';
import { PermissionsMapper } from '@/common/permission-names';
import { TOAST_MS } from '@/common/toast';
import { useKeepScreen } from '@/common/use-keep-screen';
import { useNewest } from '@/common/use-newest';
import { useOpened } from '@/ui/layers/use-opened';
import { PagedList } from '@/ui/paged-list';

import type { ListProps } from '../records';
import { useWorkerSheet } from '../use-worker-sheet';
import { useDecision, useUpdatedRecords, type Decided } from './queries';
import { UpdatedRecordItem } from './record-card';
import { decisions, type MemberUnderReview } from './records';
import type { Reasons } from './reject-dialog';
import { ReviewSheet } from './review-sheet';
import { useHistory } from './use-history';

type Key = MemberUnderReview['memberKey'];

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

  /** Reasons whose dialog was closed while the rejection was in flight: it may fail yet. */
  const [unsent, setUnsent] = useState<{ memberKey: Key; reasons: Reasons }[]>([]);
  const keep = ({ memberKey }: MemberUnderReview, reasons?: Reasons) =>
    setUnsent((all) => [
      ...all.filter((one) => one.memberKey !== memberKey),
      ...(reasons ? [{ memberKey, reasons }] : []),
    ]);

  const decide = useDecision(
    useNewest((now: MemberUnderReview) => {
      keep(now);
      change((rows) => rows.map((row) => (row.memberKey === now.memberKey ? now : row)));
      if (!isManaged(now)) return;
      if (now.isDisabled) close();
      else manage(now);
    }),
  );
  const tellDone = (message: string, { decision }: Decided) =>
    showDone(message, decisions[decision].done);
  const { run, busy, isBusy } = useAction(decide, {
    keyOf: ({ seen }) => seen.memberKey ?? undefined,
    onSuccess: (message, decided) => {
      const { seen } = decided;
      keep(seen);
      patch(seen.memberKey!, { isDisabled: true });
      if (isManaged(seen)) close();
      tellDone(message, decided);
    },
    onLeft: tellDone,
    meta: { toastMs: TOAST_MS.long },
  });
  useKeepScreen(busy || unsent.length > 0);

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
          busy={isBusy(managed.query.memberKey ?? undefined)}
          unsent={unsent.find((one) => one.memberKey === managed.query.memberKey)?.reasons}
          onUnsent={(reasons) => keep(managed.query, reasons)}
          onDecide={(decision, record, rejectedReason) =>
            run({ decision, seen: managed.query, record, filter: applied.query, rejectedReason })
          }
        />
      )}
      {worker.sheet}
      {history.sheet}
    </>
  );
}
