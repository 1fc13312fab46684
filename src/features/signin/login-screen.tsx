import { useEffect } from 'react';
import { Keyboard, Platform } from 'react-native';

import { useAction } from '@/api/use-action';
import { navigate } from '@/common/navigation';
import { showError } from '@/common/toast';
import { useLatestCallback } from '@/common/use-latest-callback';
import { useNetwork } from '@/common/use-network';
import {
  checkNotificationPermission,
  lacksPreciseLocation,
  requestLocationPermissions,
  requestNotificationPermission,
} from '@/platform/permissions';
import { useSession } from '@/session/context';
import { pagesOf } from '@/session/menu';
import { useLocationGate } from '@/shared-views/reach/use-location-gate';
import { ButtonOpacity, PrimaryButton } from '@/ui/buttons';
import { TextInput } from '@/ui/forms/text-input';

import { SignInFrame } from './frame';
import { validateGmail, validatePassword } from './login-rules';
import { PasswordInput } from './password-input';
import { handleFCMNotification } from './push';
import { FullScreenModal } from './update-prompt';
import { useCheckedField } from './use-checked-field';
import { useStoreUpdate } from './use-store-update';

export function LoginScreen() {
  const { login, renderMenuFromPermissionV3: menu } = useSession();
  const connected = useNetwork()?.connected ?? false;
  const email = useCheckedField(validateGmail);
  const password = useCheckedField(validatePassword);
  const permissions = useSignInPermissions();
  const update = useStoreUpdate();
  const ownPages = useLatestCallback(() => pagesOf(menu));
  useEffect(() => handleFCMNotification(ownPages), [ownPages]);

  const { run: signIn, busy } = useAction(async () => {
    if (!(await permissions.pass())) return;
    const signedIn = await login(email.text.trim(), password.text.trim());
    // The screen stays mounted below the app, and must not keep the password in memory.
    if (signedIn) password.clear();
  });

  function handleLogin() {
    Keyboard.dismiss();
    const valid = [email.check(), password.check()].every(Boolean);
    if (valid) signIn();
  }

  if (update.offered) {
    return (
      <FullScreenModal onClose={update.dismiss}>
        You have a new version available in Playstore, please update it by clicking here.
      </FullScreenModal>
    );
  }
  return (
    <SignInFrame title="Login to kx" link="register">
      <TextInput
        label="Email address*"
        placeholder="Enter your email"
        keyboardType="email-address"
        autoCapitalize="none"
        autoComplete="email"
        textContentType="emailAddress"
        {...email.input}
      />
      <PasswordInput
        hiddenIcon="eye-off"
        label="Password*"
        placeholder="Enter your password"
        autoComplete="current-password"
        textContentType="password"
        returnKeyType="done"
        onSubmitEditing={handleLogin}
        {...password.input}
      />
      <PrimaryButton
        title="Login"
        busy={busy}
        disabled={busy || !connected || !email.valid || !password.valid}
        onPress={handleLogin}
      />
      <ButtonOpacity label="Forgot password?" onPress={() => navigate('Resetpassword')} />
      {permissions.alert}
    </SignInFrame>
  );
}

/** Signing in requires the position permission; the one for notifications is only asked for. */
function useSignInPermissions() {
  const gate = useLocationGate();
  async function locate() {
    // In a browser, signing in doesn't need the position. Writes that need it ask for it later.
    if (Platform.OS === 'web') return true;
    if (Platform.OS !== 'ios') return gate.pass();
    if (await requestLocationPermissions()) return true;
    if (await lacksPreciseLocation()) return gate.pass();
    showError('A quick location check is needed to continue.');
    return false;
  }
  async function pass() {
    if (!(await locate())) return false;
    if (!(await checkNotificationPermission())) await requestNotificationPermission();
    return true;
  }
  return { pass, alert: gate.alert };
}
