import { whatRuns } from '../scripts/rest.mjs';

const SECONDS = 5;
const TITLE = '/?link=https://www.strimzo.example/movie/film/teesri-ghanti';

/** Time for a page to load, including what's further down. */
const SETTLING = 6000;

const openTab = (name) => (page) => page.getByRole('tab', { name }).click();
const PLACES = {
  Premium: () => {},
  Home: openTab('Home'),
  'For You': openTab('For You'),
  Search: openTab('Search'),
  'a title': (page, url) => page.goto(url + TITLE),
};

export const title = `At rest, in ${SECONDS} seconds (slides and trailers in sight may move)`;

export const measure = ({ withPage }) =>
  withPage({ slowdown: 1 }, async (page, url) => {
    const found = [];
    await page.goto(url);
    for (const [name, open] of Object.entries(PLACES)) {
      await open(page, url);
      await page.waitForTimeout(SETTLING);
      const { scriptRuns, unseenAnimations } = await whatRuns(page, SECONDS);
      found.push(`${name} ${scriptRuns} runs of script, ${unseenAnimations} endless animations out of sight`);
    }
    return found.join('; ');
  });
