import { useState } from 'react';
import { Platform } from 'react-native';

import { useKeepMounted } from '@/common/use-keep-mounted';
import { CardActions } from '@/shared-views/cards/card-actions';
import { BlockSubmit } from '@/ui/forms/use-block-submit';
import { LeaveQuestion } from '@/ui/forms/use-leave-question';
import { useKeyboardHeight } from '@/ui/keyboard';
import { TransferAndAddModal } from '@/ui/layers/alert-modal';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';
import { useModalState } from '@/ui/layers/use-modal-state';
import { PrimaryText } from '@/ui/text';

import { useFamilyDialog } from '../use-family-dialog';
import { fetchFamilyMembers } from './queries';
import { recordSections } from './record-lines';
import { RecordSections } from './record-sections';
import {
  asSent,
  corrected,
  decisions,
  decisionsOn,
  isEditable,
  isObjectsEqual,
  withNewer,
  type Decision,
  type EditableField,
  type MemberUnderReview,
} from './records';
import { RejectDialog } from './reject-dialog';

type Props = {
  /** When a newer version replaces it, the reviewer's corrections are kept. */
  record: MemberUnderReview;
  rights: string[];
  open: boolean;
  onClose: () => void;
  /** A decision on this record is in flight. */
  busy: boolean;
  /** `reason` is only given for a rejection. */
  onDecide: (decision: Decision, record: MemberUnderReview, reason?: string) => void;
};

/** One updated record in full, to be corrected and decided on. */
export function ReviewSheet(props: Props) {
  const { record, rights, open, onClose, busy, onDecide } = props;
  const [copy, setCopy] = useState(record);
  const [focused, setFocused] = useState(false);
  // On Android, a key of the keyboard closes it while the field keeps the focus. Browsers report no
  // keyboard, so there it counts as open.
  const keyboardOpen = useKeyboardHeight() > 0 || Platform.OS === 'web';
  /** Ritwik searches in flight. Until they end, the typed name would be sent without a code. */
  const [blocks, setBlocks] = useState(0);
  const [leaving, setLeaving] = useState(false);
  const family = useFamilyDialog(() => 'Family Code Details', fetchFamilyMembers, true);
  const asked = useModalState<Decision>();

  const [before, setBefore] = useState(record);
  if (record !== before) {
    setBefore(record);
    setCopy(isEditable(record, rights) ? withNewer(copy, before, record) : record);
    asked.close();
  }

  const edited = asSent(copy, record);
  const isEdited = !isObjectsEqual(edited, record);
  useKeepMounted(open && isEdited);
  const offered = decisionsOn(record, isEdited, rights);
  const editing = {
    change: (field: EditableField, text: string) =>
      setCopy((current) => corrected(current, field, text, record) ?? current),
    chooseRitwik: (suggestedRitwikName: string, code?: string | null) =>
      setCopy((current) => ({
        ...current,
        suggestedRitwikName,
        // Undefined wouldn't be sent, and the former ritwik's code would stay.
        suggestedRitwikCode: code ?? null,
      })),
    onFocusChange: setFocused,
  };

  const question = { open: open && asked.open, onClose: asked.close, busy };
  const decision = asked.subject;
  return (
    <>
      <Sheet
        open={open}
        onClose={isEdited ? () => setLeaving(true) : onClose}
        title={`Review updated data\u00A0:\n${record.memberKey}`}
        height="95%"
        footer={
          !(focused && keyboardOpen) &&
          !blocks &&
          offered.length > 0 && (
            <CardActions
              actions={offered.map((name) => ({
                title: decisions[name].title,
                critical: name === 'reject',
                filled: name === 'approve',
                onPress: () => asked.show(name),
              }))}
            />
          )
        }
      >
        <SheetScroll>
          <BlockSubmit value={setBlocks}>
            <RecordSections
              sections={recordSections(copy)}
              editing={isEditable(record, rights) ? editing : undefined}
              onFamily={family.show}
            />
          </BlockSubmit>
        </SheetScroll>
      </Sheet>
      <LeaveQuestion
        sending={busy}
        open={open && leaving}
        onClose={() => setLeaving(false)}
        onConfirm={onClose}
      />
      {family.dialog}
      {decision === 'reject' && (
        <RejectDialog
          key={asked.applied!.turn}
          {...question}
          onReject={(reason) => onDecide(decision, record, reason)}
        />
      )}
      {decision && decision !== 'reject' && (
        <TransferAndAddModal
          {...question}
          title={`Are you sure you want to ${decision} this datum?`}
          confirmTitle={`Yes, ${decision}`}
          onConfirm={() => onDecide(decision, decision === 'check' ? edited : record)}
        >
          <PrimaryText>This is a critical action, please recheck before proceeding!</PrimaryText>
        </TransferAndAddModal>
      )}
    </>
  );
}
