import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';

import { useThemeColors } from '@/common/theme';
import { PrimaryButton } from '@/ui/buttons';
import { RadioMark } from '@/ui/forms/radio';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';
import { Pressable } from '@/ui/pressable';
import { PrimaryText } from '@/ui/text';

import { sortOptions } from './records';

type Props = {
  open: boolean;
  onClose: () => void;
  /** The title of the order in force. */
  sort: string | undefined;
  onSort: (sort: string | undefined) => void;
};

/** Chooses the order of the loaded wishlists. */
export function SortSheet(props: Props) {
  const { open, onClose, sort, onSort } = props;
  const [pending, setPending] = useState(sort);
  const [wasOpen, setWasOpen] = useState(open);
  if (open !== wasOpen) {
    setWasOpen(open);
    if (open) setPending(sort);
  }

  function apply(chosen: string | undefined) {
    onSort(chosen);
    onClose();
  }

  return (
    <Sheet
      open={open}
      onClose={onClose}
      title="Select ‘Sort by’"
      height="70%"
      footer={
        <View style={styles.buttons}>
          <PrimaryButton
            outlined
            title="Clear"
            onPress={() => apply(undefined)}
            style={styles.button}
          />
          <PrimaryButton
            title="Proceed"
            disabled={!pending}
            onPress={() => apply(pending)}
            style={styles.button}
          />
        </View>
      }
    >
      <SheetScroll>
        <OptionSortByRadio value={pending} onSelect={setPending} />
      </SheetScroll>
    </Sheet>
  );
}

type RadioProps = { value: string | undefined; onSelect: (title: string) => void };

function OptionSortByRadio({ value, onSelect }: RadioProps) {
  const colors = useThemeColors();
  return (
    <View role="radiogroup" style={styles.options}>
      {sortOptions.map(({ title, subtitle }) => {
        const chosen = title === value;
        return (
          <Pressable
            key={title}
            role="radio"
            aria-checked={chosen}
            aria-label={title}
            onPress={() => onSelect(title)}
          >
            <Animated.View
              style={[
                styles.option,
                animated.marking,
                {
                  borderColor: chosen ? colors.buttonBackground : colors.borderColor,
                  transform: [{ scale: chosen ? 1.02 : 1 }],
                },
              ]}
            >
              <View style={styles.line}>
                <PrimaryText style={styles.title}>{title}</PrimaryText>
                <RadioMark
                  chosen={chosen}
                  color={chosen ? colors.buttonBackground : colors.secondaryText}
                />
              </View>
              <PrimaryText style={{ color: colors.secondaryText }}>{subtitle}</PrimaryText>
            </Animated.View>
          </Pressable>
        );
      })}
    </View>
  );
}

const animated = css.create({
  marking: { transitionProperty: ['borderColor', 'transform'], transitionDuration: 250 },
});

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
  options: { gap: 12 },
  option: { borderWidth: 1, borderRadius: 8, padding: 12, gap: 4 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: { fontFamily: 'Manrope-SemiBold' },
});
