import { StackActions, useRoute } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { navigate, navigationRef } from '@/common/navigation';
import { useThemeColors } from '@/common/theme';
import { ButtonOpacity, CircleButton } from '@/ui/buttons';
import { FormPage } from '@/ui/forms/form-page';
import { useKeyboardHeight } from '@/ui/keyboard';
import { BottomBar } from '@/ui/layers/bottom-bar';
import { PrimaryView } from '@/ui/screen';
import { PrimaryText } from '@/ui/text';

/** Returns to the sign-in screen below, or puts a fresh one in the place of this screen. */
export const toLogin = () => navigationRef.dispatch(StackActions.popTo('Loginscreen'));

/** The params from the previous screen. Empty when a push message opened this one. */
export const useRouteData = <Data extends object>(): Partial<Data> =>
  (useRoute().params as { data?: Data } | undefined)?.data ?? {};

const links = {
  register: {
    question: 'Not registered with RI Rarez?',
    label: 'Register now',
    open: () => navigate('Registerscreen'),
    makesRoom: true,
  },
  login: {
    question: 'Already registered with RI Rarez?',
    label: 'Login now',
    open: toLogin,
    makesRoom: false,
  },
};

type Props = {
  title: string;
  subtitle?: string;
  /** A cross beside the title that leads to sign-in. */
  closable?: boolean;
  /** The link at the foot: to registration, or back to sign-in. */
  link?: keyof typeof links;
  /** The number of invalid submits. Each one scrolls to the first error message. */
  refusals?: number;
  children: ReactNode;
};

/** The frame of every screen before the signed-in area. */
export function SignInFrame({ title, subtitle, closable, link, refusals, children }: Props) {
  const { secondaryText } = useThemeColors();
  return (
    <PrimaryView>
      <View style={styles.column}>
        <FormPage refusals={refusals}>
          <View style={styles.head}>
            <PrimaryText role="heading" aria-level={1} style={styles.title}>
              {title}
            </PrimaryText>
            {closable && <CircleButton icon="close" label="Close" onPress={toLogin} />}
          </View>
          {subtitle ? <PrimaryText style={{ color: secondaryText }}>{subtitle}</PrimaryText> : null}
          {children}
          {link && <OtherWay {...links[link]} />}
        </FormPage>
      </View>
    </PrimaryView>
  );
}

/** Hidden while the keyboard is open, if `makesRoom`: short screens lack the space. */
function OtherWay({ question, label, open, makesRoom }: (typeof links)[keyof typeof links]) {
  const { secondaryText } = useThemeColors();
  const typing = useKeyboardHeight() > 0;
  if (typing && makesRoom) return null;
  return (
    <View style={styles.foot}>
      <BottomBar style={styles.link}>
        <PrimaryText style={{ color: secondaryText }}>{question}</PrimaryText>
        <ButtonOpacity label={label} onPress={open} />
      </BottomBar>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { flex: 1, width: '100%', maxWidth: 520, alignSelf: 'center' },
  head: {
    marginTop: 40,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
  },
  title: { flexShrink: 1, fontFamily: 'Recoleta-Medium', fontSize: 28 },
  foot: { flexGrow: 1, justifyContent: 'flex-end' },
  link: { alignItems: 'center', gap: 4 },
});
