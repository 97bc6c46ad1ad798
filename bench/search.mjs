import { getMedian } from '../scripts/median.mjs';

const RUNS = 7;
const ROW_COUNT = 50;
const SEARCH_PATH = '/v4/mobile/search/all';

/** Returns the milliseconds from the latest search response to the frame that shows its first rows. */
const measureRendering = (page) =>
  page.evaluate(async (path) => {
    const waitForFrame = () => new Promise(requestAnimationFrame);
    while (!document.querySelector('[data-testid=results] [role=button]')) await waitForFrame();
    await waitForFrame();
    const responses = performance.getEntriesByType('resource').filter(({ name }) => name.includes(path));
    return performance.now() - responses.at(-1).responseEnd;
  }, SEARCH_PATH);

/** Returns the milliseconds from a key press until its letter appears, while the previous results are visible. */
async function measureKeyPress(page) {
  await page.evaluate(() => {
    const field = document.querySelector('input[type=search]');
    field.focus();
    window.timeToLetter = new Promise((resolve) => {
      const onKey = ({ timeStamp }) =>
        requestAnimationFrame(() => setTimeout(() => resolve(performance.now() - timeStamp)));
      field.addEventListener('keydown', onKey, { once: true });
    });
  });
  await page.keyboard.press('a');
  return page.evaluate(() => window.timeToLetter);
}

export const title = `Search with ${ROW_COUNT} rows`;

export const measure = ({ withPage }) =>
  withPage({}, async (page, url) => {
    await page.route(
      ({ pathname }) => pathname.endsWith(SEARCH_PATH),
      (route) => {
        const requestUrl = new URL(route.request().url());
        requestUrl.searchParams.set('limit', ROW_COUNT);
        // Replace the typed text with a query that matches enough titles.
        requestUrl.searchParams.set('query', 'a');
        return route.continue({ url: requestUrl.href });
      },
    );
    await page.goto(url);
    await page.getByRole('tab', { name: 'Search' }).click();
    await page.getByRole('searchbox').fill('ma');
    const renderingTimes = [];
    const keyPressTimes = [];
    while (keyPressTimes.length < RUNS) {
      renderingTimes.push(await measureRendering(page));
      // Let the images load, so that they don't slow down the key press.
      await page.waitForTimeout(2000);
      keyPressTimes.push(await measureKeyPress(page));
      // The results disappear when the text changes.
      await page.getByTestId('results').waitFor({ state: 'detached' });
    }
    return `${Math.round(getMedian(keyPressTimes))} ms from a key press to its letter, ${Math.round(getMedian(renderingTimes))} ms from the response to its rows`;
  });
