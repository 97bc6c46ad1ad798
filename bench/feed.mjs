import { compareRows } from '../scripts/rowCost.mjs';

const TITLES = 1000;
const LIKES = 9;

/** Makes the app request all titles at once instead of ten. */
const requestAllTitles = (page) =>
  page.route('**/re/filter/foryou', (route) =>
    route.continue({ postData: JSON.stringify({ ...route.request().postDataJSON(), limit: TITLES }) }),
  );

/**
 * Returns the script time from a tap until the heart changes, in milliseconds. This leaves out the wait for the next
 * frame, which takes up to 17 more, however fast the app is.
 */
async function timeToLike(page) {
  const times = await page.evaluate(async (likes) => {
    const nextTask = () => new Promise((resolve) => setTimeout(resolve));
    const heart = () => document.querySelector('[aria-label="Like"], [aria-label="Unlike"]');
    const measured = [];
    while (measured.length < likes) {
      const before = heart().getAttribute('aria-label');
      const start = performance.now();
      heart().click();
      while (heart().getAttribute('aria-label') === before) await nextTask();
      measured.push(performance.now() - start);
      await new Promise((resolve) => setTimeout(resolve, 500));
    }
    return measured;
  }, LIKES);
  return Math.round(times.sort((a, b) => a - b)[(LIKES - 1) / 2]);
}

export const title = `The For You feed with ${TITLES.toLocaleString('en')} titles`;

async function openFeed(page, url) {
  await requestAllTitles(page);
  // Skips the one-time hint after the first like.
  await page.addInitScript(() => localStorage.setItem('LIKE_DISLIKE_CLICK_STORAGE_KEY', 'true'));
  await page.goto(url);
  await page.getByRole('tab', { name: 'For You' }).click();
  await page.getByLabel('Like', { exact: true }).first().waitFor();
  await page.waitForTimeout(2000);
}

export async function measure({ withPage }) {
  const like = await withPage({}, async (page, url) => {
    await openFeed(page, url);
    return timeToLike(page);
  });
  const rows = await compareRows(withPage, {
    open: openFeed,
    row: '[data-testid=feed-row]',
    plainList: `titles=${TITLES}&columns=1`,
  });
  return `${rows}; a like takes ${like} ms of script`;
}
