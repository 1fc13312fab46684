import { StyleSheet, View } from 'react-native';

import { BreadcrumbItem } from '@/ui/breadcrumb';

import type { TrailStep } from './trail-to';

type Props<To> = { steps: readonly TrailStep<To>[]; onPress: (to: To) => void };

/** The way to the area on screen; each step leads back to it. */
export function Trail<To>({ steps, onPress }: Props<To>) {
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
