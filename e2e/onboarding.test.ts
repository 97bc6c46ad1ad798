import type { Locator, Page } from '@playwright/test';
import { titles } from '../sample-server/catalogue/titles.mjs';
import { expect, clearConsoleErrors, pressBackKey, test, type SampleServer } from './app';
import { button, selectedTab, text } from './screen';
import { signIn } from './signIn';

test.use({ entry: 'e2e/pages/PageOverTabs.tsx' });

const RANKING_PATH = 'content/v2.1/mobile/ranking';
const ADD_LIKE_PATH = 'content/v3/mobile/like/add-like';
const PREFERENCES_PATH = 'content/v3/mobile/user/auth/preferred-data';
const DECK_REQUEST = { path: RANKING_PATH, query: { module_name: 'Onboarding' } };

const firstText = (page: Page, content: string) => text(page, content).first();
/** `getByRole` skips the cards underneath, because they are hidden from screen readers. */
const topCardHeading = (page: Page) => page.getByTestId('deck').getByRole('heading');
const likeCounter = (page: Page, count: number) => page.getByLabel(`${count} liked`, { exact: true });

/** Presses a button several times without a render in between. */
const pressQuickly = (page: Page, name: string, times: number) =>
  button(page, name).evaluate((element: HTMLElement, count) => {
    for (let press = 0; press < count; press++) element.click();
  }, times);

async function openDeck(page: Page) {
  await page.goto('/?page=OnBoardingScreen&routeName=preferenceslanguages');
  await expect(topCardHeading(page)).toBeVisible();
}

type Rating = { event: string; details: { title_id: string; page_name: string; name: string } };
async function getRatings(server: SampleServer): Promise<Rating[]> {
  const { events } = await server.control<{ events: Rating[] }>('GET', 'events');
  return events.filter(({ event }) => /_(like|dislike|skip)$/.test(event));
}

/** Opens a page with its clock paused, so that it can't move on before the test has checked it. */
async function openWithPausedClock(page: Page, url: string, expectedText: string) {
  const now = Date.now();
  await page.clock.install({ time: now });
  await page.clock.pauseAt(now + 1000);
  await page.goto(url);
  await advanceClockUntilVisible(page, page.getByText(expectedText).first(), { step: 100 });
}

/** Advances the clock by `step` milliseconds at a time until the target is in view. */
const advanceClockUntilVisible = (page: Page, target: Locator, { step = 500 } = {}) =>
  expect(async () => {
    await page.clock.runFor(step);
    await expect(target).toBeInViewport({ ratio: 0.9, timeout: 300 });
  }).toPass({ intervals: [0] });

test('leads new users from the welcome pages to their recommendations', async ({ page, server, device }) => {
  await openWithPausedClock(page, '/?page=AppWalkthroughScreen', 'What to Watch');
  // The back key must not leave the welcome pages.
  await pressBackKey(device);
  for (const content of ['Search where', 'Discover the Best of OTT', 'Whether to Watch', 'Stay Informed'])
    await advanceClockUntilVisible(page, page.getByText(content).first());
  const startButton = button(page, 'Let’s Go');
  await advanceClockUntilVisible(page, startButton, { step: 1000 });
  await page.clock.resume();

  await page.getByRole('button', { name: 'Tamil' }).click();
  await startButton.click();
  await expect(topCardHeading(page)).toBeVisible();
  expect((await server.waitForRequestTo(RANKING_PATH)).query).toMatchObject({
    ...DECK_REQUEST.query,
    language: expect.stringContaining('Tamil'),
  });
  await pressQuickly(page, 'Like', 5);
  await button(page, 'Show Recommendations').click();
  await expect(firstText(page, 'Now Showing')).toBeVisible();
  await expect(selectedTab(page)).toHaveText(/For You/);

  await page.goto('/?page=MyLanguages');
  await expect(page.locator('[aria-selected="true"]', { hasText: 'Tamil' })).toBeVisible();
});

/** Returns the page views and events of the welcome pages, each as a text with its name, action and value. */
const getWelcomeEvents = (page: Page) =>
  page.evaluate(() =>
    window.device.analytics.firebase
      .map(({ name = '', params }) => {
        const { eventAction, eventValue } = params as { eventAction?: string; eventValue?: unknown };
        return [name, eventAction, eventValue].filter((part) => part !== undefined).join(' ');
      })
      .filter((event) =>
        /^(\/welcome|\/preferenceslanguages\/[^/]|onboarding_welcome|proceed|sso)/.test(event),
      ),
  );

test('restarts the welcome pages, and reports a new visit, whenever the user returns to them', async ({
  page,
  device,
}) => {
  await openWithPausedClock(page, '/?page=AppWalkthroughScreen', 'What to Watch');
  await button(page, 'Proceed').click();
  await advanceClockUntilVisible(page, firstText(page, 'Mind Your Language'), { step: 100 });
  await pressBackKey(device);
  await advanceClockUntilVisible(page, firstText(page, 'What to Watch'), { step: 100 });

  await advanceClockUntilVisible(page, page.getByText('Stay Informed').first());
  await advanceClockUntilVisible(page, page.getByText('7', { exact: true }), { step: 250 });
  await page.getByRole('button', { name: 'Proceed' }).click();
  await page.clock.resume();
  await expect(firstText(page, 'Mind Your Language')).toBeVisible();
  await pressBackKey(device);
  await page.getByRole('link', { name: 'Sign In' }).click();
  await expect(firstText(page, 'Sign in or Register')).toBeVisible();

  const welcomeView = '/welcome///';
  expect(await getWelcomeEvents(page)).toEqual([
    ...[welcomeView, '/preferenceslanguages/0/////', 'onboarding_welcome proceed 0', welcomeView],
    ...[welcomeView, '/preferenceslanguages/7/////', 'onboarding_welcome proceed 7', welcomeView],
    ...[welcomeView, 'sso_signin_cta AppWalkthroughScreen', welcomeView],
  ]);
});

test('moves on from the greeting automatically only the first time', async ({ page, device }) => {
  await openWithPausedClock(page, '/?page=PreOnBoardingScreen', 'Salaam Namaste');
  await advanceClockUntilVisible(page, firstText(page, 'Mind Your Language'), { step: 1000 });
  await page.clock.resume();
  await pressBackKey(device);
  await page.clock.runFor(15_000);
  await button(page, 'Proceed').click();
  await expect(firstText(page, 'Mind Your Language')).toBeVisible();
  expect(await getWelcomeEvents(page)).toEqual([
    ...['/welcome', '/preferenceslanguages/timer', 'proceed proceed 0'],
    '/preferenceslanguages/proceed CTA',
  ]);
});

test('rates a title when the user swipes its card, but not if they pause before letting go', async ({
  page,
  server,
}) => {
  await openDeck(page);
  const firstTitle = (await topCardHeading(page).textContent())!;
  const getHeadingBox = async () => (await topCardHeading(page).boundingBox())!;
  const initialBox = await getHeadingBox();
  const [x, y] = [initialBox.x + initialBox.width / 2, initialBox.y - 60];
  const expectCardToReturn = () =>
    expect.poll(async () => Math.abs((await getHeadingBox()).x - initialBox.x)).toBeLessThan(1);

  await page.mouse.move(x, y);
  await page.mouse.down();
  await page.mouse.move(x + 60, y, { steps: 4 });
  await expect.poll(async () => (await getHeadingBox()).x - initialBox.x).toBeGreaterThan(40);
  await page.waitForTimeout(200);
  await page.mouse.move(x + 59, y);
  await page.mouse.up();
  await expectCardToReturn();
  await expect(topCardHeading(page)).toHaveText(firstTitle);

  for (const [deltaX, deltaY, event] of [
    [-150, 0, 'dislike'],
    [0, -170, 'skip'],
    [150, 0, 'like'],
  ] as const) {
    const name = (await topCardHeading(page).textContent())!;
    const [{ provider }, ...otherOptions] = titles.find((title) => title.name === name)!.where_to_watch;
    const servicesText = `on . ${provider.name} ${otherOptions.length > 0 ? `+${otherOptions.length}` : ''}`;
    await expect(topCardHeading(page).locator('..')).toContainText(servicesText);
    await page.mouse.move(x, y);
    await page.mouse.down();
    await page.mouse.move(x + deltaX, y + deltaY, { steps: 5 });
    await page.mouse.up();
    await expect(topCardHeading(page)).not.toHaveText(name);
    await expect.poll(async () => (await getRatings(server)).at(-1)?.event).toMatch(new RegExp(`_${event}$`));
  }
  expect(await getRatings(server)).toHaveLength(3);
  await expect(likeCounter(page, 1)).toBeVisible();
});

test('rates each title once, even if the user taps quickly', async ({ page, server, device }) => {
  await openDeck(page);
  await expect(page.getByTestId('deck')).toContainText(
    'Salt and Signal movie Drama +1on . Curiosity Stream +1',
  );
  await pressQuickly(page, 'Like', 4);
  await expect(likeCounter(page, 4)).toBeVisible();
  await expect(button(page, 'Show Recommendations')).toHaveCount(0);
  await pressQuickly(page, 'Dislike', 12);
  await expect.poll(async () => (await server.getRequests(RANKING_PATH)).at(-1)?.query.page).toBe('2');
  await expect.poll(async () => (await getRatings(server)).length).toBe(16);
  const ratings = await getRatings(server);
  expect(new Set(ratings.map(({ details }) => details.title_id)).size).toBe(16);
  expect(ratings.filter(({ event }) => event.endsWith('_like'))).toHaveLength(4);
  expect(ratings[0].details.page_name).toBe('OnBoardingScreen');
  const hasDislikeEvent = () =>
    device((phone) =>
      phone.analytics.firebase.some(
        ({ name, params }) =>
          /_dislike$/.test(name ?? '') &&
          (params as { eventAction?: string }).eventAction === 'onboarding/icon',
      ),
    );
  await expect.poll(hasDislikeEvent).toBe(true);

  await pressQuickly(page, 'Skip', 12);
  await expect(topCardHeading(page)).toBeVisible();
  await pressQuickly(page, 'Like', 1);
  await expect(firstText(page, 'Carry on loving')).toBeVisible();
  await button(page, 'Show Recommendations').click();
  await expect(firstText(page, 'Recommendations for you…')).toBeVisible();
  await expect(selectedTab(page)).toHaveText(/For You/);
});

test('keeps "Show Recommendations" clear of the navigation bar and offline notice on small phones', async ({
  page,
  device,
}) => {
  await page.setViewportSize({ width: 360, height: 640 });
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Emulation.setSafeAreaInsetsOverride', { insets: { bottom: 48, bottomMax: 48 } });
  await openDeck(page);
  await pressQuickly(page, 'Like', 5);
  await device((phone) => phone.network.set('none'));
  const offlineNotice = page.getByText('Could not connect to the internet').last();
  await expect(offlineNotice).toBeVisible();
  const recommendationsButton = button(page, 'Show Recommendations');
  const getGap = async () => {
    const buttonBox = (await recommendationsButton.boundingBox())!;
    const noticeBox = (await offlineNotice.boundingBox())!;
    return noticeBox.y - buttonBox.y - buttonBox.height;
  };
  await expect.poll(getGap).toBeGreaterThan(0);
  await recommendationsButton.click();
  await expect(firstText(page, 'Now Showing')).toBeVisible();
});

test('ends the deck after the loaded titles if the next ones fail to load', async ({
  page,
  server,
  consoleErrors,
}) => {
  await server.override({ ...DECK_REQUEST, query: { ...DECK_REQUEST.query, page: '2' }, status: 500 });
  await openDeck(page);
  await pressQuickly(page, 'Skip', 24);
  await expect.poll(async () => (await server.getRequests(RANKING_PATH)).at(-1)?.status).toBe(500);
  await expect(topCardHeading(page)).toBeVisible();
  await button(page, 'Skip').click();
  await expect(firstText(page, 'Now Showing')).toBeVisible();
  await expect(selectedTab(page)).toHaveText(/For You/);
  clearConsoleErrors(consoleErrors);
});

test('saves each like exactly once despite a restart', { tag: '@main' }, async ({ page, server }) => {
  await signIn(page, server);
  await openDeck(page);
  await pressQuickly(page, 'Like', 2);
  await expect.poll(async () => (await server.getRequests(ADD_LIKE_PATH)).length).toBe(2);
  await page.reload();
  await expect(likeCounter(page, 0)).toBeVisible();
  await pressQuickly(page, 'Skip', 2);
  await pressQuickly(page, 'Like', 5);
  await button(page, 'Show Recommendations').click();
  await expect(selectedTab(page)).toHaveText(/For You/);

  const likeRequests = (await server.getRequests(ADD_LIKE_PATH)).map(
    ({ body }) => body as { content_type: string },
  );
  const countLikes = (kind: string) =>
    likeRequests.filter(({ content_type }) => content_type === kind).length;
  expect(likeRequests).toHaveLength(7);
  const preferenceRequests = await server.getRequests(PREFERENCES_PATH, 'PUT');
  expect(preferenceRequests).toHaveLength(1);
  const { movie, show } = preferenceRequests[0].body as {
    movie: { movie_likes: string };
    show: { show_likes: string };
  };
  const splitIds = (ids: string) => ids.split(',').filter(Boolean);
  expect(splitIds(movie.movie_likes)).toHaveLength(countLikes('movie'));
  expect(splitIds(show.show_likes)).toHaveLength(countLikes('show'));
});

test('opens Home after the user skips the deck, even if they leave the app for a moment', async ({
  page,
  device,
}) => {
  await openDeck(page);
  await button(page, 'Skip the rest').click();
  await expect(page.getByRole('progressbar')).toBeVisible();
  await expect(firstText(page, 'Now Showing')).toHaveCount(0);
  await pressBackKey(device);
  expect(await device((phone) => phone.backKey.exitCount())).toBe(1);
  await device((phone) => phone.app.toForeground());
  await expect(selectedTab(page)).toHaveText(/Home/);
  await expect(firstText(page, 'Trending Today')).toBeVisible();
});

test('loads a row that was added to Home during onboarding', async ({ page, server }) => {
  await openDeck(page);
  await button(page, 'Skip the rest').click();
  await expect(firstText(page, 'Trending Today')).toBeVisible();
  const row = { title: 'Fresh Picks', section: 'fresh', template_name: 'movies_widget' };
  const film = { _id: 'f1', strimzo_id: 'f1', name: 'Night Ferry', content_type: 'movie' };
  await server.override({
    path: 'content/v2.1/mobile/widget/list',
    body: { result: [{ active: [row] }] },
  });
  await server.override({
    path: RANKING_PATH,
    query: { section: 'fresh' },
    body: { rank: [{ movie: film }] },
  });
  await page.evaluate(() => window.openPage!('OnBoardingScreen'));
  await button(page, 'Skip the rest').click();
  await expect(firstText(page, 'Fresh Picks')).toBeVisible();
  await expect(firstText(page, 'Night Ferry')).toBeVisible();
});

test("doesn't send a user's saved preferences back to the server after sign-in", async ({ page, server }) => {
  const savedPreferences = { language_pref: [{ _id: 'hi', language: 'Hindi' }] };
  await server.override({ path: 'content/v3/mobile/user/auth/data/*', body: { data: [savedPreferences] } });
  await page.goto('/?page=LanguageSelectionScreen');
  await page.getByRole('link', { name: 'Sign In' }).click();
  await button(page, 'Sign in with Google').click();
  await page.getByRole('button', { name: /Meera Kulkarni/ }).click();
  await expect(page.getByRole('progressbar')).toBeVisible();
  await expect(selectedTab(page)).toHaveText(/Premium/);
  for (const path of [
    'content/v3.1/mobile/language',
    'content/v3.1/mobile/provider',
    'content/v3/mobile/genre',
    'content/v3.1/mobile/onboard/onboard/casts',
    'content/v3.1/mobile/onboard/onboard/crews',
  ])
    await server.waitForRequestTo(path);
  expect(await server.getRequests(PREFERENCES_PATH, 'PUT')).toEqual([]);
  expect(await page.evaluate(() => localStorage.getItem('HAS_ONBOARDED'))).toBe('true');
});

test('lets the user retry or skip a deck that fails to load', async ({ page, server, consoleErrors }) => {
  const unreadableDeck = await server.override({ ...DECK_REQUEST, body: ['Back soon'] });
  await page.goto('/?page=OnBoardingScreen');
  await expect(firstText(page, 'Something went wrong')).toBeVisible();
  await unreadableDeck.undo();
  const genres = [{ name: 'Drama' }, { name: 'Comedy' }, { name: 'Romance' }];
  const film = { _id: 'f1', name: 'Chai at Four', content_type: 'short_film', genres };
  const singleTitleDeck = await server.override({ ...DECK_REQUEST, body: { rank: [{ movie: film }] } });
  await button(page, 'Try Again').click();
  await expect(page.getByTestId('deck')).toHaveText(/Chai at Four short film .*Drama \+2/);
  await singleTitleDeck.undo();

  const failedDeck = await server.override({ ...DECK_REQUEST, status: 500 });
  await page.reload();
  await expect(firstText(page, 'Nothing to rate right now')).toBeVisible();
  await expect(button(page, 'Like')).toBeDisabled();
  await expect(button(page, 'Skip the rest')).toBeVisible();
  await failedDeck.undo();
  await button(page, 'Try Again').click();
  await expect(topCardHeading(page)).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test('lets the user rate the remaining titles from the settings', async ({ page, server }) => {
  await page.goto('/?page=MyOnBoarding');
  await expect(firstText(page, 'Nothing to rate right now')).toBeVisible();
  await button(page, 'Done').click();
  await expect(selectedTab(page)).toBeVisible();

  await openDeck(page);
  await button(page, 'Like').click();
  const skippedTitle = (await topCardHeading(page).textContent())!;
  await button(page, 'Skip').click();
  await button(page, 'Skip the rest').click();
  await expect(selectedTab(page)).toHaveText(/Home/);
  await page.evaluate(() => window.openPage!('MyOnBoarding'));
  await expect(topCardHeading(page)).toHaveText(skippedTitle);
  await button(page, 'Like').click();
  await expect
    .poll(async () => (await getRatings(server)).at(-1)?.details)
    .toMatchObject({ page_name: 'MyOnBoarding', name: skippedTitle });
  await button(page, 'Done').click();
  await expect(selectedTab(page)).toHaveText(/Home/);
});
