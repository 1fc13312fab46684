import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { FamilyCodeMember } from '@/session/records';
import { PrimaryButton } from '@/ui/buttons';
import { Dialog } from '@/ui/layers/dialog';
import { PrimaryText } from '@/ui/text';

import { PersonRadio } from '../people/person-radio';
import { codeAmong, nameOf } from './family-members';

type Props = {
  open: boolean;
  onClose: () => void;
  /** Runs once the picker is gone; a further question starts here. */
  onClosed?: () => void;
  members: FamilyCodeMember[];
  onSelect: (member: FamilyCodeMember) => void;
};

/** Lets the user pick one member of a family. Each opening starts without a choice. */
export function FamilyCodeModal({ open, onClose, onClosed, members, onSelect }: Props) {
  const [chosen, setChosen] = useState<FamilyCodeMember | null>(null);
  function close() {
    setChosen(null);
    onClose();
  }
  function proceed() {
    if (chosen) onSelect(chosen);
    close();
  }
  return (
    <Dialog
      open={open}
      onClose={close}
      onClosed={onClosed}
      title="Select a family member"
      footer={<PrimaryButton title="Proceed" disabled={!chosen} onPress={proceed} />}
    >
      {members.length === 0 && <PrimaryText>No data found</PrimaryText>}
      <View role="radiogroup" style={styles.members}>
        {members.map((member, index) => (
          <RadioButtonUpdate
            key={index}
            member={member}
            family={members}
            chosen={member === chosen}
            onPress={setChosen}
          />
        ))}
      </View>
    </Dialog>
  );
}

type RowProps = {
  member: FamilyCodeMember;
  /** All members in the list. */
  family: FamilyCodeMember[];
  chosen: boolean;
  onPress: (member: FamilyCodeMember) => void;
};

/** A family member with the date of the last offering; "0" tells that there was none. */
export const RadioButtonUpdate = ({ member, family, chosen, onPress }: RowProps) => (
  <PersonRadio
    name={nameOf(member)}
    lines={[String(member.mem_last_transaction_date ?? ''), codeAmong(member, family)]}
    chosen={chosen}
    onPress={() => onPress(member)}
  />
);

const styles = StyleSheet.create({ members: { gap: 16 } });
