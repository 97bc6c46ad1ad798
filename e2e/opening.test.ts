import { expect, test } from './app';

test('the app opens', async ({ page }) => {
  await page.goto('/');
  await expect(page.locator('#root')).toContainText(/\w/);
});
