import { measureIdleActivity } from '../scripts/idleActivity.mjs';

const MEASURED_SECONDS = 5;
const TITLE_LINK = '/?link=https://www.strimzo.example/movie/film/teesri-ghanti';

/** How long to wait for a page and its off-screen parts to load, in milliseconds. */
const SETTLE_TIME = 6000;

const createTabOpener = (name) => (page) => page.getByRole('tab', { name }).click();
const PAGE_OPENERS = {
  // The initial tab, which is already open.
  Premium: () => {},
  Home: createTabOpener('Home'),
  'For You': createTabOpener('For You'),
  Search: createTabOpener('Search'),
  'a title': (page, url) => page.goto(url + TITLE_LINK),
};

export const title = `Activity of idle pages in ${MEASURED_SECONDS} seconds (visible slides and trailers may move)`;

export const measure = ({ withPage }) =>
  withPage({ slowdown: 1 }, async (page, url) => {
    const results = [];
    await page.goto(url);
    for (const [name, open] of Object.entries(PAGE_OPENERS)) {
      await open(page, url);
      await page.waitForTimeout(SETTLE_TIME);
      const { scriptRuns, offscreenAnimations } = await measureIdleActivity(page, MEASURED_SECONDS);
      results.push(
        `${name}: ${scriptRuns} script runs, ${offscreenAnimations} endless animations out of sight`,
      );
    }
    return results.join('; ');
  });
