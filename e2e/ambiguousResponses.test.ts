import type { Page } from '@playwright/test';
import { services } from '../sample-server/catalogue/services.mjs';
import { matches } from '../sample-server/catalogue/sports.mjs';
import { toShortTitleRecord, titles, findTitle } from '../sample-server/catalogue/titles.mjs';
import { findGenre } from '../sample-server/catalogue/languagesAndGenres.mjs';
import {
  returnHoursLater,
  expect,
  pressBackKey,
  removeErrorsWithCode,
  RETRY_TIMEOUT,
  startWithLink,
  test,
  type Override,
  type SampleServer,
} from './app';
import { CANCELLATION_PATH, FILM_LINK, USER_PLANS_PATH } from './plans';
import { button, card, feed, openMePage, selectedTab, tab, text } from './screen';
import { signIn, USER_TOKEN, USER_ID } from './signIn';

// Servers and gateways say "not found", "refused" and "temporarily unavailable" in many ways. The unit tests in
// `src/api/effectiveStatus.test.ts` cover what each response means. These tests cover what users would lose if the app
// misunderstood a response.

const SESSION_PATH = 'content/v3/mobile/user/auth/login';
const PREFERENCES_PATH = 'content/v3/mobile/user/auth/data/:id';
const FEED_PATH = 'content/v2.1/mobile/re/filter/foryou';
const SEARCH_PATH = 'content/v4/mobile/search/all';
const WATCHLIST_PATH = 'content/v3/mobile/watchlist/get-watchlist';
const LIKE_PATH = 'content/v3/mobile/like/add-like';
const RESUME_POINT_PATH = 'content/v3.1/mobile/mediaprogress';
const ADD_TO_WATCHLIST_PATH = 'content/v3/mobile/watchlist/add-watchlist';

const { strimzo_id } = findTitle(FILM_LINK);

const TIMED_OUT = { errorMessage: 'Task timed out after 10.01 seconds' };
const NOT_FOUND_PAGE = { status: 404, body: '<html><body><h1>404 Not Found</h1></body></html>' };
const GATEWAY_404 = { status: 404, body: 'default backend - 404' };

/** Long enough for an unwanted effect to appear, in milliseconds. */
const SETTLE_TIME = 1500;

type UserRecord = {
  preferences: Record<string, string>;
  likes: string[];
  watchlist: string[];
  progress: Record<string, { progress: number } | undefined>;
};
const fetchUserRecord = (server: SampleServer) => server.control<UserRecord>('GET', `people/${USER_ID}`);

const LOAD_ERROR = /^(Something went wrong|.*could not be loaded|We couldn’t load)/;
const createLinkOpener = (link: string) => (page: Page) => startWithLink(page, link);
const startAndSearch = async (page: Page) => {
  await page.goto('/');
  await tab(page, 'Search').click();
  await page.getByRole('searchbox').fill('raat');
};
const openWatchlist = async (page: Page) => {
  await page.goto('/');
  await openMePage(page);
  await text(page, 'Asha').click();
  await tab(page, 'Watchlist').click();
};

type LoadFailure = {
  content: string;
  path: string;
  open: (page: Page) => Promise<unknown>;
  failure: Omit<Override, 'path'>;
  expectedText: string;
};
const loadFailures: LoadFailure[] = [
  {
    content: 'search results',
    path: SEARCH_PATH,
    open: startAndSearch,
    failure: { body: TIMED_OUT },
    expectedText: 'Raat Pali',
  },
  {
    content: 'the plans on sale',
    path: 'content/v2.1/web/subscriptionplans/getplans',
    open: createLinkOpener('strimzo://plans/'),
    failure: { body: { success: false } },
    expectedText: 'Plus Pack',
  },
  {
    content: 'a title',
    path: 'content/v3.1/mobile/movie/seo/url',
    open: createLinkOpener(FILM_LINK),
    failure: NOT_FOUND_PAGE,
    expectedText: 'Teesri Ghanti',
  },
  {
    content: 'a person',
    path: 'content/v3.1/mobile/cast/seo/url/people',
    open: createLinkOpener('strimzo://people/neel-lindqvist'),
    failure: GATEWAY_404,
    expectedText: 'Neel Lindqvist',
  },
  {
    content: 'an article',
    path: 'content/v2/web/review/seo/url',
    open: createLinkOpener('strimzo://review/raat-pali/13aead85fa5217af157fd533'),
    failure: NOT_FOUND_PAGE,
    expectedText: 'What works, and what does not',
  },
  {
    content: 'a match',
    path: 'content/v3.1/web/tournaments/sports-details',
    open: createLinkOpener(`strimzo://sports/cricket/match/${matches[0].strimzo_id}`),
    failure: GATEWAY_404,
    expectedText: matches[0].name,
  },
  {
    content: 'a watchlist on a new phone',
    path: WATCHLIST_PATH,
    open: openWatchlist,
    failure: GATEWAY_404,
    expectedText: titles[0].name,
  },
];
for (const { content, path, open, failure, expectedText } of loadFailures)
  test(`offers to retry after failing to load ${content}`, async ({ page, server, consoleErrors }) => {
    await server.control('PUT', `people/${USER_ID}`, { watchlist: [titles[0]._id] });
    await signIn(page, server);
    const outage = await server.override({ path, ...failure });
    await open(page);
    await expect(text(page, LOAD_ERROR)).toBeVisible();
    const retryButton = button(page, 'Try Again');
    await expect(retryButton).toBeVisible();
    await outage.undo();
    await expect(async () => {
      // Some pages also retry automatically, so the button may already be gone.
      if (await retryButton.isVisible()) await retryButton.click({ timeout: 5000 });
      await expect(text(page, expectedText).first()).toBeVisible({ timeout: 5000 });
    }).toPass();
    removeErrorsWithCode(consoleErrors, '404');
  });

for (const [meaning, path, open, message] of [
  ['no search results', SEARCH_PATH, startAndSearch, 'We could not find any content for'],
  ['an empty watchlist', WATCHLIST_PATH, openWatchlist, /Your watchlist is empty|Save it now, love it later/],
] as const)
  test(`treats the response "null" as ${meaning}`, async ({ page, server }) => {
    await signIn(page, server);
    await server.override({ path, body: 'null' });
    await open(page);
    await expect(text(page, message)).toBeVisible();
  });

test('loads the next page of For You after a failed attempt', async ({ page, server }) => {
  await page.goto('/');
  await tab(page, 'For You').click();
  await expect(card(page, 'The Monsoon Ledger').first()).toBeVisible();
  const nextFilm = {
    ...toShortTitleRecord(findTitle(FILM_LINK)),
    _id: 'next',
    id: 'next',
    strimzo_id: 'next',
    name: 'The next film',
  };
  await server.override({ path: FEED_PATH, body: { result: [nextFilm], currentPage: 2, nextPage: 0 } });
  const outage = await server.override({ path: FEED_PATH, body: TIMED_OUT });
  await page.mouse.move(180, 500);
  await expect(async () => {
    await page.mouse.wheel(0, 1500);
    // Other tabs call the same endpoint, but never for page 2.
    const requestedPages = (await server.getRequests(FEED_PATH)).map(
      ({ body }) => (body as { page?: number }).page,
    );
    expect(requestedPages).toContain(2);
  }).toPass();
  await page.waitForTimeout(SETTLE_TIME);
  await outage.undo();
  // Only scroll down, because scrolling up at the top would refresh the list.
  await expect(async () => {
    await page.mouse.wheel(0, 600);
    await expect(feed(page).getByText('The next film', { exact: true })).toBeVisible({ timeout: 500 });
  }).toPass({ timeout: RETRY_TIMEOUT });
});

test("doesn't ask subscribers to subscribe if their plans fail to reload", async ({
  page,
  server,
  device,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await startWithLink(page, FILM_LINK);
  await expect(button(page, 'Play Teesri Ghanti')).toBeVisible();
  await device((phone) => phone.app.toBackground());
  const outage = await server.override({ path: USER_PLANS_PATH, body: { status: 500 } });
  await server.clearRequests();
  await device((phone) => phone.app.toForeground());
  await server.waitForRequestTo(USER_PLANS_PATH);
  await page.waitForTimeout(SETTLE_TIME);
  await expect(button(page, /^Subscribe/)).toHaveCount(0);
  await outage.undo();
  await button(page, 'Play Teesri Ghanti').click({ timeout: RETRY_TIMEOUT });
  await expect(page.locator('video')).toBeVisible();
});

test('confirms a cancellation only after the server has accepted it', async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_mini' });
  await startWithLink(page, 'strimzo://mysubscription/');
  await button(page, 'Manage Subscription').click();
  await button(page, 'Cancel Membership').click();
  const outages = await Promise.all(
    [CANCELLATION_PATH, USER_PLANS_PATH].map((path) => server.override({ path, body: TIMED_OUT })),
  );
  await button(page, 'Cancel Membership').last().click();
  await button(page, 'Yes').click();
  await expect(text(page, /please try again/)).toBeVisible();
  await expect(text(page, /^Your membership has been cancelled/)).toHaveCount(0);
  await Promise.all(outages.map(({ undo }) => undo()));
  await button(page, 'Cancel Membership').last().click();
  await button(page, 'Yes').click();
  await expect(text(page, /^Your membership has been cancelled/)).toBeVisible({ timeout: RETRY_TIMEOUT });
});

async function signInWithPassword(page: Page, server: SampleServer) {
  const account = { clientId: USER_ID, name: 'Asha', password: 'Monsoon7!' };
  await server.control('PUT', 'accounts/919876543210', account);
  await startWithLink(page, 'profile');
  await page.getByPlaceholder('Enter Email or Mobile Number').last().fill('9876543210');
  await button(page, 'Continue').click();
  await page.getByPlaceholder('Enter password or OTP').last().fill(account.password);
  await button(page, 'Sign In').click();
}

async function selectComedy(page: Page) {
  await openMePage(page);
  await text(page, 'My Genres').click();
  await button(page, 'Comedy').click();
}

for (const [source, failure] of [
  ['the server', { body: { success: false } }],
  ['a gateway', { status: 404, body: '404 page not found\n' }],
] as const)
  test(`doesn't overwrite preferences from other devices after an error from ${source}`, async ({
    page,
    server,
    consoleErrors,
  }) => {
    const savedPreferences = { language_pref: '', genre_pref: '', provider_pref: services[0].id };
    await server.control('PUT', `people/${USER_ID}`, { preferences: savedPreferences });
    const outage = await server.override({ path: PREFERENCES_PATH, ...failure });
    await signInWithPassword(page, server);
    await expect(selectedTab(page, 'Premium')).toBeVisible();
    await selectComedy(page);
    const error = text(page, /went wrong|try again/i);
    // Wait for any error from the sign-in to disappear.
    await expect(error).toHaveCount(0);
    await button(page, 'Done').click();
    await expect(error).toBeVisible();
    expect((await fetchUserRecord(server)).preferences).toMatchObject(savedPreferences);
    await outage.undo();
    await button(page, 'Done').click();
    const expectedPreferences = { provider_pref: services[0].id, genre_pref: findGenre('Comedy')!._id };
    await expect
      .poll(async () => (await fetchUserRecord(server)).preferences, { timeout: RETRY_TIMEOUT })
      .toMatchObject(expectedPreferences);
    removeErrorsWithCode(consoleErrors, '404');
  });

test("doesn't show a like that the server failed to save", async ({ page, server }) => {
  await signIn(page, server);
  await page.goto('/');
  await tab(page, 'For You').click();
  const outage = await server.override({ path: LIKE_PATH, body: { statusCode: 500 } });
  const likeButton = feed(page).getByRole('button', { name: 'Like', exact: true }).first();
  const unlikeButton = feed(page).getByRole('button', { name: 'Unlike', exact: true });
  await likeButton.click();
  await server.waitForRequestTo(LIKE_PATH);
  await page.waitForTimeout(SETTLE_TIME);
  await expect(unlikeButton.or(text(page, /^You Liked/i))).toHaveCount(0, { timeout: 1000 });
  await outage.undo();
  await likeButton.click();
  await expect(unlikeButton).toHaveCount(1);
  expect((await fetchUserRecord(server)).likes).toHaveLength(1);
});

async function playFilm(page: Page, server: SampleServer) {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await startWithLink(page, FILM_LINK);
  await button(page, /^(Resume|Play(?! video))/).click();
  await expect.poll(() => getPosition(page)).toBeGreaterThan(1);
}
const getPosition = (page: Page) => page.evaluate(() => document.querySelector('video')?.currentTime ?? 0);
const fetchSavedPosition = async (server: SampleServer) =>
  (await fetchUserRecord(server)).progress[strimzo_id]?.progress;

test('keeps the resume point saved by another phone, even if this phone fails to load it', async ({
  page,
  server,
}) => {
  const progress = { [strimzo_id]: { strimzo_id, progress: 40, duration: 60 } };
  await server.control('PUT', `people/${USER_ID}`, { progress });
  const outage = await server.override({ path: RESUME_POINT_PATH, method: 'GET', body: { status: 500 } });
  await playFilm(page, server);
  // Play so slowly that only a seek can reach the resume point.
  await page.evaluate(() => (document.querySelector('video')!.playbackRate = 0.1));
  await page.waitForTimeout(SETTLE_TIME);
  expect(await fetchSavedPosition(server)).toBe(40);
  await outage.undo();
  await expect.poll(() => getPosition(page), { timeout: RETRY_TIMEOUT }).toBeGreaterThan(35);
  expect(await fetchSavedPosition(server)).toBeGreaterThan(30);
});

for (const [content, response] of [
  ['nothing', { status: 204 }],
  ['"null"', { body: 'null' }],
  ['"Not Found"', { status: 404, body: 'Not Found' }],
] as const)
  test(`saves a film's progress after the server returns ${content} for its resume point`, async ({
    page,
    server,
    device,
    consoleErrors,
  }) => {
    await server.override({ path: RESUME_POINT_PATH, method: 'GET', ...response });
    await playFilm(page, server);
    await page.evaluate(() => (document.querySelector('video')!.currentTime = 9));
    await expect.poll(() => getPosition(page)).toBeGreaterThan(10);
    await pressBackKey(device);
    await expect.poll(() => fetchSavedPosition(server)).toBeGreaterThan(3);
    removeErrorsWithCode(consoleErrors, '404');
  });

/** Creates the body of a refusal with status 200. Its message is meant for the user, so the app must not rely on it. */
const createRefusal = (message: string) => ({ success: false, message });

test('sells a plan when the server says "User is not subscribed"', async ({ page, server }) => {
  await signIn(page, server);
  await server.override({ path: USER_PLANS_PATH, body: createRefusal('User is not subscribed') });
  await startWithLink(page, 'strimzo://plans/strimzo_plus');
  await button(page, /^Subscribe/).click();
  await expect(page.getByRole('dialog', { name: 'Strimzo' })).toContainText('₹799.00');
});

test('offers plans after a cancellation if the server says "User is not subscribed"', async ({
  page,
  server,
}) => {
  await page.clock.install();
  await signIn(page, server, { plan: 'strimzo_mini' });
  await startWithLink(page, 'strimzo://mysubscription/');
  await button(page, 'Manage Subscription').click();
  await button(page, 'Cancel Membership').click();
  await server.override({ path: USER_PLANS_PATH, body: createRefusal('User is not subscribed') });
  await button(page, 'Cancel Membership').last().click();
  await button(page, 'Yes').click();
  await expect(text(page, /^Your membership has been cancelled/)).toBeVisible();
  await tab(page, 'Premium').click();
  const subscribeButton = button(page, 'SUBSCRIBE');
  await expect(subscribeButton).toHaveCount(0);
  // The refusal could also mean that the server has failed, so the app checks a few more times.
  await expect(async () => {
    await page.clock.runFor(10_000);
    await expect(subscribeButton).toBeVisible({ timeout: 500 });
  }).toPass();
});

test('clears For You when the server finds no titles in the new language', async ({
  page,
  server,
  device,
}) => {
  await page.goto('/');
  await tab(page, 'For You').click();
  await expect(card(page, 'The Monsoon Ledger').first()).toBeVisible();
  await server.override({ path: FEED_PATH, body: createRefusal('No titles found') });
  await openMePage(page);
  await text(page, 'My Languages').click();
  await text(page, 'Gujarati').click();
  await button(page, 'Done').click();
  await pressBackKey(device);
  await expect(text(page, /^Allow us some time/)).toBeVisible();
  await expect(card(page, 'The Monsoon Ledger')).toHaveCount(0);
});

for (const [requests, path] of [
  ['all requests', 'content/*'],
  ['requests for their entries', 'content/v2.1/mobile/ranking'],
])
  test(`keeps cached widgets if the server refuses ${requests}`, async ({ page, server }) => {
    await page.goto('/');
    await tab(page, 'Home').click();
    const cachedRow = text(page, 'Trending Today');
    await expect(cachedRow).toBeVisible();
    await expect.poll(() => page.evaluate(() => localStorage.getItem('HOME_WIDGETS_Trending'))).toBeTruthy();
    const outage = await server.override({ path, body: createRefusal('Database is down') });
    await page.reload();
    await tab(page, 'Home').click();
    await expect(cachedRow).toBeVisible();
    await tab(page, 'Search').click();
    await page.waitForTimeout(SETTLE_TIME);
    const trendingHeading = text(page, 'This is trending');
    await expect(trendingHeading).toHaveCount(0);
    await outage.undo();
    await expect(trendingHeading).toBeVisible({ timeout: RETRY_TIMEOUT });
  });

test('shows no error when the server says "No matches for your search"', async ({ page, server }) => {
  await server.override({ path: SEARCH_PATH, body: createRefusal('No matches for your search') });
  await startAndSearch(page);
  await expect(text(page, 'We could not find any content for')).toBeVisible();
});

test("doesn't request a resume point again after the server says that there is none", async ({
  page,
  server,
}) => {
  await page.clock.install();
  await signIn(page, server, { plan: 'strimzo_plus' });
  await server.override({ path: RESUME_POINT_PATH, method: 'GET', body: createRefusal('No progress found') });
  await startWithLink(page, FILM_LINK);
  await server.waitForRequestTo(RESUME_POINT_PATH);
  for (let minute = 1; minute <= 5; minute += 1) {
    await page.clock.runFor(60_000);
    await page.waitForTimeout(100);
  }
  expect(await server.getRequests(RESUME_POINT_PATH, 'GET')).toHaveLength(1);
});

for (const [description, body] of [
  ["who hasn't been onboarded", { data: { data: { isOnboarded: false } } }],
  ['whose sign-in returns no data', { message: 'OK' }],
  ['whose session already exists', createRefusal('Session already exists')],
] as const)
  test(`saves the first preferences of a user ${description}`, async ({ page, server }) => {
    await server.override({ path: SESSION_PATH, body });
    await server.override({ path: PREFERENCES_PATH, body: createRefusal('User has not chosen anything') });
    await signInWithPassword(page, server);
    await expect(selectedTab(page, 'Premium')).toBeVisible();
    await selectComedy(page);
    await button(page, 'Done').click();
    const fetchGenres = async () => (await fetchUserRecord(server)).preferences?.genre_pref;
    await expect.poll(fetchGenres).toBe(findGenre('Comedy')!._id);
  });

test("doesn't ask subscribers to sign in again when the request for their plans times out", async ({
  page,
  server,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await server.override({ path: USER_PLANS_PATH, auth: USER_TOKEN, body: TIMED_OUT });
  await startWithLink(page, FILM_LINK);
  await expect(button(page, /Teesri Ghanti$/).first()).toBeVisible();
  await page.waitForTimeout(SETTLE_TIME);
  await expect(text(page, 'Login Required')).toHaveCount(0, { timeout: 1000 });
});

test('asks users to sign in again only if the server rejects their token', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await startWithLink(page, FILM_LINK);
  const playButton = button(page, 'Play Teesri Ghanti');
  await expect(playButton).toBeVisible();
  const returnToApp = async () => {
    await server.clearRequests();
    await device((phone) => phone.app.toBackground());
    await device((phone) => phone.app.toForeground());
    await server.waitForRequestTo(USER_PLANS_PATH);
  };
  // The server refuses all requests, so the user's token isn't the reason.
  const refusal = await server.override({ path: 'content/*', status: 401 });
  await returnToApp();
  await page.waitForTimeout(SETTLE_TIME);
  await expect(text(page, 'Login Required')).toHaveCount(0);
  await expect(playButton).toBeVisible();
  await refusal.undo();

  await server.override({ path: 'content/*', auth: USER_TOKEN, status: 401 });
  await returnToApp();
  await expect(text(page, 'Login Required')).toBeVisible();
  await button(page, 'OK').click();
  await openMePage(page);
  await expect(text(page, 'Sign In')).toBeVisible();
  removeErrorsWithCode(consoleErrors, '401');
});

test('signs in even if the server says "Session already exists"', async ({ page, server }) => {
  await server.override({ path: SESSION_PATH, body: createRefusal('Session already exists') });
  await signInWithPassword(page, server);
  await expect(selectedTab(page, 'Premium')).toBeVisible();
});

test("shows the server's message for a wrong password", async ({ page, server }) => {
  const body = { success: false, message: { text: 'This password is wrong. Please try again.' } };
  const refusal = await server.override({ path: 'sign-on/v3/mobile/login/viaPassword', body });
  await signInWithPassword(page, server);
  await expect(text(page, body.message.text)).toBeVisible();
  await refusal.undo();
  await button(page, 'Sign In').click();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
});

test("shows the server's message for an expired coupon", async ({ page, server }) => {
  const body = { code: 1021, message: 'This coupon has expired' };
  await server.override({ path: 'content/v3.1/mobile/coupon/apply', body });
  await signIn(page, server);
  await startWithLink(page, 'strimzo://plans/strimzo_plus');
  await button(page, 'Apply Coupon').click();
  await page.getByLabel('Coupon code').fill('BARISH');
  await button(page, 'Apply').click();
  await expect(text(page, body.message)).toBeVisible();
});

test('shows no error when the user removes a like that another phone already removed', async ({
  page,
  server,
}) => {
  await signIn(page, server);
  await page.goto('/');
  await tab(page, 'For You').click();
  await feed(page).getByRole('button', { name: 'Like', exact: true }).first().click();
  const unlikeButton = feed(page).getByRole('button', { name: 'Unlike', exact: true });
  await expect(unlikeButton).toHaveCount(1);
  await server.override({
    path: 'content/v3/mobile/like/delete-like/:id',
    body: createRefusal('User like not found'),
  });
  await unlikeButton.click();
  await expect(unlikeButton).toHaveCount(0);
  await expect(text(page, /went wrong/)).toHaveCount(0);
});

test("keeps the user's plan when the request for it returns an internal error", async ({
  page,
  server,
  device,
}) => {
  await page.clock.install();
  await signIn(page, server, { plan: 'strimzo_plus' });
  await startWithLink(page, FILM_LINK);
  const playButton = button(page, /^(Resume|Play(?! video))/);
  await expect(playButton).toBeVisible();
  await server.override({ path: USER_PLANS_PATH, body: createRefusal('Index 0 out of bounds for length 0') });
  for (const minute of [1, 2, 3]) {
    await server.clearRequests();
    await returnHoursLater(minute / 60, page, device);
    await server.waitForRequestTo(USER_PLANS_PATH);
  }
  await expect(playButton).toBeVisible();

  await server.clearRequests();
  await startWithLink(page, FILM_LINK);
  await server.waitForRequestTo(USER_PLANS_PATH);
  await page.clock.runFor(60_000);
  await expect(playButton).toBeVisible();
});

/** Saves a title as a guest, and signs in while the server refuses to save it. */
async function signInWhileSavingFails(page: Page, server: SampleServer, body: object) {
  await page.clock.install();
  const refusal = await server.override({ path: ADD_TO_WATCHLIST_PATH, body });
  await page.goto('/');
  await tab(page, 'For You').click();
  await feed(page).getByLabel('Add to watchlist').first().click();
  await expect(feed(page).getByLabel('Remove from watchlist')).toHaveCount(1);
  await signInWithPassword(page, server);
  await server.waitForRequestTo(ADD_TO_WATCHLIST_PATH);
  return refusal;
}
const getUnsentTitles = (page: Page) => page.evaluate(() => localStorage.getItem('guestTitles'));

test("stops resending a guest's saved title if it has left the catalogue", async ({ page, server }) => {
  await signInWhileSavingFails(page, server, { status: 404, message: 'This title is no longer available' });
  // The 404 could also mean that the server can't find the new account yet, so the app tries a few more times.
  await expect(async () => {
    await page.clock.fastForward(10_000);
    expect(await getUnsentTitles(page)).toBeNull();
  }).toPass();
  await server.clearRequests();
  await page.reload();
  await server.waitForRequestTo(USER_PLANS_PATH);
  await page.waitForTimeout(SETTLE_TIME);
  expect(await server.getRequests(ADD_TO_WATCHLIST_PATH)).toEqual([]);
});

test("resends a guest's saved title at the next launch if the server refuses it", async ({
  page,
  server,
}) => {
  const refusal = await signInWhileSavingFails(
    page,
    server,
    createRefusal('This title is no longer available'),
  );
  const fastForwardMinutes = async (minutes: number) => {
    for (let minute = 1; minute <= minutes; minute += 1) {
      await page.clock.fastForward(60_000);
      await page.waitForTimeout(SETTLE_TIME);
    }
  };
  await fastForwardMinutes(2);
  await server.clearRequests();
  await fastForwardMinutes(3);
  expect(await server.getRequests(ADD_TO_WATCHLIST_PATH)).toEqual([]);
  expect(await getUnsentTitles(page)).toContain('_id');

  await refusal.undo();
  await page.reload();
  await expect
    .poll(async () => (await fetchUserRecord(server)).watchlist, { timeout: RETRY_TIMEOUT })
    .toHaveLength(1);
  await expect.poll(() => getUnsentTitles(page)).toBeNull();
});

test("keeps resending a guest's saved title until the server finds their account", async ({
  page,
  server,
}) => {
  const refusal = await signInWhileSavingFails(page, server, createRefusal('User profile not found'));
  await refusal.undo();
  await expect(async () => {
    await page.clock.fastForward(10_000);
    expect((await fetchUserRecord(server)).watchlist).toHaveLength(1);
  }).toPass();
});
