import type { Locator } from '@playwright/test';
import { expect, test } from './app';
import { tab } from './screen';

test("keeps buttons clear of Android's navigation bar", async ({ page }) => {
  const navigationBarHeight = 48;
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Emulation.setSafeAreaInsetsOverride', {
    insets: { bottom: navigationBarHeight, bottomMax: navigationBarHeight },
  });
  await page.goto('/');
  await tab(page, 'For You').click();

  const getEdges = async (target: Locator) => {
    const { y, height } = (await target.boundingBox())!;
    return { top: y, bottom: y + height };
  };
  const usableHeight = page.viewportSize()!.height - navigationBarHeight;
  const feed = page.getByTestId('feed');
  await expect(feed).toBeVisible();
  const tabBarEdges = await getEdges(page.getByRole('tablist'));
  expect((await getEdges(feed)).bottom).toBeCloseTo(tabBarEdges.top, 0);
  expect((await getEdges(tab(page, 'For You'))).bottom).toBeLessThanOrEqual(usableHeight);

  await page.getByRole('button', { name: 'Filter' }).filter({ visible: true }).click();
  await expect(page.getByText('Content Ratings')).toBeVisible();
  const applyButton = page.getByRole('button', { name: 'Filter', exact: true }).filter({ visible: true });
  expect((await getEdges(applyButton)).bottom).toBeLessThanOrEqual(usableHeight);
});

test("places the headers of Home and Search at the same height below an iPhone's notch", async ({ page }) => {
  const notchHeight = 47;
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Emulation.setSafeAreaInsetsOverride', {
    insets: { top: notchHeight, topMax: notchHeight },
  });
  await page.goto('/?platform=ios');

  const headerTops: number[] = [];
  for (const name of ['Home', 'Search']) {
    await tab(page, name).click();
    const profileButton = page
      .getByRole('button', { name: 'Profile and settings' })
      .filter({ visible: true });
    headerTops.push((await profileButton.boundingBox())!.y);
  }
  expect(headerTops[0]).toBeGreaterThanOrEqual(notchHeight);
  expect(headerTops[1]).toBeCloseTo(headerTops[0], 0);
});
