import type { Page } from '@playwright/test';
import { findPlan } from '../sample-server/catalogue/plans.mjs';
import { matches } from '../sample-server/catalogue/sports.mjs';
import { createSubscription } from '../sample-server/content/plans.mjs';
import {
  expect,
  openHome,
  pressBackKey,
  removeErrorsWithCode,
  startWithLink,
  test,
  type RunOnDevice,
  type SampleServer,
} from './app';
import { APP_STORE_REPORT_PATH, USER_PLANS_PATH } from './plans';
import { button, heading, selectedTab, text } from './screen';
import { setUserPlan, signOut, USER_ID } from './signIn';

// On an iPhone, "Skip" lets guests buy a plan without an account. The plan then moves to the next account that signs in
// on that iPhone.

const PHONE_NUMBER = '9876543210';
const EMAIL = 'asha@example.in';
const PASSWORD = 'Monsoon7!';
const IPHONE = '&platform=ios';

const MAX_PACK_FILM = { path: 'movie/film/jugni-express', name: 'Jugni Express' };
const PLUS_PACK_FILM = { path: 'movie/film/teesri-ghanti', name: 'Teesri Ghanti' };
const MATCH = { path: `sports/cricket/match/${matches[2].strimzo_id}`, name: matches[2].name };

const field = (page: Page, name: string) => page.getByPlaceholder(name, { exact: true }).last();
/** The button for the title itself, not for its trailer. */
const playButton = (page: Page) => button(page, /^Play(?! video)/);
const alertDialog = (page: Page) => page.getByRole('alertdialog');

/** As a guest, opens the App Store's payment sheet for a plan that includes the title or match at this path. */
async function openAppStoreAsGuest(page: Page, path: string) {
  await startWithLink(page, path, IPHONE);
  await button(page, /^Subscribe to Watch/).click();
  await button(page, /Subscribe Now$/)
    .first()
    .click();
  await button(page, /^Subscribe/).click();
  await button(page, 'Skip').click();
}

async function buyAsGuest(page: Page, server: SampleServer, { path, name } = MATCH) {
  const refusal = await server.override({
    path: 'content/v4.1/mobile/videoplayer/videoplayer',
    body: { success: false, status: 406, message: 'Content not allowed for non logged in user' },
  });
  await openAppStoreAsGuest(page, path);
  await button(page, 'Subscribe').click();
  await expect(heading(page, name)).toBeVisible();
  // Partners don't play anything for guests.
  await expect(button(page, /^Sign In/)).toBeVisible();
  await refusal.undo();
}

async function registerNumber(page: Page, server: SampleServer) {
  await field(page, 'Enter Email or Mobile Number').fill(PHONE_NUMBER);
  await button(page, 'Continue').click();
  await field(page, 'Enter OTP').fill((await server.waitForCodeMessage('SIGN_UP')).code);
  await button(page, 'Verify OTP').click();
  await expect(heading(page, 'Create Password')).toBeVisible();
}
const skipPassword = (page: Page) => page.getByText('Skip', { exact: true }).click();

async function signInAs(page: Page, emailOrNumber: string) {
  await field(page, 'Enter Email or Mobile Number').fill(emailOrNumber);
  await button(page, 'Continue').click();
  await field(page, 'Enter password or OTP').fill(PASSWORD);
  await button(page, 'Sign In').click();
}

const createAccount = (server: SampleServer, emailOrNumber: string) =>
  server.control('PUT', `accounts/${emailOrNumber}`, { clientId: USER_ID, name: 'Asha', password: PASSWORD });

for (const { title, action, signIn, reportDelay } of [
  {
    title: MATCH,
    action: 'registers a number',
    signIn: async (page: Page, server: SampleServer) => {
      await registerNumber(page, server);
      await skipPassword(page);
    },
    reportDelay: 500,
  },
  {
    title: MAX_PACK_FILM,
    action: 'signs in with Apple',
    signIn: async (page: Page) => {
      await button(page, 'Continue with Apple').click();
      await button(page, /Meera Kulkarni/).click();
    },
    reportDelay: 500,
  },
  {
    title: MATCH,
    action: 'signs in to an existing account by email',
    signIn: (page: Page) => signInAs(page, EMAIL),
    // On slow mobile data, reporting the plan can take longer than the sign-in waits for it.
    reportDelay: 6000,
  },
])
  test(
    `offers "Play" after a guest buys a plan and ${action}`,
    { tag: '@main' },
    async ({ page, server, consoleErrors }) => {
      await createAccount(server, EMAIL);
      await buyAsGuest(page, server, title);
      await server.override({ path: APP_STORE_REPORT_PATH, delay: reportDelay });
      await button(page, /^Sign In/).click();
      await signIn(page, server);
      await expect(heading(page, title.name)).toBeVisible();
      // The page must not even briefly offer a plan, because the user has already paid for one.
      const firstButton = button(page, /^(Play(?! video)|Subscribe to Watch)/);
      await firstButton.waitFor();
      expect(await firstButton.innerText()).toMatch(/^Play/);
      await expect(playButton(page)).toBeVisible();
      // The sign-on server returns 404 for unknown Apple users.
      removeErrorsWithCode(consoleErrors, '404');
    },
  );

test.describe('when a guest who bought Stadium Pack signs in', () => {
  async function buyAsGuestAndSignIn(page: Page, server: SampleServer, accountPlan: string) {
    await createAccount(server, EMAIL);
    await setUserPlan(server, { plan: accountPlan });
    await buyAsGuest(page, server);
    await button(page, /^Sign In/).click();
    await signInAs(page, EMAIL);
    await expect(heading(page, MATCH.name)).toBeVisible();
  }

  test("replaces their account's free pack", async ({ page, server, device }) => {
    await buyAsGuestAndSignIn(page, server, 'strimzo_one');
    await expect(playButton(page)).toBeVisible();
    expect(await device((phone) => phone.alerts.length)).toBe(0);
  });

  test("warns them only once about Apple's charges if their account has a bigger plan", async ({
    page,
    server,
    device,
  }) => {
    await buyAsGuestAndSignIn(page, server, 'strimzo_max');
    await expect(alertDialog(page)).toContainText(
      'already has Max Pack, so nothing changes there. Apple will keep charging you',
    );
    await button(page, 'Open Apple Account').click();
    expect(await device((phone) => phone.links.opened.at(-1))).toContain('apps.apple.com/account');

    await server.clearRequests();
    await page.goto('/?platform=ios');
    await expect(selectedTab(page)).toBeVisible();
    await server.waitForRequestTo(USER_PLANS_PATH);
    await page.waitForTimeout(1500);
    expect(await device((phone) => phone.alerts.length)).toBe(0);
    expect(await server.getRequests(APP_STORE_REPORT_PATH)).toEqual([]);
  });

  for (const [choice, expectResult] of [
    ['Switch to Stadium Pack', async (page: Page) => expect(playButton(page)).toBeVisible()],
    [
      'Keep Plus Pack',
      async (page: Page) => {
        await expect(alertDialog(page)).toContainText('Apple will keep charging you for the Stadium Pack');
        await button(page, 'Not Now').click();
        await expect(button(page, /^Upgrade/)).toBeVisible();
      },
    ],
  ] as const)
    test(`lets them choose between two plans with different services: "${choice}"`, async ({
      page,
      server,
    }) => {
      await buyAsGuestAndSignIn(page, server, 'strimzo_plus');
      await expect(alertDialog(page)).toContainText(
        'Only Stadium Pack has SonyLIV and Fuse+. Only Plus Pack has ZEE5',
      );
      await button(page, choice).click();
      await expectResult(page);
    });

  test('lets them switch from Plus Pack to Stadium Pack later without paying again', async ({
    page,
    server,
  }) => {
    const keepPlusPack = async () => {
      await button(page, 'Keep Plus Pack').click();
      await button(page, 'Not Now').click();
    };
    const chooseStadiumPack = () => button(page, 'Upgrade Now').last().click();
    await buyAsGuestAndSignIn(page, server, 'strimzo_plus');
    await keepPlusPack();
    await button(page, /^Upgrade/).click();
    await expect(text(page, /^You’ve already bought Stadium Pack on this iPhone/)).toBeVisible();
    await chooseStadiumPack();
    await keepPlusPack();
    await expect(
      text(page, 'Stadium Pack wasn’t added to your account, and you haven’t been charged again.'),
    ).toBeVisible();
    await chooseStadiumPack();
    await button(page, 'Switch to Stadium Pack').click();
    await expect(heading(page, MATCH.name)).toBeVisible();
    await expect(playButton(page)).toBeVisible();
  });
});

test('lets users switch from two plans to the one they bought as a guest', async ({
  page,
  server,
  device,
}) => {
  await createAccount(server, EMAIL);
  const plans = ['strimzo_mini', 'strimzo_sports'].map((code) => createSubscription(findPlan(code)));
  await server.control('PUT', `people/${USER_ID}`, { plans });
  await buyAsGuest(page, server, PLUS_PACK_FILM);
  await button(page, /^Sign In/).click();
  await signInAs(page, EMAIL);
  await expect(button(page, /^Upgrade/)).toBeVisible();
  // The alert waits while the trailer plays, so open another page.
  await device((phone) => phone.links.open('strimzo://mysubscription/'));
  await button(page, 'Keep Mini Pack and Stadium Pack').click();
  await button(page, 'Not Now').click();

  await button(page, 'View All Plans').click();
  await button(page, /^Plus Pack/).click();
  await expect(
    text(page, /^You’ve already bought Plus Pack on this iPhone, so you don’t need to pay/),
  ).toBeVisible();
  await button(page, /^Subscribe/).click();
  await button(page, 'Switch to Plus Pack').click();
  await expect(page.getByText('You have successfully upgraded to').first()).toBeVisible();
});

test("doesn't report a guest's refunded plan when they buy another", async ({ page, server }) => {
  await createAccount(server, EMAIL);
  await buyAsGuest(page, server);
  const { headers } = await server.waitForRequestTo(APP_STORE_REPORT_PATH);
  const guestId = headers.client_id;
  const { plans } = await server.control<{ plans: object[] }>('GET', `people/${guestId}`);
  await server.control('PUT', `people/${guestId}`, {
    plans: plans.map((plan) => ({ ...plan, status: 'cancelled' })),
  });
  await server.clearRequests();

  await button(page, /^Sign In/).click();
  await signInAs(page, EMAIL);
  await button(page, /^Subscribe to Watch/).click();
  await button(page, /Subscribe Now$/)
    .last()
    .click();
  await button(page, /^Subscribe/).click();
  await button(page, 'Subscribe').click();
  await expect(playButton(page)).toBeVisible();
  const reports = await server.getRequests(APP_STORE_REPORT_PATH);
  expect(reports.map(({ body }) => body)).toEqual([expect.objectContaining({ plan_code: 'strimzo_max' })]);
});

test('warns users who are paying for two plans if one includes the other', async ({
  page,
  server,
  device,
}) => {
  await createAccount(server, `91${PHONE_NUMBER}`);
  await setUserPlan(server, { plan: 'strimzo_mini' });
  await buyAsGuest(page, server, PLUS_PACK_FILM);
  await button(page, /^Sign In/).click();
  await signInAs(page, PHONE_NUMBER);
  await expect(playButton(page)).toBeVisible();
  // The alert waits while the trailer plays, so leave the page.
  await pressBackKey(device);
  await expect(alertDialog(page)).toContainText(
    'Plus Pack includes everything in Mini Pack, and you’re paying for both',
  );
  await button(page, 'OK').click();
  await startWithLink(page, 'strimzo://mysubscription/', IPHONE);
  await expect(button(page, 'Manage Subscription')).toHaveCount(2);
});

test("keeps a guest's plan through a sign-out and an outage", async ({ page, server, consoleErrors }) => {
  await buyAsGuest(page, server);
  await openHome(page, '/?platform=ios');
  await signOut(page, 'Home');
  const plansOutage = await server.override({ path: USER_PLANS_PATH, status: 503 });
  await startWithLink(page, 'profile', IPHONE);
  await registerNumber(page, server);
  await startWithLink(page, 'strimzo://plans/strimzo_sports', IPHONE);
  await button(page, /^Subscribe/).click();
  await expect(text(page, 'Something went wrong, please try again.')).toBeVisible();
  await plansOutage.undo();
  await startWithLink(page, MATCH.path, IPHONE);
  await expect(playButton(page)).toBeVisible();
  removeErrorsWithCode(consoleErrors, '503');
});

test.describe("when a parent approves a guest's plan after the guest has signed in", () => {
  test.beforeEach(async ({ server }) => createAccount(server, EMAIL));

  async function approveAfterSignIn(page: Page, device: RunOnDevice) {
    await openAppStoreAsGuest(page, MATCH.path);
    await button(page, 'Ask a parent').click();
    await expect(text(page, 'Waiting for approval')).toBeVisible();
    await startWithLink(page, 'profile', IPHONE);
    await signInAs(page, EMAIL);
    await expect(selectedTab(page, 'Premium')).toBeVisible();
    await device((phone) => phone.appStore.approve());
  }

  test('adds the plan to the account', async ({ page, server, device }) => {
    await approveAfterSignIn(page, device);
    await expect(text(page, /You have successfully subscribed to/).first()).toBeVisible();
    const { plans } = await server.control<{ plans: { name: string }[] }>('GET', `people/${USER_ID}`);
    expect(plans.map(({ name }) => name)).toEqual(['Stadium Pack']);
  });

  test("warns about Apple's charges if the account already has the same plan", async ({
    page,
    server,
    device,
  }) => {
    await setUserPlan(server, { plan: 'strimzo_sports' });
    await approveAfterSignIn(page, device);
    await expect(alertDialog(page)).toContainText('Apple will keep charging you for the Stadium Pack');
  });
});

test("adds a guest's plan to another account if the server refuses to add it to the first", async ({
  page,
  server,
  consoleErrors,
}) => {
  await buyAsGuest(page, server);
  await server.override({ path: APP_STORE_REPORT_PATH, status: 409 });
  await button(page, /^Sign In/).click();
  await registerNumber(page, server);
  await expect(alertDialog(page)).toContainText('we couldn’t add it to your account. You haven’t lost it');
  await button(page, 'OK').click();
  await skipPassword(page);
  await expect(button(page, /^Subscribe to Watch/)).toBeVisible();

  await openHome(page, '/?platform=ios');
  await signOut(page);
  await createAccount(server, `91${PHONE_NUMBER}`);
  await startWithLink(page, 'profile', IPHONE);
  await signInAs(page, PHONE_NUMBER);
  await expect(selectedTab(page, 'Premium')).toBeVisible();
  await startWithLink(page, MATCH.path, IPHONE);
  await expect(playButton(page)).toBeVisible();
  await expect(alertDialog(page)).toHaveCount(0);
  removeErrorsWithCode(consoleErrors, '409');
});
