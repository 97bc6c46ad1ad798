import { totalmem } from 'node:os';
import { defineConfig } from '@playwright/test';
import { coreCount } from '../scripts/cores.mjs';
import type { Fixtures } from './app';

/** In bytes. Containers can have less memory than the computer. */
const memorySize = Math.min(totalmem(), process.constrainedMemory() || Infinity);
/** In bytes. A worker and its browser need 0.6 GB. The rest is for the system and the checks that run beside them. */
const MEMORY_PER_WORKER = 1.5e9;

export default defineConfig<Fixtures>({
  testDir: '.',
  outputDir: '../test-results',
  globalSetup: './setUp.ts',
  fullyParallel: true,
  // Workers spend more time waiting than computing, so there can be more of them than cores.
  workers: Math.max(1, Math.min(Math.ceil(1.25 * coreCount), Math.floor(memorySize / MEMORY_PER_WORKER))),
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
