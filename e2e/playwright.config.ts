import { defineConfig } from '@playwright/test';
import { coreCount } from '../scripts/cores.mjs';
import type { Fixtures } from './app';

export default defineConfig<Fixtures>({
  testDir: '.',
  outputDir: '../test-results',
  globalSetup: './setUp.ts',
  fullyParallel: true,
  // Workers spend more time waiting than computing, so there can be more of them than cores. Each needs memory, though.
  workers: Math.min(Math.ceil(1.25 * coreCount), 16),
  forbidOnly: Boolean(process.env.CI),
  // Tests wait for whatever a user would wait for, which takes longer on a busy machine.
  timeout: 300_000,
  expect: { timeout: 30_000 },
  projects: [
    { name: 'default server' },
    // Repeats the main tests with the alternative server. See sample-server/README.md.
    { name: 'alternative server', grep: /@main/, use: { serverVariant: 'alternative' } },
  ],
  use: {
    viewport: { width: 375, height: 812 },
    hasTouch: true,
    locale: 'en-IN',
    timezoneId: 'Asia/Kolkata',
    screenshot: 'only-on-failure',
    launchOptions: {
      // `setUp.ts` sets this before the workers read it.
      ...JSON.parse(process.env.STRIMZO_BROWSER ?? '{}'),
      args: [
        '--autoplay-policy=no-user-gesture-required',
        // Pages live only for seconds here. Optimising their code takes a sixth of the CPU time, and never pays off.
        '--js-flags=--no-opt --no-maglev',
      ],
    },
  },
});
