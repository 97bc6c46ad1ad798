import { measureScrolling } from '../scripts/frames.mjs';

const LAST_WIDGET = 'Laugh It Off';
/** Enough to scroll from one end of the page to the other, in points. */
const SCROLL_DISTANCE = 10_000;
const getFirstRow = (page) => page.getByText('Trending Today');

async function measureHomeOpening(page, url) {
  const start = Date.now();
  await page.goto(url);
  await page.getByRole('tab', { name: 'Home' }).click();
  await getFirstRow(page).waitFor();
  return Date.now() - start;
}

export const title = 'Home';

export const measure = ({ withPage }) =>
  withPage({}, async (page, url) => {
    const uncachedTime = await measureHomeOpening(page, url);
    // Let the app load and cache the other rows, too, for the next measurement.
    await page.waitForTimeout(3000);
    const cachedTime = await measureHomeOpening(page, url);
    await page.waitForTimeout(3000);
    // Scroll down once to load every widget, and back up.
    const firstScroll = await measureScrolling(page, { distance: SCROLL_DISTANCE, speed: 1200 });
    // On slow machines, the last widgets only appear now.
    await measureScrolling(page, { distance: SCROLL_DISTANCE, speed: 4000 });
    await page.getByText(LAST_WIDGET).waitFor();
    await measureScrolling(page, { distance: -SCROLL_DISTANCE, speed: 4000 });
    const secondScroll = await measureScrolling(page, { distance: SCROLL_DISTANCE, speed: 1200 });
    return `opens in ${uncachedTime} ms, or ${cachedTime} ms from the cache; scrolling while the rows load: ${firstScroll}; scrolling again: ${secondScroll}`;
  });
