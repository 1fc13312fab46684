import { AccessibilityInfo, Platform } from 'react-native';

/** For this long after a press VoiceOver still speaks of it, and drops any other announcement. */
const AFTER_PRESS_MS = 500;
let pending: ReturnType<typeof setTimeout> | undefined;

/** Makes screen readers say a text. Only phones need it: browsers go by the element's role. */
export function announce(text: string) {
  if (Platform.OS !== 'ios') return AccessibilityInfo.announceForAccessibility(text);
  // A newer text replaces the stale one.
  clearTimeout(pending);
  pending = setTimeout(() => AccessibilityInfo.announceForAccessibility(text), AFTER_PRESS_MS);
}
