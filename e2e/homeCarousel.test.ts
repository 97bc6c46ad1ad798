import type { Locator, Page } from '@playwright/test';
import { expect, openHome, test } from './app';
import { button, heading, tab } from './screen';
import { signIn } from './signIn';

/** Returns the index of the slide that the dots mark. */
const getCurrentSlide = (page: Page) =>
  page
    .getByTestId('featured-carousel')
    .getByTestId('active-dot')
    .evaluate((dot) => [...dot.parentElement!.children].indexOf(dot));

const longerThanASlide = 5600;

test('advances by itself, and pauses while held or out of sight', async ({ page }) => {
  await openHome(page);
  await expect(page.getByTestId('featured-carousel')).toContainText(
    /New season\s+Raat Pali\s+ZEE5\s+Subscribe\s+8.4\s+Orbit for Two\s+Chalchitra Plus\s+6.4/i,
    { useInnerText: true },
  );
  expect(await getCurrentSlide(page)).toBe(0);
  await expect(page.getByTestId('featured-carousel').getByTestId('dot')).toHaveCount(10);
  await expect.poll(() => getCurrentSlide(page)).toBe(1);

  await page.mouse.move(180, 250);
  await page.mouse.down();
  await page.waitForTimeout(longerThanASlide);
  expect(await getCurrentSlide(page)).toBe(1);
  await page.mouse.move(180, 700);
  await page.mouse.up();

  await page.getByRole('tab', { name: 'For You' }).click();
  await page.waitForTimeout(longerThanASlide);
  await page.getByRole('tab', { name: 'Home' }).click();
  expect(await getCurrentSlide(page)).toBe(1);
  await expect.poll(() => getCurrentSlide(page)).toBe(2);
});

test("saves a title from its slide, in sync with the title's page", async ({ page }) => {
  await openHome(page);
  const carousel = page.getByTestId('featured-carousel');
  await carousel.getByRole('button', { name: 'Add to watchlist' }).first().click();
  await button(page, 'Raat Pali').first().click();
  await expect(heading(page, 'Raat Pali')).toBeVisible();
  await button(page, 'Watchlist, added').click();
  await button(page, 'Back').click();
  await expect(carousel.getByRole('button', { name: 'Remove from watchlist' })).toHaveCount(0);
});

test('pauses while the user navigates it by keyboard', async ({ page }) => {
  await openHome(page);
  await button(page, 'Raat Pali').first().press('Tab');
  await page.waitForTimeout(1000);
  const chosen = await getCurrentSlide(page);
  await page.waitForTimeout(longerThanASlide);
  expect(await getCurrentSlide(page)).toBe(chosen);
  await tab(page, 'Home').focus();
  await expect.poll(() => getCurrentSlide(page)).toBe(chosen + 1);
});

test('shows full-width slides and more cards per row on an unfolded phone', async ({ page }) => {
  await openHome(page);
  const slide = button(page, 'Raat Pali').first();
  const widthOf = (place: Locator) => place.evaluate((element) => element.getBoundingClientRect().width);
  const cards = page
    .getByRole('heading', { name: 'Recommended For You' })
    .locator('xpath=../../..')
    .locator('img');
  await expect(cards.nth(2)).toBeInViewport();
  await page.setViewportSize({ width: 720, height: 812 });
  await expect.poll(() => widthOf(slide)).toBe(720);
  await expect(cards.nth(4)).toBeInViewport();
  await page.setViewportSize({ width: 375, height: 812 });
  await expect.poll(() => widthOf(slide)).toBe(375);
});

test('keeps the dots of fifty slides on the screen', async ({ page, server }) => {
  const slide = { content_type: 'movie', movie: { name: 'Night Ferry' } };
  await server.override({ path: 'content/v2.1/mobile/ranking', body: { rank: Array(50).fill(slide) } });
  await page.setViewportSize({ width: 360, height: 740 });
  await openHome(page);
  const dots = page.getByTestId('featured-carousel').getByTestId('dot');
  await expect(dots).toHaveCount(49);
  const last = (await dots.last().boundingBox())!;
  expect(last.x + last.width).toBeLessThan(360);
  expect(
    (await page.getByTestId('featured-carousel').getByTestId('active-dot').boundingBox())!.x,
  ).toBeGreaterThan(0);
});

test('offers to play a title on its slide, even if only its second service is in the plan', async ({
  page,
  server,
}) => {
  const slide = (name: string, ...services: string[]) => ({
    content_type: 'movie',
    movie: { name, where_to_watch: services.map((service) => ({ provider: { name: service } })) },
  });
  const rank = [slide('Night Ferry', 'SonyLIV', 'ZEE5'), slide('Day Ferry', 'SonyLIV')];
  await server.override({ path: 'content/v2.1/mobile/ranking', body: { rank } });
  await signIn(page, server, { plan: 'strimzo_mini' });
  await openHome(page);
  const carousel = page.getByTestId('featured-carousel');
  await expect(carousel.getByText(/^(ZEE5|SonyLIV|Play|Subscribe)$/i)).toHaveText([
    'ZEE5',
    /Play/i,
    'SonyLIV',
    /Subscribe/i,
  ]);
  await expect.poll(() => getCurrentSlide(page)).toBe(1);
  await expect.poll(() => getCurrentSlide(page), 'after the last slide comes the first').toBe(0);

  await button(page, 'Mini Pack').first().click();
  await expect(heading(page, 'My Subscription')).toBeVisible();
});
