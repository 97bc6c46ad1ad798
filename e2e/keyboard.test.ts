import type { Locator, Page } from '@playwright/test';
import { expect, test } from './app';
import { button, feed, openMe, tab } from './screen';
import { signIn } from './signIn';

async function openForYou(page: Page) {
  await page.goto('/');
  await press(page, tab(page, 'For You'));
  await expect(feed(page)).toBeVisible();
}

const press = async (page: Page, control: Locator) => {
  await control.focus();
  await page.keyboard.press('Enter');
};

test('a title that somebody hides or dislikes is told, and the next one has the focus', async ({ page }) => {
  await openForYou(page);
  const rows = feed(page).getByTestId('feed-row');
  await expect(rows.getByLabel('Dislike').nth(3)).toBeVisible();
  const [, hidden, disliked, next] = await rows.evaluateAll((cells) =>
    cells
      .sort((one, other) => one.getBoundingClientRect().top - other.getBoundingClientRect().top)
      .map((cell) => cell.querySelector('button')?.innerText.split('\n')[0] ?? '')
      .filter(Boolean),
  );
  const title = (name: string) => feed(page).getByRole('button', { name });
  const card = (name: string) => rows.filter({ has: page.getByRole('button', { name }) });

  await press(page, card(hidden).getByLabel('More options'));
  await press(page, button(page, 'Hide'));
  await expect(page.getByRole('status')).toHaveText(`${hidden} is hidden`);
  await expect(title(disliked)).toBeFocused();
  await press(page, card(disliked).getByLabel('Dislike'));
  await expect(page.getByRole('status')).toHaveText(`You disliked ${disliked}`);
  await expect(title(next)).toBeFocused();
});

test('whoever comes back from a title finds the focus where it was', async ({ page }) => {
  await openForYou(page);
  const title = feed(page).getByRole('button', { name: 'The Monsoon Ledger' });
  await press(page, title);
  await press(page, button(page, 'Back'));
  await expect(title).toBeFocused();

  // The bar of the tabs keeps it, whatever the tab had.
  await press(page, tab(page, 'Home'));
  await press(page, tab(page, 'For You'));
  await page.waitForTimeout(500);
  await expect(tab(page, 'For You')).toBeFocused();
});

test('a question of the phone has the focus until it is answered', async ({ page, server }) => {
  await signIn(page, server);
  await page.goto('/');
  await openMe(page);
  await press(page, button(page, 'Logout'));
  const question = page.getByRole('alertdialog');
  await expect(question).toBeFocused();
  const answers = question.getByRole('button');
  const count = await answers.count();
  for (const place of [...Array(count).keys(), 0]) {
    await page.keyboard.press('Tab');
    await expect(answers.nth(place)).toBeFocused();
  }
  await answers.filter({ hasNotText: 'OK' }).first().press('Enter');
  await expect(button(page, 'Logout')).toBeFocused();
});
