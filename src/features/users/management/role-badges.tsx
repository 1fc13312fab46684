import type { ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { useThemeColors } from '@/common/theme';
import { Badge } from '@/ui/badge';
import { Icon } from '@/ui/icons/icon';
import { Pressable } from '@/ui/pressable';
import { PrimaryText } from '@/ui/text';

import { ALL_LEVELS, badgesOf, type ManagedUser } from './records';

type Props = { user: ManagedUser; onPress: (level: string) => void };

/** The levels at which a user works, each with its number of areas; nothing if he has none. */
export function RoleBadges({ user, onPress }: Props) {
  const { buttonBackground } = useThemeColors();
  const badges = badgesOf(user);
  if (!badges.length) return null;
  return (
    <ScrollView
      horizontal
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={styles.row}
    >
      {badges.map(({ label, count, level }) => (
        <Circle key={label} name={`${label} roles ${count}`} onPress={() => onPress(level)}>
          <PrimaryText style={[styles.label, { color: buttonBackground }]}>{label}</PrimaryText>
          <Badge outlined value={count} />
        </Circle>
      ))}
      <Circle name="Add role" onPress={() => onPress(ALL_LEVELS)}>
        <Icon name="plus" type="Feather" size={20} color={buttonBackground} />
      </Circle>
    </ScrollView>
  );
}

type CircleProps = { name: string; onPress: () => void; children: ReactNode };

function Circle({ name, onPress, children }: CircleProps) {
  const { buttonBackground } = useThemeColors();
  return (
    <Pressable
      role="button"
      aria-label={name}
      hitSlop={6}
      onPress={onPress}
      style={[styles.circle, { borderColor: buttonBackground }]}
    >
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  // Room for the counts, which stick out of their circles.
  row: { gap: 20, paddingTop: 8, paddingRight: 8 },
  circle: {
    width: 44,
    height: 44,
    borderWidth: 1,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
  },
  label: { fontSize: 14 },
});
