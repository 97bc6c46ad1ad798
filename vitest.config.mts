import { defineConfig } from 'vitest/config';
import type { Plugin } from 'vite';
import { coreCount } from './scripts/cores.mjs';

// Tests use the sample settings, even if `.env.local` exists.
process.loadEnvFile(`${import.meta.dirname}/.env`);

// In the app, `require` returns a reference to an image. Tests use the path of the image instead.
const imagePaths: Plugin = {
  name: 'image-paths',
  enforce: 'pre',
  transform: (code, id) =>
    id.includes('/src/') && code.includes('/assets/')
      ? code.replace(/require\(('[^']*\/assets\/[^']*')\)/g, '$1')
      : undefined,
};

// Since Node.js 25, its own web storage would replace happy-dom's, so turn it off. Node.js 20 doesn't have this flag.
const nodeFlags = ['--no-experimental-webstorage'].filter((flag) =>
  process.allowedNodeEnvironmentFlags.has(flag),
);

export default defineConfig({
  plugins: [imagePaths],
  // Metro defines this constant. React Native's packages read it when they load.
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
      // If the shell sets "production", React leaves out what tests need.
      NODE_ENV: 'test',
    },
    execArgv: nodeFlags,
    maxWorkers: Math.max(coreCount - 1, 1),
    // Only stops tests that hang, so that slow machines have enough time. The few tests that need more set their own.
    testTimeout: 60_000,
    hookTimeout: 60_000,
  },
});
