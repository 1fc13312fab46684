import { useRef, type ComponentRef } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';

import { isRemark } from '@/common/input';
import { useThemeColors } from '@/common/theme';
import { Section, type CardRow } from '@/shared-views/cards/record-card';
import { PeoplePicker } from '@/shared-views/people/people-picker';
import { TextInput } from '@/ui/forms/text-input';
import { Icon } from '@/ui/icons/icon';
import { PrimaryText } from '@/ui/text';

import { ritwiks } from './queries';
import { isChanged, type Line, type RecordSection } from './record-lines';
import type { EditableField } from './records';

/** What a reviewer does with the fields that he may correct. */
type Editing = {
  change: (field: EditableField, text: string) => void;
  chooseRitwik: (name: string, code?: string | null) => void;
  onFocusChange: (focused: boolean) => void;
};

type Props = {
  sections: RecordSection[];
  /** Without it the record can only be read. */
  editing?: Editing;
  onFamily?: (familyCode: string) => void;
};

/** A record in full, section by section. What a worker has changed stands beside the old value. */
export function RecordSections({ sections, editing, onFamily }: Props) {
  const rowOf = (line: Line): CardRow => {
    const { label, value } = line;
    if (editing && line.field) return { value: <Correction line={line} editing={editing} /> };
    if (isChanged(line)) return { label, value: <Change line={line} /> };
    return {
      label,
      value,
      onPress: line.family && onFamily ? () => onFamily(String(value)) : undefined,
    };
  };
  return sections.map(({ title, lines }) => (
    <Section key={title} title={title} rows={lines.map(rowOf)} stacked empty="--" />
  ));
}

/** The old value and the new one, side by side. */
function Change({ line: { value, before } }: { line: Line }) {
  const { inputfocus, secondaryText, titleText, buttonBackground } = useThemeColors();
  return (
    <View style={styles.change}>
      <PrimaryText
        aria-label={`Before: ${before || '--'}`}
        style={[styles.side, { color: secondaryText }]}
      >
        {before || '--'}
      </PrimaryText>
      <Icon name="arrow-forward" type="MaterialIcons" size={20} color={buttonBackground} />
      <PrimaryText
        aria-label={`Changed to: ${value}`}
        style={[styles.side, styles.changed, { color: titleText, backgroundColor: inputfocus }]}
      >
        {value}
      </PrimaryText>
    </View>
  );
}

type CorrectionProps = { line: Line; editing: Editing };

/** A field to correct the worker's value, with the registry's value below it if they differ. */
function Correction({ line, editing }: CorrectionProps) {
  const { inputfocus, secondaryText } = useThemeColors();
  const { label, value, before, field, placeholder = '' } = line;
  const input = useRef<ComponentRef<typeof TextInput>>(null);
  const text = String(value ?? '');
  const changed = isChanged(line);
  return (
    <View style={[styles.correction, changed && { backgroundColor: inputfocus }]}>
      {field === 'suggestedRitwikName' ? (
        <PeoplePicker
          people={ritwiks}
          failure={{ silent: true }}
          label={label}
          placeholder={placeholder}
          searchPlaceholder="Search ritwik name"
          text={text}
          onChangeText={(typed) => editing.change(field, typed)}
          onPick={(ritwik) => editing.chooseRitwik(ritwik.dwd_worker_name, ritwik.dwd_ritwik_code)}
          onFocusChange={editing.onFocusChange}
        />
      ) : (
        <TextInput
          ref={input}
          multiline
          blurOnSubmit
          // Without a handler, the Enter key adds a line break in browsers.
          onSubmitEditing={Keyboard.dismiss}
          accepts={isRemark}
          style={styles.whole}
          label={label}
          placeholder={placeholder}
          value={text}
          onChangeText={(typed) => editing.change(field!, typed)}
          onFocus={() => editing.onFocusChange(true)}
          onBlur={() => editing.onFocusChange(false)}
          icon={{
            name: 'pencil-outline',
            type: 'MaterialCommunityIcons',
            label: placeholder,
            onPress: () => input.current?.focus(),
          }}
        />
      )}
      {changed && (
        <PrimaryText style={{ color: secondaryText }}>{`Before: ${before || '--'}`}</PrimaryText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  change: { alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center', gap: 8 },
  side: { flex: 1, minWidth: 0 },
  changed: {
    fontFamily: 'Manrope-SemiBold',
    paddingHorizontal: 8,
    paddingVertical: 6,
    borderRadius: 4,
  },
  // Show the whole text, so that nobody approves an address without reading its end.
  whole: { maxHeight: '100%' },
  correction: { alignSelf: 'stretch', gap: 6, margin: -8, padding: 8, borderRadius: 8 },
});
