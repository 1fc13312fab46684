import {
  StyleSheet,
  View,
  type PressableProps,
  type StyleProp,
  type ViewStyle,
} from 'react-native';

import { useThemeColors } from '@/common/theme';

import { Icon } from './icons/icon';
import { useAfterLastKey } from './last-key';
import { Loader } from './loader';
import { Pressable } from './pressable';
import { touchArea } from './touch-area';
import { PrimaryText } from './text';

type PrimaryButtonProps = {
  title: string;
  /** For screen readers, where the title alone says too little. */
  label?: string;
  onPress: () => void;
  disabled?: boolean;
  /** Shows the loader in place of the title. */
  busy?: boolean;
  /** Red, for an action that can't be undone. */
  critical?: boolean;
  /** For the less important of two buttons side by side. */
  outlined?: boolean;
  /** Drawn before the title; a "MaterialIcons" name. */
  icon?: string;
  style?: StyleProp<ViewStyle>;
};

/** The filled main action of a form, a sheet or a dialog. */
export function PrimaryButton(props: PrimaryButtonProps) {
  const { title, label = title, onPress, disabled, busy, critical, outlined, icon, style } = props;
  const press = useAfterLastKey(disabled ? undefined : onPress);
  const colors = useThemeColors();
  const fill = critical ? colors.modalButton : colors.buttonBackground;
  const enabledInk = outlined ? fill : colors.buttonText;
  const ink = disabled ? colors.secondaryText : enabledInk;
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-busy={busy}
      disabled={disabled}
      onPress={press}
      style={[
        styles.primary,
        { backgroundColor: disabled ? colors.disabledButton : fill },
        outlined && [styles.outlined, { borderColor: disabled ? colors.disabledButton : fill }],
        style,
      ]}
    >
      {busy ? (
        <Loader color={disabled ? colors.primaryText : ink} />
      ) : (
        <>
          {icon && <Icon name={icon} type="MaterialIcons" size={20} color={ink} />}
          <PrimaryText style={[styles.title, { color: ink }]}>{title}</PrimaryText>
        </>
      )}
    </Pressable>
  );
}

type ButtonOpacityProps = Omit<PressableProps, 'children' | 'style'> & {
  label: string;
  /** Replaces the default size and alignment. */
  style?: StyleProp<ViewStyle>;
};

/** A text-only action: a link to another screen, "No, cancel". */
export function ButtonOpacity({ label, style = styles.link, ...rest }: ButtonOpacityProps) {
  const press = useAfterLastKey(rest.disabled ? undefined : rest.onPress);
  const { buttonBackground } = useThemeColors();
  return (
    <Pressable
      role="button"
      {...rest}
      onPress={press}
      style={[style, rest.disabled && styles.disabled]}
    >
      <PrimaryText style={[styles.title, { color: buttonBackground }]}>{label}</PrimaryText>
    </Pressable>
  );
}

type CircleButtonProps = {
  /** A "MaterialIcons" name. */
  icon: string;
  label: string;
  onPress: () => void;
  /** Size of the circle; the icon is about half as large. */
  size?: number;
};

/** A round button that holds an icon only, such as the close mark of a sheet. */
export function CircleButton({ icon, label, onPress, size = 40 }: CircleButtonProps) {
  const { secondaryView, titleText } = useThemeColors();
  return (
    <Pressable role="button" aria-label={label} onPress={onPress} style={touchArea(size, size)}>
      <View style={[styles.circle, { width: size, height: size, backgroundColor: secondaryView }]}>
        <Icon name={icon} type="MaterialIcons" size={Math.round(size * 0.55)} color={titleText} />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  // A minimum only: the phone's font scale may need more.
  primary: {
    minHeight: 48,
    borderRadius: 8,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 8,
    paddingVertical: 6,
  },
  outlined: { borderWidth: 1, backgroundColor: 'transparent' },
  title: {
    flexShrink: 1,
    fontFamily: 'Manrope-SemiBold',
    fontSize: 18,
    textAlign: 'center',
  },
  link: { minWidth: '40%', minHeight: 44, alignItems: 'center', justifyContent: 'center' },
  circle: { borderRadius: 100, alignItems: 'center', justifyContent: 'center' },
  disabled: { opacity: 0.4 },
});
