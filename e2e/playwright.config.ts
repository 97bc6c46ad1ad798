import { defineConfig } from '@playwright/test';
import type { Fixtures } from './app';

export default defineConfig<Fixtures>({
  testDir: '.',
  outputDir: '../test-results',
  globalSetup: './setUp.ts',
  fullyParallel: true,
  // They wait more than they reckon.
  workers: '125%',
  forbidOnly: Boolean(process.env.CI),
  retries: process.env.CI ? 1 : 0,
  // Journeys wait for what a person would wait for; on a busy machine that takes longer.
  timeout: 300_000,
  expect: { timeout: 30_000 },
  projects: [
    { name: 'journeys' },
    // The main roads once more, with a back end that says everything in another way.
    { name: 'other manners', grep: /@main/, use: { manners: 'other' } },
  ],
  use: {
    viewport: { width: 375, height: 812 },
    hasTouch: true,
    locale: 'en-IN',
    timezoneId: 'Asia/Kolkata',
    screenshot: 'only-on-failure',
    launchOptions: {
      // The set-up has looked for a browser before the workers read this.
      ...JSON.parse(process.env.STRIMZO_BROWSER ?? '{}'),
      args: [
        '--autoplay-policy=no-user-gesture-required',
        // A page lives for seconds here. To optimize its code took a sixth of the processor's time, and never paid off.
        '--js-flags=--no-opt --no-maglev',
      ],
    },
  },
});
