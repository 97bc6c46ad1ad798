import { defineConfig } from 'vitest/config';
import type { Plugin } from 'vite';

// The sample settings, whatever .env.local says.
process.loadEnvFile(`${import.meta.dirname}/.env`);

// Metro turns a required picture into a reference; tests see its path instead.
const pictures: Plugin = {
  name: 'pictures',
  enforce: 'pre',
  transform: (code, id) =>
    id.includes('/src/') && code.includes('/assets/')
      ? code.replace(/require\(('[^']*\/assets\/[^']*')\)/g, '$1')
      : undefined,
};

// From Node.js 25 on, a storage of Node's own would stand in for the browser's. Version 20 knows neither.
const withoutNodesStorage = ['--no-experimental-webstorage'].filter((flag) =>
  process.allowedNodeEnvironmentFlags.has(flag),
);

export default defineConfig({
  plugins: [pictures],
  // Metro defines this; React Native's packages read it while they load.
  define: { __DEV__: 'true' },
  resolve: {
    alias: [
      { find: /^@\//, replacement: `${import.meta.dirname}/src/` },
      { find: /^react-native$/, replacement: 'react-native-web' },
    ],
  },
  test: {
    include: ['src/**/*.test.{ts,tsx}', 'sample-server/**/*.test.{ts,mts}'],
    environment: 'happy-dom',
    setupFiles: './vitest.setup.ts',
    env: {
      // Local times are part of many rules, so they run where most of our users live.
      TZ: 'Asia/Kolkata',
      // Where the shell says "production", React would leave out what tests need.
      NODE_ENV: 'test',
    },
    execArgv: withoutNodesStorage,
    // The limit ends what hangs, and a busy machine takes its time. The few tests that need longer name their own.
    testTimeout: 60_000,
    hookTimeout: 60_000,
  },
});
