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

/** Formats the version for the content API. Test builds lose their spaces and their `preprod-` or `stg-` prefix. */
export function formatVersionForApi(version: string): string {
  const lowerCase = version.toLowerCase();
  if (lowerCase.includes('preprod')) return lowerCase.replaceAll(' ', '').replace('preprod-', '');
  if (lowerCase.includes('stg')) return version.replaceAll(' ', '').replace('stg-', '');
  return lowerCase;
}

export const API_APP_VERSION = formatVersionForApi(appConfig.build.version);
