import { existsSync, readFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { parseEnv } from 'node:util';

function textOf(file) {
  const path = resolve(import.meta.dirname, '..', file);
  return existsSync(path) ? readFileSync(path, 'utf8') : '';
}
const samples = parseEnv(textOf('.env'));
const own = parseEnv(textOf('.env.local'));

// Expo takes "$word" for the name of another setting, and cuts it out of a key. What the shell says wins over both files.
const readByExpo = JSON.parse(process.env.__EXPO_ENV_LOADED ?? '[]');
for (const [name, value] of Object.entries(own))
  if (value.includes('$') && (!(name in process.env) || readByExpo.includes(name)))
    process.env[name] = value.replaceAll('\\$', '$');

/** Some commands need them before Expo has read the files. */
export const settings = { ...samples, ...own, ...process.env };

const names = Object.keys(samples);
const addresses = names.filter((name) => /^EXPO_PUBLIC_.*_(URL|ROOT|ADDRESS)(_|$)/.test(name));
const hasOwnServer = addresses.some(
  (name) => samples[name].startsWith('/') && settings[name].startsWith('http'),
);
const isForPhone = !process.argv.some((word) => /^(--)?web$/.test(word));

/** What somebody with servers of their own may have forgotten or misspelt. */
export function settingsToLookAt() {
  // Whoever writes a sample value into .env.local means it.
  const forgotten = names.filter(
    (name) => samples[name] && settings[name] === samples[name] && !(name in own),
  );
  const unknown = Object.keys(own).filter((name) => !names.includes(name));
  return [
    hasOwnServer && forgotten.length && `These settings are still samples: ${forgotten.join(', ')}`,
    unknown.length && `.env.local has names that .env does not know: ${unknown.join(', ')}`,
  ].filter(Boolean);
}

/** Google's sign-in ends an iPhone's app where the two differ. */
function schemeFault() {
  const { FIREBASE_IOS_FILE: file, GOOGLE_IOS_URL_SCHEME: scheme } = settings;
  if (file === samples.FIREBASE_IOS_FILE || !textOf(file)) return undefined;
  const [, wanted] = /<key>REVERSED_CLIENT_ID<\/key>\s*<string>(.*?)</.exec(textOf(file)) ?? [];
  if (!wanted) return `${file} has no REVERSED_CLIENT_ID: switch on Google's sign-in in Firebase`;
  return scheme !== wanted && `GOOGLE_IOS_URL_SCHEME must be ${wanted}, as in ${file}`;
}

/** What no such build can work with. */
export function wrongSettings() {
  const list = (wrong) => wrong.map((name) => `\n  ${name}=${settings[name]}`).join('');
  const broken = addresses.filter((name) => !/^($|\/|(https?|market|itms-apps):\/\/\w)/.test(settings[name]));
  const relative = addresses.filter((name) => settings[name].startsWith('/'));
  const leadNowhere = hasOwnServer && !settings.EXPO_PUBLIC_SERVER_ADDRESS && relative.length;
  return [
    broken.length && `Addresses must begin with "https://":${list(broken)}`,
    ...(isForPhone
      ? [
          leadNowhere &&
            `On a phone, these lead nowhere. Write whole addresses, or nothing where you have none:${list(relative)}`,
          !/^\d+$/.test(settings.MOENGAGE_DATA_CENTER) &&
            `MOENGAGE_DATA_CENTER must be a number, such as 3, not ${settings.MOENGAGE_DATA_CENTER}`,
          schemeFault(),
        ]
      : []),
  ].filter(Boolean);
}
