import { readFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { parseEnv } from 'node:util';

function textOf(file) {
  try {
    return readFileSync(resolve(import.meta.dirname, '..', file), 'utf8');
  } catch {
    return '';
  }
}
const samples = parseEnv(textOf('.env'));
const own = parseEnv(textOf('.env.local'));

/** Includes the .env files, because some tools need the settings before anything has loaded those. */
export const settings = { ...samples, ...own, ...process.env };

const names = Object.keys(samples);
const addresses = names.filter((name) => /^EXPO_PUBLIC_.*_(URL|ROOT|ADDRESS)(_|$)/.test(name));
const hasOwnServer = addresses.some(
  (name) => samples[name].startsWith('/') && settings[name].startsWith('http'),
);

// Developers with a server just for the browser can still start the app there, and add packages.
const [, , command = ''] = process.argv;
const isForPhone = /^(prebuild|run:|export)/.test(command) && !process.argv.includes('web');
const listed = (names) => names.map((name) => `\n  ${name}=${settings[name]}`).join('');

/** Returns warnings about settings that developers with their own servers may have forgotten or misspelled. */
export function settingsToLookAt() {
  // Sample values in .env.local are deliberate.
  const forgotten = names.filter(
    (name) => samples[name] && settings[name] === samples[name] && !(name in own),
  );
  const unknown = Object.keys(own).filter((name) => !names.includes(name));
  // "run:android" makes a development build, which needs no HTTPS.
  const mayBeRelease = isForPhone && !command.startsWith('run:');
  const withoutHttps = addresses.filter((name) => settings[name].startsWith('http:'));
  return [
    mayBeRelease &&
      withoutHttps.length &&
      `On Android, a release build can only reach HTTPS addresses. These are not:${listed(withoutHttps)}`,
    hasOwnServer && forgotten.length && `These settings are still samples: ${forgotten.join(', ')}`,
    unknown.length && `.env.local has settings that are not in .env: ${unknown.join(', ')}`,
  ].filter(Boolean);
}

/** Whether Expo cuts the value short. It ends values at "#", and takes "$word" for the name of another setting. */
const isCut = (name) =>
  textOf('.env.local').includes(`${name}=${own[name]}#`) ||
  [...own[name].matchAll(/(?<!\\)\$(\w+)/g)].some(([, word]) => !(word in settings));

/** Returns the errors in the settings that would break this build. */
export function wrongSettings() {
  const cut = Object.keys(own).filter(isCut);
  const broken = addresses.filter(
    (name) => !/^($|\/|(https?|market|itms-\w+):\/\/[^/])/.test(settings[name]),
  );
  const relative = addresses.filter((name) => settings[name].startsWith('/'));
  const adApps = ['ADS_ANDROID_APP_ID', 'ADS_IOS_APP_ID'];
  const notApps = adApps.filter((name) => !/^ca-app-pub-\d+~\d+$/.test(settings[name]));
  const { FIREBASE_IOS_FILE, GOOGLE_IOS_URL_SCHEME, MOENGAGE_DATA_CENTER } = settings;
  const hasOwnGoogle =
    FIREBASE_IOS_FILE !== samples.FIREBASE_IOS_FILE ||
    GOOGLE_IOS_URL_SCHEME !== samples.GOOGLE_IOS_URL_SCHEME;

  const faults = [
    [
      cut.length,
      `Put these into single quotes, with "\\$" for "$", or they are cut short: ${cut.join(', ')}`,
    ],
    [broken.length, `Addresses must begin with "https://":${listed(broken)}`],
    [
      isForPhone && hasOwnServer && !settings.EXPO_PUBLIC_SERVER_ADDRESS && relative.length,
      `On a phone, these lead nowhere. Write whole addresses, or nothing where you have none:${listed(relative)}`,
    ],
    [
      // Otherwise, the ads SDK crashes the app at startup.
      isForPhone && notApps.length,
      `These must be ids of apps, with "~". Those with "/" belong to single ads:${listed(notApps)}`,
    ],
    [
      isForPhone && !/^\d+$/.test(MOENGAGE_DATA_CENTER),
      `MOENGAGE_DATA_CENTER must be a number, such as 3, not ${MOENGAGE_DATA_CENTER}`,
    ],
    [
      // Google's sign-in crashes the iPhone app if the two differ.
      isForPhone &&
        hasOwnGoogle &&
        !textOf(FIREBASE_IOS_FILE).includes(`<string>${GOOGLE_IOS_URL_SCHEME}</string>`),
      `GOOGLE_IOS_URL_SCHEME must be the REVERSED_CLIENT_ID in ${FIREBASE_IOS_FILE}. Where that has none, switch on Google's sign-in in Firebase`,
    ],
  ];
  return faults.filter(([isWrong]) => isWrong).map(([, sentence]) => sentence);
}
