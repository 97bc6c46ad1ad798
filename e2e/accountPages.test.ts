import type { Page } from '@playwright/test';
import { findPlan } from '../sample-server/catalogue/plans.mjs';
import { createSubscription } from '../sample-server/content/plans.mjs';
import {
  expect,
  clearConsoleErrors,
  pressBackKey,
  removeErrorsWithCode,
  test,
  type SampleServer,
} from './app';
import { button, heading, loadingIndicator, selectedTab } from './screen';
import { signIn, USER_TOKEN, USER_ID } from './signIn';

test.use({ entry: 'e2e/pages/PageOverTabs.tsx' });

const PHONE_NUMBER = '919800000001';
const GENERIC_ERROR = 'Oops! Something went wrong. Please try again later.';

const whatsAppSwitch = (page: Page) => page.getByRole('switch', { name: 'WhatsApp alerts' });

const characterField = (page: Page, position: number) => page.getByLabel(`Character ${position}`);

async function openTvCodePage(page: Page, server: SampleServer) {
  await signIn(page, server);
  await page.goto('/?page=TVLogin');
  await expect(characterField(page, 1)).toBeFocused();
}

async function submitOtp(page: Page, code: string) {
  await page.getByLabel('Enter OTP').fill(code);
  await button(page, 'Verify OTP').click();
}

test('signs out another device without exposing its token', async ({
  page,
  otherDevicePage,
  server,
  consoleErrors,
}) => {
  await signIn(page, server);
  const devicesPath = 'content/v2.1/web/devices/get';
  const emptyListOverride = await server.override({ path: devicesPath, status: 204, body: '' });
  await page.goto('/?page=ManageDevices');
  await expect(page.getByText('No data available')).toBeVisible();
  await emptyListOverride.undo();
  const thisDeviceId = (await server.waitForRequestTo(devicesPath)).headers.device_id;
  const createDevice = (device: { device_id: string; device_name: string; is_active: boolean }) => ({
    ...device,
    token: `secret-of-${device.device_id}`,
    login_at: '2026-03-05T09:00:00Z',
  });
  await server.control('PUT', `people/${USER_ID}`, {
    devices: [
      createDevice({ device_id: thisDeviceId, device_name: 'My phone', is_active: true }),
      createDevice({ device_id: 'tablet', device_name: 'Tablet', is_active: true }),
      createDevice({ device_id: 'old', device_name: '', is_active: false }),
    ],
  });
  await page.reload();

  await expect(page.getByText('My phone')).toBeVisible();
  await expect(page.getByText('(This Device)')).toHaveCount(1);
  await expect(page.getByText('Unknown')).toBeVisible();
  await expect(page.getByText('05 Mar 2026')).toHaveCount(3);
  await expect(button(page, 'Logout')).toHaveCount(1);

  for (const [response, message] of [
    [{ status: 503 }, 'Please add contact no to logout.'],
    [{ status: 500, body: { message: { text: 'Please wait an hour.' } } }, 'Please wait an hour.'],
  ] as const) {
    const failedCodeRequest = await server.override({ path: 'sign-on/v3/mobile/generateOtp', ...response });
    await button(page, 'Logout').click();
    await expect(page.getByText(message)).toBeVisible();
    await expect(loadingIndicator(page)).toHaveCount(0);
    await failedCodeRequest.undo();
  }
  clearConsoleErrors(consoleErrors);

  await button(page, 'Logout').click();
  await expect(page.getByText('+91 9800000001', { exact: true })).toBeVisible();
  await submitOtp(page, '000000');
  await expect(page.getByText('Invalid OTP Code')).toBeVisible();
  expect(await server.getRequests('content/v3/mobile/user/auth/logout')).toHaveLength(0);

  // The code was already verified when the connection broke, so the next attempt must skip that step.
  const outage = await server.override({ path: 'content/v3/mobile/user/auth/logout', drop: true });
  await server.clearRequests();
  await submitOtp(page, (await server.waitForCodeMessage('LOGIN')).code);
  await expect(page.getByText(GENERIC_ERROR)).toBeVisible();
  await expect(page.getByText('Invalid OTP Code')).toHaveCount(0);
  await outage.undo();
  clearConsoleErrors(consoleErrors);
  await button(page, 'Verify OTP').click();
  await expect(page.getByText('The device has been signed out.')).toBeVisible();
  expect(await server.getRequests('sign-on/v3/mobile/login/viaOtp')).toHaveLength(1);
  await expect(page.getByText('Tablet')).toBeVisible();
  await expect(button(page, 'Logout')).toHaveCount(0);
  const savedState = await page.evaluate(() => JSON.stringify([localStorage, history.state, location.href]));
  expect(savedState).not.toContain('secret-of');
  const otherRequests = (await server.getRequests()).filter(
    ({ path }) => !/devices\/get|auth\/logout/.test(path),
  );
  expect(JSON.stringify(otherRequests)).not.toContain('secret-of');

  // The tablet notices that it has been signed out when it next requests user data.
  await signIn(otherDevicePage, server, { token: 'secret-of-tablet' });
  await otherDevicePage.goto('/?page=MySubscription');
  await expect(otherDevicePage.getByText('Login Required')).toBeVisible();
});

test(
  'deletes an account only with the code from the text message',
  { tag: '@main' },
  async ({ page, server, device, consoleErrors }) => {
    await signIn(page, server);
    await page.clock.install();
    await page.goto('/?page=DeleteAccount');
    await expect(button(page, 'Continue')).toBeDisabled();
    await page.getByRole('radio', { name: 'Others' }).click();
    await expect(button(page, 'Continue')).toBeDisabled();
    const reasonField = page.getByPlaceholder('Please specify the reason');
    await reasonField.fill('It costs');
    await page.getByRole('radio', { name: 'It costs too much' }).click();
    await expect(page.getByRole('radio', { checked: true })).toHaveCount(1);
    await expect(reasonField).toHaveCount(0);
    await page.getByRole('radio', { name: 'Others' }).click();
    await expect(reasonField).toHaveValue('');
    await reasonField.fill('I am moving to the hills');
    await button(page, 'Continue').click();

    await expect(page.getByText('You’ll permanently lose your watchlist', { exact: false })).toBeVisible();
    await expect(page.getByText('A deleted account can’t be restored.')).toBeVisible();
    await expect(page.getByText('SonyLIV')).toHaveCount(0);
    await expect(button(page, 'Continue').last()).toBeDisabled();
    await button(page, 'Cancel').last().click();
    await expect(reasonField).toHaveValue('I am moving to the hills');
    await button(page, 'Continue').click();
    await page.getByRole('checkbox').click();

    const codeRequestPath = 'content/v4.1/mobile/deleteuser/generateOtp';
    for (const [response, message] of [
      [{ status: 500, body: { message: 'Please wait an hour.' } }, 'Please wait an hour.'],
      [{ drop: true }, GENERIC_ERROR],
    ] as const) {
      const failedCodeRequest = await server.override({ path: codeRequestPath, ...response });
      await button(page, 'Continue').last().click();
      await button(page, 'OK').click();
      await expect(page.getByText(message)).toBeVisible();
      await expect(loadingIndicator(page)).toHaveCount(0);
      await failedCodeRequest.undo();
    }
    await button(page, 'Continue').last().click();
    await button(page, 'OK').click();
    await expect(page.getByText(`We have sent you a OTP at +${PHONE_NUMBER}`)).toBeVisible();
    await expect(page.getByText('+91 9800000001')).toBeVisible();
    expect(await device((phone) => phone.alerts.at(-1)?.message)).toBe(
      `If you wish to enjoy your subscription, signup again with +${PHONE_NUMBER}`,
    );

    const refusal = { status: 500, body: { message: 'This code is too old.' } };
    const refusedCode = await server.override({
      path: 'content/v4.1/mobile/deleteuser/verifyOtp',
      ...refusal,
    });
    await submitOtp(page, '000000');
    await expect(page.getByText('This code is too old.')).toBeVisible();
    await expect(page.getByText('Invalid OTP Code')).toHaveCount(0);
    await refusedCode.undo();
    await button(page, 'Verify OTP').click();
    await expect(page.getByText('Invalid OTP Code')).toBeVisible();
    await expect(page.getByText('Account deleted successfully')).toHaveCount(0);
    clearConsoleErrors(consoleErrors);

    await server.clearRequests();
    await page.clock.runFor(31_000);
    await page.getByText('Resend OTP', { exact: true }).click();
    await server.waitForRequestTo(codeRequestPath);

    await submitOtp(page, (await server.waitForCodeMessage('DELETE_ACCOUNT')).code);
    await expect(page.getByText('Account deleted successfully')).toBeVisible();
    await expect(selectedTab(page, 'Home')).toBeVisible();
    await expect(loadingIndicator(page)).toHaveCount(0);
    const { body } = await server.waitForRequestTo('content/v4.1/mobile/deleteuser/verifyOtp');
    expect(body).toMatchObject({ feedback: { name: 'Others', value: 'I am moving to the hills' } });
    expect(JSON.stringify(body)).not.toContain('checked');
    // The warnings about this account must not stay in storage.
    await expect
      .poll(() => page.evaluate(() => localStorage.getItem('root')))
      .not.toContain('lose your watchlist');
  },
);

test('tells subscribers what happens to their plan when they delete their account', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await signIn(page, server);
  const plusPack = createSubscription(findPlan('strimzo_plus'), { daysLeft: 40 });
  const miniPack = { ...createSubscription(findPlan('strimzo_mini')), status: 'non_renewing' };
  await server.control('PUT', `people/${USER_ID}`, { plans: [plusPack, miniPack] });
  await page.goto('/?page=DeleteAccount');
  await page.getByRole('radio', { name: 'It costs too much' }).click();
  await button(page, 'Continue').click();
  await expect(page.getByText('Until you sign up again', { exact: false })).toBeVisible();
  await expect(page.getByText('Sun NXT', { exact: true })).toBeVisible();
  await expect(page.getByText('SonyLIV', { exact: true })).toHaveCount(0);
  // Mini Pack doesn't renew, so Apple won't charge for it again.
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

  // The user's plans fail to load, so the page can't name them.
  await server.override({ path: 'content/v4.1/mobile/plansubscribe/getusersubscription', status: 503 });
  await page.goto('/?page=DeleteAccountConfirm');
  await expect(
    page.getByText(/^If you bought your plan on an iPhone, Apple will keep charging/),
  ).toBeVisible();
  removeErrorsWithCode(consoleErrors, '503');
});

test(
  'signs in a TV with the code on its screen',
  { tag: '@main' },
  async ({ page, server, consoleErrors }) => {
    await openTvCodePage(page, server);
    await page.keyboard.type('000');
    await expect(button(page, 'Activate TV')).toBeDisabled();
    await page.keyboard.type('0');
    await button(page, 'Activate TV').click();
    await expect(page.getByText('Invalid Code')).toBeVisible();
    await expect(loadingIndicator(page)).toHaveCount(0);
    clearConsoleErrors(consoleErrors);

    await button(page, 'Try Again').click();
    await expect(page.getByText('Invalid Code')).toBeHidden();
    await expect(loadingIndicator(page)).toHaveCount(0);
    for (const position of [1, 2, 3, 4]) await expect(characterField(page, position)).toHaveValue('');
    await characterField(page, 1).click();
    await page.keyboard.type('729');
    await page.keyboard.press('Backspace');
    await expect(characterField(page, 3)).toBeFocused();
    await expect(characterField(page, 3)).toHaveValue('');
    await page.keyboard.type('91');
    await button(page, 'Activate TV').click();
    await expect(page.getByRole('alert')).toHaveText('Your TV is activated successfully!');
    const { body, headers } = await server.waitForRequestTo('content/v3.1/mobile/device-token/verify');
    expect(body).toEqual({ verification_code: '7291' });
    expect(headers.client_id).toBe(USER_ID);
    await expect(selectedTab(page, 'Home')).toBeVisible();
  },
);

test('lets users correct single characters of a TV code', async ({ page, server }) => {
  await openTvCodePage(page, server);
  await page.keyboard.type('7395');
  // The cursor is still in the last box.
  await characterField(page, 4).click();
  await page.keyboard.type('1');
  await expect(characterField(page, 4)).toHaveValue('1');
  await characterField(page, 2).click();
  await page.keyboard.type('2');
  await expect(characterField(page, 2)).toHaveValue('2');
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
    await whatsAppSwitch(page).click();
    await expect(page.getByText('You have already subscribed to WhatsApp alerts')).toBeVisible();

    const consentPath = 'content/v2.1/web/user/whatsappConsent';
    for (const response of [{ body: { status: 'refused' } }, { status: 500 }, { drop: true }]) {
      await server.clearRequests();
      const failedChange = await server.override({ path: consentPath, ...response });
      await whatsAppSwitch(page).click();
      await server.waitForRequestTo(consentPath);
      await expect(page.getByText(GENERIC_ERROR)).toBeVisible();
      await expect(whatsAppSwitch(page)).toBeChecked();
      await failedChange.undo();
    }
    const failedStatusRequest = await server.override({ path: `${consentPath}Status`, status: 500 });
    await page.reload();
    await expect(page.getByText('Something went wrong', { exact: true })).toBeVisible();
    await failedStatusRequest.undo();
    clearConsoleErrors(consoleErrors);
    await button(page, 'Try Again').click();
    await expect(whatsAppSwitch(page)).toBeChecked();
    await whatsAppSwitch(page).click();
    await expect(page.getByText('You have unsubscribed from WhatsApp alerts')).toBeVisible();
    await expect(page.getByText('Turn on to subscribe to WhatsApp alerts')).toBeVisible();
  },
);

test('subscribes guests to WhatsApp alerts once they verify their number', async ({ page, server }) => {
  await page.goto('/?page=EnterNoPage&routeName=EnterNoPage');
  await page.getByPlaceholder('10 Digits Mobile No').fill('980000000');
  await expect(button(page, 'Proceed')).toBeDisabled();
  await page.getByPlaceholder('10 Digits Mobile No').fill('+91 98000-00002');
  await expect(page.getByPlaceholder('10 Digits Mobile No')).toHaveValue('9800000002');
  await button(page, 'Proceed').click();
  await submitOtp(page, (await server.waitForCodeMessage('SIGN_UP')).code);
  await expect(page.getByText('Thank you for subscribing to alerts through WhatsApp!')).toBeVisible();
  const { body } = await server.waitForRequestTo('content/v2.1/web/user/whatsappConsent');
  expect(body).toEqual({ whatsAppNotification: true });
  await button(page, 'Back To Home').click();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
});

test("doesn't confirm WhatsApp alerts unless the server switches them on", async ({
  page,
  server,
  consoleErrors,
}) => {
  const path = 'content/v2.1/web/user/whatsappConsent';
  const heldResponse = await server.override({ path, status: 500, hold: true });
  await page.goto('/?page=EnterNoPage&routeName=EnterNoPage');
  await page.getByPlaceholder('10 Digits Mobile No').fill('9800000002');
  await button(page, 'Proceed').click();
  await submitOtp(page, (await server.waitForCodeMessage('SIGN_UP')).code);
  await server.waitForRequestTo(path);
  await expect(loadingIndicator(page)).toHaveCount(1);
  await expect(page.getByText('Thank you', { exact: false })).toHaveCount(0);
  await heldResponse.release();
  await expect(page.getByText(GENERIC_ERROR)).toBeVisible();
  await expect(heading(page, 'Me')).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test("doesn't call a TV code invalid after a server or connection error", async ({
  page,
  server,
  consoleErrors,
}) => {
  await openTvCodePage(page, server);
  await page.keyboard.type('7291');
  const path = 'content/v3.1/mobile/device-token/verify';
  for (const [response, message] of [
    [{ status: 503 }, GENERIC_ERROR],
    [{ status: 500 }, GENERIC_ERROR],
    [{ status: 500, body: { message: 'Your TV shows a new code.' } }, 'Your TV shows a new code.'],
    [{ drop: true }, GENERIC_ERROR],
  ] as const) {
    const failedActivation = await server.override({ path, ...response });
    await button(page, 'Activate TV').click();
    await expect(page.getByText(message)).toBeVisible();
    await expect(loadingIndicator(page)).toHaveCount(0);
    await expect(page.getByText('Invalid Code')).toHaveCount(0);
    await expect(page.getByText(message)).toBeHidden({ timeout: 10_000 });
    await failedActivation.undo();
  }
  await server.override({ path, body: 'null' });
  await button(page, 'Activate TV').click();
  await expect(page.getByText('Invalid Code')).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

for (const status of [500, 401])
  test(`doesn't call a TV code invalid if the session has expired (status ${status})`, async ({
    page,
    server,
    consoleErrors,
  }) => {
    await openTvCodePage(page, server);
    await page.keyboard.type('7291');
    await server.override({ path: 'content/*', auth: USER_TOKEN, status });
    await button(page, 'Activate TV').click();
    await expect(page.getByText('Your session has expired, Please login.')).toBeVisible();
    await expect(page.getByText('Invalid Code')).toHaveCount(0);
    await expect(page.getByText(GENERIC_ERROR)).toHaveCount(0);
    await button(page, 'OK').click();
    await expect(selectedTab(page, 'Home')).toBeVisible();
    clearConsoleErrors(consoleErrors);
  });

type ConsentCase = {
  title: string;
  isNewUser?: boolean;
  /** Missing if the user has never chosen. */
  savedConsent?: { whatsapp: boolean };
  checkboxTapCount?: number;
  expectedConsents: boolean[];
};
const consentCases: ConsentCase[] = [
  {
    title: 'keeps WhatsApp alerts off for buyers who switched them off',
    savedConsent: { whatsapp: false },
    expectedConsents: [],
  },
  {
    title: 'switches WhatsApp alerts on again if the buyer ticks the box again',
    savedConsent: { whatsapp: false },
    checkboxTapCount: 2,
    expectedConsents: [true],
  },
  {
    title: 'switches WhatsApp alerts on by default when an existing user buys a plan',
    expectedConsents: [true],
  },
  {
    title: 'switches WhatsApp alerts off if the buyer unticks the box',
    savedConsent: { whatsapp: true },
    checkboxTapCount: 1,
    expectedConsents: [false],
  },
  {
    title: 'switches WhatsApp alerts on by default when a new user buys a plan',
    isNewUser: true,
    expectedConsents: [true],
  },
  {
    title: 'switches WhatsApp alerts off if a new user unticks the box',
    isNewUser: true,
    checkboxTapCount: 1,
    expectedConsents: [false],
  },
];
for (const { title, isNewUser, savedConsent = {}, checkboxTapCount = 0, expectedConsents } of consentCases)
  test(title, async ({ page, server, device }) => {
    if (!isNewUser)
      await server.control('PUT', `accounts/${PHONE_NUMBER}`, { name: 'Asha', clientId: USER_ID });
    await server.control('PUT', `people/${USER_ID}`, { consent: savedConsent });
    const params = JSON.stringify({ plansData: findPlan('strimzo_plus') });
    await page.goto(`/?page=PersonalDetails&json=${encodeURIComponent(params)}`);
    /** Opens and closes another purchase. The two checkboxes must not affect each other. */
    const visitOtherPurchase = async () => {
      await page.evaluate(() => window.openPage?.('PersonalDetails'));
      await expect(page.getByRole('checkbox').filter({ visible: true })).toBeChecked();
      await pressBackKey(device);
    };
    await expect(page.getByRole('checkbox')).toBeChecked();
    for (let taps = 0; taps < checkboxTapCount; taps += 1) await page.getByRole('checkbox').click();
    await visitOtherPurchase();
    await page.getByPlaceholder('10 Digits Mobile No').fill('9800000001');
    await button(page, 'Proceed').click();
    await expect(button(page, 'Verify OTP')).toBeVisible();
    await visitOtherPurchase();
    await submitOtp(page, (await server.waitForCodeMessage(isNewUser ? 'SIGN_UP' : 'LOGIN')).code);
    await expect(page.getByRole('dialog', { name: 'Strimzo', exact: true })).toBeVisible();

    const getRequestBodies = async (path: string) => (await server.getRequests(path)).map(({ body }) => body);
    await expect
      .poll(() => getRequestBodies('content/v2.1/web/user/whatsappConsent'))
      .toEqual(expectedConsents.map((whatsAppNotification) => ({ whatsAppNotification })));
    // The marketing tool gets the same value.
    await expect
      .poll(() => getRequestBodies('content/v2.1/mobile/user/updateUserWhatsappConsentStatus'))
      .toEqual(
        expectedConsents.map((isOn) =>
          expect.objectContaining({ attributes: { moe_wa_subscription: isOn } }),
        ),
      );
  });

test('allows only one active switch in "Recommendation Settings"', async ({ page }) => {
  await page.goto('/?page=RecommendedSettings');
  await expect(heading(page, 'Recommendation Settings')).toBeVisible();
  const activeSwitch = page.getByRole('switch', { checked: true });
  await expect(activeSwitch).toHaveCount(0);
  await page.getByRole('switch', { name: 'Match Score API' }).first().click();
  await page.getByRole('switch', { name: 'Alternate Titles API' }).last().click();
  await expect(activeSwitch).toHaveCount(1);
  await activeSwitch.click();
  await expect(activeSwitch).toHaveCount(0);
});
