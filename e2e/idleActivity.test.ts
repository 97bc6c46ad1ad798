import type { Page } from '@playwright/test';
import { measureIdleActivity } from '../scripts/idleActivity.mjs';
import { expect, startWithLink, test } from './app';
import { FILM_LINK } from './plans';
import { button, feed, tab } from './screen';
import { signIn } from './signIn';

/** Waits until the page is idle for three seconds: few scripts run, and no endless animation is out of sight. */
const expectIdle = (page: Page, { maxScriptRuns }: { maxScriptRuns: number }) =>
  expect(async () => {
    const { scriptRuns, offscreenAnimations } = await measureIdleActivity(page, 3);
    expect(scriptRuns).toBeLessThan(maxScriptRuns);
    expect(offscreenAnimations).toBe(0);
  }).toPass({ timeout: 60_000 });

test('stays nearly idle while the user does nothing', async ({ page }) => {
  await page.goto('/');
  await tab(page, 'For You').click();
  await expect(feed(page)).toBeVisible();
  await expectIdle(page, { maxScriptRuns: 40 });
  await startWithLink(page, FILM_LINK);
  await expect(button(page, 'Share')).toBeVisible();
  await expectIdle(page, { maxScriptRuns: 40 });
});

test('stays nearly idle while a film plays with its controls hidden', async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await startWithLink(page, FILM_LINK);
  await button(page, /^Play/).first().click();
  await page.setViewportSize({ width: 812, height: 375 });
  // The controls hide after five seconds.
  await expect
    .poll(() => page.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime))
    .toBeGreaterThan(7);
  await expectIdle(page, { maxScriptRuns: 240 });
});
