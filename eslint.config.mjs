import { readFileSync } from 'node:fs';
import globals from 'globals';
import reactHooks from 'eslint-plugin-react-hooks';
import tseslint from 'typescript-eslint';
import { folderImportsRule } from './scripts/folderImportsRule.mjs';

/** Packages that only render, compute or store state. All others are SDKs, which only src/platform may import. */
const UNRESTRICTED_PACKAGES = [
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
const SDKS = Object.keys(dependencies).filter((name) => !UNRESTRICTED_PACKAGES.includes(name));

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
    plugins: { 'react-hooks': reactHooks, strimzo: { rules: { 'folder-imports': folderImportsRule } } },
    languageOptions: { globals: { ...globals.node, ...globals.browser } },
    rules: {
      'strimzo/folder-imports': 'error',
      'no-console': ['error', { allow: ['warn', 'error'] }],
      '@typescript-eslint/no-require-imports': ['error', { allow: ['\\.(png|jpe?g|webp|gif|json)$'] }],
      '@typescript-eslint/no-unused-vars': [
        'error',
        { argsIgnorePattern: '^_', caughtErrorsIgnorePattern: '^_', ignoreRestSiblings: true },
      ],
    },
  },
  {
    // In other files, a function called `use` isn't a React hook. Playwright's fixtures call one, for example.
    files: ['src/**', '**/*.tsx'],
    rules: { 'react-hooks/rules-of-hooks': 'error', 'react-hooks/exhaustive-deps': 'error' },
  },
  {
    files: ['src/**'],
    ignores: ['**/*.test.*', 'src/app/purchaseScenarios/**'],
    rules: {
      'no-restricted-syntax': [
        'error',
        // Forbid handlers that ignore the error, because it may come from a bug.
        ...[
          'CatchClause[param=null]',
          'CallExpression[callee.property.name="catch"][arguments.0.params.length=0]',
          'CallExpression[callee.property.name="then"][arguments.1.params.length=0]',
        ].map((selector) => ({
          selector,
          message: 'Pass the error to logIfBug. If you expect it, say so in its name, such as _notReached.',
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
    // If you don't want to wait for a promise, write `void load()`.
    rules: { '@typescript-eslint/no-floating-promises': 'error' },
  },
  {
    files: ['src/**'],
    // thisPhone.ts reads the phone's size itself, because src/theme may only import platformName from src/platform.
    ignores: ['src/platform/**', 'src/theme/thisPhone.ts'],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          patterns: [
            {
              group: SDKS,
              message:
                "Only src/platform may import SDKs. If this package isn't an SDK, add it to the list in eslint.config.mjs.",
            },
          ],
          paths: [
            {
              name: 'react-native',
              importNames: ['Alert', 'AppState', 'BackHandler', 'Linking', 'Share', 'StatusBar'],
              message: 'Use the module in src/platform instead. Only that folder accesses the phone.',
            },
            {
              name: 'react-native',
              importNames: ['TouchableOpacity', 'TouchableHighlight'],
              message: 'Use Touchable, so that all buttons dim in the same way when pressed.',
            },
            {
              name: 'expo-image',
              importNames: ['Image', 'ImageBackground'],
              message: 'Use src/platform/Image, which is much lighter in the browser.',
            },
          ],
        },
      ],
      'no-restricted-properties': [
        'error',
        {
          object: 'Platform',
          property: 'OS',
          message: 'Use platformName(). In the browser, Platform.OS is "web".',
        },
      ],
    },
  },
  {
    files: ['scripts/**', 'bench/**', 'sample-server/**', '**/*.config.*'],
    rules: { 'no-console': 'off' },
  },
  { files: ['**/*.js', '**/*.cjs'], rules: { '@typescript-eslint/no-require-imports': 'off' } },
);
