import type { ReactNode } from 'react';

import { CardActions } from '@/shared-views/cards/card-actions';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';
import { useModalState } from '@/ui/layers/use-modal-state';

import { DecisionDialog, type Choice, type Wording } from './decision-dialog';
import type { MergeDecision } from './records';

type Props<Part> = {
  title: string;
  open: boolean;
  onClose: () => void;
  /** What the request wants to merge. */
  parts: Part[];
  choiceOf: (part: Part) => Choice;
  wording: Wording;
  /** A decision on this request is in flight. */
  busy: boolean;
  onDecide: (decision: MergeDecision<Part>) => void;
  children: ReactNode;
};

/** Shows a merge request in full. The reviewer approves it, wholly or in part, or rejects it. */
export function MergeSheet<Part>(props: Props<Part>) {
  const { title, open, onClose, parts, choiceOf, wording, busy, onDecide, children } = props;
  const { applied: asked, open: asking, show: ask, close } = useModalState<'approve' | 'reject'>();
  return (
    <>
      <Sheet
        open={open}
        onClose={onClose}
        title={title}
        height="95%"
        footer={
          <CardActions
            actions={[
              {
                title: 'Approve fully/partially',
                filled: true,
                busy,
                onPress: () => ask('approve'),
              },
              { title: 'Reject', critical: true, busy, onPress: () => ask('reject') },
            ]}
          />
        }
      >
        <SheetScroll>{children}</SheetScroll>
      </Sheet>
      {asked && (
        <DecisionDialog
          key={asked.turn}
          asksFor={asked.query}
          open={open && asking}
          onClose={close}
          wording={wording}
          choices={parts.map(choiceOf)}
          busy={busy}
          onDecide={(isApproved, ticked, comment) =>
            onDecide({
              isApproved,
              parts: isApproved ? parts.filter((_, place) => ticked.includes(place)) : parts,
              comment,
            })
          }
        />
      )}
    </>
  );
}
