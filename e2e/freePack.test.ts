import { titles } from '../sample-server/catalogue/titles.mjs';
import { expect, pressBackKey, removeErrorsWithCode, startWithLink, test } from './app';
import {
  buttonMatching,
  expectPlanCoverage,
  openPlan,
  pressPlanTile,
  purchaseConfirmation,
  USER_PLANS_PATH,
} from './plans';
import { heading, text } from './screen';
import { setUserPlan, signIn, USER_ID } from './signIn';

const FREE_PACK_PATH = 'content/v4.1/mobile/ott-trial';
/** Only the free pack and Max Pack include this film. */
const film = titles.find(({ name }) => name === 'Tamasha Talkies')!;

test('activates the free pack even if the response is lost', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await signIn(page, server);
  await openPlan(page, 'strimzo_one', 'Strimzo One');
  await expect(text(page, 'Ends automatically. No need to cancel.')).toBeVisible();
  await page.route('**/mobile/ott-trial', async (route) => {
    await route.fetch();
    await route.abort();
  });
  await buttonMatching(page, 'Try for Free').click();
  await expect(page.getByText('Your free trial pack is activated successfully!')).toBeVisible();
  expect((await server.waitForRequestTo(FREE_PACK_PATH)).body).toMatchObject({ cellNumber: '919800000001' });
  await buttonMatching(page, 'Start Watching').click();
  await expect(page.getByText(/DAYS TO GO/).filter({ visible: true })).toBeVisible();
  // The free pack doesn't count as a paid plan, so the tile says "Buy Plan" instead of "Upgrade Plan".
  await pressPlanTile(page, 'Buy Plan');
  await expect(buttonMatching(page, /^Max Pack/)).toBeVisible();
  await device((phone) => phone.links.open('strimzo://mysubscription/'));
  await expect(text(page, /^Ends on/)).toBeVisible();
  await buttonMatching(page, 'Manage Subscription').click();
  await expect(text(page, /^You can watch until/)).toBeVisible();
  await openPlan(page, 'strimzo_plus');
  await buttonMatching(page, 'View All Plans').click();
  await expect(buttonMatching(page, /Mini Pack/)).toBeVisible();
  await expect(buttonMatching(page, /Strimzo One/)).toHaveCount(0);
  removeErrorsWithCode(consoleErrors, 'ERR_FAILED');
});

for (const isGuest of [false, true])
  test(
    `returns ${isGuest ? 'a guest' : 'a signed-in user'} to the film after they activate the free pack`,
    { tag: isGuest ? '@main' : [] },
    async ({ page, server }) => {
      if (!isGuest) await signIn(page, server);
      await startWithLink(page, `movie/film/${film.seo_url}`);
      await buttonMatching(page, /^Subscribe to Watch/).click();
      await expect(buttonMatching(page, /Subscribe Now/)).toHaveText([/^Strimzo One/, /^Max Pack/]);
      await buttonMatching(page, /^Strimzo One/).click();
      await expectPlanCoverage(page, 'Strimzo One', 'includes Tamasha Talkies');
      await buttonMatching(page, 'Try for Free').click();
      if (isGuest) {
        // Phone keyboards add a space after autocompleting.
        await page.getByPlaceholder('Email id').fill('asha@example.in ');
        await page.getByPlaceholder('10 Digits Mobile No').fill('9800000042');
        await expect(buttonMatching(page, 'Proceed')).toBeDisabled();
        await page.getByPlaceholder('Your full name').fill('Asha');
        await buttonMatching(page, 'Proceed').click();
        const { code } = await server.waitForCodeMessage();
        await page.getByLabel('Enter OTP').fill(code);
        await buttonMatching(page, 'Verify OTP').click();
      }
      await expect(heading(page, 'Tamasha Talkies')).toBeVisible();
      await expect(buttonMatching(page, /^Play/)).toBeVisible();
    },
  );

test('offers another plan if a guest has already had the free pack', async ({
  page,
  server,
  consoleErrors,
}) => {
  await server.control('PUT', 'accounts/919800000043', { clientId: USER_ID, name: 'Asha' });
  await setUserPlan(server, { plan: 'strimzo_one', status: 'cancelled' });
  await startWithLink(page, `movie/film/${film.seo_url}`);
  await buttonMatching(page, /^Subscribe to Watch/).click();
  await buttonMatching(page, /^Strimzo One/).click();
  await buttonMatching(page, 'Try for Free').click();
  await page.getByPlaceholder('Email id').fill('asha@example.in');
  await page.getByPlaceholder('Your full name').fill('Asha');
  await page.getByPlaceholder('10 Digits Mobile No').fill('9800000043');
  await buttonMatching(page, 'Proceed').click();
  await page.getByLabel('Enter OTP').fill((await server.waitForCodeMessage()).code);
  await buttonMatching(page, 'Verify OTP').click();
  await expect(heading(page, 'Strimzo One')).toBeVisible();
  await expect(
    text(page, 'You can get Strimzo One only once, and only if you don’t have a plan.').first(),
  ).toBeVisible();
  await buttonMatching(page, 'View All Plans').filter({ visible: true }).click();
  await buttonMatching(page, /^Max Pack/).click();
  await expectPlanCoverage(page, 'Max Pack', 'includes Tamasha Talkies');
  removeErrorsWithCode(consoleErrors, '409');
});

for (const [user, endedPlan, platform] of [
  ['a user who has already had the free pack', 'strimzo_one', 'android'],
  ['a guest on an iPhone', '', 'ios'],
])
  test(`skips the list of plans for ${user} if only one is available`, async ({ page, server }) => {
    if (endedPlan) await signIn(page, server, { plan: endedPlan, status: 'cancelled' });
    await startWithLink(page, `movie/film/${film.seo_url}`, `&platform=${platform}`);
    await buttonMatching(page, /^Subscribe to Watch/).click();
    await expect(heading(page, 'Max Pack')).toBeVisible();
    await expectPlanCoverage(page, 'Max Pack', 'includes Tamasha Talkies');
  });

test("doesn't offer a second free pack", async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_one', status: 'cancelled' });
  await openPlan(page, 'strimzo_one', 'Strimzo One');
  await expect(
    text(page, 'You can get Strimzo One only once, and only if you don’t have a plan.'),
  ).toBeVisible();
  await expect(buttonMatching(page, 'Try for Free')).toHaveCount(0);
  await buttonMatching(page, 'View All Plans').click();
  await expect(buttonMatching(page, /^Mini Pack/)).toBeVisible();
  await expect(buttonMatching(page, /^Strimzo One/)).toHaveCount(0);
});

test("doesn't announce the free pack after the user buys a paid plan", async ({ page, server, device }) => {
  await signIn(page, server);
  await openPlan(page, 'strimzo_one', 'Strimzo One');
  const heldActivationResponse = await server.override({ path: FREE_PACK_PATH, hold: true });
  await buttonMatching(page, 'Try for Free').click();
  await server.waitForRequestTo(FREE_PACK_PATH);
  await device((phone) => phone.links.open('strimzo://plans/strimzo_plus'));
  await expect(heading(page, 'Plus Pack')).toBeVisible();
  await heldActivationResponse.release();
  await expect(text(page, /Plus Pack replaces your Strimzo One/)).toBeVisible();
  await buttonMatching(page, /^Subscribe/)
    .filter({ visible: true })
    .click();
  await buttonMatching(page, 'Pay with UPI').click();
  await expect(purchaseConfirmation(page)).toBeVisible();
  await page.waitForTimeout(1000);
  await expect(text(page, /free trial pack is activated/)).toHaveCount(0);
});

test("activates the free pack even if the user's plans can't be loaded, and shows it later", async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await signIn(page, server);
  await openPlan(page, 'strimzo_one', 'Strimzo One');
  await server.waitForRequestTo(USER_PLANS_PATH);
  await server.override({ path: FREE_PACK_PATH, status: 503, times: 1 });
  await buttonMatching(page, 'Try for Free').click();
  await expect(text(page, /^Oops! Something went wrong/)).toBeVisible();
  const plansOutage = await server.override({ path: USER_PLANS_PATH, status: 503 });
  await buttonMatching(page, 'Try for Free').click();
  await buttonMatching(page, 'My Subscription').click();
  await expect(text(page, 'You have subscribed to Strimzo One.')).toBeVisible();
  await pressBackKey(device);
  await plansOutage.undo();
  await expect(page.getByText(/DAYS TO GO/).filter({ visible: true })).toBeVisible();
  await expect(text(page, /free trial pack is activated/)).toHaveCount(0);
  removeErrorsWithCode(consoleErrors, '503');
});

test(
  "opens links to plans while the user's free pack is still loading",
  { tag: '@main' },
  async ({ page, server }) => {
    await signIn(page, server, { plan: 'strimzo_one' });
    await server.override({ path: USER_PLANS_PATH, delay: 3000 });
    await openPlan(page, 'strimzo_plus');
    await startWithLink(page, 'strimzo://mysubscription/');
    await expect(text(page, /^Ends on/)).toBeVisible();
  },
);
