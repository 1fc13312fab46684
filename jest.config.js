const {
  transform,
  transformIgnorePatterns: [packages, ...ignored],
} = require('jest-expo/jest-preset');

const scripts = '\\.[jt]sx?$';
const [babel, options] = transform[scripts];
const caller = { ...options.caller, platform: 'android' };

// Reveals days that are read as midnight UTC: west of Greenwich they show as the day before.
process.env.TZ = 'America/New_York';

module.exports = {
  projects: ['<rootDir>', '<rootDir>/tests/phone'],
  // The Android preset: the plain one ignores the back button.
  preset: 'jest-expo/android',
  resolver: 'react-native-worklets/jest/resolver.js',
  setupFiles: ['react-native-gesture-handler/jestSetup.js', '<rootDir>/tests/setup.ts'],
  setupFilesAfterEnv: ['<rootDir>/tests/setup-each.ts'],
  transform: {
    '/node_modules/.+\\.[jt]sx?$': [babel, { ...options, caller }],
    [scripts]: [
      babel,
      {
        ...options,
        caller: { ...caller, supportsReactCompiler: true },
        plugins: ['./tests/dynamic-import.js'],
      },
    ],
  },
  transformIgnorePatterns: [packages.replace('(?!(', '(?!(@noble|double-metaphone|'), ...ignored],
  moduleNameMapper: { '^@/(.*)$': '<rootDir>/src/$1' },
  fakeTimers: { enableGlobally: true, doNotFake: ['queueMicrotask', 'performance'] },
  testTimeout: 20_000,
  // A worker takes longer to free a larger heap than Jest waits for it: Jest would report a leak.
  workerIdleMemoryLimit: '300MB',
  testMatch: ['<rootDir>/src/**/*.test.ts?(x)', '<rootDir>/local-service/**/*.test.ts'],
};
