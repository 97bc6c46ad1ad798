import type { Locator, Page } from '@playwright/test';
import { tournaments } from '../sample-server/catalogue/sports.mjs';
import { titleWithKey } from '../sample-server/catalogue/titles.mjs';
import { genreNamed, languages } from '../sample-server/catalogue/vocabulary.mjs';
import {
  comeBackAfterHours,
  enlargeText,
  expect,
  removeErrorsWithStatus,
  test,
  type SampleServer,
} from './app';
import { button, feedRows, heading, scrollTo, text } from './screen';
import { signIn, USER } from './signIn';

const FEED = 'content/v2.1/mobile/re/filter/foryou';
const MILESTONE = /^title_click_more_than/;

// The Home tab stays mounted, and may show the same titles.
const feed = (page: Page) => page.getByTestId('feed');
const titleInFeed = (page: Page, name: string) => feed(page).getByText(name, { exact: true });
const cards = (page: Page) => feed(page).getByRole('button', { name: 'More options' });
const dislike = (page: Page) => feed(page).getByLabel('Dislike').first();

async function openFeed(page: Page) {
  await page.goto('/');
  await page.getByRole('tab', { name: 'For You' }).click();
  await expect(cards(page).first()).toBeVisible();
}

test('shows the facts of a title, and loads the feed to its last page', async ({ page, server }) => {
  await openFeed(page);
  const [first] = await feedRows(page);
  const { release_year } = titleWithKey('the-monsoon-ledger')!;
  expect(first.split('\n').map((line) => line.trim())).toEqual([
    ...['8.9', 'The Monsoon Ledger', 'Web-Series · Crime · Drama', 'Lionsgate Play', '· Tarang', '+1'],
    ...['English', `${release_year}`, 'Trailer', 'Subscribe To Watch', '?'],
  ]);
  const [title] = (await (await fetch(`${server.url}/${FEED}`, { method: 'POST' })).json()).result;
  const named = (name: string) => ({ ...title, _id: name, id: name, strimzo_id: name, name });
  const titles = Array.from({ length: 9 }, (_, place) => named(`Film ${place}`));
  // The first title is repeated, as if another had been inserted above it.
  await server.override({
    path: FEED,
    body: { result: [title, ...titles, named('The very last film')], currentPage: 2, nextPage: 0 },
  });
  await server.clearRequests();
  await scrollTo(page, titleInFeed(page, 'The very last film'));
  // Home calls the same endpoint, for its first titles.
  const pages = (await server.requests(FEED)).map(({ body }) => (body as { page?: number }).page);
  expect(pages.filter(Boolean)).toEqual([2]);

  await expect(titleInFeed(page, title.name)).toHaveCount(0);

  await feed(page).getByLabel('Back to top').click();
  await expect(page.getByText('The very last film')).not.toBeInViewport();
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toBeInViewport();
});

test('loads new titles on a pull at the top, by finger and by wheel', async ({ page, server }) => {
  await openFeed(page);
  const refreshes = async () =>
    (await server.requests(FEED))
      .map(({ body }) => (body as { refreshCount?: number }).refreshCount)
      .filter(Boolean);

  const first = titleInFeed(page, 'The Monsoon Ledger');
  await expect(first).toBeInViewport();
  const devTools = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    devTools.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 180, y }] : [] });
  await touch('touchStart', 300);
  for (let y = 310; y < 500; y += 20) await touch('touchMove', y);
  await touch('touchEnd');
  await expect(first).toBeHidden();
  expect(await refreshes()).toEqual([1]);

  await page.mouse.move(180, 300);
  await page.mouse.wheel(0, -120);
  await page.mouse.wheel(0, -120);
  await expect.poll(refreshes).toEqual([1, 2]);
});

test('shows a prompt for the first like, and the card again once the prompt is closed', async ({ page }) => {
  await openFeed(page);
  await feed(page).getByLabel('Like', { exact: true }).first().click();
  const answer = text(page, 'You Liked The Monsoon Ledger');
  await expect(answer).toBeVisible();
  await button(page, 'Close').click();
  await expect(answer).toHaveCount(0, { timeout: 2000 });
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toBeVisible();
  await expect(feed(page).getByLabel('Unlike')).toHaveCount(1);
});

test('shows a prompt for the first dislike, which counts once the prompt closes', async ({ page }) => {
  await openFeed(page);
  const title = titleInFeed(page, 'The Monsoon Ledger');
  await dislike(page).click();
  const answer = page.getByText("Didn't Like it ?");
  await expect(answer).toBeVisible();
  await expect(title).toBeHidden();
  await expect(answer).toBeHidden();
  await expect(title).toBeHidden();

  // The next dislike counts at once.
  const next = titleInFeed(page, 'Nine Lanterns');
  await dislike(page).click();
  await expect(next).toBeHidden();
  await expect(answer).toBeHidden();
  await expect(titleInFeed(page, 'Malenadu Files')).toBeInViewport();

  // The prompt doesn't come back after a restart.
  await openFeed(page);
  await feed(page).getByLabel('Like', { exact: true }).first().click();
  await expect(feed(page).getByLabel('Unlike')).toHaveCount(1);
  await expect(text(page, /^You Liked/)).toHaveCount(0);
});

test(
  "removes a disliked title from the server's likes and watchlist",
  { tag: '@main' },
  async ({ page, server }) => {
    const { _id } = titleWithKey('the-monsoon-ledger');
    await server.control('PUT', `people/${USER}`, { likes: [_id], watchlist: [_id] });
    await signIn(page, server);
    await openFeed(page);
    await expect(feed(page).getByRole('button', { name: 'Unlike' })).toBeVisible();
    await dislike(page).click();
    await expect(titleInFeed(page, 'The Monsoon Ledger')).toBeHidden();
    await expect
      .poll(() => server.control('GET', `people/${USER}`))
      .toMatchObject({ likes: [], watchlist: [] });
  },
);

test('confirms a like only if the server accepts it, and allows another try', async ({
  page,
  server,
  consoleErrors,
}) => {
  await signIn(page, server);
  await openFeed(page);
  const request = await server.override({ path: 'content/v3/mobile/like/add-like', status: 503 });
  const like = feed(page).getByRole('button', { name: 'Like', exact: true }).first();
  await like.click();
  await expect(page.getByText('Oops! Something went wrong. Please try again later.')).toBeVisible();
  await expect(page.getByText('You Liked The Monsoon Ledger')).toHaveCount(0);
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toBeVisible();
  await request.undo();
  await like.click();
  const unlike = feed(page).getByRole('button', { name: 'Unlike' });
  await expect(unlike).toBeVisible();
  await unlike.click();
  await expect(unlike).toHaveCount(0);
  await expect.poll(() => server.control('GET', `people/${USER}`)).toMatchObject({ likes: [] });
  removeErrorsWithStatus(consoleErrors, '503');
});

test('removes a hidden title from the feed', async ({ page }) => {
  await openFeed(page);
  await cards(page).nth(1).click();
  await page.getByText('Hide', { exact: true }).click();
  await expect(titleInFeed(page, 'Nine Lanterns')).toBeHidden();
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toBeVisible();
});

test('shows the reason below the "?" of the topmost visible card', async ({ page }) => {
  await openFeed(page);
  await cards(page).first().click();
  await page.getByText('Hide', { exact: true }).click();
  await expect(titleInFeed(page, 'Nine Lanterns')).toBeInViewport();
  const top = async (found: Locator) => (await found.boundingBox())!.y;
  const edge = await top(feed(page));
  for (const place of [0, 1, 2]) {
    const why = button(page, 'Why is this recommended?').nth(place);
    const way = place && (await top(why)) - edge - 15 * place;
    await why.hover();
    await page.mouse.wheel(0, way);
    await expect.poll(async () => Math.round((await top(why)) - edge)).toBeLessThan(40);
    await why.click();
    const reason = feed(page).getByText(/^(Because|Popular|From|New on)/);
    expect(await top(reason)).toBeGreaterThan(edge);
    await why.click();
    await expect(reason).toHaveCount(0);
  }
});

test('shows a reason and the offline message in full with large fonts', async ({ page, device }) => {
  await enlargeText(page);
  await openFeed(page);
  await button(page, 'Why is this recommended?').nth(1).click();
  await device((phone) => phone.network.set('none'));
  for (const words of ['From the makers of titles on your watchlist', /^Could not connect to the internet/]) {
    const news = page.getByText(words).filter({ visible: true });
    await expect(news).toBeVisible();
    expect(await news.evaluate((text) => text.scrollHeight - text.clientHeight)).toBeLessThan(2);
  }
});

test("closes a card's menu when a link arrives", async ({ page, device }) => {
  await openFeed(page);
  await cards(page).first().click();
  const hide = page.getByText('Hide', { exact: true });
  await expect(hide).toBeVisible();
  const [{ name, strimzo_id }] = tournaments;
  const link = `https://www.strimzo.example/tournament/cup/${strimzo_id}`;
  await device((phone, url) => phone.links.open(url), link);
  await expect(hide).toBeHidden();
  await expect(page.getByRole('heading', { name })).toBeVisible();
});

test('makes the score on a poster neither tappable nor focusable', async ({ page }) => {
  await openFeed(page);
  await titleInFeed(page, '8.9').click();
  await feed(page).getByRole('button', { name: 'The Monsoon Ledger' }).focus();
  await page.keyboard.press('Tab');
  await expect(feed(page).getByLabel('Add to watchlist').first()).toBeFocused();
});

test('reports milestones for the number of opened titles', async ({ page, device }) => {
  await openFeed(page);
  const milestones = () =>
    device(
      (phone, pattern) =>
        phone.analytics.firebase.map(({ name = '' }) => name).filter((name) => pattern.test(name)),
      MILESTONE,
    );
  const expected = ['title_click_more_than_1', 'title_click_more_than_3', 'title_click_more_than_5'];
  for (let opened = 1; opened <= 6; opened += 1) {
    await titleInFeed(page, 'Nine Lanterns').click();
    await expect(dislike(page)).toBeHidden();
    await expect.poll(milestones).toEqual(expected.slice(0, Math.floor(opened / 2)));
    await device((phone) => phone.backKey.press());
    await expect(dislike(page)).toBeVisible();
  }
});

test('offers to retry a feed that fails to load', async ({ page, server, consoleErrors }) => {
  const failure = await server.override({ path: FEED, status: 500 });
  await page.goto('/');
  await page.getByRole('tab', { name: 'For You' }).click();
  await expect(page.getByText('Something went wrong')).toBeVisible();
  await failure.undo();
  const nothingYet = await server.override({ path: FEED, body: { result: [] } });
  await page.getByRole('button', { name: 'Try Again' }).click();
  await expect(text(page, /^Allow us some time/)).toBeVisible();
  await nothingYet.undo();
  await button(page, 'Retry').click();
  await expect(cards(page).first()).toBeVisible();

  // If nothing matches, the user can turn the filter off.
  const nothing = await server.override({ path: FEED, body: { result: [] } });
  await button(page, 'Free').click();
  await expect(text(page, 'No results to show for the filters applied')).toBeVisible();
  await nothing.undo();
  await button(page, 'Free').click();
  await expect(cards(page).first()).toBeVisible();
  consoleErrors.length = 0;
});

/** Returns For You's requests for a first page. Home and its widgets use other limits. */
const getFirstPageRequests = async (server: SampleServer) =>
  (await server.requests(FEED))
    .map(({ body }) => body as Record<string, unknown>)
    .filter((body) => body.limit === 10 && 'sort' in body && !body.page);

const filterButton = (page: Page) => text(page, 'Filter').last();

test(
  'sends a single request per quick filter, sort and choice',
  { tag: '@main' },
  async ({ page, server }) => {
    await openFeed(page);
    const newRequests = async (change: () => Promise<void>) => {
      await server.clearRequests();
      await change();
      await expect(cards(page).first()).toBeVisible();
      await page.waitForTimeout(300);
      return getFirstPageRequests(server);
    };

    const movies = await newRequests(() => button(page, 'Movies').click());
    expect(movies).toEqual([expect.objectContaining({ content_type: 'movie', isRefine: true })]);
    await expect(button(page, 'Movies')).toHaveAttribute('aria-selected', 'true');

    const refined = await newRequests(async () => {
      await filterButton(page).click();
      await page.getByRole('tab', { name: 'Free/Paid' }).click();
      await button(page, 'Free').click();
      await page.getByRole('tab', { name: 'Languages' }).click();
      await text(page, 'English').click();
      await filterButton(page).click();
    });
    expect(refined).toEqual([
      expect.objectContaining({ content_type: 'movie', price: 'free', lang: 'English' }),
    ]);
    // The badge counts the kinds of choices.
    await expect(text(page, '2')).toBeVisible();

    const sorted = await newRequests(async () => {
      await button(page, 'Sort').click();
      await expect(page.getByRole('radio')).toHaveText([
        'Relevance',
        'Strimzo rating',
        'Release date',
        'Release year & rating',
      ]);
      // While the sheet opens, a press may miss its row.
      const order = page.getByRole('radio', { name: 'Strimzo rating' });
      await expect(async () => {
        await order.click();
        await expect(order).toBeChecked({ timeout: 300 });
      }).toPass();
      await button(page, 'Sort').last().click();
    });
    expect(sorted).toEqual([
      expect.objectContaining({ sort: 'rating', price: 'free', content_type: 'movie' }),
    ]);

    const asBefore = await newRequests(async () => {
      await button(page, 'Sort').click();
      await expect(page.getByRole('radio', { checked: true })).toHaveAccessibleName('Strimzo rating');
      await button(page, 'Clear').last().click();
    });
    expect(asBefore).toEqual([expect.objectContaining({ sort: 'relevance', price: 'free' })]);

    const cleared = await newRequests(() => button(page, 'Clear').click());
    expect(cleared).toEqual([
      expect.objectContaining({ sort: 'relevance', price: '', content_type: 'movie' }),
    ]);
  },
);

test('reloads missing services, languages and genres when their filter pane opens', async ({
  page,
  server,
  consoleErrors,
}) => {
  const lists = ['content/v3.1/mobile/language', 'content/v3/mobile/genre'];
  const failures = await Promise.all(lists.map((path) => server.override({ path, status: 500 })));
  await openFeed(page);
  await server.override({ path: 'content/v3.1/mobile/provider', status: 500, times: 1 });
  await filterButton(page).click();
  await button(page, 'Try Again').click();
  await expect(text(page, 'ZEE5')).toBeVisible();
  await page.getByRole('tab', { name: 'Languages' }).click();
  await expect(button(page, 'Try Again')).toBeVisible();
  await expect(text(page, 'Select All')).toHaveCount(0);
  for (const failure of failures) await failure.undo();
  // The app also retries by itself, and may be faster.
  await button(page, 'Try Again')
    .click({ timeout: 10_000 })
    .catch(() => {});
  await expect(text(page, 'Tamil')).toBeVisible();
  await expect(text(page, 'Select All')).toBeVisible();
  await page.getByRole('tab', { name: 'Genres' }).click();
  await expect(text(page, 'Drama')).toBeVisible();
  consoleErrors.length = 0;
});

test('filters the list by the choices in each filter pane', async ({ page, server, device }) => {
  await openFeed(page);
  await filterButton(page).click();
  await expect(page.getByRole('tab')).toHaveText([
    ...['Streaming Services', 'Languages', 'Genres'],
    ...['Free/Paid', 'Quality', 'Runtime Minutes', 'Content Ratings'],
  ]);
  const options = page.locator('[aria-pressed]').filter({ visible: true });
  for (const [pane, choice, first, count] of [
    ['Free/Paid', 'Rent', 'Free', 4],
    ['Quality', '4K', 'SD', 4],
    ['Runtime Minutes', '90 Mins', '15 Mins', 8],
    ['Content Ratings', 'Parental guidance', 'Unrestricted public', 4],
  ] as const) {
    await page.getByRole('tab', { name: pane }).click();
    await expect(options.first()).toContainText(first);
    await expect(options).toHaveCount(count);
    await text(page, choice).click();
    await expect(page.getByRole('button', { pressed: true })).toContainText(choice);
  }
  await page.getByRole('tab', { name: 'Genres' }).click();
  await page.getByRole('switch', { name: 'Select All' }).click();
  await expect(options.and(page.locator('[aria-pressed=false]'))).toHaveCount(0);
  await button(page, 'Clear').click();
  await expect(page.getByRole('button', { pressed: true })).toHaveCount(0);
  await server.clearRequests();
  await filterButton(page).click();
  // Home may still be loading its own titles from the same endpoint.
  await expect
    .poll(async () => (await server.requests(FEED)).map(({ body }) => body))
    .toContainEqual(
      expect.objectContaining({
        genresRefine: '',
        price: 'rent',
        quality: '4K',
        runtime_from: 60,
        runtime_to: 90,
        certification: 'U/A',
      }),
    );

  // Ticks have no effect until "Filter" is pressed.
  await expect(cards(page).first()).toBeVisible();
  await server.clearRequests();
  await filterButton(page).click();
  await text(page, 'Drama').click();
  await device((phone) => phone.backKey.press());
  await expect(text(page, '4')).toBeVisible();
  await page.waitForTimeout(500);
  expect(await getFirstPageRequests(server)).toEqual([]);
});

test("starts with the titles of the subscriber's plan, and shows the others on one tap", async ({
  page,
  server,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus', daysLeft: 40 });
  await openFeed(page);
  await expect(titleInFeed(page, 'Malenadu Files')).toBeVisible();
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toHaveCount(0);

  // Filters search all titles until the user taps "My Subscription".
  await filterButton(page).click();
  await page.getByRole('tab', { name: 'Genres' }).click();
  await text(page, 'Crime').click();
  await filterButton(page).click();
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toBeVisible();
  await expect(titleInFeed(page, 'Salt and Signal')).toHaveCount(0);
  await button(page, 'My Subscription').click();
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toHaveCount(0);
  await expect(titleInFeed(page, 'Malenadu Files')).toBeVisible();
  await expect(titleInFeed(page, 'Salt and Signal')).toHaveCount(0);
  await button(page, 'Clear').click();
  await expect(titleInFeed(page, 'Salt and Signal')).toBeVisible();
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toHaveCount(0);

  await button(page, 'My Subscription').click();
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toBeVisible();
  await button(page, 'Upgrade to watch').first().click();
  await expect(heading(page, 'My Subscription')).toBeVisible();
});

test('ignores a late answer to an older choice', async ({ page, server }) => {
  await openFeed(page);
  const [title] = (await (await fetch(`${server.url}/${FEED}`, { method: 'POST' })).json()).result;
  const body = { result: [{ ...title, name: 'Too late' }], currentPage: 1, lastPage: 1 };
  const older = await server.override({ path: FEED, body, hold: true, times: 1 });
  await button(page, 'Movies').click();
  await button(page, 'Shows').click();
  await expect(titleInFeed(page, 'Malenadu Files')).toBeVisible();
  await older.release();
  await page.waitForTimeout(500);
  await expect(titleInFeed(page, 'Malenadu Files')).toBeVisible();
  await expect(titleInFeed(page, 'Too late')).toHaveCount(0);
});

test('keeps the scroll position while a title is open', async ({ page }) => {
  await openFeed(page);
  const title = titleInFeed(page, 'Kempu Gulabi');
  await page.mouse.move(180, 500);
  await page.mouse.wheel(0, 1200);
  await expect(title).toBeInViewport();
  await page.waitForTimeout(500);
  const place = await title.boundingBox();
  await title.click();
  await expect(title).toBeHidden();
  // Rows must not overlap in any frame on the way back.
  const mostInOnePlace = await feed(page).evaluate(async (list) => {
    window.device.backKey.press();
    let most = 0;
    for (let frame = 0; frame < 30; frame += 1) {
      await new Promise(requestAnimationFrame);
      const rows = [...list.querySelectorAll<HTMLElement>('[data-testid=feed-row]')];
      const tops = rows.filter((row) => row.offsetHeight > 0).map((row) => row.offsetTop);
      most = Math.max(most, ...tops.map((top) => tops.filter((other) => other === top).length));
    }
    return most;
  });
  expect(mostInOnePlace).toBe(1);
  await expect(title).toBeVisible();
  await expect.poll(() => title.boundingBox()).toEqual(place);
});

test('loads new titles the next morning, or keeps the scroll position and offers them', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await openFeed(page);
  const fresh = { _id: 'fresh', strimzo_id: 'fresh', name: 'Day Ferry', content_type: 'movie' };
  const renewed = await server.override({ path: FEED, body: { result: [fresh], type: 'onboarding' } });
  // Home calls the same endpoint.
  await server.override({ path: FEED, status: 503, times: 2 });
  await comeBackAfterHours(10, page, device);
  await expect(titleInFeed(page, 'Day Ferry')).toBeVisible();
  removeErrorsWithStatus(consoleErrors, '503');

  await renewed.undo();
  await comeBackAfterHours(20, page, device);
  const title = titleInFeed(page, 'Kempu Gulabi');
  await scrollTo(page, title);
  const place = await title.boundingBox();
  await comeBackAfterHours(30, page, device);
  await expect(button(page, 'Tap to update')).toBeVisible();
  expect(await title.boundingBox()).toEqual(place);
  await button(page, 'Tap to update').click();
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toBeInViewport();
  await expect(button(page, 'Tap to update')).toHaveCount(0);
});

const MORNING_FILM = { _id: 'fresh', strimzo_id: 'fresh', name: 'Day Ferry', content_type: 'movie' };

test('only offers new titles that arrive after the user has scrolled', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await signIn(page, server);
  await openFeed(page);
  await server.clearRequests();
  // The user hides a title on a tablet.
  await server.control('PUT', `people/${USER}`, { hidden: [titleWithKey('the-monsoon-ledger')._id] });
  const renewed = await server.override({ path: FEED, body: { result: [MORNING_FILM] }, hold: true });
  await comeBackAfterHours(10, page, device);
  await expect.poll(async () => (await getFirstPageRequests(server)).length).toBe(1);
  await page.mouse.move(180, 500);
  await page.mouse.wheel(0, 300);
  const title = titleInFeed(page, 'Nine Lanterns');
  await page.waitForTimeout(500);
  const place = await title.boundingBox();
  await renewed.release();
  await expect(button(page, 'Tap to update')).toBeVisible();
  await page.waitForTimeout(500);
  expect(await title.boundingBox()).toEqual(place);
  await button(page, 'Tap to update').click();
  await expect(titleInFeed(page, 'Day Ferry')).toBeInViewport();
  removeErrorsWithStatus(consoleErrors);
});

const chooseOnTablet = (server: SampleServer) => (genre: string) =>
  server.control('PUT', `people/${USER}`, {
    preferences: { language_pref: languages[0]._id, genre_pref: genreNamed(genre)!._id },
  });

test('offers an update while the user reads if a tablet has changed their genres', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  const choose = chooseOnTablet(server);
  await choose('Drama');
  await signIn(page, server);
  await openFeed(page);
  await page.mouse.move(180, 500);
  await page.mouse.wheel(0, 1200);
  await page.waitForTimeout(500);
  const rows = () => feed(page).innerText();
  const before = await rows();
  await choose('Crime');
  await comeBackAfterHours(0, page, device);
  await expect(button(page, 'Tap to update')).toBeVisible();
  expect(await rows()).toBe(before);

  await server.clearRequests();
  await button(page, 'Tap to update').click();
  await expect(button(page, 'Tap to update')).toHaveCount(0);
  expect(await getFirstPageRequests(server)).toEqual([
    expect.objectContaining({ genres: genreNamed('Crime')!._id }),
  ]);
  await expect(feed(page).getByLabel('Back to top')).toHaveCount(0);

  // A filter loads new titles too, which leaves nothing to offer.
  await page.mouse.wheel(0, 1200);
  await page.waitForTimeout(500);
  await choose('Drama');
  await comeBackAfterHours(0, page, device);
  await expect(button(page, 'Tap to update')).toBeVisible();
  await button(page, 'Free').click();
  await expect(button(page, 'Tap to update')).toHaveCount(0);
  removeErrorsWithStatus(consoleErrors);
});

test('applies new genres to an earlier filter, even if tapped while new titles are loading', async ({
  page,
  server,
  device,
}) => {
  const choose = chooseOnTablet(server);
  await choose('Drama');
  await signIn(page, server);
  await openFeed(page);
  const free = button(page, 'Free');
  const texts = () => feed(page).allInnerTexts();
  const [whole] = await texts();
  await free.click();
  await expect.poll(texts).toEqual([expect.not.stringContaining(whole.slice(0, 40))]);
  await free.click();
  await expect.poll(texts).toEqual([whole]);

  await choose('Crime');
  await server.clearRequests();
  const renewed = await server.override({ path: FEED, hold: true });
  await comeBackAfterHours(0, page, device);
  await expect.poll(async () => (await getFirstPageRequests(server)).length).toBe(1);
  await free.click();
  const crime = { genres: genreNamed('Crime')!._id };
  await expect
    .poll(() => getFirstPageRequests(server))
    .toEqual([expect.objectContaining(crime), expect.objectContaining({ ...crime, price: 'free' })]);
  await renewed.release();
  await expect(button(page, 'Tap to update')).toHaveCount(0);
});

test('respects what another device has hidden or unhidden when it loads new titles', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await signIn(page, server);
  await openFeed(page);
  const [first, second] = [titleInFeed(page, 'The Monsoon Ledger'), titleInFeed(page, 'Nine Lanterns')];
  await expect(second).toBeVisible();
  await cards(page).first().click();
  await text(page, 'Hide').click();
  await expect(first).toBeHidden();
  await server.control('PUT', `people/${USER}`, { hidden: [titleWithKey('nine-lanterns')._id] });
  await comeBackAfterHours(10, page, device);
  await expect(first).toBeVisible();
  await expect(second).toBeHidden();

  await server.control('PUT', `people/${USER}`, { hidden: [] });
  await page.reload();
  await page.getByRole('tab', { name: 'For You' }).click();
  await expect(second).toBeVisible();
  removeErrorsWithStatus(consoleErrors);
});

test('keeps "My Subscription" turned off when the user returns to new titles', async ({
  page,
  server,
  device,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus', daysLeft: 40 });
  await openFeed(page);
  const plan = button(page, 'My Subscription');
  await plan.click();
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toBeVisible();
  await server.clearRequests();
  await comeBackAfterHours(10, page, device);
  await expect
    .poll(() => getFirstPageRequests(server))
    .toEqual([expect.objectContaining({ is_subscribed: false })]);
  await expect(plan).toHaveAttribute('aria-selected', 'false');
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toBeVisible();
});

test('keeps titles, scroll position and filter when an update fails, and allows another try', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await openFeed(page);
  await button(page, 'Movies').click();
  await expect(titleInFeed(page, 'Malenadu Files')).toHaveCount(0);
  const title = titleInFeed(page, 'Kempu Gulabi');
  await scrollTo(page, title);
  await page.waitForTimeout(500);
  const place = await title.boundingBox();
  await comeBackAfterHours(10, page, device);
  const failure = await server.override({ path: FEED, status: 503 });
  await button(page, 'Tap to update').click();
  await expect(text(page, 'New titles could not be loaded. Please try again.')).toBeVisible();
  expect(await title.boundingBox()).toEqual(place);
  await expect(button(page, 'Movies')).toHaveAttribute('aria-selected', 'true');

  await failure.undo();
  await button(page, 'Tap to update').click();
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toBeInViewport();
  await expect(titleInFeed(page, 'Malenadu Files')).toBeVisible();
  await expect(button(page, 'Movies')).toHaveAttribute('aria-selected', 'false');
  removeErrorsWithStatus(consoleErrors, '503');
});

test('continues a list whose next page failed before the user switched to another list', async ({
  page,
  server,
  consoleErrors,
}) => {
  await openFeed(page);
  const further = async () =>
    (await server.requests(FEED)).filter(({ body }) => (body as { page?: number })?.page).length;
  const goToEnd = async (count: number) => {
    await page.mouse.move(180, 500);
    await expect(async () => {
      await page.mouse.wheel(0, 1500);
      expect(await further()).toBe(count);
    }).toPass();
  };
  const failure = await server.override({ path: FEED, status: 503 });
  await goToEnd(1);
  await expect(text(page, 'The rest of the list is taking a while to load.')).toBeVisible();
  await failure.undo();
  // Stay until the next retry is due. It skips lists that aren't shown.
  await button(page, 'Free').click();
  await page.waitForTimeout(6000);
  await button(page, 'Free').click();
  await server.clearRequests();
  await goToEnd(1);
  removeErrorsWithStatus(consoleErrors, '503');
});

test('scrolls back to the top even if the user leaves at once', async ({ page }) => {
  await openFeed(page);
  await scrollTo(page, titleInFeed(page, 'Kempu Gulabi'));
  await page.mouse.wheel(0, 1500);
  await feed(page).getByLabel('Back to top').click();
  await page.getByRole('tab', { name: 'Home' }).click();
  await page.waitForTimeout(1000);
  await page.getByRole('tab', { name: 'For You' }).click();
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toBeInViewport();
});

for (const platform of ['android', 'ios'])
  test(`hides the page under a title from keyboard and screen reader on ${platform}`, async ({ page }) => {
    await page.goto(`/?platform=${platform}`);
    await page.getByRole('tab', { name: 'For You' }).click();
    const title = titleInFeed(page, 'Nine Lanterns');
    await title.click();
    await expect(title).toBeHidden();
    await expect(page.getByRole('tab')).toHaveCount(0);
    const takesFocus = (part: HTMLElement) => (part.focus(), document.activeElement === part);
    expect(await page.locator('[role=tab]').first().evaluate(takesFocus)).toBe(false);
  });

test('loads a feed opened offline once online, and keeps it when the connection drops', async ({
  page,
  device,
}) => {
  await page.clock.install();
  await page.goto('/');
  await expect(page.getByRole('tab', { name: 'For You' })).toBeVisible();
  await device((phone) => phone.network.set('none'));
  await page.getByRole('tab', { name: 'For You' }).click();
  await expect(button(page, 'Try Again')).toBeVisible();
  const noConnection = text(page, /^Could not connect to the internet/);
  await button(page, 'Try again').click();
  await expect(noConnection).toBeVisible();
  await button(page, 'Close').click();
  await expect(noConnection).toHaveCount(0);
  await device((phone) => phone.network.set('wifi'));
  await expect(titleInFeed(page, 'Nine Lanterns')).toBeVisible();

  // After 15 minutes in front of the same feed, the app offers a new one.
  await expect(button(page, 'Tap to update')).toHaveCount(0);
  await page.clock.fastForward('16:00');
  await expect(button(page, 'Tap to update')).toBeVisible();
  await device((phone) => phone.network.set('none'));
  await page.getByRole('tab', { name: 'Home' }).click();
  await page.clock.fastForward('16:00');
  await page.getByRole('tab', { name: 'For You' }).click();
  await page.clock.runFor(1000);
  await expect(titleInFeed(page, 'Nine Lanterns')).toBeVisible();
});

test('applies a filter chosen offline as soon as there is a connection', async ({
  page,
  device,
  consoleErrors,
}) => {
  await openFeed(page);
  await device((phone) => phone.network.set('none'));
  await button(page, 'Movies').click();
  await expect(page.getByText('Something went wrong').filter({ visible: true })).toBeVisible();
  await device((phone) => phone.network.set('wifi'));
  await expect(titleInFeed(page, 'Nine Lanterns')).toBeVisible();
  await expect(titleInFeed(page, 'Malenadu Files')).toHaveCount(0);
  consoleErrors.length = 0;
});
