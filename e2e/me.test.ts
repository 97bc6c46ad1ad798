import type { Page } from '@playwright/test';
import { findPlan } from '../sample-server/catalogue/plans.mjs';
import { expect, clearConsoleErrors, pressBackKey, test } from './app';
import { USER_PLANS_PATH } from './plans';
import { button, loadingIndicator, openMePage, selectedTab, text } from './screen';
import { seedGuestWithPlan, signIn, USER_TOKEN } from './signIn';

test.use({ entry: 'e2e/pages/PageOverTabs.tsx' });

const sectionHeading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

async function startOnMePage(page: Page) {
  await page.goto('/?page=Settings');
  await expect(page.getByText(/^App Version \d+\.\d+\.\d+\(2\)$/)).toBeVisible();
}

async function pressLogout(page: Page) {
  await button(page, 'Logout').click();
  await expect(page.getByText('Are you sure you want to logout?')).toBeVisible();
}

test('lets guests who bought a plan sign in or out', async ({ page, server }) => {
  await seedGuestWithPlan(page);
  await startOnMePage(page);
  await expect(page.getByText('Sign in required to access content')).toBeVisible();
  await page.getByText('Sign in to access all content').click();
  await expect(page.getByText('Sign in or Register')).toBeVisible();
  await button(page, 'Close').click();
  await expect(sectionHeading(page, 'Subscription')).toBeVisible();
  await expect(sectionHeading(page, 'My Profile')).toHaveCount(0);

  await pressLogout(page);
  await button(page, 'OK').click();
  await expect(selectedTab(page, 'Home')).toBeVisible();
  expect(await server.getRequests('sign-on/v3/logout')).toHaveLength(0);
});

test('shows subscribers their account, plan and services', async ({ page, server, device }) => {
  await signIn(page, server, { plan: 'strimzo_plus', daysLeft: 40 });
  await page.goto('/?page=MySubscription');
  await expect(page.getByText('Active', { exact: true })).toBeVisible();
  await pressBackKey(device);
  await openMePage(page);

  await expect(page.getByText('919800000001')).toBeVisible();
  await button(page, 'My Subscription').click();
  await expect(page.getByText('Active', { exact: true })).toBeVisible();
  await pressBackKey(device);

  for (const [name, label] of [
    ['Activate TV', 'Character 1'],
    ['Get Alerts On WhatsApp', 'WhatsApp alerts'],
  ]) {
    await button(page, name).click();
    await expect(page.getByLabel(label)).toBeVisible();
    await pressBackKey(device);
  }

  // The services of the plan are selected, even if the user has never chosen them.
  await button(page, 'My Providers').click();
  const selectedOptions = page.getByTestId('options').getByRole('button', { pressed: true });
  const names = findPlan('strimzo_plus')!.providers.map(({ name }) => name);
  await expect(selectedOptions).toHaveCount(names.length);
  expect((await selectedOptions.allInnerTexts()).sort()).toEqual(names.sort());
});

for (const [title, email, count] of [
  ["shows the user's email address", 'asha@mail.example', 1],
  ['hides an email address that the sign-on server made up', '919800000001@nordavex.example', 0],
] as const)
  test(title, async ({ page, server }) => {
    await signIn(page, server, { email });
    await page.goto('/?page=Settings');
    await expect(text(page, '919800000001')).toBeVisible();
    await expect(text(page, email)).toHaveCount(count);
    await text(page, 'Asha').click();
    await expect(button(page, 'Edit profile')).toBeVisible();
    await expect(text(page, email)).toHaveCount(count);
  });

test('says that the free trial has expired', async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_one', daysLeft: -3, status: 'cancelled' });
  await page.goto('/?page=MySubscription');
  await expect(page.getByText('Ended', { exact: true })).toBeVisible();
  await expect(page.getByText(/^Your free trial has expired/)).toBeVisible();
});

test('opens the help pages in the in-app browser', async ({ page, device }) => {
  await startOnMePage(page);
  for (const [name, path] of [
    ['FAQs', '/site/faq'],
    ['About Us', '/site/about'],
    ['Privacy Policy', '/site/privacy'],
    ['Terms of use', '/site/terms'],
    ['Subscriber Agreement', '/site/agreement'],
    ['Contact Us', '/site/contact'],
  ]) {
    await button(page, name).click();
    await expect.poll(() => device((phone) => phone.inAppBrowser.opened.at(-1)), name).toContain(path);
    await pressBackKey(device);
  }
});

test('lets users send feedback, rate the app and share it', async ({ page, device }) => {
  await startOnMePage(page);
  await button(page, 'Share Feedback').click();
  await button(page, 'Not Now').click();
  await expect(button(page, 'Not Now')).toHaveCount(0);
  await button(page, 'Share Feedback').click();
  await button(page, 'Share Feedback').last().click();
  await expect.poll(() => device((phone) => phone.mails.length)).toBe(1);
  await page.getByText('Discard').click();

  await button(page, 'Rate App').click();
  await page.getByRole('alertdialog', { name: 'Rate Strimzo' }).getByText('Submit').click();
  await device((phone) => phone.storeReview.setAvailable(false));
  await button(page, 'Share App').click();
  expect(await device((phone) => phone.shares.at(-1)?.message)).toMatch(
    /Android: \S+\/store\/android\s+iOS: \S+\/store\/ios$/,
  );
  await page.getByText('Cancel').click();
  await button(page, 'Rate App').click();
  await expect.poll(() => device((phone) => phone.links.opened.at(-1))).toContain('/store/android');
});

test('requests the URLs of the help pages again if they failed to load', async ({
  page,
  server,
  consoleErrors,
  device,
}) => {
  const outage = await server.override({ path: 'content/v2.1/mobile/footer', status: 500 });
  await startOnMePage(page);
  await button(page, 'FAQs').click();
  await expect(page.getByText('Failed to open content, please try again later.')).toBeVisible();
  await button(page, 'Share App').click();
  await expect(page.getByText('Oops! Something went wrong. Please try again later.')).toBeVisible();
  expect(await device((phone) => [phone.inAppBrowser.opened, phone.shares])).toEqual([[], []]);
  await outage.undo();
  clearConsoleErrors(consoleErrors);
  await button(page, 'FAQs').click();
  await expect.poll(() => device((phone) => phone.inAppBrowser.opened.at(-1))).toContain('/site/faq');
});

for (const [method, loginType] of [
  ['a phone number', 'kxsso'],
  ['Google', 'GOOGLE'],
  ['Facebook', 'FACEBOOK'],
  ['Apple', 'APPLE'],
])
  test(`removes the user's data on sign-out if they signed in with ${method}`, async ({
    page,
    server,
    device,
  }) => {
    await signIn(page, server, { loginType });
    await startOnMePage(page);
    await pressLogout(page);
    await button(page, 'Cancel').click();
    await expect(loadingIndicator(page)).toHaveCount(0);
    expect(await server.getRequests('sign-on/v3/logout')).toHaveLength(0);

    await pressLogout(page);
    await button(page, 'OK').click();
    await expect(selectedTab(page, 'Premium')).toBeVisible();
    expect((await server.waitForRequestTo('sign-on/v3/logout')).headers.authorization).toBe('token-7');
    expect(await device((phone) => phone.analytics.firebase.map(({ name }) => name))).toContain('sso_logout');
    expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toMatch(/token-7|kx-7|Asha/);
    await startOnMePage(page);
    await expect(sectionHeading(page, 'My Profile')).toBeVisible();
  });

for (const [problem, response, message] of [
  ['refuses the sign-out', { body: { success: false, message: { text: 'Not today' } } }, 'Not today'],
  ['cannot be reached', { drop: true }, 'Errored while logout'],
] as const)
  test(`signs the user out on the phone even if the sign-on server ${problem}`, async ({
    page,
    server,
    consoleErrors,
  }) => {
    await signIn(page, server);
    await startOnMePage(page);
    await server.override({ path: 'sign-on/v3/logout', ...response });
    await pressLogout(page);
    await button(page, 'OK').click();
    await expect(page.getByText(message)).toBeVisible();
    await expect(loadingIndicator(page)).toHaveCount(0);
    await expect(sectionHeading(page, 'My Profile')).toBeVisible();
    clearConsoleErrors(consoleErrors);
  });

test('signs the user out when they tap "OK" after their session expires', async ({
  page,
  server,
  consoleErrors,
}) => {
  await signIn(page, server);
  const expiredSessionOverride = await server.override({
    path: USER_PLANS_PATH,
    auth: USER_TOKEN,
    status: 500,
  });
  await startOnMePage(page);
  await expect(page.getByText('Your session has expired, Please login.')).toBeVisible();
  await expiredSessionOverride.undo();
  const heldResponse = await server.override({ path: 'sign-on/v3/logout', hold: true });
  await button(page, 'OK').click();
  await expect(sectionHeading(page, 'My Profile')).toBeVisible();
  await expect(loadingIndicator(page)).toHaveCount(1);
  await heldResponse.release();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test('signs out users whose details are missing from storage', async ({ page, server }) => {
  await signIn(page, server);
  await page.addInitScript(() => {
    if (window !== window.top) return;
    const root = JSON.parse(localStorage.getItem('root')!);
    const userInfo = { userProfileID: 'kx-7', userInfoStore: '' };
    localStorage.setItem(
      'root',
      JSON.stringify({ ...root, userProfileReducer: JSON.stringify({ userInfo }) }),
    );
  });
  await page.goto('/?page=Settings');
  await expect(page.getByText('Session expired, please login again.')).toBeVisible();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
});

test('toggles notifications one by one or all at once, and resets them when the app restarts', async ({
  page,
}) => {
  const activeSwitches = page.getByRole('switch', { checked: true });
  const masterSwitch = page.getByRole('switch', { name: 'All Notifications' });
  const weeklyNewsSwitch = page.getByRole('switch', { name: 'News, weekly' });
  await page.goto('/?page=Notifications');
  await masterSwitch.click();
  await expect(activeSwitches).toHaveCount(7);
  await weeklyNewsSwitch.click();
  await expect(activeSwitches).toHaveCount(5);
  await weeklyNewsSwitch.click();
  // "All Notifications" doesn't turn on again by itself.
  await expect(activeSwitches).toHaveCount(6);
  await expect(masterSwitch).not.toBeChecked();
  await masterSwitch.click();
  await expect(activeSwitches).toHaveCount(7);
  await masterSwitch.click();
  await expect(activeSwitches).toHaveCount(0);

  await weeklyNewsSwitch.click();
  await expect(activeSwitches).toHaveAccessibleName('News, weekly');
  await page.reload();
  await expect(masterSwitch).toBeVisible();
  await expect(activeSwitches).toHaveCount(0);
});

test('opens the TV code page when the user taps "Sign In" under "Connect Your TV"', async ({ page }) => {
  await page.goto('/?page=ConnectTV');
  await button(page, 'Sign In').click();
  await expect(page.getByLabel('Character 1')).toBeVisible();
});

test.describe('when opened from a tab', () => {
  test.use({ entry: '' });

  async function openMeFromTabs(page: Page) {
    await page.goto('/');
    await openMePage(page);
  }

  test('lets guests open the sign-in page and all settings', async ({ page, device }) => {
    await openMeFromTabs(page);
    await expect(sectionHeading(page, 'My Profile')).toBeVisible();
    await expect(sectionHeading(page, 'Subscription')).toHaveCount(0);
    await expect(button(page, 'Logout')).toHaveCount(0);

    for (const [name, label] of [
      ['Sign In', 'Sign in or Register'],
      ['Activate TV', 'Activate TV'],
      ['Get Alerts On WhatsApp', 'Proceed'],
      ['Video Playback', 'Next Video'],
      ['Subscription', 'Max Pack'],
      ['My Languages', 'Mind Your Language'],
      ['My Providers', 'Mere Pass ____ Hai'],
      ['My Genres', 'Watch By Genres'],
      ['My Actors', 'Select the actors you love!'],
      ['My Filmmakers', 'Select your favourite filmmakers!'],
    ]) {
      await button(page, name).click();
      await expect(page.getByText(label, { exact: true }).filter({ visible: true }).last()).toBeVisible();
      await pressBackKey(device);
      await expect(sectionHeading(page, 'My Profile')).toBeVisible();
    }

    // Closing the sign-in form halfway through also returns to this page.
    await button(page, 'Sign In').click();
    await page.getByPlaceholder('Enter Email or Mobile Number').fill('9800000002');
    await button(page, 'Continue').click();
    await expect(button(page, 'Verify OTP')).toBeVisible();
    await button(page, 'Close').click();
    await expect(sectionHeading(page, 'My Profile')).toBeVisible();
  });

  test('shows the email address of users without a phone number, but offers them no WhatsApp alerts', async ({
    page,
  }) => {
    await openMeFromTabs(page);
    await button(page, 'Sign In').click();
    await button(page, 'Sign in with Google').click();
    await button(page, /Meera Kulkarni/).click();
    await expect(selectedTab(page, 'Home')).toBeVisible();
    await openMePage(page);
    await expect(button(page, 'Activate TV')).toBeVisible();
    await expect(button(page, 'Get Alerts On WhatsApp')).toHaveCount(0);
    await expect(page.getByText('MK', { exact: true })).toBeVisible();
    await button(page, /Meera Kulkarni meera.kulkarni@example.com$/).click();
    await button(page, 'Edit profile').click();
    await expect(page.getByPlaceholder('Name')).toHaveValue('Meera Kulkarni');
    await expect(page.getByPlaceholder('Email Id/Mobile')).toHaveValue('meera.kulkarni@example.com');
  });

  test('opens the help pages even if reloading their URLs fails', async ({
    page,
    server,
    device,
    consoleErrors,
  }) => {
    await page.goto('/');
    await expect(selectedTab(page, 'Premium')).toBeVisible();
    await server.waitForRequestTo('content/v2.1/mobile/footer');
    await server.override({ path: 'content/v2.1/mobile/footer', status: 500 });
    const getOpenedUrl = () => device((phone) => phone.inAppBrowser.opened.at(-1));

    await openMePage(page);
    await button(page, 'FAQs').click();
    await expect.poll(getOpenedUrl).toContain('/site/faq');
    await pressBackKey(device);
    await button(page, 'Sign In').click();
    await page.getByRole('link', { name: 'Privacy Policy' }).click();
    await expect.poll(getOpenedUrl).toContain('/site/privacy');
    await pressBackKey(device);
    await page.getByRole('link', { name: 'Terms & Conditions' }).click();
    await expect.poll(getOpenedUrl).toContain('/site/terms');
    clearConsoleErrors(consoleErrors);
  });

  test('closes "Me" even if the page moves while the user is pressing "Back"', async ({ page }) => {
    await openMeFromTabs(page);
    await button(page, 'Back').hover();
    await page.mouse.down();
    await page.locator('#root').evaluate((app) => (app.style.transform = 'translateX(100px)'));
    await page.mouse.up();
    await expect(selectedTab(page, 'Premium')).toBeVisible();
  });

  test('keeps the video settings after a restart', async ({ page }) => {
    const videoSwitch = (name: string) => page.getByRole('switch', { name, exact: true });
    async function openVideoSettings() {
      await openMeFromTabs(page);
      await button(page, 'Video Playback').click();
    }
    await openVideoSettings();
    await expect(videoSwitch('Trailers: Wifi Only')).toBeChecked();
    await videoSwitch('Trailers: Wifi + 4G/3G').click();
    await videoSwitch('Next Video: Wifi Only').click();
    await expect(videoSwitch('Trailers: Wifi Only')).not.toBeChecked();
    await expect.poll(() => page.evaluate(() => localStorage.getItem('videoNotifications'))).toBeTruthy();

    await openVideoSettings();
    await expect(videoSwitch('Trailers: Wifi + 4G/3G')).toBeChecked();
    await expect(page.getByRole('switch', { checked: true })).toHaveCount(1);
  });
});
