import { existsSync, readdirSync } from 'node:fs';
import globals from 'globals';
import reactHooks from 'eslint-plugin-react-hooks';
import tseslint from 'typescript-eslint';

// From the ground up: a room may import the rooms before it, never one that comes after.
const ROOMS = [
  'constants',
  'theme',
  'utils',
  'platform',
  'api',
  'analytics',
  'store',
  'context-store',
  'account',
  'components',
  'scenes',
  'app',
];

const SDK_PATTERNS = [
  '@react-native-async-storage/*',
  '@react-native-community/netinfo',
  '@react-native-firebase/*',
  '@react-native-google-signin/*',
  'expo-device',
  'expo-application',
  'expo-linking',
  'expo-localization',
  'expo-web-browser',
  'react-native-moengage',
  'react-native-appsflyer',
  'react-native-smartlook-analytics',
  'react-native-razorpay',
  'react-native-google-mobile-ads',
  'react-native-share',
  'react-native-video',
  'shaka-player',
];

const forbid = (files, patterns, paths = []) => ({
  files,
  rules: { 'no-restricted-imports': ['error', { patterns, paths }] },
});

const sdks = { group: SDK_PATTERNS, message: 'Phone facilities and SDKs are reached through src/platform.' };
const phoneApis = {
  name: 'react-native',
  importNames: ['Alert', 'BackHandler', 'Linking', 'AppState', 'Platform'],
  message: 'Phone facilities are reached through src/platform.',
};

const roomRules = ROOMS.map((room, index) => {
  const above = ROOMS.slice(index + 1).flatMap((other) => [`@/${other}/*`]);
  const patterns = above.length
    ? [
        {
          // Sizes and texts depend on the platform, so even the lower rooms may ask for its name.
          group: [...above, '!@/platform/platformName'],
          message: `src/${room} does not know the rooms above it.`,
        },
      ]
    : [];
  return room === 'platform'
    ? forbid([`src/${room}/**`], patterns)
    : forbid([`src/${room}/**`], [...patterns, sdks], [phoneApis]);
});

const families = existsSync('src/scenes')
  ? readdirSync('src/scenes', { withFileTypes: true })
      .filter((entry) => entry.isDirectory())
      .map((entry) => entry.name)
  : [];
const familyRules = families.map((family) =>
  forbid(
    [`src/scenes/${family}/**`],
    [
      { group: ['@/app/*'], message: 'Screens do not know the app shell.' },
      {
        group: families.filter((other) => other !== family).map((other) => `@/scenes/${other}/*`),
        message: 'Families of screens meet through navigation.',
      },
      sdks,
    ].filter((pattern) => pattern.group.length),
    [phoneApis],
  ),
);

export default tseslint.config(
  {
    ignores: [
      'node_modules',
      'dist',
      'android',
      'ios',
      '.cache',
      '.expo',
      'test-results',
      'playwright-report',
    ],
  },
  ...tseslint.configs.recommended,
  {
    plugins: { 'react-hooks': reactHooks },
    languageOptions: { globals: { ...globals.node, ...globals.browser } },
    rules: {
      'react-hooks/rules-of-hooks': 'error',
      'react-hooks/exhaustive-deps': 'error',
      'no-console': ['error', { allow: ['warn', 'error'] }],
      // Metro's way to name a file that is not code.
      '@typescript-eslint/no-require-imports': ['error', { allow: ['/assets/'] }],
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', ignoreRestSiblings: true }],
    },
  },
  { files: ['scripts/**', 'sample-server/**', '**/*.config.*'], rules: { 'no-console': 'off' } },
  { files: ['**/*.js'], rules: { '@typescript-eslint/no-require-imports': 'off' } },
  ...roomRules,
  ...familyRules,
);
