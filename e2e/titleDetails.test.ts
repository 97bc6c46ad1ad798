import type { Page } from '@playwright/test';
import { matches } from '../sample-server/catalogue/sports.mjs';
import { expect, clearConsoleErrors, pressBackKey, startWithLink, test } from './app';
import { button, expectLines, getCardName, heading, scrollTo, text } from './screen';
import { signIn, USER_ID } from './signIn';

// The details and likes on a title's page. `titlePage.test.ts` covers loading and playing.

const TITLE_DETAILS_PATH = 'content/v3.1/mobile/movie/seo/url';
const LIKE_PATH = 'content/v3/mobile/like/add-like';
const SIMILAR_PATH = 'content/v2.1/mobile/mediaprogress/similar';
const match = matches[2];

type Credit = Record<'cast' | 'crew', { name: string }> & Record<'character_name' | 'role_name', string>;

type Review = { rating: number | string; headline: string; source: { name: string } };
const getReviewLines = ({ rating, headline, source }: Review) => [
  Number(rating).toFixed(1),
  headline,
  source.name,
];

async function startAndOpenTitleFromFeed(page: Page, name: string) {
  await page.goto('/');
  await page.getByRole('tab', { name: 'For You' }).click();
  await openTitleFromFeed(page, name);
}
async function openTitleFromFeed(page: Page, name: string) {
  await page.getByTestId('feed').getByText(name, { exact: true }).click();
  await expect(page.getByRole('heading', { name })).toBeVisible();
}

for (const [description, kind, slug, detailsBeforeYear, detailsAfterYear] of [
  ['film', 'movie', 'nine-lanterns', ['Mystery', 'Thriller', '6.6', 'English'], ['1 Hr 50 Min', 'U/A 16+']],
  ['documentary', 'movie', 'kingdom-of-reeds', ['7.2', 'English'], ['1 Hr 2 Min', 'U']],
  [
    'series',
    'show',
    'the-monsoon-ledger',
    ['Crime', 'Drama', '8.9', 'English'],
    ['3 Seasons', '24 Episode', 'A'],
  ],
] as const)
  test(`shows all details of a ${description}`, async ({ page, server }) => {
    const { movies, shows } = await server.fetchResponseTo({
      path: TITLE_DETAILS_PATH,
      query: { seoUrl: slug },
    });
    const { name, release_year, reviews, news, casts, crews, episodes = [] } = (movies ?? shows)[0];
    await startWithLink(page, `${kind}/${slug}`);
    await expect(heading(page, name)).toBeVisible();
    const { result } = await server.fetchResponseTo(await server.waitForRequestTo(SIMILAR_PATH));
    await expectLines(page, [
      ...[name, ...detailsBeforeYear, `${release_year}`, ...detailsAfterYear],
      ...episodes.slice(0, 5).flatMap((episode: Record<string, string>) => [episode.name, episode.runTime]),
      ...['Critics reviews', ...reviews.flatMap(getReviewLines)],
      ...['News', ...news.map(({ title }: { title: string }) => title)],
      ...['Cast', ...casts.flatMap(({ cast, character_name }: Credit) => [cast.name, character_name])],
      ...['Crew', ...crews.flatMap(({ crew, role_name }: Credit) => [crew.name, role_name])],
      ...['Photos and Stills', kind === 'movie' ? 'Similar Movies' : 'Similar Shows'],
      ...result.map(({ name: similarName }: { name: string }) => similarName),
    ]);
  });

test('updates the page and the feed when a guest likes, dislikes or saves a title', async ({
  page,
  server,
}) => {
  await startAndOpenTitleFromFeed(page, 'Nine Lanterns');
  await button(page, 'Like').last().click();
  await expect(button(page, 'Liked')).toBeVisible();
  await button(page, 'Watchlist').click();
  await button(page, 'Back').click();
  await expect(button(page, 'Unlike')).toHaveCount(1);
  await expect(button(page, 'Remove from watchlist')).toHaveCount(1);

  await openTitleFromFeed(page, 'Nine Lanterns');
  await button(page, 'Watchlist, added').click();
  await expect(button(page, 'Watchlist')).toBeVisible();
  await button(page, 'Dislike').last().click();
  await expect(button(page, 'Liked')).toBeHidden();
  await button(page, 'Disliked').click();
  await expect(button(page, 'Disliked')).toHaveCount(0);
  await button(page, 'Like').last().click();
  await button(page, 'Liked').click();
  await expect(button(page, 'Like').last()).toBeVisible();
  await button(page, 'Dislike').last().click();
  await expect(button(page, 'Disliked')).toBeVisible();
  await button(page, 'Back').click();
  await expect(page.getByTestId('feed').getByText('Nine Lanterns')).toBeHidden();
  expect(await server.getRequests('content/v3/mobile/like/*')).toEqual([]);
});

test("shows a signed-in user's likes and dislikes only after the server saves them", async ({
  page,
  server,
  consoleErrors,
}) => {
  await signIn(page, server);
  await startAndOpenTitleFromFeed(page, 'Nine Lanterns');
  const refusal = await server.override({ path: LIKE_PATH, status: 200, body: { success: false } });
  await button(page, 'Like').last().click();
  await expect(page.getByText('Oops! Something went wrong.')).toBeVisible();
  await refusal.undo();

  const outage = await server.override({ path: LIKE_PATH, status: 500 });
  await button(page, 'Like').last().click();
  await expect.poll(() => consoleErrors.splice(0)).toEqual([expect.stringContaining('500')]);
  await expect(page.getByText('Oops! Something went wrong.')).toBeVisible();
  await outage.undo();

  const heldLikeResponse = await server.override({ path: LIKE_PATH, hold: true });
  await server.clearRequests();
  await expect(async () => {
    await button(page, 'Like').last().dblclick();
    expect(await server.getRequests(LIKE_PATH)).toHaveLength(1);
  }).toPass();
  await expect(button(page, 'Liked')).toBeHidden();
  await heldLikeResponse.release();
  await expect(button(page, 'Liked')).toBeVisible();
  expect(await server.getRequests(LIKE_PATH)).toHaveLength(1);
  await button(page, 'Back').click();
  await expect(button(page, 'Unlike')).toHaveCount(1);

  await openTitleFromFeed(page, 'Nine Lanterns');
  const heldRemovalResponses = await server.override({
    path: 'content/v3/mobile/*',
    method: 'DELETE',
    hold: true,
  });
  await button(page, 'Dislike').last().click();
  await server.waitForRequestTo('content/v3/mobile/like/*', 'DELETE');
  await server.waitForRequestTo('content/v3/mobile/watchlist/*', 'DELETE');
  await expect(button(page, 'Disliked')).toBeHidden();
  await heldRemovalResponses.release();
  await expect(button(page, 'Disliked')).toBeVisible();
  await expect(button(page, 'Liked')).toBeHidden();
  // The title was not on the watchlist, so the server returned 404 for its removal.
  expect(consoleErrors.splice(0)).toEqual([expect.stringContaining('404')]);
});

for (const [kind, path, name] of [
  ['film', 'movie/film/nine-lanterns', 'Nine Lanterns'],
  ['match', `sports/cricket/match/${match.strimzo_id}`, match.name],
])
  test(`keeps the like and the watchlist entry of a ${kind} until the server deletes them`, async ({
    page,
    server,
    consoleErrors,
  }) => {
    await signIn(page, server);
    await startWithLink(page, path);
    const failingRemoval = { path: 'content/v3/mobile/*', method: 'DELETE', status: 503 };
    // The title is neither liked nor saved, so the server has nothing to delete and its failure doesn't matter.
    const earlyOutage = await server.override(failingRemoval);
    await button(page, 'Dislike').click();
    await expect(button(page, 'Disliked')).toBeVisible();
    await earlyOutage.undo();

    await button(page, 'Watchlist').click();
    await expect(button(page, 'Watchlist, added')).toBeVisible();
    await button(page, 'Like').click();
    await expect(button(page, 'Liked')).toBeVisible();
    const outage = await server.override(failingRemoval);
    for (const buttonName of ['Dislike', 'Liked']) {
      await button(page, buttonName).click();
      const errorMessage = page.getByText('Oops! Something went wrong.');
      await expect(errorMessage).toBeVisible();
      await expect(errorMessage).toBeHidden();
      await expect(button(page, 'Liked')).toBeVisible();
      await expect(button(page, 'Dislike')).toBeVisible();
    }
    await outage.undo();
    await page.reload();
    await expect(heading(page, name)).toBeVisible();
    await expect(button(page, 'Liked')).toBeVisible();

    // The like can be deleted, but not the watchlist entry.
    const watchlistOutage = await server.override({
      ...failingRemoval,
      path: 'content/v3/mobile/watchlist/*',
    });
    await button(page, 'Dislike').click();
    await expect(button(page, 'Like')).toBeVisible();
    await expect(button(page, 'Dislike')).toBeVisible();
    await expect(button(page, 'Watchlist, added')).toBeVisible();
    await watchlistOutage.undo();
    await button(page, 'Dislike').click();
    await expect(button(page, 'Disliked')).toBeVisible();
    expect(await server.control('GET', `people/${USER_ID}`)).toMatchObject({ likes: [], watchlist: [] });
    clearConsoleErrors(consoleErrors);
  });

test('shows a like on every open page of the same title', async ({ page, server, device }) => {
  const openSimilarTitle = async (name: string) => {
    const card = text(page, name);
    await scrollTo(page, card);
    await card.last().click();
    await expect(heading(page, name)).toBeVisible();
  };
  await signIn(page, server);
  await startAndOpenTitleFromFeed(page, 'Nine Lanterns');
  await openSimilarTitle('Teesri Ghanti');
  await text(page, 'Similar Movies').waitFor();

  const heldDetailsResponse = await server.override({ path: TITLE_DETAILS_PATH, hold: true });
  const heldLikeResponse = await server.override({ path: LIKE_PATH, hold: true });
  await openSimilarTitle('Nine Lanterns');
  await button(page, 'Like').last().click();
  await server.waitForRequestTo(LIKE_PATH);
  await heldDetailsResponse.release();
  await expect(text(page, 'Cast')).toBeAttached();
  await heldLikeResponse.release();
  await expect(button(page, 'Liked')).toBeVisible();

  for (const name of ['Teesri Ghanti', 'Nine Lanterns']) {
    await pressBackKey(device);
    await expect(heading(page, name)).toBeAttached();
  }
  await expect(button(page, 'Liked')).toBeAttached();
});

test("doesn't list hidden titles among the similar ones", async ({ page, server }) => {
  await page.goto('/');
  await page.getByRole('tab', { name: 'For You' }).click();
  await button(page, 'More options').nth(1).click();
  await text(page, 'Hide').click();
  await expect(page.getByTestId('feed').getByText('Nine Lanterns')).toBeHidden();
  await startWithLink(page, 'movie/film/teesri-ghanti');
  const { result } = await server.fetchResponseTo(await server.waitForRequestTo(SIMILAR_PATH));
  const names: string[] = result.map(({ name }: { name: string }) => name);
  expect(names).toContain('Nine Lanterns');
  await expectLines(page, ['Similar Movies', ...names.filter((name) => name !== 'Nine Lanterns')]);
  await expect(text(page, 'Nine Lanterns')).toHaveCount(0);
});

test('shows the right photos after the user has opened another title', async ({ page, device }) => {
  await startWithLink(page, 'movie/saffron-heist');
  await text(page, 'Similar Movies').scrollIntoViewIfNeeded();
  const similarCard = text(page, 'Similar Movies')
    .locator('xpath=following::*[@role="button"][.//img]')
    .first();
  const name = await getCardName(similarCard);
  await similarCard.click();
  await expect(heading(page, name)).toBeVisible();
  await expect(text(page, 'Critics reviews')).toBeVisible();
  await pressBackKey(device);

  await expect(heading(page, 'Saffron Heist')).toBeVisible();
  await text(page, 'Photos and Stills').scrollIntoViewIfNeeded();
  await button(page, 'See All Photos and Stills').first().click();
  await expect(heading(page, 'Photos and Stills')).toBeVisible();
  await expect(text(page, 'Saffron Heist')).toBeVisible();
  await button(page, 'Photo 7').first().click();
  await expect(page.getByText('Saffron Heist, scene 7')).toBeVisible();
  await button(page, 'Close').first().click();

  // A link opens a series on top of this film's photos.
  await device((phone) => phone.links.open('strimzo://movie/the-monsoon-ledger'));
  await expect(heading(page, 'The Monsoon Ledger')).toBeVisible();
  await text(page, 'Photos and Stills').scrollIntoViewIfNeeded();
  await button(page, 'See All Photos and Stills').first().click();
  await expect(text(page, 'The Monsoon Ledger')).toBeVisible();
  await pressBackKey(device);
  await expect(heading(page, 'The Monsoon Ledger')).toBeVisible();
  await pressBackKey(device);
  await expect(heading(page, 'Photos and Stills')).toBeVisible();
  await expect(text(page, 'Saffron Heist')).toBeVisible();
});

test('opens the full plot in a sheet', async ({ page, device }) => {
  await startAndOpenTitleFromFeed(page, 'Nine Lanterns');
  const sheet = page.getByRole('dialog');
  await page.getByText('Read more').click();
  await expect(sheet.getByText('Nine Lanterns', { exact: true })).toBeVisible();
  await expect(sheet.getByText(/with an ensemble that never wastes a glance/)).toBeVisible();
  await pressBackKey(device);
  await expect(sheet).toBeHidden();
});

test("opens a service's website", async ({ page, device }) => {
  await startAndOpenTitleFromFeed(page, 'Nine Lanterns');
  await page.getByRole('button', { name: /Northlight/ }).click();
  await expect
    .poll(() => device((phone) => phone.inAppBrowser.opened))
    .toEqual([expect.stringContaining('northlight')]);
});

test('never shows "undefined", "null" or "NaN" for a title with little data', async ({ page, server }) => {
  const title = { _id: 'e1', strimzo_id: 'e1', name: 'Ekla', content_type: 'movie' };
  await server.override({ path: TITLE_DETAILS_PATH, body: { movies: [title] } });
  await startWithLink(page, 'movie/film/e1');
  await expect(page.getByRole('heading', { name: 'Ekla' })).toBeVisible();
  await expect(page.getByText('currently unavailable to be streamed')).toBeVisible();
  await expect(page.getByText(/undefined|null|NaN/)).toHaveCount(0);
});
