import { compareRowCosts } from '../scripts/rowCost.mjs';

const TITLE_COUNT = 500;

/** Repeats the titles in the server's response until there are enough. */
const repeatTitles = (page) =>
  page.route(/mobile\/ranking.*section=widget-7/, async (route) => {
    const response = await route.fetch();
    const { rank = [], ...otherFields } = await response.json();
    const repeatedTitles = rank.length
      ? Array.from({ length: TITLE_COUNT }, (_, index) => rank[index % rank.length])
      : [];
    await route.fulfill({ response, json: { ...otherFields, rank: repeatedTitles } });
  });

export const title = `A grid of ${TITLE_COUNT} titles`;

async function openGrid(page, url) {
  await repeatTitles(page);
  await page.goto(`${url}/?page=SeeAll&pageName=Home&pageTitle=All&section=widget-7`);
  await page.getByTestId('grid').getByRole('button').first().waitFor();
  // Let the images and the off-screen rows load first, so that the benchmark only measures scrolling.
  await page.waitForTimeout(3000);
}

export const measure = ({ withPage }) =>
  compareRowCosts(withPage, {
    entry: 'e2e/pages/PageOverTabs.tsx',
    open: openGrid,
    rowSelector: '[data-testid=grid] [role=button]:not([aria-label$=watchlist])',
    plainListQuery: `titles=${TITLE_COUNT}&columns=2`,
  });
