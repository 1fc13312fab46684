import { showDone } from '@/api/show-done';
import { useAction } from '@/api/use-action';
import { PermissionsMapper } from '@/common/permission-names';
import { useOpened } from '@/ui/layers/use-opened';
import { PagedList } from '@/ui/paged-list';

import type { ListProps } from '../records';
import { useWorkerSheet } from '../use-worker-sheet';
import { sendDecision, useUpdatedRecords, type Decided } from './queries';
import { UpdatedRecordItem } from './record-card';
import { decisions, type MemberUnderReview } from './records';
import { ReviewSheet } from './review-sheet';
import { useHistory } from './use-history';

/** The records of a district that field workers have updated. */
export function UpdatedDataCountScreen({ applied, rights }: ListProps) {
  const list = useUpdatedRecords(applied);
  const { patch } = list;
  const worker = useWorkerSheet();
  const history = useHistory();

  const { applied: managed, open, show: manage, close } = useOpened<MemberUnderReview>();

  const tellDone = (message: string, { decision }: Decided) =>
    showDone(message, decisions[decision].done);
  const { run, isBusy } = useAction(sendDecision, {
    keyOf: ({ record }) => record.memberKey ?? undefined,
    onSuccess: (message, decided) => {
      const { memberKey } = decided.record;
      patch(memberKey!, { isDisabled: true });
      // The reviewer may be at another record by now.
      if (memberKey === managed?.query.memberKey) close();
      tellDone(message, decided);
    },
    onLeft: tellDone,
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
          busy={isBusy(managed.query.memberKey ?? undefined)}
          onDecide={(decision, record, rejectedReason) =>
            run({ decision, record, area: applied.query, rejectedReason })
          }
        />
      )}
      {worker.sheet}
      {history.sheet}
    </>
  );
}
