import type { HapticType } from './haptic-type';

export const triggerHaptic = (_type?: HapticType) => {};
