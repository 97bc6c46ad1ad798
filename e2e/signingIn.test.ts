import type { Page } from '@playwright/test';
import { matches } from '../sample-server/catalogue/sports.mjs';
import {
  releaseLateResponse,
  enlargeText,
  expect,
  removeErrorsWithStatus,
  SITE,
  startWithLink,
  test,
  type SampleServer,
} from './app';
import { loadingIndicator, button, feed, heading, openMePage, selectedTab, tab, text } from './screen';
import { presetGuestWithPlan, GUEST_BUYER, setUserPlan, signOut, USER } from './signIn';

const NUMBER = '9876543210';
const PASSWORD = 'Monsoon7!';
const LOGIN = 'sign-on/v3/mobile/login';
const WENT_WRONG = 'Oops! Something went wrong. Please try again later.';

const field = (page: Page, name: string) =>
  page.getByPlaceholder(name, { exact: true }).filter({ visible: true });

const openSignIn = (page: Page, more?: string) => startWithLink(page, 'profile', more);

/** Returns the code in two halves, as many text messages show it. */
const asPasted = (code: string) => `${code.slice(0, 3)} ${code.slice(3)}`;

async function continueAs(page: Page, who: string) {
  await field(page, 'Enter Email or Mobile Number').last().fill(who);
  await button(page, 'Continue').click();
}

/** Adds an account with `PASSWORD` to the server. */
const createAccount = (server: SampleServer, address: string) =>
  server.control('PUT', `accounts/${address}`, { name: 'Asha', password: PASSWORD });

for (const [how, who, shown] of [
  ['number', NUMBER, `+91 ${NUMBER}`],
  ['e-mail address', 'asha@example.in', 'asha@example.in'],
]) {
  test(
    `registers a new user by ${how}, who creates a password and signs in with it`,
    { tag: how === 'number' ? '@main' : [] },
    async ({ page, server }) => {
      await openSignIn(page);
      await continueAs(page, who);
      await expect(page.getByText(shown, { exact: true })).toBeVisible();
      const { code } = await server.waitForSms('SIGN_UP');
      await field(page, 'Enter OTP').fill(asPasted(code));
      await button(page, 'Verify OTP').click();

      await expect(heading(page, 'Create Password')).toBeVisible();
      await field(page, 'New Password').fill('monsoon7');
      await expect(page.getByText('Weak Password')).toBeVisible();
      for (const rule of ['8-14 Characters', '1 Number', '1 Lowercase Letter'])
        await expect(page.getByLabel(`${rule}, met`)).toBeVisible();
      await expect(page.getByLabel(/, met$/)).toHaveCount(3);
      await expect(button(page, 'Create Password')).toBeDisabled();
      // This meets all five rules, but the service allows no spaces.
      await field(page, 'New Password').fill('Mon soon7!');
      await expect(page.getByText('Weak Password')).toBeVisible();
      await expect(button(page, 'Create Password')).toBeDisabled();
      await field(page, 'New Password').fill(PASSWORD);
      await expect(page.getByText('Good Password')).toBeVisible();
      await button(page, 'Create Password').click();

      await expect(field(page, 'Enter password or OTP')).toBeVisible();
      await expect(field(page, 'Enter Email or Mobile Number').last()).toHaveValue(who);
      await field(page, 'Enter password or OTP').fill(PASSWORD);
      await button(page, 'Sign In').click();
      await expect(selectedTab(page, 'Premium')).toBeVisible();
      await expect(loadingIndicator(page)).toHaveCount(0);
      const kept = await page.evaluate(() => JSON.stringify(localStorage));
      expect(kept).not.toContain(PASSWORD);
      expect(kept).not.toContain(code);
    },
  );
}

test(
  'signs in with a code after a wrong password, and hides the busy sign',
  { tag: '@main' },
  async ({ page, server, consoleErrors }) => {
    await createAccount(server, `91${NUMBER}`);
    await openSignIn(page);
    const outage = await server.override({ path: 'sign-on/v4/mobile/home', drop: true });
    await continueAs(page, NUMBER);
    await expect(page.getByText(WENT_WRONG)).toBeVisible();
    await outage.undo();
    consoleErrors.length = 0;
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

    // A double press must send only one code.
    await button(page, 'Generate OTP').evaluate((key: HTMLElement) => {
      key.click();
      key.click();
    });
    await expect(page.getByText(/In \d+ Seconds/)).toBeVisible();
    expect(await server.requests('sign-on/v3/mobile/generateOtp')).toHaveLength(1);
    const { code } = await server.waitForSms('LOGIN');
    await field(page, 'Enter password or OTP').fill(asPasted(code));
    await button(page, 'Sign In').click();
    await expect(selectedTab(page, 'Premium')).toBeVisible();
    await expect(loadingIndicator(page)).toHaveCount(0);
    expect((await server.waitForRequestTo(`${LOGIN}/viaOtp`)).body).toMatchObject({
      cellNumber: `91${NUMBER}`,
      otp: code,
    });
  },
);

for (const address of ['asha+films@example.in', 'asha@studio.online'])
  test(`signs in with ${address}`, async ({ page, server }) => {
    await createAccount(server, encodeURIComponent(address));
    await openSignIn(page);
    await continueAs(page, address);
    await field(page, 'Enter password or OTP').fill(PASSWORD);
    await button(page, 'Sign In').click();
    await expect(selectedTab(page, 'Premium')).toBeVisible();
  });

test('accepts the password even after the user has requested a code', async ({
  page,
  server,
  consoleErrors,
}) => {
  await page.clock.install();
  await createAccount(server, `91${NUMBER}`);
  await openSignIn(page);
  await continueAs(page, NUMBER);
  await button(page, 'Generate OTP').click();
  await expect(button(page, /^Resend OTP.*In \d+ Seconds/)).toBeDisabled();
  await page.clock.runFor(61_000);
  await server.clearRequests();
  await button(page, 'Resend OTP').click();
  await server.waitForRequestTo('sign-on/v3/mobile/generateOtp');
  // A 403 from a gateway in front of the service says nothing about the password.
  await server.override({ path: `${LOGIN}/*`, status: 403, body: '<h1>Access denied</h1>', times: 1 });
  await field(page, 'Enter password or OTP').fill('wrong-one');
  await button(page, 'Sign In').click();
  await expect(page.getByText(WENT_WRONG)).toBeVisible();
  removeErrorsWithStatus(consoleErrors, '403');
  await server.override({ path: `${LOGIN}/*`, status: 401, body: '', times: 1 });
  await button(page, 'Sign In').click();
  await expect(page.getByText('Invalid password/OTP. Please try again')).toBeVisible();
  removeErrorsWithStatus(consoleErrors, '401');
  await field(page, 'Enter password or OTP').fill(PASSWORD);
  await button(page, 'Sign In').click();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
});

test('accepts numbers in any format, and e-mail addresses that begin with one', async ({ page, server }) => {
  await openSignIn(page);
  const who = field(page, 'Enter Email or Mobile Number').last();
  const change = () => page.evaluate(() => window.device.backKey.press());
  for (const typed of ['+919876543210', '98765 43210', '09876543210', '9876543210']) {
    await who.clear();
    await who.pressSequentially(typed);
    await button(page, 'Continue').click();
    await expect(page.getByText(`+91 ${NUMBER}`, { exact: true })).toBeVisible();
    expect((await server.waitForSms()).to).toBe(`91${NUMBER}`);
    await change();
  }
  const address = `${NUMBER}@gmail.com`;
  await button(page, 'Clear').click();
  await page.keyboard.type(address);
  await button(page, 'Continue').click();
  await expect(page.getByText(address, { exact: true })).toBeVisible();
  expect((await server.waitForSms()).to).toBe(address);

  // The page for existing accounts must accept the same.
  await change();
  await createAccount(server, address);
  await button(page, 'Continue').click();
  // The previous page has a field with the same name and value.
  await expect(field(page, 'Enter password or OTP')).toBeVisible();
  const again = field(page, 'Enter Email or Mobile Number').last();
  await expect(again).toHaveValue(address);
  await again.clear();
  await again.pressSequentially(address);
  await button(page, 'Generate OTP').click();
  await expect(page.getByText(`We have sent you a OTP at ${address}`)).toBeVisible();
});

for (const way of ['password', 'code'])
  test(`leaves nothing behind if a sign-in by ${way} fails halfway, and succeeds the next time`, async ({
    page,
    server,
    consoleErrors,
  }) => {
    await createAccount(server, `91${NUMBER}`);
    // Users without an e-mail address get one from the service. It means nothing to them, so the app must not show it.
    await server.control('PUT', `accounts/91${NUMBER}`, { email: `${NUMBER}@nordavex.example` });
    await openSignIn(page);
    await continueAs(page, NUMBER);
    if (way === 'code') await button(page, 'Generate OTP').click();
    const secret = way === 'code' ? (await server.waitForSms('LOGIN')).code : PASSWORD;
    await server.override({ path: 'content/v3/mobile/user/auth/login', status: 503, times: 1 });
    await field(page, 'Enter password or OTP').fill(secret);
    await button(page, 'Sign In').click();
    await expect(page.getByText(WENT_WRONG)).toBeVisible();
    await expect(loadingIndicator(page)).toHaveCount(0);
    expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain('sample-token');

    await button(page, 'Sign In').click();
    await expect(selectedTab(page, 'Premium')).toBeVisible();
    await openMePage(page);
    await expect(button(page, 'Logout')).toBeVisible();
    await expect(button(page, /Asha/)).toHaveText(/^A\s*Asha\s*(91)?9876543210$/);
    consoleErrors.length = 0;
  });

test.describe('a sign-in hangs, and the user goes back', () => {
  const SESSION = 'content/v3/mobile/user/auth/login';
  const keptToken = (page: Page) =>
    page.evaluate(() => JSON.parse(localStorage.getItem('AUTH_DATA_STORAGE_KEY') ?? '{}').authToken);
  const keptUser = (page: Page) =>
    page.evaluate(() => {
      const { userDataReducer = '{}' } = JSON.parse(localStorage.getItem('root') ?? '{}');
      return JSON.parse(userDataReducer).userData?.userId;
    });

  async function byPassword(page: Page) {
    await continueAs(page, NUMBER);
    await field(page, 'Enter password or OTP').fill(PASSWORD);
    await button(page, 'Sign In').click();
  }
  async function byGoogle(page: Page) {
    await button(page, 'Sign in with Google').click();
    await button(page, /Meera Kulkarni/).click();
  }
  /** Goes back while this request of a password sign-in is in flight. Returns a function that lets it finish. */
  async function leaveHanging(page: Page, server: SampleServer, path: string, status?: number) {
    const answer = await server.override({ path, status, hold: true, times: 1 });
    await server.clearRequests();
    await byPassword(page);
    await server.waitForRequestTo(path);
    await page.evaluate(() => window.device.backKey.press());
    return () => releaseLateResponse(page, answer);
  }
  test.beforeEach(async ({ page, server }) => {
    await createAccount(server, `91${NUMBER}`);
    await openSignIn(page);
  });
  test.afterEach(({ consoleErrors }) => void removeErrorsWithStatus(consoleErrors, '503'));

  for (const [what, path, status, signInAgain] of [
    ['fails, and the same person has signed in', SESSION, 503, byPassword],
    ['fails, and somebody else has signed in', SESSION, 503, byGoogle],
    ['gets its session, and somebody else has signed in', SESSION, undefined, byGoogle],
    ['gets its token, and somebody else has signed in', `${LOGIN}/viaPassword`, undefined, byGoogle],
  ] as const)
    test(`nothing changes when it ${what}`, async ({ page, server }) => {
      const end = await leaveHanging(page, server, path, status);
      await signInAgain(page);
      await expect(selectedTab(page)).toBeVisible();
      await expect.poll(() => keptUser(page)).toBeTruthy();
      const signedIn = [await keptUser(page), await keptToken(page)];
      await end();
      expect([await keptUser(page), await keptToken(page)]).toEqual(signedIn);
    });

  test('keeps no token when it fails, and the next one does too', async ({ page, server }) => {
    const endFirst = await leaveHanging(page, server, SESSION, 503);
    const endSecond = await leaveHanging(page, server, SESSION, 503);
    await endFirst();
    await endSecond();
    expect(await keptToken(page)).toBeUndefined();
  });
});

test('reads the code of a text message only for the page that is in front', async ({
  page,
  server,
  device,
}) => {
  await createAccount(server, `91${NUMBER}`);
  await openSignIn(page);
  await continueAs(page, NUMBER);
  await page.getByText('Forgot your password?').click();
  await expect(heading(page, 'Forgot Password')).toBeVisible();
  const { text } = await server.waitForSms('FORGET_PASSWORD');
  await device((phone, message) => phone.sms.deliver(message), text);

  await expect(heading(page, 'Reset Password')).toBeVisible();
  expect(await server.requests(`${LOGIN}/viaOtp`)).toHaveLength(0);
  await field(page, 'New password').fill('Harbour8#');
  await field(page, 'Confirm password').fill('Harbour8');
  await button(page, 'Reset Password').click();
  await expect(page.getByText('Password should be same as new password').first()).toBeVisible();
  await field(page, 'Confirm password').fill('Harbour8#');
  await button(page, 'Reset Password').click();

  await expect(heading(page, 'Reset Password')).toBeHidden();
  const token = () => page.evaluate(() => localStorage.getItem('AUTH_DATA_STORAGE_KEY'));
  await expect.poll(token).toBeNull();
  await field(page, 'Enter password or OTP').fill('Harbour8#');
  await button(page, 'Sign In').click();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
});

test('signs in by itself with the code of a text message', async ({ page, server, device }) => {
  await createAccount(server, `91${NUMBER}`);
  await openSignIn(page);
  await continueAs(page, NUMBER);
  await button(page, 'Generate OTP').click();
  const message = await server.waitForSms('LOGIN');
  await device((phone, words) => phone.sms.deliver(words), message.text);
  await expect(selectedTab(page, 'Premium')).toBeVisible();
});

test("sends the codes for a new password and for the sign-in to the user's e-mail address", async ({
  page,
  server,
}) => {
  const address = 'asha@example.in';
  await page.clock.install();
  await createAccount(server, address);
  await openSignIn(page);
  await continueAs(page, address);
  await page.getByText('Forgot your password?').click();
  await expect(text(page, address)).toBeVisible();
  await server.waitForSms('FORGET_PASSWORD');
  await page.clock.runFor(31_000);
  await server.clearRequests();
  await text(page, 'Resend OTP').click();
  await server.waitForRequestTo('sign-on/v3/email/generateOtp');
  await page.getByLabel('Enter OTP').fill((await server.waitForSms('FORGET_PASSWORD')).code);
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
  await field(page, 'Enter password or OTP').fill((await server.waitForSms('LOGIN')).code);
  await button(page, 'Sign In').click();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
});

test('deletes the account of an e-mail user on an iPhone with a code sent by e-mail', async ({
  page,
  server,
}) => {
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
  await page.getByLabel('Enter OTP').fill((await server.waitForSms('DELETE_ACCOUNT')).code);
  await button(page, 'Verify OTP').click();
  await expect(text(page, 'Account deleted successfully')).toBeVisible();
  await expect(selectedTab(page, 'Home')).toBeVisible();
  await openMePage(page);
  await expect(button(page, 'Sign In')).toBeVisible();
});

test(
  'leaves the form ready for the next code if one does not work',
  { tag: '@main' },
  async ({ page, server, consoleErrors }) => {
    await page.clock.install();
    await openSignIn(page);
    await continueAs(page, NUMBER);
    const verify = 'sign-on/v3/mobile/registration/verifyOtp';
    const { code: expired } = await server.waitForSms('SIGN_UP');
    await page.getByLabel('Enter OTP').fill('000000');
    await button(page, 'Verify OTP').click();
    await expect(page.getByText('Invalid OTP Code')).toBeVisible();
    const countdown = page.getByText(/^Didn’t receive OTP\? Resend OTP in \d+ Seconds$/);
    // The second code has a countdown of its own.
    for (let codes = 1; codes <= 2; codes++) {
      await expect(countdown).toBeVisible();
      await page.clock.runFor(31_000);
      await page.getByText('Resend OTP', { exact: true }).click();
    }
    await expect(page.getByText(`We have sent you a OTP at ${NUMBER}`)).toBeVisible();
    await expect(page.getByLabel('Enter OTP')).toHaveValue('');

    const refuse = (text: string) => ({ body: { success: false, message: { text } } });
    for (const [answer, message, isWrong] of [
      [undefined, 'Please enter a valid OTP.', true],
      [refuse('Too many tries. Please wait an hour.'), 'Too many tries. Please wait an hour.', true],
      [{ drop: true }, WENT_WRONG, false],
      [{ status: 503 }, WENT_WRONG, false],
      [
        { status: 500, body: { message: { text: 'Please ask for a new code.' } } },
        'Please ask for a new code.',
        false,
      ],
      [{ body: [1, 2] }, WENT_WRONG, false],
      [{ body: { success: true } }, WENT_WRONG, false],
      // Without a token, no server would accept the user's requests.
      [{ body: { success: true, data: { clientId: 'kx-9' } } }, WENT_WRONG, false],
    ] as const) {
      const override = answer && (await server.override({ path: verify, ...answer }));
      await page.getByLabel('Enter OTP').fill('');
      await page.getByLabel('Enter OTP').fill(expired);
      await button(page, 'Verify OTP').click();
      await expect(page.getByText(message)).toBeVisible();
      await expect(page.getByText('Invalid OTP Code')).toBeVisible({ visible: isWrong });
      await expect(button(page, 'Verify OTP')).toBeEnabled({ enabled: !isWrong });
      await expect(loadingIndicator(page)).toHaveCount(0);
      await page.clock.runFor(10_000);
      await override?.undo();
    }
    consoleErrors.length = 0;

    await page.getByLabel('Enter OTP').fill((await server.waitForSms('SIGN_UP')).code);
    await button(page, 'Verify OTP').click();
    await expect(heading(page, 'Create Password')).toBeVisible();

    // Skipping the password still signs the user in, with the verified number.
    await page.getByText('Skip', { exact: true }).click();
    await openMePage(page);
    await expect(page.getByText(`91${NUMBER}`)).toBeVisible();
  },
);

test('starts a new code when the user types after a wrong one, and lets them correct a digit', async ({
  page,
  server,
}) => {
  await openSignIn(page);
  await continueAs(page, NUMBER);
  const { code } = await server.waitForSms('SIGN_UP');
  const field = page.getByLabel('Enter OTP');
  const beRefused = async (wrong: string) => {
    await field.fill(wrong);
    await button(page, 'Verify OTP').click();
    await expect(page.getByText('Invalid OTP Code')).toBeVisible();
    await field.press('End');
  };
  await beRefused('000000');
  await page.keyboard.type(code);
  await expect(field).toHaveValue(code);
  await beRefused('111111');
  await page.keyboard.insertText(asPasted(code));
  await expect(field).toHaveValue(code);

  const third = Number(code[2]);
  await beRefused(code.slice(0, 2) + ((third + 1) % 10) + code.slice(3));
  for (const key of ['Home', 'ArrowRight', 'ArrowRight', 'Delete', code[2]]) await page.keyboard.press(key);
  await expect(field).toHaveValue(code);
  await button(page, 'Verify OTP').click();
  await expect(heading(page, 'Create Password')).toBeVisible();
});

test('replaces a wrong sign-in code when the user types the right one after it', async ({ page, server }) => {
  await createAccount(server, `91${NUMBER}`);
  await openSignIn(page);
  await continueAs(page, NUMBER);
  await button(page, 'Generate OTP').click();
  const { code } = await server.waitForSms('LOGIN');
  await field(page, 'Enter password or OTP').fill('000000');
  await button(page, 'Sign In').click();
  await expect(loadingIndicator(page)).toHaveCount(0);
  await field(page, 'Enter password or OTP').press('End');
  await page.keyboard.type(code);
  await button(page, 'Sign In').click();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
});

test.describe('on a small phone', () => {
  test.use({ viewport: { width: 320, height: 640 } });

  test('shows the error for a wrong code above the button, even in large text', async ({ page }) => {
    await enlargeText(page);
    await openSignIn(page);
    await continueAs(page, NUMBER);
    await page.getByLabel('Enter OTP').fill('000000');
    await button(page, 'Verify OTP').click();
    const refusal = (await page.getByText('Invalid OTP Code').boundingBox())!;
    const verify = (await button(page, 'Verify OTP').boundingBox())!;
    expect(refusal.y + refusal.height).toBeLessThan(verify.y);
  });
});

test('skips the page of a used code when the user goes back', async ({ page, server, device }) => {
  const proveWith = async (purpose: string) => {
    const { code } = await server.waitForSms(purpose);
    await page.getByLabel('Enter OTP').fill(code);
    await button(page, 'Verify OTP').click();
  };
  await openSignIn(page);
  await continueAs(page, NUMBER);
  await proveWith('SIGN_UP');
  await expect(heading(page, 'Create Password')).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(button(page, 'Continue')).toBeVisible();

  await button(page, 'Continue').click();
  await page.getByText('Forgot your password?').click();
  await proveWith('FORGET_PASSWORD');
  await expect(heading(page, 'Reset Password')).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(button(page, 'Sign In')).toBeVisible();
});

test('does not open the next page after the user has left the sign-in', async ({ page, server, device }) => {
  await openSignIn(page);
  const check = await server.override({ path: 'sign-on/v4/mobile/home', hold: true });
  await continueAs(page, NUMBER);
  await expect(loadingIndicator(page)).toHaveCount(1);
  await device((phone) => phone.backKey.press());
  await expect(selectedTab(page, 'Premium')).toBeVisible();
  await expect(loadingIndicator(page)).toHaveCount(0);
  await check.release();
  await page.waitForTimeout(500);
  await expect(page.getByText('Verify OTP')).toBeHidden();
});

const PREFERENCES = 'content/v3/mobile/user/auth/data/*';
const hindi = {
  data: [{ language_pref: [{ _id: 'hi', language: 'Hindi' }], genre_pref: [{ _id: 'g1', name: 'Drama' }] }],
};

// The service's answers for unknown Apple users.
for (const answer of [
  { status: 404, body: '' },
  { status: 500, body: { success: false } },
])
  test(`loads the stored choices of users who are new to Apple sign-in (${answer.status})`, async ({
    page,
    server,
    consoleErrors,
  }) => {
    await openSignIn(page, '&platform=ios');
    await server.override({ path: PREFERENCES, body: hindi });
    await server.override({ path: 'sign-on/v3/authenticateAppleId', ...answer });
    await button(page, 'Continue with Apple').click();
    await button(page, /Meera Kulkarni/).click();
    await expect(selectedTab(page, 'Home')).toBeVisible();
    await expect(loadingIndicator(page)).toHaveCount(0);
    const genres = () => page.evaluate(() => localStorage.getItem('onboardGenres'));
    await expect.poll(genres).toContain('Drama');
    expect((await server.waitForRequestTo('sign-on/v3/save')).body).toMatchObject({ source: 'A' });
    removeErrorsWithStatus(consoleErrors, `${answer.status}`);
  });

test('keeps the choices on this phone after a social sign-in without stored preferences', async ({
  page,
  server,
}) => {
  await openSignIn(page);
  const languages = () =>
    page.evaluate(() => JSON.parse(localStorage.getItem('languages') ?? '{}').selectedLanguages);
  await expect.poll(languages).toBeTruthy();
  const before = await languages();
  // Only iPhones offer this.
  await expect(button(page, 'Continue with Apple')).toHaveCount(0);
  await button(page, 'Sign in with Google').click();
  await button(page, /Meera Kulkarni/).click();
  await expect(selectedTab(page, 'Home')).toBeVisible();
  await server.waitForRequestTo(PREFERENCES);
  expect(await languages()).toEqual(before);
});

test(
  "moves a guest's lists to their account, and removes them from the phone on sign-out",
  { tag: '@main' },
  async ({ page, server, device }) => {
    await createAccount(server, `91${NUMBER}`);
    const signIn = async () => {
      await device((phone, url) => phone.links.open(url), `${SITE}profile`);
      await continueAs(page, NUMBER);
      await field(page, 'Enter password or OTP').fill(PASSWORD);
      await button(page, 'Sign In').click();
      await expect(selectedTab(page, 'Premium')).toBeVisible();
      await tab(page, 'For You').click();
    };
    const marks = feed(page).getByRole('button', { name: /^(Remove from watchlist|Unlike)$/ });

    await page.goto('/');
    await tab(page, 'For You').click();
    await feed(page).getByRole('button', { name: 'Add to watchlist' }).first().click();
    await feed(page).getByRole('button', { name: 'Like', exact: true }).first().click();
    await expect(marks).toHaveCount(2);
    await signIn();
    const { body } = await server.waitForRequestTo('content/v3/mobile/like/add-like');
    await server.waitForRequestTo('content/v3/mobile/hide/get-hidden');
    await expect(marks).toHaveCount(2);

    await signOut(page);
    const kept = () =>
      page.evaluate(() =>
        ['root', 'watchlist', 'userProfile'].map((key) => localStorage.getItem(key)).join(),
      );
    const { movie_pref, show_pref } = body as Record<string, string>;
    expect(await kept()).not.toContain(movie_pref ?? show_pref);
    await tab(page, 'For You').click();
    await expect(feed(page).getByRole('button', { name: 'Like', exact: true }).first()).toBeVisible();
    await expect(marks).toHaveCount(0);

    await page.reload();
    await signIn();
    await expect(marks).toHaveCount(2);
  },
);

test('returns guests to their title after they buy a plan for it', async ({ page, server }) => {
  await startWithLink(page, 'movie/film/teesri-ghanti');
  await button(page, /^Subscribe to Watch/).click();
  await button(page, /^Plus Pack/).click();
  await button(page, /^Subscribe.*799/).click();

  await field(page, '10 Digits Mobile No').fill(NUMBER);
  await field(page, 'Email id (Optional)').fill('asha@');
  await button(page, 'Proceed').click();
  await expect(page.getByText('Please enter valid email address')).toBeVisible();
  await field(page, 'Email id (Optional)').fill('asha@example.in');
  await button(page, 'Proceed').click();

  const { code } = await server.waitForSms('SIGN_UP');
  await page.getByLabel('Enter OTP').fill(code);
  await button(page, 'Verify OTP').click();
  await button(page, /^Pay with UPI/).click();
  await expect(button(page, /^Play/)).toBeVisible();
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
});

const GOOGLE_USER = '104857600000000000001';

const LIVE = matches[2];
const MATCH = { path: `sports/cricket/match/${LIVE.strimzo_id}`, name: LIVE.name };
const FILM = { path: 'movie/film/jugni-express', name: 'Jugni Express' };

async function signInWithPassword(page: Page) {
  await continueAs(page, NUMBER);
  await field(page, 'Enter password or OTP').fill(PASSWORD);
  await button(page, 'Sign In').click();
}

for (const [{ path, name }, way, address, signIn] of [
  [FILM, 'with a password', `91${NUMBER}`, signInWithPassword],
  [MATCH, 'with a password', `91${NUMBER}`, signInWithPassword],
  [
    FILM,
    'with Google',
    `G:${GOOGLE_USER}`,
    async (page: Page) => {
      await button(page, 'Sign in with Google').click();
      await button(page, /Meera Kulkarni/).click();
    },
  ],
  [
    FILM,
    'for the first time',
    undefined,
    async (page: Page, server: SampleServer) => {
      await continueAs(page, NUMBER);
      await field(page, 'Enter OTP').fill((await server.waitForSms('SIGN_UP')).code);
      await button(page, 'Verify OTP').click();
      await page.getByText('Skip', { exact: true }).click();
    },
  ],
] as const)
  test(`returns to ${name} after the user has signed in for it ${way}`, async ({ page, server }) => {
    await presetGuestWithPlan(page);
    await setUserPlan(server, { plan: 'strimzo_max' }, GUEST_BUYER);
    if (address) {
      const account = { clientId: USER, name: 'Asha', password: PASSWORD };
      await server.control('PUT', `accounts/${encodeURIComponent(address)}`, account);
      await setUserPlan(server, { plan: 'strimzo_max' });
    }
    const refusal = await server.override({
      path: 'content/v4.1/mobile/videoplayer/videoplayer',
      body: { success: false, status: 406, message: 'Content not allowed for non logged in user' },
    });
    await startWithLink(page, path, '&platform=ios');
    await button(page, /^Sign In.*not be able to play/).click();
    await expect(heading(page, name)).toHaveCount(0);
    await refusal.undo();
    await signIn(page, server);
    await expect(heading(page, name)).toBeVisible();
    await expect(button(page, address ? /^Play(?! video)/ : /^Subscribe to Watch/)).toBeVisible();
  });

test.describe('leads guests who want to activate a TV to its code', () => {
  const codeOfTv = (page: Page) => text(page, 'Enter the code shown on your TV');
  const back = (page: Page) => page.evaluate(() => window.device.backKey.press());

  async function proveNumber(page: Page, server: SampleServer) {
    await continueAs(page, NUMBER);
    await field(page, 'Enter OTP').fill((await server.waitForSms('SIGN_UP')).code);
    await button(page, 'Verify OTP').click();
    await expect(heading(page, 'Create Password')).toBeVisible();
  }
  const outside = (label: string) => async (page: Page) => {
    await button(page, label).click();
    await button(page, /Meera Kulkarni/).click();
  };

  for (const [way, address, signIn, more] of [
    ['with a password', `91${NUMBER}`, signInWithPassword],
    [
      'with a code',
      `91${NUMBER}`,
      async (page: Page, server: SampleServer) => {
        await continueAs(page, NUMBER);
        await button(page, 'Generate OTP').click();
        await field(page, 'Enter password or OTP').fill((await server.waitForSms('LOGIN')).code);
        await button(page, 'Sign In').click();
      },
    ],
    [
      'with an e-mail address',
      'asha@example.in',
      async (page: Page) => {
        await continueAs(page, 'asha@example.in');
        await field(page, 'Enter password or OTP').fill(PASSWORD);
        await button(page, 'Sign In').click();
      },
    ],
    ['with Google', undefined, outside('Sign in with Google')],
    ['with Facebook', undefined, outside('Sign in with Facebook')],
    ['with Apple', undefined, outside('Continue with Apple'), '/?platform=ios'],
    [
      'as somebody new, without a password',
      undefined,
      async (page: Page, server: SampleServer) => {
        await proveNumber(page, server);
        await page.getByText('Skip', { exact: true }).click();
      },
    ],
    [
      'as somebody new, with a password',
      undefined,
      async (page: Page, server: SampleServer) => {
        await proveNumber(page, server);
        await field(page, 'New Password').fill(PASSWORD);
        await button(page, 'Create Password').click();
        await field(page, 'Enter password or OTP').fill(PASSWORD);
        await button(page, 'Sign In').click();
      },
    ],
    [
      'as somebody new, who turns back at the password',
      undefined,
      async (page: Page, server: SampleServer) => {
        await proveNumber(page, server);
        await back(page);
        await expect(button(page, 'Continue')).toBeVisible();
        await back(page);
      },
    ],
    [
      'when the answer comes after they have turned back',
      `91${NUMBER}`,
      async (page: Page, server: SampleServer) => {
        const answer = await server.override({ path: `${LOGIN}/viaPassword`, hold: true });
        await signInWithPassword(page);
        await server.waitForRequestTo(`${LOGIN}/viaPassword`);
        await back(page);
        await expect(button(page, 'Continue')).toBeVisible();
        await back(page);
        await expect(text(page, 'Please Sign In to your account')).toBeVisible();
        await answer.release();
      },
    ],
  ] as const)
    test(way, async ({ page, server, consoleErrors }) => {
      if (address) await createAccount(server, address);
      await page.goto(more ?? '/');
      await openMePage(page);
      await button(page, 'Activate TV').click();
      // Users who go back without signing in are asked again.
      await button(page, 'Sign in').click();
      await expect(button(page, 'Continue')).toBeVisible();
      await back(page);
      await button(page, 'Sign in').click();
      await signIn(page, server);
      await expect(codeOfTv(page)).toBeVisible();
      await expect(loadingIndicator(page)).toHaveCount(0);
      // Going back must skip the sign-in pages.
      await back(page);
      await expect(heading(page, 'Me')).toBeVisible();
      removeErrorsWithStatus(consoleErrors);
    });
});

test.describe('returns to the page that has opened a second sign-in', () => {
  const back = (page: Page) => page.evaluate(() => window.device.backKey.press());
  const follow = (page: Page, link: string) =>
    page.evaluate((address) => window.device.links.open(address), SITE + link);

  test('for a TV', async ({ page, server }) => {
    await createAccount(server, `91${NUMBER}`);
    await page.goto('/');
    await openMePage(page);
    await text(page, 'Sign In').click();
    await continueAs(page, NUMBER);
    await expect(button(page, 'Generate OTP')).toBeVisible();

    await follow(page, 'activate');
    await button(page, 'Sign in').click();
    await expect(button(page, 'Continue')).toBeVisible();
    // Going back finds the first sign-in unchanged.
    await back(page);
    await expect(text(page, 'Please Sign In to your account')).toBeVisible();
    await back(page);
    await expect(button(page, 'Generate OTP')).toBeVisible();

    await follow(page, 'activate');
    await button(page, 'Sign in').click();
    await signInWithPassword(page);
    await expect(text(page, 'Enter the code shown on your TV')).toBeVisible();
    await back(page);
    await expect(heading(page, 'Me')).toBeVisible();
  });

  test('for another film', async ({ page, server }) => {
    await presetGuestWithPlan(page);
    await setUserPlan(server, { plan: 'strimzo_max' }, GUEST_BUYER);
    await server.control('PUT', `accounts/91${NUMBER}`, { clientId: USER, name: 'Asha', password: PASSWORD });
    await setUserPlan(server, { plan: 'strimzo_max' });
    const refusal = await server.override({
      path: 'content/v4.1/mobile/videoplayer/videoplayer',
      body: { success: false, status: 406, message: 'Content not allowed for non logged in user' },
    });
    await startWithLink(page, FILM.path);
    await button(page, /^Sign In/).click();
    await continueAs(page, NUMBER);
    await expect(button(page, 'Generate OTP')).toBeVisible();

    await follow(page, 'movie/film/teesri-ghanti');
    await button(page, /^Sign In/).click();
    await refusal.undo();
    await signInWithPassword(page);
    await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
    await back(page);
    await expect(heading(page, FILM.name)).toBeVisible();
  });
});
