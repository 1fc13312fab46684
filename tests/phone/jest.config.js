const {
  haste,
  moduleFileExtensions,
  moduleNameMapper,
  testEnvironment,
  transform,
} = require('jest-expo/android/jest-preset');

const unitTests = require('../../jest.config');

/** As for the unit tests, but without the preset's `setupFiles`, which mock most of React Native. */
module.exports = {
  haste,
  moduleFileExtensions,
  testEnvironment,
  displayName: 'phone',
  rootDir: '../..',
  // `jest` lets Reanimated do without a second JavaScript runtime.
  globals: { __DEV__: false, jest: true },
  testMatch: ['<rootDir>/tests/phone/*.test.ts'],
  resolver: unitTests.resolver,
  setupFiles: unitTests.setupFiles,
  // The first pattern that fits counts.
  transform: { ...unitTests.transform, ...transform, ...unitTests.transform },
  transformIgnorePatterns: unitTests.transformIgnorePatterns,
  moduleNameMapper: {
    ...moduleNameMapper,
    ...unitTests.moduleNameMapper,
    // The sources tell React Native which properties their native views have.
    '^react-native-(screens|svg)$': '<rootDir>/node_modules/react-native-$1/src',
  },
  // The local service needs the real ones of these.
  fakeTimers: {
    enableGlobally: true,
    doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate'],
  },
};
