import { execFileSync } from 'node:child_process';
import { cpSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';

const folder = mkdtempSync(join(tmpdir(), 'strimzo-settings-'));
for (const name of ['.env', 'phone']) cpSync(name, join(folder, name), { recursive: true });
afterAll(() => rmSync(folder, { recursive: true, maxRetries: 10 }));

/** What is said about an `.env.local` in a build of this kind. */
function said(platform: string, ...lines: string[]): string {
  writeFileSync(join(folder, '.env.local'), lines.join('\n'));
  const program = `import { settingsToLookAt, wrongSettings } from './phone/settings.mjs';
    console.log([...settingsToLookAt(), ...wrongSettings()].join('\\n'));`;
  const command = ['--input-type=module', '--eval', program, '--', platform];
  // Without the sample settings, which all tests have in their environment. Windows starts nothing without its own.
  const env = { SystemRoot: process.env.SystemRoot, NODE_ENV: process.env.NODE_ENV };
  return execFileSync(process.execPath, command, { cwd: folder, encoding: 'utf8', env }).trim();
}

const SERVER = 'EXPO_PUBLIC_APP_API_URL=https://api.example';
writeFileSync(join(folder, 'Own.plist'), '<key>REVERSED_CLIENT_ID</key>\n<string>com.google.own</string>');

test.each([
  ['a misspelt name', 'web', ['EXPO_PUBLIC_SECRT_KEY=1'], /does not know: EXPO_PUBLIC_SECRT_KEY$/],
  ['a forgotten key', 'web', [SERVER], /still samples: .*\bEXPO_PUBLIC_SECRET_KEY\b/],
  [
    'a misspelt address',
    'web',
    ['EXPO_PUBLIC_SSO_API_URL=htps://a.example'],
    /"https:.*\n.*SSO_API_URL=htps/,
  ],
  ['an address without https', 'web', ['EXPO_PUBLIC_SSO_API_URL=a.example'], /"https:.*\n.*SSO_API_URL=a/],
  ['a forgotten address', 'android', [SERVER], /nowhere.*\n(.*\n)*.*LIONSGATE_LICENSE_URL=\/drm\/proxy/],
  ['a data centre in words', 'ios', ['MOENGAGE_DATA_CENTER=DC_3'], /^MOENGAGE_DATA_CENTER must.*DC_3$/],
  [
    "another app's Google scheme",
    'ios',
    ['FIREBASE_IOS_FILE=./Own.plist'],
    /^GOOGLE.* must be com\.google\.own/,
  ],
])('%s is named', (_what, platform, lines, words) => expect(said(platform, ...lines)).toMatch(words));

test.each([
  ['sample settings', 'android', []],
  ['what only phones need', 'web', ['MOENGAGE_DATA_CENTER=DC_3', 'FIREBASE_IOS_FILE=./Own.plist']],
  [
    'a Firebase file and its scheme',
    'ios',
    ['FIREBASE_IOS_FILE=./Own.plist', 'GOOGLE_IOS_URL_SCHEME=com.google.own'],
  ],
])('nothing is said about %s', (_what, platform, lines) => expect(said(platform, ...lines)).toBe(''));

test('in the browser, the sample back end may answer the rest', () =>
  expect(said('web', SERVER)).not.toMatch(/nowhere|must/));
