import type { Page } from '@playwright/test';
import { isOver, matches, sportItems, tournaments } from '../sample-server/catalogue/sports.mjs';
import {
  comeBackAfterHours,
  expect,
  removeErrorsWithStatus,
  openHome,
  startWithLink,
  test,
  type SampleServer,
} from './app';
import { expectLines, heading, scrollTo, text } from './screen';
import { GUEST_BUYER, presetGuestWithPlan, setUserPlan, signIn, USER } from './signIn';

const SPORTS = 'content/v3.1/web/tournaments';
const PLAYER = 'content/v4.1/mobile/videoplayer/videoplayer';
const USER_PLANS = 'content/v4.1/mobile/plansubscribe/getusersubscription';
const PROGRESS = 'content/v3.1/mobile/mediaprogress/progress';

const [over, , live, coming] = matches;
const [league] = tournaments;
const charity = matches.find(({ name }) => name === 'Charity Match')!;
const withoutPartner = matches.find(({ name }) => name.startsWith('Rohtak'))!;

const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name }).filter({ visible: true });

type Event = (typeof matches)[number] | (typeof tournaments)[number];

const pathOf = ({ strimzo_id }: Event) => `sports/cricket/match/${strimzo_id}`;

/** Starts the app with the link of a match. */
async function open(page: Page, match: Event) {
  await startWithLink(page, pathOf(match));
  await expect(heading(page, match.name)).toBeVisible();
}

async function openTournament(page: Page, { name, strimzo_id }: Event) {
  await startWithLink(page, `tournament/cup/${strimzo_id}`);
  await expect(heading(page, name)).toBeVisible();
}

const progress = async (server: SampleServer) => (await server.requests(PROGRESS, 'PUT')).at(-1)?.body;

test("shows a card's data at once, and leads from its match to the next", async ({
  page,
  server,
  device,
}) => {
  const details = await server.override({ path: `${SPORTS}/*`, hold: true });
  await openHome(page);
  const card = text(page, live.name).first();
  await scrollTo(page, card);
  await card.click();
  await expect(heading(page, live.name)).toBeVisible();
  await expect(text(page, 'LIVE NOW')).toBeVisible();
  await expect(text(page, 'Highlights')).toBeHidden();
  expect(await server.requests(`${SPORTS}/other`), 'rows are asked for by the sport').toEqual([]);
  await details.release();
  await expect(text(page, 'Highlights')).toBeVisible();

  await text(page, 'Other Sports Tournaments').scrollIntoViewIfNeeded();
  await expect(text(page, 'Sport')).not.toBeInViewport();
  await button(page, over.name).click();
  await expect(heading(page, over.name)).toBeVisible();
  await expect(text(page, 'Sport')).toBeInViewport();
  await expect(text(page, 'LIVE NOW')).toBeHidden();
  await device((phone) => phone.backKey.press());
  await expect(heading(page, live.name)).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
});

test.describe('a user with a sports plan', () => {
  test.beforeEach(({ page, server }) => signIn(page, server, { plan: 'strimzo_sports' }));

  test('sees the countdown to an upcoming match, and can play it when it starts', async ({
    page,
    server,
  }) => {
    // The countdown counts calendar days, so keep the clock far from midnight: noon in India, three days before.
    const start = Date.parse(coming.event_schedule_start_date);
    const day = new Date(start).toLocaleDateString('en-CA', { timeZone: 'Asia/Kolkata' });
    await page.clock.install({ time: Date.parse(`${day}T12:00+05:30`) - 3 * 24 * 3600 * 1000 });
    await open(page, coming);
    await expect(text(page, /^Starts on \d+\w\w \w{3} \d{4}$/)).toBeVisible();
    await expect(text(page, '3 Days to go')).toBeVisible();
    await expect(text(page, 'Highlights')).toBeVisible();
    await expect(button(page, /^(Play|Subscribe|Upgrade)/)).toHaveCount(0);

    await page.clock.pauseAt(start - 150_000);
    await expect(text(page, '2 Mins')).toBeVisible();
    await page.clock.runFor(60_000);
    await expect(text(page, '1 Min')).toBeVisible();
    await page.clock.runFor(91_000);
    // An answer may arrive while the clock is stopped, and what follows from it then waits for a timer.
    await expect(async () => {
      await page.clock.runFor(100);
      await expect(button(page, /^Play/)).toBeVisible({ timeout: 1000 });
    }).toPass();
    await expect(text(page, /^Starts /)).toHaveCount(0);

    // The app reloads the match after a random delay, and the server may set the live flag a little late.
    const details = `${SPORTS}/sports-details`;
    const asked = async () => (await server.requests(details)).length;
    expect(await asked()).toBe(1);
    await page.clock.runFor(60_000);
    await expect.poll(asked).toBeGreaterThan(1);
    const played = await server.override({ path: details, body: { ...coming, is_live_match: true } });
    await page.clock.resume();
    await expect(text(page, 'LIVE NOW')).toBeVisible();
    await played.undo();
    await page.clock.fastForward('03:30:00');
    await expect(async () => {
      await page.clock.fastForward('01:00');
      await expect(text(page, 'LIVE NOW')).toHaveCount(0, { timeout: 1000 });
    }).toPass();
  });

  for (const match of [live, over])
    test(`plays "${match.name}" in the app of its partner, and resumes it there`, async ({
      page,
      server,
      device,
    }) => {
      const opened = () => device((phone) => phone.links.opened.at(-1));
      await open(page, match);
      await expect(text(page, /^Starts /)).toHaveCount(0);
      await button(page, /^Play/).click();
      await expect.poll(opened).toContain('/site/partner/sonyliv/');
      const provider = expect.any(String);
      await expect
        .poll(() => progress(server))
        .toMatchObject({ progress: 7, duration: 20, continue_watching: true, provider });
      const params = expect.objectContaining({ strimzo_id: match.strimzo_id });
      const played = expect.objectContaining({ name: 'title_play', params });
      expect(await device((phone) => phone.analytics.firebase)).toContainEqual(played);

      await open(page, match);
      await device((phone) => phone.links.setCanOpen('sonyliv', true));
      await button(page, /^Resume/).click();
      await expect.poll(opened).toMatch(/^sonyliv:/);
    });

  test('plays a match whose first service is not in the plan', async ({ page, server }) => {
    const [sony] = live.where_to_watch;
    const zee = { provider: { _id: 'zee', name: 'ZEE5', logo_url: '/first-service.png', status: true } };
    await server.override({
      path: `${SPORTS}/sports-details/`,
      body: { ...live, where_to_watch: [zee, sony] },
    });
    await open(page, live);
    await expect(button(page, /^Play/)).toBeVisible();
    expect((await server.waitForRequestTo(PLAYER)).headers.provider).toBe(sony.provider._id);
    await expect(page.locator('img[src$="/first-service.png"]')).toHaveCount(0);
  });

  test('never gets the previous match instead of the next one', async ({ page, server, device }) => {
    await open(page, live);
    await expect(button(page, /^Play/)).toBeVisible();
    const answer = await server.override({ path: PLAYER, hold: true });
    await expect(button(page, over.name)).toHaveAccessibleName(/, in your plan$/);
    await button(page, over.name).click();
    await expect(heading(page, over.name)).toBeVisible();
    await expect(text(page, 'Highlights')).toBeVisible();
    await expect(button(page, /^Play/)).toHaveCount(0);
    await answer.release();
    await button(page, /^Play/).click();
    await expect.poll(() => device((phone) => phone.links.opened.at(-1))).toContain(over.strimzo_id);
  });

  test('can play a match that was opened offline once there is a connection', async ({ page, device }) => {
    await open(page, live);
    await expect(button(page, /^Play/)).toBeVisible();
    await expect(text(page, 'SonyLIV app')).toBeVisible();
    await device((phone) => phone.network.set('none'));
    // The page shows its offline notice in the same place.
    await expect(text(page, 'SonyLIV app')).toHaveCount(0);
    await button(page, over.name).click();
    await expect(heading(page, over.name)).toBeVisible();
    await expect(button(page, /^Play/)).toHaveCount(0);
    await device((phone) => phone.network.set('wifi'));
    await expect(button(page, /^Play/)).toBeVisible();
  });

  test('can play a match even if the plan failed to load at startup', async ({
    page,
    server,
    consoleErrors,
  }) => {
    await server.override({ path: USER_PLANS, status: 502, times: 1 });
    await open(page, live);
    await expect(button(page, /^Play/)).toBeVisible();
    expect(consoleErrors.splice(0)).toEqual([expect.stringContaining('502')]);
  });

  test('learns why a match does not play, and that its link cannot be opened', async ({
    page,
    server,
    device,
  }) => {
    const message = 'Only five devices are allowed to watch movie at a time';
    const refusal = await server.override({ path: PLAYER, body: { success: false, message } });
    await open(page, live);
    await button(page, /^Play/).click();
    await expect(page.getByText(message)).toBeVisible();
    expect(await device((phone) => phone.links.opened)).toEqual([]);

    // A refusal may be outdated, so a single press must ask again and play.
    await refusal.undo();
    await device((phone) => phone.links.setCanOpen('sonyliv', 'fails'));
    await button(page, /^Play/).click();
    await expect(page.getByText('Unable to Open the link')).toBeVisible();
  });

  test('sees Play even if the partner could not be asked, and retries by pressing it', async ({
    page,
    server,
    device,
    consoleErrors,
  }) => {
    const outage = await server.override({ path: PLAYER, status: 502 });
    await open(page, live);
    await button(page, /^Play/).click();
    await expect(page.getByText('This video is unavailable at the moment.')).toBeVisible();
    expect(await progress(server)).toBeUndefined();
    await outage.undo();
    await button(page, /^Play/).click();
    await expect.poll(() => device((phone) => phone.links.opened)).not.toEqual([]);
    consoleErrors.length = 0;
  });

  test("sees a recommendation of the partner's app until they close it", async ({ page, device }) => {
    await open(page, live);
    await text(page, 'SonyLIV app').click();
    await expect.poll(() => device((phone) => phone.links.opened.at(-1))).toContain('/store/android/sonyliv');
    await device((phone) => phone.app.toForeground());
    await button(page, 'Close').click();
    await expect(text(page, 'SonyLIV app')).toHaveCount(0);
    await open(page, over);
    await expect(button(page, /^Play/)).toBeVisible();
    await expect(text(page, 'SonyLIV app')).toHaveCount(0);
  });
});

test('shows guests free services beside the cheapest plan, and offers subscribers an upgrade', async ({
  page,
  server,
}) => {
  const free = { provider: { name: 'Arena Live', status: true }, subscription_type: 'free' };
  const where_to_watch = [...live.where_to_watch, free];
  const details = await server.override({ path: `${SPORTS}/*`, body: { ...live, where_to_watch } });
  await open(page, live);
  await expect(button(page, /Choose from 2 packs starting at ₹999/)).toBeVisible();
  await expect(button(page, 'Watch Now, Arena Live, Free')).toBeVisible();
  await button(page, 'Subscribe to Watch').click();
  await expect(text(page, 'Stadium Pack').first()).toBeVisible();
  await details.undo();

  await signIn(page, server);
  await setUserPlan(server, { plan: 'strimzo_plus' });
  await page.evaluate(() => localStorage.clear());
  await openTournament(page, league);
  await button(page, 'Upgrade the Plan to Watch').click();
  await expect(text(page, 'Plus Pack').first()).toBeVisible();
});

test('shows a live match as over when the user comes back later', async ({ page, server, device }) => {
  await open(page, live);
  await expect(text(page, 'LIVE NOW')).toBeVisible();
  await server.override({ path: `${SPORTS}/*`, body: { ...live, is_live_match: false } });
  await comeBackAfterHours(24, page, device);
  await expect(text(page, 'LIVE NOW')).toBeHidden();
  await expect(heading(page, live.name)).toBeVisible();
});

test('names the services of a match that no plan on sale includes', async ({ page, server }) => {
  await server.override({
    path: 'content/v2.1/web/subscriptionplans/getplans',
    body: { subscriptionplans: [] },
  });
  await open(page, live);
  await expect(button(page, /^Watch Now, SonyLIV/)).toBeVisible();
  await expect(button(page, /^(Subscribe|Upgrade)/)).toHaveCount(0);
});

test('names the services of a match that no partner shows', async ({ page }) => {
  await open(page, withoutPartner);
  await expect(text(page, 'Where to Watch')).toBeVisible();
  await expect(text(page, 'Arena Live')).toBeVisible();
  await expect(button(page, 'Subscribe to Watch')).toHaveCount(0);
});

test('names the services of the first match for a tournament without its own', async ({ page, server }) => {
  const path = `${SPORTS}/details`;
  const where_to_watch = [
    { provider: { name: 'Arena Live', status: true }, subscription_type: 'subscription' },
  ];
  await server.override({ path, body: { ...league, where_to_watch: [], matches: [{ where_to_watch }] } });
  await openTournament(page, league);
  await expect(text(page, 'Where to Watch')).toBeVisible();
  await expect(button(page, /^Watch Now, Arena Live/)).toBeVisible();
  await expect(text(page, 'Coming Soon')).toHaveCount(0);
});

test('says if a match is not available yet, or not any more', async ({ page, server }) => {
  const path = `${SPORTS}/sports-details`;
  const match = await (await fetch(`${server.url}/${path}?strimzo_id=${coming.strimzo_id}`)).json();
  await server.override({ path, body: { ...match, where_to_watch: [] } });
  await open(page, coming);
  await expect(text(page, 'Where to Watch')).toBeVisible();
  await expect(text(page, 'Coming Soon')).toBeVisible();

  const closed = match.where_to_watch.map((showing: { provider: object }) => ({
    ...showing,
    provider: { ...showing.provider, status: false },
  }));
  await server.override({ path, body: { ...match, where_to_watch: closed } });
  await open(page, coming);
  await expect(text(page, /currently unavailable/)).toBeVisible();
  await expect(button(page, /^(Subscribe|Upgrade)/)).toHaveCount(0);
});

test("opens a push notification's match, and reports it once", { tag: '@main' }, async ({ page, device }) => {
  const clicks = () =>
    device((phone) => phone.analytics.firebase.filter(({ name }) => name === 'sports_click').length);
  await page.goto('/');
  await expect(page.getByRole('tab', { name: 'Premium' })).toBeVisible();
  await device((phone, url) => phone.push.click(url), `strimzo://${pathOf(live)}`);
  await expect(heading(page, live.name)).toBeVisible();
  await expect.poll(clicks).toBe(1);
  await button(page, 'Subscribe to Watch').click();
  await expect(text(page, 'Stadium Pack').first()).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(heading(page, live.name)).toBeVisible();
  expect(await clicks()).toBe(1);

  // The next notification opens its match over this one. Going back finds this one unchanged.
  await device((phone, url) => phone.push.click(url), `strimzo://${pathOf(over)}`);
  await expect(heading(page, over.name)).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(heading(page, live.name)).toBeVisible();
  await expect(button(page, 'Subscribe to Watch')).toBeVisible();
});

test('restores the rows of a tournament after a visit to one of its matches', async ({ page, device }) => {
  await openTournament(page, league);
  await expectLines(page, [
    ...[league.name, 'Sport', 'Cricket', 'U', 'Hindi', 'Subscribe to Watch', league.short_synopsis],
    ...['Highlights', over.name, 'Other Cricket Tournaments', 'Malabar Trophy', 'Winter Test Series'],
    ...['Other Sports Tournaments', 'Himalaya Football Cup'],
  ]);
  await expect(text(page, /^\d+(st|nd|rd|th) .*\d{4}$/)).toBeVisible();
  await button(page, over.name).click();
  await expect(heading(page, over.name)).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(heading(page, league.name)).toBeVisible();
  await expect(button(page, 'Malabar Trophy')).toBeVisible();
  await expect(button(page, league.name)).toHaveCount(0);
  await expect(button(page, over.name)).not.toHaveAccessibleName(/ plan$/);

  const namesOf = (events: Event[]) => events.map(({ name }) => name);
  const played = matches.filter((match) => match.tournament?._id === league._id && isOver(match));
  await text(page, 'See All').first().click();
  await expect(heading(page, 'Highlights')).toBeVisible();
  await expect(button(page, / vs /)).toHaveCount(played.length);
  await expect(button(page, / vs /)).toContainText(namesOf(played));

  await device((phone) => phone.backKey.press());
  await text(page, 'See All').last().click();
  await expect(heading(page, 'Other Sports Tournaments')).toBeVisible();
  const others = namesOf(sportItems.filter(({ format }) => format !== league.format));
  await scrollTo(page, button(page, new RegExp(`^${others.at(-1)}`)));
  await expect(button(page, /, sport/)).toHaveCount(others.length);
  await expect(button(page, /, sport/)).toContainText(others);
});

test('shows no highlights from another match after returning to one without any', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  const ofLive = { path: `${SPORTS}/sports-highlights`, query: { strimzo_id: live.strimzo_id } };
  await server.override({ ...ofLive, status: 500 });
  await open(page, live);
  await button(page, 'Himalaya Football Cup').click();
  await button(page, /^Shillong Rovers/)
    .first()
    .click();
  await expect(heading(page, /^Shillong Rovers/)).toBeVisible();
  await expect(text(page, 'Highlights')).toBeVisible();
  await device((phone) => phone.backKey.press());
  await device((phone) => phone.backKey.press());
  await expect(heading(page, live.name)).toBeVisible();
  await expect(text(page, 'Other Cricket Tournaments')).toBeVisible();
  await expect(text(page, 'Highlights')).toHaveCount(0);
  consoleErrors.length = 0;
});

test('finds a tournament by search, and lists the matches on its page', async ({
  page,
  device,
  consoleErrors,
}) => {
  await page.goto('/');
  await page.getByRole('tab', { name: 'Search' }).click();
  await page.getByRole('searchbox', { name: 'Search' }).filter({ visible: true }).fill(league.name);
  await button(page, new RegExp(`^${league.name}`))
    .first()
    .click();
  await expect(heading(page, league.name)).toBeVisible();
  await expect(button(page, over.name)).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(page.getByRole('searchbox', { name: 'Search' }).filter({ visible: true })).toBeVisible();
  // The app looks for a match first, and gets a 404.
  removeErrorsWithStatus(consoleErrors);
});

test('opens a match or tournament even if a link mistakes one for the other', async ({
  page,
  device,
  consoleErrors,
}) => {
  await page.goto('/');
  await expect(page.getByRole('tab', { name: 'Premium' })).toBeVisible();
  // This match belongs to no tournament, so it looks like one on a card, too.
  for (const link of [pathOf(charity), `tournament/cup/${charity.strimzo_id}`]) {
    await device((phone, url) => phone.push.click(url), `strimzo://${link}`);
    await expect(heading(page, charity.name)).toBeVisible();
    await expect(button(page, 'Subscribe to Watch')).toBeVisible();
    await device((phone) => phone.backKey.press());
    await expect(heading(page, charity.name)).toBeHidden();
  }
  await device((phone, url) => phone.push.click(url), `strimzo://${pathOf(league)}`);
  await expect(heading(page, league.name)).toBeVisible();
  await expect(button(page, over.name)).toBeVisible();
  removeErrorsWithStatus(consoleErrors);
});

test('asks guests with a sports plan to sign in before a match plays', async ({ page, server }) => {
  await setUserPlan(server, { plan: 'strimzo_sports' }, GUEST_BUYER);
  await presetGuestWithPlan(page);
  await server.override({
    path: PLAYER,
    body: { success: false, status: 406, message: 'Content not allowed for non logged in user' },
  });
  await open(page, live);
  await expect(text(page, 'Sign in required to access content')).toBeVisible();
  await button(page, /^Sign In/).click();
  await expect(page.getByPlaceholder('Enter Email or Mobile Number').last()).toBeVisible();
});

test('lets users like, save, share and read about a match', async ({ page, server, device }) => {
  await signIn(page, server);
  await open(page, live);
  const languages = live.other_languages.map(({ name }: { name: string }) => name);
  await expectLines(page, [live.name, 'LIVE NOW', 'Sport', 'Cricket', ...languages, 'Subscribe to Watch']);
  await button(page, /^Like$/).click();
  await expect(button(page, 'Liked')).toBeVisible();
  const { body } = await server.waitForRequestTo('content/v3/mobile/like/add-like', 'POST');
  expect(body).toMatchObject({ sport_pref: live.id, content_type: 'sport' });
  await button(page, 'Liked').click();
  await expect(button(page, /^Like$/)).toBeVisible();
  expect(await server.control('GET', `people/${USER}`)).toMatchObject({ likes: [] });
  await button(page, 'Watchlist').click();
  await expect(button(page, 'Watchlist, added')).toBeVisible();
  expect(await server.control('GET', `people/${USER}`)).toMatchObject({ watchlist: [live.id] });
  await expect(button(page, over.name)).toHaveAccessibleName(/, needs a plan$/);

  await page.getByText(/Last season it was decided in the very last minute/).click();
  await expect(page.getByRole('dialog').getByText(/^Both have lost a captain/)).toBeVisible();
  await device((phone) => phone.backKey.press());
  await button(page, 'Share').click();
  await expect.poll(() => device((phone) => phone.shares.at(-1)?.message)).toContain(`/${live.permalink}?`);
});

test('loads the highlights of a tournament that has its ID in only one field', async ({ page, server }) => {
  const { _id, ...record } = league;
  await server.override({ path: `${SPORTS}/details`, body: record });
  await openTournament(page, league);
  await expect(text(page, 'Highlights')).toBeVisible();
  const { query } = await server.waitForRequestTo(`${SPORTS}/sports-highlights`);
  expect(query.tournament_id).toBe(_id);
});

test("keeps the user's like or dislike of a match while it loads", async ({ page, server, device }) => {
  await openHome(page);
  const details = await server.override({ path: `${SPORTS}/*`, hold: true });
  const card = text(page, live.name).first();
  await scrollTo(page, card);
  await card.click();
  await expect(heading(page, live.name)).toBeVisible();
  await button(page, /^Dislike$/).click();
  await expect(button(page, 'Disliked')).toBeVisible();
  await details.release();
  await expect(text(page, 'Highlights')).toBeVisible();
  await expect(button(page, 'Disliked')).toBeVisible();

  await button(page, /^Like$/).click();
  await expect(button(page, /^Liked$/)).toBeVisible();
  await device((phone) => phone.backKey.press());
  const again = await server.override({ path: `${SPORTS}/*`, hold: true });
  await card.click();
  await expect(button(page, /^Liked$/)).toBeVisible();
  await again.release();
  await expect(text(page, 'Highlights')).toBeVisible();
  await expect(button(page, /^Dislike$/)).toBeVisible();
});

test('offers to retry a match that fails to load, and hides a row that does', async ({
  page,
  server,
  consoleErrors,
}) => {
  const outage = await server.override({ path: `${SPORTS}/*`, status: 500 });
  await startWithLink(page, pathOf(live));
  await expect(page.getByText('Something went wrong')).toBeVisible();
  await outage.undo();
  await server.override({ path: `${SPORTS}/sports-highlights`, status: 500 });
  await button(page, 'Try Again').click();
  await expect(heading(page, live.name)).toBeVisible();
  await expect(text(page, 'Other Cricket Tournaments')).toBeVisible();
  await expect(text(page, 'Highlights')).toHaveCount(0);
  consoleErrors.length = 0;
});
