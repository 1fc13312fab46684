jest.mock('react-native-reanimated', () => ({
  ...require('react-native-reanimated/mock'),
  // Missing in the library's own mock.
  css: require('react-native').StyleSheet,
  cubicBezier: () => 'linear',
}));
jest.mock('@react-native-async-storage/async-storage', () =>
  require('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);
// A phone with a connection.
jest.mock('@react-native-community/netinfo', () => ({
  addEventListener(report: (state: object) => void) {
    report({ isConnected: true, isInternetReachable: true });
    return () => {};
  },
}));
jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);
jest.mock('react-native-quick-crypto', () => {
  const { Buffer } = require('node:buffer');
  return {
    ...require('node:crypto'),
    Buffer,
    ab2str: (bytes: ArrayBuffer, encoding: string, start: number, end: number) =>
      Buffer.from(bytes).toString(encoding, start, end),
    stringToBuffer: (text: string, encoding: string) =>
      Uint8Array.from(Buffer.from(text, encoding)).buffer,
  };
});
jest.mock('react-native-document-scanner-plugin', () => ({
  __esModule: true,
  default: { scanDocument: jest.fn() },
}));
jest.mock('@react-native-community/datetimepicker', () => ({
  __esModule: true,
  default: () => null,
  DateTimePickerAndroid: { open: jest.fn(), dismiss: jest.fn() },
}));
jest.mock('expo-secure-store', () => {
  const secrets = new Map<string, string>();
  return {
    getItemAsync: async (key: string) => secrets.get(key) ?? null,
    setItemAsync: async (key: string, secret: string) => void secrets.set(key, secret),
    deleteItemAsync: async (key: string) => void secrets.delete(key),
  };
});
jest.mock('expo-notifications', () => ({
  getPermissionsAsync: jest.fn(async () => ({ granted: false })),
  requestPermissionsAsync: jest.fn(async () => ({ granted: false })),
  setNotificationHandler: jest.fn(),
  setNotificationChannelAsync: jest.fn(async () => null),
  getDevicePushTokenAsync: jest.fn(async () => ({ type: 'android', data: 'token' })),
  scheduleNotificationAsync: jest.fn(async () => ''),
  addNotificationReceivedListener: jest.fn(() => ({ remove: jest.fn() })),
  addNotificationResponseReceivedListener: jest.fn(() => ({ remove: jest.fn() })),
  AndroidImportance: { HIGH: 6 },
}));

process.env.EXPO_PUBLIC_KX_API_V1 = 'https://kx.test/api/v1';
process.env.EXPO_PUBLIC_KX_API_V2 = 'https://kx.test/api/v2';
process.env.EXPO_PUBLIC_KX_SOCKET = 'wss://kx.test/ws';
process.env.EXPO_PUBLIC_KX_ANSWER_KEY = 'unit-tests: 32 printable letters';
process.env.EXPO_PUBLIC_KX_WISHLIST_KEY = 'UnitTestsWishlistKey28Letter';
