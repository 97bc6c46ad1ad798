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
 * Formats the version for the content server: in lower case, except for `stg` builds. In versions of test builds,
 * removes the spaces and the prefix `preprod-` (in any case) or `stg-` (only in lower case).
 */
export function formatVersionForApi(version: string): string {
  const lowerCase = version.toLowerCase();
  if (lowerCase.includes('preprod')) return lowerCase.replaceAll(' ', '').replace('preprod-', '');
  if (lowerCase.includes('stg')) return version.replaceAll(' ', '').replace('stg-', '');
  return lowerCase;
}

export const API_APP_VERSION = formatVersionForApi(appConfig.build.version);
