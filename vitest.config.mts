import { defineConfig } from 'vitest/config';
import type { Plugin } from 'vite';

// The sample settings, whatever .env.local says.
process.loadEnvFile(`${import.meta.dirname}/.env`);

// Metro turns required images into references. Tests see their paths instead.
const pictures: Plugin = {
  name: 'pictures',
  enforce: 'pre',
  transform: (code, id) =>
    id.includes('/src/') && code.includes('/assets/')
      ? code.replace(/require\(('[^']*\/assets\/[^']*')\)/g, '$1')
      : undefined,
};

// From Node.js 25 on, Node's own web storage would replace happy-dom's. Node.js 20 doesn't know this flag.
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
    // Many tests cause errors on purpose. Only failing tests need their output.
    silent: 'passed-only',
    env: {
      // Many rules depend on local time, so tests run in the time zone of most of our users.
      TZ: 'Asia/Kolkata',
      // If the shell says "production", React leaves out what tests need.
      NODE_ENV: 'test',
    },
    execArgv: withoutNodesStorage,
    // Only meant to stop hanging tests, so slow machines get plenty of time. The few that need more set their own.
    testTimeout: 60_000,
    hookTimeout: 60_000,
  },
});
