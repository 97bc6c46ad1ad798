import { framesWhileScrolling } from '../scripts/frames.mjs';

const TITLES = 1000;
/** In points a second. A flick starts at 2,000 to 4,000 and slows down within a second; this one does not. */
const SPEED = 2500;
const DISTANCE = 20_000;
const LIKES = 9;

/** Has the app ask for all titles at once, in place of ten. */
const askForAll = (page) =>
  page.route('**/re/filter/foryou', (route) =>
    route.continue({ postData: JSON.stringify({ ...route.request().postDataJSON(), limit: TITLES }) }),
  );

/**
 * Milliseconds of script from the tap until the heart has changed. The wait for the next frame is left out: it takes up
 * to 17 more, however quick the app is.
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

export const measure = ({ withPage }) =>
  withPage({}, async (page, url) => {
    await askForAll(page);
    // Nobody is thanked for a first like here.
    await page.addInitScript(() => localStorage.setItem('LIKE_DISLIKE_CLICK_STORAGE_KEY', 'true'));
    await page.goto(url);
    await page.getByRole('tab', { name: 'For You' }).click();
    await page.getByLabel('Like', { exact: true }).first().waitFor();
    await page.waitForTimeout(2000);
    const like = await timeToLike(page);
    const frames = await framesWhileScrolling(page, {
      distance: DISTANCE,
      speed: SPEED,
      row: '[data-testid=feed-row]',
    });
    return `${frames}; a like takes ${like} ms of script`;
  });
