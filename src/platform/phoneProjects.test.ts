import { execFileSync } from 'node:child_process';
import { expect, test } from 'vitest';

type Permission = { $: Record<string, string> };

test('the phone projects ask for what the app uses and open its links', { timeout: 60_000 }, () => {
  const output = execFileSync('npx', ['expo', 'config', '--type', 'introspect', '--json'], {
    encoding: 'utf8',
    env: { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' },
  });
  const { android, ios } = JSON.parse(output.slice(output.indexOf('{')))._internal.modResults;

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
  const [app] = android.manifest.manifest.application;
  const ownRules = ['android:allowBackup', 'android:fullBackupContent', 'android:dataExtractionRules'];
  expect(app.$).toMatchObject({ 'android:allowBackup': 'false', 'tools:replace': ownRules.join() });
  expect(Object.keys(app.$)).toEqual(expect.arrayContaining(ownRules));
  expect(android.gradleProperties).toContainEqual(
    expect.objectContaining({ key: 'AsyncStorage_db_size_in_MB', value: '100' }),
  );

  // Nothing is measured before the person has answered.
  expect(ios.infoPlist).toMatchObject({
    GADDelayAppMeasurementInit: true,
    FIREBASE_ANALYTICS_COLLECTION_ENABLED: false,
  });
  expect(ios.infoPlist.UIAppFonts).toContain('IBMPlexSans_400Regular.ttf');

  // iOS ends an app that asks for one of these without saying why.
  for (const use of [
    'Camera',
    'LocalNetwork',
    'Microphone',
    'PhotoLibrary',
    'PhotoLibraryAdd',
    'SpeechRecognition',
    'UserTracking',
  ])
    expect(ios.infoPlist[`NS${use}UsageDescription`]).toMatch(/Strimzo/);
});
