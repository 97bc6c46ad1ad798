import type { Page } from '@playwright/test';
import { findPlan } from '../sample-server/catalogue/plans.mjs';
import { toProviderRecord, findService } from '../sample-server/catalogue/services.mjs';
import { matches } from '../sample-server/catalogue/sports.mjs';
import { isReleased, toShortTitleRecord, titles } from '../sample-server/catalogue/titles.mjs';
import { createSubscription } from '../sample-server/content/plans.mjs';
import { expect, clearConsoleErrors, openHome, startWithLink, test } from './app';
import { USER_PLANS_PATH } from './plans';
import { button, heading, loadingIndicator, scrollTo, text } from './screen';
import { setUserPlan, signIn, USER_ID } from './signIn';

const findTitleByName = (titleName: string) => titles.find(({ name }) => name === titleName)!;
const film = findTitleByName('Jugni Express');
const filmWithoutPartnerId = findTitleByName('Chhat Pe Chaand');
const filmInCinemas = findTitleByName('Sarson De Phul');
const liveMatch = matches[2];

const openPage = async (page: Page, path: string, headingText: string, extraQuery?: string) => {
  await startWithLink(page, path, extraQuery);
  await expect(heading(page, headingText)).toBeVisible();
};
const openFilm = (page: Page, extraQuery?: string) =>
  openPage(page, `movie/${film.seo_url}`, film.name, extraQuery);
const openMatch = (page: Page, extraQuery?: string) =>
  openPage(page, `sports/cricket/match/${liveMatch.strimzo_id}`, liveMatch.name, extraQuery);

/** Titles that no plan lets users watch, and what their pages show instead of a play or subscribe button. */
const UNPLAYABLE_TITLES = [
  [filmWithoutPartnerId, 'Where to Watch'],
  [filmInCinemas, / to go$/],
  [
    titles.find((title) => !isReleased(title) && title.where_to_watch[0]?.provider.name === 'SonyLIV')!,
    /^Releasing on /,
  ],
  [findTitleByName('Half a Century'), /^This title is currently unavailable/],
] as const;

for (const [users, plan] of [
  ['guests', undefined],
  ['Mini Pack subscribers', 'strimzo_mini'],
  ['Max Pack subscribers', 'strimzo_max'],
] as const)
  test(`doesn't offer ${users} a plan for titles that the app can't play`, async ({ page, server }) => {
    if (plan) await signIn(page, server, { plan });
    for (const [title, message] of UNPLAYABLE_TITLES) {
      await openPage(page, `movie/${title.seo_url}`, title.name);
      await expect(text(page, message)).toBeVisible();
      await expect(button(page, /^(Subscribe|Upgrade|Play(?! video)|Resume)/)).toHaveCount(0);
    }
    await expect(text(page, 'Coming Soon')).toHaveCount(0);
  });

test("treats a series as released even if its next season isn't out yet", async ({ page, server }) => {
  const series = findTitleByName('Gauri Maduve');
  const card = toShortTitleRecord(series);
  const showInCarousel = (seriesCard: object) =>
    server.override({
      path: 'content/v2.1/mobile/ranking',
      body: { rank: [{ content_type: 'show', show: seriesCard }] },
    });
  const slideButton = (name: RegExp) =>
    page.getByTestId('featured-carousel').getByRole('button', { name }).first();
  const openSeries = () => openPage(page, `show/${series.seo_url}`, series.name);

  await showInCarousel(card);
  await openHome(page);
  await slideButton(/^Subscribe$/i).click();
  await expect(text(page, /^Stadium Pack includes Gauri Maduve/)).toBeVisible();
  await openSeries();
  await expect(text(page, /^Releasing on /)).toBeVisible();
  await expect(button(page, /^Subscribe to Watch.*2 packs/)).toBeVisible();

  // In lists, some servers omit the episodes and `available_from`.
  const where_to_watch = series.where_to_watch.map((watchOption: object) => ({
    ...watchOption,
    available_from: undefined,
  }));
  await showInCarousel({ ...card, episodes: [], where_to_watch });
  await signIn(page, server, { plan: 'strimzo_sports' });
  await page.evaluate(() => localStorage.clear());
  await openHome(page);
  await slideButton(/^Play$/i).click();
  await expect(button(page, /^Play.*Season 1 : Episode 1/)).toBeVisible();
  const episode = page.getByText('E2. ').first();
  await scrollTo(page, episode);
  await episode.click();
  await expect(page.getByText(/Gauri Maduve • S1 : E2 - /)).toBeVisible();
});

test('plays titles of a discontinued service only for users whose plan still includes it', async ({
  page,
  server,
}) => {
  const { name, seo_url } = findTitleByName('Nights in Mahe');
  const path = `movie/${seo_url}`;
  await openPage(page, path, name);
  await expect(text(page, 'Where to Watch')).toBeVisible();
  await expect(button(page, /^(Subscribe|Play(?! video))/)).toHaveCount(0);

  await signIn(page, server, { plan: 'strimzo_mini' });
  const providers = ['ZEE5', 'Jharokha'].map((service) => toProviderRecord(findService(service)));
  const plans = [{ ...createSubscription(findPlan('strimzo_mini')), providers }];
  await server.control('PUT', `people/${USER_ID}`, { plans });
  await page.evaluate(() => localStorage.clear());
  await openPage(page, path, name);
  await button(page, /^Play(?! video)/).click();
  await expect(page.locator('video')).toBeVisible();
});

test('"Subscribe" on a card opens the title if it may not be in any plan', async ({ page, server }) => {
  const result = [filmWithoutPartnerId, filmInCinemas].map(toShortTitleRecord);
  await server.override({ path: 'content/v2.1/mobile/re/filter/foryou', body: { result } });
  const rank = result.map((movie) => ({ content_type: 'movie', movie }));
  await server.override({ path: 'content/v2.1/mobile/ranking', body: { rank } });
  await openHome(page);
  await page
    .getByTestId('featured-carousel')
    .getByRole('button', { name: /^Subscribe/i })
    .first()
    .click();
  await expect(heading(page, filmWithoutPartnerId.name)).toBeVisible();

  for (const [index, { name }] of result.entries()) {
    await page.goto('/');
    await page.getByRole('tab', { name: 'For You' }).click();
    await page.getByTestId('feed').getByRole('button', { name: 'Subscribe to watch' }).nth(index).click();
    await expect(heading(page, name)).toBeVisible();
  }
});

test('plays an episode that the user taps before their plans have loaded', async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  const heldResponse = await server.override({ path: USER_PLANS_PATH, hold: true });
  await openPage(page, 'show/series/jai-puri', 'Jai Puri');
  const episode = page.getByText('E2. ').first();
  await scrollTo(page, episode);
  await episode.click();
  await expect(loadingIndicator(page)).toBeVisible();
  await heldResponse.release();
  await expect(page.getByText(/Jai Puri • S1 : E2 - /)).toBeVisible();
});

test('asks subscribers to try again, not to subscribe, if their plans fail to load', async ({
  page,
  server,
  consoleErrors,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  const plansOutage = await server.override({ path: USER_PLANS_PATH, status: 503 });
  await openMatch(page);
  await expect(button(page, /subscribe/i)).toHaveCount(0);
  await openFilm(page);
  await button(page, /^Play/).click();
  await expect(text(page, 'Something went wrong, please try again.')).toBeVisible();
  await expect(button(page, /subscribe/i)).toHaveCount(0);

  await openPage(page, 'show/series/jai-puri', 'Jai Puri');
  const episode = page.getByText('E2. ').first();
  await scrollTo(page, episode);
  await episode.click();
  await expect(text(page, 'Something went wrong, please try again.')).toBeVisible();
  await plansOutage.undo();
  const player = page.getByText(/Jai Puri • S1 : E2 - /);
  await expect(async () => {
    // Once the player is open, it covers the episode, so don't tap again.
    if (!(await player.isVisible())) await episode.click({ timeout: 1000 });
    await expect(player).toBeVisible({ timeout: 3000 });
  }).toPass();
  clearConsoleErrors(consoleErrors);
});

test('keeps the Play button if the plans fail to load after a tap on an episode', async ({
  page,
  server,
  consoleErrors,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  const heldResponse = await server.override({ path: USER_PLANS_PATH, hold: true, status: 503 });
  await openPage(page, 'show/series/jai-puri', 'Jai Puri');
  const episode = page.getByText('E2. ').first();
  await scrollTo(page, episode);
  await episode.click();
  await expect(loadingIndicator(page)).toBeVisible();
  await heldResponse.release();
  await expect(text(page, 'Something went wrong, please try again.')).toBeVisible();
  await expect(button(page, /^Play(?! video)/)).toBeAttached();
  clearConsoleErrors(consoleErrors);
});

test("plays a live match even if the phone's clock is wrong", async ({ page, server }) => {
  await page.clock.setSystemTime(Date.now() - 6 * 3_600_000);
  await signIn(page, server, { plan: 'strimzo_sports' });
  await openMatch(page);
  await expect(button(page, /^Play/)).toBeVisible();
  await expect(text(page, /^Starts /)).toHaveCount(0);
});

test('plays a match with an invalid start date', async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_sports' });
  const body = { ...liveMatch, is_live_match: false, event_schedule_start_date: '0000-00-00' };
  await server.override({ path: 'content/v3.1/web/tournaments/*', body });
  await openMatch(page);
  await expect(button(page, /^Play/)).toBeVisible();
});

test("plays titles while a plan's renewal is delayed, but not after a cancelled plan ends", async ({
  page,
  server,
}) => {
  await signIn(page, server, { plan: 'strimzo_sports', daysLeft: -1 });
  await openFilm(page);
  await expect(button(page, /^Play/)).toBeVisible();
  await openMatch(page);
  await expect(button(page, /^Play/)).toBeVisible();

  await setUserPlan(server, { plan: 'strimzo_sports', daysLeft: -1, status: 'non_renewing' });
  await openFilm(page);
  await expect(button(page, /^Subscribe to Watch/)).toBeVisible();
  await openMatch(page);
  await expect(button(page, /^Subscribe to Watch/)).toBeVisible();
});

test('plays titles of a new service after the user buys a plan that includes it', async ({
  page,
  server,
}) => {
  const newService = { _id: 'novel', name: 'Novel TV', status: true };
  await page.route(/\/(getplans|getusersubscription)\b/, async (route) => {
    const response = await route.fetch();
    const json = JSON.parse(await response.text(), (_key, value) =>
      value?.plan_code === 'strimzo_max' ? { ...value, providers: [...value.providers, newService] } : value,
    );
    await route.fulfill({ response, json });
  });
  const where_to_watch = [
    { provider: newService, partner_title_id: 'n1', subscription_type: 'subscription' },
  ];
  const movies = [{ ...film, where_to_watch }];
  await server.override({ path: 'content/v3.1/mobile/movie/seo/url', body: { movies } });
  await server.override({ path: 'content/v3.1/web/tournaments/*', body: { ...liveMatch, where_to_watch } });
  await signIn(page, server);
  await openMatch(page);
  await expect(button(page, /^Subscribe to Watch.*₹1799/)).toBeVisible();
  await openFilm(page);
  await button(page, /^Subscribe to Watch.*₹1799/).click();
  await expect(text(page, `Max Pack includes ${film.name}.`)).toBeVisible();
  await button(page, /^Subscribe.*1799/).click();
  await button(page, /Pay with UPI/).click();
  await expect(heading(page, film.name)).toBeVisible();
  await expect(button(page, /^Play(?! video)/)).toBeVisible();
  await openMatch(page);
  await expect(button(page, /^Play/)).toBeVisible();
});

for (const platform of ['android', 'ios'])
  test(`plays a match after an upgrade (${platform})`, async ({ page, server, device }) => {
    await signIn(page, server, { plan: 'strimzo_mini' });
    await openMatch(page, `&platform=${platform}`);
    await button(page, /^Upgrade the Plan to Watch.*2 packs starting at ₹999/).click();
    // The page shows the price, and only plans that include the match.
    await expect(text(page, /^₹999/)).toBeVisible();
    await expect(text(page, 'Plus Pack')).toHaveCount(0);
    await button(page, 'Upgrade Now').first().click();
    if (platform === 'ios') {
      await button(page, 'Continue').click();
      await page
        .getByRole('dialog', { name: 'App Store' })
        .getByRole('button', { name: 'Subscribe' })
        .click();
    } else {
      await button(page, /^Subscribe.*1799/).click();
      await button(page, /Pay ₹1799/).click();
      await button(page, /Pay with UPI/).click();
    }
    await expect(heading(page, liveMatch.name)).toBeVisible();
    await button(page, /^Play/).click();
    await expect.poll(() => device((phone) => phone.links.opened.at(-1))).toContain('sonyliv');
  });
