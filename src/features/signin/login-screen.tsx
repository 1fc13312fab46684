import { useEffect, useRef, useState, type ComponentRef } from 'react';
import { Keyboard, Platform, ScrollView, StyleSheet, View } from 'react-native';

import { useAction } from '@/api/use-action';
import { navigate } from '@/common/navigation';
import { useThemeColors } from '@/common/theme';
import { toastRef } from '@/common/toast';
import { validateGmail, validatePassword } from '@/common/validators';
import { watchNetwork } from '@/platform/network';
import {
  checkNotificationPermission,
  requestLocationPermissions,
  requestNotificationPermission,
} from '@/platform/permissions';
import { useSession } from '@/session/context';
import { usePermissionGate } from '@/ui/alert-modal';
import { ButtonOpacity, PrimaryButton } from '@/ui/buttons';
import { useCheckedField } from '@/ui/checked-field';
import { PrimaryView } from '@/ui/screen';
import { PrimaryText } from '@/ui/text';
import { TextInput } from '@/ui/text-input';

const REFUSED = 'Please enable location permission in settings for the app to Login';

export function LoginScreen() {
  const { login } = useSession();
  const colors = useThemeColors();
  const connected = useConnected();
  const email = useCheckedField(validateGmail);
  const password = useCheckedField(validatePassword);
  const [hidden, setHidden] = useState(true);
  const passwordInput = useRef<ComponentRef<typeof TextInput>>(null);
  const permissions = useSignInPermissions();

  const { run: signIn, busy } = useAction(async () => {
    if (await permissions.pass()) await login(email.text.trim(), password.text.trim());
  });

  function handleLogin() {
    Keyboard.dismiss();
    const valid = [email.check(), password.check()].every(Boolean);
    if (valid) signIn();
  }

  return (
    <PrimaryView>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
        <PrimaryText role="heading" aria-level={1} style={styles.title}>
          Login to kx
        </PrimaryText>
        <TextInput
          label="Email address*"
          placeholder="Enter your email"
          keyboardType="email-address"
          autoCapitalize="none"
          autoComplete="email"
          textContentType="emailAddress"
          returnKeyType="next"
          submitBehavior="submit"
          onSubmitEditing={() => passwordInput.current?.focus()}
          {...email.input}
        />
        <TextInput
          ref={passwordInput}
          label="Password*"
          placeholder="Enter your password"
          autoCapitalize="none"
          autoComplete="current-password"
          textContentType="password"
          returnKeyType="done"
          secureTextEntry={hidden}
          onSubmitEditing={handleLogin}
          icon={{
            name: hidden ? 'eye-off' : 'eye',
            type: 'Feather',
            label: hidden ? 'Show password' : 'Hide password',
            onPress: () => setHidden(!hidden),
          }}
          {...password.input}
        />
        <PrimaryButton
          title="Login"
          busy={busy}
          disabled={busy || !connected || !email.valid || !password.valid}
          onPress={handleLogin}
        />
        <ButtonOpacity label="Forgot password?" onPress={() => navigate('Resetpassword')} />
      </ScrollView>
      <Footer color={colors.secondaryText} />
      {permissions.alert}
    </PrimaryView>
  );
}

/** The position is a condition of signing in; notifications are only asked for. */
function useSignInPermissions() {
  const gate = usePermissionGate(requestLocationPermissions, REFUSED);
  async function locate() {
    if (Platform.OS !== 'ios') return gate.pass();
    const granted = await requestLocationPermissions();
    const text = 'A quick location check is needed to continue.';
    if (!granted) toastRef.current?.show({ type: 'error', text, duration: 2000 });
    return granted;
  }
  async function pass() {
    if (!(await locate())) return false;
    if (!(await checkNotificationPermission())) await requestNotificationPermission();
    return true;
  }
  return { pass, alert: gate.alert };
}

function useConnected() {
  const [connected, setConnected] = useState(false);
  useEffect(() => watchNetwork((state) => setConnected(state.connected)), []);
  return connected;
}

/** Makes room while the keyboard is up. */
function Footer({ color }: { color: string }) {
  const [typing, setTyping] = useState(false);
  useEffect(() => {
    const listeners = [
      Keyboard.addListener('keyboardDidShow', () => setTyping(true)),
      Keyboard.addListener('keyboardDidHide', () => setTyping(false)),
    ];
    return () => listeners.forEach((listener) => listener.remove());
  }, []);
  if (typing) return null;
  return (
    <View style={styles.footer}>
      <PrimaryText style={{ color }}>Not registered with RI Rarez?</PrimaryText>
      <ButtonOpacity
        label="Register now"
        style={styles.register}
        onPress={() => navigate('Registerscreen')}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, padding: 20, paddingTop: 60, gap: 20 },
  title: { fontFamily: 'Recoleta-Medium', fontSize: 28 },
  footer: { alignItems: 'center', padding: 20, gap: 4 },
  register: { minHeight: 40, justifyContent: 'center' },
});
