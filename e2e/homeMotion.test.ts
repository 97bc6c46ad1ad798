import type { Page } from '@playwright/test';
import { expect, test } from './app';

/** Which slide the dots point at. */
const slideOf = (page: Page) =>
  page
    .getByTestId('featured-carousel')
    .getByTestId('active-dot')
    .evaluate((dot) => [...dot.parentElement!.children].indexOf(dot));

const longerThanASlide = 5600;

test('the carousel goes on by itself, and waits while it is held or out of sight', async ({ page }) => {
  await page.goto('/');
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

test('the offer of a plan can be closed twice, and then stays away', async ({ page }) => {
  const offer = page.getByText('Introducing bundled subscription plans');
  const scrollFar = async () => {
    await expect(page.getByText('Raat Pali').first()).toBeVisible();
    await page.mouse.move(180, 600);
    await expect(async () => {
      await page.mouse.wheel(0, 800);
      await expect(page.getByText('Critics Have Spoken')).toBeInViewport({ timeout: 300 });
    }).toPass();
  };
  for (const start of [1, 2]) {
    await page.goto('/');
    await scrollFar();
    await expect(offer, `start ${start}`).toBeInViewport();
    await page.getByLabel('Close').last().click();
    await expect(offer).not.toBeInViewport();
    await expect
      .poll(() => page.evaluate(() => localStorage.getItem('SHOWHIDE_HOMESCREEN_BANNER')))
      .toBe(JSON.stringify({ count: start }));
  }
  await page.goto('/');
  await scrollFar();
  await page.waitForTimeout(1000);
  await expect(offer).not.toBeInViewport();
});
