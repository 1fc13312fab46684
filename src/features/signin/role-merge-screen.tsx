import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { useAction } from '@/api/use-action';
import { navigate } from '@/common/navigation';
import { useThemeColors } from '@/common/theme';
import type { LinkedAccount } from '@/session/records';
import { PrimaryButton } from '@/ui/buttons';
import { TextInput } from '@/ui/forms/text-input';
import { Pressable } from '@/ui/pressable';
import { PrimaryText } from '@/ui/text';

import { SignInFrame, useRouteData } from './frame';
import { sendRoleCode } from './queries';
import type { RoleMerge } from './records';

/** Lets a person with several roles choose the account to keep. */
export function RoleMergeScreen() {
  const pending = useRouteData<RoleMerge>();
  const accounts = pending.linkedAccounts ?? [];
  const [primary, setPrimary] = useState(accounts[0]?.email_id ?? '');
  const [email, setEmail] = useState(primary);

  const send = useAction(sendRoleCode, {
    onSuccess: (sent, merge) => navigate('RoleMergeVerifyscreen', { data: { ...merge, ...sent } }),
    meta: { simple: true },
  });

  function choose(account: LinkedAccount) {
    setPrimary(account.email_id);
    setEmail(account.email_id);
  }

  return (
    <SignInFrame title="Login to kx">
      <PrimaryText>Please select a primary account:</PrimaryText>
      <ScrollView
        nestedScrollEnabled
        keyboardShouldPersistTaps="handled"
        style={styles.accounts}
        contentContainerStyle={styles.list}
      >
        {accounts.map((account) => (
          <Account
            key={account.email_id}
            account={account}
            chosen={account.email_id === primary}
            onPress={() => choose(account)}
          />
        ))}
      </ScrollView>
      <PrimaryText>We’ll send an OTP to verify this email</PrimaryText>
      <TextInput
        label="Primary account"
        placeholder="(Enter primary account)"
        keyboardType="email-address"
        autoCapitalize="none"
        returnKeyType="next"
        submitBehavior="submit"
        value={email}
        onChangeText={setEmail}
      />
      <PrimaryButton
        title="Verify email"
        busy={send.busy}
        disabled={!email.trim() || !primary.trim()}
        onPress={() => send.run({ ...pending, verifiedEmail: email, primaryAccount: primary })}
      />
    </SignInFrame>
  );
}

type AccountProps = { account: LinkedAccount; chosen: boolean; onPress: () => void };

function Account({ account, chosen, onPress }: AccountProps) {
  const { borderColor, buttonBackground } = useThemeColors();
  const rows = { Role: account.role_name, Email: account.email_id };
  return (
    <Pressable
      role="radio"
      aria-checked={chosen}
      aria-label={`${account.role_name}, ${account.email_id}`}
      onPress={onPress}
      style={[styles.account, { borderColor: chosen ? buttonBackground : borderColor }]}
    >
      {Object.entries(rows).map(([label, value]) => (
        <View key={label} style={styles.row}>
          <PrimaryText>{label}</PrimaryText>
          <PrimaryText style={styles.value}>{value}</PrimaryText>
        </View>
      ))}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  accounts: { flexGrow: 0, maxHeight: 300 },
  list: { gap: 12 },
  account: { borderWidth: 1, borderRadius: 8, padding: 12, gap: 8 },
  // An address that doesn't fit beside its label moves to a line of its own.
  row: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8 },
  value: { maxWidth: '100%', marginLeft: 'auto', textAlign: 'right' },
});
