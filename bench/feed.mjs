import { getMedian } from '../scripts/median.mjs';
import { compareRowCosts } from '../scripts/rowCost.mjs';

const TITLE_COUNT = 1000;
const LIKE_COUNT = 9;

/** Makes the feed load all titles at once, instead of ten at a time. */
const disablePaging = (page) =>
  page.route('**/re/filter/foryou', (route) =>
    route.continue({ postData: JSON.stringify({ ...route.request().postDataJSON(), limit: TITLE_COUNT }) }),
  );

/**
 * Returns the median time from a tap on the like button until its label changes, in milliseconds. It doesn't include
 * the wait for the next frame, which takes up to 17 ms however fast the app is.
 */
async function measureLike(page) {
  const times = await page.evaluate(async (likeCount) => {
    const waitForNextTask = () => new Promise((resolve) => setTimeout(resolve));
    const findLikeButton = () => document.querySelector('[aria-label="Like"], [aria-label="Unlike"]');
    const durations = [];
    while (durations.length < likeCount) {
      const previousLabel = findLikeButton().getAttribute('aria-label');
      const start = performance.now();
      findLikeButton().click();
      while (findLikeButton().getAttribute('aria-label') === previousLabel) await waitForNextTask();
      durations.push(performance.now() - start);
      await new Promise((resolve) => setTimeout(resolve, 500));
    }
    return durations;
  }, LIKE_COUNT);
  return Math.round(getMedian(times));
}

export const title = `The For You feed with ${TITLE_COUNT.toLocaleString('en')} titles`;

async function openFeed(page, url) {
  await disablePaging(page);
  // Skip the prompt that appears after the first like.
  await page.addInitScript(() => localStorage.setItem('LIKE_DISLIKE_CLICK_STORAGE_KEY', 'true'));
  await page.goto(url);
  await page.getByRole('tab', { name: 'For You' }).click();
  await page.getByLabel('Like', { exact: true }).first().waitFor();
  // Let the images and the off-screen rows load first, so that they don't slow down the likes or the scrolling.
  await page.waitForTimeout(2000);
}

export async function measure({ withPage }) {
  const likeTime = await withPage({}, async (page, url) => {
    await openFeed(page, url);
    return measureLike(page);
  });
  const rowCostText = await compareRowCosts(withPage, {
    open: openFeed,
    rowSelector: '[data-testid=feed-row]',
    plainListQuery: `titles=${TITLE_COUNT}&columns=1`,
  });
  return `${rowCostText}; a like takes ${likeTime} ms`;
}
