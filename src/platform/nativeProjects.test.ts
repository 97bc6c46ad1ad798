import { execFileSync, spawnSync } from 'node:child_process';
import { cpSync, mkdtempSync, readdirSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { expo } from '../../app.json';
import { QUIET_EXPO_ENV } from '../../scripts/commands.mjs';

const EXPO = 'node_modules/expo/bin/cli';
const env = { ...process.env, ...QUIET_EXPO_ENV };

// Generating the native projects takes minutes on a busy machine.
vi.setConfig({ testTimeout: 600_000 });

/** A `<uses-permission>` element of the Android manifest. `$` holds its attributes. */
type Permission = { $: Record<string, string> };

/** Returns the components that Android starts for push notifications from Firebase. New versions may rename them. */
function getPushListeners(): string[] {
  const file = 'node_modules/@react-native-firebase/messaging/android/src/main/AndroidManifest.xml';
  const text = readFileSync(file, 'utf8');
  const names = text.matchAll(/android:name="(\.\w+)"[^>]*>\s*<intent-filter/g);
  return [...names].map(([, name]) => /package="(.+?)"/.exec(text)?.[1] + name);
}

function readProjectConfig() {
  const command = [EXPO, 'config', '--type', 'introspect', '--json'];
  const output = execFileSync(process.execPath, command, { encoding: 'utf8', env });
  return JSON.parse(output.slice(output.indexOf('{')));
}
const projectConfig = readProjectConfig();
const { android, ios } = projectConfig._internal.modResults;
const androidManifest = JSON.stringify(android.manifest);

test('uses the same build number on Android and iOS', () => {
  const { versionCode } = projectConfig.android;
  expect(versionCode).toBeGreaterThan(1);
  expect(ios.infoPlist.CFBundleVersion).toBe(String(versionCode));
});

test('only requests the Android permissions that the app needs', () => {
  const permissions = android.manifest.manifest['uses-permission']
    .filter(({ $ }: Permission) => $['tools:node'] !== 'remove')
    .map(({ $ }: Permission) => $['android:name'].split('.').at(-1));
  expect(permissions.toSorted()).toEqual([
    'ACCESS_NETWORK_STATE',
    'AD_ID',
    'CAMERA',
    'INTERNET',
    'POST_NOTIFICATIONS',
    'READ_SMS',
    'RECORD_AUDIO',
    'VIBRATE',
    'WRITE_EXTERNAL_STORAGE',
  ]);
});

// iOS terminates apps that request one of these permissions without a description.
test.each([
  'Camera',
  'LocalNetwork',
  'Microphone',
  'PhotoLibrary',
  'PhotoLibraryAdd',
  'SpeechRecognition',
  'UserTracking',
])('explains the %s permission to iPhone users', (permission) =>
  expect(ios.infoPlist[`NS${permission}UsageDescription`]).toContain(expo.name),
);

test('opens links to the app and to its website', () => {
  expect(androidManifest).toContain('"android:scheme":"strimzo"');
  expect(androidManifest).toContain('"android:host":"www.strimzo.example"');
});

// Firebase's components would receive the push notifications instead of MoEngage, and start the whole app for each.
test("removes Firebase's components for push notifications", () => {
  expect(getPushListeners()).toHaveLength(2);
  for (const name of getPushListeners()) expect(androidManifest).toContain(`"${name}","tools:node":"remove"`);
});

test('excludes all data from Android backups', () => {
  const [app] = android.manifest.manifest.application;
  const backupAttributes = [
    'android:allowBackup',
    'android:fullBackupContent',
    'android:dataExtractionRules',
  ];
  expect(app.$).toMatchObject({ 'android:allowBackup': 'false', 'tools:replace': backupAttributes.join() });
  expect(Object.keys(app.$)).toEqual(expect.arrayContaining(backupAttributes));
});

test('allows 100 MB of app data on Android', () =>
  expect(android.gradleProperties).toContainEqual(
    expect.objectContaining({ key: 'AsyncStorage_db_size_in_MB', value: '100' }),
  ));

test('includes the notification icon and the fonts', () => {
  expect(androidManifest).toContain('"android:resource":"@drawable/notification_icon"');
  expect(ios.infoPlist.UIAppFonts).toContain('IBMPlexSans_400Regular.ttf');
});

test("doesn't track iPhone users until they allow it", () =>
  expect(ios.infoPlist).toMatchObject({
    GADDelayAppMeasurementInit: true,
    FIREBASE_ANALYTICS_COLLECTION_ENABLED: false,
  }));

// A new version of the SDK may recommend other networks.
test("lists all ad networks that the ad SDK's docs recommend", () => {
  const sdkDocs = readFileSync('node_modules/react-native-google-mobile-ads/docs/index.mdx', 'utf8');
  expect(ios.infoPlist.SKAdNetworkItems).toEqual(
    expect.arrayContaining(sdkDocs.match(/\w+\.skadnetwork/g)!.map((id) => ({ SKAdNetworkIdentifier: id }))),
  );
});

const KOTLIN_FOLDER = `android/app/src/main/java/${expo.android.package.replaceAll('.', '/')}`;
const SWIFT_FOLDER = `ios/${expo.name.replace(/[\W_]/g, '')}`;

/** Code that plugins insert into the template's files. Some fail silently if the template has changed. */
const INSERTED_CODE = {
  [`${KOTLIN_FOLDER}/MainApplication.kt`]: ['MoEInitializer.', 'addCustomFont('],
  [`${KOTLIN_FOLDER}/MainActivity.kt`]: [
    'RNGCCastContext.',
    'SplashScreenManager.',
    'override fun onNewIntent(',
  ],
  'android/app/build.gradle': ['play-services-cast-framework', 'com.google.gms.google-services'],
  'android/build.gradle': ['castFrameworkVersion', 'com.google.gms:google-services'],
  [`${SWIFT_FOLDER}/PrivacyInfo.xcprivacy`]: ['app-analytics-services-att.com'],
  [`${SWIFT_FOLDER}/AppDelegate.swift`]: [
    'ExpoReactNativeFactoryProvider',
    'FirebaseApp.configure(',
    'GCKCastContext.',
    'AppsFlyerAttribution.',
  ],
};

// The files from which the native projects are generated.
const SOURCES = [
  '.env',
  'app.config.ts',
  'app.json',
  'package.json',
  'patches',
  'phone',
  'src/assets/launcher',
];

/** Copies the app, so that the test doesn't overwrite the developer's own generated projects. */
function copyApp(): string {
  const appFolder = mkdtempSync(join(tmpdir(), 'strimzo-'));
  onTestFinished(() => rmSync(appFolder, { recursive: true, maxRetries: 10 }));
  for (const name of SOURCES) cpSync(name, join(appFolder, name), { recursive: true });
  symlinkSync(resolve('node_modules'), join(appFolder, 'node_modules'), 'junction');
  return appFolder;
}

function generateProjects(cwd: string) {
  const command = [EXPO, 'prebuild', '--no-install'];
  const { status, stdout, stderr } = spawnSync(process.execPath, command, { cwd, encoding: 'utf8', env });
  return { hasSucceeded: status === 0, output: stdout + stderr };
}

test('generates both native projects with the code of each plugin', () => {
  const appFolder = copyApp();
  const { hasSucceeded, output } = generateProjects(appFolder);
  expect(hasSucceeded, output).toBe(true);
  // Ignore the warning about orientation, because the player has to override the app's "portrait" setting.
  const warnings = output.match(/» .*/g) ?? [];
  expect(warnings.filter((warning) => !warning.includes('orientation'))).toEqual([]);

  // Expo generates no iOS project on Windows.
  const isGenerated = (file: string) => process.platform !== 'win32' || !file.startsWith('ios/');
  for (const [file, snippets] of Object.entries(INSERTED_CODE).filter(([file]) => isGenerated(file)))
    for (const snippet of snippets)
      expect(readFileSync(join(appFolder, file), 'utf8'), file).toContain(snippet);
});

test("refuses to generate projects if a patch isn't applied", () => {
  const appFolder = copyApp();
  const [file] = readdirSync('patches');
  const patch = readFileSync(join('patches', file), 'utf8');
  // Change a line of the patch, so that it no longer matches the installed package.
  writeFileSync(join(appFolder, 'patches', file), patch.replace(/^\+(?!\+).*/m, '+another line'));
  expect(generateProjects(appFolder)).toEqual({
    hasSucceeded: false,
    output: expect.stringContaining(`applied: ${file}`),
  });
});

async function getBuildNumber(version: string) {
  vi.resetModules();
  vi.doMock('../../package.json', () => ({ version }));
  const { default: appConfig } = await import('../../app.config');
  return appConfig({ config: {} } as Parameters<typeof appConfig>[0]).android?.versionCode;
}

test('gives each release a higher build number than the previous one', async () => {
  const numbers = [];
  for (const version of ['0.31.9', '0.31.10', '0.32.0', '0.999.999', '1.0.0', '999.999.999'])
    numbers.push(await getBuildNumber(version));
  expect(numbers).toEqual([31_009, 31_010, 32_000, 999_999, 1_000_000, 999_999_999]);
});

// Without this check, the first version would get an invalid build number, the second a higher one than any later
// release, and the third the same one as 1.3.0.
test.each(['1.0.0-beta.1', '1.0.0.1', '1.2.1000'])(
  'refuses to create a build number for the version %s',
  (version) => expect(getBuildNumber(version)).rejects.toThrow('three numbers'),
);
