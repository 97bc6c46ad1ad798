import { buildWebApp } from '../scripts/webApp.mjs';

/** All journeys share one build; the workers inherit where it is. */
export default async function buildApp() {
  // The sample settings, whatever .env.local says.
  process.loadEnvFile(`${import.meta.dirname}/../.env`);
  process.env.STRIMZO_WEB_ROOT = await buildWebApp();
}
