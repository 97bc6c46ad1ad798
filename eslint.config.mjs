import { readFileSync } from 'node:fs';
import globals from 'globals';
import reactHooks from 'eslint-plugin-react-hooks';
import tseslint from 'typescript-eslint';
import { roomsRule } from './scripts/roomsRule.mjs';

/** Packages that render, compute or keep state work anywhere. All others are only used through src/platform. */
const FOR_ALL_ROOMS = [
  '@expo-google-fonts/ibm-plex-sans',
  '@expo-google-fonts/montserrat',
  '@noble/hashes',
  '@react-navigation/bottom-tabs',
  '@react-navigation/native',
  '@react-navigation/stack',
  '@shopify/flash-list',
  'dayjs',
  'expo-blur',
  'expo-image',
  'expo-linear-gradient',
  'react',
  'react-dom',
  'react-native',
  'react-native-safe-area-context',
  'react-redux',
  'redux',
];
const { dependencies } = JSON.parse(readFileSync(`${import.meta.dirname}/package.json`, 'utf8'));
const SDKS = Object.keys(dependencies).filter((name) => !FOR_ALL_ROOMS.includes(name));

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
    plugins: { 'react-hooks': reactHooks, strimzo: { rules: { rooms: roomsRule } } },
    languageOptions: { globals: { ...globals.node, ...globals.browser } },
    rules: {
      'strimzo/rooms': 'error',
      'no-console': ['error', { allow: ['warn', 'error'] }],
      '@typescript-eslint/no-require-imports': ['error', { allow: ['\\.(png|jpe?g|webp|gif|json)$'] }],
      '@typescript-eslint/no-unused-vars': [
        'error',
        { argsIgnorePattern: '^_', caughtErrorsIgnorePattern: '^_', ignoreRestSiblings: true },
      ],
    },
  },
  {
    // Elsewhere, "use" is an ordinary word. Playwright fixtures, for example, call `use`.
    files: ['src/**', '**/*.tsx'],
    rules: { 'react-hooks/rules-of-hooks': 'error', 'react-hooks/exhaustive-deps': 'error' },
  },
  {
    files: ['src/**'],
    ignores: ['**/*.test.*', 'src/app/purchaseScenarios/**'],
    rules: {
      'no-restricted-syntax': [
        'error',
        ...[
          'CatchClause[param=null]',
          'CallExpression[callee.property.name="catch"][arguments.0.params.length=0]',
          'CallExpression[callee.property.name="then"][arguments.1.params.length=0]',
        ].map((selector) => ({
          selector,
          message: 'Hand the error to logIfBug, or name it for what was expected, such as _notReached.',
        })),
      ],
    },
  },
  {
    files: ['src/**'],
    ignores: ['**/*.test.*'],
    languageOptions: {
      parserOptions: { projectService: true, tsconfigRootDir: import.meta.dirname },
    },
    // Promises that aren't awaited are marked: `void load()`.
    rules: { '@typescript-eslint/no-floating-promises': 'error' },
  },
  {
    files: ['src/**'],
    // Sizes depend on the phone, and src/theme can't import src/platform.
    ignores: ['src/platform/**', 'src/theme/thisPhone.ts'],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          patterns: [
            {
              group: SDKS,
              message: 'SDKs are reached through src/platform. eslint.config.mjs lists what is none.',
            },
          ],
          paths: [
            {
              name: 'react-native',
              importNames: ['Alert', 'AppState', 'BackHandler', 'Linking', 'Share', 'StatusBar'],
              message: 'Phone facilities are reached through src/platform.',
            },
            {
              name: 'react-native',
              importNames: ['TouchableOpacity', 'TouchableHighlight'],
              message: 'What answers to a finger is a Touchable, so that it all dims alike.',
            },
            {
              name: 'expo-image',
              importNames: ['Image', 'ImageBackground'],
              message: 'Pictures come from src/platform/Image, which is much lighter in the browser.',
            },
          ],
        },
      ],
      'no-restricted-properties': [
        'error',
        { object: 'Platform', property: 'OS', message: 'platformName() knows which phone this is.' },
      ],
    },
  },
  {
    files: ['scripts/**', 'bench/**', 'sample-server/**', '**/*.config.*'],
    rules: { 'no-console': 'off' },
  },
  { files: ['**/*.js', '**/*.cjs'], rules: { '@typescript-eslint/no-require-imports': 'off' } },
);
