import type { Page } from '@playwright/test';
import { services } from '../sample-server/catalogue/services.mjs';
import { matches } from '../sample-server/catalogue/sports.mjs';
import { titleCard, titles, titleWithKey } from '../sample-server/catalogue/titles.mjs';
import { genreNamed } from '../sample-server/catalogue/vocabulary.mjs';
import {
  comeBackAfterHours,
  expect,
  removeErrorsWithStatus,
  RETRY_TIMEOUT,
  startWithLink,
  test,
  type Override,
  type SampleServer,
} from './app';
import { button, card, feed, openMePage, selectedTab, tab, text } from './screen';
import { signIn, TOKEN, USER } from './signIn';

// Servers and gateways say "none", "no" and "not now" in many ways. src/api/effectiveStatus.test.ts covers what each means.
// These tests cover what users would lose if the app got it wrong.

const USER_PLANS = 'content/v4.1/mobile/plansubscribe/getusersubscription';
const CANCELLATION = 'content/v4.1/web/plansubscribe/cancelsubscription';
const SESSION = 'content/v3/mobile/user/auth/login';
const PREFERENCES = 'content/v3/mobile/user/auth/data/:id';
const FEED = 'content/v2.1/mobile/re/filter/foryou';
const SEARCH = 'content/v4/mobile/search/all';
const WATCHLIST = 'content/v3/mobile/watchlist/get-watchlist';
const LIKE = 'content/v3/mobile/like/add-like';
const RESUME_POINT = 'content/v3.1/mobile/mediaprogress';
const SAVE = 'content/v3/mobile/watchlist/add-watchlist';

const FILM = 'movie/film/teesri-ghanti';
const { strimzo_id } = titleWithKey(FILM);

const TIMED_OUT = { errorMessage: 'Task timed out after 10.01 seconds' };
const WEB_PAGE = { status: 404, body: '<html><body><h1>404 Not Found</h1></body></html>' };
const DEFAULT_BACKEND = { status: 404, body: 'default backend - 404' };

/** Long enough for a wrong result to show. */
const A_MOMENT = 1500;

type UserRecord = {
  preferences: Record<string, string>;
  likes: string[];
  watchlist: string[];
  progress: Record<string, { progress: number } | undefined>;
};
const fetchUserRecord = (server: SampleServer) => server.control<UserRecord>('GET', `people/${USER}`);

const OOPS = /^(Something went wrong|.*could not be loaded|We couldn’t load)/;
const startAtLink = (link: string) => (page: Page) => startWithLink(page, link);
const search = async (page: Page) => {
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

for (const [what, path, open, answer, good] of [
  ['a search', SEARCH, search, { body: TIMED_OUT }, 'Raat Pali'],
  [
    'the plans on sale',
    'content/v2.1/web/subscriptionplans/getplans',
    startAtLink('strimzo://plans/'),
    { body: { success: false } },
    'Plus Pack',
  ],
  ['a title', 'content/v3.1/mobile/movie/seo/url', startAtLink(FILM), WEB_PAGE, 'Teesri Ghanti'],
  [
    'a person',
    'content/v3.1/mobile/cast/seo/url/people',
    startAtLink('strimzo://people/neel-lindqvist'),
    DEFAULT_BACKEND,
    'Neel Lindqvist',
  ],
  [
    'an article',
    'content/v2/web/review/seo/url',
    startAtLink('strimzo://review/raat-pali/13aead85fa5217af157fd533'),
    WEB_PAGE,
    'What works, and what does not',
  ],
  [
    'a match',
    'content/v3.1/web/tournaments/sports-details',
    startAtLink(`strimzo://sports/cricket/match/${matches[0].strimzo_id}`),
    DEFAULT_BACKEND,
    matches[0].name,
  ],
  ['a watchlist on a new phone', WATCHLIST, openWatchlist, DEFAULT_BACKEND, titles[0].name],
] satisfies [string, string, (page: Page) => Promise<unknown>, Omit<Override, 'path'>, string][])
  test(`shows an error if the server can't send ${what}, and recovers on "Try Again"`, async ({
    page,
    server,
    consoleErrors,
  }) => {
    await server.control('PUT', `people/${USER}`, { watchlist: [titles[0]._id] });
    await signIn(page, server);
    const outage = await server.override({ path, ...answer });
    await open(page);
    await expect(text(page, OOPS)).toBeVisible();
    const again = button(page, 'Try Again');
    await expect(again).toBeVisible();
    await outage.undo();
    await expect(async () => {
      // Some pages also retry by themselves, and may be faster.
      if (await again.isVisible()) await again.click({ timeout: 5000 });
      await expect(text(page, good).first()).toBeVisible({ timeout: 5000 });
    }).toPass();
    removeErrorsWithStatus(consoleErrors);
  });

for (const [what, path, open, words] of [
  ['a search', SEARCH, search, 'We could not find any content for'],
  ['an empty watchlist', WATCHLIST, openWatchlist, /Your watchlist is empty|Save it now, love it later/],
] as const)
  test(`shows no error if the server answers ${what} with "null"`, async ({ page, server }) => {
    await signIn(page, server);
    await server.override({ path, body: 'null' });
    await open(page);
    await expect(text(page, words)).toBeVisible();
  });

test('continues For You after a page that failed to load', async ({ page, server }) => {
  await page.goto('/');
  await tab(page, 'For You').click();
  await expect(card(page, 'The Monsoon Ledger').first()).toBeVisible();
  const next = {
    ...titleCard(titleWithKey(FILM)),
    _id: 'next',
    id: 'next',
    strimzo_id: 'next',
    name: 'The next film',
  };
  await server.override({ path: FEED, body: { result: [next], currentPage: 2, nextPage: 0 } });
  const outage = await server.override({ path: FEED, body: TIMED_OUT });
  await page.mouse.move(180, 500);
  await expect(async () => {
    await page.mouse.wheel(0, 1500);
    // Home calls the same endpoint, for its first titles.
    const pages = (await server.requests(FEED)).map(({ body }) => (body as { page?: number }).page);
    expect(pages).toContain(2);
  }).toPass();
  await page.waitForTimeout(A_MOMENT);
  await outage.undo();
  // Only scroll down: at the top, the wheel would refresh the list.
  await expect(async () => {
    await page.mouse.wheel(0, 600);
    await expect(feed(page).getByText('The next film', { exact: true })).toBeVisible({ timeout: 500 });
  }).toPass({ timeout: RETRY_TIMEOUT });
});

test("keeps treating users as subscribers while the server can't return their plans", async ({
  page,
  server,
  device,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await startWithLink(page, FILM);
  await expect(button(page, 'Play Teesri Ghanti')).toBeVisible();
  await device((phone) => phone.app.toBackground());
  const outage = await server.override({ path: USER_PLANS, body: { status: 500 } });
  await server.clearRequests();
  await device((phone) => phone.app.toForeground());
  await server.waitForRequestTo(USER_PLANS);
  await page.waitForTimeout(A_MOMENT);
  await expect(button(page, /^Subscribe/)).toHaveCount(0);
  await outage.undo();
  await button(page, 'Play Teesri Ghanti').click({ timeout: RETRY_TIMEOUT });
  await expect(page.locator('video')).toBeVisible();
});

test("doesn't report a cancellation as done without the server's confirmation", async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_mini' });
  await startWithLink(page, 'strimzo://mysubscription/');
  await button(page, 'Manage Subscription').click();
  await button(page, 'Cancel Membership').click();
  const outages = await Promise.all(
    [CANCELLATION, USER_PLANS].map((path) => server.override({ path, body: TIMED_OUT })),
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

async function signInByPassword(page: Page, server: SampleServer) {
  const account = { clientId: USER, name: 'Asha', password: 'Monsoon7!' };
  await server.control('PUT', 'accounts/919876543210', account);
  await startWithLink(page, 'profile');
  await page.getByPlaceholder('Enter Email or Mobile Number').last().fill('9876543210');
  await button(page, 'Continue').click();
  await page.getByPlaceholder('Enter password or OTP').last().fill(account.password);
  await button(page, 'Sign In').click();
}

async function chooseComedy(page: Page) {
  await openMePage(page);
  await text(page, 'My Genres').click();
  await button(page, 'Comedy').click();
}

for (const [who, answer] of [
  ['the server', { body: { success: false } }],
  ['a gateway', { status: 404, body: '404 page not found\n' }],
] as const)
  test(`keeps choices from other devices, and shows an error on "Done", if ${who} fails`, async ({
    page,
    server,
    consoleErrors,
  }) => {
    const chosen = { language_pref: '', genre_pref: '', provider_pref: services[0].id };
    await server.control('PUT', `people/${USER}`, { preferences: chosen });
    const outage = await server.override({ path: PREFERENCES, ...answer });
    await signInByPassword(page, server);
    await expect(selectedTab(page, 'Premium')).toBeVisible();
    await chooseComedy(page);
    const error = text(page, /went wrong|try again/i);
    // The sign-in may have shown an error of its own.
    await expect(error).toHaveCount(0);
    await button(page, 'Done').click();
    await expect(error).toBeVisible();
    expect((await fetchUserRecord(server)).preferences).toMatchObject(chosen);
    await outage.undo();
    await button(page, 'Done').click();
    const all = { provider_pref: services[0].id, genre_pref: genreNamed('Comedy')!._id };
    await expect
      .poll(async () => (await fetchUserRecord(server)).preferences, { timeout: RETRY_TIMEOUT })
      .toMatchObject(all);
    removeErrorsWithStatus(consoleErrors);
  });

test("doesn't show a like that the server failed to save", async ({ page, server }) => {
  await signIn(page, server);
  await page.goto('/');
  await tab(page, 'For You').click();
  const outage = await server.override({ path: LIKE, body: { statusCode: 500 } });
  const like = feed(page).getByRole('button', { name: 'Like', exact: true }).first();
  const liked = feed(page).getByRole('button', { name: 'Unlike', exact: true });
  await like.click();
  await server.waitForRequestTo(LIKE);
  await page.waitForTimeout(A_MOMENT);
  await expect(liked.or(text(page, /^You Liked/i))).toHaveCount(0, { timeout: 1000 });
  await outage.undo();
  await like.click();
  await expect(liked).toHaveCount(1);
  expect((await fetchUserRecord(server)).likes).toHaveLength(1);
});

/** Plays or resumes the film as a subscriber. */
async function playFilm(page: Page, server: SampleServer) {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await startWithLink(page, FILM);
  await button(page, /^(Resume|Play(?! video))/).click();
  await expect.poll(() => position(page)).toBeGreaterThan(1);
}
const position = (page: Page) => page.evaluate(() => document.querySelector('video')?.currentTime ?? 0);
const fetchSavedPosition = async (server: SampleServer) =>
  (await fetchUserRecord(server)).progress[strimzo_id]?.progress;

test("keeps a film's resume point from another phone while the server can't return it", async ({
  page,
  server,
}) => {
  const progress = { [strimzo_id]: { strimzo_id, progress: 40, duration: 60 } };
  await server.control('PUT', `people/${USER}`, { progress });
  const outage = await server.override({ path: RESUME_POINT, method: 'GET', body: { status: 500 } });
  await playFilm(page, server);
  // Too slow to reach the resume point by itself.
  await page.evaluate(() => (document.querySelector('video')!.playbackRate = 0.1));
  await page.waitForTimeout(A_MOMENT);
  expect(await fetchSavedPosition(server)).toBe(40);
  await outage.undo();
  await expect.poll(() => position(page), { timeout: RETRY_TIMEOUT }).toBeGreaterThan(35);
  expect(await fetchSavedPosition(server)).toBeGreaterThan(30);
});

for (const [words, answer] of [
  ['nothing', { status: 204 }],
  ['"null"', { body: 'null' }],
  ['"Not Found"', { status: 404, body: 'Not Found' }],
] as const)
  test(`saves progress in a film if the server answers ${words} for its resume point`, async ({
    page,
    server,
    device,
    consoleErrors,
  }) => {
    await server.override({ path: RESUME_POINT, method: 'GET', ...answer });
    await playFilm(page, server);
    await page.evaluate(() => (document.querySelector('video')!.currentTime = 9));
    await expect.poll(() => position(page)).toBeGreaterThan(10);
    await device((phone) => phone.backKey.press());
    await expect.poll(() => fetchSavedPosition(server)).toBeGreaterThan(3);
    removeErrorsWithStatus(consoleErrors);
  });

// A refusal with status 200. Its message is only for users.
const failureBody = (message: string) => ({ success: false, message });

test('sells a plan when the server says "User is not subscribed"', async ({ page, server }) => {
  await signIn(page, server);
  await server.override({ path: USER_PLANS, body: failureBody('User is not subscribed') });
  await startWithLink(page, 'strimzo://plans/strimzo_plus');
  await button(page, /^Subscribe/).click();
  await expect(page.getByRole('dialog', { name: 'Strimzo' })).toContainText('₹799.00');
});

test('offers another plan when the server says "User is not subscribed" after a cancellation', async ({
  page,
  server,
}) => {
  await page.clock.install();
  await signIn(page, server, { plan: 'strimzo_mini' });
  await startWithLink(page, 'strimzo://mysubscription/');
  await button(page, 'Manage Subscription').click();
  await button(page, 'Cancel Membership').click();
  await server.override({ path: USER_PLANS, body: failureBody('User is not subscribed') });
  await button(page, 'Cancel Membership').last().click();
  await button(page, 'Yes').click();
  await expect(text(page, /^Your membership has been cancelled/)).toBeVisible();
  await tab(page, 'Premium').click();
  const subscribe = button(page, 'SUBSCRIBE');
  await expect(subscribe).toHaveCount(0);
  // The refusal could also mean that the server has failed, so the app asks a few more times.
  await expect(async () => {
    await page.clock.runFor(10_000);
    await expect(subscribe).toBeVisible({ timeout: 500 });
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
  await server.override({ path: FEED, body: failureBody('No titles found') });
  await openMePage(page);
  await text(page, 'My Languages').click();
  await text(page, 'Gujarati').click();
  await button(page, 'Done').click();
  await device((phone) => phone.backKey.press());
  await expect(text(page, /^Allow us some time/)).toBeVisible();
  await expect(card(page, 'The Monsoon Ledger')).toHaveCount(0);
});

for (const [what, path] of [
  ['everything', 'content/*'],
  ['its rankings', 'content/v2.1/mobile/ranking'],
])
  test(`keeps what has loaded if the server refuses ${what}, and loads the rest later`, async ({
    page,
    server,
  }) => {
    await page.goto('/');
    await tab(page, 'Home').click();
    const known = text(page, 'Trending Today');
    await expect(known).toBeVisible();
    await expect.poll(() => page.evaluate(() => localStorage.getItem('HOME_WIDGETS_Trending'))).toBeTruthy();
    const outage = await server.override({ path, body: failureBody('Database is down') });
    await page.reload();
    await tab(page, 'Home').click();
    await expect(known).toBeVisible();
    await tab(page, 'Search').click();
    await page.waitForTimeout(A_MOMENT);
    const trending = text(page, 'This is trending');
    await expect(trending).toHaveCount(0);
    await outage.undo();
    await expect(trending).toBeVisible({ timeout: RETRY_TIMEOUT });
  });

test('shows no results instead of an error when a search has "no matches"', async ({ page, server }) => {
  await server.override({ path: SEARCH, body: failureBody('No matches for your search') });
  await search(page);
  await expect(text(page, 'We could not find any content for')).toBeVisible();
});

test('asks for a resume point only once when the server says there is none', async ({ page, server }) => {
  await page.clock.install();
  await signIn(page, server, { plan: 'strimzo_plus' });
  await server.override({ path: RESUME_POINT, method: 'GET', body: failureBody('No progress found') });
  await startWithLink(page, FILM);
  await server.waitForRequestTo(RESUME_POINT);
  for (let minute = 1; minute <= 5; minute += 1) {
    await page.clock.runFor(60_000);
    await page.waitForTimeout(100);
  }
  expect(await server.requests(RESUME_POINT, 'GET')).toHaveLength(1);
});

for (const [what, answer] of [
  ['the same', { data: { data: { isOnboarded: false } } }],
  ['nothing of it', { message: 'OK' }],
  ['"no"', failureBody('Session already exists')],
] as const)
  test(`lets users who "have not chosen anything" save genres if their sign-in says ${what}`, async ({
    page,
    server,
  }) => {
    await server.override({ path: SESSION, body: answer });
    await server.override({ path: PREFERENCES, body: failureBody('User has not chosen anything') });
    await signInByPassword(page, server);
    await expect(selectedTab(page, 'Premium')).toBeVisible();
    await chooseComedy(page);
    await button(page, 'Done').click();
    const genres = async () => (await fetchUserRecord(server)).preferences?.genre_pref;
    await expect.poll(genres).toBe(genreNamed('Comedy')!._id);
  });

test("doesn't ask subscribers to sign in again when their plans time out", async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await server.override({ path: USER_PLANS, auth: TOKEN, body: TIMED_OUT });
  await startWithLink(page, FILM);
  await expect(button(page, /Teesri Ghanti$/).first()).toBeVisible();
  await page.waitForTimeout(A_MOMENT);
  await expect(text(page, 'Login Required')).toHaveCount(0, { timeout: 1000 });
});

test('asks users to sign in again after a 401, unless the server refuses everybody', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await startWithLink(page, FILM);
  const play = button(page, 'Play Teesri Ghanti');
  await expect(play).toBeVisible();
  const comeBack = async () => {
    await server.clearRequests();
    await device((phone) => phone.app.toBackground());
    await device((phone) => phone.app.toForeground());
    await server.waitForRequestTo(USER_PLANS);
  };
  // The server rejects the app's own key.
  const refusal = await server.override({ path: 'content/*', status: 401 });
  await comeBack();
  await page.waitForTimeout(A_MOMENT);
  await expect(text(page, 'Login Required')).toHaveCount(0);
  await expect(play).toBeVisible();
  await refusal.undo();

  await server.override({ path: 'content/*', auth: TOKEN, status: 401 });
  await comeBack();
  await expect(text(page, 'Login Required')).toBeVisible();
  await button(page, 'OK').click();
  await openMePage(page);
  await expect(text(page, 'Sign In')).toBeVisible();
  removeErrorsWithStatus(consoleErrors, '401');
});

test('signs in by password even if the server says "Session already exists"', async ({ page, server }) => {
  await server.override({ path: SESSION, body: failureBody('Session already exists') });
  await signInByPassword(page, server);
  await expect(selectedTab(page, 'Premium')).toBeVisible();
});

test("shows the server's message for a wrong password and an expired coupon", async ({ page, server }) => {
  const wrong = { success: false, message: { text: 'This password is wrong. Please try again.' } };
  const refusal = await server.override({ path: 'sign-on/v3/mobile/login/viaPassword', body: wrong });
  await signInByPassword(page, server);
  await expect(text(page, wrong.message.text)).toBeVisible();
  await refusal.undo();
  await button(page, 'Sign In').click();
  await expect(selectedTab(page, 'Premium')).toBeVisible();

  const expired = { code: 1021, message: 'This coupon has expired' };
  await server.override({ path: 'content/v3.1/mobile/coupon/apply', body: expired });
  await startWithLink(page, 'strimzo://plans/strimzo_plus');
  await button(page, 'Apply Coupon').click();
  await page.getByLabel('Coupon code').fill('BARISH');
  await button(page, 'Apply').click();
  await expect(text(page, expired.message)).toBeVisible();
});

test('removes a like without an error even if another phone has already removed it', async ({
  page,
  server,
}) => {
  await signIn(page, server);
  await page.goto('/');
  await tab(page, 'For You').click();
  await feed(page).getByRole('button', { name: 'Like', exact: true }).first().click();
  const liked = feed(page).getByRole('button', { name: 'Unlike', exact: true });
  await expect(liked).toHaveCount(1);
  await server.override({
    path: 'content/v3/mobile/like/delete-like/:id',
    body: failureBody('User like not found'),
  });
  await liked.click();
  await expect(liked).toHaveCount(0);
  await expect(text(page, /went wrong/)).toHaveCount(0);
});

test('keeps the plan when the server answers with an internal error message', async ({
  page,
  server,
  device,
}) => {
  await page.clock.install();
  await signIn(page, server, { plan: 'strimzo_plus' });
  await startWithLink(page, FILM);
  const play = button(page, /^(Resume|Play(?! video))/);
  await expect(play).toBeVisible();
  await server.override({ path: USER_PLANS, body: failureBody('Index 0 out of bounds for length 0') });
  for (const minute of [1, 2, 3]) {
    await server.clearRequests();
    await comeBackAfterHours(minute / 60, page, device);
    await server.waitForRequestTo(USER_PLANS);
  }
  await expect(play).toBeVisible();

  await server.clearRequests();
  await startWithLink(page, FILM);
  await server.waitForRequestTo(USER_PLANS);
  await page.clock.runFor(60_000);
  await expect(play).toBeVisible();
});

/** Saves a title as a guest, then signs in while the server refuses that title. */
async function signInWithRefusedTitle(page: Page, server: SampleServer, body: object) {
  await page.clock.install();
  const refusal = await server.override({ path: SAVE, body });
  await page.goto('/');
  await tab(page, 'For You').click();
  await feed(page).getByLabel('Add to watchlist').first().click();
  await expect(feed(page).getByLabel('Remove from watchlist')).toHaveCount(1);
  await signInByPassword(page, server);
  await server.waitForRequestTo(SAVE);
  return refusal;
}
const getUnsentTitles = (page: Page) => page.evaluate(() => localStorage.getItem('guestTitles'));

test("stops sending a guest's saved title that has left the catalogue", async ({ page, server }) => {
  await signInWithRefusedTitle(page, server, { status: 404, message: 'This title is no longer available' });
  // The 404 could also mean the user, whose account is new, so the app asks a few more times.
  await expect(async () => {
    await page.clock.fastForward(10_000);
    expect(await getUnsentTitles(page)).toBeNull();
  }).toPass();
  await server.clearRequests();
  await page.reload();
  await server.waitForRequestTo(USER_PLANS);
  await page.waitForTimeout(A_MOMENT);
  expect(await server.requests(SAVE)).toEqual([]);
});

test("keeps a guest's saved title that the server refuses, and retries at the next start", async ({
  page,
  server,
}) => {
  const refusal = await signInWithRefusedTitle(
    page,
    server,
    failureBody('This title is no longer available'),
  );
  const wait = async (minutes: number) => {
    for (let minute = 1; minute <= minutes; minute += 1) {
      await page.clock.fastForward(60_000);
      await page.waitForTimeout(A_MOMENT);
    }
  };
  await wait(2);
  await server.clearRequests();
  await wait(3);
  expect(await server.requests(SAVE)).toEqual([]);
  expect(await getUnsentTitles(page)).toContain('_id');

  await refusal.undo();
  await page.reload();
  await expect
    .poll(async () => (await fetchUserRecord(server)).watchlist, { timeout: RETRY_TIMEOUT })
    .toHaveLength(1);
  await expect.poll(() => getUnsentTitles(page)).toBeNull();
});

test("keeps a guest's saved title and retries until the server finds their account", async ({
  page,
  server,
}) => {
  const refusal = await signInWithRefusedTitle(page, server, failureBody('User profile not found'));
  await refusal.undo();
  await expect(async () => {
    await page.clock.fastForward(10_000);
    expect((await fetchUserRecord(server)).watchlist).toHaveLength(1);
  }).toPass();
});
