import type { Page } from '@playwright/test';
import { actors, filmmakers } from '../sample-server/catalogue/people.mjs';
import { findPlan } from '../sample-server/catalogue/plans.mjs';
import { titles } from '../sample-server/catalogue/titles.mjs';
import { findGenre, genres, languages } from '../sample-server/catalogue/languagesAndGenres.mjs';
import { createSubscription } from '../sample-server/content/plans.mjs';
import { expect, removeErrorsWithCode, startWithLink, test, type SampleServer } from './app';
import { USER_PLANS_PATH } from './plans';
import { button, loadingIndicator, openMePage, selectedTab, tab, text } from './screen';
import { GUEST_ID, seedGuestWithPlan, signOut } from './signIn';

// Whichever method users sign in with, the app loads all their data and still has it after a restart.

const PHONE_NUMBER = '9876543210';
const PASSWORD = 'Monsoon7!';
const SOCIAL_ID = '104857600000000000001';
const CLIENT_ID = 'kx-asha';
const SAVE_PREFERENCES_PATH = 'content/v3/mobile/user/auth/preferred-data';

// Skip titles whose `id` differs from `_id`, because some servers use one, and some the other.
const [savedFilm, likedFilm, ratedFilm] = titles.filter(
  ({ content_type, id, _id }) => content_type === 'movie' && id === _id,
);
const PREFERENCES = {
  language_pref: languages[2]._id,
  genre_pref: genres[3]._id,
  provider_pref: '',
  cast_pref: actors[0].id,
  crew_pref: filmmakers[0].id,
  movie: { movie_likes: ratedFilm._id, movie_dislikes: '' },
  show: { show_likes: '', show_dislikes: '' },
};
const PLUS_PACK = createSubscription(findPlan('strimzo_plus'));

type SignInMethod = (page: Page, server: SampleServer) => Promise<void>;

const field = (page: Page, name: string | RegExp) => page.getByPlaceholder(name, { exact: true });

async function enterNumber(page: Page) {
  await field(page, 'Enter Email or Mobile Number').last().fill(PHONE_NUMBER);
  await button(page, 'Continue').click();
}
async function enterCode(page: Page, server: SampleServer, purpose = 'LOGIN') {
  await page.getByLabel('Enter OTP').fill((await server.waitForCodeMessage(purpose)).code);
  await button(page, 'Verify OTP').click();
}

async function enterNumberAndPassword(page: Page) {
  await enterNumber(page);
  await field(page, 'Enter password or OTP').fill(PASSWORD);
  await button(page, 'Sign In').click();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
}

const signInWithPassword: SignInMethod = async (page) => {
  await startWithLink(page, 'profile');
  await enterNumberAndPassword(page);
};
const signInWithCode: SignInMethod = async (page, server) => {
  await startWithLink(page, 'profile');
  await enterNumber(page);
  await button(page, 'Generate OTP').click();
  await field(page, 'Enter password or OTP').fill((await server.waitForCodeMessage('LOGIN')).code);
  await button(page, 'Sign In').click();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
};
const signInWhileBuying: SignInMethod = async (page, server) => {
  await startWithLink(page, 'strimzo://plans/strimzo_max');
  await button(page, /^Subscribe/).click();
  await field(page, '10 Digits Mobile No').fill(PHONE_NUMBER);
  await button(page, 'Proceed').click();
  await enterCode(page, server);
  // The app has now loaded the user's current plan, and asks before replacing it.
  await button(page, 'Not Now').click();
  await expect(async () => {
    await page.evaluate(() => window.device.backKey.press());
    await expect(selectedTab(page)).toBeVisible({ timeout: 2000 });
  }).toPass();
};
async function requestFreePack(page: Page, server: SampleServer, codePurpose: string) {
  await startWithLink(page, 'strimzo://plans/strimzo_one');
  await button(page, 'Try for Free').click();
  await field(page, '10 Digits Mobile No').fill(PHONE_NUMBER);
  await field(page, 'Email id').fill('asha@example.in');
  await field(page, 'Your full name').fill('Asha');
  await button(page, 'Proceed').click();
  await enterCode(page, server, codePurpose);
}
const signInForFreePack: SignInMethod = async (page, server) => {
  await requestFreePack(page, server, 'LOGIN');
  await expect(page.getByText('You are already Subscribed with this number.')).toBeVisible();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
};
const registerForFreePack: SignInMethod = async (page, server) => {
  await requestFreePack(page, server, 'SIGN_UP');
  await button(page, 'Start Watching').click();
};
const signInForWhatsAppAlerts: SignInMethod = async (page, server) => {
  await page.goto('/');
  await openMePage(page);
  await button(page, 'Get Alerts On WhatsApp').click();
  await field(page, '10 Digits Mobile No').fill(PHONE_NUMBER);
  await button(page, 'Proceed').click();
  await enterCode(page, server);
  await expect(page.getByText('Thank you for subscribing to alerts through WhatsApp!')).toBeVisible();
  // Return with the back key, because it doesn't request the plans. Signing in must have loaded them.
  await page.evaluate(() => window.device.backKey.press());
  await expect(selectedTab(page, 'Premium')).toBeVisible();
};
const createSocialSignIn =
  (label: string, extraQuery = ''): SignInMethod =>
  async (page) => {
    await startWithLink(page, 'profile', extraQuery);
    await button(page, label).click();
    await button(page, 'Cancel').click();
    await expect(page.getByText('Login is cancelled.')).toBeVisible();
    await expect(loadingIndicator(page)).toHaveCount(0);
    await button(page, label).click();
    await button(page, /Meera Kulkarni/).click();
    await expect(selectedTab(page, 'Home')).toBeVisible();
    await expect(loadingIndicator(page)).toHaveCount(0);
  };
const signInAfterBuyingAsGuest: SignInMethod = async (page) => {
  await seedGuestWithPlan(page);
  await page.goto('/?platform=ios');
  await openMePage(page);
  await button(page, 'Sign in to access all content').click();
  await enterNumberAndPassword(page);
};
async function registerNumber(page: Page, server: SampleServer) {
  await startWithLink(page, 'profile');
  await enterNumber(page);
  await enterCode(page, server, 'SIGN_UP');
}
const registerWithPassword: SignInMethod = async (page, server) => {
  await registerNumber(page, server);
  await field(page, 'New Password').fill(PASSWORD);
  await button(page, 'Create Password').click();
  await expect(field(page, 'Enter password or OTP')).toBeVisible();
};
const registerWithoutPassword: SignInMethod = async (page, server) => {
  await registerNumber(page, server);
  await page.getByText('Skip', { exact: true }).click();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
};

const getUserProperties = (page: Page) =>
  page.evaluate(() =>
    Object.fromEntries(
      window.device.analytics.firebase
        .filter(({ call }) => call === 'userProperty')
        .map(({ name, params }) => [name, params]),
    ),
  );

type ExpectedUserData = {
  plan?: string | RegExp;
  preferences?: Record<string, unknown>;
  titleIds?: string[];
};

async function expectUserData(
  page: Page,
  server: SampleServer,
  { plan, preferences, titleIds }: ExpectedUserData,
) {
  await tab(page, 'Home').click();
  await expect(text(page, plan ?? 'SUBSCRIBE').first()).toBeVisible();
  const userSubscriptionStatus = plan ? 'subscribed' : 'non-subscribed';
  await expect
    .poll(() => getUserProperties(page))
    .toMatchObject({ userType: 'logged in', userSubscriptionStatus });

  const getSavedLists = () => page.evaluate(() => [localStorage.watchlist, localStorage.userProfile].join());
  for (const id of titleIds ?? []) await expect.poll(getSavedLists).toContain(id);

  await openMePage(page);
  await button(page, 'Manage Devices').click();
  await expect(page.getByText('(This Device)')).toBeVisible();
  await button(page, 'Back').click();

  await server.clearRequests();
  await button(page, 'My Genres').click();
  await button(page, 'Done').click();
  expect((await server.waitForRequestTo(SAVE_PREFERENCES_PATH, 'PUT')).body).toMatchObject(preferences ?? {});
  await button(page, 'Back').click();
}

test.afterEach(({ consoleErrors }) => {
  // The sign-on server returns 404 for unknown Apple users.
  removeErrorsWithCode(consoleErrors, '404');
  // The server refuses a second free pack with 409.
  removeErrorsWithCode(consoleErrors, '409');
});

const SUBSCRIBER_DATA = {
  plan: 'Plus Pack',
  preferences: PREFERENCES,
  titleIds: [savedFilm._id, likedFilm._id],
};
const PHONE_ACCOUNT_KEY = `91${PHONE_NUMBER}`;

for (const [situation, signInUser, accountKey] of [
  ['with a password', signInWithPassword, PHONE_ACCOUNT_KEY],
  ['with a code', signInWithCode, PHONE_ACCOUNT_KEY],
  ['while buying a plan', signInWhileBuying, PHONE_ACCOUNT_KEY],
  ['to get the free pack', signInForFreePack, PHONE_ACCOUNT_KEY],
  ['to get WhatsApp alerts', signInForWhatsAppAlerts, PHONE_ACCOUNT_KEY],
  ['with Google', createSocialSignIn('Sign in with Google'), `G:${SOCIAL_ID}`],
  ['with Facebook', createSocialSignIn('Sign in with Facebook'), `F:${SOCIAL_ID}`],
  [
    'with Apple',
    createSocialSignIn('Continue with Apple', '&platform=ios'),
    `A:sample-referrer-000123.${SOCIAL_ID}`,
  ],
  ['after buying a plan as a guest on an iPhone', signInAfterBuyingAsGuest, PHONE_ACCOUNT_KEY],
] as const)
  test(`loads the user's data when they sign in ${situation}`, { tag: '@main' }, async ({ page, server }) => {
    await server.control('PUT', `accounts/${encodeURIComponent(accountKey)}`, {
      clientId: CLIENT_ID,
      name: 'Asha',
      password: PASSWORD,
    });
    const hasBoughtAsGuest = signInUser === signInAfterBuyingAsGuest;
    await server.control('PUT', `people/${hasBoughtAsGuest ? GUEST_ID : CLIENT_ID}`, { plans: [PLUS_PACK] });
    await server.control('PUT', `people/${CLIENT_ID}`, {
      preferences: PREFERENCES,
      watchlist: [savedFilm._id],
      likes: [likedFilm._id],
    });
    await signInUser(page, server);
    await expectUserData(page, server, SUBSCRIBER_DATA);
    await page.goto('/');
    await expectUserData(page, server, SUBSCRIBER_DATA);

    await signOut(page);
    // Titles that remain in storage would be saved with the next user's preferences.
    await expect.poll(() => page.evaluate(() => localStorage.onboardingMovies)).not.toContain(ratedFilm._id);
    await expect
      .poll(() => getUserProperties(page))
      .toMatchObject({ userType: 'guest', userSubscriptionStatus: 'non-subscribed' });
  });

for (const [situation, register, expectedData] of [
  ['with a password', registerWithPassword, {}],
  ['without a password', registerWithoutPassword, {}],
  ['to get the free pack', registerForFreePack, { plan: /DAYS TO GO/ }],
] as const)
  test(`keeps users signed in after they register ${situation}`, async ({ page, server }) => {
    await register(page, server);
    await page.goto('/');
    await expectUserData(page, server, expectedData);
  });

test.describe('with an existing account', () => {
  const LOAD_PREFERENCES_PATH = 'content/v3/mobile/user/auth/data/*';
  const SESSION_PATH = 'content/v3/mobile/user/auth/login';
  const GENERIC_ERROR = 'Oops! Something went wrong. Please try again later.';

  test.beforeEach(async ({ server }) => {
    await server.control('PUT', `accounts/${PHONE_ACCOUNT_KEY}`, {
      clientId: CLIENT_ID,
      name: 'Asha',
      password: PASSWORD,
    });
    await server.control('PUT', `people/${CLIENT_ID}`, {
      plans: [PLUS_PACK],
      preferences: PREFERENCES,
      watchlist: [savedFilm._id],
      likes: [likedFilm._id],
    });
  });
  test.afterEach(({ consoleErrors }) => void removeErrorsWithCode(consoleErrors, '503'));

  test("loads the user's data later if the servers fail during sign-in", async ({ page, server, device }) => {
    const outages = await Promise.all(
      [LOAD_PREFERENCES_PATH, USER_PLANS_PATH, 'content/v3/mobile/watchlist/get-watchlist'].map((path) =>
        server.override({ path, status: 503 }),
      ),
    );
    await signInWithPassword(page, server);
    await tab(page, 'Home').click();
    await expect(text(page, 'SUBSCRIBE').first()).toBeVisible();
    // A list that fails to load must not affect the others.
    await expect.poll(() => page.evaluate(() => localStorage.userProfile)).toContain(likedFilm._id);

    await Promise.all(outages.map((outage) => outage.undo()));
    await device((phone) => phone.app.toBackground());
    await device((phone) => phone.app.toForeground());
    await expectUserData(page, server, SUBSCRIBER_DATA);
  });

  test('registers the phone at the next launch if registration failed during sign-in', async ({
    page,
    server,
  }) => {
    const outage = await server.override({ path: SESSION_PATH, status: 503 });
    await createSocialSignIn('Sign in with Google')(page, server);
    await server.waitForRequestTo(SESSION_PATH);
    await outage.undo();
    await page.goto('/');
    await openMePage(page);
    await button(page, 'Manage Devices').click();
    await expect(page.getByText('(This Device)')).toBeVisible();
  });

  test("doesn't overwrite preferences that were saved on another device", async ({
    page,
    server,
    device,
  }) => {
    const chooseOnOtherDevice = (genre: string) =>
      server.control('PUT', `people/${CLIENT_ID}`, {
        preferences: { ...PREFERENCES, genre_pref: findGenre(genre)!._id },
      });
    await signInWithPassword(page, server);
    await chooseOnOtherDevice('Comedy');
    await page.goto('/');
    // For You only saves the preferences of onboarded users, so wait until Home has marked this one as onboarded.
    await page.evaluate(() => localStorage.removeItem('ISONBOARDED'));
    await tab(page, 'Home').click();
    await expect.poll(() => page.evaluate(() => localStorage.ISONBOARDED)).toBe('true');
    await server.clearRequests();
    await tab(page, 'For You').click();
    const saveRequest = await server.waitForRequestTo('content/v3/mobile/user/preferred-data', 'PUT');
    expect(saveRequest.body).toMatchObject({ genre_pref: findGenre('Comedy')!._id });

    await device((phone) => phone.app.toBackground());
    await chooseOnOtherDevice('Horror');
    await device((phone) => phone.app.toForeground());
    await openMePage(page);
    await button(page, 'My Genres').click();
    await button(page, 'Done').click();
    expect((await server.waitForRequestTo(SAVE_PREFERENCES_PATH, 'PUT')).body).toMatchObject({
      genre_pref: findGenre('Horror')!._id,
    });
  });

  test('leaves no preferences behind for the next user', async ({ page, server }) => {
    await signInWithPassword(page, server);
    await signOut(page);
    // A guest chooses a genre, and then creates an account.
    await openMePage(page);
    await button(page, 'My Genres').click();
    await button(page, 'Comedy').click();
    await button(page, 'Done').click();
    await button(page, 'Sign In').click();
    await button(page, 'Sign in with Google').click();
    await button(page, /Meera Kulkarni/).click();
    const { body } = await server.waitForRequestTo(SAVE_PREFERENCES_PATH, 'PUT');
    expect(body).toMatchObject({ genre_pref: findGenre('Comedy')!._id, cast_pref: '', crew_pref: '' });
    expect(body).not.toMatchObject({ language_pref: PREFERENCES.language_pref });
  });

  test("doesn't save preferences before the account's preferences have loaded", async ({ page, server }) => {
    const outage = await server.override({ path: LOAD_PREFERENCES_PATH, status: 503 });
    await signInWithPassword(page, server);
    await openMePage(page);
    await button(page, 'My Genres').click();
    await button(page, 'Comedy').click();
    await button(page, 'Done').click();
    await expect(page.getByText(GENERIC_ERROR)).toBeVisible();
    expect(await server.getRequests(SAVE_PREFERENCES_PATH, 'PUT')).toEqual([]);

    await outage.undo();
    await button(page, 'Done').click();
    const { body } = await server.waitForRequestTo(SAVE_PREFERENCES_PATH, 'PUT');
    const genre_pref = [PREFERENCES.genre_pref, findGenre('Comedy')!._id].join();
    expect(body).toMatchObject({ ...PREFERENCES, genre_pref });
  });

  test("keeps the account's preferences if the user opens For You during sign-in", async ({
    page,
    server,
    device,
  }) => {
    // If this request fails, the app treats guests as onboarded.
    await server.override({ path: 'content/v3/mobile/user/data/*', status: 503 });
    await page.goto('/');
    await tab(page, 'Home').click();
    await server.waitForRequestTo('content/v3/mobile/user/data/*');
    await device((phone) => phone.links.open('https://www.strimzo.example/profile'));
    await enterNumber(page);
    const heldResponse = await server.override({ path: SESSION_PATH, hold: true });
    await field(page, 'Enter password or OTP').fill(PASSWORD);
    await button(page, 'Sign In').click();
    await server.waitForRequestTo(SESSION_PATH);
    await device((phone) => phone.links.open('strimzo://foryou'));
    await expect(selectedTab(page, 'For You')).toBeVisible();
    await page.waitForTimeout(1500);
    const { preferences } = await server.control<{ preferences: object }>('GET', `people/${CLIENT_ID}`);
    expect(preferences).toEqual(PREFERENCES);
    await heldResponse.release();
  });

  test('signs in with a code that was sent for "Forgot your password?"', async ({ page, server }) => {
    await startWithLink(page, 'profile');
    await enterNumber(page);
    await button(page, 'Generate OTP').click();
    await server.waitForCodeMessage('LOGIN');
    await page.getByText('Forgot your password?').click();
    const { code } = await server.waitForCodeMessage('FORGET_PASSWORD');
    await button(page, 'Back').click();
    await field(page, 'Enter password or OTP').fill(code);
    await button(page, 'Sign In').click();
    await expect(selectedTab(page, 'Premium')).toBeVisible();
  });
});
