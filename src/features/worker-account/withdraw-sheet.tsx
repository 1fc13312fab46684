import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';

import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import { rupees } from '@/common/input';
import { formatNumber } from '@/common/numbers';
import { TOAST_MS } from '@/common/toast';
import { useKeepMounted } from '@/common/use-keep-mounted';
import { ButtonOpacity, PrimaryButton } from '@/ui/buttons';
import { AmountInput } from '@/ui/forms/amount-input';
import { FieldError } from '@/ui/forms/field';
import { TextInput } from '@/ui/forms/text-input';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';
import { PrimaryText } from '@/ui/text';

import { useAccount } from './accounts';
import { requestWithdrawal, type AccountBalance, type Withdrawal } from './queries';

type Props = {
  open: boolean;
  onClose: () => void;
  money: AccountBalance;
  /** Runs after each request, also after a failed one: it may have got through. */
  onTried: () => void;
};

/** The field for the note is only rendered once `note` is defined. */
type Draft = { amount: string; note?: string; begun: number };

const newDraft = (): Draft => ({ amount: '', begun: Date.now() });

const toastMs = TOAST_MS.short;

const tellSuccess = (message: string) =>
  showSuccess(message, 'Your request has been sent', { toastMs });

/** Requests a withdrawal. The cross drops the draft; any other way to close the sheet keeps it. */
export function WithdrawSheet({ open, onClose, money, onTried }: Props) {
  const account = useAccount();
  const [draft, setDraft] = useState(newDraft);
  const { amount, note, begun } = draft;
  const { balance } = money;

  function clear() {
    setDraft(newDraft());
    onClose();
  }

  const { run, busy } = useAction(
    (withdrawal: Withdrawal) => requestWithdrawal(account, withdrawal).finally(onTried),
    {
      onSuccess: (message) => {
        tellSuccess(message);
        clear();
      },
      onSuccessAfterUnmount: tellSuccess,
      meta: { toastMs },
    },
  );

  useKeepMounted(amount !== '' || Boolean(note));

  const isWhole = /^\d*$/.test(amount);
  const isTooMuch = amount !== '' && balance !== undefined && Number(amount) > balance;

  return (
    <Sheet
      open={open}
      onClose={onClose}
      onCross={clear}
      title={isTooMuch ? 'Maximum balance exceeded!' : 'Withdraw funds'}
      critical={isTooMuch}
      height="92%"
      footer={
        <PrimaryButton
          title={`Request to withdraw ${amount && `₹${amount}`}`}
          busy={busy}
          disabled={busy || !amount || !isWhole || isTooMuch || balance === undefined}
          onPress={() => run({ amount: Number(amount), description: note ?? '', begun })}
        />
      }
    >
      <SheetScroll>
        <AmountInput
          value={amount}
          autoFocus={note === undefined}
          readOnly={busy}
          onChange={(typed) => setDraft({ ...draft, amount: rupees(typed) })}
        />
        {isWhole ? (
          <Available money={money} />
        ) : (
          <View style={styles.message}>
            <FieldError>Whole rupees only</FieldError>
          </View>
        )}
        {note === undefined ? (
          <ButtonOpacity label="Add note" onPress={() => setDraft({ ...draft, note: '' })} />
        ) : (
          <Animated.View style={animated.appearing}>
            <TextInput
              autoFocus
              multiline
              placeholder="Add notes"
              value={note}
              readOnly={busy}
              onChangeText={(typed) => setDraft({ ...draft, note: typed })}
            />
          </Animated.View>
        )}
      </SheetScroll>
    </Sheet>
  );
}

function Available({ money: { balance, failed, readAgain } }: Pick<Props, 'money'>) {
  if (failed) return <ButtonOpacity label="Read the balance again" onPress={readAgain} />;
  return (
    <PrimaryText style={styles.centred}>Max. available - ₹{formatNumber(balance)}</PrimaryText>
  );
}

const appear = {
  from: { opacity: 0, transform: [{ translateY: 25 }] },
  to: { opacity: 1, transform: [{ translateY: 0 }] },
};

const animated = css.create({
  // Not `entering`: in browsers it hides the view at first, and the field would lose the focus.
  appearing: { animationName: appear, animationDuration: 300 },
});

const styles = StyleSheet.create({
  centred: { textAlign: 'center' },
  message: { alignItems: 'center' },
});
