import type { Page } from '@playwright/test';
import { expect, clearConsoleErrors, openHome, releaseLateResponse, SITE, test } from './app';
import { USER_PLANS_PATH } from './plans';
import { button, feed, tab, text } from './screen';
import { signIn, signOut, USER_TOKEN } from './signIn';

const getSavedData = (page: Page) => page.evaluate(() => JSON.stringify(localStorage));

test('ignores plans that arrive after the user signs out', async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  const heldResponse = await server.override({ path: USER_PLANS_PATH, auth: USER_TOKEN, hold: true });
  await page.goto('/');
  await server.waitForRequestTo(USER_PLANS_PATH);
  await signOut(page);
  await releaseLateResponse(page, heldResponse);
  expect(await getSavedData(page)).not.toMatch(
    /sub_strimzo_plus|(isPremiumUser|userHasPurchasedSubscription)\W+true/,
  );
});

test('ignores recommendations that arrive after the user signs out', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  const recommendation = { _id: 'p', strimzo_id: 'p', name: 'Only For Asha', content_type: 'movie' };
  const path = 'content/v2.1/mobile/re/filter/foryou';
  const body = { result: [recommendation], currentPage: 1, nextPage: 0 };
  const heldResponse = await server.override({ path, auth: USER_TOKEN, body, hold: true });
  await signIn(page, server);
  await openHome(page);
  await server.waitForRequestTo(path);
  await signOut(page);
  await releaseLateResponse(page, heldResponse);
  // Go offline, because the guest's own recommendations would otherwise soon replace the late ones.
  await device((phone) => phone.network.set('none'));
  await tab(page, 'Home').click();
  await expect(text(page, 'Trending Today')).toBeVisible();
  await expect(text(page, recommendation.name)).toHaveCount(0);
  clearConsoleErrors(consoleErrors);
});

for (const [buttonName, path] of [
  ['Like', 'content/v3/mobile/like/add-like'],
  ['Add to watchlist', 'content/v3/mobile/watchlist/add-watchlist'],
])
  test(`ignores a response to "${buttonName}" that arrives after the user signs out`, async ({
    page,
    server,
  }) => {
    await signIn(page, server);
    const heldResponse = await server.override({ path, hold: true });
    await page.goto('/');
    await tab(page, 'For You').click();
    await feed(page).getByRole('button', { name: buttonName, exact: true }).first().click();
    const { movie_pref, show_pref, sport_pref } = (await server.waitForRequestTo(path)).body as Record<
      string,
      string
    >;
    await signOut(page);
    await releaseLateResponse(page, heldResponse);
    const lists = await page.evaluate(() => [localStorage.userProfile, localStorage.watchlist].join());
    expect(lists).not.toContain(movie_pref ?? show_pref ?? sport_pref);
  });

test.describe('on slow mobile data', () => {
  test.use({ hasRequestTimeouts: true });

  test('waits longer for responses after a request has timed out', async ({ page, server, device }) => {
    await page.clock.install();
    await openHome(page);
    const path = 'content/v3.1/mobile/movie/seo/url';
    const heldResponse = await server.override({ path, hold: true });
    // Never respond to other requests, because a quick response would restore the usual timeout.
    await page.route(/\/(content|recommend|geo)\/(?!v3\.1\/mobile\/movie\/seo)/, () => {});
    await device((phone, link) => phone.links.open(link), `${SITE}movie/film/teesri-ghanti`);
    await server.waitForRequestTo(path);
    await page.clock.runFor(10_000);
    await server.clearRequests();
    await button(page, 'Try Again').click();
    await expect(button(page, 'Try Again')).toHaveCount(0);
    await server.waitForRequestTo(path);
    await page.clock.runFor(50_000);
    await heldResponse.release();
    await expect(text(page, 'Teesri Ghanti').first()).toBeVisible();
  });
});
