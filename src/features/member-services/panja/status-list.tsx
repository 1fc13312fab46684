import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';

import { useThemeColors } from '@/common/theme';
import { PrimaryText } from '@/ui/text';

import {
  processStatuses,
  slotLine,
  type ReceiveSlotEntry,
  type RenewalStatusRow,
  type TimelineStep,
} from './renewal';
import { DashedConnector, StatusIcon, type Reach } from './step-drawings';

const STEP_MS = 600;

type Props = {
  rows: readonly RenewalStatusRow[];
  workerType: string;
  slots: readonly ReceiveSlotEntry[];
};

/** The steps of a renewal; they light up one after the other. */
export function StatusList({ rows, workerType, slots }: Props) {
  const { titleText } = useThemeColors();
  const { items, receiveSlotFor97 } = processStatuses(rows, workerType);
  const active = useStepCounter(rows.length);
  const reachOf = (index: number): Reach =>
    index < active ? 'complete' : index === active ? 'current' : 'ahead';
  return (
    <>
      {receiveSlotFor97 && (
        <Animated.View style={[styles.slot, animated.rising]}>
          <PrimaryText role="heading" style={[styles.heading, { color: titleText }]}>
            Panja Receiving Time Slot:
          </PrimaryText>
          <PrimaryText style={{ color: titleText }}>
            {slotLine(receiveSlotFor97, slots)}
          </PrimaryText>
        </Animated.View>
      )}
      {items.length === 0 && (
        <PrimaryText role="status" style={styles.none}>
          No data found
        </PrimaryText>
      )}
      <View role="list" style={styles.steps}>
        {items.map((step, index) => (
          <RowItem
            key={step.statusCode}
            step={step}
            reach={reachOf(index)}
            last={index === items.length - 1}
          />
        ))}
      </View>
    </>
  );
}

/** Counts up to the last row of the response, which may have more rows than there are steps. */
function useStepCounter(rows: number) {
  const [active, setActive] = useState(0);
  useEffect(() => {
    if (active + 1 >= rows) return;
    const timer = setTimeout(() => setActive(active + 1), STEP_MS);
    return () => clearTimeout(timer);
  }, [active, rows]);
  return active;
}

type RowProps = { step: TimelineStep; reach: Reach; last: boolean };

function RowItem({ step, reach, last }: RowProps) {
  const { titleText, secondaryText } = useThemeColors();
  const { outcome, statusDesc, displayRemark } = step;
  return (
    <View role="listitem" style={styles.step}>
      <View style={styles.line}>
        <StatusIcon outcome={outcome} reach={reach} />
        {!last && <DashedConnector drawn={reach === 'complete'} />}
      </View>
      <View style={styles.texts}>
        <PrimaryText style={[styles.text, { color: titleText }]}>{statusDesc || '—'}</PrimaryText>
        {outcome !== 'passed' && (
          <PrimaryText style={[styles.text, { color: secondaryText }]}>
            {displayRemark?.remarks || '—'}
          </PrimaryText>
        )}
      </View>
    </View>
  );
}

const rise = { from: { opacity: 0, transform: [{ translateY: 8 }] } };

const animated = css.create({
  rising: { animationName: rise, animationDuration: 200 },
});

const styles = StyleSheet.create({
  slot: { alignItems: 'center', gap: 4 },
  none: { textAlign: 'center' },
  heading: { fontFamily: 'Recoleta-Medium', fontSize: 18 },
  steps: { gap: 10 },
  step: { flexDirection: 'row', gap: 12 },
  line: { alignItems: 'center', gap: 10 },
  texts: { flex: 1, gap: 4 },
  text: { fontSize: 14, lineHeight: 22 },
});
