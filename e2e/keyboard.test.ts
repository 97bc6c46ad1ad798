import type { Locator, Page } from '@playwright/test';
import { expect, test } from './app';
import { button, feed, openMePage, tab } from './screen';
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

test('announces a hidden or disliked title, and focuses the next one', async ({ page }) => {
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

test('restores the focus when the user returns from a title', async ({ page }) => {
  await openForYou(page);
  const title = feed(page).getByRole('button', { name: 'The Monsoon Ledger' });
  await press(page, title);
  await press(page, button(page, 'Back'));
  await expect(title).toBeFocused();

  // After a switch of tabs, the tab bar keeps the focus, whatever had it in the tab.
  await press(page, tab(page, 'Home'));
  await press(page, tab(page, 'For You'));
  await page.waitForTimeout(500);
  await expect(tab(page, 'For You')).toBeFocused();
});

test('keeps the focus in an alert until the user answers it', async ({ page, server }) => {
  await signIn(page, server);
  await page.goto('/');
  await openMePage(page);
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
