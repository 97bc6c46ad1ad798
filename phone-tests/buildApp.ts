import { join } from 'node:path';
import type { TestProject } from 'vitest/node';
import { announceBuild, PROJECT, QUIET_EXPO, runTool } from '../scripts/commands.mjs';
import type { PhoneName } from './native/device';
import { SERVER } from './native/expo';

/** The app as Metro puts it together for this phone. */
export const bundleOf = (phone: PhoneName) => join(PROJECT, `.cache/phones/${phone}.js`);

/** A phone has no server of its own, so its settings hold whole addresses. */
const settings = () =>
  Object.entries(process.env)
    .filter(([name, value]) => name.startsWith('EXPO_PUBLIC_') && value?.startsWith('/'))
    .map(([name, path]) => [name, SERVER + path]);

export default async function buildApp({ name }: TestProject) {
  announceBuild(`the app for ${name}`);
  const { ok, output } = await runTool(
    'expo/bin/cli',
    [
      'export:embed',
      ...['--platform', name],
      ...['--entry-file', 'index.ts'],
      ...['--bundle-output', bundleOf(name as PhoneName)],
      ...['--max-workers', '2'],
    ],
    { ...QUIET_EXPO, ...Object.fromEntries(settings()) },
  );
  if (!ok) throw new Error(`${output}\nThe app for ${name} could not be built; the reason is above.`);
}
