import { StyleSheet, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';

import { useThemeColors } from '@/common/theme';
import { Icon } from '@/ui/icons/icon';
import { PrimaryText } from '@/ui/text';

import { checklist, type usePasswordRules } from './password-rules';

/** Shows under a new password which rules it meets so far. */
export function PasswordSuggestions({ rules }: { rules: ReturnType<typeof usePasswordRules> }) {
  const { primaryBackground: backgroundColor, borderColor } = useThemeColors();
  return (
    <Animated.View style={[styles.list, animated.list, { backgroundColor, borderColor }]}>
      {checklist.map((section) => (
        <View key={section.title} style={styles.section}>
          <PrimaryText style={styles.title}>{section.title}</PrimaryText>
          {section.rules.map(([rule, label]) => (
            <RuleItem key={rule} label={label} passed={rules[rule]} />
          ))}
        </View>
      ))}
    </Animated.View>
  );
}

function RuleItem({ label, passed }: { label: string; passed: boolean }) {
  const { buttonBackground, modalButton, secondaryText } = useThemeColors();
  return (
    <View accessible aria-label={`${label}: ${passed ? 'met' : 'not met'}`} style={styles.rule}>
      <Animated.View style={[animated.mark, passed ? styles.passed : styles.open]}>
        <Icon
          name={passed ? 'check-circle-outline' : 'highlight-off'}
          type="MaterialIcons"
          size={18}
          color={passed ? buttonBackground : modalButton}
        />
      </Animated.View>
      <PrimaryText style={[styles.label, { color: secondaryText }]}>{label}</PrimaryText>
    </View>
  );
}

const arrive = { from: { opacity: 0, transform: [{ scale: 0.98 }] } };

const animated = css.create({
  list: { animationName: arrive, animationDuration: 200 },
  mark: { transitionProperty: ['opacity', 'transform'], transitionDuration: 160 },
});

const styles = StyleSheet.create({
  list: { padding: 16, borderWidth: 1, borderRadius: 8, gap: 16 },
  section: { gap: 8 },
  title: { fontFamily: 'Manrope-SemiBold', fontSize: 14 },
  rule: { flexDirection: 'row', gap: 8 },
  passed: { opacity: 1, transform: [{ scale: 1 }] },
  open: { opacity: 0.9, transform: [{ scale: 0.9 }] },
  label: { flex: 1, fontSize: 14 },
});
