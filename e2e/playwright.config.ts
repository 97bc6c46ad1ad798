import { defineConfig } from '@playwright/test';

export default defineConfig({
  testDir: '.',
  outputDir: '../test-results',
  globalSetup: './setUp.ts',
  fullyParallel: true,
  forbidOnly: Boolean(process.env.CI),
  retries: process.env.CI ? 1 : 0,
  // Journeys wait for what a person would wait for; on a busy machine that takes longer.
  timeout: 300_000,
  expect: { timeout: 30_000 },
  use: {
    viewport: { width: 375, height: 812 },
    hasTouch: true,
    locale: 'en-IN',
    timezoneId: 'Asia/Kolkata',
    screenshot: 'only-on-failure',
    launchOptions: {
      // The set-up has looked for a browser before the workers read this.
      ...JSON.parse(process.env.STRIMZO_BROWSER ?? '{}'),
      args: ['--autoplay-policy=no-user-gesture-required'],
    },
  },
});
