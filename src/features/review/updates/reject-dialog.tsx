import { useState } from 'react';
import { View } from 'react-native';

import { showRefusal } from '@/common/toast';
import { ButtonOpacity, PrimaryButton } from '@/ui/buttons';
import { CheckBox } from '@/ui/forms/check-box';
import { TextInput } from '@/ui/forms/text-input';
import { Dialog } from '@/ui/layers/dialog';
import { PrimaryText } from '@/ui/text';

import { reasonText, rejectReasons, type Reasons } from './records';

type Props = {
  /** Those of a rejection that hasn't arrived. */
  unsent?: Reasons;
  open: boolean;
  onClose: () => void;
  busy: boolean;
  onReject: (reasons: Reasons) => void;
};

/** Asks why an update is rejected. */
export function RejectDialog({ unsent, open, onClose, busy, onReject }: Props) {
  const [ticked, setTicked] = useState(unsent?.ticked ?? []);
  const [others, setOthers] = useState(unsent?.others ?? false);
  const [comment, setComment] = useState(unsent?.comment ?? '');

  const tick = (reason: string, isOn: boolean) =>
    setTicked(isOn ? [...ticked, reason] : ticked.filter((one) => one !== reason));

  function reject() {
    const reasons = { ticked, others, comment };
    if (reasonText(reasons)) return onReject(reasons);
    onClose();
    showRefusal('Please select at least one reason to proceed');
  }

  return (
    <Dialog
      open={open}
      onClose={onClose}
      title="Are you sure you want to reject this datum?"
      staysAtEnd={others}
      footer={
        <>
          <PrimaryButton critical title="Yes, reject" busy={busy} onPress={reject} />
          <ButtonOpacity label="No, cancel" disabled={busy} onPress={onClose} />
        </>
      }
    >
      <PrimaryText>Please select one or more reasons:</PrimaryText>
      <View>
        {rejectReasons.map((reason) => (
          <CheckBox
            key={reason}
            label={reason}
            checked={ticked.includes(reason)}
            onChange={(isOn) => tick(reason, isOn)}
          />
        ))}
        <CheckBox
          label="Others"
          checked={others}
          onChange={(isOn) => {
            setOthers(isOn);
            setComment('');
          }}
        />
      </View>
      {others && (
        <TextInput
          autoFocus
          multiline
          placeholder="Add comments"
          value={comment}
          onChangeText={setComment}
        />
      )}
    </Dialog>
  );
}
