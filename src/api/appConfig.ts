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
 * Formats the version for the content server, in lower case. The versions of test builds lose their prefix and spaces:
 * "Preprod-1.2 (3)" becomes "1.2(3)". Only those of staging builds keep their case: "stg-1.2 (B)" becomes "1.2(B)".
 */
export function formatVersionForApi(version: string): string {
  const lowerCase = version.toLowerCase();
  if (lowerCase.includes('preprod')) return lowerCase.replaceAll(' ', '').replace('preprod-', '');
  if (lowerCase.includes('stg')) return version.replaceAll(' ', '').replace('stg-', '');
  return lowerCase;
}

export const API_APP_VERSION = formatVersionForApi(appConfig.build.version);
