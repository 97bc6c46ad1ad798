import type { Page } from '@playwright/test';
import { titles } from '../sample-server/catalogue/titles.mjs';
import {
  expect,
  clearConsoleErrors,
  pressBackKey,
  removeErrorsWithCode,
  SITE,
  startWithLink,
  test,
  type SampleServer,
} from './app';
import { buttonMatching, PLANS_ON_SALE_PATH } from './plans';
import { expectLines, heading, pressTwice, scrollTo, text } from './screen';
import { setUserPlan, signIn } from './signIn';

const PLAYBACK_PATH = 'content/v4.1/mobile/videoplayer/videoplayer';
const PROGRESS_PATH = 'content/v3.1/mobile/mediaprogress/progress';
const RESUME_POINT_PATH = 'content/v3.1/mobile/mediaprogress';
const FILM_DETAILS_PATH = 'content/v3.1/mobile/movie/seo/url';
const SERIES_DETAILS_PATH = 'content/v3.1/mobile/show/seo/url';

/** Excludes the trailer's "Play video" button. */
const playButton = (page: Page) => buttonMatching(page, /^Play(?! video)/);

async function openTitle(page: Page, path: string, name: string) {
  await startWithLink(page, path);
  await expect(heading(page, name)).toBeVisible();
}
const openFilm = (page: Page) => openTitle(page, 'movie/film/teesri-ghanti', 'Teesri Ghanti');
const openSeries = (page: Page) => openTitle(page, 'show/series/jai-puri', 'Jai Puri');

/** Waits for the video to start, and seeks to this position. */
async function seekTo(page: Page, seconds: number) {
  const getPosition = () => page.evaluate(() => document.querySelector('video')?.currentTime ?? 0);
  await expect.poll(getPosition).toBeGreaterThan(0);
  await page.evaluate((time) => {
    document.querySelector('video')!.currentTime = time;
  }, seconds);
  // Let the video play on for a second, because the player only reads its position four times a second.
  await expect.poll(getPosition).toBeGreaterThan(seconds + 1);
}

/** Oldest first. */
const getProgressReports = async (server: SampleServer) =>
  (await server.getRequests(PROGRESS_PATH, 'PUT')).map(({ body }) => body as Record<string, unknown>);

test("shows the card's data while the rest of the page loads", async ({ page, server }) => {
  const heldDetailsResponse = await server.override({ path: 'content/v3.1/mobile/*', hold: true });
  await page.goto('/');
  await page.getByRole('tab', { name: 'For You' }).click();
  await page.getByTestId('feed').getByText('Nine Lanterns', { exact: true }).click();
  await expect(heading(page, 'Nine Lanterns')).toBeVisible();
  await expect(page.getByText('lighthouse keeper').last()).toBeVisible();
  await expect(page.getByText('Cast', { exact: true })).toBeHidden();
  await heldDetailsResponse.release();
  await expect(page.getByText('Cast', { exact: true })).toBeAttached();
});

test("keeps the card's data if the title has left the catalogue", async ({ page, server }) => {
  await server.override({ path: FILM_DETAILS_PATH, body: { movies: [] } });
  await page.goto('/');
  await page.getByRole('tab', { name: 'For You' }).click();
  await page.getByTestId('feed').getByText('Nine Lanterns', { exact: true }).click();
  await expect(page.getByText('This title is no longer in our catalogue.')).toBeVisible();
  await expect(heading(page, 'Nine Lanterns')).toBeVisible();
  await expect(buttonMatching(page, 'Try Again')).toHaveCount(0);
});

test('shares a title even if its poster fails to load', async ({ page, device, consoleErrors }) => {
  const [poster] = titles.find(({ name }) => name === 'Teesri Ghanti')!.posters;
  await openFilm(page);
  await page.route(`**${new URL(poster, 'http://sample').pathname}*`, (route) => route.abort());
  await pressTwice(page, 'Share');
  await expect(page.getByRole('dialog')).toContainText('Watch Teesri Ghanti');
  await buttonMatching(page, 'Cancel').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  expect(await device((phone) => phone.shares)).toMatchObject([
    { url: '', message: expect.stringContaining('/movie/teesri-ghanti') },
  ]);
  clearConsoleErrors(consoleErrors);
});

test("includes the title's name in problem reports", async ({ page, device }) => {
  await openFilm(page);
  const reportButton = buttonMatching(page, 'Report a Problem');
  await scrollTo(page, reportButton);
  await reportButton.click();
  await reportButton.last().click();
  await expect
    .poll(() => device((phone) => decodeURIComponent(phone.mails.at(-1) ?? '')))
    .toMatch(/report problem[^]*Page Name: movidetails\/[^/]+\/Teesri Ghanti/);
  await expect(reportButton).toHaveCount(1);
});

test(
  "resumes a film where the user left off, even if the server can't return the position",
  { tag: '@main' },
  async ({ page, server, device, consoleErrors }) => {
    await signIn(page, server, { plan: 'strimzo_plus' });
    await openFilm(page);
    await playButton(page).dblclick();
    await expect.poll(() => device((phone) => phone.orientation.locked())).toBe('landscape');
    await expect(heading(page, 'Teesri Ghanti')).toBeHidden();
    await seekTo(page, 25);

    await pressBackKey(device);
    await expect(buttonMatching(page, /^Resume/)).toBeVisible();
    await expect.poll(() => device((phone) => phone.orientation.locked())).toBe('portrait');
    // The button updates immediately, while the report may still be in flight.
    await expect.poll(async () => (await getProgressReports(server)).at(-1)?.progress).toBeGreaterThan(19);
    const { strimzo_id, show_id } = (await getProgressReports(server)).at(-1)!;
    expect(show_id).toBeNull();

    // If the server can't return the position, the app must not treat the film as unwatched.
    await server.override({ path: RESUME_POINT_PATH, method: 'GET', status: 503, times: 1 });
    await openFilm(page);
    await server.clearRequests();
    await buttonMatching(page, /^(Resume|Play(?! video))/).click();
    const { body } = await server.waitForRequestTo(PROGRESS_PATH, 'PUT');
    expect(body).toMatchObject({ strimzo_id });
    expect((body as { progress: number }).progress).toBeGreaterThan(13);
    removeErrorsWithCode(consoleErrors, '503');
  },
);

test('plays a documentary even if its trailer fails to load', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  for (const response of [{ body: 'null' }, { status: 503 }]) {
    await server.override({ path: 'content/v2.1/mobile/videoplayer/trailer', ...response });
    await openTitle(page, 'movie/film/kingdom-of-reeds', 'Kingdom of Reeds');
    await playButton(page).click();
    await expect.poll(() => device((phone) => phone.orientation.locked())).toBe('landscape');
  }
  removeErrorsWithCode(consoleErrors, '503');
});

test(
  'resumes a series at the most recently played episode',
  { tag: '@main' },
  async ({ page, server, device }) => {
    await signIn(page, server, { plan: 'strimzo_plus' });
    await openSeries(page);
    await expect(buttonMatching(page, /^Play.*Season 1 : Episode 1/)).toBeVisible();
    await page.getByText('E3. ').first().click();
    await seekTo(page, 25);
    await buttonMatching(page, 'Next Episode').click();
    await expect(page.getByText(/Jai Puri • S1 : E4 - /)).toBeVisible();
    await seekTo(page, 15);
    await pressBackKey(device);
    await expect(buttonMatching(page, /^Resume.*Season 1 : Episode 4/)).toBeVisible();

    await openSeries(page);
    await expect(buttonMatching(page, /^Resume.*Season 1 : Episode 4 +\d+ mins left/)).toBeVisible();
    const playedEpisodeId = (await server.getRequests(PLAYBACK_PATH)).at(-1)!.headers.strimzo_id;
    expect((await getProgressReports(server)).at(-1)).toMatchObject({
      strimzo_id: playedEpisodeId,
      content_type: 'show',
    });
  },
);

test('plays unnumbered episodes in date order', async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  const { shows } = await server.fetchResponseTo({
    path: SERIES_DETAILS_PATH,
    query: { seoUrl: 'jai-puri' },
  });
  const [title] = shows;
  // The server lists the newest episode first.
  title.episodes = [4, 3, 2, 1].map((number, index) => ({
    ...title.episodes[index],
    season_number: null,
    episode_number: undefined,
    name: `Guest ${number}`,
    air_date: `2024-03-0${number}`,
  }));
  await server.override({ path: SERIES_DETAILS_PATH, body: { shows } });
  await openSeries(page);
  await expect(buttonMatching(page, /^Play.*Season 1 : Guest 1/)).toBeVisible();
  await buttonMatching(page, /^Guest 2.*Season 1.*2 Mar 2024/).click();
  await expect(page.getByText('Jai Puri • S1 - Guest 2')).toBeVisible();
  await seekTo(page, 5);
  await buttonMatching(page, 'Next Episode').click();
  await expect(page.getByText('Jai Puri • S1 - Guest 3')).toBeVisible();
});

test('decodes HTML entities in reviews', async ({ page, server }) => {
  const { shows } = await server.fetchResponseTo({
    path: SERIES_DETAILS_PATH,
    query: { seoUrl: 'jai-puri' },
  });
  shows[0].reviews[0].headline = 'Don&rsquo;t miss it';
  await server.override({ path: SERIES_DETAILS_PATH, body: { shows } });
  await openSeries(page);
  await expectLines(page, ['Don’t miss it']);
});

test("opens an episode on the service's site if no plan includes it", async ({ page, server, device }) => {
  const response = await server.fetchResponseTo({
    path: SERIES_DETAILS_PATH,
    query: { seoUrl: 'kille-raigarh-beat' },
  });
  const [watchOption] = response.shows[0].episodes[2].where_to_watch;
  watchOption.show_url = 'https://reelbazaar.example/third';
  await server.override({ path: SERIES_DETAILS_PATH, body: response });
  await openTitle(page, 'show/series/kille-raigarh-beat', 'Kille Raigarh Beat');
  const episode = page.getByText('E3. ').first();
  await scrollTo(page, episode);
  await episode.click();
  await expect.poll(() => device((phone) => phone.inAppBrowser.opened)).toEqual([watchOption.show_url]);
});

test('lists all services that have a title if the app cannot play it', async ({ page, server }) => {
  const createWatchOption = (name: string) => ({
    provider: { _id: name, name, status: true },
    subscription_type: 'subscription',
    movie_url: `https://${name}.example/watch`,
  });
  const title = { _id: 'e1', strimzo_id: 'e1', name: 'Ekla', content_type: 'movie' };
  const where_to_watch = [
    ...['ZEE5', 'Lumora', 'Tarang', 'Fuse+', 'Northlight'].map(createWatchOption),
    { ...createWatchOption('Jharokha'), available_from: new Date(Date.now() + 5 * 86_400_000).toISOString() },
  ];
  await server.override({ path: FILM_DETAILS_PATH, body: { movies: [{ ...title, where_to_watch }] } });
  await page.addInitScript(() =>
    localStorage.setItem('ottProviders', '{"selectedProviders":[{"provider":"Northlight","_id":"n"}]}'),
  );
  await openTitle(page, 'movie/film/e1', 'Ekla');
  // The user's own service comes first.
  await expect
    .poll(() =>
      buttonMatching(page, /^Watch Now/).evaluateAll((cards) => cards.map(({ ariaLabel }) => ariaLabel)),
    )
    .toEqual(['Northlight', 'ZEE5', 'Lumora', 'Tarang', 'Fuse+'].map((name) => `Watch Now, ${name}`));
  // One service gets the title later. The page must not say "Coming Soon", as the others already have it.
  await expect(page.getByLabel('Jharokha')).toContainText('5 days left');
  await expect(text(page, 'Coming Soon')).toHaveCount(0);
});

test('lists the services that have a film if no plan includes it', async ({ page, server }) => {
  await server.override({ path: PLANS_ON_SALE_PATH, body: { subscriptionplans: [] } });
  await openFilm(page);
  await expect(text(page, 'Where to Watch')).toBeVisible();
  await expect(buttonMatching(page, /^Watch Now, ShemarooMe/)).toBeVisible();
});

test('offers a plan for a film even if the plans fail to load at first', async ({
  page,
  server,
  consoleErrors,
}) => {
  await server.override({ path: PLANS_ON_SALE_PATH, status: 500, times: 1 });
  await openFilm(page);
  await expect(buttonMatching(page, /Subscribe to Watch/)).toBeVisible();
  await expect(text(page, 'Where to Watch')).toBeHidden();
  expect(consoleErrors.splice(0)).toHaveLength(1);
});

test("doesn't start an episode after the user opens another page", async ({ page, server, device }) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await openSeries(page);
  await expect(buttonMatching(page, /^Play.*Season 1 : Episode 1/)).toBeVisible();
  const heldPlaybackResponse = await server.override({ path: PLAYBACK_PATH, hold: true });
  await page.getByText('E3. ').first().click();
  const seeAllButton = page.getByText('See All', { exact: true }).filter({ visible: true }).first();
  await scrollTo(page, seeAllButton);
  await seeAllButton.click();
  await expect(heading(page, 'Jai Puri')).toBeHidden();
  await heldPlaybackResponse.release();
  await pressBackKey(device);
  await expect(buttonMatching(page, /^Play.*Season 1 : Episode 3/)).toBeAttached();
  await expect(heading(page, 'Jai Puri')).toBeVisible();
  expect(await device((phone) => phone.orientation.locked())).not.toBe('landscape');
});

test("plays a title in the partner's app, or on the partner's site if the app isn't installed", async ({
  page,
  server,
  device,
}) => {
  const playback = [
    // On its own, this link only opens the app's start page, so the title's link must be appended.
    { format: 'DEEP_LINK', playback_url: 'zee5://open?link=', addSeoUrl: true },
    { format: 'DEEP_LINK_WEB', playback_url: `${server.url}/site/partner/zee5/yaazh-isai` },
  ];
  await server.override({ path: PLAYBACK_PATH, body: { success: true, playback } });
  await signIn(page, server, { plan: 'strimzo_plus' });
  await openTitle(page, 'movie/film/yaazh-isai', 'Yaazh Isai');
  const getOpenedLink = () => device((phone) => phone.links.opened.at(-1));
  const downloadButton = buttonMatching(page, /download the\s*ZEE5 app/);
  await downloadButton.click();
  await expect.poll(getOpenedLink).toMatch(/store\/android\/zee5$/);
  await device((phone) => phone.app.toForeground());
  await buttonMatching(page, 'Close').click();
  await expect(downloadButton).toHaveCount(0);
  await page.reload();
  await expect(playButton(page)).toBeVisible();
  await page.waitForTimeout(1000);
  await expect(downloadButton).toHaveCount(0);

  await playButton(page).click();
  await expect.poll(getOpenedLink).toContain('/site/partner/zee5/');
  expect((await getProgressReports(server)).at(-1)).toMatchObject({
    progress: 7,
    duration: 10,
    is_watching: false,
  });

  await device((phone) => {
    phone.app.toForeground();
    phone.links.setCanOpen('zee5', true);
  });
  await playButton(page).click();
  await expect.poll(getOpenedLink).toMatch(/^zee5:.*strimzo:\/\/movie\/\w+\/.*yaazh-isai/);

  await openTitle(page, 'show/raat-pali', 'Raat Pali');
  await page.getByText('E2. ').first().click();
  await expect.poll(getOpenedLink).toContain('/site/partner/zee5/');
});

test('marks the trailer as "Now Playing" until the user scrolls past it', async ({ page }) => {
  await openFilm(page);
  const badge = page.getByText('Now Playing', { exact: true });
  await expect(badge).toBeVisible();
  await page.mouse.move(180, 500);
  await page.mouse.wheel(0, 400);
  await expect(badge).toHaveCount(0);
});

test('plays a trailer that the user taps', async ({ page }) => {
  await openFilm(page);
  const trailerCard = page
    .getByText('More trailers and videos')
    .locator('xpath=following::*[@role="button"]')
    .first();
  await trailerCard.click();
  await expect(heading(page, 'Now Playing')).toBeVisible();
});

test('explains why a title cannot be played', async ({ page, server }) => {
  const unplayableResponses: [body: object, message: string][] = [
    [{ success: false, status: 429 }, 'Only five devices are allowed to watch movie at a time.'],
    [
      { success: false, message: 'This title is not available to watch in your region.' },
      'This title is not available to watch in your region.',
    ],
    [{ success: false, message: 'Your plan has changed' }, 'Your plan has changed'],
    [
      { playback: [{ format: 'VOD_TAPE', playback_url: 'tape' }] },
      'This video is unavailable at the moment. Please try again later.',
    ],
  ];
  await signIn(page, server, { plan: 'strimzo_plus' });
  await server.override({ path: PLAYBACK_PATH, body: { success: false, message: 'Not yet' } });
  await openFilm(page);
  await server.waitForRequestTo(PLAYBACK_PATH);
  // Each tap shows the current reason, not the one from when the page opened.
  for (const [body, message] of unplayableResponses) {
    await server.override({ path: PLAYBACK_PATH, body });
    await playButton(page).click();
    await expect(page.getByText(message)).toBeVisible();
  }
  await server.control('DELETE', 'overrides');
  await playButton(page).click();
  await expect(page.locator('video')).toBeVisible();
});

test('offers guests the plans that include a title', async ({ page }) => {
  await openFilm(page);
  await buttonMatching(page, /Subscribe to Watch.*Choose from 2 packs starting at ₹799per year/).click();
  await expect(buttonMatching(page, / includes Teesri Ghanti/)).toHaveText([/^Plus Pack.*₹799/, /^Max Pack/]);
});

test('lets the user play a title after they upgrade their plan on another device', async ({
  page,
  server,
  device,
}) => {
  await signIn(page, server, { plan: 'strimzo_mini' });
  await openFilm(page);
  await setUserPlan(server, { plan: 'strimzo_plus' });
  await buttonMatching(page, 'Upgrade the Plan to Watch').click();
  await expect(heading(page, 'My Subscription')).toBeVisible();
  await expect(page.getByText('Plus Pack').filter({ visible: true }).first()).toBeVisible();
  await pressBackKey(device);
  await expect(playButton(page)).toBeVisible();
});

test('loads a title opened offline as soon as the connection returns', async ({
  page,
  device,
  consoleErrors,
}) => {
  await page.goto('/');
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
  await device((phone) => phone.network.set('none'));
  await device((phone, url) => phone.links.open(url), `${SITE}movie/film/teesri-ghanti`);
  await expect(page.getByText('Something went wrong').filter({ visible: true })).toBeVisible();
  await device((phone) => phone.network.set('wifi'));
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test('shows a title that has an `id`, but no `_id` or `strimzo_id`', async ({ page, server }) => {
  const title = { id: '7', name: 'Benaam', content_type: 'movie' };
  await server.override({ path: FILM_DETAILS_PATH, body: { movies: [title] } });
  await openTitle(page, 'movie/film/teesri-ghanti', 'Benaam');
  // This is the last request that the page sends for its title.
  await server.waitForRequestTo('content/v2.1/mobile/mediaprogress/similar');
});

test('offers plans as soon as a film is released, even if its page is already open', async ({
  page,
  server,
}) => {
  await page.clock.install();
  const { movies } = await server.fetchResponseTo({
    path: FILM_DETAILS_PATH,
    query: { seoUrl: 'teesri-ghanti' },
  });
  const release_date = new Date(Date.now() + 3_600_000).toISOString();
  const upcomingFilm = { ...movies[0], release_date, where_to_watch: [] };
  const upcomingFilmOverride = await server.override({
    path: FILM_DETAILS_PATH,
    body: { movies: [upcomingFilm] },
  });
  await openFilm(page);
  const day = new Date(release_date).toLocaleDateString('en-IN', {
    timeZone: 'Asia/Kolkata',
    day: '2-digit',
  });
  await expect(text(page, RegExp(`^Releasing on ${day} `))).toBeVisible();
  await upcomingFilmOverride.undo();
  await page.clock.fastForward('01:00:02');
  await expect(text(page, /^Releasing on/)).toBeHidden();
  await expect(buttonMatching(page, /^Subscribe to Watch/)).toBeVisible();
});

test('plays titles in the last hours of a plan', async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_plus', daysLeft: 0.1 });
  await openFilm(page);
  await expect(playButton(page)).toBeVisible();
  await expect(text(page, /^Free Trial/)).toHaveCount(0);
  await playButton(page).click();
  await seekTo(page, 5);
});

test('shows how many days are left on the free pack', async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_one', daysLeft: 3.5 });
  await openTitle(page, 'movie/ormayude-theevandi', 'Ormayude Theevandi');
  await expect(playButton(page)).toBeVisible();
  await expect(text(page, 'Free Trial Expiring in 3 Days')).toBeVisible();
  await buttonMatching(page, 'Buy Plan').click();
  await expect(buttonMatching(page, / includes Ormayude Theevandi/).first()).toBeVisible();
});

test('goes back with one press of the back key while a title is loading', async ({
  page,
  server,
  device,
}) => {
  await page.goto('/');
  const homeButton = page.getByLabel('Strimzo home').filter({ visible: true });
  await expect(homeButton).toBeVisible();
  await server.override({ path: FILM_DETAILS_PATH, hold: true });
  await device((phone) => phone.links.open('strimzo://movie/film/teesri-ghanti'));
  await server.waitForRequestTo(FILM_DETAILS_PATH);
  await expect(homeButton).toBeHidden();
  await pressBackKey(device);
  await expect(homeButton).toBeVisible();
});

test('opens Home if leaving the title page throws an error', async ({ page, device, consoleErrors }) => {
  await openFilm(page);
  await heading(page, 'Teesri Ghanti').evaluate((headingElement) => {
    const { unobserve } = ResizeObserver.prototype;
    ResizeObserver.prototype.unobserve = function (target) {
      // Only fail when the page itself is removed, not just an element within it.
      if (!target.contains(headingElement)) return unobserve.call(this, target);
      ResizeObserver.prototype.unobserve = unobserve;
      throw new Error('This page cannot be left');
    };
  });
  await pressBackKey(device);
  await expect(page.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();
  expect(consoleErrors.splice(0).join()).toContain('This page cannot be left');
  await device((phone) => phone.links.open('strimzo://movie/film/teesri-ghanti'));
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
});

test('offers to retry if a title fails to load', async ({ page, server, consoleErrors }) => {
  const outage = await server.override({ path: FILM_DETAILS_PATH, status: 500 });
  await startWithLink(page, 'movie/film/teesri-ghanti');
  await expect(page.getByText('Something went wrong')).toBeVisible();
  await outage.undo();
  await buttonMatching(page, 'Try Again').click();
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test("keeps the card's data if the title's details are missing", async ({ page, server }) => {
  const emptyDetailsOverride = await server.override({
    path: FILM_DETAILS_PATH,
    body: { movies: [{ _id: 'nameless' }] },
  });
  await page.goto('/');
  await page.getByRole('tab', { name: 'For You' }).click();
  await page.getByTestId('feed').getByText('Nine Lanterns', { exact: true }).click();
  await expect(page.getByText('We couldn’t load the rest of this page.')).toBeVisible();
  await expect(heading(page, 'Nine Lanterns')).toBeVisible();
  await emptyDetailsOverride.undo();
  await buttonMatching(page, 'Try Again').click();
  await expect(page.getByText('Cast', { exact: true })).toBeAttached();
});

test('returns to each previous title without reloading it', async ({ page, server, device }) => {
  await openFilm(page);
  const names = ['Teesri Ghanti'];
  while (names.length < 3) {
    const similarRequest = await server.waitForRequestTo('content/v2.1/mobile/mediaprogress/similar');
    const { result } = await server.fetchResponseTo(similarRequest);
    const { name } = result.find((title: { name: string }) => !names.includes(title.name));
    await server.clearRequests();
    const card = page.getByText(name, { exact: true }).filter({ visible: true });
    await scrollTo(page, card);
    await card.click();
    await expect(heading(page, name)).toBeVisible();
    await server.waitForRequestTo('content/v2.1/mobile/mediaprogress/similar');
    names.push(name);
  }
  await server.clearRequests();
  for (const name of names.slice(0, -1).reverse()) {
    await pressBackKey(device);
    await expect(heading(page, name)).toBeInViewport();
  }
  expect(await server.getRequests('content/v3.1/mobile/:kind/seo/url')).toEqual([]);

  // The photos must belong to this title, not to the one opened last.
  const seeAllButton = page.getByText('See All', { exact: true }).filter({ visible: true }).first();
  await scrollTo(page, seeAllButton);
  await seeAllButton.click();
  await expect(page.locator('img[src*="stills/7-teesri-ghanti"]')).toBeVisible();
});

test("shows subscribers a title's other services even if the plans fail to load at first", async ({
  page,
  server,
  consoleErrors,
}) => {
  await server.override({ path: PLANS_ON_SALE_PATH, status: 503, times: 1 });
  await signIn(page, server, { plan: 'strimzo_plus' });
  await openTitle(page, 'movie/film/rayalaseema-rocket', 'Rayalaseema Rocket');
  await scrollTo(page, text(page, 'More options to watch'));
  await expect(text(page, 'More options to watch')).toBeVisible();
  removeErrorsWithCode(consoleErrors, '503');
});
