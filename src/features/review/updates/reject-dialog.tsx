import { useState } from 'react';
import { View } from 'react-native';

import { showError } from '@/common/toast';
import { ButtonOpacity, PrimaryButton } from '@/ui/buttons';
import { CheckBox } from '@/ui/forms/check-box';
import { TextInput } from '@/ui/forms/text-input';
import { Dialog } from '@/ui/layers/dialog';
import { PrimaryText } from '@/ui/text';

import { reasonText, rejectReasons } from './records';

type Props = {
  open: boolean;
  onClose: () => void;
  busy: boolean;
  onReject: (reason: string) => void;
};

/** Asks why an update is rejected. */
export function RejectDialog({ open, onClose, busy, onReject }: Props) {
  const [ticked, setTicked] = useState<string[]>([]);
  const [others, setOthers] = useState(false);
  const [comment, setComment] = useState('');

  const tick = (reason: string, isOn: boolean) =>
    setTicked(isOn ? [...ticked, reason] : ticked.filter((one) => one !== reason));

  function reject() {
    const reason = reasonText(ticked, comment);
    if (reason) return onReject(reason);
    onClose();
    showError('Please select at least one reason to proceed');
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
