import { framesWhileScrolling } from '../scripts/frames.mjs';

const LAST_WIDGET = 'Laugh It Off';
/** The height of the whole page, in points. */
const LENGTH = 10_000;
const firstRow = (page) => page.getByText('Trending Today');

/** Returns the milliseconds from opening the app until Home shows its first row, without waiting on the first tab. */
async function timeToHome(page, url) {
  const start = Date.now();
  await page.goto(url);
  await page.getByRole('tab', { name: 'Home' }).click();
  await firstRow(page).waitFor();
  return Date.now() - start;
}

export const title = 'Home';

export const measure = ({ withPage }) =>
  withPage({}, async (page, url) => {
    const first = await timeToHome(page, url);
    await page.waitForTimeout(3000);
    const cached = await timeToHome(page, url);
    await page.waitForTimeout(3000);
    // Scroll down once to load every widget, and back up.
    const down = await framesWhileScrolling(page, { distance: LENGTH, speed: 1200 });
    // Slow machines only render the last ones now.
    await framesWhileScrolling(page, { distance: LENGTH, speed: 4000 });
    await page.getByText(LAST_WIDGET).waitFor();
    await framesWhileScrolling(page, { distance: -LENGTH, speed: 4000 });
    const again = await framesWhileScrolling(page, { distance: LENGTH, speed: 1200 });
    return `first opening ${first} ms, from the cache ${cached} ms; scrolling down while the rows come: ${down}; once they are there: ${again}`;
  });
