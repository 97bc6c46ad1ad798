import type { Page } from '@playwright/test';
import { planWithCode } from '../sample-server/catalogue/plans.mjs';
import { expect, test } from './app';
import { loadingIndicator, button as row, openMePage, selectedTab, text } from './screen';
import { presetGuestWithPlan, signIn, TOKEN } from './signIn';

test.use({ entry: 'e2e/pages/OnePage.tsx' });

const section = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

async function startWithMe(page: Page) {
  await page.goto('/?page=Settings');
  await expect(page.getByText(/^App Version \d+\.\d+\.\d+\(2\)$/)).toBeVisible();
}

async function pressLogout(page: Page) {
  await row(page, 'Logout').click();
  await expect(page.getByText('Are you sure you want to logout?')).toBeVisible();
}

test('asks guests who have bought a plan to sign in', async ({ page, server }) => {
  await presetGuestWithPlan(page);
  await startWithMe(page);
  await expect(page.getByText('Sign in required to access content')).toBeVisible();
  await page.getByText('Sign in to access all content').click();
  await expect(page.getByText('Sign in or Register')).toBeVisible();
  await row(page, 'Close').click();
  await expect(section(page, 'Subscription')).toBeVisible();
  await expect(section(page, 'My Profile')).toHaveCount(0);

  await pressLogout(page);
  await row(page, 'OK').click();
  await expect(selectedTab(page, 'Home')).toBeVisible();
  expect(await server.requests('sign-on/v3/logout')).toHaveLength(0);
});

test('shows subscribers their account, plan and services', async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_plus', daysLeft: 40 });
  await page.goto('/?page=MySubscription');
  await expect(page.getByText('Active', { exact: true })).toBeVisible();
  await page.evaluate(() => window.device.backKey.press());
  await openMePage(page);

  await expect(page.getByText('919800000001')).toBeVisible();
  await row(page, 'My Subscription').click();
  await expect(page.getByText('Active', { exact: true })).toBeVisible();
  await page.evaluate(() => window.device.backKey.press());

  for (const [name, there] of [
    ['Activate TV', 'Character 1'],
    ['Get Alerts On WhatsApp', 'WhatsApp alerts'],
  ]) {
    await row(page, name).click();
    await expect(page.getByLabel(there)).toBeVisible();
    await page.evaluate(() => window.device.backKey.press());
  }

  // The plan's services count as the user's own, even if never chosen.
  await row(page, 'My Providers').click();
  const lit = page.getByTestId('options').getByRole('button', { pressed: true });
  const names = planWithCode('strimzo_plus')!.providers.map(({ name }) => name);
  await expect(lit).toHaveCount(names.length);
  expect((await lit.allInnerTexts()).sort()).toEqual(names.sort());
});

for (const [whose, email, times] of [
  ['their own', 'asha@mail.example', 1],
  ['made up by the sign-on service', '919800000001@nordavex.example', 0],
] as const)
  test(`an e-mail address that is ${whose} is ${times ? 'shown' : 'not shown'}`, async ({ page, server }) => {
    await signIn(page, server, { email });
    await page.goto('/?page=Settings');
    await expect(text(page, '919800000001')).toBeVisible();
    await expect(text(page, email)).toHaveCount(times);
    await text(page, 'Asha').click();
    await expect(row(page, 'Edit profile')).toBeVisible();
    await expect(text(page, email)).toHaveCount(times);
  });

test('explains why nothing plays once the free trial is over', async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_one', daysLeft: -3, status: 'cancelled' });
  await page.goto('/?page=MySubscription');
  await expect(page.getByText('Ended', { exact: true })).toBeVisible();
  await expect(page.getByText(/^Your free trial has expired/)).toBeVisible();
});

test('opens help over the app, and prepares a mail to support', async ({ page, device }) => {
  await startWithMe(page);
  for (const [name, address] of [
    ['FAQs', '/site/faq'],
    ['About Us', '/site/about'],
    ['Privacy Policy', '/site/privacy'],
    ['Terms of use', '/site/terms'],
    ['Subscriber Agreement', '/site/agreement'],
    ['Contact Us', '/site/contact'],
  ]) {
    await row(page, name).click();
    await expect.poll(() => device((phone) => phone.inAppBrowser.opened.at(-1)), name).toContain(address);
    await device((phone) => phone.backKey.press());
  }

  await row(page, 'Share Feedback').click();
  await row(page, 'Not Now').click();
  await expect(row(page, 'Not Now')).toHaveCount(0);
  await row(page, 'Share Feedback').click();
  await row(page, 'Share Feedback').last().click();
  await expect.poll(() => device((phone) => phone.mails.length)).toBe(1);
  await page.getByText('Discard').click();

  await row(page, 'Rate App').click();
  await page.getByRole('alertdialog', { name: 'Rate Strimzo' }).getByText('Submit').click();
  await device((phone) => phone.storeReview.setAvailable(false));
  await row(page, 'Share App').click();
  expect(await device((phone) => phone.shares.at(-1)?.message)).toMatch(
    /Android: \S+\/store\/android\s+iOS: \S+\/store\/ios$/,
  );
  await page.getByText('Cancel').click();
  await row(page, 'Rate App').click();
  await expect.poll(() => device((phone) => phone.links.opened.at(-1))).toContain('/store/android');
});

test('requests the URLs of the help pages again when the user needs them', async ({
  page,
  server,
  consoleErrors,
  device,
}) => {
  const outage = await server.override({ path: 'content/v2.1/mobile/footer', status: 500 });
  await startWithMe(page);
  await row(page, 'FAQs').click();
  await expect(page.getByText('Failed to open content, please try again later.')).toBeVisible();
  await row(page, 'Share App').click();
  await expect(page.getByText('Oops! Something went wrong. Please try again later.')).toBeVisible();
  expect(await device((phone) => [phone.inAppBrowser.opened, phone.shares])).toEqual([[], []]);
  await outage.undo();
  consoleErrors.length = 0;
  await row(page, 'FAQs').click();
  await expect.poll(() => device((phone) => phone.inAppBrowser.opened.at(-1))).toContain('/site/faq');
});

for (const loginType of ['kxsso', 'GOOGLE', 'FACEBOOK', 'APPLE'])
  test(`signs out after a sign-in with ${loginType}`, async ({ page, server, device }) => {
    await signIn(page, server, { loginType });
    await startWithMe(page);
    await pressLogout(page);
    await row(page, 'Cancel').click();
    await expect(loadingIndicator(page)).toHaveCount(0);
    expect(await server.requests('sign-on/v3/logout')).toHaveLength(0);

    await pressLogout(page);
    await row(page, 'OK').click();
    await expect(selectedTab(page, 'Premium')).toBeVisible();
    expect((await server.waitForRequestTo('sign-on/v3/logout')).headers.authorization).toBe('token-7');
    expect(await device((phone) => phone.analytics.firebase.map(({ name }) => name))).toContain('sso_logout');
    expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toMatch(/token-7|kx-7|Asha/);
    await startWithMe(page);
    await expect(section(page, 'My Profile')).toBeVisible();
  });

for (const [what, answer, message] of [
  ['refuses', { body: { success: false, message: { text: 'Not today' } } }, 'Not today'],
  ['cannot be reached', { drop: true }, 'Errored while logout'],
] as const)
  test(`signs the user out on the phone even if the sign-on service ${what}`, async ({
    page,
    server,
    consoleErrors,
  }) => {
    await signIn(page, server);
    await startWithMe(page);
    await server.override({ path: 'sign-on/v3/logout', ...answer });
    await pressLogout(page);
    await row(page, 'OK').click();
    await expect(page.getByText(message)).toBeVisible();
    await expect(loadingIndicator(page)).toHaveCount(0);
    await expect(section(page, 'My Profile')).toBeVisible();
    consoleErrors.length = 0;
  });

test('signs out after an expired session on "OK"', async ({ page, server, consoleErrors }) => {
  await signIn(page, server);
  const path = 'content/v4.1/mobile/plansubscribe/getusersubscription';
  const outage = await server.override({ path, auth: TOKEN, status: 500 });
  await startWithMe(page);
  await expect(page.getByText('Your session has expired, Please login.')).toBeVisible();
  await outage.undo();
  const farewell = await server.override({ path: 'sign-on/v3/logout', hold: true });
  await row(page, 'OK').click();
  await expect(section(page, 'My Profile')).toBeVisible();
  await expect(loadingIndicator(page)).toHaveCount(1);
  await farewell.release();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
  consoleErrors.length = 0;
});

test('signs out users whose stored details are lost', async ({ page, server }) => {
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

test('switches notifications one by one or all at once', async ({ page }) => {
  const on = page.getByRole('switch', { checked: true });
  const all = page.getByRole('switch', { name: 'All Notifications' });
  const weeklyNews = page.getByRole('switch', { name: 'News, weekly' });
  await page.goto('/?page=Notifications');
  await all.click();
  await expect(on).toHaveCount(7);
  await weeklyNews.click();
  await expect(on).toHaveCount(5);
  await weeklyNews.click();
  await expect(on).toHaveCount(6);
  await expect(all).not.toBeChecked();
  await all.click();
  await expect(on).toHaveCount(7);
  await all.click();
  await expect(on).toHaveCount(0);

  // The choice doesn't outlast a restart.
  await weeklyNews.click();
  await expect(on).toHaveAccessibleName('News, weekly');
  await page.reload();
  await expect(all).toBeVisible();
  await expect(on).toHaveCount(0);
});

test('starts connecting a TV with "Sign In"', async ({ page }) => {
  await page.goto('/?page=ConnectTV');
  await row(page, 'Sign In').click();
  await expect(page.getByLabel('Character 1')).toBeVisible();
});

test.describe('in the whole app', () => {
  test.use({ entry: '' });

  async function openMeFromTabs(page: Page) {
    await page.goto('/');
    await openMePage(page);
  }

  test('leads guests to an account and all settings, and asks for a number for alerts', async ({
    page,
    device,
  }) => {
    await openMeFromTabs(page);
    await expect(section(page, 'My Profile')).toBeVisible();
    await expect(section(page, 'Subscription')).toHaveCount(0);
    await expect(row(page, 'Logout')).toHaveCount(0);

    for (const [name, there] of [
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
      await row(page, name).click();
      await expect(page.getByText(there, { exact: true }).filter({ visible: true }).last()).toBeVisible();
      await device((phone) => phone.backKey.press());
      await expect(section(page, 'My Profile')).toBeVisible();
    }

    // Closing the sign-in halfway also returns here.
    await row(page, 'Sign In').click();
    await page.getByPlaceholder('Enter Email or Mobile Number').fill('9800000002');
    await row(page, 'Continue').click();
    await expect(row(page, 'Verify OTP')).toBeVisible();
    await row(page, 'Close').click();
    await expect(section(page, 'My Profile')).toBeVisible();
  });

  test('shows Google users their details, and offers them no WhatsApp alerts without a number', async ({
    page,
  }) => {
    await openMeFromTabs(page);
    await row(page, 'Sign In').click();
    await row(page, 'Sign in with Google').click();
    await row(page, /Meera Kulkarni/).click();
    await expect(selectedTab(page, 'Home')).toBeVisible();
    await openMePage(page);
    await expect(row(page, 'Activate TV')).toBeVisible();
    await expect(row(page, 'Get Alerts On WhatsApp')).toHaveCount(0);
    await expect(page.getByText('MK', { exact: true })).toBeVisible();
    await row(page, /Meera Kulkarni meera.kulkarni@example.com$/).click();
    await row(page, 'Edit profile').click();
    await expect(page.getByPlaceholder('Name')).toHaveValue('Meera Kulkarni');
    await expect(page.getByPlaceholder('Email Id/Mobile')).toHaveValue('meera.kulkarni@example.com');
  });

  test('opens help with the URLs loaded at startup, even if they fail to load later', async ({
    page,
    server,
    device,
    consoleErrors,
  }) => {
    await page.goto('/');
    await expect(selectedTab(page, 'Premium')).toBeVisible();
    await server.waitForRequestTo('content/v2.1/mobile/footer');
    await server.override({ path: 'content/v2.1/mobile/footer', status: 500 });
    const opened = () => device((phone) => phone.inAppBrowser.opened.at(-1));

    await openMePage(page);
    await row(page, 'FAQs').click();
    await expect.poll(opened).toContain('/site/faq');
    await device((phone) => phone.backKey.press());
    await row(page, 'Sign In').click();
    await page.getByRole('link', { name: 'Privacy Policy' }).click();
    await expect.poll(opened).toContain('/site/privacy');
    await device((phone) => phone.backKey.press());
    await page.getByRole('link', { name: 'Terms & Conditions' }).click();
    await expect.poll(opened).toContain('/site/terms');
    consoleErrors.length = 0;
  });

  test('video settings hold after a restart', async ({ page }) => {
    const option = (name: string) => page.getByRole('switch', { name, exact: true });
    async function openVideoSettings() {
      await openMeFromTabs(page);
      await row(page, 'Video Playback').click();
    }
    await openVideoSettings();
    await expect(option('Trailers: Wifi Only')).toBeChecked();
    await option('Trailers: Wifi + 4G/3G').click();
    await option('Next Video: Wifi Only').click();
    await expect(option('Trailers: Wifi Only')).not.toBeChecked();
    await expect.poll(() => page.evaluate(() => localStorage.getItem('videoNotifications'))).toBeTruthy();

    await openVideoSettings();
    await expect(option('Trailers: Wifi + 4G/3G')).toBeChecked();
    await expect(page.getByRole('switch', { checked: true })).toHaveCount(1);
  });
});
