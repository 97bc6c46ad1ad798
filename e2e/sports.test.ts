import type { Page } from '@playwright/test';
import { isOver, matches, sportsRecords, tournaments } from '../sample-server/catalogue/sports.mjs';
import {
  returnHoursLater,
  expect,
  clearConsoleErrors,
  openHome,
  pressBackKey,
  removeErrorsWithCode,
  startWithLink,
  test,
  type SampleServer,
} from './app';
import { PLANS_ON_SALE_PATH, USER_PLANS_PATH } from './plans';
import { expectLines, heading, scrollTo, text } from './screen';
import { GUEST_ID, seedGuestWithPlan, setUserPlan, signIn, USER_ID } from './signIn';

const SPORTS_PATH = 'content/v3.1/web/tournaments';
const PLAYBACK_PATH = 'content/v4.1/mobile/videoplayer/videoplayer';
const PROGRESS_PATH = 'content/v3.1/mobile/mediaprogress/progress';

const [finishedMatch, , liveMatch, upcomingMatch] = matches;
const [league] = tournaments;
const charityMatch = matches.find(({ name }) => name === 'Charity Match')!;
const matchWithoutPartner = matches.find(({ name }) => name.startsWith('Rohtak'))!;

/** Unlike `button` in `screen.ts`, also matches part of the name. */
const buttonContaining = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name }).filter({ visible: true });

type SportsRecord = (typeof matches)[number] | (typeof tournaments)[number];

const getMatchPath = ({ strimzo_id }: SportsRecord) => `sports/cricket/match/${strimzo_id}`;

async function openMatch(page: Page, match: SportsRecord) {
  await startWithLink(page, getMatchPath(match));
  await expect(heading(page, match.name)).toBeVisible();
}

async function openTournament(page: Page, { name, strimzo_id }: SportsRecord) {
  await startWithLink(page, `tournament/cup/${strimzo_id}`);
  await expect(heading(page, name)).toBeVisible();
}

const getLastProgress = async (server: SampleServer) =>
  (await server.getRequests(PROGRESS_PATH, 'PUT')).at(-1)?.body;

test('shows the data from the card while a match loads', async ({ page, server, device }) => {
  const heldDetailsResponse = await server.override({ path: `${SPORTS_PATH}/*`, hold: true });
  await openHome(page);
  const card = text(page, liveMatch.name).first();
  await scrollTo(page, card);
  await card.click();
  await expect(heading(page, liveMatch.name)).toBeVisible();
  await expect(text(page, 'LIVE NOW')).toBeVisible();
  await expect(text(page, 'Highlights')).toBeHidden();
  expect(
    await server.getRequests(`${SPORTS_PATH}/other`),
    'requests for rows before the sport is known',
  ).toEqual([]);
  await heldDetailsResponse.release();
  await expect(text(page, 'Highlights')).toBeVisible();
  await pressBackKey(device);
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
});

test('opens another match scrolled to the top', async ({ page, device }) => {
  await openMatch(page, liveMatch);
  await expect(text(page, 'Highlights')).toBeVisible();
  await text(page, 'Other Sports Tournaments').scrollIntoViewIfNeeded();
  await expect(text(page, 'Sport')).not.toBeInViewport();
  await buttonContaining(page, finishedMatch.name).click();
  await expect(heading(page, finishedMatch.name)).toBeVisible();
  await expect(text(page, 'Sport')).toBeInViewport();
  await expect(text(page, 'LIVE NOW')).toBeHidden();
  await pressBackKey(device);
  await expect(heading(page, liveMatch.name)).toBeVisible();
});

test.describe('a user with a sports plan', () => {
  test.beforeEach(({ page, server }) => signIn(page, server, { plan: 'strimzo_sports' }));

  test('sees the match page change when the match starts, goes live and ends', async ({ page, server }) => {
    // The countdown counts calendar days, so start far from midnight: at noon in India, three days before the match.
    const start = Date.parse(upcomingMatch.event_schedule_start_date);
    const day = new Date(start).toLocaleDateString('en-CA', { timeZone: 'Asia/Kolkata' });
    await page.clock.install({ time: Date.parse(`${day}T12:00+05:30`) - 3 * 24 * 3600 * 1000 });
    await openMatch(page, upcomingMatch);
    await expect(text(page, /^Starts on \d+\w\w \w{3} \d{4}$/)).toBeVisible();
    await expect(text(page, '3 Days to go')).toBeVisible();
    await expect(text(page, 'Highlights')).toBeVisible();
    await expect(buttonContaining(page, /^(Play|Subscribe|Upgrade)/)).toHaveCount(0);

    await page.clock.pauseAt(start - 150_000);
    await expect(text(page, '2 Mins')).toBeVisible();
    await page.clock.runFor(60_000);
    await expect(text(page, '1 Min')).toBeVisible();
    await page.clock.runFor(91_000);
    // A response may arrive while the clock is stopped. The app then waits for a timer before it shows the change.
    await expect(async () => {
      await page.clock.runFor(100);
      await expect(buttonContaining(page, /^Play/)).toBeVisible({ timeout: 1000 });
    }).toPass();
    await expect(text(page, /^Starts /)).toHaveCount(0);

    // The app reloads the match after a random delay, and the server may set the live flag a little late.
    const path = `${SPORTS_PATH}/sports-details`;
    const countRequests = async () => (await server.getRequests(path)).length;
    expect(await countRequests()).toBe(1);
    await page.clock.runFor(60_000);
    await expect.poll(countRequests).toBeGreaterThan(1);
    const liveMatchOverride = await server.override({
      path,
      body: { ...upcomingMatch, is_live_match: true },
    });
    await page.clock.resume();
    await expect(text(page, 'LIVE NOW')).toBeVisible();
    await liveMatchOverride.undo();
    await page.clock.fastForward('03:30:00');
    await expect(async () => {
      await page.clock.fastForward('01:00');
      await expect(text(page, 'LIVE NOW')).toHaveCount(0, { timeout: 1000 });
    }).toPass();
  });

  for (const [kind, match] of [
    ['live', liveMatch],
    ['finished', finishedMatch],
  ] as const)
    test(`resumes a ${kind} match in the partner's app after playing it on the partner's website`, async ({
      page,
      server,
      device,
    }) => {
      const getOpenedLink = () => device((phone) => phone.links.opened.at(-1));
      await openMatch(page, match);
      await expect(text(page, /^Starts /)).toHaveCount(0);
      await buttonContaining(page, /^Play/).click();
      await expect.poll(getOpenedLink).toContain('/site/partner/sonyliv/');
      const provider = expect.any(String);
      await expect
        .poll(() => getLastProgress(server))
        .toMatchObject({ progress: 7, duration: 20, continue_watching: true, provider });
      const params = expect.objectContaining({ strimzo_id: match.strimzo_id });
      const playEvent = expect.objectContaining({ name: 'title_play', params });
      expect(await device((phone) => phone.analytics.firebase)).toContainEqual(playEvent);

      await openMatch(page, match);
      await device((phone) => phone.links.setCanOpen('sonyliv', true));
      await buttonContaining(page, /^Resume/).click();
      await expect.poll(getOpenedLink).toMatch(/^sonyliv:/);
    });

  test('plays a match on the service in their plan, even if another one is listed first', async ({
    page,
    server,
  }) => {
    const [planWatchOption] = liveMatch.where_to_watch;
    const firstWatchOption = {
      provider: { _id: 'zee', name: 'ZEE5', logo_url: '/first-service.png', status: true },
    };
    await server.override({
      path: `${SPORTS_PATH}/sports-details/`,
      body: { ...liveMatch, where_to_watch: [firstWatchOption, planWatchOption] },
    });
    await openMatch(page, liveMatch);
    await expect(buttonContaining(page, /^Play/)).toBeVisible();
    expect((await server.waitForRequestTo(PLAYBACK_PATH)).headers.provider).toBe(
      planWatchOption.provider._id,
    );
    await expect(page.locator('img[src$="/first-service.png"]')).toHaveCount(0);
  });

  test('plays the match they have just opened, not the previous one', async ({ page, server, device }) => {
    await openMatch(page, liveMatch);
    await expect(buttonContaining(page, /^Play/)).toBeVisible();
    const heldPlaybackResponse = await server.override({ path: PLAYBACK_PATH, hold: true });
    await expect(buttonContaining(page, finishedMatch.name)).toHaveAccessibleName(/, in your plan$/);
    await buttonContaining(page, finishedMatch.name).click();
    await expect(heading(page, finishedMatch.name)).toBeVisible();
    await expect(text(page, 'Highlights')).toBeVisible();
    await expect(buttonContaining(page, /^Play/)).toHaveCount(0);
    await heldPlaybackResponse.release();
    await buttonContaining(page, /^Play/).click();
    await expect.poll(() => device((phone) => phone.links.opened.at(-1))).toContain(finishedMatch.strimzo_id);
  });

  test('can open a match offline, and play it when the connection returns', async ({ page, device }) => {
    await openMatch(page, liveMatch);
    await expect(buttonContaining(page, /^Play/)).toBeVisible();
    await expect(text(page, 'SonyLIV app')).toBeVisible();
    await device((phone) => phone.network.set('none'));
    // The offline banner replaces the one for the partner's app.
    await expect(text(page, 'SonyLIV app')).toHaveCount(0);
    await buttonContaining(page, finishedMatch.name).click();
    await expect(heading(page, finishedMatch.name)).toBeVisible();
    await expect(buttonContaining(page, /^Play/)).toHaveCount(0);
    await device((phone) => phone.network.set('wifi'));
    await expect(buttonContaining(page, /^Play/)).toBeVisible();
  });

  test('can play a match even if their plan failed to load at startup', async ({
    page,
    server,
    consoleErrors,
  }) => {
    await server.override({ path: USER_PLANS_PATH, status: 502, times: 1 });
    await openMatch(page, liveMatch);
    await expect(buttonContaining(page, /^Play/)).toBeVisible();
    expect(consoleErrors.splice(0)).toEqual([expect.stringContaining('502')]);
  });

  test('sees the current reason each time a match fails to play', async ({ page, server, device }) => {
    const message = 'Only five devices are allowed to watch movie at a time';
    const refusal = await server.override({ path: PLAYBACK_PATH, body: { success: false, message } });
    await openMatch(page, liveMatch);
    await buttonContaining(page, /^Play/).click();
    await expect(page.getByText(message)).toBeVisible();
    expect(await device((phone) => phone.links.opened)).toEqual([]);

    // The refusal may be outdated, so the next tap must ask the server again before it tries to open the partner's app.
    await refusal.undo();
    await device((phone) => phone.links.setCanOpen('sonyliv', 'fails'));
    await buttonContaining(page, /^Play/).click();
    await expect(page.getByText('Unable to Open the link')).toBeVisible();
  });

  test('can play a match that failed to play during an outage', async ({
    page,
    server,
    device,
    consoleErrors,
  }) => {
    const outage = await server.override({ path: PLAYBACK_PATH, status: 502 });
    await openMatch(page, liveMatch);
    await buttonContaining(page, /^Play/).click();
    await expect(page.getByText('This video is unavailable at the moment.')).toBeVisible();
    expect(await getLastProgress(server)).toBeUndefined();
    await outage.undo();
    await buttonContaining(page, /^Play/).click();
    await expect.poll(() => device((phone) => phone.links.opened)).not.toEqual([]);
    clearConsoleErrors(consoleErrors);
  });

  test("doesn't see the banner for the partner's app again after dismissing it", async ({ page, device }) => {
    await openMatch(page, liveMatch);
    await text(page, 'SonyLIV app').click();
    await expect.poll(() => device((phone) => phone.links.opened.at(-1))).toContain('/store/android/sonyliv');
    await device((phone) => phone.app.toForeground());
    await buttonContaining(page, 'Close').click();
    await expect(text(page, 'SonyLIV app')).toHaveCount(0);
    await openMatch(page, finishedMatch);
    await expect(buttonContaining(page, /^Play/)).toBeVisible();
    await expect(text(page, 'SonyLIV app')).toHaveCount(0);
  });
});

test('shows guests the free services of a match as well as the cheapest plan', async ({ page, server }) => {
  const freeWatchOption = { provider: { name: 'Arena Live', status: true }, subscription_type: 'free' };
  const where_to_watch = [...liveMatch.where_to_watch, freeWatchOption];
  await server.override({
    path: `${SPORTS_PATH}/*`,
    body: { ...liveMatch, where_to_watch },
  });
  await openMatch(page, liveMatch);
  await expect(buttonContaining(page, /Choose from 2 packs starting at ₹999/)).toBeVisible();
  await expect(buttonContaining(page, 'Watch Now, Arena Live, Free')).toBeVisible();
  await buttonContaining(page, 'Subscribe to Watch').click();
  await expect(text(page, 'Stadium Pack').first()).toBeVisible();
});

test('offers subscribers an upgrade for a tournament', async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await openTournament(page, league);
  await buttonContaining(page, 'Upgrade the Plan to Watch').click();
  await expect(text(page, 'Plus Pack').first()).toBeVisible();
});

test('no longer shows a match as live when the user comes back a day later', async ({
  page,
  server,
  device,
}) => {
  await openMatch(page, liveMatch);
  await expect(text(page, 'LIVE NOW')).toBeVisible();
  await server.override({ path: `${SPORTS_PATH}/*`, body: { ...liveMatch, is_live_match: false } });
  await returnHoursLater(24, page, device);
  await expect(text(page, 'LIVE NOW')).toBeHidden();
  await expect(heading(page, liveMatch.name)).toBeVisible();
});

test('lists the services of a match that no plan covers', async ({ page, server }) => {
  await server.override({
    path: PLANS_ON_SALE_PATH,
    body: { subscriptionplans: [] },
  });
  await openMatch(page, liveMatch);
  await expect(buttonContaining(page, /^Watch Now, SonyLIV/)).toBeVisible();
  await expect(buttonContaining(page, /^(Subscribe|Upgrade)/)).toHaveCount(0);
});

test('lists the services of a match if none of them is a partner', async ({ page }) => {
  await openMatch(page, matchWithoutPartner);
  await expect(text(page, 'Where to Watch')).toBeVisible();
  await expect(text(page, 'Arena Live')).toBeVisible();
  await expect(buttonContaining(page, 'Subscribe to Watch')).toHaveCount(0);
});

test("lists the services of a tournament's first match if the tournament itself has none", async ({
  page,
  server,
}) => {
  const path = `${SPORTS_PATH}/details`;
  const where_to_watch = [
    { provider: { name: 'Arena Live', status: true }, subscription_type: 'subscription' },
  ];
  await server.override({ path, body: { ...league, where_to_watch: [], matches: [{ where_to_watch }] } });
  await openTournament(page, league);
  await expect(text(page, 'Where to Watch')).toBeVisible();
  await expect(buttonContaining(page, /^Watch Now, Arena Live/)).toBeVisible();
  await expect(text(page, 'Coming Soon')).toHaveCount(0);
});

test('says whether a match is coming soon or no longer available', async ({ page, server }) => {
  const path = `${SPORTS_PATH}/sports-details`;
  const match = await server.fetchResponseTo({ path, query: { strimzo_id: upcomingMatch.strimzo_id } });
  await server.override({ path, body: { ...match, where_to_watch: [] } });
  await openMatch(page, upcomingMatch);
  await expect(text(page, 'Where to Watch')).toBeVisible();
  await expect(text(page, 'Coming Soon')).toBeVisible();

  const discontinuedWatchOptions = match.where_to_watch.map((watchOption: { provider: object }) => ({
    ...watchOption,
    provider: { ...watchOption.provider, status: false },
  }));
  await server.override({ path, body: { ...match, where_to_watch: discontinuedWatchOptions } });
  await openMatch(page, upcomingMatch);
  await expect(text(page, /currently unavailable/)).toBeVisible();
  await expect(buttonContaining(page, /^(Subscribe|Upgrade)/)).toHaveCount(0);
});

test('opens the match of each push notification', { tag: '@main' }, async ({ page, device }) => {
  const countClicks = () =>
    device((phone) => phone.analytics.firebase.filter(({ name }) => name === 'sports_click').length);
  await page.goto('/');
  await expect(page.getByRole('tab', { name: 'Premium' })).toBeVisible();
  await device((phone, url) => phone.push.click(url), `strimzo://${getMatchPath(liveMatch)}`);
  await expect(heading(page, liveMatch.name)).toBeVisible();
  await expect.poll(countClicks).toBe(1);
  await buttonContaining(page, 'Subscribe to Watch').click();
  await expect(text(page, 'Stadium Pack').first()).toBeVisible();
  await pressBackKey(device);
  await expect(heading(page, liveMatch.name)).toBeVisible();
  expect(await countClicks()).toBe(1);

  // The next notification opens its match above this one, which stays unchanged.
  await device((phone, url) => phone.push.click(url), `strimzo://${getMatchPath(finishedMatch)}`);
  await expect(heading(page, finishedMatch.name)).toBeVisible();
  await pressBackKey(device);
  await expect(heading(page, liveMatch.name)).toBeVisible();
  await expect(buttonContaining(page, 'Subscribe to Watch')).toBeVisible();
});

test('shows a tournament with its highlights and other tournaments', async ({ page, device }) => {
  await openTournament(page, league);
  await expectLines(page, [
    ...[league.name, 'Sport', 'Cricket', 'U', 'Hindi', 'Subscribe to Watch', league.short_synopsis],
    ...[
      'Highlights',
      finishedMatch.name,
      'Other Cricket Tournaments',
      'Malabar Trophy',
      'Winter Test Series',
    ],
    ...['Other Sports Tournaments', 'Himalaya Football Cup'],
  ]);
  await expect(text(page, /^\d+(st|nd|rd|th) .*\d{4}$/)).toBeVisible();
  await buttonContaining(page, finishedMatch.name).click();
  await expect(heading(page, finishedMatch.name)).toBeVisible();
  await pressBackKey(device);
  await expect(heading(page, league.name)).toBeVisible();
  await expect(buttonContaining(page, 'Malabar Trophy')).toBeVisible();
  await expect(buttonContaining(page, league.name)).toHaveCount(0);
  await expect(buttonContaining(page, finishedMatch.name)).not.toHaveAccessibleName(/ plan$/);

  const getNames = (records: SportsRecord[]) => records.map(({ name }) => name);
  const finishedMatches = matches.filter((match) => match.tournament?._id === league._id && isOver(match));
  await text(page, 'See All').first().click();
  await expect(heading(page, 'Highlights')).toBeVisible();
  await expect(buttonContaining(page, / vs /)).toHaveCount(finishedMatches.length);
  await expect(buttonContaining(page, / vs /)).toContainText(getNames(finishedMatches));

  await pressBackKey(device);
  await text(page, 'See All').last().click();
  await expect(heading(page, 'Other Sports Tournaments')).toBeVisible();
  const otherNames = getNames(sportsRecords.filter(({ format }) => format !== league.format));
  await scrollTo(page, buttonContaining(page, new RegExp(`^${otherNames.at(-1)}`)));
  await expect(buttonContaining(page, /, sport/)).toHaveCount(otherNames.length);
  await expect(buttonContaining(page, /, sport/)).toContainText(otherNames);
});

test("doesn't show another match's highlights if those of the open match fail to load", async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  const liveHighlightsRequest = {
    path: `${SPORTS_PATH}/sports-highlights`,
    query: { strimzo_id: liveMatch.strimzo_id },
  };
  await server.override({ ...liveHighlightsRequest, status: 500 });
  await openMatch(page, liveMatch);
  await buttonContaining(page, 'Himalaya Football Cup').click();
  await buttonContaining(page, /^Shillong Rovers/)
    .first()
    .click();
  await expect(heading(page, /^Shillong Rovers/)).toBeVisible();
  await expect(text(page, 'Highlights')).toBeVisible();
  await pressBackKey(device);
  await pressBackKey(device);
  await expect(heading(page, liveMatch.name)).toBeVisible();
  await expect(text(page, 'Other Cricket Tournaments')).toBeVisible();
  await expect(text(page, 'Highlights')).toHaveCount(0);
  clearConsoleErrors(consoleErrors);
});

test('opens a tournament from the search results', async ({ page, device, consoleErrors }) => {
  await page.goto('/');
  await page.getByRole('tab', { name: 'Search' }).click();
  await page.getByRole('searchbox', { name: 'Search' }).filter({ visible: true }).fill(league.name);
  await buttonContaining(page, new RegExp(`^${league.name}`))
    .first()
    .click();
  await expect(heading(page, league.name)).toBeVisible();
  await expect(buttonContaining(page, finishedMatch.name)).toBeVisible();
  await pressBackKey(device);
  await expect(page.getByRole('searchbox', { name: 'Search' }).filter({ visible: true })).toBeVisible();
  // The app looks for a match first, and gets a 404.
  removeErrorsWithCode(consoleErrors, '404');
});

test('opens the right page even if a link confuses a match with a tournament', async ({
  page,
  device,
  consoleErrors,
}) => {
  await page.goto('/');
  await expect(page.getByRole('tab', { name: 'Premium' })).toBeVisible();
  // This match has no `tournament`, which makes its record look like that of a tournament.
  for (const link of [getMatchPath(charityMatch), `tournament/cup/${charityMatch.strimzo_id}`]) {
    await device((phone, url) => phone.push.click(url), `strimzo://${link}`);
    await expect(heading(page, charityMatch.name)).toBeVisible();
    await expect(buttonContaining(page, 'Subscribe to Watch')).toBeVisible();
    await pressBackKey(device);
    await expect(heading(page, charityMatch.name)).toBeHidden();
  }
  await device((phone, url) => phone.push.click(url), `strimzo://${getMatchPath(league)}`);
  await expect(heading(page, league.name)).toBeVisible();
  await expect(buttonContaining(page, finishedMatch.name)).toBeVisible();
  removeErrorsWithCode(consoleErrors, '404');
});

test('asks guests with a sports plan to sign in before they can play a match', async ({ page, server }) => {
  await setUserPlan(server, { plan: 'strimzo_sports' }, GUEST_ID);
  await seedGuestWithPlan(page);
  await server.override({
    path: PLAYBACK_PATH,
    body: { success: false, status: 406, message: 'Content not allowed for non logged in user' },
  });
  await openMatch(page, liveMatch);
  await expect(text(page, 'Sign in required to access content')).toBeVisible();
  await buttonContaining(page, /^Sign In/).click();
  await expect(page.getByPlaceholder('Enter Email or Mobile Number').last()).toBeVisible();
});

test('shows the details of a match', async ({ page, server, device }) => {
  await signIn(page, server);
  await openMatch(page, liveMatch);
  const languages = liveMatch.other_languages.map(({ name }: { name: string }) => name);
  await expectLines(page, [
    liveMatch.name,
    'LIVE NOW',
    'Sport',
    'Cricket',
    ...languages,
    'Subscribe to Watch',
  ]);
  await expect(buttonContaining(page, finishedMatch.name)).toHaveAccessibleName(/, needs a plan$/);

  await page.getByText(/Last season it was decided in the very last minute/).click();
  await expect(page.getByRole('dialog').getByText(/^Both have lost a captain/)).toBeVisible();
  await pressBackKey(device);
  await expect(page.getByRole('dialog')).toBeHidden();
});

test('lets users like, save and share a match', async ({ page, server, device }) => {
  await signIn(page, server);
  await openMatch(page, liveMatch);
  await buttonContaining(page, /^Like$/).click();
  await expect(buttonContaining(page, 'Liked')).toBeVisible();
  const { body } = await server.waitForRequestTo('content/v3/mobile/like/add-like', 'POST');
  expect(body).toMatchObject({ sport_pref: liveMatch.id, content_type: 'sport' });
  await buttonContaining(page, 'Liked').click();
  await expect(buttonContaining(page, /^Like$/)).toBeVisible();
  expect(await server.control('GET', `people/${USER_ID}`)).toMatchObject({ likes: [] });
  await buttonContaining(page, 'Watchlist').click();
  await expect(buttonContaining(page, 'Watchlist, added')).toBeVisible();
  expect(await server.control('GET', `people/${USER_ID}`)).toMatchObject({ watchlist: [liveMatch.id] });
  await buttonContaining(page, 'Share').click();
  await expect
    .poll(() => device((phone) => phone.shares.at(-1)?.message))
    .toContain(`/${liveMatch.permalink}?`);
});

test('loads the highlights of a tournament that has an `id` but no `_id`', async ({ page, server }) => {
  const { _id, ...record } = league;
  await server.override({ path: `${SPORTS_PATH}/details`, body: record });
  await openTournament(page, league);
  await expect(text(page, 'Highlights')).toBeVisible();
  const { query } = await server.waitForRequestTo(`${SPORTS_PATH}/sports-highlights`);
  expect(query.tournament_id).toBe(_id);
});

test("keeps the user's reaction to a match while its page loads", async ({ page, server, device }) => {
  await openHome(page);
  const heldDetailsResponse = await server.override({ path: `${SPORTS_PATH}/*`, hold: true });
  const card = text(page, liveMatch.name).first();
  await scrollTo(page, card);
  await card.click();
  await expect(heading(page, liveMatch.name)).toBeVisible();
  await buttonContaining(page, /^Dislike$/).click();
  await expect(buttonContaining(page, 'Disliked')).toBeVisible();
  await heldDetailsResponse.release();
  await expect(text(page, 'Highlights')).toBeVisible();
  await expect(buttonContaining(page, 'Disliked')).toBeVisible();

  await buttonContaining(page, /^Like$/).click();
  await expect(buttonContaining(page, /^Liked$/)).toBeVisible();
  await pressBackKey(device);
  const heldReloadResponse = await server.override({ path: `${SPORTS_PATH}/*`, hold: true });
  await card.click();
  await expect(buttonContaining(page, /^Liked$/)).toBeVisible();
  await heldReloadResponse.release();
  await expect(text(page, 'Highlights')).toBeVisible();
  await expect(buttonContaining(page, /^Dislike$/)).toBeVisible();
});

test('offers to retry a match that fails to load', async ({ page, server, consoleErrors }) => {
  const outage = await server.override({ path: `${SPORTS_PATH}/*`, status: 500 });
  await startWithLink(page, getMatchPath(liveMatch));
  await expect(page.getByText('Something went wrong')).toBeVisible();
  await outage.undo();
  await buttonContaining(page, 'Try Again').click();
  await expect(heading(page, liveMatch.name)).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test('hides a row of the match page if it fails to load', async ({ page, server, consoleErrors }) => {
  await server.override({ path: `${SPORTS_PATH}/sports-highlights`, status: 500 });
  await openMatch(page, liveMatch);
  await expect(text(page, 'Other Cricket Tournaments')).toBeVisible();
  await expect(text(page, 'Highlights')).toHaveCount(0);
  clearConsoleErrors(consoleErrors);
});
