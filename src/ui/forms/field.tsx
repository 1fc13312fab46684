import { createContext, useContext, useEffect, useId, useRef, type ReactNode } from 'react';
import { Keyboard, Platform, StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';

import { AnyIcon, type IconLike } from '../icons/any-icon';
import { Icon } from '../icons/icon';
import { Pressable } from '../pressable';
import { shieldTouch } from '../shield';
import { PrimaryText } from '../text';

type LabelProps = {
  /** The id by which the field refers to its label. */
  id?: string;
  children: ReactNode;
};

/** Android's screen reader (TalkBack) doesn't find a hidden label. */
const found = { importantForAccessibility: 'yes' } as const;

export function FieldLabel({ id, children }: LabelProps) {
  const isNeeded = id !== undefined && Platform.OS === 'android';
  return (
    <PrimaryText id={id} {...(isNeeded ? found : { 'aria-hidden': true })} style={styles.label}>
      {children}
    </PrimaryText>
  );
}

/** The mounted error messages of a form's page, so that it can scroll to the first one. */
export const PageMessages = createContext<Map<View, string> | null>(null);

type ErrorProps = {
  /** The id that the field names in `aria-describedby`, for screen readers in browsers. */
  id?: string;
  children?: string | null;
};

/** The message under a field; nothing for an empty one. */
export function FieldError({ id, children }: ErrorProps) {
  const { modalButton } = useThemeColors();
  const messages = useContext(PageMessages);
  const message = useRef<View>(null);
  // Like `useRegisteredRef`, but keeps the text too.
  useEffect(() => {
    const view = message.current;
    if (!messages || !view || !children) return;
    messages.set(view, children);
    return () => void messages.delete(view);
  }, [messages, children]);
  if (!children) return null;
  return (
    <View ref={message} id={id}>
      <PrimaryText role="alert" style={[styles.error, { color: modalButton }]}>
        {children}
      </PrimaryText>
    </View>
  );
}

type BoxProps = {
  label?: string;
  error?: string | null;
  errorId?: string;
  /** Draws the background of a locked field instead of the light one. */
  locked?: boolean;
  children: ReactNode;
};

/** The frame of a value that is picked, between its label and its message. */
export function FieldBox({ label, error, errorId, locked, children }: BoxProps) {
  const colors = useThemeColors();
  const look = {
    borderColor: error ? colors.modalButton : colors.borderColor,
    backgroundColor: locked ? colors.secondaryView : colors.primaryBackground,
  };
  return (
    <View>
      {label ? <FieldLabel>{label}</FieldLabel> : null}
      <View style={[styles.box, look]}>{children}</View>
      <FieldError id={errorId}>{error}</FieldError>
    </View>
  );
}

type Props = {
  label?: string;
  /** The chosen value; without one the field shows its prompt. */
  value?: string | null;
  /** Such as "(Select district)". */
  prompt?: string;
  error?: string | null;
  /** Opens the picker. Without it a filled field can only be cleared. */
  onPress?: () => void;
  onClear?: () => void;
  /** An icon in place of the cross. */
  clearIcon?: IconLike;
  /** Can't be changed here, or not yet. */
  fixed?: boolean;
  /** For a fixed field that never opens: it looks locked even while it is empty. */
  locked?: boolean;
  /** Shows what a press opens; a "MaterialIcons" name. */
  icon?: string;
};

/** A field whose value is picked, not typed. Once filled, it also offers to clear the value. */
export function SecondaryInput(props: Props) {
  const { label, value, prompt = '', error, onPress, onClear, fixed, locked } = props;
  const { icon = 'keyboard-arrow-down', clearIcon } = props;
  const { primaryText, secondaryText, titleText } = useThemeColors();
  const filled = Boolean(value);
  const text = value || prompt;
  const errorId = useId();
  const clearable = filled && onClear && !fixed;
  const promptColor = fixed ? secondaryText : primaryText;

  function openPicker() {
    Keyboard.dismiss();
    onPress?.();
  }

  return (
    <FieldBox {...{ label, error, errorId }} locked={locked || (fixed && filled)}>
      <Pressable
        role="button"
        aria-label={[label, text].filter(Boolean).join(' ')}
        aria-describedby={error ? errorId : undefined}
        disabled={fixed || !onPress}
        onPress={openPicker}
        style={styles.choice}
      >
        <PrimaryText style={[styles.value, { color: filled ? titleText : promptColor }]}>
          {text}
        </PrimaryText>
        {!fixed && !clearable && (
          <Icon name={icon} type="MaterialIcons" size={24} color={primaryText} />
        )}
      </Pressable>
      {clearable && <ClearButton name={label ?? text} icon={clearIcon} onPress={onClear} />}
    </FieldBox>
  );
}

type ClearProps = { name: string; icon?: IconLike; onPress: () => void };

const CROSS: IconLike = { name: 'close', type: 'MaterialIcons' };

export function ClearButton({ name, icon = CROSS, onPress }: ClearProps) {
  const { primaryText } = useThemeColors();
  function clear() {
    // The button unmounts, and a second tap would open the picker under it.
    shieldTouch();
    onPress();
  }
  return (
    <Pressable role="button" aria-label={`Clear ${name}`} onPress={clear} style={styles.clear}>
      <AnyIcon icon={icon} size={24} color={primaryText} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  label: { fontFamily: 'Manrope-Regular', marginBottom: 8 },
  error: { fontSize: 14, marginTop: 6 },
  box: { minHeight: 48, flexDirection: 'row', borderWidth: 1, borderRadius: 8 },
  choice: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 12,
    paddingVertical: 10,
    gap: 8,
  },
  value: { flexShrink: 1, minWidth: 0, fontFamily: 'Manrope-Regular' },
  clear: { width: 48, alignItems: 'center', justifyContent: 'center' },
});
