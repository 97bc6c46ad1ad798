import { framesWhileScrolling } from '../scripts/frames.mjs';

const TITLES = 500;
/** In points a second, as a flick begins. */
const SPEED = 2500;
const DISTANCE = 15_000;

/** Has the list of a section go on with the same titles until there are enough. */
const lengthen = (page) =>
  page.route(/mobile\/ranking.*section=widget-7/, async (route) => {
    const answer = await route.fetch();
    const { rank = [], ...others } = await answer.json();
    const entries = rank.length
      ? Array.from({ length: TITLES }, (_, place) => rank[place % rank.length])
      : [];
    await route.fulfill({ response: answer, json: { ...others, rank: entries } });
  });

export const title = `A grid of ${TITLES} titles`;

export const measure = ({ withPage }) =>
  withPage({ entry: 'e2e/pages/OnePage.tsx' }, async (page, url) => {
    await lengthen(page);
    await page.goto(`${url}/?page=SeeAll&pageName=Home&pageTitle=All&section=widget-7`);
    await page.getByTestId('grid').getByRole('button').first().waitFor();
    await page.waitForTimeout(3000);
    return framesWhileScrolling(page, {
      distance: DISTANCE,
      speed: SPEED,
      row: '[data-testid=grid] [role=button]',
    });
  });
