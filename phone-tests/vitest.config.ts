import { defineConfig } from 'vitest/config';

// The sample settings, whatever .env.local says.
process.loadEnvFile(`${import.meta.dirname}/../.env`);

export default defineConfig({
  test: {
    root: import.meta.dirname,
    // Many pages depend on local time, so tests run in the time zone of most of our users.
    env: { TZ: 'Asia/Kolkata' },
    // Only meant to stop hanging tests, as the app may be slow on a busy machine.
    testTimeout: 600_000,
    hookTimeout: 600_000,
    // The end-to-end tests run at the same time.
    maxWorkers: 2,
    projects: (['android', 'ios'] as const).map((phone) => ({
      extends: true,
      test: { name: phone, provide: { phone }, globalSetup: './buildApp.ts' },
    })),
  },
});
