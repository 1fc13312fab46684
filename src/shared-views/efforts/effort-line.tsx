import { Image, StyleSheet, View } from 'react-native';

import { formatNumber } from '@/common/numbers';
import { allCapsToTitleCase } from '@/common/text';
import { useThemeColors } from '@/common/theme';
import { AppImages } from '@/ui/icons/images';
import { PrimaryText } from '@/ui/text';

import { getStateCode } from '../areas/states';

type Count = number | null;

/** What a user has done: a field worker has filed corrections, the others have reviewed them. */
export type Effort = {
  userId?: string | number;
  fullName?: string | null;
  /** In capitals. */
  state?: string | null;
  district?: string | null;
  totalUpdateCount?: Count;
  totalReviewCount?: Count;
};

type Props = { user: Effort; count: Count | undefined };

/** One user of a leaderboard, with his district, state and count. */
export function EffortLine({ user: { fullName, district, state }, count }: Props) {
  const { secondaryText, titleText } = useThemeColors();
  return (
    <View style={styles.line}>
      <Image aria-hidden source={AppImages.defaultProfPic} style={styles.picture} />
      <View style={styles.who}>
        <PrimaryText style={{ color: titleText }}>{allCapsToTitleCase(fullName)}</PrimaryText>
        <PrimaryText numberOfLines={1} style={[styles.place, { color: secondaryText }]}>
          {[allCapsToTitleCase(district), getStateCode(state)].filter(Boolean).join(', ')}
        </PrimaryText>
      </View>
      <PrimaryText style={[styles.count, { color: titleText }]}>
        {formatNumber(count ?? '--')}
      </PrimaryText>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  picture: { width: 42, height: 42 },
  who: { flex: 1 },
  place: { fontSize: 14 },
  count: { fontFamily: 'Manrope-SemiBold' },
});
