import { useEffect, useRef, type ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, View, type LayoutRectangle } from 'react-native';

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

/** The tabs of a screen, in a row that scrolls sideways and brings the chosen one to the middle. */
export function HorizontalChipGroup({ tabs, selected, onSelect, children }: Props) {
  const colors = useThemeColors();
  const row = useRef<ScrollView>(null);
  const rowWidth = useRef(0);
  const places = useRef(new Map<string, LayoutRectangle>());

  function show(tab: string | undefined, animated = true) {
    const chip = tab && places.current.get(tab);
    if (!chip || !rowWidth.current) return;
    const x = Math.max(0, chip.x + chip.width / 2 - rowWidth.current / 2);
    row.current?.scrollTo({ x, animated });
  }
  useEffect(() => show(selected), [selected]);

  return (
    <View style={styles.group}>
      <ScrollView
        ref={row}
        horizontal
        role="tablist"
        showsHorizontalScrollIndicator={false}
        onLayout={({ nativeEvent }) => {
          rowWidth.current = nativeEvent.layout.width;
          show(selected, false);
        }}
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
              onPress={() => {
                onSelect(tab);
                show(tab);
              }}
              onLayout={({ nativeEvent }) => {
                places.current.set(tab, nativeEvent.layout);
                if (chosen) show(tab, false);
              }}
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
    minHeight: 36,
    justifyContent: 'center',
    paddingHorizontal: 16,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: '#8F8B86',
  },
  name: { fontFamily: 'Manrope-SemiBold' },
});
