import { StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';
import { MONO, PrimaryText } from '@/ui/text';

import { REQUEST_STATUS, type WithdrawalRequest } from './records';

type Props = {
  request: WithdrawalRequest;
  /** When it was asked for. */
  date: string;
  /** The last row has no line below it. */
  last: boolean;
};

export function RequestRow({ request, date, last }: Props) {
  const { statusId, statusDesc, description, amount } = request;
  const colors = useThemeColors();
  const isRejected = statusId === REQUEST_STATUS.rejected;
  const tone = isRejected ? colors.modalButton : colors.primaryText;
  const isOpen = statusId === REQUEST_STATUS.inProcess;
  const line = !last && { borderBottomWidth: 1, borderColor: colors.borderColor };
  return (
    <View role="article" style={[styles.row, line]}>
      <View style={styles.texts}>
        <PrimaryText style={[styles.status, { color: tone }]}>{statusDesc}</PrimaryText>
        {description ? (
          <PrimaryText style={styles.small}>
            {isRejected ? `Reason · ${description}` : description}
          </PrimaryText>
        ) : null}
        <PrimaryText style={[styles.small, { color: colors.secondaryText }]}>
          Applied on · {date}
        </PrimaryText>
      </View>
      <PrimaryText style={[styles.amount, { color: isOpen ? colors.secondaryText : tone }]}>
        ₹{amount}
      </PrimaryText>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    paddingVertical: 12,
  },
  texts: { flexShrink: 1, maxWidth: '70%', gap: 4 },
  status: { fontFamily: 'Manrope-SemiBold' },
  small: { fontSize: 14 },
  amount: { fontFamily: MONO, fontSize: 18 },
});
