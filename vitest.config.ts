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
    // Local times are part of many rules, so they run where most of our users live.
    env: { TZ: 'Asia/Kolkata' },
    // The limit ends what hangs. Some tests generate whole projects or wait for many imports, on a busy machine too.
    testTimeout: 600_000,
    hookTimeout: 600_000,
  },
});
