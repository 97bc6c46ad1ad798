import type { Page } from '@playwright/test';
import { expect, clearConsoleErrors, openHome, pressBackKey, test } from './app';
import { heading, scrollTo, text } from './screen';

// The quick view is a sheet with a title's details. It covers the page where the user tapped the title.

const FILM_DETAILS_PATH = 'content/v3.2/mobile/movie/seo/url';
const sheet = (page: Page) => page.getByRole('dialog');
const filmCard = (page: Page) => page.getByText('Patang Baaz', { exact: true });

/** Returns all text on the sheet whose contrast ratio is below 4.5. */
const getLowContrastText = (page: Page) =>
  sheet(page).evaluate((root) => {
    const getLuminance = (colour: string) => {
      const [r, g, b] = colour
        .match(/[\d.]+/g)!
        .map((channel) => Number(channel) / 255)
        .map((channel) => (channel <= 0.04045 ? channel / 12.92 : ((channel + 0.055) / 1.055) ** 2.4));
      return 0.2126 * r + 0.7152 * g + 0.0722 * b;
    };
    const getBackground = (element: Element | null): string => {
      if (!element) return 'rgb(255, 255, 255)';
      const { backgroundColor } = getComputedStyle(element);
      return /, 0\)$/.test(backgroundColor) ? getBackground(element.parentElement) : backgroundColor;
    };
    const hasOwnText = (element: Element) =>
      [...element.childNodes].some((node) => node.nodeType === Node.TEXT_NODE && node.textContent?.trim());
    return [...root.querySelectorAll('*')].filter(hasOwnText).flatMap((element) => {
      const [dark, light] = [getComputedStyle(element).color, getBackground(element)]
        .map(getLuminance)
        .sort((a, b) => a - b);
      const contrast = (light + 0.05) / (dark + 0.05);
      return contrast < 4.5 ? `${element.textContent}: ${contrast.toFixed(1)}` : [];
    });
  });

async function openFilmSheet(page: Page) {
  await scrollTo(page, text(page, 'Free Movies'));
  await filmCard(page).click();
}

test("adds the film's details to the sheet without moving its buttons", async ({ page, server }) => {
  await openHome(page);
  const heldResponse = await server.override({ path: FILM_DETAILS_PATH, hold: true });
  await openFilmSheet(page);
  await expect(sheet(page)).toContainText('Patang Baaz');
  await expect(sheet(page)).toContainText('The last kite maker of old Lucknow');
  await expect(sheet(page).getByText('Critics reviews')).toBeHidden();
  // The sheet may still be sliding up, so measure the distance from the film's name.
  const getButtonOffset = () =>
    sheet(page)
      .getByLabel('Like', { exact: true })
      .evaluate((like) => {
        const name = like.closest('[role=dialog]')!.querySelector('h1')!;
        return like.getBoundingClientRect().y - name.getBoundingClientRect().y;
      });
  const previousOffset = await getButtonOffset();
  await heldResponse.release();
  await expect(sheet(page).getByText('Critics reviews')).toBeVisible();
  expect(await getButtonOffset()).toBeCloseTo(previousOffset, 0);
  await expect(sheet(page).getByText(/^Patang Baaz review: /)).toHaveCount(2);
  // One of its three services is free.
  await expect(sheet(page).getByRole('button', { name: /^Play Now/ })).toHaveText([
    'FreePlay Now',
    'Play Now',
    'Play Now',
  ]);

  expect(await getLowContrastText(page)).toEqual([]);
});

test("keeps a guest's like after the sheet closes", async ({ page, device, server }) => {
  await openHome(page);
  await openFilmSheet(page);
  await expect(sheet(page).getByText('Critics reviews')).toBeVisible();
  await sheet(page).getByLabel('Like', { exact: true }).click();
  await expect(sheet(page).getByLabel('Liked')).toBeVisible();
  await sheet(page).getByLabel('Watchlist', { exact: true }).click();
  await expect(sheet(page).getByLabel('Watchlist, added')).toBeVisible();
  expect(await server.getRequests('content/v3/mobile/like/add-like')).toEqual([]);
  expect(await getLowContrastText(page)).toEqual([]);

  await pressBackKey(device);
  await expect(sheet(page)).toBeHidden();
  await expect(filmCard(page)).toBeInViewport();
  await filmCard(page).click();
  await expect(sheet(page).getByLabel('Liked')).toBeVisible();
});

test("opens the film's page from the sheet", async ({ page, device }) => {
  await openHome(page);
  await openFilmSheet(page);
  for (const name of ['See All Critics reviews', 'Know More']) {
    await sheet(page).getByRole('button', { name }).click();
    await expect(sheet(page)).toBeHidden();
    await expect(heading(page, 'Patang Baaz')).toBeVisible();
    await pressBackKey(device);
    await expect(sheet(page)).toBeHidden();
    await filmCard(page).click();
  }
});

test('returns to Home, not to the sheet, when the user goes back from a linked page', async ({
  page,
  device,
}) => {
  await openHome(page);
  await openFilmSheet(page);
  await expect(sheet(page)).toBeVisible();
  await device((phone) => phone.links.open('strimzo://movie/film/teesri-ghanti'));
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
  await expect(sheet(page)).toBeHidden();
  await pressBackKey(device);
  await expect(filmCard(page)).toBeInViewport();
  expect(await device((phone) => phone.backKey.exitCount())).toBe(0);
});

test.describe('when opened from a page of cards', () => {
  test.use({ entry: 'e2e/pages/QuickViews.tsx' });

  test("changes a signed-in user's like only after the server saves it", async ({
    page,
    server,
    device,
    consoleErrors,
  }) => {
    await page.goto('/?signedIn');
    await filmCard(page).click();
    const heldResponse = await server.override({ path: 'content/v3/mobile/like/add-like', hold: true });
    await sheet(page).getByLabel('Like', { exact: true }).click();
    const { body } = await server.waitForRequestTo('content/v3/mobile/like/add-like', 'POST');
    expect(body).toMatchObject({ movie_pref: expect.any(String), content_type: 'movie' });
    await expect(sheet(page).getByLabel('Like', { exact: true })).toBeVisible();
    await heldResponse.release();
    await expect(sheet(page).getByLabel('Liked')).toBeVisible();
    await pressBackKey(device);
    await expect(sheet(page)).toBeHidden();
    await filmCard(page).click();
    await expect(sheet(page)).toContainText('Critics reviews');
    await expect(sheet(page).getByLabel('Liked')).toBeVisible();

    await server.override({ path: 'content/v3/mobile/like/delete-like/:id', status: 500, times: 1 });
    await sheet(page).getByLabel('Liked').click();
    await expect.poll(() => consoleErrors.length).toBe(1);
    await expect(sheet(page).getByLabel('Liked')).toBeVisible();
    clearConsoleErrors(consoleErrors);
    await sheet(page).getByLabel('Liked').click();
    await expect(sheet(page).getByLabel('Like', { exact: true })).toBeVisible();
  });

  test('opens a service from the sheet after the user retries loading the details', async ({
    page,
    device,
    server,
    consoleErrors,
  }) => {
    const rankingRequest = { path: 'content/v2.1/mobile/ranking', query: { section: 'widget_free_movies' } };
    const body = await server.fetchResponseTo(rankingRequest);
    const { where_to_watch } = body.rank[0].movie;
    // A service may list HD and SD separately, but gets only one button for both.
    where_to_watch.unshift({ ...where_to_watch[0], movie_url: 'https://www.kathaflix.example/sd' });
    await server.override({ ...rankingRequest, body });
    const outage = await server.override({ path: FILM_DETAILS_PATH, status: 500 });
    await page.goto('/');
    await filmCard(page).click();
    await expect(sheet(page)).toContainText('Something went wrong');
    await outage.undo();
    const heldResponse = await server.override({ path: FILM_DETAILS_PATH, hold: true });
    await sheet(page).getByText('Try Again').click();
    await expect(sheet(page).getByText('Something went wrong')).toHaveCount(0);
    await heldResponse.release();
    await expect(sheet(page)).toContainText('Critics reviews');
    await sheet(page).getByRole('button', { name: 'Play Now, Pixelwala' }).click();
    await expect
      .poll(() => device((phone) => phone.inAppBrowser.opened))
      .toEqual([expect.stringContaining('/pixelwala/')]);
    clearConsoleErrors(consoleErrors);
  });

  test('shows the short synopsis if a film has no full one', async ({ page, server }) => {
    const film = { name: 'Patang Baaz', full_synopsis: '', short_synopsis: 'A kite is missing' };
    await server.override({ path: FILM_DETAILS_PATH, body: { movies: [film] } });
    await page.goto('/');
    await filmCard(page).click();
    await expect(sheet(page)).toContainText(film.short_synopsis);
  });

  test('shows the details and actions of a title from the calendar', async ({ page, server, device }) => {
    const path = 'content/v3.1/mobile/new-release';
    const { result } = await server.fetchResponseTo({ path });
    const watchOptions = ['Lumora', 'Tarang', 'Fuse+'].map((service) => ({
      provider: { name: service, status: true },
    }));
    const title = { ...result[0], release_year: 1987, where_to_watch: watchOptions };
    const trailer = title.videos_trailers.find(({ order }: { order: number }) => order === 1);
    await server.override({ path, body: { result: [title] } });
    const details = { ...title, full_synopsis: 'This text is not on the card' };
    await server.override({ path: 'content/v3.2/mobile/show/seo/url', body: { shows: [details] } });
    await page.goto('/');
    await page.getByLabel('More about this title').first().click();
    const name = await sheet(page).getByRole('heading', { level: 1 }).innerText();
    for (const expectedText of ['1987', 'Lumora +2', details.full_synopsis])
      await expect(sheet(page)).toContainText(expectedText);
    await expect(sheet(page).getByTestId(`video ${trailer.video_url.slice(-11)}`)).toBeVisible();
    expect(await getLowContrastText(page)).toEqual([]);
    await sheet(page).getByLabel('Add to watchlist').click();
    await expect(sheet(page).getByLabel('Remove from watchlist')).toBeVisible();
    const watchlistEvent = await device((phone) =>
      phone.analytics.firebase.find(({ name: event }) => event?.endsWith('_addtowatchlist')),
    );
    expect(watchlistEvent?.params).toMatchObject({
      eventAction: 'intermediate/streaming_calendar/Releasing this week',
    });
    await sheet(page).getByText('Know More').click();
    await expect(sheet(page)).toBeHidden();
    await expect(heading(page, name)).toBeVisible();
    await pressBackKey(device);
    await expect(page.getByLabel('More about this title').first()).toBeVisible();
    await expect(sheet(page)).toBeHidden();
  });
});
