import type { Page } from '@playwright/test';
import { titles } from '../sample-server/catalogue/titles.mjs';
import { findGenre } from '../sample-server/catalogue/languagesAndGenres.mjs';
import { expect, startWithLink, test } from './app';
import { button, card, feed, heading, selectedTab, tab, text } from './screen';
import { setUserPlan, signIn, USER_ID } from './signIn';

// The main flows, using only the keyboard. The tests find controls by role and name, as screen readers present them.

const FEED_PATH = 'content/v2.1/mobile/re/filter/foryou';

type Role = Parameters<Page['getByRole']>[0];

/** No page in these tests has more tab stops. */
const MAX_KEY_PRESSES = 150;

/** Presses Tab or Shift+Tab until this control has the focus, and checks that it is in view. */
async function tabTo(page: Page, role: Role, name: string | RegExp, key = 'Tab') {
  const focused = page.locator(':focus');
  const target = page.getByRole(role, { name, exact: true }).and(focused);
  const tabStops = new Set<string>();
  for (let pressCount = 0; !(await target.count()); pressCount += 1) {
    if (pressCount === MAX_KEY_PRESSES)
      throw new Error(`No ${role} "${name}" among\n${[...tabStops].join('\n')}`);
    await page.keyboard.press(key);
    // A page that is still loading may take the focus away.
    const stop = await focused.ariaSnapshot({ timeout: 200 }).catch(() => '(the page)');
    tabStops.add(stop.split('\n')[0]);
  }
  await expect(target).toBeInViewport();
}

const tabBackTo = (page: Page, role: Role, name: string | RegExp) => tabTo(page, role, name, 'Shift+Tab');

async function press(page: Page, name: string | RegExp, key = 'Enter') {
  await tabTo(page, 'button', name);
  await page.keyboard.press(key);
}

async function fill(page: Page, role: 'textbox' | 'searchbox', name: string, value: string) {
  await tabTo(page, role, name);
  await page.keyboard.type(value);
}

async function openTabByKeyboard(page: Page, name: string) {
  await tabBackTo(page, 'tab', name);
  await page.keyboard.press('Enter');
  await expect(selectedTab(page, name)).toBeVisible();
}

test('lets a guest save a title and filter For You by keyboard', async ({ page, server }) => {
  await page.goto('/');
  await expect(selectedTab(page)).toBeVisible();
  await openTabByKeyboard(page, 'Search');
  await fill(page, 'searchbox', 'Search', 'teesri');
  await press(page, /^Teesri Ghanti/);
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
  await press(page, 'Watchlist', 'Space');
  await expect(button(page, 'Watchlist, added')).toBeFocused();
  await press(page, 'Back');

  await press(page, 'Profile and settings');
  await press(page, 'My Languages');
  await press(page, /Tamil/, 'Space');
  await press(page, 'Done');
  await expect(heading(page, 'Me')).toBeVisible();
  await press(page, 'Back');

  await openTabByKeyboard(page, 'For You');
  await press(page, 'Filter');
  await tabTo(page, 'tab', 'Genres');
  await page.keyboard.press('Enter');
  await press(page, 'Comedy', 'Space');
  await press(page, 'Filter');
  await expect(feed(page)).toBeVisible();
  await expect
    .poll(async () => (await server.waitForRequestTo(FEED_PATH)).body)
    .toMatchObject({ genresRefine: findGenre('Comedy')!._id, lang: expect.stringContaining('Tamil') });
});

test('lets a subscriber play a film and cancel the plan by keyboard', async ({ page, server }) => {
  await server.control('PUT', 'accounts/asha@example.in', {
    clientId: USER_ID,
    name: 'Asha',
    password: 'Monsoon7!',
  });
  await setUserPlan(server, { plan: 'strimzo_plus' });
  await startWithLink(page, 'profile');
  await fill(page, 'textbox', 'Enter Email or Mobile Number', 'asha@example.in');
  await press(page, 'Continue');
  await fill(page, 'textbox', 'Enter password or OTP', 'Monsoon7!');
  await press(page, 'Sign In');
  await expect(selectedTab(page, 'Premium')).toBeVisible();

  await openTabByKeyboard(page, 'Search');
  await fill(page, 'searchbox', 'Search', 'teesri');
  await press(page, /^Teesri Ghanti/);
  await press(page, /^Play(?! video)/);
  await press(page, 'Pause', 'Space');
  await expect
    .poll(() => page.locator('video').evaluate((video: HTMLVideoElement) => video.paused))
    .toBe(true);
  await tabTo(page, 'slider', 'Position');
  await page.keyboard.press('ArrowRight');
  await tabBackTo(page, 'button', 'Back');
  await page.keyboard.press('Enter');
  await press(page, 'Back');

  await press(page, 'Profile and settings');
  await press(page, 'My Subscription');
  await press(page, 'Manage Subscription');
  await press(page, 'Cancel Membership');
  await press(page, 'Cancel Membership');
  await press(page, 'Yes');
  await expect(text(page, /^Your membership has been cancelled/)).toBeVisible();
});

test('lets a user buy a plan by keyboard', async ({ page, server }) => {
  await signIn(page, server);
  await startWithLink(page, 'strimzo://plans/');
  await press(page, /Plus Pack/);
  await press(page, /^Subscribe.*799/);
  await press(page, /^Pay with UPI/);
  await expect(text(page, /You have successfully subscribed to/).first()).toBeVisible();
});

declare global {
  interface Window {
    announcements: string[];
  }
}

/** Records what screen readers announce from now on. Resolves to a function that returns the announcements. */
async function recordAnnouncements(page: Page) {
  await page.evaluate(() => {
    window.announcements = [];
    const recordStatus = ({ target, addedNodes }: MutationRecord) => {
      if ((target as Element).role !== 'status') return;
      for (const { textContent } of addedNodes) window.announcements.push(textContent ?? '');
    };
    const observer = new MutationObserver((mutations) => mutations.forEach(recordStatus));
    observer.observe(document.body, { childList: true, subtree: true });
  });
  return () => page.evaluate(() => window.announcements);
}

test('announces search results once, and only on the search page', async ({ page, server }) => {
  await page.goto('/');
  await openTabByKeyboard(page, 'Search');
  const getAnnouncements = await recordAnnouncements(page);
  await fill(page, 'searchbox', 'Search', 'ra');
  const expected = ['First 10 results for "ra"'];
  await expect.poll(getAnnouncements).toEqual(expected);
  const results = page.getByTestId('results').getByRole('button');
  await press(page, 'More results');
  await expect(results.nth(11)).toBeAttached();
  expect(await getAnnouncements()).toEqual(expected);

  // Tab selects the field's text, so typing replaces it.
  await tabBackTo(page, 'searchbox', 'Search');
  await page.keyboard.type('xqz');
  expected.push('Sorry ! We could not find any content for "xqz"');
  await expect.poll(getAnnouncements).toEqual(expected);

  // Other pages don't announce the results.
  const heldSearchResponse = await server.override({ path: 'content/v4/mobile/search/all', hold: true });
  await page.keyboard.press('Backspace');
  await openTabByKeyboard(page, 'For You');
  await heldSearchResponse.release();
  await expect(text(page, '"xq"')).toHaveCount(0);
  await expect(page.getByText('"xq"')).toBeAttached();
  expect(await getAnnouncements()).toEqual(expected);
});

test.describe('for screen readers', () => {
  test.use({ entry: 'e2e/pages/PageOverTabs.tsx' });

  test('announces the next title in the deck after each rating', async ({ page }) => {
    await page.goto('/?page=OnBoardingScreen');
    const topCardHeading = page.getByTestId('deck').getByRole('heading');
    await expect(topCardHeading).toBeVisible();
    const getAnnouncements = await recordAnnouncements(page);
    const expected: string[] = [];
    for (const rating of ['Like', 'Dislike', 'Skip']) {
      const titleBefore = await topCardHeading.innerText();
      await press(page, rating);
      await expect(topCardHeading).not.toHaveText(titleBefore);
      expected.push(await topCardHeading.innerText());
      expect(await getAnnouncements()).toEqual(expected);
      await expect(button(page, rating)).toBeFocused();
    }
  });

  test('announces each title that the user removes from a list, and keeps the focus in the list', async ({
    page,
    server,
  }) => {
    const [first, second, third] = ['Karuppu Vellai', 'The Monsoon Ledger', 'Nine Lanterns'];
    const userTitles = [first, second, third].map((titleName) =>
      titles.find(({ name }) => name === titleName)!,
    );
    const ids = userTitles.map(({ id, _id }) => id ?? _id);
    await server.control('PUT', `people/${USER_ID}`, { watchlist: ids, likes: ids });
    await signIn(page, server);
    await page.goto('/?page=UserProfile');
    await expect(card(page, first)).toBeVisible();
    const getAnnouncements = await recordAnnouncements(page);
    await press(page, 'Remove from watchlist');
    await expect(card(page, second)).toBeFocused();
    await press(page, 'Remove from watchlist');
    await expect(card(page, third)).toBeFocused();
    const expected = [`${first} removed from your watchlist`, `${second} removed from your watchlist`];
    expect(await getAnnouncements()).toEqual(expected);

    await tabBackTo(page, 'tab', 'Liked');
    await page.keyboard.press('Enter');
    await expect(tab(page, 'Liked')).toHaveAttribute('aria-selected', 'true');
    await press(page, 'Unlike');
    await expect(card(page, second)).toBeFocused();
    expected.push(`${first} removed from your likes`);
    expect(await getAnnouncements()).toEqual(expected);

    // The "Liked" tab keeps a title that leaves the watchlist, and the focus stays on its button.
    await press(page, 'Remove from watchlist');
    await expect(button(page, 'Add to watchlist').last()).toBeFocused();
    expect(await getAnnouncements()).toEqual(expected);

    await press(page, 'Watch Options');
    await press(page, /^Watch Now, Northlight/);
  });
});
