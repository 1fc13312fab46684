import { useRef, type ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useThemeColors } from '@/common/theme';

import { PrimaryText } from './text';

type Props = {
  /** The tabs' names, in their order. */
  tabs: readonly string[];
  selected: string | undefined;
  onSelect: (tab: string) => void;
  /** Stands beside a lone chip or below the row. */
  children?: ReactNode;
};

/** The tabs of a screen, in a row that scrolls sideways and brings the pressed one to the middle. */
export function HorizontalChipGroup({ tabs, selected, onSelect, children }: Props) {
  const colors = useThemeColors();
  const { width } = useWindowDimensions();
  const row = useRef<ScrollView>(null);
  const places = useRef(new Map<string, { x: number; width: number }>());

  function press(tab: string) {
    onSelect(tab);
    const chip = places.current.get(tab);
    if (chip) row.current?.scrollTo({ x: Math.max(0, chip.x + chip.width / 2 - width / 2) });
  }

  return (
    <View style={styles.group}>
      <ScrollView
        ref={row}
        horizontal
        role="tablist"
        showsHorizontalScrollIndicator={false}
        style={styles.scroller}
        contentContainerStyle={styles.row}
      >
        {tabs.map((tab) => {
          const chosen = tab === selected;
          return (
            <Pressable
              key={tab}
              role="tab"
              aria-selected={chosen}
              onPress={() => press(tab)}
              onLayout={({ nativeEvent }) => places.current.set(tab, nativeEvent.layout)}
              style={styles.tab}
            >
              <View
                style={[
                  styles.chip,
                  { backgroundColor: chosen ? colors.titleText : colors.primaryBackground },
                ]}
              >
                <PrimaryText
                  style={[
                    styles.name,
                    { color: chosen ? colors.primaryBackground : colors.primaryText },
                  ]}
                >
                  {tab}
                </PrimaryText>
              </View>
            </Pressable>
          );
        })}
      </ScrollView>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  group: { gap: 16, marginHorizontal: -20 },
  row: { paddingHorizontal: 20, gap: 8 },
  // The names can be pressed a little above and below their chips.
  scroller: { marginVertical: -4 },
  tab: { paddingVertical: 4 },
  chip: {
    height: 36,
    justifyContent: 'center',
    paddingHorizontal: 16,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: '#8F8B86',
  },
  name: { fontFamily: 'Manrope-SemiBold' },
});
