import type { Page } from '@playwright/test';
import { titleWithKey } from '../sample-server/catalogue/titles.mjs';
import { genres } from '../sample-server/catalogue/vocabulary.mjs';
import { answerLate, expect, openHome, test, type SampleServer } from './app';
import { button, card, expectLines, feedRows, heading, nameOn, scrollTo, text } from './screen';
import { signIn } from './signIn';

const MOVIES = 'content/v3.1/mobile/movie';
const SHOWS = 'content/v3.1/mobile/show';
const RANKING = 'content/v2.1/mobile/ranking';
const SIMILAR = 'content/v2.1/mobile/mediaprogress/similar';
const SERVICES = 'content/v3.1/mobile/ranking';

const cards = (page: Page) => button(page, 'More options');
const saveButtons = (page: Page) => button(page, 'Add to watchlist');

const queries = async (server: SampleServer, path: string) =>
  (await server.requests(path, 'GET')).map(({ query }) => query);

async function openLumora(page: Page) {
  await openHome(page);
  const tile = button(page, 'Lumora').first();
  // The number below the logo is that of the page.
  const count = await tile.innerText();
  await tile.click();
  await expect(heading(page, `${count} titles`)).toBeVisible();
  await expect(cards(page).first()).toBeVisible();
}

/** The list is what the server has last answered, in that order, and its heading says how many there are. */
async function expectAnswer(page: Page, server: SampleServer, path: string) {
  const { movies, shows, totalDocuments } = await server.answerTo(await server.requestTo(path, 'GET'));
  await expect(heading(page, `${totalDocuments} titles`)).toBeVisible();
  const names = (movies ?? shows)
    .slice(0, 3)
    .map(({ name }: { name: string }) => expect.stringContaining(name));
  await expect.poll(async () => (await feedRows(page)).slice(0, 3)).toEqual(names);
}

test('a service shows its films, then its series, and can be refined and cleared', async ({
  page,
  server,
  device,
}) => {
  await openLumora(page);
  expect(await queries(server, MOVIES)).toEqual([{ limit: '10', provider: 'Lumora' }]);
  await expectAnswer(page, server, MOVIES);

  await server.forgetRequests();
  await button(page, 'Shows').click();
  await expect(button(page, 'Shows')).toHaveAttribute('aria-selected', 'true');
  await expect(text(page, 'show').first()).toBeVisible();
  expect(await queries(server, SHOWS)).toEqual([expect.objectContaining({ provider: 'Lumora' })]);
  await expectAnswer(page, server, SHOWS);
  const count = await heading(page, /^\d+ titles$/i).textContent();

  const filter = text(page, 'Filter').last();
  await filter.click();
  await page.getByRole('tab', { name: 'Streaming Services' }).click();
  await expect(page.getByRole('button', { pressed: true })).toHaveText('Lumora');
  await page.getByRole('tab', { name: 'Genres' }).click();
  await text(page, 'Drama').click();
  await server.forgetRequests();
  await filter.click();
  await expect(cards(page).first()).toBeVisible();
  expect(await queries(server, SHOWS)).toEqual([
    expect.objectContaining({ provider: 'Lumora', genre: 'Drama' }),
  ]);
  await expectAnswer(page, server, SHOWS);

  await server.forgetRequests();
  await expect(button(page, /^Filter/)).toBeVisible();
  await button(page, 'Clear').press('Enter');
  await expect(heading(page, count!)).toBeVisible();
  expect(await queries(server, SHOWS)).toEqual([{ limit: '10', provider: 'Lumora', content_type: 'show' }]);

  // The next visit begins with everything.
  await device((phone) => phone.backKey.press());
  await button(page, 'Lumora').first().click();
  await expect(button(page, 'Shows')).toHaveAttribute('aria-selected', 'false');
  await expect(button(page, 'Movies')).toHaveAttribute('aria-selected', 'true');
  await expect(text(page, 'movie').first()).toBeVisible();

  // Another service has titles of its own.
  await device((phone) => phone.backKey.press());
  await server.forgetRequests();
  await button(page, 'Tarang').first().click();
  expect((await server.requestTo(MOVIES)).query).toEqual({ limit: '10', provider: 'Tarang' });
  await expectAnswer(page, server, MOVIES);
});

test('a service goes on to its next pages, with and without a filter', async ({ page, server }) => {
  await openLumora(page);
  const pagesAsked = async () => (await queries(server, MOVIES)).map((query) => query.page).filter(Boolean);
  const named = async (query: string, name: string) => {
    const { movies } = await (await fetch(`${server.url}/${MOVIES}?${query}`)).json();
    return movies[Number(name)].name as string;
  };
  const last = await named('provider=Lumora&limit=10&page=2', '9');
  await scrollTo(page, text(page, last));
  expect((await pagesAsked()).slice(0, 1)).toEqual(['2']);

  await button(page, 'Movies').click();
  await expect(button(page, 'Movies')).toHaveAttribute('aria-selected', 'true');
  await expect(cards(page).first()).toBeVisible();
  await server.forgetRequests();
  await page.mouse.move(180, 500);
  await expect(async () => {
    await page.mouse.wheel(0, 700);
    expect(await pagesAsked()).toContain('2');
  }).toPass();
  expect((await queries(server, MOVIES))[0]).toMatchObject({ provider: 'Lumora', content_type: 'movie' });
});

test('a service shows what is to come, and the next visit begins with it', async ({
  page,
  server,
  device,
}) => {
  await openLumora(page);
  await expect(cards(page).first()).toBeVisible();
  await server.forgetRequests();
  await button(page, 'Sort').click();
  await text(page, 'Upcoming').click();
  await text(page, 'Apply').click();
  const { query } = await server.requestTo(MOVIES);
  expect(query).toMatchObject({ provider: 'Lumora', release_status: 'upcoming' });

  // While the sheet leaves, the key is still its own.
  await expect(text(page, 'Apply')).toHaveCount(0);
  await device((phone) => phone.backKey.press());
  await server.forgetRequests();
  await button(page, 'Lumora').first().click();
  expect((await server.requestTo(MOVIES)).query).toEqual({
    limit: '10',
    provider: 'Lumora',
    release_status: 'upcoming',
  });
});

test('a service whose filter is taken back goes on with all its titles', async ({ page, server }) => {
  await signIn(page, server);
  await openLumora(page);
  const filter = text(page, 'Filter').last();
  await filter.click();
  await page.getByRole('tab', { name: 'Genres' }).click();
  await text(page, 'Drama').click();
  await server.override({ path: MOVIES, query: { genre: 'Drama' }, body: { movies: [], totalDocuments: 0 } });
  await filter.click();
  await expect(button(page, 'Clear')).toBeVisible();
  await expect(text(page, 'No results to show for the filters applied')).toBeVisible();

  // Everything has been there all along, and is not asked for again.
  await server.forgetRequests();
  await button(page, 'Clear').click();
  await expect(cards(page).first()).toBeVisible();
  await page.mouse.move(180, 500);
  await expect(async () => {
    await page.mouse.wheel(0, 700);
    expect(await queries(server, MOVIES)).toEqual([{ limit: '10', provider: 'Lumora', page: '2' }]);
  }).toPass();
});

test('a service whose only film is disliked has more to offer, whatever the person prefers', async ({
  page,
  server,
}) => {
  await page.addInitScript(() => {
    localStorage.setItem('languages', '{"selectedLanguages":[{"language":"Tamil","strimzo_id":"ta"}]}');
    localStorage.setItem('onboardGenres', '{"selectedGenres":[{"name":"Drama","_id":"drama"}]}');
  });
  const [film] = await films(server, 1);
  const short = await server.override({ path: MOVIES, body: { movies: [film], totalDocuments: 1 } });
  await openHome(page);
  await button(page, 'Lumora').first().click();
  await expect(heading(page, /^1 title$/i)).toBeVisible();
  await button(page, 'Dislike').click();
  await expect(text(page, 'You have disliked or hidden all of these titles')).toBeVisible();

  await short.undo();
  await server.forgetRequests();
  await button(page, 'Show Other Titles').click();
  await expect(cards(page).first()).toBeVisible();
  const [{ refresh, ...query }] = await queries(server, MOVIES);
  expect(refresh).toBe('true');
  expect(Object.keys(query).sort()).toEqual(['limit', 'provider', 'refreshCount', 'unique_id']);
});

test('a service that does not answer can be asked again', async ({ page, server, consoleErrors }) => {
  const failure = await server.override({ path: MOVIES, status: 500 });
  await openHome(page);
  await button(page, 'Lumora').first().click();
  await expect(text(page, 'Something went wrong')).toBeVisible();
  await failure.undo();
  await button(page, 'Try Again').click();
  await expect(cards(page).first()).toBeVisible();
  consoleErrors.length = 0;
});

/** "See All" beside the heading of a row. It comes with the titles of the row. */
const seeAll = (page: Page, row: string) =>
  text(page, row).locator(`xpath=ancestor::*[.="${row}See All"][1]`).getByRole('button', { name: 'See All' });

for (const [row, section, opened] of [
  ['Trending Today', 'Trending', (page: Page) => button(page, 'Dislike')],
  ['Free Movies', 'widget_free_movies', (page: Page) => page.getByRole('dialog')],
  ['Trailers', 'widget_trailers', (page: Page) => heading(page, 'Now Playing')],
  ['Live And Coming Up', 'widget-sports', (page: Page) => heading(page, / vs /)],
] as const)
  test(`all of "${row}"`, async ({ page, server, device }) => {
    await openHome(page);
    await scrollTo(page, seeAll(page, row));
    await seeAll(page, row).first().click();
    await expect(heading(page, row)).toBeVisible();
    await expect
      .poll(async () => (await queries(server, RANKING)).filter(({ limit }) => limit === '50'))
      .toContainEqual(expect.objectContaining({ section, module_name: 'Home' }));
    // Its cards do what they do in the row.
    await page.getByTestId('grid').getByRole('button').first().click();
    await expect(opened(page)).toBeVisible();
    await device((phone) => phone.backKey.press());
    await expect(opened(page)).toBeHidden();
    await device((phone) => phone.backKey.press());
    await expect(heading(page, row)).toBeHidden();

    // The name of the row leads there as well.
    await text(page, row).first().click();
    await expect(heading(page, row)).toBeVisible();
  });

test('a grid that cannot be loaded anew says so only to somebody who still sees it', async ({
  page,
  server,
  consoleErrors,
}) => {
  await openHome(page);
  await seeAll(page, 'Streaming Services').first().click();
  const grid = page.getByTestId('grid');
  await expect(grid.getByRole('button').first()).toBeVisible();
  await server.forgetRequests();
  const failing = await server.override({ path: SERVICES, status: 500, hold: true, times: 1 });
  const pull = async () => {
    await grid.getByRole('button').first().hover();
    await page.mouse.wheel(0, -120);
    await server.requestTo(SERVICES);
  };
  const complaint = page.getByText('The list could not be loaded');
  await pull();
  await button(page, 'Back').click();
  await answerLate(page, failing);
  await expect(complaint).toHaveCount(0);

  await seeAll(page, 'Streaming Services').first().click();
  await expect(grid.getByRole('button').first()).toBeVisible();
  const failure = await server.override({ path: SERVICES, status: 500 });
  await pull();
  await expect(complaint).toBeVisible();
  await button(page, 'Back').click();
  await seeAll(page, 'Streaming Services').first().click();
  await expect(text(page, 'Something went wrong')).toBeVisible();
  await failure.undo();
  await button(page, 'Try Again').click();
  await expect(grid.getByRole('button').first()).toBeVisible();
  consoleErrors.length = 0;
});

test('all services, and the films or series of one of them', async ({ page, device }) => {
  await openHome(page);
  await seeAll(page, 'Streaming Services').first().click();
  await expect(heading(page, 'All Streaming Services')).toBeVisible();
  await scrollTo(page, button(page, 'Arena Live'));
  for (const [kind, pill, other] of [
    ['MOVIES', 'Movies', 'show'],
    ['SHOWS', 'Shows', 'movie'],
  ]) {
    const number = button(page, 'Arena Live').locator('..').getByText(kind).locator('..');
    const [count] = (await number.innerText()).split('\n');
    await number.click();
    await expect(heading(page, `${count} titles`)).toBeVisible();
    await expect(button(page, pill)).toHaveAttribute('aria-selected', 'true');
    await expect(text(page, other)).toHaveCount(0);
    await device((phone) => phone.backKey.press());
  }
  await button(page, 'Arena Live').click();
  await expect(button(page, 'Movies')).toHaveAttribute('aria-selected', 'true');
});

test('a service that has series alone tells how many, and begins with them', async ({ page, server }) => {
  const { rank } = await (await fetch(`${server.url}/${SERVICES}?limit=50&module_name=Providers`)).json();
  const counts = {
    total_movies_published: 0,
    total_short_films_published: 0,
    total_documentaries_published: 0,
  };
  const provider = { ...rank[0].provider, ...counts, total_shows_published: 640, total_all_published: 640 };
  await server.override({ path: SERVICES, body: { rank: [{ provider }] } });
  await openHome(page);
  await scrollTo(page, text(page, '640'));
  await button(page, provider.name).click();
  await expect(heading(page, /^\d+ titles$/i)).toBeVisible();
  await expect(text(page, 'movie')).toHaveCount(0);
});

test('a link names the list that it opens', { tag: '@main' }, async ({ page, device }) => {
  const follow = (title: string, section: string) =>
    device(
      (phone, query) => phone.links.open(`https://www.strimzo.example/home-see-all?${query}`),
      `title=${title}&section=${section}`,
    );
  await openHome(page);
  await follow('Comedies', 'widget-comedy');
  await expect(heading(page, 'Comedies')).toBeVisible();
  await expect(saveButtons(page).first()).toBeVisible();

  // Back leads through both.
  await follow('Thrillers', 'widget-thriller');
  await expect(heading(page, 'Thrillers')).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(heading(page, 'Comedies')).toBeVisible();
});

test('titles like another one, and the way back to them', async ({ page, server, device }) => {
  await page.goto('/');
  await page.getByRole('tab', { name: 'For You' }).click();
  await cards(page).first().click();
  await text(page, 'Similar titles').click();
  await expect(heading(page, 'Similar Titles')).toBeVisible();
  const { strimzo_id } = titleWithKey('the-monsoon-ledger')!;
  const request = await server.requestTo(SIMILAR);
  expect(request.query).toEqual({ strimzo_id, type: 'show' });
  const { result } = await server.answerTo(request);
  await expectLines(page, result.map(({ name }: { name: string }) => name).slice(0, 6));
  await page.mouse.wheel(0, -5000);
  await saveButtons(page).first().click();
  await expect(button(page, 'Remove from watchlist')).toHaveCount(1);

  const grid = page.getByTestId('grid').filter({ visible: true });
  const title = grid.getByRole('button').first();
  const name = await nameOn(title);
  await title.click();
  await expect(heading(page, name)).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(heading(page, 'Similar Titles')).toBeVisible();
  await expect(button(page, 'Remove from watchlist')).toHaveCount(1);

  // The second title of the feed is a film.
  await device((phone) => phone.backKey.press());
  await cards(page).nth(1).click();
  await text(page, 'Similar titles').click();
  await expect(heading(page, 'Similar Titles')).toBeVisible();
  await expect
    .poll(async () => (await queries(server, SIMILAR)).at(-1))
    .toEqual({ strimzo_id: titleWithKey('nine-lanterns')!.strimzo_id, type: 'movie' });
});

test('all that a person has worked on, without what is disliked', async ({ page, device }) => {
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

  // The list knows what has happened on the page of a title.
  await card(page, 'Orbit for Two').click();
  await button(page, 'Watchlist').click();
  await expect(button(page, 'Watchlist, added')).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(button(page, 'Remove from watchlist')).toHaveCount(1);
  await expect(text(page, 'Saffron Heist')).toBeHidden();
  await expect(button(page, 'Unlike')).toHaveCount(1);
});

/** Some films, as the catalogue lists them. */
async function films(server: SampleServer, limit: number): Promise<{ name: string }[]> {
  const { movies } = await (await fetch(`${server.url}/${MOVIES}?limit=${limit}`)).json();
  return movies;
}

test('all that a person is known for, and the way back to it', async ({ page, server, device }) => {
  const path = 'content/v3.1/mobile/cast/seo/url/people';
  const { results } = await (await fetch(`${server.url}/${path}?seoUrl=harjot-lindqvist`)).json();
  const known = await films(server, 12);
  const popular_for = known.map((movie) => ({ movie }));
  await server.override({ path, body: { results: [{ ...results[0], popular_for }] } });

  await openHome(page);
  await expect(page.getByLabel('Strimzo home').filter({ visible: true })).toBeVisible();
  await device((phone) => phone.links.open('strimzo://people/harjot-lindqvist'));
  await seeAll(page, 'Popular For').click();
  await expect(heading(page, 'PopularFor')).toBeVisible();
  await scrollTo(page, card(page, known[11].name));
  await card(page, known[11].name).click();
  await expect(heading(page, known[11].name)).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(heading(page, 'PopularFor')).toBeVisible();
  await expect(card(page, known[11].name)).toBeInViewport();
});

test.describe('pages that no tap reaches', () => {
  test.use({ entry: 'e2e/pages/OnePage.tsx' });

  for (const [address, title, shown] of [
    ['AllContentInfo&typeofScreen=provider', 'All Streaming Services', 'ZEE5'],
    ['AllContentInfo&typeofScreen=genre', 'All Genre', 'Comedy'],
    ['AllContentInfo', 'All Languages', 'Marathi'],
  ])
    test(`${title}, by ${address}`, async ({ page }) => {
      await page.goto(`/?page=${address}`);
      await expect(heading(page, title)).toBeVisible();
      await expect(page.getByLabel(shown, { exact: true }).filter({ visible: true })).toBeVisible();
    });

  test('a grid ends with its last entry where the server sends few at once', async ({ page, server }) => {
    await server.control('PUT', 'largest-page/8');
    await page.goto('/?page=AllContentInfo&typeofScreen=genre');
    await scrollTo(page, page.getByTestId('grid').getByLabel(genres.at(-1)!.name, { exact: true }));
    await server.forgetRequests();
    await page.mouse.wheel(0, -600);
    await page.mouse.wheel(0, 3000);
    await page.waitForTimeout(1000);
    expect((await server.requests('content/v3/mobile/genre')).length).toBeLessThan(4);
  });

  test('the rest of a grid comes by itself once the server answers again', async ({
    page,
    server,
    consoleErrors,
  }) => {
    const path = 'content/v3/mobile/genre';
    await page.goto('/?page=AllContentInfo&typeofScreen=genre');
    const tiles = page.getByTestId('grid');
    await expect(tiles.getByLabel('Comedy', { exact: true })).toBeVisible();
    const failure = await server.override({ path, status: 503 });
    await tiles.hover();
    await page.mouse.wheel(0, 3000);
    await expect(page.getByText('The rest of the list could not be loaded yet.')).toBeVisible();
    await failure.undo();
    await expect(tiles.getByLabel('Thriller', { exact: true })).toBeAttached();
    consoleErrors.length = 0;
  });

  test('a row of Home, from where the device keeps it', async ({ page, server }) => {
    const row = await films(server, 3);
    // Home lies below the page, and would bring newer titles.
    await server.override({ path: 'content/*', query: { section: 'widget-7' }, hold: true });
    await page.addInitScript((titles) => {
      localStorage.setItem('HOME_WIDGETS', '[{"section":"widget-7","template_name":"poster"}]');
      localStorage.setItem('HOME_WIDGETS_widget7', titles);
    }, JSON.stringify(row));
    await page.goto('/?page=SimilarMovies&pageName=Home&section=widget7&pageTitle=For the weekend');
    await expect(heading(page, 'For the weekend')).toBeVisible();
    for (const { name } of row) await expect(card(page, name)).toBeVisible();
  });

  test('all episodes of a series, by season or by year, and from the last one on', async ({
    page,
    server,
  }) => {
    const seriesPage = { path: `${SHOWS}/seo/url`, query: { seoUrl: 'cloud-kitchen' } };
    const [{ episodes }] = (await server.answerTo(seriesPage)).shows;
    const tiles = page.getByRole('button', { name: /^S\d - E\d/ });
    type Episode = { season_number: number; episode_number: number; name: string; air_date: string };
    const of = (season: number) => episodes.filter((episode: Episode) => episode.season_number === season);
    const season = (wanted: number): RegExp[] =>
      of(wanted).map(({ episode_number, name }: Episode) =>
        RegExp(`^S${wanted} - E${episode_number} .*${name}`),
      );
    await page.goto('/?page=ShowDetail&contentType=show&seoKey=cloud-kitchen');
    await expect(text(page, 'Cast')).toBeAttached();
    await page.evaluate(() => window.openPage!('AllEpisodes'));
    await expect(text(page, /3 Seasons . 36 Episodes$/)).toBeVisible();
    await expect(tiles).toHaveText(season(1));
    await button(page, 'Sort').click();
    await expect(tiles).toHaveText(season(1).toReversed());

    await button(page, 'Season 1').click();
    await button(page, 'Season 3').click();
    await expect(tiles).toHaveText(season(3));
    await expect(button(page, 'Season 3')).toHaveCount(1);
    await button(page, 'Year').click();
    await button(page, of(1)[0].air_date.slice(0, 4)).click();
    await expect(button(page, 'Season')).toHaveCount(1);
    await expect(tiles.first()).toHaveText(season(1)[0]);
    await tiles.first().click();
    await expect(heading(page, 'Cloud Kitchen')).toBeVisible();
  });

  test('recommendations in the languages of somebody who has chosen some', async ({ page, server }) => {
    const path = 'content/v3/mobile/recommend/api/v3.1/mobile/re/v2.9/home/foryou';
    await page.addInitScript(() =>
      localStorage.setItem(
        'languages',
        '{"selectedLanguages":[{"language":"Tamil","strimzo_id":"ta"},{"language":"Hindi","strimzo_id":"hi"}]}',
      ),
    );
    await page.goto('/?page=PostOnboardForYouSeeAll&pageTitle=Made for you');
    await expect(heading(page, 'Made for you')).toBeVisible();
    await saveButtons(page).first().click();
    await expect(button(page, 'Remove from watchlist')).toHaveCount(1);
    const bodies = (await server.requests(path)).map(({ body }) => body as { limit: number });
    expect(bodies.filter(({ limit }) => limit === 50)).toEqual([{ limit: 50, lang: 'Tamil,Hindi' }]);
  });
});
