import { defineConfig } from 'vitest/config';

// Tests use the sample settings, even if `.env.local` exists.
process.loadEnvFile(`${import.meta.dirname}/../.env`);

export default defineConfig({
  test: {
    root: import.meta.dirname,
    // Many pages depend on local time, so tests run in the time zone of most of our users.
    env: { TZ: 'Asia/Kolkata' },
    // Long enough for a busy machine. Only tests that hang should reach it.
    testTimeout: 600_000,
    hookTimeout: 600_000,
    // `npm test` runs the end-to-end tests at the same time.
    maxWorkers: 2,
    projects: (['android', 'ios'] as const).map((platform) => ({
      extends: true,
      test: { name: platform, provide: { platform }, globalSetup: './buildApp.ts' },
    })),
  },
});
