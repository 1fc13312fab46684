export type HapticType = 'impactLight' | 'impactMedium' | 'notificationSuccess';
