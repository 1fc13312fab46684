import { StyleSheet, View } from 'react-native';

import { useBackHandler } from '@/common/use-back-handler';
import { useIsScreenFocused } from '@/common/use-is-screen-focused';
import { BreadcrumbItem } from '@/ui/breadcrumb';
import { useWayBack } from '@/ui/use-way-back';

import type { TrailStep } from './trail-to';

type Props<To> = {
  steps: readonly TrailStep<To>[];
  onPress: (to: To) => void;
  /** Where the back button leads, if not one step up. */
  backTo?: To;
  /** The back button leaves the page from any step. */
  backLeaves?: boolean;
};

/**
 * The steps down to the area on screen. A press on a step leads up to that place, the back button
 * one step up. If another page has opened this one, the back button returns there, like the header.
 */
export function Trail<To>({ steps, onPress, backTo, backLeaves = false }: Props<To>) {
  const inFront = useIsScreenFocused();
  const wayBack = useWayBack();
  const oneUp = steps
    .slice(0, -1)
    .flatMap(({ to }) => (to === undefined ? [] : [to]))
    .at(-1);
  const above = backTo ?? oneUp;
  // Always subscribed: the newest handler runs first, and one added later would take the press from
  // an open layer.
  useBackHandler(true, () => {
    if (above === undefined || !inFront || wayBack || backLeaves) return false;
    onPress(above);
  });
  return (
    <View style={styles.trail}>
      {steps.map(({ label, to }, index) => (
        <BreadcrumbItem
          key={index}
          index={index}
          label={label}
          last={index === steps.length - 1}
          disabled={to === undefined}
          onPress={() => to !== undefined && onPress(to)}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  trail: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 5 },
});
