import { readFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { parseEnv } from 'node:util';

function readText(file) {
  try {
    return readFileSync(resolve(import.meta.dirname, '..', file), 'utf8');
  } catch {
    return '';
  }
}
const sampleSettings = parseEnv(readText('.env'));
const localSettings = parseEnv(readText('.env.local'));

/** All settings, including those in the .env files, which may not be loaded yet. */
export const settings = { ...sampleSettings, ...localSettings, ...process.env };

const settingNames = Object.keys(sampleSettings);
const urlSettings = settingNames.filter((name) => /^EXPO_PUBLIC_.*_(URL|ROOT|ADDRESS)(_|$)/.test(name));
const hasCustomServer = urlSettings.some(
  (name) => sampleSettings[name].startsWith('/') && settings[name].startsWith('http'),
);

// Phone-only settings aren't checked when the app starts in the browser, or when packages are installed.
const [, , command = ''] = process.argv;
const isPhoneBuild = /^(prebuild|run:|export)/.test(command) && !process.argv.includes('web');
const formatSettings = (names) => names.map((name) => `\n  ${name}=${settings[name]}`).join('');

/** Returns warnings about settings that are misspelt, still have sample values, or fail in release builds. */
export function findSettingWarnings() {
  // If a sample value is repeated in .env.local, it's deliberate.
  const unchangedSettings = settingNames.filter(
    (name) => sampleSettings[name] && settings[name] === sampleSettings[name] && !(name in localSettings),
  );
  const unknownSettings = Object.keys(localSettings).filter((name) => !settingNames.includes(name));
  // "run:android" makes a development build, which needs no HTTPS.
  const mayBeReleaseBuild = isPhoneBuild && !command.startsWith('run:');
  const insecureUrlSettings = urlSettings.filter((name) => settings[name].startsWith('http:'));
  return [
    mayBeReleaseBuild &&
      insecureUrlSettings.length &&
      `On Android, release builds can only reach HTTPS addresses. These use HTTP:${formatSettings(insecureUrlSettings)}`,
    hasCustomServer &&
      unchangedSettings.length &&
      `These settings still have their sample values: ${unchangedSettings.join(', ')}`,
    unknownSettings.length && `.env.local has settings that are not in .env: ${unknownSettings.join(', ')}`,
  ].filter(Boolean);
}

/** Whether Expo would cut the value short: "#" starts a comment, and "$word" disappears if no setting has that name. */
const isTruncated = (name) =>
  readText('.env.local').includes(`${name}=${localSettings[name]}#`) ||
  [...localSettings[name].matchAll(/(?<!\\)\$(\w+)/g)].some(([, reference]) => !(reference in settings));

/** Returns the errors in the settings that would break the build or the running app. */
export function findSettingErrors() {
  const truncatedSettings = Object.keys(localSettings).filter(isTruncated);
  const invalidUrlSettings = urlSettings.filter(
    (name) => !/^($|\/|(https?|market|itms-\w+):\/\/[^/])/.test(settings[name]),
  );
  const relativeUrlSettings = urlSettings.filter((name) => settings[name].startsWith('/'));
  const adAppSettings = ['ADS_ANDROID_APP_ID', 'ADS_IOS_APP_ID'];
  const invalidAdAppSettings = adAppSettings.filter((name) => !/^ca-app-pub-\d+~\d+$/.test(settings[name]));
  const { FIREBASE_IOS_FILE, GOOGLE_IOS_URL_SCHEME, MOENGAGE_DATA_CENTER } = settings;
  const hasCustomGoogleSetup =
    FIREBASE_IOS_FILE !== sampleSettings.FIREBASE_IOS_FILE ||
    GOOGLE_IOS_URL_SCHEME !== sampleSettings.GOOGLE_IOS_URL_SCHEME;

  const checks = [
    [
      truncatedSettings.length,
      `Put these values in single quotes, and write "\\$" for "$". Otherwise, they are cut short: ${truncatedSettings.join(', ')}`,
    ],
    [invalidUrlSettings.length, `Addresses must begin with "https://":${formatSettings(invalidUrlSettings)}`],
    [
      isPhoneBuild && hasCustomServer && !settings.EXPO_PUBLIC_SERVER_ADDRESS && relativeUrlSettings.length,
      `Phones can't reach these addresses. Use full URLs, or leave the settings empty:${formatSettings(relativeUrlSettings)}`,
    ],
    [
      // With an invalid ID, the ads SDK crashes the app at startup.
      isPhoneBuild && invalidAdAppSettings.length,
      `These must be ad app IDs, which contain "~". IDs with "/" belong to ad units:${formatSettings(invalidAdAppSettings)}`,
    ],
    [
      isPhoneBuild && !/^\d+$/.test(MOENGAGE_DATA_CENTER),
      `MOENGAGE_DATA_CENTER must be a number, such as 3, not ${MOENGAGE_DATA_CENTER}`,
    ],
    [
      // With the wrong URL scheme, Google sign-in crashes the iPhone app.
      isPhoneBuild &&
        hasCustomGoogleSetup &&
        !readText(FIREBASE_IOS_FILE).includes(`<string>${GOOGLE_IOS_URL_SCHEME}</string>`),
      `GOOGLE_IOS_URL_SCHEME must be the REVERSED_CLIENT_ID in ${FIREBASE_IOS_FILE}. If the file has none, enable Google sign-in in Firebase`,
    ],
  ];
  return checks.filter(([hasFailed]) => hasFailed).map(([, message]) => message);
}
