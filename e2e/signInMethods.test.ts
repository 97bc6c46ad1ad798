import type { Page } from '@playwright/test';
import { actors, filmMakers } from '../sample-server/catalogue/people.mjs';
import { planWithCode } from '../sample-server/catalogue/plans.mjs';
import { titles } from '../sample-server/catalogue/titles.mjs';
import { genreNamed, genres, languages } from '../sample-server/catalogue/vocabulary.mjs';
import { subscriptionTo } from '../sample-server/content/plans.mjs';
import { expect, removeErrorsWithStatus, startWithLink, test, type SampleServer } from './app';
import { loadingIndicator, button, openMePage, selectedTab, tab, text } from './screen';
import { presetGuestWithPlan, GUEST_BUYER, signOut } from './signIn';

// However users sign in, the app then has everything that is theirs, at once and after a restart.

const NUMBER = '9876543210';
const PASSWORD = 'Monsoon7!';
const MEERA = '104857600000000000001';
const ASHA = 'kx-asha';
const SAVE = 'content/v3/mobile/user/auth/preferred-data';

// Skips titles with a different `id`, which only other servers use.
const [saved, liked, rated] = titles.filter(
  ({ content_type, id, _id }) => content_type === 'movie' && id === _id,
);
const PREFERENCES = {
  language_pref: languages[2]._id,
  genre_pref: genres[3]._id,
  provider_pref: '',
  cast_pref: actors[0].id,
  crew_pref: filmMakers[0].id,
  movie: { movie_likes: rated._id, movie_dislikes: '' },
  show: { show_likes: '', show_dislikes: '' },
};
const PLUS = subscriptionTo(planWithCode('strimzo_plus'));

type SignInMethod = (page: Page, server: SampleServer) => Promise<void>;

const field = (page: Page, name: string | RegExp) => page.getByPlaceholder(name, { exact: true });

async function enterNumber(page: Page) {
  await field(page, 'Enter Email or Mobile Number').last().fill(NUMBER);
  await button(page, 'Continue').click();
}
async function enterCode(page: Page, server: SampleServer, purpose = 'LOGIN') {
  await page.getByLabel('Enter OTP').fill((await server.waitForSms(purpose)).code);
  await button(page, 'Verify OTP').click();
}

async function signInWithPassword(page: Page) {
  await enterNumber(page);
  await field(page, 'Enter password or OTP').fill(PASSWORD);
  await button(page, 'Sign In').click();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
}

const byPassword: SignInMethod = async (page) => {
  await startWithLink(page, 'profile');
  await signInWithPassword(page);
};
const byCode: SignInMethod = async (page, server) => {
  await startWithLink(page, 'profile');
  await enterNumber(page);
  await button(page, 'Generate OTP').click();
  await field(page, 'Enter password or OTP').fill((await server.waitForSms('LOGIN')).code);
  await button(page, 'Sign In').click();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
};
const asBuyer: SignInMethod = async (page, server) => {
  await startWithLink(page, 'strimzo://plans/strimzo_max');
  await button(page, /^Subscribe/).click();
  await field(page, '10 Digits Mobile No').fill(NUMBER);
  await button(page, 'Proceed').click();
  await enterCode(page, server);
  // By then, the app knows the user's current plan, and asks before replacing it.
  await button(page, 'Not Now').click();
  await expect(async () => {
    await page.evaluate(() => window.device.backKey.press());
    await expect(selectedTab(page)).toBeVisible({ timeout: 2000 });
  }).toPass();
};
async function requestFreePack(page: Page, server: SampleServer, purpose: string) {
  await startWithLink(page, 'strimzo://plans/strimzo_one');
  await button(page, 'Try for Free').click();
  await field(page, '10 Digits Mobile No').fill(NUMBER);
  await field(page, 'Email id').fill('asha@example.in');
  await field(page, 'Your full name').fill('Asha');
  await button(page, 'Proceed').click();
  await enterCode(page, server, purpose);
}
const forFreePack: SignInMethod = async (page, server) => {
  await requestFreePack(page, server, 'LOGIN');
  await expect(page.getByText('You are already Subscribed with this number.')).toBeVisible();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
};
const forNewFreePack: SignInMethod = async (page, server) => {
  await requestFreePack(page, server, 'SIGN_UP');
  await button(page, 'Start Watching').click();
};
const forAlerts: SignInMethod = async (page, server) => {
  await page.goto('/');
  await openMePage(page);
  await button(page, 'Get Alerts On WhatsApp').click();
  await field(page, '10 Digits Mobile No').fill(NUMBER);
  await button(page, 'Proceed').click();
  await enterCode(page, server);
  await expect(page.getByText('Thank you for subscribing to alerts through WhatsApp!')).toBeVisible();
  // The back key returns to the tabs without requesting the plans.
  await page.evaluate(() => window.device.backKey.press());
  await expect(selectedTab(page, 'Premium')).toBeVisible();
};
const withSocialAccount =
  (label: string, more = ''): SignInMethod =>
  async (page) => {
    await startWithLink(page, 'profile', more);
    await button(page, label).click();
    await button(page, 'Cancel').click();
    await expect(page.getByText('Login is cancelled.')).toBeVisible();
    await expect(loadingIndicator(page)).toHaveCount(0);
    await button(page, label).click();
    await button(page, /Meera Kulkarni/).click();
    await expect(selectedTab(page, 'Home')).toBeVisible();
    await expect(loadingIndicator(page)).toHaveCount(0);
  };
const afterBuyingOnIPhone: SignInMethod = async (page) => {
  await presetGuestWithPlan(page);
  await page.goto('/?platform=ios');
  await openMePage(page);
  await button(page, 'Sign in to access all content').click();
  await signInWithPassword(page);
};
const registering =
  (makesUpPassword: boolean): SignInMethod =>
  async (page, server) => {
    await startWithLink(page, 'profile');
    await enterNumber(page);
    await enterCode(page, server, 'SIGN_UP');
    if (makesUpPassword) {
      await field(page, 'New Password').fill(PASSWORD);
      await button(page, 'Create Password').click();
      await expect(field(page, 'Enter password or OTP')).toBeVisible();
    } else {
      await page.getByText('Skip', { exact: true }).click();
      await expect(selectedTab(page, 'Premium')).toBeVisible();
    }
  };

/** Returns the user properties that Firebase has received so far. */
const getUserProperties = (page: Page) =>
  page.evaluate(() =>
    Object.fromEntries(
      window.device.analytics.firebase
        .filter(({ call }) => call === 'userProperty')
        .map(({ name, params }) => [name, params]),
    ),
  );

type ExpectedState = { plan?: string | RegExp; preferences?: Record<string, unknown>; titles?: string[] };

async function expectState(page: Page, server: SampleServer, { plan, preferences, titles }: ExpectedState) {
  await tab(page, 'Home').click();
  await expect(text(page, plan ?? 'SUBSCRIBE').first()).toBeVisible();
  const userSubscriptionStatus = plan ? 'subscribed' : 'non-subscribed';
  await expect
    .poll(() => getUserProperties(page))
    .toMatchObject({ userType: 'logged in', userSubscriptionStatus });

  const lists = () => page.evaluate(() => [localStorage.watchlist, localStorage.userProfile].join());
  for (const id of titles ?? []) await expect.poll(lists).toContain(id);

  await openMePage(page);
  await button(page, 'Manage Devices').click();
  await expect(page.getByText('(This Device)')).toBeVisible();
  await button(page, 'Back').click();

  await server.clearRequests();
  await button(page, 'My Genres').click();
  await button(page, 'Done').click();
  expect((await server.waitForRequestTo(SAVE, 'PUT')).body).toMatchObject(preferences ?? {});
  await button(page, 'Back').click();
}

test.afterEach(({ consoleErrors }) => {
  // An Apple user unknown to the service, and a second free pack.
  removeErrorsWithStatus(consoleErrors, '404');
  removeErrorsWithStatus(consoleErrors, '409');
});

const SUBSCRIBER = { plan: 'Plus Pack', preferences: PREFERENCES, titles: [saved._id, liked._id] };
const NUMBER_OF_ASHA = `91${NUMBER}`;

for (const [road, take, address] of [
  ['with a password', byPassword, NUMBER_OF_ASHA],
  ['with a code', byCode, NUMBER_OF_ASHA],
  ['on the way to a plan', asBuyer, NUMBER_OF_ASHA],
  ['for the free pack', forFreePack, NUMBER_OF_ASHA],
  ['for alerts on WhatsApp', forAlerts, NUMBER_OF_ASHA],
  ['with Google', withSocialAccount('Sign in with Google'), `G:${MEERA}`],
  ['with Facebook', withSocialAccount('Sign in with Facebook'), `F:${MEERA}`],
  [
    'with Apple',
    withSocialAccount('Continue with Apple', '&platform=ios'),
    `A:sample-referrer-000123.${MEERA}`,
  ],
  ['after buying as a guest on an iPhone', afterBuyingOnIPhone, NUMBER_OF_ASHA],
] as const)
  test(`loads all data of users who sign in ${road}`, { tag: '@main' }, async ({ page, server }) => {
    await server.control('PUT', `accounts/${encodeURIComponent(address)}`, {
      clientId: ASHA,
      name: 'Asha',
      password: PASSWORD,
    });
    const hasBoughtAsGuest = take === afterBuyingOnIPhone;
    await server.control('PUT', `people/${hasBoughtAsGuest ? GUEST_BUYER : ASHA}`, { plans: [PLUS] });
    await server.control('PUT', `people/${ASHA}`, {
      preferences: PREFERENCES,
      watchlist: [saved._id],
      likes: [liked._id],
    });
    await take(page, server);
    await expectState(page, server, SUBSCRIBER);
    await page.goto('/');
    await expectState(page, server, SUBSCRIBER);

    await signOut(page);
    // What remains here would be saved with the next user's preferences.
    await expect.poll(() => page.evaluate(() => localStorage.onboardingMovies)).not.toContain(rated._id);
    await expect
      .poll(() => getUserProperties(page))
      .toMatchObject({ userType: 'guest', userSubscriptionStatus: 'non-subscribed' });
  });

for (const [road, take, standing] of [
  ['and makes up a password', registering(true), {}],
  ['and skips the password', registering(false), {}],
  ['for the free pack', forNewFreePack, { plan: /DAYS TO GO/ }],
] as const)
  test(`keeps a user signed in who registers ${road}`, async ({ page, server }) => {
    await take(page, server);
    await page.goto('/');
    await expectState(page, server, standing);
  });

test.describe('a user with an account', () => {
  const PREFERENCES_OF = 'content/v3/mobile/user/auth/data/*';
  const PLANS = 'content/v4.1/mobile/plansubscribe/getusersubscription';
  const WRONG = 'Oops! Something went wrong. Please try again later.';

  test.beforeEach(async ({ server }) => {
    await server.control('PUT', `accounts/${NUMBER_OF_ASHA}`, {
      clientId: ASHA,
      name: 'Asha',
      password: PASSWORD,
    });
    await server.control('PUT', `people/${ASHA}`, {
      plans: [PLUS],
      preferences: PREFERENCES,
      watchlist: [saved._id],
      likes: [liked._id],
    });
  });
  test.afterEach(({ consoleErrors }) => void removeErrorsWithStatus(consoleErrors, '503'));

  test('receives everything later if the servers fail during the sign-in', async ({
    page,
    server,
    device,
  }) => {
    const outages = await Promise.all(
      [PREFERENCES_OF, PLANS, 'content/v3/mobile/watchlist/get-watchlist'].map((path) =>
        server.override({ path, status: 503 }),
      ),
    );
    await byPassword(page, server);
    await tab(page, 'Home').click();
    await expect(text(page, 'SUBSCRIBE').first()).toBeVisible();
    // A list that fails must not affect the others.
    await expect.poll(() => page.evaluate(() => localStorage.userProfile)).toContain(liked._id);

    await Promise.all(outages.map((outage) => outage.undo()));
    await device((phone) => phone.app.toBackground());
    await device((phone) => phone.app.toForeground());
    await expectState(page, server, SUBSCRIBER);
  });

  test('finds this phone among their devices, even if the app closed before it was registered', async ({
    page,
    server,
  }) => {
    const outage = await server.override({ path: 'content/v3/mobile/user/auth/login', status: 503 });
    await withSocialAccount('Sign in with Google')(page, server);
    await server.waitForRequestTo('content/v3/mobile/user/auth/login');
    await outage.undo();
    await page.goto('/');
    await openMePage(page);
    await button(page, 'Manage Devices').click();
    await expect(page.getByText('(This Device)')).toBeVisible();
  });

  test('keeps their choices from another device', async ({ page, server, device }) => {
    const chooseElsewhere = (genre: string) =>
      server.control('PUT', `people/${ASHA}`, {
        preferences: { ...PREFERENCES, genre_pref: genreNamed(genre)!._id },
      });
    await byPassword(page, server);
    await chooseElsewhere('Comedy');
    await page.goto('/');
    // Home checks whether the user's taste is known, and For You then saves it.
    await page.evaluate(() => localStorage.removeItem('ISONBOARDED'));
    await tab(page, 'Home').click();
    await expect.poll(() => page.evaluate(() => localStorage.ISONBOARDED)).toBe('true');
    await server.clearRequests();
    await tab(page, 'For You').click();
    const saved = await server.waitForRequestTo('content/v3/mobile/user/preferred-data', 'PUT');
    expect(saved.body).toMatchObject({ genre_pref: genreNamed('Comedy')!._id });

    await device((phone) => phone.app.toBackground());
    await chooseElsewhere('Horror');
    await device((phone) => phone.app.toForeground());
    await openMePage(page);
    await button(page, 'My Genres').click();
    await button(page, 'Done').click();
    expect((await server.waitForRequestTo(SAVE, 'PUT')).body).toMatchObject({
      genre_pref: genreNamed('Horror')!._id,
    });
  });

  test('leaves no choices behind for the next user', async ({ page, server }) => {
    await byPassword(page, server);
    await signOut(page);
    // A guest makes a choice, and then creates an account.
    await openMePage(page);
    await button(page, 'My Genres').click();
    await button(page, 'Comedy').click();
    await button(page, 'Done').click();
    await button(page, 'Sign In').click();
    await button(page, 'Sign in with Google').click();
    await button(page, /Meera Kulkarni/).click();
    const { body } = await server.waitForRequestTo(SAVE, 'PUT');
    expect(body).toMatchObject({ genre_pref: genreNamed('Comedy')!._id, cast_pref: '', crew_pref: '' });
    expect(body).not.toMatchObject({ language_pref: PREFERENCES.language_pref });
  });

  test('saves no preferences before their own have loaded', async ({ page, server }) => {
    const outage = await server.override({ path: PREFERENCES_OF, status: 503 });
    await byPassword(page, server);
    await openMePage(page);
    await button(page, 'My Genres').click();
    await button(page, 'Comedy').click();
    await button(page, 'Done').click();
    await expect(page.getByText(WRONG)).toBeVisible();
    expect(await server.requests(SAVE, 'PUT')).toEqual([]);

    await outage.undo();
    await button(page, 'Done').click();
    const { body } = await server.waitForRequestTo(SAVE, 'PUT');
    const genre_pref = [PREFERENCES.genre_pref, genreNamed('Comedy')!._id].join();
    expect(body).toMatchObject({ ...PREFERENCES, genre_pref });
  });

  test('keeps their preferences if they open For You while the sign-in hangs', async ({
    page,
    server,
    device,
  }) => {
    // If the request fails, guests count as onboarded.
    await server.override({ path: 'content/v3/mobile/user/data/*', status: 503 });
    await page.goto('/');
    await tab(page, 'Home').click();
    await server.waitForRequestTo('content/v3/mobile/user/data/*');
    await device((phone) => phone.links.open('https://www.strimzo.example/profile'));
    await enterNumber(page);
    const session = await server.override({ path: 'content/v3/mobile/user/auth/login', hold: true });
    await field(page, 'Enter password or OTP').fill(PASSWORD);
    await button(page, 'Sign In').click();
    await server.waitForRequestTo('content/v3/mobile/user/auth/login');
    await device((phone) => phone.links.open('strimzo://foryou'));
    await expect(selectedTab(page, 'For You')).toBeVisible();
    await page.waitForTimeout(1500);
    const { preferences } = await server.control<{ preferences: object }>('GET', `people/${ASHA}`);
    expect(preferences).toEqual(PREFERENCES);
    await session.release();
  });

  test('can request a code, press "Forgot your password?" by mistake, and still sign in', async ({
    page,
    server,
  }) => {
    await startWithLink(page, 'profile');
    await enterNumber(page);
    await button(page, 'Generate OTP').click();
    await server.waitForSms('LOGIN');
    await page.getByText('Forgot your password?').click();
    const { code } = await server.waitForSms('FORGET_PASSWORD');
    await button(page, 'Back').click();
    await field(page, 'Enter password or OTP').fill(code);
    await button(page, 'Sign In').click();
    await expect(selectedTab(page, 'Premium')).toBeVisible();
  });
});
