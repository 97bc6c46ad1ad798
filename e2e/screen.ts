import { expect, type Locator, type Page } from '@playwright/test';

// What a person finds on the page in front. The pages below it are there as well, but out of sight.
const inSight = (found: Locator) => found.filter({ visible: true });

export const button = (page: Page, name: string | RegExp) =>
  inSight(page.getByRole('button', { name, exact: true }));
export const text = (page: Page, words: string | RegExp) => inSight(page.getByText(words, { exact: true }));
/** The title of a page. */
export const heading = (page: Page, name: string | RegExp) =>
  inSight(page.getByRole('heading', { name, exact: true, level: 1 }));

/** Turns the wheel until it is there: much is drawn only when somebody comes near. */
export async function scrollTo(page: Page, target: Locator) {
  await page.mouse.move(180, 500);
  await expect(async () => {
    if (!(await target.count())) await page.mouse.wheel(0, 600);
    await target.first().scrollIntoViewIfNeeded({ timeout: 500 });
  }).toPass();
}
