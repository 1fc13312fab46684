import * as Haptics from 'expo-haptics';
import { Platform } from 'react-native';

import type { HapticType } from './haptic-type';

const { AndroidHaptics, ImpactFeedbackStyle, NotificationFeedbackType } = Haptics;

const onIphone: Record<HapticType, () => Promise<void>> = {
  impactLight: () => Haptics.impactAsync(ImpactFeedbackStyle.Light),
  impactMedium: () => Haptics.impactAsync(ImpactFeedbackStyle.Medium),
  notificationSuccess: () => Haptics.notificationAsync(NotificationFeedbackType.Success),
};

// On Android the calls for iPhones vibrate even if the user has switched touch feedback off.
const onAndroid: Record<HapticType, Haptics.AndroidHaptics> = {
  impactLight: AndroidHaptics.Keyboard_Tap,
  impactMedium: AndroidHaptics.Virtual_Key,
  notificationSuccess: AndroidHaptics.Context_Click,
};

export function triggerHaptic(type: HapticType = 'impactLight') {
  const feedback =
    Platform.OS === 'android'
      ? Haptics.performAndroidHapticsAsync(onAndroid[type])
      : onIphone[type]();
  feedback.catch(() => {});
}
