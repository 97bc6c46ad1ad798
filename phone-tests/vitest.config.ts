import { defineConfig } from 'vitest/config';

// The sample settings, whatever .env.local says.
process.loadEnvFile(`${import.meta.dirname}/../.env`);

export default defineConfig({
  test: {
    root: import.meta.dirname,
    // Local times are part of many pages, so they run where most of our users live.
    env: { TZ: 'Asia/Kolkata' },
    // The limit ends what hangs; on a busy machine the app takes its time.
    testTimeout: 600_000,
    hookTimeout: 600_000,
    // The journeys run beside it.
    maxWorkers: 2,
    projects: (['android', 'ios'] as const).map((phone) => ({
      extends: true,
      test: { name: phone, provide: { phone }, globalSetup: './buildApp.ts' },
    })),
  },
});
