import { compareRows } from '../scripts/rowCost.mjs';

const TITLES = 500;

/** Repeats the titles of a section until there are enough. */
const repeatTitles = (page) =>
  page.route(/mobile\/ranking.*section=widget-7/, async (route) => {
    const answer = await route.fetch();
    const { rank = [], ...others } = await answer.json();
    const entries = rank.length
      ? Array.from({ length: TITLES }, (_, place) => rank[place % rank.length])
      : [];
    await route.fulfill({ response: answer, json: { ...others, rank: entries } });
  });

export const title = `A grid of ${TITLES} titles`;

async function openGrid(page, url) {
  await repeatTitles(page);
  await page.goto(`${url}/?page=SeeAll&pageName=Home&pageTitle=All&section=widget-7`);
  await page.getByTestId('grid').getByRole('button').first().waitFor();
  await page.waitForTimeout(3000);
}

export const measure = ({ withPage }) =>
  compareRows(withPage, {
    entry: 'e2e/pages/OnePage.tsx',
    open: openGrid,
    row: '[data-testid=grid] [role=button]:not([aria-label$=watchlist])',
    plainList: `titles=${TITLES}&columns=2`,
  });
