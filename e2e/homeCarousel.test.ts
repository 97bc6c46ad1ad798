import type { Locator, Page } from '@playwright/test';
import { expect, openHome, test } from './app';
import { button, heading, tab } from './screen';
import { signIn } from './signIn';

const carousel = (page: Page) => page.getByTestId('featured-carousel');

const getCurrentSlideIndex = (page: Page) =>
  carousel(page)
    .getByTestId('active-dot')
    .evaluate((dot) => [...dot.parentElement!.children].indexOf(dot));

const LONGER_THAN_A_SLIDE_MS = 5600;

test('advances the slides unless the user holds one or opens another tab', async ({ page }) => {
  await openHome(page);
  await expect(carousel(page)).toContainText(
    /New season\s+Raat Pali\s+ZEE5\s+Subscribe\s+8.4\s+Orbit for Two\s+Chalchitra Plus\s+6.4/i,
    { useInnerText: true },
  );
  expect(await getCurrentSlideIndex(page)).toBe(0);
  await expect(carousel(page).getByTestId('dot')).toHaveCount(10);
  await expect.poll(() => getCurrentSlideIndex(page)).toBe(1);

  await page.mouse.move(180, 250);
  await page.mouse.down();
  await page.waitForTimeout(LONGER_THAN_A_SLIDE_MS);
  expect(await getCurrentSlideIndex(page)).toBe(1);
  await page.mouse.move(180, 700);
  await page.mouse.up();

  await page.getByRole('tab', { name: 'For You' }).click();
  await page.waitForTimeout(LONGER_THAN_A_SLIDE_MS);
  await page.getByRole('tab', { name: 'Home' }).click();
  expect(await getCurrentSlideIndex(page)).toBe(1);
  await expect.poll(() => getCurrentSlideIndex(page)).toBe(2);
});

test("updates a slide's watchlist button after a change on the title's page", async ({ page }) => {
  await openHome(page);
  await carousel(page).getByRole('button', { name: 'Add to watchlist' }).first().click();
  await button(page, 'Raat Pali').first().click();
  await expect(heading(page, 'Raat Pali')).toBeVisible();
  await button(page, 'Watchlist, added').click();
  await button(page, 'Back').click();
  await expect(carousel(page).getByRole('button', { name: 'Remove from watchlist' })).toHaveCount(0);
});

test('pauses the slides while the user navigates them by keyboard', async ({ page }) => {
  await openHome(page);
  await button(page, 'Raat Pali').first().press('Tab');
  await page.waitForTimeout(1000);
  const indexBefore = await getCurrentSlideIndex(page);
  await page.waitForTimeout(LONGER_THAN_A_SLIDE_MS);
  expect(await getCurrentSlideIndex(page)).toBe(indexBefore);
  await tab(page, 'Home').focus();
  await expect.poll(() => getCurrentSlideIndex(page)).toBe(indexBefore + 1);
});

test('fits slides and rows to the width of an unfolded phone', async ({ page }) => {
  await openHome(page);
  const slide = button(page, 'Raat Pali').first();
  const getWidth = (locator: Locator) => locator.evaluate((element) => element.getBoundingClientRect().width);
  const posters = page
    .getByRole('heading', { name: 'Recommended For You' })
    .locator('xpath=../../..')
    .locator('img');
  await expect(posters.nth(2)).toBeInViewport();
  await page.setViewportSize({ width: 720, height: 812 });
  await expect.poll(() => getWidth(slide)).toBe(720);
  await expect(posters.nth(4)).toBeInViewport();
  await page.setViewportSize({ width: 375, height: 812 });
  await expect.poll(() => getWidth(slide)).toBe(375);
});

test('keeps the dots of fifty slides on the screen', async ({ page, server }) => {
  const slide = { content_type: 'movie', movie: { name: 'Night Ferry' } };
  await server.override({ path: 'content/v2.1/mobile/ranking', body: { rank: Array(50).fill(slide) } });
  await page.setViewportSize({ width: 360, height: 740 });
  await openHome(page);
  const dots = carousel(page).getByTestId('dot');
  await expect(dots).toHaveCount(49);
  const lastDotBox = (await dots.last().boundingBox())!;
  expect(lastDotBox.x + lastDotBox.width).toBeLessThan(360);
  expect((await carousel(page).getByTestId('active-dot').boundingBox())!.x).toBeGreaterThan(0);
});

test('offers "Play" on slides that the user\'s plan covers, and opens the plan from the top bar', async ({
  page,
  server,
}) => {
  const createSlide = (name: string, ...services: string[]) => ({
    content_type: 'movie',
    movie: { name, where_to_watch: services.map((service) => ({ provider: { name: service } })) },
  });
  const rank = [createSlide('Night Ferry', 'SonyLIV', 'ZEE5'), createSlide('Day Ferry', 'SonyLIV')];
  await server.override({ path: 'content/v2.1/mobile/ranking', body: { rank } });
  await signIn(page, server, { plan: 'strimzo_mini' });
  await openHome(page);
  await expect(carousel(page).getByText(/^(ZEE5|SonyLIV|Play|Subscribe)$/i)).toHaveText([
    'ZEE5',
    /Play/i,
    'SonyLIV',
    /Subscribe/i,
  ]);
  await expect.poll(() => getCurrentSlideIndex(page)).toBe(1);
  await expect.poll(() => getCurrentSlideIndex(page), 'the first slide follows the last').toBe(0);

  await button(page, 'Mini Pack').first().click();
  await expect(heading(page, 'My Subscription')).toBeVisible();
});
