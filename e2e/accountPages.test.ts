import type { Page } from '@playwright/test';
import { planWithCode } from '../sample-server/catalogue/plans.mjs';
import { subscriptionTo } from '../sample-server/content/plans.mjs';
import { expect, removeErrorsWithStatus, test } from './app';
import { loadingIndicator, button, heading, selectedTab } from './screen';
import { signIn, TOKEN, USER } from './signIn';

test.use({ entry: 'e2e/pages/OnePage.tsx' });

const NUMBER = '919800000001';
const WENT_WRONG = 'Oops! Something went wrong. Please try again later.';

const consentSwitch = (page: Page) => page.getByRole('switch', { name: 'WhatsApp alerts' });

async function enterCode(page: Page, code: string) {
  await page.getByLabel('Enter OTP').fill(code);
  await button(page, 'Verify OTP').click();
}

test('signs out another device with a code, and never exposes its token', async ({
  page,
  otherDevice,
  server,
  consoleErrors,
}) => {
  await signIn(page, server);
  const DEVICES = 'content/v2.1/web/devices/get';
  const none = await server.override({ path: DEVICES, status: 204, body: '' });
  await page.goto('/?page=ManageDevices');
  await expect(page.getByText('No data available')).toBeVisible();
  await none.undo();
  const thisPhone = (await server.waitForRequestTo(DEVICES)).headers.device_id;
  const device = (device_id: string, device_name: string, is_active = true) => ({
    device_id,
    device_name,
    is_active,
    token: `secret-of-${device_id}`,
    login_at: '2026-03-05T09:00:00Z',
  });
  await server.control('PUT', `people/${USER}`, {
    devices: [device(thisPhone, 'My phone'), device('tablet', 'Tablet'), device('old', '', false)],
  });
  await page.reload();

  await expect(page.getByText('My phone')).toBeVisible();
  await expect(page.getByText('(This Device)')).toHaveCount(1);
  await expect(page.getByText('Unknown')).toBeVisible();
  await expect(page.getByText('05 Mar 2026')).toHaveCount(3);
  await expect(button(page, 'Logout')).toHaveCount(1);

  for (const [answer, message] of [
    [{ status: 503 }, 'Please add contact no to logout.'],
    [{ status: 500, body: { message: { text: 'Please wait an hour.' } } }, 'Please wait an hour.'],
  ] as const) {
    const refusal = await server.override({ path: 'sign-on/v3/mobile/generateOtp', ...answer });
    await button(page, 'Logout').click();
    await expect(page.getByText(message)).toBeVisible();
    await expect(loadingIndicator(page)).toHaveCount(0);
    await refusal.undo();
  }
  consoleErrors.length = 0;

  await button(page, 'Logout').click();
  await expect(page.getByText('+91 9800000001', { exact: true })).toBeVisible();
  await enterCode(page, '000000');
  await expect(page.getByText('Invalid OTP Code')).toBeVisible();
  expect(await server.requests('content/v3/mobile/user/auth/logout')).toHaveLength(0);

  // The code was already verified when the connection broke, so the next press must skip that step.
  const outage = await server.override({ path: 'content/v3/mobile/user/auth/logout', drop: true });
  await server.clearRequests();
  await enterCode(page, (await server.waitForSms('LOGIN')).code);
  await expect(page.getByText(WENT_WRONG)).toBeVisible();
  await expect(page.getByText('Invalid OTP Code')).toHaveCount(0);
  await outage.undo();
  consoleErrors.length = 0;
  await button(page, 'Verify OTP').click();
  await expect(page.getByText('The device has been signed out.')).toBeVisible();
  expect(await server.requests('sign-on/v3/mobile/login/viaOtp')).toHaveLength(1);
  await expect(page.getByText('Tablet')).toBeVisible();
  await expect(button(page, 'Logout')).toHaveCount(0);
  const kept = await page.evaluate(() => JSON.stringify([localStorage, history.state, location.href]));
  expect(kept).not.toContain('secret-of');
  const heard = (await server.requests()).filter(({ path }) => !/devices\/get|auth\/logout/.test(path));
  expect(JSON.stringify(heard)).not.toContain('secret-of');

  // The tablet notices at its next request for user data.
  await signIn(otherDevice, server, { token: 'secret-of-tablet' });
  await otherDevice.goto('/?page=MySubscription');
  await expect(otherDevice.getByText('Login Required')).toBeVisible();
});

test(
  'deletes an account only with the right code',
  { tag: '@main' },
  async ({ page, server, device, consoleErrors }) => {
    await signIn(page, server);
    await page.clock.install();
    await page.goto('/?page=DeleteAccount');
    await expect(button(page, 'Continue')).toBeDisabled();
    await page.getByRole('radio', { name: 'Others' }).click();
    await expect(button(page, 'Continue')).toBeDisabled();
    const ownWords = page.getByPlaceholder('Please specify the reason');
    await ownWords.fill('It costs');
    await page.getByRole('radio', { name: 'It costs too much' }).click();
    await expect(page.getByRole('radio', { checked: true })).toHaveCount(1);
    await expect(ownWords).toHaveCount(0);
    await page.getByRole('radio', { name: 'Others' }).click();
    await expect(ownWords).toHaveValue('');
    await ownWords.fill('I am moving to the hills');
    await button(page, 'Continue').click();

    await expect(page.getByText('You’ll permanently lose your watchlist', { exact: false })).toBeVisible();
    await expect(page.getByText('A deleted account can’t be restored.')).toBeVisible();
    await expect(page.getByText('SonyLIV')).toHaveCount(0);
    await expect(button(page, 'Continue').last()).toBeDisabled();
    // Going back keeps the reason.
    await button(page, 'Cancel').last().click();
    await expect(ownWords).toHaveValue('I am moving to the hills');
    await button(page, 'Continue').click();
    await page.getByRole('checkbox').click();

    const path = 'content/v4.1/mobile/deleteuser/generateOtp';
    for (const [answer, message] of [
      [{ status: 500, body: { message: 'Please wait an hour.' } }, 'Please wait an hour.'],
      [{ drop: true }, WENT_WRONG],
    ] as const) {
      const override = await server.override({ path, ...answer });
      await button(page, 'Continue').last().click();
      await button(page, 'OK').click();
      await expect(page.getByText(message)).toBeVisible();
      await expect(loadingIndicator(page)).toHaveCount(0);
      await override.undo();
    }
    await button(page, 'Continue').last().click();
    await button(page, 'OK').click();
    await expect(page.getByText(`We have sent you a OTP at +${NUMBER}`)).toBeVisible();
    await expect(page.getByText('+91 9800000001')).toBeVisible();
    expect(await device((phone) => phone.alerts.at(-1)?.message)).toBe(
      `If you wish to enjoy your subscription, signup again with +${NUMBER}`,
    );

    const refusal = { status: 500, body: { message: 'This code is too old.' } };
    const override = await server.override({ path: 'content/v4.1/mobile/deleteuser/verifyOtp', ...refusal });
    await enterCode(page, '000000');
    await expect(page.getByText('This code is too old.')).toBeVisible();
    await expect(page.getByText('Invalid OTP Code')).toHaveCount(0);
    await override.undo();
    await button(page, 'Verify OTP').click();
    await expect(page.getByText('Invalid OTP Code')).toBeVisible();
    await expect(page.getByText('Account deleted successfully')).toHaveCount(0);
    consoleErrors.length = 0;

    await server.clearRequests();
    await page.clock.runFor(31_000);
    await page.getByText('Resend OTP', { exact: true }).click();
    await server.waitForRequestTo(path);

    await enterCode(page, (await server.waitForSms('DELETE_ACCOUNT')).code);
    await expect(page.getByText('Account deleted successfully')).toBeVisible();
    await expect(selectedTab(page, 'Home')).toBeVisible();
    await expect(loadingIndicator(page)).toHaveCount(0);
    const { body } = await server.waitForRequestTo('content/v4.1/mobile/deleteuser/verifyOtp');
    expect(body).toMatchObject({ feedback: { name: 'Others', value: 'I am moving to the hills' } });
    expect(JSON.stringify(body)).not.toContain('checked');
    // What the page has said about the account must not stay in storage.
    await expect
      .poll(() => page.evaluate(() => localStorage.getItem('root')))
      .not.toContain('You lose your watchlist');
  },
);

test('tells subscribers what ends with their account', async ({ page, server, device, consoleErrors }) => {
  await signIn(page, server);
  const plus = subscriptionTo(planWithCode('strimzo_plus'), { daysLeft: 40 });
  const mini = { ...subscriptionTo(planWithCode('strimzo_mini')), status: 'non_renewing' };
  await server.control('PUT', `people/${USER}`, { plans: [plus, mini] });
  await page.goto('/?page=DeleteAccount');
  await page.getByRole('radio', { name: 'It costs too much' }).click();
  await button(page, 'Continue').click();
  await expect(page.getByText('Until you sign up again', { exact: false })).toBeVisible();
  await expect(page.getByText('Sun NXT', { exact: true })).toBeVisible();
  await expect(page.getByText('SonyLIV', { exact: true })).toHaveCount(0);
  // The other plan doesn't renew.
  await expect(page.getByText(/Apple will keep charging/)).toHaveText([
    /^If you bought Plus Pack on an iPhone/,
  ]);
  await page.getByRole('link', { name: 'your Apple account' }).click();
  expect(await device((phone) => phone.links.opened.at(-1))).toContain('apps.apple.com/account');
  await device((phone) => phone.app.toForeground());
  await page.getByRole('checkbox').click();
  await button(page, 'Continue').last().click();
  expect(await device((phone) => phone.alerts.at(-1)?.message)).toMatch(
    /^If you wish to enjoy your subscription till \d\d\/\d\d\/\d{4}, signup again with \+919800000001$/,
  );

  // The server can't tell which plan the user has.
  await server.override({ path: 'content/v4.1/mobile/plansubscribe/getusersubscription', status: 503 });
  await page.goto('/?page=DeleteAccountConfirm');
  await expect(
    page.getByText(/^If you bought your plan on an iPhone, Apple will keep charging/),
  ).toBeVisible();
  removeErrorsWithStatus(consoleErrors, '503');
});

test(
  'signs in a TV with the code on its screen',
  { tag: '@main' },
  async ({ page, server, consoleErrors }) => {
    await signIn(page, server);
    await page.goto('/?page=TVLogin');
    const box = (place: number) => page.getByLabel(`Character ${place}`);
    await expect(box(1)).toBeFocused();
    await page.keyboard.type('000');
    await expect(button(page, 'Activate TV')).toBeDisabled();
    await page.keyboard.type('0');
    await button(page, 'Activate TV').click();
    await expect(page.getByText('Invalid Code')).toBeVisible();
    await expect(loadingIndicator(page)).toHaveCount(0);
    consoleErrors.length = 0;

    await button(page, 'Try Again').click();
    await expect(page.getByText('Invalid Code')).toBeHidden();
    await expect(loadingIndicator(page)).toHaveCount(0);
    for (const place of [1, 2, 3, 4]) await expect(box(place)).toHaveValue('');
    await box(1).click();
    await page.keyboard.type('729');
    await page.keyboard.press('Backspace');
    await expect(box(3)).toBeFocused();
    await expect(box(3)).toHaveValue('');
    await page.keyboard.type('91');
    await button(page, 'Activate TV').click();
    await expect(page.getByRole('alert')).toHaveText('Your TV is activated successfully!');
    const { body, headers } = await server.waitForRequestTo('content/v3.1/mobile/device-token/verify');
    expect(body).toEqual({ verification_code: '7291' });
    expect(headers.client_id).toBe(USER);
    await expect(selectedTab(page, 'Home')).toBeVisible();
  },
);

test('replaces wrong characters of a TV code', async ({ page, server }) => {
  await signIn(page, server);
  await page.goto('/?page=TVLogin');
  const box = (place: number) => page.getByLabel(`Character ${place}`);
  await expect(box(1)).toBeFocused();
  await page.keyboard.type('7395');
  // The cursor is still in the last box.
  await box(4).click();
  await page.keyboard.type('1');
  await expect(box(4)).toHaveValue('1');
  await box(2).click();
  await page.keyboard.type('2');
  await expect(box(2)).toHaveValue('2');
  await button(page, 'Activate TV').click();
  const { body } = await server.waitForRequestTo('content/v3.1/mobile/device-token/verify');
  expect(body).toEqual({ verification_code: '7291' });
});

test(
  'changes the WhatsApp switch only if the server accepts the change',
  { tag: '@main' },
  async ({ page, server, consoleErrors }) => {
    await signIn(page, server);
    await page.goto('/?page=WhatsappAlert');
    await consentSwitch(page).click();
    await expect(page.getByText('You have already subscribed to WhatsApp alerts')).toBeVisible();

    const path = 'content/v2.1/web/user/whatsappConsent';
    for (const answer of [{ body: { status: 'refused' } }, { status: 500 }, { drop: true }]) {
      await server.clearRequests();
      const override = await server.override({ path, ...answer });
      await consentSwitch(page).click();
      await server.waitForRequestTo(path);
      await expect(page.getByText(WENT_WRONG)).toBeVisible();
      await expect(consentSwitch(page)).toBeChecked();
      await override.undo();
    }
    const outage = await server.override({ path: `${path}Status`, status: 500 });
    await page.reload();
    await expect(page.getByText('Something went wrong', { exact: true })).toBeVisible();
    await outage.undo();
    consoleErrors.length = 0;
    await button(page, 'Try Again').click();
    await expect(consentSwitch(page)).toBeChecked();
    await consentSwitch(page).click();
    await expect(page.getByText('You have unsubscribed from WhatsApp alerts')).toBeVisible();
    await expect(page.getByText('Turn on to subscribe to WhatsApp alerts')).toBeVisible();
  },
);

test('subscribes guests to WhatsApp alerts with a code', async ({ page, server }) => {
  await page.goto('/?page=EnterNoPage&routeName=EnterNoPage');
  await page.getByPlaceholder('10 Digits Mobile No').fill('980000000');
  await expect(button(page, 'Proceed')).toBeDisabled();
  await page.getByPlaceholder('10 Digits Mobile No').fill('+91 98000-00002');
  await expect(page.getByPlaceholder('10 Digits Mobile No')).toHaveValue('9800000002');
  await button(page, 'Proceed').click();
  await enterCode(page, (await server.waitForSms('SIGN_UP')).code);
  await expect(page.getByText('Thank you for subscribing to alerts through WhatsApp!')).toBeVisible();
  const { body } = await server.waitForRequestTo('content/v2.1/web/user/whatsappConsent');
  expect(body).toEqual({ whatsAppNotification: true });
  await button(page, 'Back To Home').click();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
});

test("doesn't confirm WhatsApp alerts that the server refuses", async ({ page, server, consoleErrors }) => {
  const path = 'content/v2.1/web/user/whatsappConsent';
  const answer = await server.override({ path, status: 500, hold: true });
  await page.goto('/?page=EnterNoPage&routeName=EnterNoPage');
  await page.getByPlaceholder('10 Digits Mobile No').fill('9800000002');
  await button(page, 'Proceed').click();
  await enterCode(page, (await server.waitForSms('SIGN_UP')).code);
  await server.waitForRequestTo(path);
  await expect(loadingIndicator(page)).toHaveCount(1);
  await expect(page.getByText('Thank you', { exact: false })).toHaveCount(0);
  await answer.release();
  await expect(page.getByText(WENT_WRONG)).toBeVisible();
  await expect(heading(page, 'Me')).toBeVisible();
  consoleErrors.length = 0;
});

test('calls a TV code invalid only if the server refuses it', async ({ page, server, consoleErrors }) => {
  await signIn(page, server);
  await page.goto('/?page=TVLogin');
  await expect(page.getByLabel('Character 1')).toBeFocused();
  await page.keyboard.type('7291');
  const path = 'content/v3.1/mobile/device-token/verify';
  for (const [outage, message] of [
    [{ status: 503 }, WENT_WRONG],
    [{ status: 500 }, WENT_WRONG],
    [{ status: 500, body: { message: 'Your TV shows a new code.' } }, 'Your TV shows a new code.'],
    [{ drop: true }, WENT_WRONG],
  ] as const) {
    const override = await server.override({ path, ...outage });
    await button(page, 'Activate TV').click();
    await expect(page.getByText(message)).toBeVisible();
    await expect(loadingIndicator(page)).toHaveCount(0);
    await expect(page.getByText('Invalid Code')).toHaveCount(0);
    await expect(page.getByText(message)).toBeHidden({ timeout: 10_000 });
    await override.undo();
  }
  await server.override({ path, body: 'null' });
  await button(page, 'Activate TV').click();
  await expect(page.getByText('Invalid Code')).toBeVisible();
  consoleErrors.length = 0;
});

for (const status of [500, 401])
  test(`doesn't blame the TV code for an expired session (${status})`, async ({
    page,
    server,
    consoleErrors,
  }) => {
    await signIn(page, server);
    await page.goto('/?page=TVLogin');
    await expect(page.getByLabel('Character 1')).toBeFocused();
    await page.keyboard.type('7291');
    await server.override({ path: 'content/*', auth: TOKEN, status });
    await button(page, 'Activate TV').click();
    await expect(page.getByText('Your session has expired, Please login.')).toBeVisible();
    await expect(page.getByText('Invalid Code')).toHaveCount(0);
    await expect(page.getByText(WENT_WRONG)).toHaveCount(0);
    await button(page, 'OK').click();
    await expect(selectedTab(page, 'Home')).toBeVisible();
    consoleErrors.length = 0;
  });

const TOUCHES = ['touch nothing', 'take the tick away', 'take the tick away and set it again'];

for (const [who, consent, touches, sent] of [
  ['who has switched alerts off gets none', { whatsapp: false }, 0, []],
  ['who has switched alerts off gets them again', { whatsapp: false }, 2, [true]],
  ['who has an account and never chose gets alerts', {}, 0, [true]],
  ['who has an account gets no more alerts', { whatsapp: true }, 1, [false]],
  ['who is new gets alerts', undefined, 0, [true]],
  ['who is new gets no alerts', undefined, 1, [false]],
] as const)
  test(`a buyer ${who} when they ${TOUCHES[touches]}`, async ({ page, server }) => {
    if (consent) await server.control('PUT', `accounts/${NUMBER}`, { name: 'Asha', clientId: USER });
    await server.control('PUT', `people/${USER}`, { consent: consent ?? {} });
    const wish = JSON.stringify({ plansData: planWithCode('strimzo_plus') });
    await page.goto(`/?page=PersonalDetails&json=${encodeURIComponent(wish)}`);
    /** A link in a message may open another plan's purchase in the meantime, with its own checkbox. */
    const lookAtOtherPlan = async () => {
      await page.evaluate(() => window.openPage?.('PersonalDetails'));
      await expect(page.getByRole('checkbox').filter({ visible: true })).toBeChecked();
      await page.evaluate(() => window.device.backKey.press());
    };
    await expect(page.getByRole('checkbox')).toBeChecked();
    for (let touch = 0; touch < touches; touch += 1) await page.getByRole('checkbox').click();
    await lookAtOtherPlan();
    await page.getByPlaceholder('10 Digits Mobile No').fill('9800000001');
    await button(page, 'Proceed').click();
    await expect(button(page, 'Verify OTP')).toBeVisible();
    await lookAtOtherPlan();
    await enterCode(page, (await server.waitForSms(consent ? 'LOGIN' : 'SIGN_UP')).code);
    await expect(page.getByRole('dialog', { name: 'Strimzo', exact: true })).toBeVisible();

    const bodies = async (path: string) => (await server.requests(path)).map(({ body }) => body);
    await expect
      .poll(() => bodies('content/v2.1/web/user/whatsappConsent'))
      .toEqual(sent.map((whatsAppNotification) => ({ whatsAppNotification })));
    // The analytics services get the same value.
    await expect
      .poll(() => bodies('content/v2.1/mobile/user/updateUserWhatsappConsentStatus'))
      .toEqual(sent.map((isOn) => expect.objectContaining({ attributes: { moe_wa_subscription: isOn } })));
  });

test('allows at most one preferred ranking', async ({ page }) => {
  await page.goto('/?page=RecommendedSettings');
  await expect(heading(page, 'Recommendation Settings')).toBeVisible();
  const on = page.getByRole('switch', { checked: true });
  await expect(on).toHaveCount(0);
  await page.getByRole('switch', { name: 'Match Score API' }).first().click();
  await page.getByRole('switch', { name: 'Alternate Titles API' }).last().click();
  await expect(on).toHaveCount(1);
  await on.click();
  await expect(on).toHaveCount(0);
});
