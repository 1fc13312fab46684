const {
  haste,
  moduleFileExtensions,
  moduleNameMapper,
  testEnvironment,
  transform,
} = require('jest-expo/android/jest-preset');

const unitTests = require('../../jest.config');

/** Like the unit tests, but without the preset's `setupFiles`, which mock most of React Native. */
module.exports = {
  haste,
  moduleFileExtensions,
  testEnvironment,
  displayName: 'phone',
  rootDir: '../..',
  // With a global `jest`, Reanimated needs no second JavaScript runtime.
  globals: { __DEV__: false, jest: true },
  testMatch: ['<rootDir>/tests/phone/*.test.ts'],
  resolver: unitTests.resolver,
  setupFiles: unitTests.setupFiles,
  // Jest takes the first pattern that fits, so those of the unit tests come first.
  transform: { ...unitTests.transform, ...transform, ...unitTests.transform },
  transformIgnorePatterns: unitTests.transformIgnorePatterns,
  moduleNameMapper: {
    ...moduleNameMapper,
    ...unitTests.moduleNameMapper,
    // The sources tell React Native which properties their native views have.
    '^react-native-(screens|svg)$': '<rootDir>/node_modules/react-native-$1/src',
  },
  // The local service needs the real versions of these.
  fakeTimers: {
    enableGlobally: true,
    doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate'],
  },
};
