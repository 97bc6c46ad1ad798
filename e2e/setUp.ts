import { ensureBrowser } from '../scripts/chromium.mjs';
import { buildWebApp } from '../scripts/webApp.mjs';

/** Prepares the browser, the app and `e2e/pages` once for all tests. Workers inherit the results in `process.env`. */
export default async function setUp() {
  const launchOptions = await ensureBrowser();
  process.env.STRIMZO_BROWSER = JSON.stringify(launchOptions);
  // Use the sample settings, whatever .env.local says.
  process.loadEnvFile(`${import.meta.dirname}/../.env`);
  const pagesBuild = buildWebApp({ entry: 'e2e/pages/AnyPage.tsx' }).catch((error: Error) => {
    // The app can be tested even if these pages don't build.
    console.error(error.message);
    return '';
  });
  process.env.STRIMZO_WEB_ROOT = await buildWebApp();
  process.env.STRIMZO_PAGES_ROOT = await pagesBuild;
}
