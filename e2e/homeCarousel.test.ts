import type { Page } from '@playwright/test';
import { expect, openHome, test } from './app';

/** Which slide the dots point at. */
const slideOf = (page: Page) =>
  page
    .getByTestId('featured-carousel')
    .getByTestId('active-dot')
    .evaluate((dot) => [...dot.parentElement!.children].indexOf(dot));

const longerThanASlide = 5600;

test('the carousel goes on by itself, and waits while it is held or out of sight', async ({ page }) => {
  await openHome(page);
  await expect(page.getByText('Raat Pali').first()).toBeVisible();
  expect(await slideOf(page)).toBe(0);
  await expect.poll(() => slideOf(page)).toBe(1);

  await page.mouse.move(180, 250);
  await page.mouse.down();
  await page.waitForTimeout(longerThanASlide);
  expect(await slideOf(page)).toBe(1);
  await page.mouse.move(180, 700);
  await page.mouse.up();

  await page.getByRole('tab', { name: 'For You' }).click();
  await page.waitForTimeout(longerThanASlide);
  await page.getByRole('tab', { name: 'Home' }).click();
  expect(await slideOf(page)).toBe(1);
  await expect.poll(() => slideOf(page)).toBe(2);
});

test('the dots of fifty slides stay on the screen', async ({ page, server }) => {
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
