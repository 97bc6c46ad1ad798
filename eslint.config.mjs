import globals from 'globals';
import reactHooks from 'eslint-plugin-react-hooks';
import tseslint from 'typescript-eslint';
import { roomsRule } from './scripts/roomsRule.mjs';

const SDKS = [
  '@react-native-async-storage/*',
  '@react-native-community/netinfo',
  '@react-native-firebase/*',
  '@react-native-google-signin/*',
  'expo-apple-authentication',
  'expo-application',
  'expo-crypto',
  'expo-device',
  'expo-file-system',
  'expo-image-picker',
  'expo-linking',
  'expo-localization',
  'expo-mail-composer',
  'expo-screen-orientation',
  'expo-secure-store',
  'expo-speech-recognition',
  'expo-splash-screen',
  'expo-store-review',
  'expo-tracking-transparency',
  'expo-web-browser',
  'react-native-appsflyer',
  'react-native-fbsdk-next',
  'react-native-google-cast',
  'react-native-google-mobile-ads',
  'react-native-moengage',
  'react-native-otp-verify',
  'react-native-razorpay',
  'react-native-share',
  'react-native-smartlook-analytics',
  'react-native-video',
  'react-native-webview',
  'react-native-youtube-iframe',
  'shaka-player',
];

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
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', ignoreRestSiblings: true }],
    },
  },
  {
    // Elsewhere "use" is an ordinary word, such as what a fixture of Playwright calls.
    files: ['src/**', '**/*.tsx'],
    rules: { 'react-hooks/rules-of-hooks': 'error', 'react-hooks/exhaustive-deps': 'error' },
  },
  {
    files: ['src/**'],
    // What a phone is like decides sizes, and sizes come before src/platform.
    ignores: ['src/platform/**', 'src/theme/thisPhone.ts'],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          patterns: [{ group: SDKS, message: 'Phone facilities and SDKs are reached through src/platform.' }],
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
