import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';
import { ButtonOpacity, PrimaryButton } from '@/ui/buttons';
import { TextInput } from '@/ui/forms/text-input';
import { Icon } from '@/ui/icons/icon';
import { Dialog } from '@/ui/layers/dialog';
import { Pressable } from '@/ui/pressable';
import { PrimaryText } from '@/ui/text';

/** Blanks count, too: the text isn't trimmed. */
const SHORTEST_COMMENT = 2;

/** One part of a request, as its tick box shows it. */
export type Choice = { title: string; label: string; name?: string | null };

export type Wording = {
  approve: string;
  choose: string;
  reject: string;
  /** The question whether to reject the whole request also offers a partial approval. */
  leadsToApproval?: boolean;
};

type Props = {
  /** Which of the two the reviewer asked for. */
  asksFor: 'approve' | 'reject';
  open: boolean;
  onClose: () => void;
  wording: Wording;
  choices: Choice[];
  busy: boolean;
  /** `ticked` holds indexes of `choices`. */
  onDecide: (isApproved: boolean, ticked: number[], comment: string) => void;
};

/** Asks which parts of a request to approve, or whether to reject all of it, and why. */
export function DecisionDialog(props: Props) {
  const { asksFor, open, onClose, wording, choices, busy, onDecide } = props;
  const [approves, setApproves] = useState(asksFor === 'approve');
  const [ticked, setTicked] = useState<number[]>([]);
  const [comment, setComment] = useState('');

  const isReady = comment.length >= SHORTEST_COMMENT && (!approves || ticked.length > 0);
  const toggle = (place: number) =>
    setTicked(ticked.includes(place) ? ticked.filter((one) => one !== place) : [...ticked, place]);

  return (
    <Dialog
      open={open}
      onClose={onClose}
      title={approves ? wording.approve : wording.reject}
      staysAtEnd={!approves}
      footer={
        <>
          <PrimaryButton
            critical={!approves}
            title={approves ? 'Approve selected & merge' : 'Yes, reject'}
            disabled={!isReady}
            busy={busy}
            onPress={() => onDecide(approves, ticked, comment)}
          />
          {!approves && wording.leadsToApproval && (
            <ButtonOpacity
              label="No, approve partially"
              disabled={busy}
              onPress={() => {
                setApproves(true);
                setComment('');
              }}
            />
          )}
          <ButtonOpacity label="No, cancel" disabled={busy} onPress={onClose} />
        </>
      }
    >
      <PrimaryText>
        {approves
          ? wording.choose
          : 'This is a critical action and cannot be reversed. Please recheck before proceeding!'}
      </PrimaryText>
      {approves &&
        choices.map((choice, place) => (
          <TickBox
            key={place}
            {...choice}
            checked={ticked.includes(place)}
            onPress={() => toggle(place)}
          />
        ))}
      <TextInput
        multiline
        autoFocus={!approves}
        label="Add Comments*"
        placeholder="Add comments"
        value={comment}
        onChangeText={setComment}
      />
    </Dialog>
  );
}

type TickProps = Choice & { checked: boolean; onPress: () => void };

function TickBox({ title, label, name, checked, onPress }: TickProps) {
  const { buttonBackground, borderColor, secondaryText } = useThemeColors();
  return (
    <Pressable
      role="checkbox"
      aria-checked={checked}
      aria-label={[title, name].filter(Boolean).join(' ')}
      onPress={onPress}
      style={[styles.box, { borderColor: checked ? buttonBackground : borderColor }]}
    >
      <Icon
        name={checked ? 'check-box' : 'check-box-outline-blank'}
        type="MaterialIcons"
        size={24}
        color={checked ? buttonBackground : secondaryText}
      />
      <View style={styles.texts}>
        <PrimaryText style={[styles.title, { color: buttonBackground }]}>{title}</PrimaryText>
        <PrimaryText>
          <PrimaryText style={{ color: secondaryText }}>{`${label}  `}</PrimaryText>
          {name || '--'}
        </PrimaryText>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  box: { flexDirection: 'row', gap: 12, padding: 12, borderWidth: 1, borderRadius: 8 },
  texts: { flex: 1, gap: 4 },
  title: { fontFamily: 'Manrope-SemiBold' },
});
