import { defineConfig } from '@playwright/test';

// The local service needs the keys in this file, also when an editor runs a journey.
process.loadEnvFile('.env');

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  workers: '75%',
  // The longest journeys take half a minute here.
  timeout: 90_000,
  // A journey that needs a second try is reported as flaky.
  retries: process.env.CI ? 1 : 0,
  expect: { timeout: 10_000 },
  reporter: 'list',
  use: {
    viewport: { width: 390, height: 844 },
    permissions: ['geolocation', 'clipboard-read', 'clipboard-write'],
    geolocation: { latitude: 22.57, longitude: 88.36 },
    screenshot: 'only-on-failure',
    launchOptions: {
      executablePath: process.env.CHROMIUM || undefined,
      // A build for the real service must not reach it from here.
      args: ['--host-resolver-rules=MAP * ~NOTFOUND, EXCLUDE 127.0.0.1'],
    },
  },
});
