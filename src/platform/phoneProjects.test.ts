import { execFileSync, spawnSync } from 'node:child_process';
import { cpSync, mkdtempSync, readdirSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { expo } from '../../app.json';
import { QUIET_EXPO } from '../../scripts/commands.mjs';

const EXPO = 'node_modules/expo/bin/cli';
const env = { ...process.env, ...QUIET_EXPO };

// Generating whole projects takes minutes on a busy machine.
vi.setConfig({ testTimeout: 600_000 });

type Permission = { $: Record<string, string> };

/** The components of Firebase's module that Android starts for a push. Their names may vary between versions. */
function pushListeners(): string[] {
  const file = 'node_modules/@react-native-firebase/messaging/android/src/main/AndroidManifest.xml';
  const text = readFileSync(file, 'utf8');
  const names = text.matchAll(/android:name="(\.\w+)"[^>]*>\s*<intent-filter/g);
  return [...names].map(([, name]) => /package="(.+?)"/.exec(text)?.[1] + name);
}

test('the native projects request the permissions that the app uses, and open its links', () => {
  const output = execFileSync(process.execPath, [EXPO, 'config', '--type', 'introspect', '--json'], {
    encoding: 'utf8',
    env,
  });
  const config = JSON.parse(output.slice(output.indexOf('{')));
  const { android, ios } = config._internal.modResults;
  // Without it, every build has number 1, and the stores only accept the first.
  expect(config.android.versionCode).toBeGreaterThan(1);
  expect(ios.infoPlist.CFBundleVersion).toBe(String(config.android.versionCode));

  const asked = android.manifest.manifest['uses-permission']
    .filter(({ $ }: Permission) => $['tools:node'] !== 'remove')
    .map(({ $ }: Permission) => $['android:name'].split('.').at(-1));
  expect(asked.toSorted()).toEqual([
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

  const manifest = JSON.stringify(android.manifest);
  expect(manifest).toContain('"android:resource":"@drawable/notification_icon"');
  expect(manifest).toContain('"android:scheme":"strimzo"');
  expect(manifest).toContain('"android:host":"www.strimzo.example"');
  // Firebase's components would take pushes away from MoEngage, and start the whole app for each.
  expect(pushListeners()).toHaveLength(2);
  for (const name of pushListeners()) expect(manifest).toContain(`"${name}","tools:node":"remove"`);
  const [app] = android.manifest.manifest.application;
  const ownRules = ['android:allowBackup', 'android:fullBackupContent', 'android:dataExtractionRules'];
  expect(app.$).toMatchObject({ 'android:allowBackup': 'false', 'tools:replace': ownRules.join() });
  expect(Object.keys(app.$)).toEqual(expect.arrayContaining(ownRules));
  expect(android.gradleProperties).toContainEqual(
    expect.objectContaining({ key: 'AsyncStorage_db_size_in_MB', value: '100' }),
  );

  // Nothing is tracked before the user has answered.
  expect(ios.infoPlist).toMatchObject({
    GADDelayAppMeasurementInit: true,
    FIREBASE_ANALYTICS_COLLECTION_ENABLED: false,
  });
  // The list in the ad SDK's docs changes from time to time.
  const adNetworks = readFileSync('node_modules/react-native-google-mobile-ads/docs/index.mdx', 'utf8');
  expect(ios.infoPlist.SKAdNetworkItems).toEqual(
    expect.arrayContaining(
      adNetworks.match(/\w+\.skadnetwork/g)!.map((id) => ({ SKAdNetworkIdentifier: id })),
    ),
  );
  expect(ios.infoPlist.UIAppFonts).toContain('IBMPlexSans_400Regular.ttf');

  // iOS kills an app that asks for one of these without giving a reason.
  for (const use of [
    'Camera',
    'LocalNetwork',
    'Microphone',
    'PhotoLibrary',
    'PhotoLibraryAdd',
    'SpeechRecognition',
    'UserTracking',
  ])
    expect(ios.infoPlist[`NS${use}UsageDescription`]).toContain(expo.name);
});

const KOTLIN = `android/app/src/main/java/${expo.android.package.replaceAll('.', '/')}`;
const SWIFT = `ios/${expo.name.replace(/[\W_]/g, '')}`;

/** Code that plugins insert into the template's files. If one doesn't find its place, it may fail silently. */
const INSERTED_CODE = {
  [`${KOTLIN}/MainApplication.kt`]: ['MoEInitializer.', 'addCustomFont('],
  [`${KOTLIN}/MainActivity.kt`]: ['RNGCCastContext.', 'SplashScreenManager.', 'override fun onNewIntent('],
  'android/app/build.gradle': ['play-services-cast-framework', 'com.google.gms.google-services'],
  'android/build.gradle': ['castFrameworkVersion', 'com.google.gms:google-services'],
  [`${SWIFT}/PrivacyInfo.xcprivacy`]: ['app-analytics-services-att.com'],
  [`${SWIFT}/AppDelegate.swift`]: [
    'ExpoReactNativeFactoryProvider',
    'FirebaseApp.configure(',
    'GCKCastContext.',
    'AppsFlyerAttribution.',
  ],
};

// Everything that the projects are generated from.
const SOURCES = [
  '.env',
  'app.config.ts',
  'app.json',
  'package.json',
  'patches',
  'phone',
  'src/assets/launcher',
];

/** Copies the app, so that the developer's own generated projects stay as they are. */
function copyApp(): string {
  const copy = mkdtempSync(join(tmpdir(), 'strimzo-'));
  onTestFinished(() => rmSync(copy, { recursive: true, maxRetries: 10 }));
  for (const name of SOURCES) cpSync(name, join(copy, name), { recursive: true });
  symlinkSync(resolve('node_modules'), join(copy, 'node_modules'), 'junction');
  return copy;
}

function generateProjects(cwd: string) {
  const command = [EXPO, 'prebuild', '--no-install'];
  const { status, stdout, stderr } = spawnSync(process.execPath, command, { cwd, encoding: 'utf8', env });
  return { isDone: status === 0, output: stdout + stderr };
}

test('generates both projects, with the code of every plugin', () => {
  const copy = copyApp();
  const { isDone, output } = generateProjects(copy);
  expect(isDone, output).toBe(true);
  // The player's own orientations are meant to override the app's "portrait".
  const warnings = output.match(/» .*/g) ?? [];
  expect(warnings.filter((warning) => !warning.includes('orientation'))).toEqual([]);

  // Expo generates no iOS project on Windows.
  const isGenerated = (file: string) => process.platform !== 'win32' || !file.startsWith('ios/');
  for (const [file, marks] of Object.entries(INSERTED_CODE).filter(([file]) => isGenerated(file)))
    for (const mark of marks) expect(readFileSync(join(copy, file), 'utf8'), file).toContain(mark);
});

test('generates no project while a package lacks its patch', () => {
  const copy = copyApp();
  const [file] = readdirSync('patches');
  const patch = readFileSync(join('patches', file), 'utf8');
  // Makes the patch expect another line in the package, as if npm had run no scripts to apply it.
  writeFileSync(join(copy, 'patches', file), patch.replace(/^\+(?!\+).*/m, '+another line'));
  expect(generateProjects(copy)).toEqual({
    isDone: false,
    output: expect.stringContaining(`applied: ${file}`),
  });
});

async function buildNumberOf(version: string) {
  vi.resetModules();
  vi.doMock('../../package.json', () => ({ version }));
  const { default: appConfig } = await import('../../app.config');
  return appConfig({ config: {} } as Parameters<typeof appConfig>[0]).android?.versionCode;
}

test('every release has a higher build number than the one before', async () => {
  const numbers = [];
  for (const version of ['0.31.9', '0.31.10', '0.32.0', '0.999.999', '1.0.0', '999.999.999'])
    numbers.push(await buildNumberOf(version));
  expect(numbers).toEqual([31_009, 31_010, 32_000, 999_999, 1_000_000, 999_999_999]);
});

// No later release could reach the build numbers of the first two, and the last would share that of 1.3.0.
test.each(['1.0.0-beta.1', '1.0.0.1', '1.2.1000'])('rejects the version %s', (version) =>
  expect(buildNumberOf(version)).rejects.toThrow('three numbers'),
);
