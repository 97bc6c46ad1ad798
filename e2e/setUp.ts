import { requireBrowser } from '../scripts/chromium.mjs';
import { buildWebApp } from '../scripts/webApp.mjs';

/**
 * One browser and two builds serve all journeys: the app and the pages of e2e/pages. The workers inherit where they are.
 */
export default async function setUp() {
  process.env.STRIMZO_BROWSER = JSON.stringify(await requireBrowser());
  // The sample settings, whatever .env.local says.
  process.loadEnvFile(`${import.meta.dirname}/../.env`);
  const pages = buildWebApp({ entry: 'e2e/pages/AnyPage.tsx' }).catch((error: Error) => {
    // A page that does not build shall not keep the app from being tested.
    console.error(error.message);
    return '';
  });
  process.env.STRIMZO_WEB_ROOT = await buildWebApp();
  process.env.STRIMZO_PAGES_ROOT = await pages;
}
