import { AccessibilityInfo, Platform } from 'react-native';

/** VoiceOver still speaks of the press by then, and drops what is announced within it. */
const AFTER_PRESS_MS = 500;
let pending: ReturnType<typeof setTimeout> | undefined;

/** Screen readers: phones need an explicit announcement, browsers go by the role. */
export function announce(text: string) {
  if (Platform.OS !== 'ios') return AccessibilityInfo.announceForAccessibility(text);
  // A newer text replaces the stale one.
  clearTimeout(pending);
  pending = setTimeout(() => AccessibilityInfo.announceForAccessibility(text), AFTER_PRESS_MS);
}
