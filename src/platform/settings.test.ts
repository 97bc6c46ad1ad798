import { execFileSync } from 'node:child_process';
import { cpSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';

// Tests `phone/settings.mjs`, which checks the settings whenever an Expo command runs.

const folder = mkdtempSync(join(tmpdir(), 'strimzo-settings-'));
for (const name of ['.env', 'phone']) cpSync(name, join(folder, name), { recursive: true });
afterAll(() => rmSync(folder, { recursive: true, maxRetries: 10 }));

const EXPORT_WEB = 'export --platform web';
const PREBUILD = 'prebuild';
const RUN_ANDROID = 'run:android';

/** Returns the messages that an Expo command shows about these lines in `.env.local`. */
function getMessages(command: string, ...lines: string[]): string {
  writeFileSync(join(folder, '.env.local'), lines.join('\n'));
  const program = `import { findSettingWarnings, findSettingErrors } from './phone/settings.mjs';
    console.log([...findSettingWarnings(), ...findSettingErrors()].join('\\n'));`;
  const args = ['--input-type=module', '--eval', program, '--', 'expo', ...command.split(' ')];
  // Leave out the sample settings that Vitest adds to the environment. Windows can't start a process without
  // `SystemRoot`.
  const env = { SystemRoot: process.env.SystemRoot, NODE_ENV: process.env.NODE_ENV };
  return execFileSync(process.execPath, args, { cwd: folder, encoding: 'utf8', env }).trim();
}

const API_URL_LINE = 'EXPO_PUBLIC_APP_API_URL=https://api.example';
const LOCAL_SERVER_LINE = 'EXPO_PUBLIC_SERVER_ADDRESS=http://10.0.2.2:4100';
const SIGN_ON_URL_NAME = 'EXPO_PUBLIC_SSO_API_URL';
const FIREBASE_FILE_LINE = 'FIREBASE_IOS_FILE=./Own.plist';
writeFileSync(join(folder, 'Own.plist'), '<key>REVERSED_CLIENT_ID</key>\n<string>com.google.own</string>');

test.each([
  ['a misspelt name', EXPORT_WEB, ['EXPO_PUBLIC_SECRT_KEY=1'], /not in \.env: EXPO_PUBLIC_SECRT_KEY$/],
  [
    'a key that still has its sample value',
    EXPORT_WEB,
    [API_URL_LINE],
    /still have their sample values: .*\bEXPO_PUBLIC_SECRET_KEY\b/,
  ],
  [
    'a key with an unquoted "#"',
    EXPORT_WEB,
    ['EXPO_PUBLIC_SECRET_KEY=own#key'],
    /cut short: EXPO_PUBLIC_SECRET_KEY$/,
  ],
  [
    'a key with an unescaped "$"',
    EXPORT_WEB,
    ["EXPO_PUBLIC_SECRET_KEY='own$Key'"],
    /cut short: EXPO_PUBLIC_SECRET_KEY$/,
  ],
  ['a misspelt URL', EXPORT_WEB, [`${SIGN_ON_URL_NAME}=htps://a.example`], /"https:.*\n.*SSO_API_URL=htps/],
  ['a URL without "https://"', EXPORT_WEB, [`${SIGN_ON_URL_NAME}=a.example`], /"https:.*\n.*SSO_API_URL=a/],
  [
    'a URL that still has its sample value',
    PREBUILD,
    [API_URL_LINE],
    /Phones can't reach.*\n(.*\n)*.*LIONSGATE_LICENSE_URL=\/drm\/proxy/,
  ],
  [
    'a leftover local URL',
    PREBUILD,
    [API_URL_LINE, LOCAL_SERVER_LINE],
    /only reach HTTPS.*:\n.*SERVER_ADDRESS=http/,
  ],
  [
    'a server without HTTPS',
    PREBUILD,
    [`${SIGN_ON_URL_NAME}=http://a.example`],
    /only reach HTTPS.*:\n.*SSO_API_URL=http/,
  ],
  [
    'an ad unit ID instead of the Android app ID',
    PREBUILD,
    ['ADS_ANDROID_APP_ID=ca-app-pub-1/2'],
    /"~".*\n.*ANDROID_APP_ID=ca/,
  ],
  [
    'an ad unit ID instead of the iPhone app ID',
    PREBUILD,
    ['ADS_IOS_APP_ID=ca-app-pub-1/2'],
    /"~".*\n.*IOS_APP_ID=ca/,
  ],
  [
    'a data centre that is not a number',
    PREBUILD,
    ['MOENGAGE_DATA_CENTER=DC_3'],
    /^MOENGAGE_DATA_CENTER must.*DC_3$/,
  ],
  ["another app's Google scheme", PREBUILD, [FIREBASE_FILE_LINE], /^GOOGLE_IOS_URL_SCHEME must/],
  [
    'a Google scheme without a Firebase file',
    PREBUILD,
    ['GOOGLE_IOS_URL_SCHEME=com.google.own'],
    /^GOOGLE_IOS_URL_SCHEME must/,
  ],
])('reports %s', (_case, command, lines, message) => expect(getMessages(command, ...lines)).toMatch(message));

test.each([
  ['sample settings', PREBUILD, []],
  ['wrong phone settings in a browser build', EXPORT_WEB, ['MOENGAGE_DATA_CENTER=DC_3', FIREBASE_FILE_LINE]],
  [
    'a Firebase file with its Google scheme',
    PREBUILD,
    [FIREBASE_FILE_LINE, 'GOOGLE_IOS_URL_SCHEME=com.google.own'],
  ],
  ['a local server for a test on a phone', RUN_ANDROID, [LOCAL_SERVER_LINE]],
  [
    'escaped special characters',
    PREBUILD,
    ["EXPO_PUBLIC_SECRET_KEY='a#b\\$c'", 'EXPO_PUBLIC_SSO_REFERRER=a # b'],
  ],
  ['a reference to another setting', PREBUILD, ['EXPO_PUBLIC_SSO_REFERRER=$EXPO_PUBLIC_SECRET_KEY']],
])('accepts %s', (_case, command, lines) => expect(getMessages(command, ...lines)).toBe(''));

test.each([EXPORT_WEB, 'start', 'install'])('allows "expo %s" with only one server configured', (command) =>
  expect(getMessages(command, API_URL_LINE)).not.toMatch(/can't reach|must/),
);
