import { version } from '../../package.json';

export const appConfig = {
  name: 'Kestrelview',
  displayName: 'Strimzo',
  build: {
    name: 'kestrelview',
    slug: 'kestrelview',
    version: `${version}(2)`,
    orientation: 'portrait',
  },
} as const;

/**
 * Formats the version for the content server: in lower case, and without the prefix and spaces of test builds.
 * "Preprod-1.2 (3)" becomes "1.2(3)". Staging builds keep their case, and only lose a lower-case prefix: "stg-1.2 (B)"
 * becomes "1.2(B)", but "STG-1.2 (B)" becomes "STG-1.2(B)".
 */
export function formatVersionForApi(version: string): string {
  const lowerCase = version.toLowerCase();
  if (lowerCase.includes('preprod')) return lowerCase.replaceAll(' ', '').replace('preprod-', '');
  if (lowerCase.includes('stg')) return version.replaceAll(' ', '').replace('stg-', '');
  return lowerCase;
}

export const API_APP_VERSION = formatVersionForApi(appConfig.build.version);
