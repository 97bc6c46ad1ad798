import type { Page } from '@playwright/test';
import { expect, removeErrorsWithStatus, SITE, startWithLink, test, type SampleServer } from './app';
import { heading, scrollTo, text } from './screen';
import { setUserPlan, signIn } from './signIn';

const PLAYER = 'content/v4.1/mobile/videoplayer/videoplayer';
const PROGRESS = 'content/v3.1/mobile/mediaprogress/progress';
const RESUME_POINT = 'content/v3.1/mobile/mediaprogress';
const CATALOGUE = 'content/v2.1/web/subscriptionplans/getplans';
const DETAIL = 'content/v3.1/mobile/movie/seo/url';
const SHOW = 'content/v3.1/mobile/show/seo/url';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
/** Excludes the trailer's "Play video" button. */
const play = (page: Page) => button(page, /^Play(?! video)/);

/** Opens a title by a link to its page. */
async function openTitle(page: Page, path: string, name: string) {
  await startWithLink(page, path);
  await expect(heading(page, name)).toBeVisible();
}
const film = (page: Page) => openTitle(page, 'movie/film/teesri-ghanti', 'Teesri Ghanti');
const series = (page: Page) => openTitle(page, 'show/series/jai-puri', 'Jai Puri');

/** Waits for the video to start, and seeks to this position. */
async function watchTo(page: Page, seconds: number) {
  const position = () => page.evaluate(() => document.querySelector('video')?.currentTime ?? 0);
  await expect.poll(position).toBeGreaterThan(0);
  await page.evaluate((moment) => {
    document.querySelector('video')!.currentTime = moment;
  }, seconds);
  // The player learns the position four times a second.
  await expect.poll(position).toBeGreaterThan(seconds + 1);
}

/** Returns the watch progress that the app has reported. */
const progress = async (server: SampleServer) =>
  (await server.requests(PROGRESS, 'PUT')).map(({ body }) => body as Record<string, unknown>);

test("shows a card's data at once, and the rest when it has loaded", async ({ page, server }) => {
  const detail = await server.override({ path: 'content/v3.1/mobile/*', hold: true });
  await page.goto('/');
  await page.getByRole('tab', { name: 'For You' }).click();
  await page.getByTestId('feed').getByText('Nine Lanterns', { exact: true }).click();
  await expect(heading(page, 'Nine Lanterns')).toBeVisible();
  await expect(page.getByText('lighthouse keeper').last()).toBeVisible();
  await expect(page.getByText('Cast', { exact: true })).toBeHidden();
  await detail.release();
  await expect(page.getByText('Cast', { exact: true })).toBeAttached();
});

test('keeps the data of a card if its title has left the catalogue', async ({ page, server }) => {
  await server.override({ path: DETAIL, body: { movies: [] } });
  await page.goto('/');
  await page.getByRole('tab', { name: 'For You' }).click();
  await page.getByTestId('feed').getByText('Nine Lanterns', { exact: true }).click();
  await expect(page.getByText('This title is no longer in our catalogue.')).toBeVisible();
  await expect(heading(page, 'Nine Lanterns')).toBeVisible();
  await expect(button(page, 'Try Again')).toHaveCount(0);
});

test('reports a problem with a title by a mail that names it', async ({ page, device }) => {
  await film(page);
  const report = button(page, 'Report a Problem');
  await scrollTo(page, report);
  await report.click();
  await report.last().click();
  await expect
    .poll(() => device((phone) => decodeURIComponent(phone.mails.at(-1) ?? '')))
    .toMatch(/report problem[^]*Page Name: movidetails\/[^/]+\/Teesri Ghanti/);
  await expect(report).toHaveCount(1);
});

test(
  'plays a film, and resumes it where it was left',
  { tag: '@main' },
  async ({ page, server, device, consoleErrors }) => {
    await signIn(page, server, { plan: 'strimzo_plus' });
    await film(page);
    await play(page).dblclick();
    await expect.poll(() => device((phone) => phone.orientation.locked())).toBe('landscape');
    await expect(heading(page, 'Teesri Ghanti')).toBeHidden();
    await watchTo(page, 25);

    await device((phone) => phone.backKey.press());
    await expect(button(page, /^Resume/)).toBeVisible();
    await expect.poll(() => device((phone) => phone.orientation.locked())).toBe('portrait');
    // The button updates at once, while the report may still be in flight.
    await expect.poll(async () => (await progress(server)).at(-1)?.progress).toBeGreaterThan(19);
    const { strimzo_id, show_id } = (await progress(server)).at(-1)!;
    expect(show_id).toBeNull();

    // If the server can't return the position, the film must not count as unwatched.
    await server.override({ path: RESUME_POINT, method: 'GET', status: 503, times: 1 });
    await film(page);
    await server.clearRequests();
    await button(page, /^(Resume|Play(?! video))/).click();
    const { body } = await server.waitForRequestTo(PROGRESS, 'PUT');
    expect(body).toMatchObject({ strimzo_id });
    expect((body as { progress: number }).progress).toBeGreaterThan(13);
    removeErrorsWithStatus(consoleErrors, '503');
  },
);

test('plays a documentary even if its trailer fails to load', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  for (const answer of [{ body: 'null' }, { status: 503 }]) {
    await server.override({ path: 'content/v2.1/mobile/videoplayer/trailer', ...answer });
    await openTitle(page, 'movie/film/kingdom-of-reeds', 'Kingdom of Reeds');
    await play(page).click();
    await expect.poll(() => device((phone) => phone.orientation.locked())).toBe('landscape');
  }
  removeErrorsWithStatus(consoleErrors, '503');
});

test(
  'plays an episode and then the next one, and resumes the right one',
  { tag: '@main' },
  async ({ page, server, device }) => {
    await signIn(page, server, { plan: 'strimzo_plus' });
    await series(page);
    await expect(button(page, /^Play.*Season 1 : Episode 1/)).toBeVisible();
    await page.getByText('E3. ').first().click();
    await watchTo(page, 25);
    await button(page, 'Next Episode').click();
    await expect(page.getByText(/Jai Puri • S1 : E4 - /)).toBeVisible();
    await watchTo(page, 15);
    await device((phone) => phone.backKey.press());
    await expect(button(page, /^Resume.*Season 1 : Episode 4/)).toBeVisible();

    await series(page);
    await expect(button(page, /^Resume.*Season 1 : Episode 4 +\d+ mins left/)).toBeVisible();
    const asked = (await server.requests(PLAYER)).at(-1)!.headers.strimzo_id;
    expect((await progress(server)).at(-1)).toMatchObject({ strimzo_id: asked, content_type: 'show' });
  },
);

test('plays the tapped episode of a daily show without episode numbers, and then the next', async ({
  page,
  server,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  const answer = await fetch(`${server.url}/${SHOW}?seoUrl=jai-puri`);
  const { shows } = await answer.json();
  const [title] = shows;
  // The server lists the newest episode first.
  title.episodes = [4, 3, 2, 1].map((evening, place) => ({
    ...title.episodes[place],
    season_number: null,
    episode_number: undefined,
    name: `Guest ${evening}`,
    air_date: `2024-03-0${evening}`,
  }));
  title.reviews[0].headline = 'Don&rsquo;t miss it';
  await server.override({ path: SHOW, body: { shows } });
  await series(page);
  await expect(button(page, /^Play.*Season 1 : Guest 1/)).toBeVisible();
  await scrollTo(page, text(page, 'Don’t miss it'));
  await button(page, /^Guest 2.*Season 1.*2 Mar 2024/).click();
  await expect(page.getByText('Jai Puri • S1 - Guest 2')).toBeVisible();
  await watchTo(page, 5);
  await button(page, 'Next Episode').click();
  await expect(page.getByText('Jai Puri • S1 - Guest 3')).toBeVisible();
});

test('opens an episode at its service if no plan includes it', async ({ page, server, device }) => {
  const answer = await server.fetchResponseTo({ path: SHOW, query: { seoUrl: 'kille-raigarh-beat' } });
  const [offer] = answer.shows[0].episodes[2].where_to_watch;
  offer.show_url = 'https://reelbazaar.example/third';
  await server.override({ path: SHOW, body: answer });
  await openTitle(page, 'show/series/kille-raigarh-beat', 'Kille Raigarh Beat');
  const episode = page.getByText('E3. ').first();
  await scrollTo(page, episode);
  await episode.click();
  await expect.poll(() => device((phone) => phone.inAppBrowser.opened)).toEqual([offer.show_url]);
});

test('names every service that has the title if its partner cannot play it here', async ({
  page,
  server,
}) => {
  const offer = (name: string) => ({
    provider: { _id: name, name, status: true },
    subscription_type: 'subscription',
    movie_url: `https://${name}.example/watch`,
  });
  const title = { _id: 'e1', strimzo_id: 'e1', name: 'Ekla', content_type: 'movie' };
  const where_to_watch = [
    ...['ZEE5', 'Lumora', 'Tarang', 'Fuse+', 'Northlight'].map(offer),
    { ...offer('Jharokha'), available_from: new Date(Date.now() + 5 * 86_400_000).toISOString() },
  ];
  await server.override({ path: DETAIL, body: { movies: [{ ...title, where_to_watch }] } });
  await page.addInitScript(() =>
    localStorage.setItem('ottProviders', '{"selectedProviders":[{"provider":"Northlight","_id":"n"}]}'),
  );
  await openTitle(page, 'movie/film/e1', 'Ekla');
  // The user's own service comes first.
  await expect
    .poll(() => button(page, /^Watch Now/).evaluateAll((cards) => cards.map(({ ariaLabel }) => ariaLabel)))
    .toEqual(['Northlight', 'ZEE5', 'Lumora', 'Tarang', 'Fuse+'].map((name) => `Watch Now, ${name}`));
  // A service that gets the title later must not delay the others.
  await expect(page.getByLabel('Jharokha')).toContainText('5 days left');
  await expect(text(page, 'Coming Soon')).toHaveCount(0);
});

test('names the services of a film that no plan on sale includes, and retries to load the plans', async ({
  page,
  server,
  consoleErrors,
}) => {
  await server.override({ path: CATALOGUE, body: { subscriptionplans: [] } });
  await film(page);
  await expect(text(page, 'Where to Watch')).toBeVisible();
  await expect(button(page, /^Watch Now, ShemarooMe/)).toBeVisible();

  await server.control('DELETE', 'overrides');
  await server.override({ path: CATALOGUE, status: 500, times: 1 });
  await film(page);
  await expect(button(page, /Subscribe to Watch/)).toBeVisible();
  await expect(text(page, 'Where to Watch')).toBeHidden();
  expect(consoleErrors.splice(0)).toHaveLength(1);
});

test('does not start an episode once the user has moved on to another page', async ({
  page,
  server,
  device,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await series(page);
  await expect(button(page, /^Play.*Season 1 : Episode 1/)).toBeVisible();
  const stream = await server.override({ path: PLAYER, hold: true });
  await page.getByText('E3. ').first().click();
  const allPhotos = page.getByText('See All', { exact: true }).filter({ visible: true }).first();
  await scrollTo(page, allPhotos);
  await allPhotos.click();
  await expect(heading(page, 'Jai Puri')).toBeHidden();
  await stream.release();
  await device((phone) => phone.backKey.press());
  await expect(button(page, /^Play.*Season 1 : Episode 3/)).toBeAttached();
  await expect(heading(page, 'Jai Puri')).toBeVisible();
  expect(await device((phone) => phone.orientation.locked())).not.toBe('landscape');
});

test("plays a title in the app of its partner, or on the partner's site", async ({
  page,
  server,
  device,
}) => {
  const playback = [
    // This link only opens the app's start page. It needs the title's link appended.
    { format: 'DEEP_LINK', playback_url: 'zee5://open?link=', addSeoUrl: true },
    { format: 'DEEP_LINK_WEB', playback_url: `${server.url}/site/partner/zee5/yaazh-isai` },
  ];
  await server.override({ path: PLAYER, body: { success: true, playback } });
  await signIn(page, server, { plan: 'strimzo_plus' });
  await openTitle(page, 'movie/film/yaazh-isai', 'Yaazh Isai');
  const opened = () => device((phone) => phone.links.opened.at(-1));
  const advice = button(page, /download the\s*ZEE5 app/);
  await advice.click();
  await expect.poll(opened).toMatch(/store\/android\/zee5$/);
  await device((phone) => phone.app.toForeground());
  await button(page, 'Close').click();
  await expect(advice).toHaveCount(0);
  await page.reload();
  await expect(play(page)).toBeVisible();
  await page.waitForTimeout(1000);
  await expect(advice).toHaveCount(0);

  await play(page).click();
  await expect.poll(opened).toContain('/site/partner/zee5/');
  expect((await progress(server)).at(-1)).toMatchObject({ progress: 7, duration: 10, is_watching: false });

  await device((phone) => {
    phone.app.toForeground();
    phone.links.setCanOpen('zee5', true);
  });
  await play(page).click();
  await expect.poll(opened).toMatch(/^zee5:.*strimzo:\/\/movie\/\w+\/.*yaazh-isai/);

  await openTitle(page, 'show/raat-pali', 'Raat Pali');
  await page.getByText('E2. ').first().click();
  await expect.poll(opened).toContain('/site/partner/zee5/');
});

test('marks the running trailer as "Now Playing", and plays any other on a tap', async ({ page }) => {
  await film(page);
  const mark = page.getByText('Now Playing', { exact: true });
  await expect(mark).toBeVisible();
  await page.mouse.move(180, 500);
  await page.mouse.wheel(0, 400);
  await expect(mark).toHaveCount(0);
  const trailer = page
    .getByText('More trailers and videos')
    .locator('xpath=following::*[@role="button"]')
    .first();
  await trailer.click();
  await expect(heading(page, 'Now Playing')).toBeVisible();
});

test('explains why a title cannot be played, and plays it once the reason is gone', async ({
  page,
  server,
}) => {
  const refusals: [answer: object, text: string][] = [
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
  await server.override({ path: PLAYER, body: { success: false, message: 'Not yet' } });
  await film(page);
  await server.waitForRequestTo(PLAYER);
  // Each press shows the current reason, not the one from when the page opened.
  for (const [body, text] of refusals) {
    await server.override({ path: PLAYER, body });
    await play(page).click();
    await expect(page.getByText(text)).toBeVisible();
  }
  await server.control('DELETE', 'overrides');
  await play(page).click();
  await expect(page.locator('video')).toBeVisible();
});

test('offers guests the plans that play a title, and subscribers an upgrade', async ({
  page,
  server,
  device,
}) => {
  await film(page);
  await button(page, /Subscribe to Watch.*Choose from 2 packs starting at ₹799per year/).click();
  await expect(button(page, / includes Teesri Ghanti/)).toHaveText([/^Plus Pack.*₹799/, /^Max Pack/]);
  await device((phone) => phone.backKey.press());

  await signIn(page, server, { plan: 'strimzo_mini' });
  await page.evaluate(() => localStorage.clear());
  await film(page);
  await setUserPlan(server, { plan: 'strimzo_plus' });
  await button(page, 'Upgrade the Plan to Watch').click();
  await expect(heading(page, 'My Subscription')).toBeVisible();
  await expect(page.getByText('Plus Pack').filter({ visible: true }).first()).toBeVisible();

  // Users who return with a better plan can play at once.
  await device((phone) => phone.backKey.press());
  await expect(play(page)).toBeVisible();
});

test('loads a title that was opened offline once there is a connection', async ({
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
  consoleErrors.length = 0;
});

test('shows a title without the usual IDs', async ({ page, server }) => {
  const title = { id: '7', name: 'Benaam', content_type: 'movie' };
  await server.override({ path: DETAIL, body: { movies: [title] } });
  await openTitle(page, 'movie/film/teesri-ghanti', 'Benaam');
  // The last request that a page sends for its title.
  await server.waitForRequestTo('content/v2.1/mobile/mediaprogress/similar');
});

test('offers a film as soon as it is released, even while its page is open', async ({ page, server }) => {
  await page.clock.install();
  const { movies } = await (await fetch(`${server.url}/${DETAIL}?seoUrl=teesri-ghanti`)).json();
  const release_date = new Date(Date.now() + 3_600_000).toISOString();
  const coming = { ...movies[0], release_date, where_to_watch: [] };
  const answer = await server.override({ path: DETAIL, body: { movies: [coming] } });
  await film(page);
  const day = new Date(release_date).toLocaleDateString('en-IN', {
    timeZone: 'Asia/Kolkata',
    day: '2-digit',
  });
  await expect(text(page, RegExp(`^Releasing on ${day} `))).toBeVisible();
  await answer.undo();
  await page.clock.fastForward('01:00:02');
  await expect(text(page, /^Releasing on/)).toBeHidden();
  await expect(button(page, /^Subscribe to Watch/)).toBeVisible();
});

test('plays titles in the last hours of a plan', async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_plus', daysLeft: 0.1 });
  await film(page);
  await expect(play(page)).toBeVisible();
  await expect(text(page, /^Free Trial/)).toHaveCount(0);
  await play(page).click();
  await watchTo(page, 5);
});

test('shows how long the free pack still plays a film, and offers the plans for afterwards', async ({
  page,
  server,
}) => {
  await signIn(page, server, { plan: 'strimzo_one', daysLeft: 3.5 });
  await openTitle(page, 'movie/ormayude-theevandi', 'Ormayude Theevandi');
  await expect(play(page)).toBeVisible();
  await expect(text(page, 'Free Trial Expiring in 3 Days')).toBeVisible();
  await button(page, 'Buy Plan').click();
  await expect(button(page, / includes Ormayude Theevandi/).first()).toBeVisible();
});

test('goes back with one press while a title is loading', async ({ page, server, device }) => {
  await page.goto('/');
  const home = page.getByLabel('Strimzo home').filter({ visible: true });
  await expect(home).toBeVisible();
  await server.override({ path: DETAIL, hold: true });
  await device((phone) => phone.links.open('strimzo://movie/film/teesri-ghanti'));
  await server.waitForRequestTo(DETAIL);
  await expect(home).toBeHidden();
  await device((phone) => phone.backKey.press());
  await expect(home).toBeVisible();
});

test('falls back to Home if leaving the page throws, and still follows links', async ({
  page,
  device,
  consoleErrors,
}) => {
  await film(page);
  await heading(page, 'Teesri Ghanti').evaluate((title) => {
    const { unobserve } = ResizeObserver.prototype;
    ResizeObserver.prototype.unobserve = function (target) {
      // Other elements can go while the page stays open.
      if (!target.contains(title)) return unobserve.call(this, target);
      ResizeObserver.prototype.unobserve = unobserve;
      throw new Error('This page cannot be left');
    };
  });
  await device((phone) => phone.backKey.press());
  await expect(page.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();
  expect(consoleErrors.splice(0).join()).toContain('This page cannot be left');
  await device((phone) => phone.links.open('strimzo://movie/film/teesri-ghanti'));
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
});

test('offers to retry a failed load', async ({ page, server, consoleErrors }) => {
  const failure = await server.override({ path: DETAIL, status: 500 });
  await startWithLink(page, 'movie/film/teesri-ghanti');
  await expect(page.getByText('Something went wrong')).toBeVisible();
  await failure.undo();
  await button(page, 'Try Again').click();
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
  // The browser itself logs failed requests.
  consoleErrors.length = 0;
});

test("keeps a card's data if the server returns nothing more, and offers to retry", async ({
  page,
  server,
}) => {
  const nothing = await server.override({ path: DETAIL, body: { movies: [{ _id: 'nameless' }] } });
  await page.goto('/');
  await page.getByRole('tab', { name: 'For You' }).click();
  await page.getByTestId('feed').getByText('Nine Lanterns', { exact: true }).click();
  await expect(page.getByText('We couldn’t load the rest of this page.')).toBeVisible();
  await expect(heading(page, 'Nine Lanterns')).toBeVisible();
  await nothing.undo();
  await button(page, 'Try Again').click();
  await expect(page.getByText('Cast', { exact: true })).toBeAttached();
});

test('shows each of three titles as it was on the way back', async ({ page, server, device }) => {
  await film(page);
  const titles = ['Teesri Ghanti'];
  while (titles.length < 3) {
    const similar = await server.waitForRequestTo('content/v2.1/mobile/mediaprogress/similar');
    const answer = await fetch(`${server.url}/${similar.path}?${new URLSearchParams(similar.query)}`);
    const { name } = (await answer.json()).result.find(
      (title: { name: string }) => !titles.includes(title.name),
    );
    await server.clearRequests();
    const card = page.getByText(name, { exact: true }).filter({ visible: true });
    await scrollTo(page, card);
    await card.click();
    await expect(heading(page, name)).toBeVisible();
    await server.waitForRequestTo('content/v2.1/mobile/mediaprogress/similar');
    titles.push(name);
  }
  await server.clearRequests();
  for (const name of titles.slice(0, -1).reverse()) {
    await device((phone) => phone.backKey.press());
    await expect(heading(page, name)).toBeInViewport();
  }
  expect(await server.requests('content/v3.1/mobile/:kind/seo/url')).toEqual([]);

  // Pages opened from here must also show this title.
  const allPhotos = page.getByText('See All', { exact: true }).filter({ visible: true }).first();
  await scrollTo(page, allPhotos);
  await allPhotos.click();
  await expect(page.locator('img[src*="stills/7-teesri-ghanti"]')).toBeVisible();
});

test('shows subscribers the other services even if the plans on sale load late', async ({
  page,
  server,
  consoleErrors,
}) => {
  await server.override({ path: CATALOGUE, status: 503, times: 1 });
  await signIn(page, server, { plan: 'strimzo_plus' });
  await openTitle(page, 'movie/film/rayalaseema-rocket', 'Rayalaseema Rocket');
  await scrollTo(page, text(page, 'More options to watch'));
  await expect(text(page, 'More options to watch')).toBeVisible();
  removeErrorsWithStatus(consoleErrors, '503');
});
