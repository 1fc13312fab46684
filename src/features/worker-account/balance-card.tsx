import { StyleSheet, View } from 'react-native';

import { joinNames } from '@/common/text';
import { useThemeColors } from '@/common/theme';
import { useSession } from '@/session/context';
import { ButtonOpacity, PrimaryButton } from '@/ui/buttons';
import { PrimaryText } from '@/ui/text';

import type { AccountBalance } from './queries';
import { RollingNumber } from './rolling-number';

type Props = {
  money: AccountBalance;
  /** Without a bank account there is nowhere to pay money to. Undefined until it is known. */
  hasBank?: boolean;
  onWithdraw: () => void;
  onBank: () => void;
};

/** The worker's balance, with the buttons for withdrawals and for his bank account. */
export function BalanceCard({ money, hasBank, onWithdraw, onBank }: Props) {
  const { secondaryBackground, titleText } = useThemeColors();
  const { userInfo } = useSession();
  const name = joinNames(userInfo?.first_name, userInfo?.last_name);
  return (
    <View style={[styles.card, { backgroundColor: secondaryBackground }]}>
      <PrimaryText style={[styles.name, { color: titleText }]}>{name}</PrimaryText>
      <View style={styles.balance}>
        <RollingNumber value={money.balance} loading={money.loading} />
        <PrimaryText>Acc. Balance</PrimaryText>
      </View>
      {money.failed && <ButtonOpacity label="Try again" onPress={money.readAgain} />}
      <PrimaryButton
        title={hasBank ? 'Withdraw funds' : 'Add bank details'}
        disabled={!money.balance}
        onPress={hasBank ? onWithdraw : onBank}
        style={styles.button}
      />
      {(hasBank ?? money.loading) && (
        <View style={styles.link}>
          {hasBank && <ButtonOpacity label="View bank details" onPress={onBank} />}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { alignItems: 'center', gap: 12, padding: 16, borderRadius: 12 },
  name: { maxWidth: '100%', fontFamily: 'Manrope-SemiBold', fontSize: 18, textAlign: 'center' },
  balance: { alignItems: 'center', gap: 4 },
  button: { alignSelf: 'stretch' },
  /** Reserved while loading, to avoid a layout shift. */
  link: { minHeight: 44, justifyContent: 'center' },
});
