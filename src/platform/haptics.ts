import * as Haptics from 'expo-haptics';

import type { HapticType } from './haptic-type';

const feedback: Record<HapticType, () => Promise<void>> = {
  impactLight: () => Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Light),
  impactMedium: () => Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Medium),
  notificationSuccess: () => Haptics.notificationAsync(Haptics.NotificationFeedbackType.Success),
};

export function triggerHaptic(type: HapticType = 'impactLight') {
  feedback[type]().catch(() => {});
}
