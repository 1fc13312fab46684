import { StyleSheet } from 'react-native';

import { useThemeColors } from '@/common/theme';
import { PrimaryText } from '@/ui/text';

type Props = { serial: string | number; name?: string | null };

/** Names the member in a form's header, so that each step shows whose record it is. */
export function MemberLine({ serial, name }: Props) {
  const { secondaryText, titleText } = useThemeColors();
  return (
    <PrimaryText numberOfLines={2} style={{ color: secondaryText }}>
      {name ? `${serial} · ` : serial}
      <PrimaryText style={[styles.name, { color: titleText }]}>{name}</PrimaryText>
    </PrimaryText>
  );
}

const styles = StyleSheet.create({ name: { fontFamily: 'Manrope-SemiBold', fontSize: 18 } });
