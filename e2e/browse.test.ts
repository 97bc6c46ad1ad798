import type { Page } from '@playwright/test';
import { findTitle } from '../sample-server/catalogue/titles.mjs';
import { genres } from '../sample-server/catalogue/languagesAndGenres.mjs';
import {
  expect,
  clearConsoleErrors,
  openHome,
  pressBackKey,
  releaseLateResponse,
  test,
  type SampleServer,
} from './app';
import { button, card, expectLines, getFeedRowTexts, heading, getCardName, scrollTo, text } from './screen';
import { signIn } from './signIn';

const MOVIES_PATH = 'content/v3.1/mobile/movie';
const SHOWS_PATH = 'content/v3.1/mobile/show';
const RANKING_PATH = 'content/v2.1/mobile/ranking';
const SIMILAR_PATH = 'content/v2.1/mobile/mediaprogress/similar';
const SERVICES_PATH = 'content/v3.1/mobile/ranking';

const menuButtons = (page: Page) => button(page, 'More options');
const watchlistButtons = (page: Page) => button(page, 'Add to watchlist');

const getQueries = async (server: SampleServer, path: string) =>
  (await server.getRequests(path, 'GET')).map(({ query }) => query);

async function openLumoraService(page: Page) {
  await openHome(page);
  const tile = button(page, 'Lumora').first();
  const count = await tile.innerText();
  await tile.click();
  await expect(heading(page, `${count} titles`)).toBeVisible();
  await expect(menuButtons(page).first()).toBeVisible();
}

async function expectTitlesFromServer(page: Page, server: SampleServer, path: string) {
  const { movies, shows, totalDocuments } = await server.fetchResponseTo(
    await server.waitForRequestTo(path, 'GET'),
  );
  await expect(heading(page, `${totalDocuments} titles`)).toBeVisible();
  const names = (movies ?? shows)
    .slice(0, 3)
    .map(({ name }: { name: string }) => expect.stringContaining(name));
  await expect.poll(async () => (await getFeedRowTexts(page)).slice(0, 3)).toEqual(names);
}

test("filters a service's films and series", async ({ page, server, device }) => {
  await openLumoraService(page);
  expect(await getQueries(server, MOVIES_PATH)).toEqual([{ limit: '10', provider: 'Lumora' }]);
  await expectTitlesFromServer(page, server, MOVIES_PATH);

  await server.clearRequests();
  await button(page, 'Shows').click();
  await expect(button(page, 'Shows')).toHaveAttribute('aria-selected', 'true');
  await expect(text(page, 'show').first()).toBeVisible();
  expect(await getQueries(server, SHOWS_PATH)).toEqual([expect.objectContaining({ provider: 'Lumora' })]);
  await expectTitlesFromServer(page, server, SHOWS_PATH);
  const count = await heading(page, /^\d+ titles$/i).textContent();

  const filterButton = text(page, 'Filter').last();
  await filterButton.click();
  await page.getByRole('tab', { name: 'Streaming Services' }).click();
  await expect(page.getByRole('button', { pressed: true })).toHaveText('Lumora');
  await page.getByRole('tab', { name: 'Genres' }).click();
  await text(page, 'Drama').click();
  await server.clearRequests();
  await filterButton.click();
  await expect(menuButtons(page).first()).toBeVisible();
  expect(await getQueries(server, SHOWS_PATH)).toEqual([
    expect.objectContaining({ provider: 'Lumora', genre: 'Drama' }),
  ]);
  await expectTitlesFromServer(page, server, SHOWS_PATH);

  await server.clearRequests();
  await expect(button(page, /^Filter/)).toBeVisible();
  await button(page, 'Clear').press('Enter');
  await expect(heading(page, count!)).toBeVisible();
  expect(await getQueries(server, SHOWS_PATH)).toEqual([
    { limit: '10', provider: 'Lumora', content_type: 'show' },
  ]);

  // When the user returns, the service shows films again.
  await pressBackKey(device);
  await button(page, 'Lumora').first().click();
  await expect(button(page, 'Shows')).toHaveAttribute('aria-selected', 'false');
  await expect(button(page, 'Movies')).toHaveAttribute('aria-selected', 'true');
  await expect(text(page, 'movie').first()).toBeVisible();

  await pressBackKey(device);
  await server.clearRequests();
  await button(page, 'Tarang').first().click();
  expect((await server.waitForRequestTo(MOVIES_PATH)).query).toEqual({ limit: '10', provider: 'Tarang' });
  await expectTitlesFromServer(page, server, MOVIES_PATH);
});

test('loads more titles of a service when the user scrolls, with or without a filter', async ({
  page,
  server,
}) => {
  await openLumoraService(page);
  const getRequestedPages = async () =>
    (await getQueries(server, MOVIES_PATH)).map((query) => query.page).filter(Boolean);
  const secondPageRequest = { path: MOVIES_PATH, query: { provider: 'Lumora', limit: '10', page: '2' } };
  const { movies } = await server.fetchResponseTo(secondPageRequest);
  await scrollTo(page, text(page, movies[9].name));
  expect((await getRequestedPages()).slice(0, 1)).toEqual(['2']);

  await button(page, 'Movies').click();
  await expect(button(page, 'Movies')).toHaveAttribute('aria-selected', 'true');
  await expect(menuButtons(page).first()).toBeVisible();
  await server.clearRequests();
  await page.mouse.move(180, 500);
  await expect(async () => {
    await page.mouse.wheel(0, 700);
    expect(await getRequestedPages()).toContain('2');
  }).toPass();
  expect((await getQueries(server, MOVIES_PATH))[0]).toMatchObject({
    provider: 'Lumora',
    content_type: 'movie',
  });
});

test('keeps "Upcoming" selected when the user returns to a service', async ({ page, server, device }) => {
  await openLumoraService(page);
  await expect(menuButtons(page).first()).toBeVisible();
  await server.clearRequests();
  await button(page, 'Sort').click();
  await text(page, 'Upcoming').click();
  await text(page, 'Apply').click();
  const { query } = await server.waitForRequestTo(MOVIES_PATH);
  expect(query).toMatchObject({ provider: 'Lumora', release_status: 'upcoming' });

  // The sheet handles the back key until it has closed.
  await expect(text(page, 'Apply')).toHaveCount(0);
  await pressBackKey(device);
  await server.clearRequests();
  await button(page, 'Lumora').first().click();
  expect((await server.waitForRequestTo(MOVIES_PATH)).query).toEqual({
    limit: '10',
    provider: 'Lumora',
    release_status: 'upcoming',
  });
});

test("doesn't reload a service's full list when the user clears the filter", async ({ page, server }) => {
  await signIn(page, server);
  await openLumoraService(page);
  const filterButton = text(page, 'Filter').last();
  await filterButton.click();
  await page.getByRole('tab', { name: 'Genres' }).click();
  await text(page, 'Drama').click();
  await server.override({
    path: MOVIES_PATH,
    query: { genre: 'Drama' },
    body: { movies: [], totalDocuments: 0 },
  });
  await filterButton.click();
  await expect(button(page, 'Clear')).toBeVisible();
  await expect(text(page, 'No results to show for the filters applied')).toBeVisible();

  // The unfiltered list is still in memory, so only its second page is requested.
  await server.clearRequests();
  await button(page, 'Clear').click();
  await expect(menuButtons(page).first()).toBeVisible();
  await page.mouse.move(180, 500);
  await expect(async () => {
    await page.mouse.wheel(0, 700);
    expect(await getQueries(server, MOVIES_PATH)).toEqual([{ limit: '10', provider: 'Lumora', page: '2' }]);
  }).toPass();
});

test('offers other titles of a service after the user dislikes its only film', async ({ page, server }) => {
  // Save preferred languages and genres, which must not narrow the request below.
  await page.addInitScript(() => {
    localStorage.setItem('languages', '{"selectedLanguages":[{"language":"Tamil","strimzo_id":"ta"}]}');
    localStorage.setItem('onboardGenres', '{"selectedGenres":[{"name":"Drama","_id":"drama"}]}');
  });
  const [film] = await fetchFilms(server, 1);
  const singleTitleOverride = await server.override({
    path: MOVIES_PATH,
    body: { movies: [film], totalDocuments: 1 },
  });
  await openHome(page);
  await button(page, 'Lumora').first().click();
  await expect(heading(page, /^1 title$/i)).toBeVisible();
  await button(page, 'Dislike').click();
  await expect(text(page, 'You have disliked or hidden all of these titles')).toBeVisible();

  await singleTitleOverride.undo();
  await server.clearRequests();
  await button(page, 'Show Other Titles').click();
  await expect(menuButtons(page).first()).toBeVisible();
  const [{ refresh, ...query }] = await getQueries(server, MOVIES_PATH);
  expect(refresh).toBe('true');
  expect(Object.keys(query).sort()).toEqual(['limit', 'provider', 'refreshCount', 'unique_id']);
});

test('offers to retry a service that fails to load', async ({ page, server, consoleErrors }) => {
  const outage = await server.override({ path: MOVIES_PATH, status: 500 });
  await openHome(page);
  await button(page, 'Lumora').first().click();
  await expect(text(page, 'Something went wrong')).toBeVisible();
  await outage.undo();
  await button(page, 'Try Again').click();
  await expect(menuButtons(page).first()).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

const seeAllButton = (page: Page, row: string) =>
  text(page, row).locator(`xpath=ancestor::*[.="${row}See All"][1]`).getByRole('button', { name: 'See All' });

for (const [row, section, getOpenedElement] of [
  ['Trending Today', 'Trending', (page: Page) => button(page, 'Dislike')],
  ['Free Movies', 'widget_free_movies', (page: Page) => page.getByRole('dialog')],
  ['Trailers', 'widget_trailers', (page: Page) => heading(page, 'Now Playing')],
  ['Live And Coming Up', 'widget-sports', (page: Page) => heading(page, / vs /)],
] as const)
  test(`opens the full list of "${row}"`, async ({ page, server, device }) => {
    await openHome(page);
    await scrollTo(page, seeAllButton(page, row));
    await seeAllButton(page, row).first().click();
    await expect(heading(page, row)).toBeVisible();
    await expect
      .poll(async () => (await getQueries(server, RANKING_PATH)).filter(({ limit }) => limit === '50'))
      .toContainEqual(expect.objectContaining({ section, module_name: 'Home' }));
    await page.getByTestId('grid').getByRole('button').first().click();
    await expect(getOpenedElement(page)).toBeVisible();
    await pressBackKey(device);
    await expect(getOpenedElement(page)).toBeHidden();
    await pressBackKey(device);
    await expect(heading(page, row)).toBeHidden();

    await text(page, row).first().click();
    await expect(heading(page, row)).toBeVisible();
  });

test('shows an error for a failed refresh only while the list of services is open', async ({
  page,
  server,
  consoleErrors,
}) => {
  await openHome(page);
  await seeAllButton(page, 'Streaming Services').first().click();
  const grid = page.getByTestId('grid');
  await expect(grid.getByRole('button').first()).toBeVisible();
  await server.clearRequests();
  const heldResponse = await server.override({ path: SERVICES_PATH, status: 500, hold: true, times: 1 });
  const pullToRefresh = async () => {
    await grid.getByRole('button').first().hover();
    await page.mouse.wheel(0, -120);
    await server.waitForRequestTo(SERVICES_PATH);
  };
  const errorMessage = page.getByText('The list could not be loaded');
  await pullToRefresh();
  await button(page, 'Back').click();
  await releaseLateResponse(page, heldResponse);
  await expect(errorMessage).toHaveCount(0);

  await seeAllButton(page, 'Streaming Services').first().click();
  await expect(grid.getByRole('button').first()).toBeVisible();
  const outage = await server.override({ path: SERVICES_PATH, status: 500 });
  await pullToRefresh();
  await expect(errorMessage).toBeVisible();
  await button(page, 'Back').click();
  await seeAllButton(page, 'Streaming Services').first().click();
  await expect(text(page, 'Something went wrong')).toBeVisible();
  await outage.undo();
  await button(page, 'Try Again').click();
  await expect(grid.getByRole('button').first()).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test("opens a service's films or series from the list of services", async ({ page, device }) => {
  await openHome(page);
  await seeAllButton(page, 'Streaming Services').first().click();
  await expect(heading(page, 'All Streaming Services')).toBeVisible();
  await scrollTo(page, button(page, 'Arena Live'));
  for (const [kind, pill, otherKind] of [
    ['MOVIES', 'Movies', 'show'],
    ['SHOWS', 'Shows', 'movie'],
  ]) {
    const titleCountButton = button(page, 'Arena Live').locator('..').getByText(kind).locator('..');
    const [count] = (await titleCountButton.innerText()).split('\n');
    await titleCountButton.click();
    await expect(heading(page, `${count} titles`)).toBeVisible();
    await expect(button(page, pill)).toHaveAttribute('aria-selected', 'true');
    await expect(text(page, otherKind)).toHaveCount(0);
    await pressBackKey(device);
  }
  await button(page, 'Arena Live').click();
  await expect(button(page, 'Movies')).toHaveAttribute('aria-selected', 'true');
});

test('opens the series of a service that has no films', async ({ page, server }) => {
  const { rank } = await server.fetchResponseTo({
    path: SERVICES_PATH,
    query: { limit: '50', module_name: 'Providers' },
  });
  const zeroFilmCounts = {
    total_movies_published: 0,
    total_short_films_published: 0,
    total_documentaries_published: 0,
  };
  const provider = {
    ...rank[0].provider,
    ...zeroFilmCounts,
    total_shows_published: 640,
    total_all_published: 640,
  };
  await server.override({ path: SERVICES_PATH, body: { rank: [{ provider }] } });
  await openHome(page);
  await scrollTo(page, text(page, '640'));
  await button(page, provider.name).click();
  await expect(heading(page, /^\d+ titles$/i)).toBeVisible();
  await expect(text(page, 'movie')).toHaveCount(0);
});

test("takes a list's heading from the link that opened it", { tag: '@main' }, async ({ page, device }) => {
  const openListLink = (listHeading: string, section: string) =>
    device(
      (phone, query) => phone.links.open(`https://www.strimzo.example/home-see-all?${query}`),
      `title=${listHeading}&section=${section}`,
    );
  await openHome(page);
  await openListLink('Comedies', 'widget-comedy');
  await expect(heading(page, 'Comedies')).toBeVisible();
  await expect(watchlistButtons(page).first()).toBeVisible();

  await openListLink('Thrillers', 'widget-thriller');
  await expect(heading(page, 'Thrillers')).toBeVisible();
  await pressBackKey(device);
  await expect(heading(page, 'Comedies')).toBeVisible();
});

test('lists titles similar to a series or film', async ({ page, server, device }) => {
  await page.goto('/');
  await page.getByRole('tab', { name: 'For You' }).click();
  await menuButtons(page).first().click();
  await text(page, 'Similar titles').click();
  await expect(heading(page, 'Similar Titles')).toBeVisible();
  const { strimzo_id } = findTitle('the-monsoon-ledger')!;
  const request = await server.waitForRequestTo(SIMILAR_PATH);
  expect(request.query).toEqual({ strimzo_id, type: 'show' });
  const { result } = await server.fetchResponseTo(request);
  await expectLines(page, result.map(({ name }: { name: string }) => name).slice(0, 6));
  await page.mouse.wheel(0, -5000);
  await watchlistButtons(page).first().click();
  await expect(button(page, 'Remove from watchlist')).toHaveCount(1);

  const grid = page.getByTestId('grid').filter({ visible: true });
  const firstCard = grid.getByRole('button').first();
  const name = await getCardName(firstCard);
  await firstCard.click();
  await expect(heading(page, name)).toBeVisible();
  await pressBackKey(device);
  await expect(heading(page, 'Similar Titles')).toBeVisible();
  await expect(button(page, 'Remove from watchlist')).toHaveCount(1);

  // The second title of the feed is a film.
  await pressBackKey(device);
  await menuButtons(page).nth(1).click();
  await text(page, 'Similar titles').click();
  await expect(heading(page, 'Similar Titles')).toBeVisible();
  await expect
    .poll(async () => (await getQueries(server, SIMILAR_PATH)).at(-1))
    .toEqual({ strimzo_id: findTitle('nine-lanterns')!.strimzo_id, type: 'movie' });
});

test("updates a person's titles when the user likes, dislikes or saves one", async ({ page, device }) => {
  await openHome(page);
  await expect(page.getByLabel('Strimzo home').filter({ visible: true })).toBeVisible();
  await device((phone) => phone.links.open('strimzo://people/harjot-lindqvist'));
  await expect(text(page, 'Popular For')).toBeVisible();
  await button(page, 'See All Movies & TV Shows').click();
  await expect(heading(page, 'Movies And Shows')).toBeVisible();
  await button(page, 'Like').first().click();
  await expect(button(page, 'Unlike')).toHaveCount(1);
  await expect(text(page, 'Saffron Heist')).toBeVisible();
  await button(page, 'Dislike').nth(1).click();
  await expect(text(page, 'Saffron Heist')).toBeHidden();
  await expect(button(page, 'Unlike')).toHaveCount(1);

  // The list reflects changes made on a title's page.
  await card(page, 'Orbit for Two').click();
  await button(page, 'Watchlist').click();
  await expect(button(page, 'Watchlist, added')).toBeVisible();
  await pressBackKey(device);
  await expect(button(page, 'Remove from watchlist')).toHaveCount(1);
  await expect(text(page, 'Saffron Heist')).toBeHidden();
  await expect(button(page, 'Unlike')).toHaveCount(1);
});

async function fetchFilms(server: SampleServer, limit: number): Promise<{ name: string }[]> {
  return (await server.fetchResponseTo({ path: MOVIES_PATH, query: { limit: `${limit}` } })).movies;
}

test("keeps the scroll position in the list of a person's best-known titles", async ({
  page,
  server,
  device,
}) => {
  const path = 'content/v3.1/mobile/cast/seo/url/people';
  const { results } = await server.fetchResponseTo({ path, query: { seoUrl: 'harjot-lindqvist' } });
  const popularFilms = await fetchFilms(server, 12);
  const popular_for = popularFilms.map((movie) => ({ movie }));
  await server.override({ path, body: { results: [{ ...results[0], popular_for }] } });

  await openHome(page);
  await expect(page.getByLabel('Strimzo home').filter({ visible: true })).toBeVisible();
  await device((phone) => phone.links.open('strimzo://people/harjot-lindqvist'));
  await seeAllButton(page, 'Popular For').click();
  await expect(heading(page, 'PopularFor')).toBeVisible();
  await scrollTo(page, card(page, popularFilms[11].name));
  await card(page, popularFilms[11].name).click();
  await expect(heading(page, popularFilms[11].name)).toBeVisible();
  await pressBackKey(device);
  await expect(heading(page, 'PopularFor')).toBeVisible();
  await expect(card(page, popularFilms[11].name)).toBeInViewport();
});

// Nothing in the app opens these pages with these parameters, so the tests open them directly.
test.describe('pages opened directly', () => {
  test.use({ entry: 'e2e/pages/PageOverTabs.tsx' });

  for (const [pageQuery, headingText, label] of [
    ['AllContentInfo&typeofScreen=provider', 'All Streaming Services', 'ZEE5'],
    ['AllContentInfo&typeofScreen=genre', 'All Genre', 'Comedy'],
    ['AllContentInfo', 'All Languages', 'Marathi'],
  ])
    test(`lists ${label} under "${headingText}"`, async ({ page }) => {
      await page.goto(`/?page=${pageQuery}`);
      await expect(heading(page, headingText)).toBeVisible();
      await expect(page.getByLabel(label, { exact: true }).filter({ visible: true })).toBeVisible();
    });

  test('loads all genres even if the server limits the page size', async ({ page, server }) => {
    await server.control('PUT', 'largest-page/8');
    await page.goto('/?page=AllContentInfo&typeofScreen=genre');
    await scrollTo(page, page.getByTestId('grid').getByLabel(genres.at(-1)!.name, { exact: true }));
    // At the end of the grid, scrolling must not keep sending requests.
    await server.clearRequests();
    await page.mouse.wheel(0, -600);
    await page.mouse.wheel(0, 3000);
    await page.waitForTimeout(1000);
    expect((await server.getRequests('content/v3/mobile/genre')).length).toBeLessThan(4);
  });

  test('loads the remaining genres automatically when the server recovers', async ({
    page,
    server,
    consoleErrors,
  }) => {
    const path = 'content/v3/mobile/genre';
    await page.goto('/?page=AllContentInfo&typeofScreen=genre');
    const grid = page.getByTestId('grid');
    await expect(grid.getByLabel('Comedy', { exact: true })).toBeVisible();
    const outage = await server.override({ path, status: 503 });
    await grid.hover();
    await page.mouse.wheel(0, 3000);
    await expect(page.getByText('The rest of the list is taking a while to load.')).toBeVisible();
    await outage.undo();
    await expect(grid.getByLabel('Thriller', { exact: true })).toBeAttached();
    clearConsoleErrors(consoleErrors);
  });

  test('lists the titles that the device has saved for a Home row', async ({ page, server }) => {
    const savedTitles = await fetchFilms(server, 3);
    // Home is mounted underneath the page, and would otherwise load newer titles.
    await server.override({ path: 'content/*', query: { section: 'widget-7' }, hold: true });
    await page.addInitScript((titles) => {
      localStorage.setItem('HOME_WIDGETS', '[{"section":"widget-7","template_name":"poster"}]');
      localStorage.setItem('HOME_WIDGETS_widget7', titles);
    }, JSON.stringify(savedTitles));
    await page.goto('/?page=SimilarMovies&pageName=Home&section=widget7&pageTitle=For the weekend');
    await expect(heading(page, 'For the weekend')).toBeVisible();
    for (const { name } of savedTitles) await expect(card(page, name)).toBeVisible();
  });

  test('lists the episodes of a series by season or year', async ({ page, server }) => {
    const seriesRequest = { path: `${SHOWS_PATH}/seo/url`, query: { seoUrl: 'cloud-kitchen' } };
    const [{ episodes }] = (await server.fetchResponseTo(seriesRequest)).shows;
    const tiles = page.getByRole('button', { name: /^S\d - E\d/ });
    type Episode = { season_number: number; episode_number: number; name: string; air_date: string };
    const getEpisodes = (seasonNumber: number) =>
      episodes.filter((episode: Episode) => episode.season_number === seasonNumber);
    const getTilePatterns = (seasonNumber: number): RegExp[] =>
      getEpisodes(seasonNumber).map(({ episode_number, name }: Episode) =>
        RegExp(`^S${seasonNumber} - E${episode_number} .*${name}`),
      );
    await page.goto('/?page=ShowDetail&contentType=show&seoKey=cloud-kitchen');
    await expect(text(page, 'Cast')).toBeAttached();
    await page.evaluate(() => window.openPage!('AllEpisodes'));
    await expect(text(page, /3 Seasons . 36 Episodes$/)).toBeVisible();
    await expect(tiles).toHaveText(getTilePatterns(1));
    await button(page, 'Sort').click();
    await expect(tiles).toHaveText(getTilePatterns(1).toReversed());

    await button(page, 'Season 1').click();
    await button(page, 'Season 3').click();
    await expect(tiles).toHaveText(getTilePatterns(3));
    await expect(button(page, 'Season 3')).toHaveCount(1);
    await button(page, 'Year').click();
    await button(page, getEpisodes(1)[0].air_date.slice(0, 4)).click();
    await expect(button(page, 'Season')).toHaveCount(1);
    await expect(tiles.first()).toHaveText(getTilePatterns(1)[0]);
    await tiles.first().click();
    await expect(heading(page, 'Cloud Kitchen')).toBeVisible();
  });

  test("recommends titles in the user's languages", async ({ page, server }) => {
    const path = 'content/v3/mobile/recommend/api/v3.1/mobile/re/v2.9/home/foryou';
    await page.addInitScript(() =>
      localStorage.setItem(
        'languages',
        '{"selectedLanguages":[{"language":"Tamil","strimzo_id":"ta"},{"language":"Hindi","strimzo_id":"hi"}]}',
      ),
    );
    await page.goto('/?page=PostOnboardForYouSeeAll&pageTitle=Made for you');
    await expect(heading(page, 'Made for you')).toBeVisible();
    await watchlistButtons(page).first().click();
    await expect(button(page, 'Remove from watchlist')).toHaveCount(1);
    const bodies = (await server.getRequests(path)).map(({ body }) => body as { limit: number });
    expect(bodies.filter(({ limit }) => limit === 50)).toEqual([{ limit: 50, lang: 'Tamil,Hindi' }]);
  });
});
