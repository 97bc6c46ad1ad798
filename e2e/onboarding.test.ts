import type { Locator, Page } from '@playwright/test';
import { titles } from '../sample-server/catalogue/titles.mjs';
import { expect, test, type SampleServer } from './app';
import { button, selectedTab, text as texts } from './screen';
import { signIn } from './signIn';

test.use({ entry: 'e2e/pages/OnePage.tsx' });

const RANKING = 'content/v2.1/mobile/ranking';
const ADD_LIKE = 'content/v3/mobile/like/add-like';
const PREFERENCES = 'content/v3/mobile/user/auth/preferred-data';
const DECK = { path: RANKING, query: { module_name: 'Onboarding' } };

const text = (page: Page, words: string) => texts(page, words).first();
/** The name on the top card. The cards below are hidden from screen readers. */
const topCard = (page: Page) => page.getByTestId('deck').getByRole('heading');
const likes = (page: Page, count: number) => page.getByLabel(`${count} liked`, { exact: true });

/** Presses without waiting for a render in between, faster than any user. */
const pressQuickly = (page: Page, name: string, times: number) =>
  button(page, name).evaluate((key: HTMLElement, count) => {
    for (let press = 0; press < count; press++) key.click();
  }, times);

async function openDeck(page: Page) {
  await page.goto('/?page=OnBoardingScreen&routeName=preferenceslanguages');
  await expect(topCard(page)).toBeVisible();
}

type Rating = { event: string; details: { title_id: string; page_name: string; name: string } };
async function ratings(server: SampleServer): Promise<Rating[]> {
  const { events } = await server.control<{ events: Rating[] }>('GET', 'events');
  return events.filter(({ event }) => /_(like|dislike|skip)$/.test(event));
}

/** Opens a page with its clock stopped, so that a busy machine misses nothing on it. `advanceClockUntilVisible` advances the clock. */
async function openWithPausedClock(page: Page, address: string, firstWords: string) {
  const now = Date.now();
  await page.clock.install({ time: now });
  await page.clock.pauseAt(now + 1000);
  await page.goto(address);
  await advanceClockUntilVisible(page, page.getByText(firstWords).first(), 100);
}

/** Advances the clock until the target is in view. Rendering and scrolling take no time on the page's clock. */
const advanceClockUntilVisible = (page: Page, target: Locator, step = 500) =>
  expect(async () => {
    await page.clock.runFor(step);
    await expect(target).toBeInViewport({ ratio: 0.9, timeout: 300 });
  }).toPass({ intervals: [0] });

test('leads new users from the welcome pages to their recommendations', async ({ page, server, device }) => {
  await openWithPausedClock(page, '/?page=AppWalkthroughScreen', 'What to Watch');
  // The back key must not leave the welcome pages.
  await device((phone) => phone.backKey.press());
  for (const part of ['Search where', 'Discover the Best of OTT', 'Whether to Watch', 'Stay Informed'])
    await advanceClockUntilVisible(page, page.getByText(part).first());
  const start = button(page, 'Let’s Go');
  await advanceClockUntilVisible(page, start, 1000);
  await page.clock.resume();

  await page.getByRole('button', { name: 'Tamil' }).click();
  await start.click();
  await expect(topCard(page)).toBeVisible();
  expect((await server.waitForRequestTo(RANKING)).query).toMatchObject({
    ...DECK.query,
    language: expect.stringContaining('Tamil'),
  });
  await pressQuickly(page, 'Like', 5);
  await button(page, 'Show Recommendations').click();
  await expect(text(page, 'Now Showing')).toBeVisible();
  await expect(selectedTab(page)).toHaveText(/For You/);

  await page.goto('/?page=MyLanguages');
  await expect(page.locator('[aria-selected="true"]', { hasText: 'Tamil' })).toBeVisible();
});

/** Returns the page views and events of the welcome pages, in short form. */
const getWelcomeEvents = (page: Page) =>
  page.evaluate(() =>
    window.device.analytics.firebase
      .map(({ name = '', params }) => {
        const { eventAction, eventValue } = params as { eventAction?: string; eventValue?: unknown };
        return [name, eventAction, eventValue].filter((part) => part !== undefined).join(' ');
      })
      .filter((report) =>
        /^(\/welcome|\/preferenceslanguages\/[^/]|onboarding_welcome|proceed|sso)/.test(report),
      ),
  );

test('continues from any page of the welcome, and restarts it when the user comes back', async ({
  page,
  device,
}) => {
  await openWithPausedClock(page, '/?page=AppWalkthroughScreen', 'What to Watch');
  await button(page, 'Proceed').click();
  await advanceClockUntilVisible(page, text(page, 'Mind Your Language'), 100);
  await device((phone) => phone.backKey.press());
  await advanceClockUntilVisible(page, text(page, 'What to Watch'), 100);

  await advanceClockUntilVisible(page, page.getByText('Stay Informed').first());
  await advanceClockUntilVisible(page, page.getByText('7', { exact: true }), 250);
  await page.getByRole('button', { name: 'Proceed' }).click();
  await page.clock.resume();
  await expect(text(page, 'Mind Your Language')).toBeVisible();
  await device((phone) => phone.backKey.press());
  await page.getByRole('link', { name: 'Sign In' }).click();
  await expect(text(page, 'Sign in or Register')).toBeVisible();

  const view = '/welcome///';
  expect(await getWelcomeEvents(page)).toEqual([
    ...[view, '/preferenceslanguages/0/////', 'onboarding_welcome proceed 0', view],
    ...[view, '/preferenceslanguages/7/////', 'onboarding_welcome proceed 7', view],
    ...[view, 'sso_signin_cta AppWalkthroughScreen', view],
  ]);
});

test('leaves the greeting automatically once, and after that only on "Proceed"', async ({ page, device }) => {
  await openWithPausedClock(page, '/?page=PreOnBoardingScreen', 'Salaam Namaste');
  await advanceClockUntilVisible(page, text(page, 'Mind Your Language'), 1000);
  await page.clock.resume();
  await device((phone) => phone.backKey.press());
  await page.clock.runFor(15_000);
  await button(page, 'Proceed').click();
  await expect(text(page, 'Mind Your Language')).toBeVisible();
  expect(await getWelcomeEvents(page)).toEqual([
    ...['/welcome', '/preferenceslanguages/timer', 'proceed proceed 0'],
    '/preferenceslanguages/proceed CTA',
  ]);
});

test('moves a card with the finger, returns it if let go early, and rates it on a swipe', async ({
  page,
  server,
}) => {
  await openDeck(page);
  const first = (await topCard(page).textContent())!;
  const place = async () => (await topCard(page).boundingBox())!;
  const start = await place();
  const [x, y] = [start.x + start.width / 2, start.y - 60];
  const settled = () => expect.poll(async () => Math.abs((await place()).x - start.x)).toBeLessThan(1);

  await page.mouse.move(x, y);
  await page.mouse.down();
  await page.mouse.move(x + 60, y, { steps: 4 });
  await expect.poll(async () => (await place()).x - start.x).toBeGreaterThan(40);
  // A resting finger has no speed left, so letting go is no swipe.
  await page.waitForTimeout(200);
  await page.mouse.move(x + 59, y);
  await page.mouse.up();
  await settled();
  await expect(topCard(page)).toHaveText(first);

  for (const [way, up, event] of [
    [-150, 0, 'dislike'],
    [0, -170, 'skip'],
    [150, 0, 'like'],
  ] as const) {
    const name = (await topCard(page).textContent())!;
    const [{ provider }, ...others] = titles.find((title) => title.name === name)!.where_to_watch;
    const services = `on . ${provider.name} ${others.length > 0 ? `+${others.length}` : ''}`;
    await expect(topCard(page).locator('..')).toContainText(services);
    await page.mouse.move(x, y);
    await page.mouse.down();
    await page.mouse.move(x + way, y + up, { steps: 5 });
    await page.mouse.up();
    await expect(topCard(page)).not.toHaveText(name);
    await expect.poll(async () => (await ratings(server)).at(-1)?.event).toMatch(new RegExp(`_${event}$`));
  }
  expect(await ratings(server)).toHaveLength(3);
  await expect(likes(page, 1)).toBeVisible();
});

test('rates each title once on quick presses, and continues with the next page of the deck', async ({
  page,
  server,
  device,
}) => {
  await openDeck(page);
  await expect(page.getByTestId('deck')).toContainText(
    'Salt and Signal movie Drama +1on . Curiosity Stream +1',
  );
  await pressQuickly(page, 'Like', 4);
  await expect(likes(page, 4)).toBeVisible();
  await expect(button(page, 'Show Recommendations')).toHaveCount(0);
  await pressQuickly(page, 'Dislike', 12);
  await expect.poll(async () => (await server.requests(RANKING)).at(-1)?.query.page).toBe('2');
  await expect.poll(async () => (await ratings(server)).length).toBe(16);
  const rated = await ratings(server);
  expect(new Set(rated.map(({ details }) => details.title_id)).size).toBe(16);
  expect(rated.filter(({ event }) => event.endsWith('_like'))).toHaveLength(4);
  expect(rated[0].details.page_name).toBe('OnBoardingScreen');
  const isByButton = () =>
    device((phone) =>
      phone.analytics.firebase.some(
        ({ name, params }) =>
          /_dislike$/.test(name ?? '') &&
          (params as { eventAction?: string }).eventAction === 'onboarding/icon',
      ),
    );
  await expect.poll(isByButton).toBe(true);

  await pressQuickly(page, 'Skip', 12);
  await expect(topCard(page)).toBeVisible();
  await pressQuickly(page, 'Like', 1);
  await expect(text(page, 'Carry on loving')).toBeVisible();
  await button(page, 'Show Recommendations').click();
  await expect(text(page, 'Recommendations for you…')).toBeVisible();
  await expect(selectedTab(page)).toHaveText(/For You/);
});

test('keeps "Show Recommendations" clear of the system keys and offline notice on small phones', async ({
  page,
  device,
}) => {
  await page.setViewportSize({ width: 360, height: 640 });
  const browser = await page.context().newCDPSession(page);
  await browser.send('Emulation.setSafeAreaInsetsOverride', { insets: { bottom: 48, bottomMax: 48 } });
  await openDeck(page);
  await pressQuickly(page, 'Like', 5);
  await device((phone) => phone.network.set('none'));
  const strip = page.getByText('Could not connect to the internet').last();
  await expect(strip).toBeVisible();
  const wayOn = button(page, 'Show Recommendations');
  const gap = async () => {
    const [above, below] = [(await wayOn.boundingBox())!, (await strip.boundingBox())!];
    return below.y - above.y - above.height;
  };
  await expect.poll(gap).toBeGreaterThan(0);
  await wayOn.click();
  await expect(text(page, 'Now Showing')).toBeVisible();
});

test('ends the deck with its last title if the next page fails', async ({ page, server, consoleErrors }) => {
  await server.override({ ...DECK, query: { ...DECK.query, page: '2' }, status: 500 });
  await openDeck(page);
  await pressQuickly(page, 'Skip', 24);
  await expect.poll(async () => (await server.requests(RANKING)).at(-1)?.status).toBe(500);
  await expect(topCard(page)).toBeVisible();
  await button(page, 'Skip').click();
  await expect(text(page, 'Now Showing')).toBeVisible();
  await expect(selectedTab(page)).toHaveText(/For You/);
  consoleErrors.splice(0);
});

test(
  'saves every like on the server exactly once, even after a restart in the middle',
  { tag: '@main' },
  async ({ page, server }) => {
    await signIn(page, server);
    await openDeck(page);
    await pressQuickly(page, 'Like', 2);
    await expect.poll(async () => (await server.requests(ADD_LIKE)).length).toBe(2);
    await page.reload();
    await expect(likes(page, 0)).toBeVisible();
    await pressQuickly(page, 'Skip', 2);
    await pressQuickly(page, 'Like', 5);
    await button(page, 'Show Recommendations').click();
    await expect(selectedTab(page)).toHaveText(/For You/);

    const told = (await server.requests(ADD_LIKE)).map(({ body }) => body as { content_type: string });
    const likesOf = (kind: string) => told.filter(({ content_type }) => content_type === kind).length;
    expect(told).toHaveLength(7);
    const saved = await server.requests(PREFERENCES, 'PUT');
    expect(saved).toHaveLength(1);
    const { movie, show } = saved[0].body as { movie: { movie_likes: string }; show: { show_likes: string } };
    const idsIn = (likes: string) => likes.split(',').filter(Boolean);
    expect(idsIn(movie.movie_likes)).toHaveLength(likesOf('movie'));
    expect(idsIn(show.show_likes)).toHaveLength(likesOf('show'));
  },
);

test('opens Home if the deck is skipped, and lets the back key leave the app on the way', async ({
  page,
  device,
}) => {
  await openDeck(page);
  await button(page, 'Skip the rest').click();
  await expect(page.getByRole('progressbar')).toBeVisible();
  await expect(text(page, 'Now Showing')).toHaveCount(0);
  await device((phone) => phone.backKey.press());
  expect(await device((phone) => phone.backKey.timesLeft())).toBe(1);
  await device((phone) => phone.app.toForeground());
  await expect(selectedTab(page)).toHaveText(/Home/);
  await expect(text(page, 'Trending Today')).toBeVisible();
});

test('loads the titles of a row that is new on Home after the deck', async ({ page, server }) => {
  await openDeck(page);
  await button(page, 'Skip the rest').click();
  await expect(text(page, 'Trending Today')).toBeVisible();
  const row = { title: 'Fresh Picks', section: 'fresh', template_name: 'movies_widget' };
  const film = { _id: 'f1', strimzo_id: 'f1', name: 'Night Ferry', content_type: 'movie' };
  await server.override({
    path: 'content/v2.1/mobile/widget/list',
    body: { result: [{ active: [row] }] },
  });
  await server.override({ path: RANKING, query: { section: 'fresh' }, body: { rank: [{ movie: film }] } });
  await page.evaluate(() => window.openPage!('OnBoardingScreen'));
  await button(page, 'Skip the rest').click();
  await expect(text(page, 'Fresh Picks')).toBeVisible();
  await expect(text(page, 'Night Ferry')).toBeVisible();
});

test('keeps the preferences that a sign-in loads, without sending them back', async ({ page, server }) => {
  const known = { language_pref: [{ _id: 'hi', language: 'Hindi' }] };
  await server.override({ path: 'content/v3/mobile/user/auth/data/*', body: { data: [known] } });
  await page.goto('/?page=LanguageSelectionScreen');
  await page.getByRole('link', { name: 'Sign In' }).click();
  await button(page, 'Sign in with Google').click();
  await page.getByRole('button', { name: /Meera Kulkarni/ }).click();
  await expect(page.getByRole('progressbar')).toBeVisible();
  await expect(selectedTab(page)).toHaveText(/Premium/);
  for (const list of ['language', 'provider', 'genre', 'onboard/onboard/casts', 'onboard/onboard/crews'])
    await server.waitForRequestTo(`content/v3${list === 'genre' ? '' : '.1'}/mobile/${list}`);
  expect(await server.requests(PREFERENCES, 'PUT')).toEqual([]);
  expect(await page.evaluate(() => localStorage.getItem('HAS_ONBOARDED'))).toBe('true');
});

test('offers to retry an unreadable deck, and to skip one that fails to load', async ({
  page,
  server,
  consoleErrors,
}) => {
  const unreadable = await server.override({ ...DECK, body: ['Back soon'] });
  await page.goto('/?page=OnBoardingScreen');
  await expect(text(page, 'Something went wrong')).toBeVisible();
  await unreadable.undo();
  const genres = [{ name: 'Drama' }, { name: 'Comedy' }, { name: 'Romance' }];
  const film = { _id: 'f1', name: 'Chai at Four', content_type: 'short_film', genres };
  const short = await server.override({ ...DECK, body: { rank: [{ movie: film }] } });
  await button(page, 'Try Again').click();
  await expect(page.getByTestId('deck')).toHaveText(/Chai at Four short film .*Drama \+2/);
  await short.undo();

  const outage = await server.override({ ...DECK, status: 500 });
  await page.reload();
  await expect(text(page, 'Nothing to rate right now')).toBeVisible();
  await expect(button(page, 'Like')).toBeDisabled();
  await expect(button(page, 'Skip the rest')).toBeVisible();
  await outage.undo();
  await button(page, 'Try Again').click();
  await expect(topCard(page)).toBeVisible();
  consoleErrors.splice(0);
});

test('shows the titles left to rate in the settings, and leads back', async ({ page, server }) => {
  await page.goto('/?page=MyOnBoarding');
  await expect(text(page, 'Nothing to rate right now')).toBeVisible();
  await button(page, 'Done').click();
  await expect(selectedTab(page)).toBeVisible();

  await openDeck(page);
  await button(page, 'Like').click();
  const skipped = (await topCard(page).textContent())!;
  await button(page, 'Skip').click();
  await button(page, 'Skip the rest').click();
  await expect(selectedTab(page)).toHaveText(/Home/);
  await page.evaluate(() => window.openPage!('MyOnBoarding'));
  await expect(topCard(page)).toHaveText(skipped);
  await button(page, 'Like').click();
  await expect
    .poll(async () => (await ratings(server)).at(-1)?.details)
    .toMatchObject({ page_name: 'MyOnBoarding', name: skipped });
  await button(page, 'Done').click();
  await expect(selectedTab(page)).toHaveText(/Home/);
});
