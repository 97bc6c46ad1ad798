import type { Page } from '@playwright/test';
import {
  expect,
  openHome,
  pressBackKey,
  removeErrorsWithCode,
  test,
  type RunOnDevice,
  type SampleServer,
} from './app';
import { button, feed, heading, openMePage, selectedTab, scrollTo, tab, text } from './screen';
import { signIn } from './signIn';

// Each test follows one user through the whole app. Other tests cover the details of each page.
test.use({ actionTimeout: 40_000 });

const PHONE_NUMBER = '9876543210';
const PASSWORD = 'Monsoon7!';

const firstText = (page: Page, content: string) => text(page, content).first();
const field = (page: Page, name: string) =>
  page.getByPlaceholder(name, { exact: true }).filter({ visible: true });

async function searchAndOpen(page: Page, name: string) {
  await tab(page, 'Search').click();
  await page.getByRole('searchbox').filter({ visible: true }).fill(name);
  await page.getByTestId('results').getByRole('button', { name }).first().click();
  await expect(heading(page, name)).toBeVisible();
}

test(
  'lets a guest explore the app without contacting the sign-on server',
  { tag: '@main' },
  async ({ page, server, device }) => {
    await page.goto('/');
    await expect(firstText(page, 'Fresh This Month')).toBeVisible();
    await button(page, 'See All Fresh This Month').click();
    await expect(heading(page, 'Fresh This Month')).toBeVisible();
    await pressBackKey(device);

    await tab(page, 'Home').click();
    await expect(firstText(page, 'Trending Today')).toBeVisible();
    await scrollTo(page, firstText(page, 'OTT Newsroom'));
    await page
      .getByText(/ gets another season/)
      .first()
      .click();
    await expect(firstText(page, 'What we know so far')).toBeVisible();
    await pressBackKey(device);

    await tab(page, 'For You').click();
    await feed(page).getByText('Nine Lanterns', { exact: true }).click();
    await expect(firstText(page, 'Where to Watch')).toBeVisible();
    await scrollTo(page, firstText(page, 'Cast'));
    await pressBackKey(device);
    await expect(feed(page)).toBeVisible();

    await searchAndOpen(page, 'The Monsoon Ledger');
    await pressBackKey(device);
    await openMePage(page);
    await firstText(page, 'Subscription').click();
    await expect(firstText(page, 'Max Pack')).toBeVisible();
    await pressBackKey(device);
    await expect(firstText(page, 'My Filmmakers')).toBeVisible();
    expect(await server.getRequests('sign-on/*')).toHaveLength(0);
  },
);

async function register(page: Page, server: SampleServer) {
  await firstText(page, 'Sign In').click();
  await field(page, 'Enter Email or Mobile Number').fill(PHONE_NUMBER);
  await button(page, 'Continue').click();
  await expect(field(page, 'Enter OTP')).toBeVisible();
  await field(page, 'Enter OTP').fill((await server.waitForCodeMessage()).code);
  await button(page, 'Verify OTP').click();
  await field(page, 'New Password').fill(PASSWORD);
  await button(page, 'Create Password').click();
  await field(page, 'Enter password or OTP').fill(PASSWORD);
  await button(page, 'Sign In').click();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
}

test(
  'lets a new user register, choose preferences, save titles and buy a plan',
  { tag: '@main' },
  async ({ page, server, device, consoleErrors }) => {
    await page.goto('/');
    await openMePage(page);
    await register(page, server);

    await openMePage(page);
    for (const [entry, choice] of [
      ['My Languages', 'Tamil'],
      ['My Genres', 'Crime'],
    ]) {
      await firstText(page, entry).click();
      await page.getByRole('button', { name: choice }).filter({ visible: true }).click();
      await button(page, 'Done').click();
      await expect(heading(page, 'Me')).toBeVisible();
    }
    await pressBackKey(device);

    await tab(page, 'For You').click();
    // This is a crime series in one of the user's languages, so it matches their preferences.
    await expect(feed(page).getByText('The Monsoon Ledger', { exact: true })).toBeVisible();
    await feed(page).getByRole('button', { name: 'Like', exact: true }).first().click();
    await server.waitForRequestTo('content/v3/mobile/like/add-like');

    await searchAndOpen(page, 'Teesri Ghanti');
    await button(page, /^Watchlist/).click();
    await button(page, /Subscribe to Watch/).click();
    await button(page, /^Plus Pack/).click();
    await button(page, /^Subscribe.*799/).click();
    await button(page, /^Pay with UPI/).click();
    await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
    await expect(button(page, /^Play(?! video)/)).toBeVisible();
    await pressBackKey(device);

    await openMePage(page);
    await firstText(page, `91${PHONE_NUMBER}`).click();
    await expect(firstText(page, 'Teesri Ghanti')).toBeVisible();
    await tab(page, 'Liked').click();
    await expect(firstText(page, 'The Monsoon Ledger')).toBeVisible();
    removeErrorsWithCode(consoleErrors, '404');
  },
);

const video = (page: Page) => page.locator('video');
const getPosition = (page: Page) => video(page).evaluate((element: HTMLVideoElement) => element.currentTime);

/** Starts the film, and rotates the phone once the app locks the orientation to landscape. */
async function watch(page: Page, buttonName: RegExp) {
  await button(page, buttonName).first().click();
  await expect.poll(() => page.evaluate(() => window.device.orientation.locked())).toBe('landscape');
  await page.setViewportSize({ width: 812, height: 375 });
  await expect.poll(() => getPosition(page)).toBeGreaterThan(0);
}

async function stopWatching(page: Page, device: RunOnDevice) {
  await pressBackKey(device);
  await page.setViewportSize({ width: 375, height: 812 });
}

test(
  'lets a subscriber resume a film after a restart, like it and check their plan',
  { tag: '@main' },
  async ({ page, server, device, consoleErrors }) => {
    await signIn(page, server, { plan: 'strimzo_plus', daysLeft: 40 });
    await openHome(page);
    await expect(firstText(page, 'Plus Pack')).toBeVisible();
    await searchAndOpen(page, 'Teesri Ghanti');
    await watch(page, /^Play(?! video)/);
    await video(page).evaluate((element: HTMLVideoElement) => {
      element.currentTime = 30;
    });
    await expect.poll(() => getPosition(page)).toBeGreaterThan(31);
    await stopWatching(page, device);
    await expect(button(page, /^Resume/)).toBeVisible();

    await openHome(page);
    await searchAndOpen(page, 'Teesri Ghanti');
    await watch(page, /^Resume/);
    // The film resumes 5 seconds before the position where it stopped.
    await expect.poll(() => getPosition(page)).toBeGreaterThan(24);
    await stopWatching(page, device);
    await button(page, /^Like/).first().click();
    await server.waitForRequestTo('content/v3/mobile/like/add-like');
    await pressBackKey(device);

    await openMePage(page);
    await firstText(page, 'My Subscription').click();
    await expect(firstText(page, 'Active')).toBeVisible();
    await button(page, 'Manage Subscription').click();
    await expect(button(page, 'Cancel Membership')).toBeVisible();
    removeErrorsWithCode(consoleErrors, '404');
  },
);
