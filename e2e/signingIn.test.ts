import type { Page } from '@playwright/test';
import { matches } from '../sample-server/catalogue/sports.mjs';
import {
  enlargeText,
  expect,
  clearConsoleErrors,
  pressBackKey,
  releaseLateResponse,
  removeErrorsWithCode,
  SITE,
  startWithLink,
  test,
  type RunOnDevice,
  type SampleServer,
} from './app';
import {
  button,
  feed,
  heading,
  loadingIndicator,
  openMePage,
  pressTwice,
  selectedTab,
  tab,
  text,
} from './screen';
import { GUEST_ID, seedGuestWithPlan, setUserPlan, signOut, USER_ID } from './signIn';

const PHONE_NUMBER = '9876543210';
const PASSWORD = 'Monsoon7!';
const LOGIN_PATH = 'sign-on/v3/mobile/login';
const SESSION_PATH = 'content/v3/mobile/user/auth/login';
const GENERIC_ERROR = 'Oops! Something went wrong. Please try again later.';

const field = (page: Page, name: string) =>
  page.getByPlaceholder(name, { exact: true }).filter({ visible: true });

const openSignIn = (page: Page, extraQuery?: string) => startWithLink(page, 'profile', extraQuery);

/** Splits the code into two halves, as many text messages do. */
const splitCode = (code: string) => `${code.slice(0, 3)} ${code.slice(3)}`;

async function continueAs(page: Page, emailOrNumber: string) {
  await field(page, 'Enter Email or Mobile Number').last().fill(emailOrNumber);
  await button(page, 'Continue').click();
}

async function signInWithPassword(page: Page) {
  await continueAs(page, PHONE_NUMBER);
  await field(page, 'Enter password or OTP').fill(PASSWORD);
  await button(page, 'Sign In').click();
}

/** Creates a function that signs in with this button, such as "Sign in with Google" or "Continue with Apple". */
const createSocialSignIn = (label: string) => async (page: Page) => {
  await button(page, label).click();
  await button(page, /Meera Kulkarni/).click();
};
const signInWithGoogle = createSocialSignIn('Sign in with Google');

const createAccount = (server: SampleServer, accountKey: string) =>
  server.control('PUT', `accounts/${accountKey}`, { name: 'Asha', password: PASSWORD });

for (const [method, emailOrNumber, expectedText] of [
  ['phone number', PHONE_NUMBER, `+91 ${PHONE_NUMBER}`],
  ['email address', 'asha@example.in', 'asha@example.in'],
]) {
  test(
    `lets new users register with their ${method} and a strong password`,
    { tag: method === 'phone number' ? '@main' : [] },
    async ({ page, server }) => {
      await openSignIn(page);
      await continueAs(page, emailOrNumber);
      await expect(page.getByText(expectedText, { exact: true })).toBeVisible();
      const { code } = await server.waitForCodeMessage('SIGN_UP');
      await field(page, 'Enter OTP').fill(splitCode(code));
      await button(page, 'Verify OTP').click();

      await expect(heading(page, 'Create Password')).toBeVisible();
      await field(page, 'New Password').fill('monsoon7');
      await expect(page.getByText('Weak Password')).toBeVisible();
      for (const rule of ['8-14 Characters', '1 Number', '1 Lowercase Letter'])
        await expect(page.getByLabel(`${rule}, met`)).toBeVisible();
      await expect(page.getByLabel(/, met$/)).toHaveCount(3);
      await expect(button(page, 'Create Password')).toBeDisabled();
      // This meets all five rules, but the server allows no spaces.
      await field(page, 'New Password').fill('Mon soon7!');
      await expect(page.getByText('Weak Password')).toBeVisible();
      await expect(button(page, 'Create Password')).toBeDisabled();
      await field(page, 'New Password').fill(PASSWORD);
      await expect(page.getByText('Good Password')).toBeVisible();
      await button(page, 'Create Password').click();

      await expect(field(page, 'Enter password or OTP')).toBeVisible();
      await expect(field(page, 'Enter Email or Mobile Number').last()).toHaveValue(emailOrNumber);
      await field(page, 'Enter password or OTP').fill(PASSWORD);
      await button(page, 'Sign In').click();
      await expect(selectedTab(page, 'Premium')).toBeVisible();
      await expect(loadingIndicator(page)).toHaveCount(0);
      const savedData = await page.evaluate(() => JSON.stringify(localStorage));
      expect(savedData).not.toContain(PASSWORD);
      expect(savedData).not.toContain(code);
    },
  );
}

test(
  'signs in with a code after a wrong password',
  { tag: '@main' },
  async ({ page, server, consoleErrors }) => {
    await createAccount(server, `91${PHONE_NUMBER}`);
    await openSignIn(page);
    const outage = await server.override({ path: 'sign-on/v4/mobile/home', drop: true });
    await continueAs(page, PHONE_NUMBER);
    await expect(page.getByText(GENERIC_ERROR)).toBeVisible();
    await outage.undo();
    clearConsoleErrors(consoleErrors);
    await field(page, 'Enter Email or Mobile Number').last().press('Enter');
    await expect(field(page, 'Enter password or OTP')).toHaveAttribute('autocomplete', 'current-password');
    await field(page, 'Enter password or OTP').fill('wrong-one');
    await button(page, 'Show password').click();
    await expect(field(page, 'Enter password or OTP')).not.toHaveAttribute('type', 'password');
    await button(page, 'Hide password').click();
    await expect(field(page, 'Enter password or OTP')).toHaveAttribute('type', 'password');
    await field(page, 'Enter password or OTP').press('Enter');
    await expect(page.getByText('Incorrect password.')).toBeVisible();
    await expect(loadingIndicator(page)).toHaveCount(0);

    // A double tap must send only one code.
    await pressTwice(page, 'Generate OTP');
    await expect(page.getByText(/In \d+ Seconds/)).toBeVisible();
    expect(await server.getRequests('sign-on/v3/mobile/generateOtp')).toHaveLength(1);
    const { code } = await server.waitForCodeMessage('LOGIN');
    await field(page, 'Enter password or OTP').fill(splitCode(code));
    await button(page, 'Sign In').click();
    await expect(selectedTab(page, 'Premium')).toBeVisible();
    await expect(loadingIndicator(page)).toHaveCount(0);
    expect((await server.waitForRequestTo(`${LOGIN_PATH}/viaOtp`)).body).toMatchObject({
      cellNumber: `91${PHONE_NUMBER}`,
      otp: code,
    });
  },
);

for (const [feature, address] of [
  ['contains a plus sign', 'asha+films@example.in'],
  ['ends in ".online"', 'asha@studio.online'],
])
  test(`signs in with an email address that ${feature}`, async ({ page, server }) => {
    await createAccount(server, encodeURIComponent(address));
    await openSignIn(page);
    await continueAs(page, address);
    await field(page, 'Enter password or OTP').fill(PASSWORD);
    await button(page, 'Sign In').click();
    await expect(selectedTab(page, 'Premium')).toBeVisible();
  });

test('still accepts the password after the user has requested a code', async ({
  page,
  server,
  consoleErrors,
}) => {
  await page.clock.install();
  await createAccount(server, `91${PHONE_NUMBER}`);
  await openSignIn(page);
  await continueAs(page, PHONE_NUMBER);
  await button(page, 'Generate OTP').click();
  await expect(button(page, /^Resend OTP.*In \d+ Seconds/)).toBeDisabled();
  await page.clock.runFor(61_000);
  await server.clearRequests();
  await button(page, 'Resend OTP').click();
  await server.waitForRequestTo('sign-on/v3/mobile/generateOtp');
  // A 403 from a gateway in front of the server says nothing about the password.
  await server.override({ path: `${LOGIN_PATH}/*`, status: 403, body: '<h1>Access denied</h1>', times: 1 });
  await field(page, 'Enter password or OTP').fill('wrong-one');
  await button(page, 'Sign In').click();
  await expect(page.getByText(GENERIC_ERROR)).toBeVisible();
  removeErrorsWithCode(consoleErrors, '403');
  await server.override({ path: `${LOGIN_PATH}/*`, status: 401, body: '', times: 1 });
  await button(page, 'Sign In').click();
  await expect(page.getByText('Invalid password/OTP. Please try again')).toBeVisible();
  removeErrorsWithCode(consoleErrors, '401');
  await field(page, 'Enter password or OTP').fill(PASSWORD);
  await button(page, 'Sign In').click();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
});

test('accepts phone numbers in any common format', async ({ page, server, device }) => {
  await openSignIn(page);
  const accountField = field(page, 'Enter Email or Mobile Number').last();
  for (const typedNumber of ['+919876543210', '98765 43210', '09876543210', '9876543210']) {
    await accountField.clear();
    await accountField.pressSequentially(typedNumber);
    await button(page, 'Continue').click();
    await expect(page.getByText(`+91 ${PHONE_NUMBER}`, { exact: true })).toBeVisible();
    expect((await server.waitForCodeMessage()).to).toBe(`91${PHONE_NUMBER}`);
    await pressBackKey(device);
  }
});

test('accepts email addresses that begin with a phone number', async ({ page, server, device }) => {
  await openSignIn(page);
  const address = `${PHONE_NUMBER}@gmail.com`;
  await field(page, 'Enter Email or Mobile Number').last().fill(PHONE_NUMBER);
  await button(page, 'Clear').click();
  await page.keyboard.type(address);
  await button(page, 'Continue').click();
  await expect(page.getByText(address, { exact: true })).toBeVisible();
  expect((await server.waitForCodeMessage()).to).toBe(address);

  // The page for existing accounts must accept the same address.
  await pressBackKey(device);
  await createAccount(server, address);
  await button(page, 'Continue').click();
  // Wait for the next page, because the previous one has a field with the same name and value.
  await expect(field(page, 'Enter password or OTP')).toBeVisible();
  const signInField = field(page, 'Enter Email or Mobile Number').last();
  await expect(signInField).toHaveValue(address);
  await signInField.clear();
  await signInField.pressSequentially(address);
  await button(page, 'Generate OTP').click();
  await expect(page.getByText(`We have sent you a OTP at ${address}`)).toBeVisible();
});

for (const method of ['password', 'code'])
  test(`leaves no token behind if signing in with a ${method} fails halfway`, async ({
    page,
    server,
    consoleErrors,
  }) => {
    await createAccount(server, `91${PHONE_NUMBER}`);
    // Users without an email address get one from the server. It means nothing to them, so the app must not show it.
    await server.control('PUT', `accounts/91${PHONE_NUMBER}`, { email: `${PHONE_NUMBER}@nordavex.example` });
    await openSignIn(page);
    await continueAs(page, PHONE_NUMBER);
    if (method === 'code') await button(page, 'Generate OTP').click();
    const secret = method === 'code' ? (await server.waitForCodeMessage('LOGIN')).code : PASSWORD;
    await server.override({ path: SESSION_PATH, status: 503, times: 1 });
    await field(page, 'Enter password or OTP').fill(secret);
    await button(page, 'Sign In').click();
    await expect(page.getByText(GENERIC_ERROR)).toBeVisible();
    await expect(loadingIndicator(page)).toHaveCount(0);
    expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain('sample-token');

    await button(page, 'Sign In').click();
    await expect(selectedTab(page, 'Premium')).toBeVisible();
    await openMePage(page);
    await expect(button(page, 'Logout')).toBeVisible();
    await expect(button(page, /Asha/)).toHaveText(/^A\s*Asha\s*(91)?9876543210$/);
    clearConsoleErrors(consoleErrors);
  });

test.describe('a sign-in that the user abandoned', () => {
  const getSavedToken = (page: Page) =>
    page.evaluate(() => JSON.parse(localStorage.getItem('AUTH_DATA_STORAGE_KEY') ?? '{}').authToken);
  const getSavedUserId = (page: Page) =>
    page.evaluate(() => {
      const { userDataReducer = '{}' } = JSON.parse(localStorage.getItem('root') ?? '{}');
      return JSON.parse(userDataReducer).userData?.userId;
    });

  /** Signs in with a password, but goes back during the request to `path`. Returns a function that lets it finish. */
  async function leaveDuringSignIn(page: Page, server: SampleServer, path: string, status?: number) {
    const heldResponse = await server.override({ path, status, hold: true, times: 1 });
    await server.clearRequests();
    await signInWithPassword(page);
    await server.waitForRequestTo(path);
    await page.evaluate(() => window.device.backKey.press());
    return () => releaseLateResponse(page, heldResponse);
  }
  test.beforeEach(async ({ page, server }) => {
    await createAccount(server, `91${PHONE_NUMBER}`);
    await openSignIn(page);
  });
  test.afterEach(({ consoleErrors }) => void removeErrorsWithCode(consoleErrors, '503'));

  for (const [situation, signInAgain, path, status] of [
    ['if it fails after the same user signs in again', signInWithPassword, SESSION_PATH, 503],
    ['if it fails after another user signs in', signInWithGoogle, SESSION_PATH, 503],
    ['if its session arrives after another user signs in', signInWithGoogle, SESSION_PATH],
    ['if its token arrives after another user signs in', signInWithGoogle, `${LOGIN_PATH}/viaPassword`],
  ] as const)
    test(`doesn't change the current user ${situation}`, async ({ page, server }) => {
      const finishSignIn = await leaveDuringSignIn(page, server, path, status);
      await signInAgain(page);
      await expect(selectedTab(page)).toBeVisible();
      await expect.poll(() => getSavedUserId(page)).toBeTruthy();
      const previousCredentials = [await getSavedUserId(page), await getSavedToken(page)];
      await finishSignIn();
      expect([await getSavedUserId(page), await getSavedToken(page)]).toEqual(previousCredentials);
    });

  test('leaves no token behind if the next sign-in fails, too', async ({ page, server }) => {
    const finishFirstSignIn = await leaveDuringSignIn(page, server, SESSION_PATH, 503);
    const finishSecondSignIn = await leaveDuringSignIn(page, server, SESSION_PATH, 503);
    await finishFirstSignIn();
    await finishSecondSignIn();
    expect(await getSavedToken(page)).toBeUndefined();
  });
});

test('uses the code from a text message to reset the password, not to sign in', async ({
  page,
  server,
  device,
}) => {
  await createAccount(server, `91${PHONE_NUMBER}`);
  await openSignIn(page);
  await continueAs(page, PHONE_NUMBER);
  await page.getByText('Forgot your password?').click();
  await expect(heading(page, 'Forgot Password')).toBeVisible();
  const { text } = await server.waitForCodeMessage('FORGET_PASSWORD');
  await device((phone, message) => phone.sms.deliver(message), text);

  await expect(heading(page, 'Reset Password')).toBeVisible();
  expect(await server.getRequests(`${LOGIN_PATH}/viaOtp`)).toHaveLength(0);
  await field(page, 'New password').fill('Harbour8#');
  await field(page, 'Confirm password').fill('Harbour8');
  await button(page, 'Reset Password').click();
  await expect(page.getByText('Password should be same as new password').first()).toBeVisible();
  await field(page, 'Confirm password').fill('Harbour8#');
  await button(page, 'Reset Password').click();

  await expect(heading(page, 'Reset Password')).toBeHidden();
  const getSavedCredentials = () => page.evaluate(() => localStorage.getItem('AUTH_DATA_STORAGE_KEY'));
  await expect.poll(getSavedCredentials).toBeNull();
  await field(page, 'Enter password or OTP').fill('Harbour8#');
  await button(page, 'Sign In').click();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
});

test('signs in automatically with the code from a text message', async ({ page, server, device }) => {
  await createAccount(server, `91${PHONE_NUMBER}`);
  await openSignIn(page);
  await continueAs(page, PHONE_NUMBER);
  await button(page, 'Generate OTP').click();
  const message = await server.waitForCodeMessage('LOGIN');
  await device((phone, smsText) => phone.sms.deliver(smsText), message.text);
  await expect(selectedTab(page, 'Premium')).toBeVisible();
});

test('sends all codes by email to users who sign in with an email address', async ({ page, server }) => {
  const address = 'asha@example.in';
  await page.clock.install();
  await createAccount(server, address);
  await openSignIn(page);
  await continueAs(page, address);
  await page.getByText('Forgot your password?').click();
  await expect(text(page, address)).toBeVisible();
  await server.waitForCodeMessage('FORGET_PASSWORD');
  await page.clock.runFor(31_000);
  await server.clearRequests();
  await text(page, 'Resend OTP').click();
  await server.waitForRequestTo('sign-on/v3/email/generateOtp');
  await page.getByLabel('Enter OTP').fill((await server.waitForCodeMessage('FORGET_PASSWORD')).code);
  await button(page, 'Verify OTP').click();
  await field(page, 'New password').fill('Harbour8#');
  await field(page, 'Confirm password').fill('Harbour8#');
  await button(page, 'Reset Password').click();
  await field(page, 'Enter password or OTP').fill('Harbour8#');
  await button(page, 'Sign In').click();
  await expect(selectedTab(page, 'Premium')).toBeVisible();

  await signOut(page);
  await openSignIn(page);
  await continueAs(page, address);
  await button(page, 'Generate OTP').click();
  await field(page, 'Enter password or OTP').fill((await server.waitForCodeMessage('LOGIN')).code);
  await button(page, 'Sign In').click();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
});

test('lets iPhone users delete their account with a code sent by email', async ({ page, server }) => {
  const address = 'asha@example.in';
  await createAccount(server, address);
  await openSignIn(page, '&platform=ios');
  await continueAs(page, address);
  await field(page, 'Enter password or OTP').fill(PASSWORD);
  await button(page, 'Sign In').click();
  await openMePage(page);
  await text(page, address).click();
  await button(page, 'Edit profile').click();
  await button(page, 'Delete Account').click();
  await button(page, 'Continue').click();
  await page.getByRole('radio', { name: 'It costs too much' }).click();
  await button(page, 'Continue').click();
  await page.getByRole('checkbox').click();
  await button(page, 'Continue').click();
  await button(page, 'OK').click();
  await expect(text(page, address)).toBeVisible();
  await page.getByLabel('Enter OTP').fill((await server.waitForCodeMessage('DELETE_ACCOUNT')).code);
  await button(page, 'Verify OTP').click();
  await expect(text(page, 'Account deleted successfully')).toBeVisible();
  await expect(selectedTab(page, 'Home')).toBeVisible();
  await openMePage(page);
  await expect(button(page, 'Sign In')).toBeVisible();
});

test(
  'explains each failure to verify a code, and then accepts a valid one',
  { tag: '@main' },
  async ({ page, server, consoleErrors }) => {
    await page.clock.install();
    await openSignIn(page);
    await continueAs(page, PHONE_NUMBER);
    const verificationPath = 'sign-on/v3/mobile/registration/verifyOtp';
    const { code: expiredCode } = await server.waitForCodeMessage('SIGN_UP');
    await page.getByLabel('Enter OTP').fill('000000');
    await button(page, 'Verify OTP').click();
    await expect(page.getByText('Invalid OTP Code')).toBeVisible();
    const countdown = page.getByText(/^Didn’t receive OTP\? Resend OTP in \d+ Seconds$/);
    // Each new code starts another countdown.
    for (let resends = 1; resends <= 2; resends++) {
      await expect(countdown).toBeVisible();
      await page.clock.runFor(31_000);
      await page.getByText('Resend OTP', { exact: true }).click();
    }
    await expect(page.getByText(`We have sent you a OTP at ${PHONE_NUMBER}`)).toBeVisible();
    await expect(page.getByLabel('Enter OTP')).toHaveValue('');

    for (const { response, message = GENERIC_ERROR, isMarkedInvalid = false } of [
      // Without an override, the server refuses the expired code.
      { message: 'Please enter a valid OTP.', isMarkedInvalid: true },
      {
        response: { body: { success: false, message: { text: 'Too many tries. Please wait an hour.' } } },
        message: 'Too many tries. Please wait an hour.',
        isMarkedInvalid: true,
      },
      { response: { drop: true } },
      { response: { status: 503 } },
      {
        response: { status: 500, body: { message: { text: 'Please ask for a new code.' } } },
        message: 'Please ask for a new code.',
      },
      { response: { body: [1, 2] } },
      { response: { body: { success: true } } },
      // Without a token, no server would accept the user's requests.
      { response: { body: { success: true, data: { clientId: 'kx-9' } } } },
    ]) {
      const override = response && (await server.override({ path: verificationPath, ...response }));
      await page.getByLabel('Enter OTP').fill('');
      await page.getByLabel('Enter OTP').fill(expiredCode);
      await button(page, 'Verify OTP').click();
      await expect(page.getByText(message)).toBeVisible();
      await expect(page.getByText('Invalid OTP Code')).toBeVisible({ visible: isMarkedInvalid });
      await expect(button(page, 'Verify OTP')).toBeEnabled({ enabled: !isMarkedInvalid });
      await expect(loadingIndicator(page)).toHaveCount(0);
      await page.clock.runFor(10_000);
      await override?.undo();
    }
    clearConsoleErrors(consoleErrors);

    await page.getByLabel('Enter OTP').fill((await server.waitForCodeMessage('SIGN_UP')).code);
    await button(page, 'Verify OTP').click();
    await expect(heading(page, 'Create Password')).toBeVisible();

    // Skipping the password still signs the user in, with the verified number.
    await page.getByText('Skip', { exact: true }).click();
    await openMePage(page);
    await expect(page.getByText(`91${PHONE_NUMBER}`)).toBeVisible();
  },
);

test('lets new users replace or correct a wrong code', async ({ page, server }) => {
  await openSignIn(page);
  await continueAs(page, PHONE_NUMBER);
  const { code } = await server.waitForCodeMessage('SIGN_UP');
  const codeField = page.getByLabel('Enter OTP');
  const enterWrongCode = async (wrongCode: string) => {
    await codeField.fill(wrongCode);
    await button(page, 'Verify OTP').click();
    await expect(page.getByText('Invalid OTP Code')).toBeVisible();
    await codeField.press('End');
  };
  await enterWrongCode('000000');
  await page.keyboard.type(code);
  await expect(codeField).toHaveValue(code);
  await enterWrongCode('111111');
  await page.keyboard.insertText(splitCode(code));
  await expect(codeField).toHaveValue(code);

  const thirdDigit = Number(code[2]);
  await enterWrongCode(code.slice(0, 2) + ((thirdDigit + 1) % 10) + code.slice(3));
  for (const key of ['Home', 'ArrowRight', 'ArrowRight', 'Delete', code[2]]) await page.keyboard.press(key);
  await expect(codeField).toHaveValue(code);
  await button(page, 'Verify OTP').click();
  await expect(heading(page, 'Create Password')).toBeVisible();
});

test('replaces a wrong sign-in code when the user types a new one', async ({ page, server }) => {
  await createAccount(server, `91${PHONE_NUMBER}`);
  await openSignIn(page);
  await continueAs(page, PHONE_NUMBER);
  await button(page, 'Generate OTP').click();
  const { code } = await server.waitForCodeMessage('LOGIN');
  await field(page, 'Enter password or OTP').fill('000000');
  await button(page, 'Sign In').click();
  await expect(loadingIndicator(page)).toHaveCount(0);
  await field(page, 'Enter password or OTP').press('End');
  await page.keyboard.type(code);
  await button(page, 'Sign In').click();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
});

test.describe('on a small phone with large text', () => {
  test.use({ viewport: { width: 320, height: 640 } });

  test('shows the error for a wrong code above the button', async ({ page }) => {
    await enlargeText(page);
    await openSignIn(page);
    await continueAs(page, PHONE_NUMBER);
    await page.getByLabel('Enter OTP').fill('000000');
    await button(page, 'Verify OTP').click();
    const errorBox = (await page.getByText('Invalid OTP Code').boundingBox())!;
    const buttonBox = (await button(page, 'Verify OTP').boundingBox())!;
    expect(errorBox.y + errorBox.height).toBeLessThan(buttonBox.y);
  });
});

test('skips the code page when the user goes back after entering the code', async ({
  page,
  server,
  device,
}) => {
  const enterCodeFor = async (purpose: string) => {
    const { code } = await server.waitForCodeMessage(purpose);
    await page.getByLabel('Enter OTP').fill(code);
    await button(page, 'Verify OTP').click();
  };
  await openSignIn(page);
  await continueAs(page, PHONE_NUMBER);
  await enterCodeFor('SIGN_UP');
  await expect(heading(page, 'Create Password')).toBeVisible();
  await pressBackKey(device);
  await expect(button(page, 'Continue')).toBeVisible();

  await button(page, 'Continue').click();
  await page.getByText('Forgot your password?').click();
  await enterCodeFor('FORGET_PASSWORD');
  await expect(heading(page, 'Reset Password')).toBeVisible();
  await pressBackKey(device);
  await expect(button(page, 'Sign In')).toBeVisible();
});

test('opens no other page after the user leaves the sign-in page', async ({ page, server, device }) => {
  await openSignIn(page);
  const heldLookupResponse = await server.override({ path: 'sign-on/v4/mobile/home', hold: true });
  await continueAs(page, PHONE_NUMBER);
  await expect(loadingIndicator(page)).toHaveCount(1);
  await pressBackKey(device);
  await expect(selectedTab(page, 'Premium')).toBeVisible();
  await expect(loadingIndicator(page)).toHaveCount(0);
  await releaseLateResponse(page, heldLookupResponse);
  await expect(page.getByText('Verify OTP')).toBeHidden();
});

const LOAD_PREFERENCES_PATH = 'content/v3/mobile/user/auth/data/*';
const preferencesResponse = {
  data: [{ language_pref: [{ _id: 'hi', language: 'Hindi' }], genre_pref: [{ _id: 'g1', name: 'Drama' }] }],
};

// For unknown Apple users, the sign-on server may return either of these.
for (const response of [
  { status: 404, body: '' },
  { status: 500, body: { success: false } },
])
  test(`loads saved preferences after a first Apple sign-in if the account lookup returns ${response.status}`, async ({
    page,
    server,
    consoleErrors,
  }) => {
    await openSignIn(page, '&platform=ios');
    await server.override({ path: LOAD_PREFERENCES_PATH, body: preferencesResponse });
    await server.override({ path: 'sign-on/v3/authenticateAppleId', ...response });
    await button(page, 'Continue with Apple').click();
    await button(page, /Meera Kulkarni/).click();
    await expect(selectedTab(page, 'Home')).toBeVisible();
    await expect(loadingIndicator(page)).toHaveCount(0);
    const getGenres = () => page.evaluate(() => localStorage.getItem('onboardGenres'));
    await expect.poll(getGenres).toContain('Drama');
    expect((await server.waitForRequestTo('sign-on/v3/save')).body).toMatchObject({ source: 'A' });
    removeErrorsWithCode(consoleErrors, `${response.status}`);
  });

test("keeps the phone's languages if the user's account has none", async ({ page, server }) => {
  await openSignIn(page);
  const getLanguages = () =>
    page.evaluate(() => JSON.parse(localStorage.getItem('languages') ?? '{}').selectedLanguages);
  await expect.poll(getLanguages).toBeTruthy();
  const previousLanguages = await getLanguages();
  // Only iPhones offer to sign in with Apple.
  await expect(button(page, 'Continue with Apple')).toHaveCount(0);
  await button(page, 'Sign in with Google').click();
  await button(page, /Meera Kulkarni/).click();
  await expect(selectedTab(page, 'Home')).toBeVisible();
  await server.waitForRequestTo(LOAD_PREFERENCES_PATH);
  expect(await getLanguages()).toEqual(previousLanguages);
});

test("moves a guest's lists to their account", { tag: '@main' }, async ({ page, server, device }) => {
  await createAccount(server, `91${PHONE_NUMBER}`);
  const signIn = async () => {
    await device((phone, url) => phone.links.open(url), `${SITE}profile`);
    await continueAs(page, PHONE_NUMBER);
    await field(page, 'Enter password or OTP').fill(PASSWORD);
    await button(page, 'Sign In').click();
    await expect(selectedTab(page, 'Premium')).toBeVisible();
    await tab(page, 'For You').click();
  };
  const activeButtons = feed(page).getByRole('button', { name: /^(Remove from watchlist|Unlike)$/ });

  await page.goto('/');
  await tab(page, 'For You').click();
  await feed(page).getByRole('button', { name: 'Add to watchlist' }).first().click();
  await feed(page).getByRole('button', { name: 'Like', exact: true }).first().click();
  await expect(activeButtons).toHaveCount(2);
  await signIn();
  const { body } = await server.waitForRequestTo('content/v3/mobile/like/add-like');
  await server.waitForRequestTo('content/v3/mobile/hide/get-hidden');
  await expect(activeButtons).toHaveCount(2);

  await signOut(page);
  const getSavedLists = () =>
    page.evaluate(() => ['root', 'watchlist', 'userProfile'].map((key) => localStorage.getItem(key)).join());
  const { movie_pref, show_pref } = body as Record<string, string>;
  expect(await getSavedLists()).not.toContain(movie_pref ?? show_pref);
  await tab(page, 'For You').click();
  await expect(feed(page).getByRole('button', { name: 'Like', exact: true }).first()).toBeVisible();
  await expect(activeButtons).toHaveCount(0);

  await page.reload();
  await signIn();
  await expect(activeButtons).toHaveCount(2);
});

test('returns to the film after a guest registers to buy a plan', async ({ page, server }) => {
  await startWithLink(page, 'movie/film/teesri-ghanti');
  await button(page, /^Subscribe to Watch/).click();
  await button(page, /^Plus Pack/).click();
  await button(page, /^Subscribe.*799/).click();

  await field(page, '10 Digits Mobile No').fill(PHONE_NUMBER);
  await field(page, 'Email id (Optional)').fill('asha@');
  await button(page, 'Proceed').click();
  await expect(page.getByText('Please enter valid email address')).toBeVisible();
  await field(page, 'Email id (Optional)').fill('asha@example.in');
  await button(page, 'Proceed').click();

  const { code } = await server.waitForCodeMessage('SIGN_UP');
  await page.getByLabel('Enter OTP').fill(code);
  await button(page, 'Verify OTP').click();
  await button(page, /^Pay with UPI/).click();
  await expect(button(page, /^Play/)).toBeVisible();
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
});

const GOOGLE_USER_ID = '104857600000000000001';

const LIVE_MATCH = matches[2];
const LIVE_MATCH_PAGE = { path: `sports/cricket/match/${LIVE_MATCH.strimzo_id}`, name: LIVE_MATCH.name };
const FILM_PAGE = { path: 'movie/film/jugni-express', name: 'Jugni Express' };

/** Refuses playback, because guests with a plan must sign in before they can play anything. */
const GUEST_PLAYBACK_REFUSAL = {
  path: 'content/v4.1/mobile/videoplayer/videoplayer',
  body: { success: false, status: 406, message: 'Content not allowed for non logged in user' },
};

for (const [kind, { path, name }, situation, signIn, accountKey] of [
  ['film', FILM_PAGE, 'with a password', signInWithPassword, `91${PHONE_NUMBER}`],
  ['match', LIVE_MATCH_PAGE, 'with a password', signInWithPassword, `91${PHONE_NUMBER}`],
  ['film', FILM_PAGE, 'with Google', signInWithGoogle, `G:${GOOGLE_USER_ID}`],
  [
    'film',
    FILM_PAGE,
    'for the first time',
    async (page: Page, server: SampleServer) => {
      await continueAs(page, PHONE_NUMBER);
      await field(page, 'Enter OTP').fill((await server.waitForCodeMessage('SIGN_UP')).code);
      await button(page, 'Verify OTP').click();
      await page.getByText('Skip', { exact: true }).click();
    },
  ],
] as const)
  test(`returns to the ${kind} after the user signs in ${situation}`, async ({ page, server }) => {
    await seedGuestWithPlan(page);
    await setUserPlan(server, { plan: 'strimzo_max' }, GUEST_ID);
    if (accountKey) {
      const account = { clientId: USER_ID, name: 'Asha', password: PASSWORD };
      await server.control('PUT', `accounts/${encodeURIComponent(accountKey)}`, account);
      await setUserPlan(server, { plan: 'strimzo_max' });
    }
    const refusal = await server.override(GUEST_PLAYBACK_REFUSAL);
    await startWithLink(page, path, '&platform=ios');
    await button(page, /^Sign In.*not be able to play/).click();
    await expect(heading(page, name)).toHaveCount(0);
    await refusal.undo();
    await signIn(page, server);
    await expect(heading(page, name)).toBeVisible();
    await expect(button(page, accountKey ? /^Play(?! video)/ : /^Subscribe to Watch/)).toBeVisible();
  });

test.describe('opens the TV code page after a guest signs in', () => {
  const tvCodePrompt = (page: Page) => text(page, 'Enter the code shown on your TV');

  async function registerNumber(page: Page, server: SampleServer) {
    await continueAs(page, PHONE_NUMBER);
    await field(page, 'Enter OTP').fill((await server.waitForCodeMessage('SIGN_UP')).code);
    await button(page, 'Verify OTP').click();
    await expect(heading(page, 'Create Password')).toBeVisible();
  }

  for (const { situation, accountKey, signIn, startPath = '/' } of [
    { situation: 'with a password', accountKey: `91${PHONE_NUMBER}`, signIn: signInWithPassword },
    {
      situation: 'with a code',
      accountKey: `91${PHONE_NUMBER}`,
      signIn: async (page: Page, server: SampleServer) => {
        await continueAs(page, PHONE_NUMBER);
        await button(page, 'Generate OTP').click();
        await field(page, 'Enter password or OTP').fill((await server.waitForCodeMessage('LOGIN')).code);
        await button(page, 'Sign In').click();
      },
    },
    {
      situation: 'with an email address',
      accountKey: 'asha@example.in',
      signIn: async (page: Page) => {
        await continueAs(page, 'asha@example.in');
        await field(page, 'Enter password or OTP').fill(PASSWORD);
        await button(page, 'Sign In').click();
      },
    },
    { situation: 'with Google', signIn: signInWithGoogle },
    { situation: 'with Facebook', signIn: createSocialSignIn('Sign in with Facebook') },
    {
      situation: 'with Apple',
      signIn: createSocialSignIn('Continue with Apple'),
      startPath: '/?platform=ios',
    },
    {
      situation: 'as a new user, without a password',
      signIn: async (page: Page, server: SampleServer) => {
        await registerNumber(page, server);
        await page.getByText('Skip', { exact: true }).click();
      },
    },
    {
      situation: 'as a new user, with a password',
      signIn: async (page: Page, server: SampleServer) => {
        await registerNumber(page, server);
        await field(page, 'New Password').fill(PASSWORD);
        await button(page, 'Create Password').click();
        await field(page, 'Enter password or OTP').fill(PASSWORD);
        await button(page, 'Sign In').click();
      },
    },
    {
      situation: 'as a new user, even if they go back instead of creating a password',
      signIn: async (page: Page, server: SampleServer, device: RunOnDevice) => {
        await registerNumber(page, server);
        await pressBackKey(device);
        await expect(button(page, 'Continue')).toBeVisible();
        await pressBackKey(device);
      },
    },
    {
      situation: 'with a password, even if they go back before the response arrives',
      accountKey: `91${PHONE_NUMBER}`,
      signIn: async (page: Page, server: SampleServer, device: RunOnDevice) => {
        const heldSignInResponse = await server.override({ path: `${LOGIN_PATH}/viaPassword`, hold: true });
        await signInWithPassword(page);
        await server.waitForRequestTo(`${LOGIN_PATH}/viaPassword`);
        await pressBackKey(device);
        await expect(button(page, 'Continue')).toBeVisible();
        await pressBackKey(device);
        await expect(text(page, 'Please Sign In to your account')).toBeVisible();
        await heldSignInResponse.release();
      },
    },
  ])
    test(situation, async ({ page, server, device, consoleErrors }) => {
      if (accountKey) await createAccount(server, accountKey);
      await page.goto(startPath);
      await openMePage(page);
      await button(page, 'Activate TV').click();
      // If users go back without signing in, the page still offers to sign in.
      await button(page, 'Sign in').click();
      await expect(button(page, 'Continue')).toBeVisible();
      await pressBackKey(device);
      await button(page, 'Sign in').click();
      await signIn(page, server, device);
      await expect(tvCodePrompt(page)).toBeVisible();
      await expect(loadingIndicator(page)).toHaveCount(0);
      // Going back must skip the sign-in pages.
      await pressBackKey(device);
      await expect(heading(page, 'Me')).toBeVisible();
      removeErrorsWithCode(consoleErrors, '404');
    });
});

test.describe('with another sign-in open underneath', () => {
  const openLink = (page: Page, link: string) =>
    page.evaluate((url) => window.device.links.open(url), SITE + link);

  test('opens the TV code page after the user signs in', async ({ page, server, device }) => {
    await createAccount(server, `91${PHONE_NUMBER}`);
    await page.goto('/');
    await openMePage(page);
    await text(page, 'Sign In').click();
    await continueAs(page, PHONE_NUMBER);
    await expect(button(page, 'Generate OTP')).toBeVisible();

    await openLink(page, 'activate');
    await button(page, 'Sign in').click();
    await expect(button(page, 'Continue')).toBeVisible();
    // The first sign-in is still open underneath, unchanged.
    await pressBackKey(device);
    await expect(text(page, 'Please Sign In to your account')).toBeVisible();
    await pressBackKey(device);
    await expect(button(page, 'Generate OTP')).toBeVisible();

    await openLink(page, 'activate');
    await button(page, 'Sign in').click();
    await signInWithPassword(page);
    await expect(text(page, 'Enter the code shown on your TV')).toBeVisible();
    await pressBackKey(device);
    await expect(heading(page, 'Me')).toBeVisible();
  });

  test('returns to the film that the user last wanted to play', async ({ page, server, device }) => {
    await seedGuestWithPlan(page);
    await setUserPlan(server, { plan: 'strimzo_max' }, GUEST_ID);
    await server.control('PUT', `accounts/91${PHONE_NUMBER}`, {
      clientId: USER_ID,
      name: 'Asha',
      password: PASSWORD,
    });
    await setUserPlan(server, { plan: 'strimzo_max' });
    const refusal = await server.override(GUEST_PLAYBACK_REFUSAL);
    await startWithLink(page, FILM_PAGE.path);
    await button(page, /^Sign In/).click();
    await continueAs(page, PHONE_NUMBER);
    await expect(button(page, 'Generate OTP')).toBeVisible();

    await openLink(page, 'movie/film/teesri-ghanti');
    await button(page, /^Sign In/).click();
    await refusal.undo();
    await signInWithPassword(page);
    await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
    await pressBackKey(device);
    await expect(heading(page, FILM_PAGE.name)).toBeVisible();
  });
});
