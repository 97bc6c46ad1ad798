import { measureIdleActivity } from '../scripts/idleActivity.mjs';

const SECONDS = 5;
const TITLE_LINK = '/?link=https://www.strimzo.example/movie/film/teesri-ghanti';

/** Enough for a page to load, including what's further down. In milliseconds. */
const LOAD_TIME = 6000;

const openTab = (name) => (page) => page.getByRole('tab', { name }).click();
const PAGES = {
  // The initial tab, which is already open.
  Premium: () => {},
  Home: openTab('Home'),
  'For You': openTab('For You'),
  Search: openTab('Search'),
  'a title': (page, url) => page.goto(url + TITLE_LINK),
};

export const title = `Activity of idle pages in ${SECONDS} seconds (visible slides and trailers may move)`;

export const measure = ({ withPage }) =>
  withPage({ slowdown: 1 }, async (page, url) => {
    const results = [];
    await page.goto(url);
    for (const [name, open] of Object.entries(PAGES)) {
      await open(page, url);
      await page.waitForTimeout(LOAD_TIME);
      const { scriptRuns, unseenAnimations } = await measureIdleActivity(page, SECONDS);
      results.push(`${name}: ${scriptRuns} script runs, ${unseenAnimations} endless animations out of sight`);
    }
    return results.join('; ');
  });
