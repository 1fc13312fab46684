import { useContext, useId, useImperativeHandle, useState, type Ref } from 'react';
import {
  Platform,
  TextInput as PlatformInput,
  StyleSheet,
  View,
  type TextInputProps,
} from 'react-native';

import { ungrouped } from '@/common/input';
import { useThemeColors } from '@/common/theme';
import { fieldSizing } from '@/platform/field-sizing';

import { Icon, type IconType } from '../icons/icon';
import { useClaimKeyboard } from '../keyboard';
import { useAfterLastKey } from '../last-key';
import { Loader } from '../loader';
import { Pressable } from '../pressable';
import { FieldError, FieldLabel } from './field';
import { SubmitKeyDisabled } from './use-block-submit';
import { isNumberPad, useReturnKey } from './use-return-key';
import { useTypedText } from './use-typed-text';

const LOWEST = 48;
const HIGHEST = 200;

type FieldIcon = {
  name: string;
  type: IconType;
  color?: string;
  /** What a press on the icon does, for screen readers. Without `onPress` it can't be pressed. */
  label?: string;
  onPress?: () => void;
};

type Props = Omit<TextInputProps, 'placeholderTextColor'> & {
  /** Caption above the field. Without it, screen readers read `aria-label` or the placeholder. */
  label?: string;
  error?: string | null;
  icon?: FieldIcon;
  /** The loader in place of the icon. */
  busy?: boolean;
  /** Looks focused even when it isn't, for a form in edit mode. */
  highlighted?: boolean;
  /** What the field makes of the typed text, such as capitals. `before` is its former text. */
  clean?: (text: string, before?: string) => string;
  /** Whether the field takes the changed text; if not, a toast asks for plain signs. */
  accepts?: (text: string, before: string) => boolean;
  /** To check or save the text when the field is left: `onBlur` may miss the last keystroke. */
  onLeave?: () => void;
  ref?: Ref<PlatformInput>;
};

/** The typing field of every form. It grows with its text. */
export function TextInput(props: Props) {
  const { label, error, icon, busy, highlighted, style, ref, clean, accepts, onLeave, ...input } =
    props;
  const colors = useThemeColors();
  const claimKeyboard = useClaimKeyboard();
  const { field, keys } = useReturnKey(input);
  useImperativeHandle(ref, () => field.current!, [field]);
  const takesNumbers = isNumberPad(input.keyboardType);
  const { enter, leave, ...typing } = useTypedText({
    ...input,
    clean: clean ?? (takesNumbers ? ungrouped : undefined),
    accepts,
    takesNumbers,
  });
  const submit = useAfterLastKey(useContext(SubmitKeyDisabled) ? undefined : input.onSubmitEditing);
  const tellLeft = useAfterLastKey(onLeave);
  const labelId = useId();
  const errorId = useId();
  const [focused, setFocused] = useState(false);
  const [height, setHeight] = useState(LOWEST);
  const lit = focused || highlighted;
  const borderColor = lit ? colors.secondaryText : colors.borderColor;

  return (
    <View>
      {label ? <FieldLabel id={labelId}>{label}</FieldLabel> : null}
      <View style={[styles.ring, lit && { borderColor: colors.inputfocus }]}>
        <View
          style={[
            styles.box,
            {
              borderColor: error ? colors.modalButton : borderColor,
              backgroundColor: input.readOnly ? colors.secondaryView : colors.primaryBackground,
            },
            input.multiline && !fieldSizing ? { height } : styles.line,
          ]}
        >
          <PlatformInput
            aria-label={label ?? input.placeholder}
            // Otherwise Android's TalkBack would read the placeholder instead of the label.
            accessibilityLabelledBy={label && Platform.OS === 'android' ? labelId : undefined}
            aria-describedby={error ? errorId : undefined}
            {...input}
            onSubmitEditing={input.onSubmitEditing && submit}
            {...keys}
            {...typing}
            ref={field}
            placeholderTextColor={colors.secondaryText}
            style={[
              styles.input,
              input.multiline && [fieldSizing, styles.lines],
              style,
              { color: colors.titleText },
            ]}
            onFocus={(event) => {
              setFocused(true);
              claimKeyboard();
              enter();
              input.onFocus?.(event);
            }}
            onBlur={(event) => {
              setFocused(false);
              leave();
              input.onBlur?.(event);
              tellLeft();
            }}
            onContentSizeChange={({ nativeEvent }) => {
              const wanted = input.multiline ? nativeEvent.contentSize.height : LOWEST;
              setHeight(Math.min(Math.max(wanted, LOWEST), HIGHEST));
            }}
          />
          {busy ? <Busy /> : icon && <RightIcon icon={icon} />}
        </View>
      </View>
      <FieldError id={errorId}>{error}</FieldError>
    </View>
  );
}

function Busy() {
  const { primaryText } = useThemeColors();
  return (
    <View style={styles.icon}>
      <Loader color={primaryText} />
    </View>
  );
}

function RightIcon({ icon }: { icon: FieldIcon }) {
  const press = useAfterLastKey((label?: string) => {
    // The last keystroke may have turned the cross into a magnifier.
    if (label === icon.label) icon.onPress?.();
  });
  const { primaryText } = useThemeColors();
  const drawing = (
    <Icon name={icon.name} type={icon.type} size={22} color={icon.color ?? primaryText} />
  );
  if (!icon.onPress) return <View style={styles.icon}>{drawing}</View>;
  return (
    <Pressable
      role="button"
      aria-label={icon.label}
      onPress={() => press(icon.label)}
      style={styles.icon}
    >
      {drawing}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  ring: { borderWidth: 4, borderColor: 'transparent', borderRadius: 12, margin: -4 },
  box: { flexDirection: 'row', borderWidth: 1, borderRadius: 8 },
  // A minimum only: the phone's font scale may need more.
  line: { minHeight: LOWEST },
  lines: { maxHeight: HIGHEST },
  input: {
    flex: 1,
    minWidth: 0,
    paddingHorizontal: 12,
    paddingVertical: 10,
    fontFamily: 'Manrope-Medium',
    fontSize: 18,
    includeFontPadding: false,
    fontVariant: ['no-common-ligatures'],
    textAlignVertical: 'top',
    // Browsers draw their focus outline even at width 0, unless its style is set too.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  icon: { width: 48, alignItems: 'center', justifyContent: 'center' },
});
