import type { Locator, Page } from '@playwright/test';
import { expect, test } from './app';
import { button, feed, openMePage, tab } from './screen';
import { signIn } from './signIn';

async function openForYou(page: Page) {
  await page.goto('/');
  await pressEnter(page, tab(page, 'For You'));
  await expect(feed(page)).toBeVisible();
}

const pressEnter = async (page: Page, control: Locator) => {
  await control.focus();
  await page.keyboard.press('Enter');
};

test('focuses the next title after the user hides or dislikes one', async ({ page }) => {
  await openForYou(page);
  const rows = feed(page).getByTestId('feed-row');
  await expect(rows.getByLabel('Dislike').nth(3)).toBeVisible();
  const [, hiddenTitle, dislikedTitle, nextTitle] = await rows.evaluateAll((elements) =>
    elements
      .sort((a, b) => a.getBoundingClientRect().top - b.getBoundingClientRect().top)
      .map((element) => element.querySelector('button')?.innerText.split('\n')[0] ?? '')
      .filter(Boolean),
  );
  const titleButton = (name: string) => feed(page).getByRole('button', { name });
  const row = (name: string) => rows.filter({ has: page.getByRole('button', { name }) });

  await pressEnter(page, row(hiddenTitle).getByLabel('More options'));
  await pressEnter(page, button(page, 'Hide'));
  await expect(page.getByRole('status')).toHaveText(`${hiddenTitle} is hidden`);
  await expect(titleButton(dislikedTitle)).toBeFocused();
  await pressEnter(page, row(dislikedTitle).getByLabel('Dislike'));
  await expect(page.getByRole('status')).toHaveText(`You disliked ${dislikedTitle}`);
  await expect(titleButton(nextTitle)).toBeFocused();
});

test('restores the focus after visiting a title, but not after switching tabs', async ({ page }) => {
  await openForYou(page);
  const titleButton = feed(page).getByRole('button', { name: 'The Monsoon Ledger' });
  await pressEnter(page, titleButton);
  await pressEnter(page, button(page, 'Back'));
  await expect(titleButton).toBeFocused();

  // After switching tabs, the focus stays in the tab bar.
  await pressEnter(page, tab(page, 'Home'));
  await pressEnter(page, tab(page, 'For You'));
  await page.waitForTimeout(500);
  await expect(tab(page, 'For You')).toBeFocused();
});

test('keeps the focus in an alert until the user presses a button', async ({ page, server }) => {
  await signIn(page, server);
  await page.goto('/');
  await openMePage(page);
  await pressEnter(page, button(page, 'Logout'));
  const alert = page.getByRole('alertdialog');
  await expect(alert).toBeFocused();
  const alertButtons = alert.getByRole('button');
  const count = await alertButtons.count();
  for (const index of [...Array(count).keys(), 0]) {
    await page.keyboard.press('Tab');
    await expect(alertButtons.nth(index)).toBeFocused();
  }
  await alertButtons.filter({ hasNotText: 'OK' }).first().press('Enter');
  await expect(button(page, 'Logout')).toBeFocused();
});
