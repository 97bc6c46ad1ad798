import { join } from 'node:path';
import type { TestProject } from 'vitest/node';
import { announceBuild, bundleApp, PROJECT } from '../scripts/commands.mjs';
import type { PlatformName } from './native/device';
import { BUILT_IN_SERVER_URL } from './native/expo';

export const getBundlePath = (platform: PlatformName) => join(PROJECT, `.cache/phones/${platform}.js`);

export default async function buildApp({ name: platform }: TestProject) {
  announceBuild(`the app for ${platform}`);
  const { ok, output } = await bundleApp(
    [
      'export:embed',
      ...['--platform', platform],
      ...['--entry-file', 'index.ts'],
      ...['--bundle-output', getBundlePath(platform as PlatformName)],
    ],
    { EXPO_PUBLIC_SERVER_ADDRESS: BUILT_IN_SERVER_URL },
  );
  if (!ok) throw new Error(`${output}\nThe app for ${platform} could not be built. The reason is above.`);
}
