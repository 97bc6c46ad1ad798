import { expect, test } from './app';

test('opens the app', async ({ page }) => {
  await page.goto('/');
  await expect(page.locator('#root')).toContainText(/\w/);
});
