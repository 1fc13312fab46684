import { useEffect, useRef, type ReactNode } from 'react';
import { ScrollView, StyleSheet, View, type LayoutRectangle } from 'react-native';

import { useThemeColors } from '@/common/theme';

import { AnyIcon, type IconLike } from './icons/any-icon';
import { Pressable } from './pressable';
import { shieldTouch } from './shield';
import { PrimaryText } from './text';

type ChipProps = { title: string; chosen: boolean; icon?: IconLike };

function Chip({ title, chosen, icon }: ChipProps) {
  const { titleText, primaryText, primaryBackground } = useThemeColors();
  const ink = chosen ? primaryBackground : primaryText;
  return (
    <View style={[styles.chip, { backgroundColor: chosen ? titleText : primaryBackground }]}>
      <PrimaryText style={[styles.name, { color: ink }]}>{title}</PrimaryText>
      {icon && <AnyIcon icon={icon} size={18} color={ink} />}
    </View>
  );
}

type ButtonProps = ChipProps & { onPress: () => void };

/** A chip that opens something, such as the ways to sort; the `lead` before the tabs. */
export const ChipButton = ({ onPress, ...chip }: ButtonProps) => (
  <Pressable role="button" aria-label={chip.title} onPress={onPress} style={styles.tab}>
    <Chip {...chip} />
  </Pressable>
);

type Props = {
  /** The tabs' names, in their order. */
  tabs: readonly string[];
  selected: string | undefined;
  onSelect: (tab: string) => void;
  /** Stays at the start while the tabs scroll. */
  lead?: ReactNode;
  /** Drawn below the row. */
  children?: ReactNode;
};

/** The tabs of a screen, in a row that scrolls sideways and brings the chosen one to the middle. */
export function HorizontalChipGroup({ tabs, selected, onSelect, lead, children }: Props) {
  const { borderColor } = useThemeColors();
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
      <View style={styles.line}>
        {lead && <View style={[styles.lead, { borderColor }]}>{lead}</View>}
        <ScrollView
          ref={row}
          horizontal
          keyboardShouldPersistTaps="handled"
          role="tablist"
          showsHorizontalScrollIndicator={false}
          onLayout={({ nativeEvent }) => {
            rowWidth.current = nativeEvent.layout.width;
            show(selected, false);
          }}
          style={styles.scroller}
          contentContainerStyle={[styles.row, Boolean(lead) && styles.afterLead]}
        >
          {tabs.map((tab) => {
            const chosen = tab === selected;
            return (
              <Pressable
                key={tab}
                role="tab"
                aria-selected={chosen}
                onPress={() => {
                  // The tab moves to the middle, which brings its neighbour under the finger.
                  shieldTouch();
                  onSelect(tab);
                  show(tab);
                }}
                onLayout={({ nativeEvent }) => {
                  places.current.set(tab, nativeEvent.layout);
                  if (chosen) show(tab, false);
                }}
                style={styles.tab}
              >
                <Chip title={tab} chosen={chosen} />
              </Pressable>
            );
          })}
        </ScrollView>
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  group: { gap: 16, marginHorizontal: -20 },
  line: { flexDirection: 'row', alignItems: 'center' },
  lead: { marginLeft: 20, paddingRight: 8, borderRightWidth: 1 },
  row: { paddingHorizontal: 20, gap: 8 },
  afterLead: { paddingLeft: 8 },
  // A tab can also be pressed a little above and below its chip.
  scroller: { marginVertical: -4 },
  tab: { paddingVertical: 4 },
  chip: {
    minHeight: 36,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingHorizontal: 16,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: '#8F8B86',
  },
  name: { fontFamily: 'Manrope-SemiBold' },
});
