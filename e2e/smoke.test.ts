import { expect, test } from './app';

test('shows text after launch', async ({ page }) => {
  await page.goto('/');
  await expect(page.locator('#root')).toContainText(/\w/);
});
