import { expect, test } from '@playwright/test';
import { startSampleServer } from '../sample-server/server.mjs';
import { buildWebApp } from '../scripts/webApp.mjs';

test('a reaction draws the cards of its title anew, and no others', async ({ page }) => {
  const webRoot = await buildWebApp({ entry: 'e2e/pages/TitleCards.tsx' });
  const server = await startSampleServer({ webRoot, quiet: true });
  await page.goto(server.url);
  const cards = page.getByTestId('card');
  await expect(cards).toHaveCount(40);

  await page.getByLabel('Like Film 7 in the feed').click();
  await expect(page.getByText('Film 7 in the feed: liked, shown, drawn 2')).toBeVisible();
  await expect(cards.filter({ hasText: 'drawn 1' })).toHaveCount(39);

  await page.getByLabel('Hide Film 7 on Home').click();
  await expect(page.getByText('Film 7 in the feed: liked, hidden, drawn 3')).toBeVisible();
  await expect(page.getByText('Film 7 on Home: not liked, hidden, drawn 2')).toBeVisible();
  await expect(cards.filter({ hasText: 'drawn 1' })).toHaveCount(38);
  await server.close();
});
