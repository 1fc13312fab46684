import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { joinNames } from '@/common/text';
import { PersonRadio } from '@/shared-views/people/person-radio';
import { PrimaryButton } from '@/ui/buttons';
import { Dialog } from '@/ui/layers/dialog';

import { isSameEntry, offeringDay, type MergeFCEntry } from '../records';

type Props = {
  open: boolean;
  onClose: () => void;
  candidates: MergeFCEntry[];
  onChoose: (primary: MergeFCEntry) => void;
};

/** Asks which family code stays after the merge. Each opening starts without a choice. */
export function PrimaryDialog({ open, onClose, candidates, onChoose }: Props) {
  const [picked, setPicked] = useState<MergeFCEntry>();
  function close() {
    setPicked(undefined);
    onClose();
  }
  return (
    <Dialog
      open={open}
      onClose={close}
      title="Select Primary FC"
      footer={
        <PrimaryButton
          title="Proceed"
          disabled={!picked?.fc}
          onPress={() => {
            if (picked) onChoose(picked);
            close();
          }}
        />
      }
    >
      <View role="radiogroup" style={styles.candidates}>
        {candidates.map((entry) => (
          <PersonRadio
            key={`${entry.fc} ${entry.mc}`}
            name={joinNames(entry.memName, entry.sn)}
            lines={[`FC: ${entry.fc}`, `Last Istv date: ${offeringDay(entry.lastIVDate) ?? '---'}`]}
            chosen={isSameEntry(entry, picked)}
            onPress={() => setPicked(entry)}
          />
        ))}
      </View>
    </Dialog>
  );
}

const styles = StyleSheet.create({ candidates: { gap: 16 } });
