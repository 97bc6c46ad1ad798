import { expect, test } from './app';

test.use({ entry: 'e2e/pages/TitleCards.tsx' });

test('re-renders only the cards of the title that the user likes or hides', async ({ page }) => {
  await page.goto('/');
  const cards = page.getByTestId('card');
  await expect(cards).toHaveCount(40);

  await page.getByLabel('Like Film 7 in the feed').click();
  await expect(page.getByText('Film 7 in the feed: liked, shown, rendered 2')).toBeVisible();
  await expect(cards.filter({ hasText: 'rendered 1' })).toHaveCount(39);

  await page.getByLabel('Hide Film 7 on Home').click();
  await expect(page.getByText('Film 7 in the feed: liked, hidden, rendered 3')).toBeVisible();
  await expect(page.getByText('Film 7 on Home: not liked, hidden, rendered 2')).toBeVisible();
  await expect(cards.filter({ hasText: 'rendered 1' })).toHaveCount(38);
});
