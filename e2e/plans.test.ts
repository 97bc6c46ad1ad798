import type { Page } from '@playwright/test';
import { matches } from '../sample-server/catalogue/sports.mjs';
import { plans, planWithCode } from '../sample-server/catalogue/plans.mjs';
import { titleCard, titles } from '../sample-server/catalogue/titles.mjs';
import { subscriptionTo } from '../sample-server/content/plans.mjs';
import {
  expect,
  forgetRefusals,
  openHome,
  SITE,
  SOON,
  startWithLink,
  test,
  type AskDevice,
  type SampleServer,
} from './app';
import { busySign, expectLines, heading, openMe, openTab, scrollTo, tab, text } from './screen';
import { buyAsGuest, BUYING_GUEST, holdPlan, signIn, signOut, USER } from './signIn';

const PLANS = 'content/v4.1/mobile/plansubscribe/getusersubscription';
const CATALOGUE = 'content/v2.1/web/subscriptionplans/getplans';
const ORDER = 'content/v4.1/web/plansubscribe/subscribeplan';
const REPORT = 'content/v4.1/web/plansubscribe/subscribeplancallback';
const CANCELLATION = 'content/v4.1/web/plansubscribe/cancelsubscription';
const FREE_PACK = 'content/v4.1/mobile/ott-trial';
const FILM = 'movie/film/teesri-ghanti';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const sheet = (page: Page) => page.getByRole('dialog', { name: 'Strimzo' });
const appStore = (page: Page) => page.getByRole('dialog', { name: 'App Store' });
/** The news stands on every open page that tells it. */
const bought = (page: Page) =>
  page.getByText('You have successfully subscribed to').filter({ visible: true }).first();

/** Opens a plan by its link, for somebody whose number is known. */
async function openPlan(page: Page, path: string, name = 'Plus Pack') {
  await startWithLink(page, `strimzo://plans/${path}`);
  await expect(page.getByRole('heading', { name, exact: true })).toBeVisible();
}

/** The same for somebody who has signed in. */
async function openPlusPack(page: Page, server: SampleServer) {
  await signIn(page, server);
  await openPlan(page, 'strimzo_plus');
}

/** What the measuring services hear of somebody on their way to a plan, or away from it. */
const stepsToPlan = (device: AskDevice) =>
  device(({ analytics }) => analytics.firebase.filter(({ name }) => name?.startsWith('subscription_')));

async function pay(page: Page) {
  await button(page, /^Subscribe/).click();
  await button(page, 'Pay with UPI').click();
}

/** It is the last one beside the services of Premium. */
async function pressPlanTile(page: Page, name: string) {
  await button(page, 'ZEE5').filter({ visible: true }).hover();
  await page.mouse.wheel(3000, 0);
  await button(page, name).click();
}

/** From the page of one's own plans. */
async function cancelMembership(page: Page) {
  await button(page, 'Manage Subscription').click();
  await button(page, 'Cancel Membership').click();
  await button(page, 'Cancel Membership').last().click();
  await button(page, 'Yes').click();
}

test(
  'a plan from the list is bought once, and opens its titles at once',
  { tag: '@main' },
  async ({ page, server, device }) => {
    await signIn(page, server);
    await startWithLink(page, 'strimzo://plans/');
    await button(page, /Plus Pack/).click();
    const subscribe = button(page, /^Subscribe.*799/);
    // The second tap comes before the page of the payment covers the first.
    await subscribe.dblclick();
    await expect(sheet(page)).toContainText('₹799.00');
    await expect(sheet(page)).toContainText('Plus Pack · 919800000001');
    await button(page, 'Pay with UPI').click();
    await expect(bought(page)).toBeVisible();
    await expect(bought(page).locator('..')).toContainText('Plus Pack');
    await expect(text(page, 'Sit back, relax and binge on')).toBeVisible();
    // Once read, it is no news any more.
    await tab(page, 'Home').click();
    await tab(page, 'Premium').click();
    await pressPlanTile(page, 'Upgrade Plan');
    await expect(text(page, /^Max Pack replaces your Plus Pack/)).toBeVisible();
    await device((phone) => phone.backKey.press());
    await expect(text(page, 'Sit back, relax and binge on')).toHaveCount(0);
    expect(await server.requests(ORDER)).toHaveLength(1);
    expect(await stepsToPlan(device)).toMatchObject([
      { name: 'subscription_plan_selected', params: { eventValue: 'strimzo_plus' } },
      { name: 'subscription_payment_initiated', params: { eventLabel: 'strimzo_plus' } },
    ]);

    await startWithLink(page, FILM);
    await expect(button(page, /^Play/)).toBeVisible();
  },
);

test('whoever compares plans reads what each brings, costs and saves', async ({ page, device }) => {
  const opened = () => device((phone) => phone.inAppBrowser.opened.at(-1));
  const shareOf = async (place: Page) => {
    await button(place, 'Share').filter({ visible: true }).click();
    await button(place, 'Cancel').click();
    return device((phone) => phone.shares.at(-1)?.message);
  };
  await startWithLink(page, 'strimzo://plans/');
  const [free, ...others] = plans;
  await expectLines(page, [
    ...[free.name, free.description, 'Free', 'for 30 days', 'FREE TRIAL'],
    ...others.flatMap(({ name, description, providers, discount, plan_discount, recommended_plan }) => [
      ...[name, description],
      // There is room for eight logos.
      ...(providers.length > 8 ? [`+${providers.length - 8}`] : []),
      ...[`${plan_discount.price_after_discount}`, `Save upto ₹${discount}`],
      ...(recommended_plan ? ['RECOMMENDED'] : []),
    ]),
  ]);
  expect(await shareOf(page)).toMatch(/\/plans\/$/);

  await button(page, /^Plus Pack/).click();
  await expectLines(page, [
    ...['Plus Pack', 'With Plus Pack', '- Zee5 can be streamed on a single screen only'],
    ...['- Gujarati content from ShemarooMe is not included', 'Renews until you cancel.'],
    ...['799', 'Save upto ₹400'],
  ]);
  for (const { name } of planWithCode('strimzo_plus')!.providers)
    await expect(button(page, name).filter({ visible: true })).toHaveCount(1);
  expect(await shareOf(page)).toMatch(/\/plans\/strimzo_plus$/);
  for (const [name, address] of [
    [/Terms & Conditions/, '/site/agreement'],
    [/FAQ/, '/site/faq'],
  ] as const) {
    await page.getByRole('link', { name }).click();
    await expect.poll(opened).toContain(address);
    await device((phone) => phone.backKey.press());
  }

  await device((phone) => phone.backKey.press());
  await button(page, 'Back').click();
  await expect(openTab(page, 'Premium')).toBeVisible();
});

test('whoever looks far down Home is offered the plans, until they wave that away', async ({
  page,
  device,
}) => {
  const offer = text(page, /^Introducing bundled subscription plans/);
  await openHome(page);
  await scrollTo(page, text(page, 'Our Partners'));
  await expect(offer).toBeInViewport();
  await button(page, /^Starts.*349/).click();
  await expect(button(page, /^Mini Pack.*349/)).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(offer).not.toBeInViewport();
});

test('a good plan plays its titles also where the server names an ended one before it', async ({
  page,
  server,
}) => {
  await signIn(page, server);
  const [ended, good] = ['strimzo_mini', 'strimzo_plus'].map((code) => subscriptionTo(planWithCode(code)));
  await server.control('PUT', `people/${USER}`, { plans: [{ ...ended, status: 'cancelled' }, good] });
  await startWithLink(page, FILM);
  await expect(button(page, /^Play/)).toBeVisible();
});

test(
  'whoever buys a plan for a title is back at the title and its service, and can play it',
  { tag: '@main' },
  async ({ page, server, device }) => {
    await signIn(page, server);
    const { seo_url, strimzo_id, where_to_watch } = titles.find(({ name }) => name === 'Teesri Ghanti')!;
    const service = where_to_watch[1].provider._id;
    await page.goto(`/?push=strimzo://movie/${service}/${seo_url}`);
    await button(page, /Subscribe to Watch/).click();
    await button(page, /Plus Pack/).click();
    await button(page, /^Subscribe.*799/).click();
    await button(page, 'Pay with UPI').click();
    await expect(bought(page)).toBeVisible();
    await button(page, 'Close').click();
    await expect(bought(page)).toHaveCount(0);
    await expect(page.getByRole('heading', { name: 'Teesri Ghanti' })).toBeVisible();
    await expect(button(page, /^Play/)).toBeVisible();
    const asked = await server.requests('content/v3.1/mobile/movie/seo/url');
    expect(asked.map(({ query }) => query.provider_id)).toEqual([service, service]);
    const [start] = await stepsToPlan(device);
    expect(start).toMatchObject({
      name: 'subscription_journey_started',
      params: { eventAction: '/moviedetails', eventValue: strimzo_id },
    });
  },
);

test(
  'back leads through the plans and services that somebody has compared',
  { tag: '@main' },
  async ({ page, device }) => {
    await page.goto('/');
    await button(page, 'ZEE5').click();
    await button(page, /GET ZEE5/).click();
    await button(page, 'View All Plans').click();
    await button(page, /Max Pack/).click();
    await button(page, 'SonyLIV').filter({ visible: true }).click();
    await expect(heading(page, 'SonyLIV')).toBeVisible();

    const back = () => device((phone) => phone.backKey.press());
    await back();
    await expect(heading(page, 'Max Pack')).toBeVisible();
    await back();
    await expect(button(page, /Max Pack/)).toBeVisible();
    await back();
    await expect(heading(page, 'Mini Pack')).toBeVisible();
    await back();
    await expect(heading(page, 'ZEE5')).toBeVisible();
  },
);

/** The page of a plan says whether it plays what somebody wants. The list below it can still be in sight. */
async function readOnPlan(page: Page, plan: string, verdict: string) {
  await expect(heading(page, plan)).toBeVisible();
  await expect(text(page, `${plan} ${verdict}.`).last()).toBeVisible();
}

test('whoever compares all plans for a film reads on each whether it plays it, wherever they look', async ({
  page,
  device,
}) => {
  const NAME = 'Jugni Express';
  const film = titles.find(({ name }) => name === NAME)!;
  const back = () => device((phone) => phone.backKey.press());
  await startWithLink(page, `movie/film/${film.seo_url}`);
  await button(page, /Choose from 2 packs/).click();
  const cards = button(page, /Subscribe Now/).filter({ visible: true });
  const fitting = ['Stadium Pack', 'Max Pack'];
  await expect(cards).toContainText(fitting);
  await button(page, 'View All Plans').click();
  const others = plans.map((plan) => plan.name).filter((plan) => !fitting.includes(plan));
  await expect(cards).toContainText([...fitting, ...others]);
  await button(page, /^Mini Pack/).click();
  await readOnPlan(page, 'Mini Pack', `does not play ${NAME}`);

  // The way goes on through a service that has nothing to do with the film, and its plans.
  await button(page, 'ZEE5').filter({ visible: true }).click();
  await button(page, /GET ZEE5/).click();
  await readOnPlan(page, 'Mini Pack', `does not play ${NAME}`);
  await back();
  await back();
  await button(page, 'View All Plans').filter({ visible: true }).click();
  await button(page, /^Max Pack/).click();
  await readOnPlan(page, 'Max Pack', `plays ${NAME}`);

  // Messages can praise others meanwhile.
  await device((phone) => phone.links.open('strimzo://plans/strimzo_plus/BARISH'));
  await readOnPlan(page, 'Plus Pack', `does not play ${NAME}`);
  await button(page, 'View All Plans').click();
  await device((phone) => phone.links.open('strimzo://plans/strimzo_sports'));
  await readOnPlan(page, 'Stadium Pack', `plays ${NAME}`);
});

test('whoever compares all plans for a match on an iPhone, and buys one that plays it, is back at it', async ({
  page,
  server,
}) => {
  const [, , live] = matches;
  await signIn(page, server, { plan: 'strimzo_plus', status: 'cancelled' });
  await startWithLink(page, `sports/cricket/match/${live.strimzo_id}`, '&platform=ios');
  await button(page, /^Subscribe to Watch/).click();
  await button(page, 'View All Plans').click();
  await button(page, /^Plus Pack/).click();
  await readOnPlan(page, 'Plus Pack', `does not play ${live.name}`);
  await button(page, 'View All Plans').click();
  await button(page, /^Stadium Pack/).click();
  await readOnPlan(page, 'Stadium Pack', `plays ${live.name}`);
  await button(page, /^Subscribe/).click();
  await appStore(page).getByRole('button', { name: 'Subscribe' }).click();
  await expect(heading(page, live.name)).toBeVisible();
  await expect(button(page, /^Play/)).toBeVisible();
});

test('on an iPhone, a cheaper plan that plays a series says that it has to wait for the present one', async ({
  page,
  server,
}) => {
  const series = titles.find(({ name }) => name === 'Raat Pali')!;
  await signIn(page, server, { plan: 'strimzo_sports' });
  await startWithLink(page, `show/${series.seo_url}`, '&platform=ios');
  await button(page, /^Upgrade the Plan to Watch/).click();
  await button(page, 'View All Plans').click();
  await button(page, /^Mini Pack/).click();
  await readOnPlan(page, 'Mini Pack', 'plays Raat Pali');
  await expect(text(page, /^The App Store starts Mini Pack only when your Stadium Pack/)).toBeVisible();
});

test('on an iPhone, a plan that is not renewed can be renewed with Apple, and is not sold anew', async ({
  page,
  server,
  device,
}) => {
  await signIn(page, server, { plan: 'strimzo_max' });
  await holdPlan(server, { plan: 'strimzo_max', status: 'non_renewing' });
  await startWithLink(page, 'strimzo://mysubscription/', '&platform=ios');
  await button(page, 'View All Plans').click();
  await button(page, /^Max Pack/).click();
  await expect(
    text(page, /^You have Max Pack until \d\d \w+ \d{4}\..*buy it again when it has ended/),
  ).toBeVisible();
  await expect(button(page, /^Subscribe/)).toHaveCount(0);
  await button(page, 'Open Apple Account').click();
  expect(await device((phone) => phone.links.opened.at(-1))).toContain('apps.apple.com/account');
});

test('"Subscribe To Watch" on a card offers the plans that have the title, and then the others', async ({
  page,
  server,
}) => {
  const film = titles.find(({ name }) => name === 'Tamasha Talkies')!;
  await server.override({
    path: 'content/v2.1/mobile/re/filter/foryou',
    body: { result: [titleCard(film)] },
  });
  await page.goto('/');
  await page.getByRole('tab', { name: 'For You' }).click();
  await page.getByTestId('feed').getByRole('button', { name: 'Subscribe to watch' }).click();
  const cards = button(page, /Subscribe Now/).filter({ visible: true });
  await expect(cards).toHaveText([/^Strimzo One/, /^Max Pack/]);
  await button(page, 'View All Plans').click();
  await expect(cards).toHaveCount(plans.length);
});

test('the coupon of a link is in the price that is charged, for this plan alone', async ({
  page,
  server,
  device,
}) => {
  await signIn(page, server);
  await openPlan(page, 'strimzo_plus/BARISH');
  await expect(page.getByText('Code BARISH applied! (– ₹160)')).toBeVisible();
  await button(page, 'View All Plans').click();
  await button(page, /Max Pack/).click();
  await expect(button(page, /^Subscribe.*1799/)).toBeVisible();
  await expect(page.getByText('Code BARISH')).toHaveCount(0);

  await button(page, 'Apply Coupon').click();
  await expect(text(page, 'It makes your Max Pack cheaper.')).toBeVisible();
  await page.getByLabel('Coupon code').fill('SUNSHINE');
  await button(page, 'Apply').click();
  await expect(page.getByText('This coupon code is not valid.')).toBeVisible();
  await expect(text(page, 'Try another coupon')).toBeVisible();
  await page.getByLabel('Coupon code').fill('BARISH');
  await expect(page.getByText('This coupon code is not valid.')).toHaveCount(0);
  await device((phone) => phone.network.set('none'));
  await button(page, 'Apply').click();
  await expect(text(page, 'Please try again')).toBeVisible();
  await device((phone) => phone.network.set('wifi'));
  await button(page, 'Apply').click();
  await expect(button(page, /^Subscribe.*1439/)).toBeVisible();
  await button(page, 'View All Plans').click();
  await expect(button(page, /^Plus Pack.*639/)).toBeVisible();
  await button(page, /^Max Pack.*1439/).click();
  await button(page, /^Subscribe.*1439/).click();
  await expect(sheet(page)).toContainText('₹1,439.00');
  await button(page, 'Pay with card').click();
  await expect(bought(page)).toBeVisible();
});

test('a coupon is for the plan of a link, also when it comes while one is typed', async ({
  page,
  server,
  device,
}) => {
  await signIn(page, server);
  await openPlan(page, 'strimzo_mini', 'Mini Pack');
  await button(page, 'Apply Coupon').click();
  await device((phone) => phone.links.open('strimzo://plans/strimzo_plus'));
  await expect(heading(page, 'Plus Pack')).toBeVisible();
  await button(page, 'Apply Coupon').filter({ visible: true }).click();
  await page.getByLabel('Coupon code').filter({ visible: true }).fill('BARISH');
  await page.keyboard.press('Enter');
  await expect(button(page, /^Subscribe.*639/)).toBeVisible();
});

test('whoever closes the payment, or whose payment fails, is back at the plan and can try again', async ({
  page,
  server,
}) => {
  await openPlusPack(page, server);
  for (const [choice, news] of [
    ['Cancel', 'You have not paid, and nothing was charged.'],
    ['Let the payment fail', 'Payment failed'],
  ]) {
    await button(page, /^Subscribe/).click();
    await button(page, choice).click();
    await expect(page.getByText(news)).toBeVisible();
  }
  expect(await server.requests(REPORT)).toHaveLength(0);
  await pay(page);
  await expect(bought(page)).toBeVisible();
});

test('another price than the one shown is charged only when somebody agrees', async ({ page, server }) => {
  await openPlusPack(page, server);
  await server.override({
    path: ORDER,
    body: { data: { order_id: 'dearer', amount: 89900, currency: 'INR' } },
  });
  await button(page, /^Subscribe/).click();
  await expect(page.getByText('Plus Pack now costs ₹899. Nothing has been charged yet.')).toBeVisible();
  await expect(sheet(page)).toHaveCount(0);
  await button(page, 'Not Now').click();
  await button(page, /^Subscribe.*899/).click();
  await expect(sheet(page)).toContainText('₹899.00');
});

test('a coupon that the order does not take is gone after "Not Now"', async ({ page, server }) => {
  await signIn(page, server);
  await openPlan(page, 'strimzo_plus/BARISH');
  await server.override({
    path: ORDER,
    body: { data: { order_id: 'no-coupon', amount: 79900, currency: 'INR' } },
  });
  await button(page, /^Subscribe.*639/).click();
  await button(page, 'Not Now').click();
  await expect(button(page, /^Subscribe.*799/)).toBeVisible();
  await expect(button(page, 'Apply Coupon')).toBeVisible();
});

test('nobody pays without the coupon of the link that is still being checked', async ({ page, server }) => {
  await signIn(page, server);
  const check = await server.override({ path: 'content/v3.1/mobile/coupon/apply', hold: true });
  await openPlan(page, 'strimzo_plus/BARISH');
  await expect(button(page, /^Subscribe/)).toBeDisabled();
  await check.release();
  await button(page, /^Subscribe/).click();
  await expect(sheet(page)).toContainText('₹639.00');
});

test('the coupon of a link outlasts a moment without its server, and a look at all plans', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await signIn(page, server);
  await server.override({ path: 'content/v3.1/mobile/coupon/apply', status: 503, times: 1 });
  await openPlan(page, 'strimzo_plus/BARISH');
  await expect(text(page, 'Checking code BARISH')).toBeVisible();
  await expect(button(page, /^Subscribe.*639/)).toBeVisible();
  await button(page, 'View All Plans').click();
  await button(page, /^Plus Pack.*639/).click();
  await expect(button(page, /^Subscribe.*639/)).toBeVisible();

  // Whoever does not want to wait for it can go on without.
  await device((phone) => phone.network.set('none'));
  await device((phone) => phone.links.open('strimzo://plans/strimzo_max/BARISH'));
  await button(page, 'Remove').filter({ visible: true }).click();
  await expect(button(page, /^Subscribe.*1799/)).toBeEnabled();
  await device((phone) => phone.links.open('strimzo://plans/strimzo_max/BARISH'));
  await device((phone) => phone.network.set('wifi'));
  await expect(button(page, /^Subscribe.*1439/)).toBeVisible();
  forgetRefusals(consoleErrors, '503');
});

test('a payment that the server does not know buys nothing', async ({ page, server, consoleErrors }) => {
  await openPlusPack(page, server);
  await server.override({
    path: ORDER,
    body: { data: { order_id: 'invented', amount: 79900, currency: 'INR' } },
  });
  await pay(page);
  await expect(page.getByText('The payment was not accepted')).toBeVisible();
  await expect(page.getByText(/invented could not be confirmed.*help@strimzo.example/)).toBeVisible();
  await button(page, 'Back to the Plan').click();
  await expect(button(page, /^Subscribe/)).toBeVisible();
  forgetRefusals(consoleErrors, '402');
});

test('a payment that could not be reported is reported again, and nobody pays twice', async ({
  page,
  server,
  consoleErrors,
}) => {
  await openPlusPack(page, server);
  const outage = await server.override({ path: REPORT, status: 503 });
  await pay(page);
  await expect(page.getByText('Your payment is safe')).toBeVisible();
  await expect(text(page, /help@strimzo\.example about the payment pay_\w+\.$/)).toBeVisible();
  await button(page, 'Go On Browsing').click();

  // The app is closed and opened again, and the server is still away.
  await openPlan(page, 'strimzo_plus');
  await button(page, /^Subscribe/).click();
  await expect(page.getByText('Your payment is safe')).toBeVisible();
  await button(page, 'Check Again').click();
  await expect(page.getByText('Checking...')).toBeVisible();
  await expect(page.getByText('Your payment is safe')).toBeVisible();
  await outage.undo();
  await expect(bought(page)).toBeVisible(SOON);
  expect(await server.requests(ORDER)).toHaveLength(1);
  forgetRefusals(consoleErrors, '503');
});

test('a payment counts as accepted when only the answer to its first report was lost', async ({
  page,
  server,
  consoleErrors,
}) => {
  await openPlusPack(page, server);
  await page.route(`**/${REPORT}`, async (route) => {
    await route.fetch();
    await server.override({ path: REPORT, status: 409, body: { message: 'Reported already' } });
    await route.abort();
    await page.unroute(`**/${REPORT}`);
  });
  await pay(page);
  await expect(bought(page)).toBeVisible();
  consoleErrors.length = 0;
});

test('a plan that was paid without the app hearing of it is there, and not sold again', async ({
  page,
  server,
  consoleErrors,
}) => {
  await openPlusPack(page, server);
  await holdPlan(server, { plan: 'strimzo_plus' });
  await button(page, /^Subscribe/).click();
  await expect(page.getByText('You have Plus Pack already.')).toBeVisible();
  await expect(page.getByRole('tab', { name: 'Premium', selected: true })).toBeVisible();
  await expect(page.getByText('Plus Pack', { exact: true }).filter({ visible: true }).first()).toBeVisible();
  await expect(sheet(page)).toHaveCount(0);
  forgetRefusals(consoleErrors, '409');
});

test('whoever does not want to wait for the price is back at the plan, and pays nothing later', async ({
  page,
  server,
  device,
}) => {
  await openPlusPack(page, server);
  const order = await server.override({ path: ORDER, hold: true });
  await button(page, /^Subscribe/).click();
  await server.requestTo(ORDER);
  await device((phone) => phone.backKey.press());
  await expect(heading(page, 'Plus Pack')).toBeVisible();
  await order.release();
  await page.waitForTimeout(1000);
  await expect(sheet(page)).toHaveCount(0);
  await order.undo();
  await button(page, /^Subscribe/).click();
  await expect(sheet(page)).toContainText('₹799.00');
});

test('a payment that is confirmed late takes nobody away from what they watch meanwhile', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await openPlusPack(page, server);
  const outage = await server.override({ path: REPORT, status: 503 });
  await pay(page);
  await expect(page.getByText('Your payment is safe')).toBeVisible();
  await device((phone, link) => phone.links.open(link), SITE + FILM);
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
  await outage.undo();
  await expect(button(page, /^Play/)).toBeVisible(SOON);
  await device((phone) => phone.backKey.press());
  await expect(bought(page)).toBeVisible();
  forgetRefusals(consoleErrors, '503');
});

test(
  'somebody with a plan takes a bigger one, and gives it up',
  { tag: '@main' },
  async ({ page, server, device }) => {
    await signIn(page, server, { plan: 'strimzo_mini' });
    await startWithLink(page, 'strimzo://mysubscription/');
    const exchange = page.getByText(/Plus Pack replaces your Mini Pack/).filter({ visible: true });
    await expect(exchange).toBeVisible();
    await expect(text(page, /^Upgrade your plan.*₹799$/i)).toBeVisible();
    await expectLines(page, [
      ...['Mini Pack', 'Active', 'Manage Subscription'],
      ...['Plus Pack', '₹799 per yr', planWithCode('strimzo_plus')!.description, 'Upgrade Now'],
      ...['Max Pack', '₹1799 per yr', planWithCode('strimzo_max')!.description, 'Upgrade Now'],
    ]);
    // It costs more, and has nothing of what is there.
    await expect(page.getByText('Stadium Pack', { exact: true })).toHaveCount(0);
    await button(page, 'Upgrade Now').first().click();
    await expect(button(page, /^Subscribe.*799/)).toBeVisible();
    await device((phone) => phone.backKey.press());
    await button(page, 'Upgrade Now').first().click();
    await expect(exchange).toBeVisible();
    await button(page, /^Subscribe.*799/).click();
    await expect(exchange).toBeVisible();
    await button(page, 'Pay ₹799').click();
    await button(page, 'Pay with UPI').click();
    await expect(page.getByText('You have successfully upgraded to').first()).toBeVisible();

    await device((phone) => phone.links.open('strimzo://mysubscription/'));
    await cancelMembership(page);
    await expect(page.getByText('Your membership has been cancelled.')).toBeVisible();
    const { plans } = await server.control<{ plans: { name: string; status: string }[] }>(
      'GET',
      `people/${USER}`,
    );
    expect(plans.map(({ name, status }) => `${name} ${status}`)).toEqual([
      'Plus Pack non_renewing',
      'Mini Pack cancelled',
    ]);
  },
);

test('whoever takes a bigger plan than the one of an iPhone hears that Apple goes on charging, and can end that', async ({
  page,
  server,
  device,
}) => {
  const ofApple = { ...subscriptionTo(planWithCode('strimzo_mini')), subscription_id: 'sub_apple_7' };
  const warning = text(page, /^If you bought (Mini Pack|it) on an iPhone, Apple goes on charging you/);
  await signIn(page, server, { plan: 'strimzo_mini' });
  await server.control('PUT', `people/${USER}`, { plans: [ofApple] });
  await startWithLink(page, 'strimzo://mysubscription/');
  await expect(warning).toBeVisible();
  await button(page, 'Upgrade Now').first().click();
  await button(page, /^Subscribe.*799/).click();
  await expect(button(page, 'Pay ₹799')).toBeVisible();
  await expect(warning).toBeVisible();
  await button(page, 'Pay ₹799').click();
  await button(page, 'Pay with UPI').click();
  await expect(page.getByText('You have successfully upgraded to').first()).toBeVisible();

  // Nobody can say which of the two is Apple's.
  await device((phone) => phone.links.open('strimzo://mysubscription/'));
  await expect(warning).toHaveCount(2);
  await button(page, 'Manage Subscription').last().click();
  await button(page, 'Cancel Membership').click();
  await button(page, 'Cancel Membership').last().click();
  await button(page, 'Yes').click();
  await button(page, 'Open Apple Account').click();
  expect(await device((phone) => phone.links.opened.at(-1))).toContain('apps.apple.com/account');
  await server.control('DELETE', `people/${USER}/apple-plans`);
  await device((phone) => phone.links.open('strimzo://mysubscription/'));
  await expect(text(page, 'Not renewing')).toBeVisible();
});

test('whoever has bought a plan on an iPhone just now hears of its charges before they pay for another', async ({
  page,
  server,
}) => {
  await openPlusPack(page, server);
  const ofApple = { ...subscriptionTo(planWithCode('strimzo_mini')), subscription_id: 'sub_apple_7' };
  await server.control('PUT', `people/${USER}`, { plans: [ofApple] });
  await button(page, /^Subscribe/).click();
  await expect(text(page, /^Plus Pack replaces your Mini Pack/)).toBeVisible();
  await expect(text(page, /^If you bought Mini Pack on an iPhone, Apple goes on charging you/)).toBeVisible();
});

test('a smaller plan than the one of an iPhone plays the film for which it was bought', async ({
  page,
  server,
}) => {
  await signIn(page, server);
  const ofApple = { ...subscriptionTo(planWithCode('strimzo_sports')), subscription_id: 'sub_apple_7' };
  await server.control('PUT', `people/${USER}`, { plans: [ofApple] });
  await startWithLink(page, FILM);
  await button(page, /Upgrade the Plan to Watch/).click();
  await button(page, 'Subscribe Now').click();
  await button(page, /^Subscribe.*799/).click();
  await button(page, 'Pay ₹799').click();
  await button(page, 'Pay with UPI').click();
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
  await expect(button(page, /^Play/)).toBeVisible();
});

test('each of two good plans may be Apple’s, also when the bigger one is the older', async ({
  page,
  server,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  const [newer, older] = ['strimzo_plus', 'strimzo_sports'].map((code) => subscriptionTo(planWithCode(code)));
  const plans = [{ ...newer, purchase_date: new Date().toISOString() }, older];
  await server.control('PUT', `people/${USER}`, { plans });
  await startWithLink(page, 'strimzo://mysubscription/');
  await expect(text(page, /^If you bought it on an iPhone, Apple goes on charging you/)).toHaveCount(2);
});

test.describe('somebody has bought a smaller plan on Android, and the one of their iPhone goes on', () => {
  async function holdBoth(server: SampleServer, bought: string) {
    const [newer, older] = [bought, 'strimzo_sports'].map((code) => subscriptionTo(planWithCode(code)));
    const plans = [newer, { ...older, subscription_id: 'sub_apple_7' }];
    await server.control('PUT', `people/${USER}`, { plans });
  }

  test('they are offered no service of either, and the newer one can be cancelled', async ({
    page,
    server,
    device,
  }) => {
    await signIn(page, server, { plan: 'strimzo_plus' });
    await holdBoth(server, 'strimzo_plus');
    await openHome(page);
    await scrollTo(page, text(page, 'Upgrade your plan and start watching from more OTTs'));
    for (const [service, name] of [
      ['zee5', 'Zee'],
      ['sonyliv', 'Sony'],
    ]) {
      await device((phone, link) => phone.links.open(link), `${SITE}subscriptions/${service}/home`);
      await expect(heading(page, name)).toBeVisible();
      await expect(text(page, 'Films')).toBeVisible();
      await expect(button(page, /^Upgrade your plan/i)).toHaveCount(0);
    }

    await device((phone) => phone.links.open('strimzo://mysubscription/'));
    await expect(text(page, /^Max Pack replaces your Plus Pack as soon as you pay/)).toBeVisible();
    await expect(text(page, /^If you bought Plus Pack or Stadium Pack on an iPhone, Apple/)).toBeVisible();
    await button(page, 'Manage Subscription').first().click();
    await button(page, 'Cancel Membership').click();
    await button(page, 'Cancel Membership').last().click();
    await button(page, 'Yes').click();
    const goodbye = page.getByText('Your membership has been cancelled.');
    await expect(goodbye).toBeVisible();
    await server.forgetRequests();
    await device((phone) => phone.app.toBackground());
    await device((phone) => phone.app.toForeground());
    await server.requestTo(PLANS);
    await page.waitForTimeout(500);
    await expect(goodbye).toBeVisible();
  });

  test('on the iPhone they read that a plan between the two has to wait for the bigger one', async ({
    page,
    server,
  }) => {
    await signIn(page, server, { plan: 'strimzo_mini' });
    await holdBoth(server, 'strimzo_mini');
    await startWithLink(page, 'strimzo://mysubscription/', '&platform=ios');
    await expect(text(page, /^Max Pack replaces/)).toBeVisible();
    await expect(text(page, /^Plus Pack replaces/)).toHaveCount(0);
    await button(page, 'View All Plans').click();
    await button(page, /^Plus Pack/).click();
    await expect(text(page, /^The App Store starts Plus Pack only when your Stadium Pack/)).toBeVisible();
    await button(page, /^Subscribe/).click();
    await expect(text(page, 'You are already Subscribed with this number.')).toBeVisible();
    await expect(appStore(page)).toHaveCount(0);

    await server.control('DELETE', `people/${USER}/apple-plans`);
    await startWithLink(page, 'strimzo://mysubscription/', '&platform=ios');
    await button(page, 'View All Plans').click();
    await button(page, /^Stadium Pack/).click();
    await expect(text(page, /^You have Stadium Pack until/)).toBeVisible();
  });
});

for (const phone of ['android', 'ios'])
  test(`nobody reads that Apple goes on charging for a plan that is no longer renewed (${phone})`, async ({
    page,
    server,
  }) => {
    await signIn(page, server, { plan: 'strimzo_mini' });
    await holdPlan(server, { plan: 'strimzo_mini', status: 'non_renewing' });
    const warning = text(page, /Apple goes on charging/);
    await startWithLink(page, 'strimzo://mysubscription/', `&platform=${phone}`);
    await expect(text(page, 'Not renewing')).toBeVisible();
    await expect(button(page, 'Upgrade Now').first()).toBeVisible();
    await expect(warning).toHaveCount(0);
    await button(page, 'View All Plans').click();
    await button(page, /^Plus Pack/).click();
    await expect(text(page, /^Plus Pack replaces your Mini Pack/).last()).toBeVisible();
    await expect(warning).toHaveCount(0);
  });

for (const phone of ['android', 'ios'])
  test(`somebody with a small plan takes one that plays a film, and watches it (${phone})`, async ({
    page,
    server,
  }) => {
    await signIn(page, server, { plan: 'strimzo_mini' });
    const film = titles.find(({ name }) => name === 'Jugni Express')!;
    await startWithLink(page, `movie/film/${film.seo_url}`, `&platform=${phone}`);
    await button(page, 'Upgrade the Plan to Watch').click();

    await expect(text(page, 'Plans that play Jugni Express')).toBeVisible();
    await expect(text(page, /Stadium Pack replaces.*You will no longer have ZEE5 and Dust/)).toBeVisible();
    await expect(text(page, '₹999 per yr')).toBeVisible();
    await expect(text(page, 'Plus Pack')).toHaveCount(0);
    // Max Pack has everything of the present plan, so it comes first.
    if (phone === 'ios') {
      const [path, message] = ['subscription/*', 'Plans are not sold where you are.'];
      await server.override({ path, body: { planPurchaseAllowed: false, message }, times: 1 });
      await button(page, 'Upgrade Now').first().click();
      await expect(text(page, message)).toBeVisible();
    }
    await button(page, 'Upgrade Now').first().click();
    if (phone === 'ios') {
      await button(page, 'Go On').click();
      await appStore(page).getByRole('button', { name: 'Subscribe' }).click();
    } else {
      await button(page, /^Subscribe.*1799/).click();
      await button(page, 'Pay ₹1799').click();
      await button(page, 'Pay with UPI').click();
    }
    await expect(heading(page, 'Jugni Express')).toBeVisible();
    // SonyLIV plays its titles itself. On an iPhone without its app, the App Store has it.
    await button(page, 'Play Jugni Express').click();
    await expect(page.getByText(/\/(partner|store\/ios)\/sonyliv/)).toBeVisible();
  });

for (const phone of ['android', 'ios'])
  test(`whoever is about to pay reads for how long, and that the plan renews (${phone})`, async ({
    page,
    server,
  }) => {
    const terms: Record<string, string> = { strimzo_plus: 'Monthly', strimzo_max: 'P3M' };
    const subscriptionplans = plans.map((plan) => ({ ...plan, duration: terms[plan.plan_code] }));
    await server.override({ path: CATALOGUE, body: { subscriptionplans } });
    const renews = text(page, 'Renews until you cancel.');
    await signIn(page, server, { plan: 'strimzo_mini' });
    await startWithLink(page, 'strimzo://mysubscription/', `&platform=${phone}`);
    await expect(text(page, '₹799 per month')).toBeVisible();
    // From here, an iPhone opens the App Store.
    await expect(renews).toHaveCount(phone === 'ios' ? 2 : 0);
    await button(page, 'View All Plans').click();
    await expect(button(page, /^Stadium Pack.*999 per yr/)).toBeVisible();
    await button(page, /^Max Pack.*1799 per 3 months/).click();
    await expect(button(page, /^Subscribe.*1799 per 3 months/)).toBeVisible();
    await expect(renews).toHaveCount(1);
  });

test('on an iPhone, a bigger plan in a sale is sold to whoever has paid more for a smaller one', async ({
  page,
  server,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  const dear = { ...subscriptionTo(planWithCode('strimzo_plus')), price: 1999 };
  await server.control('PUT', `people/${USER}`, { plans: [dear] });
  await startWithLink(page, 'movie/film/jugni-express', '&platform=ios');
  await button(page, 'Upgrade the Plan to Watch').click();
  await expect(text(page, /^Max Pack replaces your Plus Pack/)).toBeVisible();
  await button(page, 'Upgrade Now').click();
  await button(page, 'Go On').click();
  await appStore(page).getByRole('button', { name: 'Subscribe' }).click();
  await expect(heading(page, 'Jugni Express')).toBeVisible();
  // There, the server ends the smaller one.
  await server.requestTo('content/v2.1/web/upgradeplan/apple');
});

test('whoever has an old plan with a service that is no longer sold is offered bigger ones', async ({
  page,
  server,
  device,
}) => {
  await startWithLink(page, 'profile');
  await page.getByPlaceholder('Enter Email or Mobile Number').last().fill('9845630713');
  await button(page, 'Continue').click();
  await button(page, 'Generate OTP').click();
  await page.getByPlaceholder('Enter password or OTP').fill((await server.newestSms('LOGIN')).code);
  await button(page, 'Sign In').click();
  await expect(openTab(page, 'Premium')).toBeVisible();
  await device((phone) => phone.links.open('strimzo://mysubscription/'));
  for (const plan of ['Plus Pack', 'Max Pack'])
    await expect(
      text(page, `${plan} replaces your Classic Pack as soon as you pay. You will no longer have Jharokha.`),
    ).toBeVisible();
  // It has no more services than the old one.
  await expect(text(page, /^Mini Pack replaces/)).toHaveCount(0);
});

test('a service offers the plans that bring it, and nothing to those who have it', async ({
  page,
  server,
  device,
}) => {
  await signIn(page, server, { plan: 'strimzo_mini' });
  await openHome(page);
  await scrollTo(page, text(page, 'Upgrade your plan and start watching from more OTTs'));
  const openService = (name: string) =>
    device((phone, link) => phone.links.open(link), `${SITE}subscriptions/${name}/home`);

  await openService('zee5');
  await expect(heading(page, 'Zee')).toBeVisible();
  await expect(text(page, 'Films')).toBeVisible();
  await expect(button(page, /^Upgrade your plan/i)).toHaveCount(0);

  await openService('sonyliv');
  await button(page, /Upgrade your plan.*Sony/i).click();
  await expect(text(page, 'Plans with SonyLIV')).toBeVisible();
  await expect(text(page, 'Max Pack')).toBeVisible();
  await expect(text(page, 'Stadium Pack')).toBeVisible();
  await expect(text(page, 'Plus Pack')).toHaveCount(0);
});

test('somebody with a small plan takes a bigger one for a match, and is back at it', async ({
  page,
  server,
}) => {
  const [, , live] = matches;
  await signIn(page, server, { plan: 'strimzo_mini' });
  await startWithLink(page, `sports/cricket/match/${live.strimzo_id}`);
  await button(page, /^Upgrade the Plan to Watch/).click();
  await expect(text(page, `Plans that play ${live.name}`)).toBeVisible();
  await button(page, 'View All Plans').click();
  await button(page, /Stadium Pack/).click();
  await button(page, /^Subscribe.*999/).click();
  await button(page, 'Pay ₹999').click();
  await button(page, 'Pay with UPI').click();
  await expect(heading(page, live.name)).toBeVisible();
  await expect(button(page, /^Play/)).toBeVisible();
});

test('nobody is sold the plan that they have', { tag: '@main' }, async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await startWithLink(page, 'strimzo://mysubscription/');
  await button(page, 'View All Plans').click();
  await expect(text(page, 'Your plan')).toHaveCount(1);
  await button(page, /Plus Pack.*Your plan/).click();
  await expect(text(page, 'You have Plus Pack already.')).toBeVisible();
  await expect(button(page, /^Subscribe/)).toHaveCount(0);
  await button(page, 'Manage Subscription').click();
  await expect(text(page, /will be auto-renewed on/)).toBeVisible();
});

test('a bigger plan is offered to those alone who can have one', async ({ page, server, device }) => {
  const offer = text(page, 'Upgrade your plan and start watching from more OTTs');
  const returnWith = async (plan: string, name: string) => {
    await tab(page, 'Premium').click();
    await holdPlan(server, { plan });
    await device((phone) => phone.app.toBackground());
    await device((phone) => phone.app.toForeground());
    await expect(text(page, name)).toBeVisible();
    await tab(page, 'Home').click();
  };
  await signIn(page, server, { plan: 'strimzo_mini' });
  await openHome(page);
  await scrollTo(page, offer);
  await returnWith('strimzo_max', 'Max Pack');
  await scrollTo(page, text(page, 'Our Partners'));
  await expect(offer).toHaveCount(0);
  await returnWith('strimzo_plus', 'Plus Pack');
  await scrollTo(page, offer);

  await signOut(page);
  await device((phone, link) => phone.links.open(link), `${SITE}subscriptions/zee5/home`);
  await expect(text(page, 'Films')).toBeVisible();
  await expect(text(page, 'Upgrade')).toHaveCount(0);
});

test('a plan whose renewal has failed can be paid by hand, and a wrong clock sells none', async ({
  page,
  server,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await page.clock.setSystemTime(Date.now() + 300 * 24 * 3_600_000);
  await startWithLink(page, 'strimzo://mysubscription/');
  await button(page, 'View All Plans').click();
  await button(page, /Plus Pack.*Your plan/).click();
  await expect(text(page, 'You have Plus Pack already.')).toBeVisible();

  await page.clock.setSystemTime(Date.now());
  await holdPlan(server, { plan: 'strimzo_plus', daysLeft: -5 });
  await startWithLink(page, 'strimzo://mysubscription/');
  await expect(text(page, /^Could not be renewed on/)).toBeVisible();
  await button(page, 'Manage Subscription').click();
  await expect(text(page, /and could not be renewed on \d\d \w+ \d{4}\.$/)).toBeVisible();
  await openPlan(page, 'strimzo_plus');
  await expect(text(page, /^Your Plus Pack could not be renewed on/)).toBeVisible();
  await pay(page);
  await expect(bought(page)).toBeVisible();
});

test(
  'whoever gives up their plan reads so at once, and watches until its last day is over',
  { tag: '@main' },
  async ({ page, server, device }) => {
    await signIn(page, server, { plan: 'strimzo_plus', daysLeft: 0.01 });
    await startWithLink(page, 'strimzo://mysubscription/');
    await expect(text(page, /^Renews on/)).toBeVisible();
    await cancelMembership(page);
    await expect(page.getByText('Your membership has been cancelled.')).toBeVisible();
    expect(await stepsToPlan(device)).toMatchObject([
      { name: 'subscription_cancellation_complete', params: { eventValue: 'strimzo_plus' } },
    ]);
    await button(page, 'Close').click();
    await expect(button(page, 'Close')).toHaveCount(0);

    await device((phone) => phone.links.open('strimzo://mysubscription/'));
    await expect(text(page, 'Not renewing')).toBeVisible();
    await expect(text(page, /^You can watch until/)).toBeVisible();
    await expect(button(page, 'Manage Subscription')).toHaveCount(0);
    await startWithLink(page, FILM);
    await expect(button(page, /^Play/)).toBeVisible();
  },
);

test('a cancellation that the server has not carried out is not told as done', async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_mini' });
  const deaf = await server.override({ path: CANCELLATION, method: 'DELETE', body: { message: 'OK' } });
  await startWithLink(page, 'strimzo://mysubscription/');
  await cancelMembership(page);
  await expect(page.getByRole('alertdialog')).toContainText('Mini Pack is still renewed.');
  await button(page, 'Not Now').last().click();
  await deaf.undo();
  await button(page, 'Cancel Membership').click();
  await button(page, 'Cancel Membership').last().click();
  await button(page, 'Yes').click();
  const goodbye = text(page, /^Your membership has been cancelled/);
  await expect(goodbye).toBeVisible();
  // Whoever uses the phone next has cancelled nothing.
  await signOut(page);
  await tab(page, 'Home').click();
  await expect(text(page, 'Trending Today')).toBeVisible();
  await expect(goodbye).toHaveCount(0);
});

test('while a gateway finds no server, a subscriber remains one, and no cancellation counts as done', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await startWithLink(page, FILM);
  await expect(button(page, 'Play Teesri Ghanti')).toBeVisible();
  await device((phone) => phone.app.toBackground());
  const release = await server.override({ path: 'content/*', status: 404, body: '404 page not found' });
  await server.forgetRequests();
  await device((phone) => phone.app.toForeground());
  await server.requestTo(PLANS);
  await page.waitForTimeout(1000);
  await expect(button(page, 'Play Teesri Ghanti')).toBeVisible();

  await device((phone) => phone.links.open('strimzo://mysubscription/'));
  await cancelMembership(page);
  await expect(text(page, /please try again/)).toBeVisible();
  await expect(text(page, /^Your membership has been cancelled/)).toHaveCount(0);
  await release.undo();
  await button(page, 'Cancel Membership').last().click();
  await button(page, 'Yes').click();
  await expect(text(page, /^Your membership has been cancelled/)).toBeVisible();
  forgetRefusals(consoleErrors);
});

test('a plan counts as given up when only the answer was lost', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await signIn(page, server, { plan: 'strimzo_mini' });
  await page.route(`**/${CANCELLATION}*`, async (route) => {
    await route.fetch();
    await route.abort();
  });
  await startWithLink(page, 'strimzo://mysubscription/');
  await cancelMembership(page);
  await expect(text(page, /^Your membership has been cancelled/)).toBeVisible();
  consoleErrors.length = 0;

  // Whoever has a new plan is not told any more that the last one has ended.
  await device((phone) => phone.links.open('strimzo://mysubscription/'));
  await button(page, 'Upgrade Now').first().click();
  await button(page, /^Subscribe.*799/).click();
  await button(page, 'Pay ₹799').click();
  await button(page, 'Pay with UPI').click();
  await expect(page.getByText('You have successfully upgraded to').first()).toBeVisible();
  await tab(page, 'Home').click();
  await expect(text(page, 'Plus Pack').first()).toBeVisible();
  await expect(text(page, /^Your membership has been cancelled/)).toHaveCount(0);
});

test('a plan is given up once, also by somebody who goes back and presses again', async ({
  page,
  server,
  device,
}) => {
  await signIn(page, server, { plan: 'strimzo_mini' });
  const answer = await server.override({ path: CANCELLATION, method: 'DELETE', hold: true });
  await startWithLink(page, 'strimzo://mysubscription/');
  await cancelMembership(page);
  await server.requestTo(CANCELLATION, 'DELETE');
  await device((phone) => phone.backKey.press());
  await button(page, 'Cancel Membership').click();
  await answer.release();
  await expect(text(page, /^Your membership has been cancelled/)).toBeVisible();
  expect(await server.requests(CANCELLATION, 'DELETE')).toHaveLength(1);
});

test('whoever goes back while a plan is given up finds it given up', async ({ page, server, device }) => {
  await signIn(page, server, { plan: 'strimzo_mini' });
  const dates = { purchase_date: '2026-01-05T12:00:00Z', expiry: '2099-03-07T12:00:00Z' };
  const plan = { ...subscriptionTo(planWithCode('strimzo_mini')), ...dates };
  await server.control('PUT', `people/${USER}`, { plans: [plan] });
  const answer = await server.override({ path: CANCELLATION, method: 'DELETE', hold: true });
  await startWithLink(page, 'strimzo://mysubscription/');
  await expect(text(page, 'Renews on 07 Mar 2099')).toBeVisible();
  // Whoever only reads what that means keeps the plan.
  await button(page, 'Manage Subscription').click();
  const services = plan.providers.map(({ name }: { name: string }) => name).join(', ');
  await expect(page.getByLabel(services, { exact: true }).last()).toBeVisible();
  await expect(text(page, /^This pack was purchased on 05 Jan 2026 and/)).toBeVisible();
  await button(page, 'Cancel Membership').click();
  await expect(text(page, /end of your current billing period i\.e on 07 Mar 2099$/)).toBeVisible();
  await page.getByRole('link', { name: 'help@strimzo.example' }).click();
  await page.getByText('Discard').click();
  expect(await device((phone) => phone.mails)).toHaveLength(1);
  await button(page, 'Cancel Membership').last().click();
  await page.getByRole('button', { name: 'No', exact: true }).click();
  await button(page, 'Not Now').click();
  await expect(text(page, /will be auto-renewed on 07 Mar 2099\.$/)).toBeVisible();
  await device((phone) => phone.backKey.press());
  await cancelMembership(page);
  await server.requestTo(CANCELLATION, 'DELETE');
  await device((phone) => phone.backKey.press());
  await expect(text(page, /will be auto-renewed on 07 Mar 2099\.$/)).toBeVisible();
  await answer.release();
  await expect(text(page, 'You can watch until 07 Mar 2099.')).toBeVisible();
  await expect(button(page, 'Cancel Membership')).toHaveCount(0);
  await device((phone) => phone.backKey.press());
  await expect(text(page, 'You can watch until 07 Mar 2099')).toBeVisible();
});

test('a guest with a plan finds their devices on an iPhone, and can give the plan up', async ({
  page,
  server,
}) => {
  const devices = [{ device_id: 'tv', device_name: 'Living room', login_at: '2026-01-02', token: 't' }];
  await server.control('PUT', `people/${BUYING_GUEST}`, { devices });
  await holdPlan(server, { plan: 'strimzo_plus' }, BUYING_GUEST);
  await buyAsGuest(page);
  await page.goto('/?platform=ios');
  await openMe(page);
  await button(page, 'Manage Devices').click();
  await expect(page.getByText('Living room')).toBeVisible();

  await page.evaluate((link) => window.device.links.open(link), 'strimzo://mysubscription/');
  await cancelMembership(page);
  await expect(page.getByText('Your membership has been cancelled.')).toBeVisible();
  const { plans } = await server.control<{ plans: { status: string }[] }>('GET', `people/${BUYING_GUEST}`);
  expect(plans[0].status).toBe('non_renewing');
  // Apple charges until the person themselves has ended the subscription there.
  await button(page, 'Open Apple Account').click();
  await expect
    .poll(() => page.evaluate(() => window.device.links.opened.at(-1)))
    .toBe('https://apps.apple.com/account/subscriptions');
});

test('a plan on an iPhone that goes on after the server has agreed to end it is left to Apple', async ({
  page,
  server,
  device,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await server.override({ path: CANCELLATION, method: 'DELETE', body: {} });
  await startWithLink(page, 'strimzo://mysubscription/', '&platform=ios');
  await cancelMembership(page);
  await expect(page.getByRole('alert')).toContainText('Cancelling your membership');
  await expect(page.getByRole('alertdialog')).toContainText('only you can end it, in your Apple account');
  await button(page, 'Open Apple Account').click();
  await expect
    .poll(() => device((phone) => phone.links.opened.at(-1)))
    .toBe('https://apps.apple.com/account/subscriptions');
  await expect(text(page, /will be auto-renewed on/)).toBeVisible();
  await expect(text(page, /has been cancelled/)).toHaveCount(0);
});

/** On the way to a payment. */
async function giveNumber(page: Page, server: SampleServer, number: string) {
  await page.getByPlaceholder('10 Digits Mobile No').filter({ visible: true }).fill(number);
  await expect(page.getByText('Verify OTP').first()).toBeVisible();
  const { code } = await server.newestSms();
  await page.getByLabel('Enter OTP').fill(code);
  await button(page, 'Verify OTP').click();
}

test('whoever turns out to have a bigger plan hears of it before they pay', async ({ page, server }) => {
  await server.control('PUT', 'accounts/919800000043', { clientId: USER, name: 'Asha' });
  await holdPlan(server, { plan: 'strimzo_max' });
  await openPlan(page, 'strimzo_mini', 'Mini Pack');
  await button(page, /^Subscribe/).click();
  await giveNumber(page, server, '9800000043');
  await expect(text(page, /^Mini Pack replaces your Max Pack.*You will no longer have/)).toBeVisible();
  await button(page, 'Not Now').click();
  await expect(heading(page, 'Mini Pack')).toBeVisible();
  await expect(sheet(page)).toHaveCount(0);
});

test(
  'a guest signs up on the way, and pays with the coupon that they came with',
  { tag: '@main' },
  async ({ page, server }) => {
    await openPlan(page, 'strimzo_plus/BARISH');
    await button(page, /^Subscribe.*639/).click();
    await giveNumber(page, server, '9800000042');
    await expect(sheet(page)).toContainText('₹639.00');
    await button(page, 'Pay with UPI').click();
    await expect(bought(page)).toBeVisible();
  },
);

test(
  'the link of an old campaign still sells its plan, and gives the free pack',
  { tag: '@main' },
  async ({ page, server, consoleErrors }) => {
    await signIn(page, server);
    await openPlan(page, 'strimzo_plus/DIWALI');
    await button(page, /^Subscribe.*799/).click();
    await expect(sheet(page)).toContainText('₹799.00');
    await button(page, 'Cancel').click();
    await openPlan(page, 'strimzo_one/DIWALI', 'Strimzo One');
    await button(page, 'Try for Free').click();
    await expect(text(page, /^Congratulations/).first()).toBeVisible();
    forgetRefusals(consoleErrors, '500');
  },
);

test('whoever goes on with the plan of a link pays for that one, and as shown', async ({
  page,
  server,
  device,
}) => {
  const openLink = (link: string) => device((phone, to) => phone.links.open(to), link);
  const dearer = button(page, /^Subscribe.*799/).filter({ visible: true });
  const withCoupon = button(page, /^Subscribe.*639/).filter({ visible: true });
  await openPlan(page, 'strimzo_mini', 'Mini Pack');
  await button(page, /^Subscribe/).click();
  await expect(page.getByPlaceholder('10 Digits Mobile No')).toBeVisible();
  await openLink('strimzo://plans/strimzo_plus/BARISH');
  await withCoupon.click();
  await giveNumber(page, server, '9800000042');
  await expect(sheet(page)).toContainText('₹639.00');
  await button(page, 'Cancel').click();

  // The same while an order is on its way.
  await openPlan(page, 'strimzo_plus');
  const order = await server.override({ path: ORDER, hold: true, times: 1 });
  await server.forgetRequests();
  await dearer.click();
  await server.requestTo(ORDER);
  await openLink('strimzo://plans/strimzo_plus/BARISH');
  await withCoupon.click();
  await order.release();
  await expect(sheet(page)).toContainText('₹639.00');
});

test('a coupon that the account has used can be taken back by a subscriber, too', async ({
  page,
  server,
  consoleErrors,
}) => {
  await server.control('PUT', 'accounts/919800000043', { clientId: USER, name: 'Asha' });
  await holdPlan(server, { plan: 'strimzo_mini' });
  await openPlan(page, 'strimzo_plus/BARISH');
  const message = 'You have used this coupon already.';
  await server.override({ path: ORDER, status: 400, body: { message }, times: 1 });
  await button(page, /^Subscribe.*639/).click();
  await giveNumber(page, server, '9800000043');
  await expect(text(page, message)).toBeVisible();
  await button(page, 'Remove').click();
  await button(page, /^Subscribe.*799/).click();
  await expect(button(page, 'Pay ₹799')).toBeVisible();
  forgetRefusals(consoleErrors, '400');
});

test('the free pack is there at once, and only once, also when the answer is lost', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await signIn(page, server);
  await openPlan(page, 'strimzo_one', 'Strimzo One');
  await expect(text(page, 'Ends by itself. No need to cancel.')).toBeVisible();
  await page.route('**/mobile/ott-trial', async (route) => {
    await route.fetch();
    await route.abort();
  });
  await button(page, 'Try for Free').click();
  await expect(page.getByText('Your free trial pack is activated successfully!')).toBeVisible();
  expect((await server.requestTo(FREE_PACK)).body).toMatchObject({ cellNumber: '919800000001' });
  await button(page, 'Start Watching').click();
  await expect(page.getByText(/DAYS TO GO/).filter({ visible: true })).toBeVisible();
  // Whoever pays nothing yet is offered a first plan.
  await pressPlanTile(page, 'Buy Plan');
  await expect(button(page, /^Max Pack/)).toBeVisible();
  await device((phone) => phone.links.open('strimzo://mysubscription/'));
  await expect(text(page, /^Ends by itself on/)).toBeVisible();
  await button(page, 'Manage Subscription').click();
  await expect(text(page, /^You can watch until/)).toBeVisible();
  await openPlan(page, 'strimzo_plus');
  await button(page, 'View All Plans').click();
  await expect(button(page, /Mini Pack/)).toBeVisible();
  await expect(button(page, /Strimzo One/)).toHaveCount(0);
  forgetRefusals(consoleErrors, 'ERR_FAILED');
});

for (const who of ['somebody', 'a guest'])
  test(
    `${who} who takes the free pack for a film that it plays is back at the film`,
    { tag: who === 'a guest' ? '@main' : [] },
    async ({ page, server }) => {
      const film = titles.find(({ name }) => name === 'Tamasha Talkies')!;
      if (who === 'somebody') await signIn(page, server);
      await startWithLink(page, `movie/film/${film.seo_url}`);
      await button(page, /^Subscribe to Watch/).click();
      await expect(button(page, /Subscribe Now/)).toHaveText([/^Strimzo One/, /^Max Pack/]);
      await button(page, /^Strimzo One/).click();
      await readOnPlan(page, 'Strimzo One', 'plays Tamasha Talkies');
      await button(page, 'Try for Free').click();
      if (who === 'a guest') {
        // Keyboards add a blank to what they complete.
        await page.getByPlaceholder('Email id').fill('asha@example.in ');
        await page.getByPlaceholder('10 Digits Mobile No').fill('9800000042');
        await expect(button(page, 'Proceed')).toBeDisabled();
        await page.getByPlaceholder('Your full name').fill('Asha');
        await button(page, 'Proceed').click();
        const { code } = await server.newestSms();
        await page.getByLabel('Enter OTP').fill(code);
        await button(page, 'Verify OTP').click();
      }
      await expect(heading(page, 'Tamasha Talkies')).toBeVisible();
      await expect(button(page, /^Play/)).toBeVisible();
    },
  );

test('a guest who turns out to have had the free pack goes on to another plan for their film', async ({
  page,
  server,
  consoleErrors,
}) => {
  const film = titles.find(({ name }) => name === 'Tamasha Talkies')!;
  await server.control('PUT', 'accounts/919800000043', { clientId: USER, name: 'Asha' });
  await holdPlan(server, { plan: 'strimzo_one', status: 'cancelled' });
  await startWithLink(page, `movie/film/${film.seo_url}`);
  await button(page, /^Subscribe to Watch/).click();
  await button(page, /^Strimzo One/).click();
  await button(page, 'Try for Free').click();
  await page.getByPlaceholder('Email id').fill('asha@example.in');
  await page.getByPlaceholder('Your full name').fill('Asha');
  await page.getByPlaceholder('10 Digits Mobile No').fill('9800000043');
  await button(page, 'Proceed').click();
  await page.getByLabel('Enter OTP').fill((await server.newestSms()).code);
  await button(page, 'Verify OTP').click();
  await expect(heading(page, 'Strimzo One')).toBeVisible();
  await expect(text(page, 'Strimzo One is free once, for people without a plan.').first()).toBeVisible();
  await button(page, 'View All Plans').filter({ visible: true }).click();
  await button(page, /^Max Pack/).click();
  await readOnPlan(page, 'Max Pack', 'plays Tamasha Talkies');
  forgetRefusals(consoleErrors, '409');
});

for (const [who, plan, phone] of [
  ['whoever has had the free pack', 'strimzo_one', 'android'],
  ['a guest with an iPhone', '', 'ios'],
])
  test(`${who} comes from a film straight to the only plan that plays it`, async ({ page, server }) => {
    const film = titles.find(({ name }) => name === 'Tamasha Talkies')!;
    if (plan) await signIn(page, server, { plan, status: 'cancelled' });
    await startWithLink(page, `movie/film/${film.seo_url}`, `&platform=${phone}`);
    await button(page, /^Subscribe to Watch/).click();
    await expect(heading(page, 'Max Pack')).toBeVisible();
    await readOnPlan(page, 'Max Pack', 'plays Tamasha Talkies');
  });

test('nobody is offered a second free pack', async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_one', status: 'cancelled' });
  await openPlan(page, 'strimzo_one', 'Strimzo One');
  await expect(text(page, 'Strimzo One is free once, for people without a plan.')).toBeVisible();
  await expect(button(page, 'Try for Free')).toHaveCount(0);
  await button(page, 'View All Plans').click();
  await expect(button(page, /^Mini Pack/)).toBeVisible();
  await expect(button(page, /^Strimzo One/)).toHaveCount(0);
});

test('whoever buys a plan before they hear of their free pack hears of the plan alone', async ({
  page,
  server,
  device,
}) => {
  await signIn(page, server);
  await openPlan(page, 'strimzo_one', 'Strimzo One');
  const pack = await server.override({ path: FREE_PACK, hold: true });
  await button(page, 'Try for Free').click();
  await server.requestTo(FREE_PACK);
  await device((phone) => phone.links.open('strimzo://plans/strimzo_plus'));
  await expect(heading(page, 'Plus Pack')).toBeVisible();
  await pack.release();
  await expect(text(page, /Plus Pack replaces your Strimzo One/)).toBeVisible();
  await button(page, /^Subscribe/)
    .filter({ visible: true })
    .click();
  await button(page, 'Pay with UPI').click();
  await expect(bought(page)).toBeVisible();
  await page.waitForTimeout(1000);
  await expect(text(page, /free trial pack is activated/)).toHaveCount(0);
});

test('a free pack that the server is slow to tell of is there as soon as it does', async ({
  page,
  server,
  consoleErrors,
}) => {
  await signIn(page, server);
  await openPlan(page, 'strimzo_one', 'Strimzo One');
  await server.requestTo(PLANS);
  await server.override({ path: FREE_PACK, status: 503, times: 1 });
  await button(page, 'Try for Free').click();
  await expect(text(page, /^Oops! Something went wrong/)).toBeVisible();
  const outage = await server.override({ path: PLANS, status: 503 });
  await button(page, 'Try for Free').click();
  await button(page, 'My Subscription').click();
  await expect(text(page, 'You have subscribed to Strimzo One.')).toBeVisible();
  await page.evaluate(() => window.device.backKey.press());
  await outage.undo();
  await expect(page.getByText(/DAYS TO GO/).filter({ visible: true })).toBeVisible();
  await expect(text(page, /free trial pack is activated/)).toHaveCount(0);
  forgetRefusals(consoleErrors, '503');
});

test('a plan that ends in the background has ended on the page of the own plans', async ({
  page,
  server,
  device,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await startWithLink(page, 'strimzo://mysubscription/');
  await expect(text(page, 'Active')).toBeVisible();
  await device((phone) => phone.app.toBackground());
  await holdPlan(server, { plan: 'strimzo_plus', daysLeft: -1, status: 'non_renewing' });
  await device((phone) => phone.app.toForeground());
  await expect(text(page, 'Ended')).toBeVisible();
  await expect(text(page, /^Your free trial has expired/)).toHaveCount(0);
  await button(page, 'Restart Subscription').click();
  await expect(heading(page, 'Plus Pack')).toBeVisible();
  await device((phone) => phone.backKey.press());

  // They have bought it anew.
  const [own] = (await server.control<{ plans: object[] }>('GET', `people/${USER}`)).plans;
  const anew = { ...subscriptionTo(planWithCode('strimzo_plus')), subscription_id: 'sub_anew' };
  await server.control('PUT', `people/${USER}`, { plans: [own, anew] });
  await device((phone) => phone.app.toBackground());
  await device((phone) => phone.app.toForeground());
  await expect(text(page, 'Active')).toBeVisible();
  await expect(text(page, 'Ended')).toBeVisible();
  await expect(button(page, 'Restart Subscription')).toHaveCount(0);

  // They have changed the monthly plan for the yearly one, which is all that is still on sale.
  const end = { status: 'cancelled', cancellation_date: '2026-02-03T12:00:00Z' };
  const monthly = { ...own, ...end, plan_code: 'strimzo_plus_monthly', duration: undefined };
  await server.control('PUT', `people/${USER}`, { plans: [monthly, anew] });
  await page.reload();
  await expect(text(page, 'Ended on 03 Feb 2026')).toBeVisible();
  await expect(button(page, 'Restart Subscription')).toHaveCount(0);
});

test(
  'a link offers plans to whoever holds the free pack, also when that is slow to be known',
  { tag: '@main' },
  async ({ page, server }) => {
    await signIn(page, server, { plan: 'strimzo_one' });
    await server.override({ path: PLANS, delay: 3000 });
    await openPlan(page, 'strimzo_plus');
    await startWithLink(page, 'strimzo://mysubscription/');
    await expect(text(page, /^Ends by itself on/)).toBeVisible();
  },
);

test('on an iPhone the App Store takes the money, and whoever closes it is back at the plan', async ({
  page,
  server,
  device,
}) => {
  await signIn(page, server);
  await startWithLink(page, 'strimzo://plans/strimzo_plus', '&platform=ios');
  await button(page, /^Subscribe/).click();
  await appStore(page).getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByRole('heading', { name: 'Plus Pack', exact: true })).toBeVisible();
  const message = 'Plans are not sold where you are.';
  await server.override({ path: 'subscription/*', body: { planPurchaseAllowed: false, message } });
  await button(page, /^Subscribe/).click();
  await expect(text(page, message)).toBeVisible();
  await expect(busySign(page)).toHaveCount(0);
  await server.control('DELETE', 'overrides');
  await device((phone) => phone.backKey.press());
  await button(page, /Plus Pack/).click();
  await button(page, /^Subscribe.*per yr/).click();
  await appStore(page).getByRole('button', { name: 'Subscribe' }).click();
  await expect(bought(page)).toBeVisible();
});

test('the App Store does not come up over a page that a link has opened meanwhile', async ({
  page,
  server,
  device,
}) => {
  await signIn(page, server);
  await startWithLink(page, 'strimzo://plans/strimzo_plus', '&platform=ios');
  const check = await server.override({ path: 'subscription/*', hold: true });
  await button(page, /^Subscribe/).click();
  await server.requestTo('subscription/api/v2.1/web/plansubscribe/geoLocationCheck');
  await device((phone, link) => phone.links.open(link), SITE + FILM);
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
  await check.release();
  await page.waitForTimeout(1500);
  await expect(appStore(page)).toHaveCount(0);
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
});

test('whoever is signed in pays as themselves, also without a number', async ({ page, server }) => {
  await signIn(page, server, { loginType: 'google', contactNumber: '' });
  await openPlan(page, 'strimzo_plus');
  await button(page, /^Subscribe/).click();
  await button(page, 'Cancel').click();
  await expect(heading(page, 'Plus Pack')).toBeVisible();

  await startWithLink(page, 'strimzo://plans/strimzo_plus', '&platform=ios');
  await button(page, /^Subscribe/).click();
  await appStore(page).getByRole('button', { name: 'Subscribe' }).click();
  await expect(bought(page)).toBeVisible();
  const { plans } = await server.control<{ plans: object[] }>('GET', `people/${USER}`);
  expect(plans).toHaveLength(1);
});

test('on an iPhone a guest can buy for this phone alone, and has the plan back after signing out', async ({
  page,
}) => {
  await startWithLink(page, 'strimzo://plans/strimzo_plus', '&platform=ios');
  await button(page, /^Subscribe/).click();
  await expect(page.getByText('Sign in required to link your subscription')).toBeVisible();
  await button(page, 'Skip').click();
  await appStore(page).getByRole('button', { name: 'Subscribe' }).click();
  await expect(bought(page)).toBeVisible();

  await signOut(page, 'Home');
  await startWithLink(page, 'strimzo://plans/strimzo_max', '&platform=ios');
  await button(page, /^Subscribe/).click();
  await button(page, 'Skip').click();
  await expect(page.getByText('You have Plus Pack already.')).toBeVisible();
  await expect(appStore(page)).toHaveCount(0);
});

test('on an iPhone nobody buys for the phone who has signed in meanwhile', async ({
  page,
  server,
  device,
}) => {
  const GUEST_ACCOUNT = 'content/v2.1/mobile/user/quill-dummy-login';
  await server.control('PUT', 'accounts/919800000043', { clientId: USER, name: 'Asha' });
  const account = await server.override({ path: GUEST_ACCOUNT, hold: true });
  await startWithLink(page, 'strimzo://plans/strimzo_plus', '&platform=ios');
  await button(page, /^Subscribe/).click();
  await button(page, 'Skip').click();
  await server.requestTo(GUEST_ACCOUNT);
  await device((phone) => phone.links.open('strimzo://plans/strimzo_max'));
  await expect(heading(page, 'Max Pack')).toBeVisible();
  await account.release();
  await button(page, /^Subscribe.*1799/).click();
  await button(page, 'Continue').click();
  await giveNumber(page, server, '9800000043');
  await expect(appStore(page)).toContainText('Strimzo Max');
  await appStore(page).getByRole('button', { name: 'Cancel' }).click();
  await expect(heading(page, 'Max Pack')).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(heading(page, 'Plus Pack')).toBeVisible();
  await page.waitForTimeout(1000);
  await expect(appStore(page)).toHaveCount(0);
});

test.describe('a guest on an iPhone, whose payment could not be reported, has signed out', () => {
  const APPLE_REPORT = 'content/v4.1/web/plansubscribe/applepaysubscribe';

  async function buyWithSkip(page: Page) {
    await page.evaluate((link) => window.device.links.open(link), 'strimzo://plans/strimzo_plus');
    await button(page, /^Subscribe.*per yr/).click();
    await button(page, 'Skip').click();
  }
  async function payInOutage(page: Page, server: SampleServer) {
    const outage = await server.override({ path: APPLE_REPORT, status: 503 });
    await page.goto('/?platform=ios');
    await expect(openTab(page, 'Premium')).toBeVisible();
    await buyWithSkip(page);
    await appStore(page).getByRole('button', { name: 'Subscribe' }).click();
    await button(page, 'Go On Browsing').click();
    return outage;
  }
  test.afterEach(({ consoleErrors }) => void forgetRefusals(consoleErrors, '503'));

  test('and gets the plan at the next try without paying again', async ({ page, server }) => {
    const outage = await payInOutage(page, server);
    await signOut(page, 'Home');
    await outage.undo();
    await buyWithSkip(page);
    await expect(bought(page)).toBeVisible();
  });

  test('and need not wait for the report of before at the next try', async ({ page, server }) => {
    const outage = await payInOutage(page, server);
    const report = await server.override({ path: APPLE_REPORT, status: 503, hold: true });
    await server.forgetRequests();
    await server.requestTo(APPLE_REPORT);
    await signOut(page, 'Home');
    await report.undo();
    await outage.undo();
    await buyWithSkip(page);
    await expect(bought(page)).toBeVisible();
  });
});

test('a subscriber who starts offline is known as one with the connection', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus', daysLeft: 40 });
  await page.goto('/?network=none');
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
  await device((phone) => phone.network.set('wifi'));
  await expect(page.getByText('Plus Pack').filter({ visible: true }).first()).toBeVisible();
  consoleErrors.length = 0;
});
