import { plans, findPlan } from '../sample-server/catalogue/plans.mjs';
import { matches } from '../sample-server/catalogue/sports.mjs';
import { toShortTitleRecord, titles } from '../sample-server/catalogue/titles.mjs';
import { expect, openHome, pressBackKey, SITE, startWithLink, test } from './app';
import {
  buttonMatching,
  appStoreSheet,
  cancelMembership,
  expectPlanCoverage,
  PLANS_ON_SALE_PATH,
} from './plans';
import { expectLines, heading, scrollTo, selectedTab, tab, text } from './screen';
import { setUserPlan, signIn, signOut, USER_ID } from './signIn';

// Which plans the app offers to whom, how users compare them, and upgrades for subscribers.

test('shows the services, price and savings of each plan', async ({ page, device }) => {
  const getOpenedUrl = () => device((phone) => phone.inAppBrowser.opened.at(-1));
  const shareAndGetMessage = async () => {
    await buttonMatching(page, 'Share').filter({ visible: true }).click();
    await buttonMatching(page, 'Cancel').click();
    return device((phone) => phone.shares.at(-1)?.message);
  };
  await startWithLink(page, 'strimzo://plans/');
  const [freePack, ...paidPlans] = plans;
  await expectLines(page, [
    ...[freePack.name, freePack.description, 'Free', 'for 30 days', 'FREE TRIAL'],
    ...paidPlans.flatMap(({ name, description, providers, discount, plan_discount, recommended_plan }) => [
      ...[name, description],
      // There is only room for eight logos.
      ...(providers.length > 8 ? [`+${providers.length - 8}`] : []),
      ...[`${plan_discount.price_after_discount}`, `Save upto ₹${discount}`],
      ...(recommended_plan ? ['RECOMMENDED'] : []),
    ]),
  ]);
  expect(await shareAndGetMessage()).toMatch(/\/plans\/$/);

  await buttonMatching(page, /^Plus Pack/).click();
  await expectLines(page, [
    ...['Plus Pack', 'With Plus Pack', '- Zee5 can be streamed on a single screen only'],
    ...['- Gujarati content from ShemarooMe is not included', 'Renews until you cancel.'],
    ...['799', 'Save upto ₹400'],
  ]);
  for (const { name } of findPlan('strimzo_plus')!.providers)
    await expect(buttonMatching(page, name).filter({ visible: true })).toHaveCount(1);
  expect(await shareAndGetMessage()).toMatch(/\/plans\/strimzo_plus$/);
  for (const [name, path] of [
    [/Terms & Conditions/, '/site/agreement'],
    [/FAQ/, '/site/faq'],
  ] as const) {
    await page.getByRole('link', { name }).click();
    await expect.poll(getOpenedUrl).toContain(path);
    await pressBackKey(device);
  }

  await pressBackKey(device);
  await buttonMatching(page, 'Back').click();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
});

test('hides the plan offer on Home once the user has opened it', async ({ page, device }) => {
  const offer = text(page, /^Introducing bundled subscription plans/);
  await openHome(page);
  await scrollTo(page, text(page, 'Our Partners'));
  await expect(offer).toBeInViewport();
  await buttonMatching(page, /^Starts.*349/).click();
  await expect(buttonMatching(page, /^Mini Pack.*349/)).toBeVisible();
  await pressBackKey(device);
  await expect(offer).not.toBeInViewport();
});

test(
  'goes back through the plans and services that the user compared',
  { tag: '@main' },
  async ({ page, device }) => {
    await page.goto('/');
    await buttonMatching(page, 'ZEE5').click();
    await buttonMatching(page, /GET ZEE5/).click();
    await buttonMatching(page, 'View All Plans').click();
    await buttonMatching(page, /Max Pack/).click();
    await buttonMatching(page, 'SonyLIV').filter({ visible: true }).click();
    await expect(heading(page, 'SonyLIV')).toBeVisible();

    await pressBackKey(device);
    await expect(heading(page, 'Max Pack')).toBeVisible();
    await pressBackKey(device);
    await expect(buttonMatching(page, /Max Pack/)).toBeVisible();
    await pressBackKey(device);
    await expect(heading(page, 'Mini Pack')).toBeVisible();
    await pressBackKey(device);
    await expect(heading(page, 'ZEE5')).toBeVisible();
  },
);

test('says on every plan whether it includes the film that the user wants to watch', async ({
  page,
  device,
}) => {
  const filmName = 'Jugni Express';
  const film = titles.find(({ name }) => name === filmName)!;
  await startWithLink(page, `movie/film/${film.seo_url}`);
  await buttonMatching(page, /Choose from 2 packs/).click();
  const planCards = buttonMatching(page, /Subscribe Now/).filter({ visible: true });
  const coveringPlanNames = ['Stadium Pack', 'Max Pack'];
  await expect(planCards).toContainText(coveringPlanNames);
  await buttonMatching(page, 'View All Plans').click();
  const otherPlanNames = plans.map((plan) => plan.name).filter((name) => !coveringPlanNames.includes(name));
  await expect(planCards).toContainText([...coveringPlanNames, ...otherPlanNames]);
  await buttonMatching(page, /^Mini Pack/).click();
  await expectPlanCoverage(page, 'Mini Pack', `doesn’t include ${filmName}`);

  // The app must remember the film after the user has opened an unrelated service and its plans.
  await buttonMatching(page, 'ZEE5').filter({ visible: true }).click();
  await buttonMatching(page, /GET ZEE5/).click();
  await expectPlanCoverage(page, 'Mini Pack', `doesn’t include ${filmName}`);
  await pressBackKey(device);
  await pressBackKey(device);
  await buttonMatching(page, 'View All Plans').filter({ visible: true }).click();
  await buttonMatching(page, /^Max Pack/).click();
  await expectPlanCoverage(page, 'Max Pack', `includes ${filmName}`);

  // Plans opened from a link also say whether they include the film.
  await device((phone) => phone.links.open('strimzo://plans/strimzo_plus/BARISH'));
  await expectPlanCoverage(page, 'Plus Pack', `doesn’t include ${filmName}`);
  await buttonMatching(page, 'View All Plans').click();
  await device((phone) => phone.links.open('strimzo://plans/strimzo_sports'));
  await expectPlanCoverage(page, 'Stadium Pack', `includes ${filmName}`);
});

test('"Subscribe to watch" offers the plans that include the title', async ({ page, server }) => {
  const film = titles.find(({ name }) => name === 'Tamasha Talkies')!;
  await server.override({
    path: 'content/v2.1/mobile/re/filter/foryou',
    body: { result: [toShortTitleRecord(film)] },
  });
  await page.goto('/');
  await page.getByRole('tab', { name: 'For You' }).click();
  await page.getByTestId('feed').getByRole('button', { name: 'Subscribe to watch' }).click();
  const planCards = buttonMatching(page, /Subscribe Now/).filter({ visible: true });
  await expect(planCards).toHaveText([/^Strimzo One/, /^Max Pack/]);
  await buttonMatching(page, 'View All Plans').click();
  await expect(planCards).toHaveCount(plans.length);
});

for (const platform of ['android', 'ios'])
  test(`shows the billing period of a plan before the user pays for it (${platform})`, async ({
    page,
    server,
  }) => {
    const durations: Record<string, string> = { strimzo_plus: 'Monthly', strimzo_max: 'P3M' };
    const subscriptionplans = plans.map((plan) => ({ ...plan, duration: durations[plan.plan_code] }));
    await server.override({ path: PLANS_ON_SALE_PATH, body: { subscriptionplans } });
    const renewalNote = text(page, 'Renews until you cancel.');
    await signIn(page, server, { plan: 'strimzo_mini' });
    await startWithLink(page, 'strimzo://mysubscription/', `&platform=${platform}`);
    await expect(text(page, '₹799 per month')).toBeVisible();
    // On iPhones, "Upgrade Now" skips the plan's own page, so the renewal note must already be here.
    await expect(renewalNote).toHaveCount(platform === 'ios' ? 2 : 0);
    await buttonMatching(page, 'View All Plans').click();
    await expect(buttonMatching(page, /^Stadium Pack.*999 per yr/)).toBeVisible();
    await buttonMatching(page, /^Max Pack.*1799 per 3 months/).click();
    await expect(buttonMatching(page, /^Subscribe.*1799 per 3 months/)).toBeVisible();
    await expect(renewalNote).toHaveCount(1);
  });

test('offers the plans that include a service, unless the user already has that service', async ({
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
  await expect(buttonMatching(page, /^Upgrade your plan/i)).toHaveCount(0);

  await openService('sonyliv');
  await buttonMatching(page, /Upgrade your plan.*Sony/i).click();
  await expect(text(page, 'Plans with SonyLIV')).toBeVisible();
  await expect(text(page, 'Max Pack')).toBeVisible();
  await expect(text(page, 'Stadium Pack')).toBeVisible();
  await expect(text(page, 'Plus Pack')).toHaveCount(0);
});

test('offers an upgrade only to subscribers who can get a bigger plan', async ({ page, server, device }) => {
  const offer = text(page, 'Upgrade your plan and start watching from more OTTs');
  const returnWithPlan = async (plan: string, name: string) => {
    await tab(page, 'Premium').click();
    await setUserPlan(server, { plan });
    await device((phone) => phone.app.toBackground());
    await device((phone) => phone.app.toForeground());
    await expect(text(page, name)).toBeVisible();
    await tab(page, 'Home').click();
  };
  await signIn(page, server, { plan: 'strimzo_mini' });
  await openHome(page);
  await scrollTo(page, offer);
  await returnWithPlan('strimzo_max', 'Max Pack');
  await scrollTo(page, text(page, 'Our Partners'));
  await expect(offer).toHaveCount(0);
  await returnWithPlan('strimzo_plus', 'Plus Pack');
  await scrollTo(page, offer);

  await signOut(page);
  await device((phone, link) => phone.links.open(link), `${SITE}subscriptions/zee5/home`);
  await expect(text(page, 'Films')).toBeVisible();
  await expect(text(page, 'Upgrade')).toHaveCount(0);
});

test('lets guests use a coupon after a subscriber signs out', async ({ page, server, device }) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await page.goto('/');
  await expect.poll(() => page.evaluate(() => localStorage.getItem('root'))).toMatch(/isPremiumUser\W+true/);
  await signOut(page);
  await device((phone) => phone.links.open('strimzo://plans/strimzo_max'));
  await expect(page.getByRole('button', { name: /coupon/i })).toBeVisible();
});

test('offers upgrades to users whose old plan includes a discontinued service', async ({
  page,
  server,
  device,
}) => {
  await startWithLink(page, 'profile');
  await page.getByPlaceholder('Enter Email or Mobile Number').last().fill('9845630713');
  await buttonMatching(page, 'Continue').click();
  await buttonMatching(page, 'Generate OTP').click();
  await page.getByPlaceholder('Enter password or OTP').fill((await server.waitForCodeMessage('LOGIN')).code);
  await buttonMatching(page, 'Sign In').click();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
  await device((phone) => phone.links.open('strimzo://mysubscription/'));
  for (const plan of ['Plus Pack', 'Max Pack'])
    await expect(
      text(page, `${plan} replaces your Classic Pack as soon as you pay. You will no longer have Jharokha.`),
    ).toBeVisible();
  // Mini Pack doesn't have more services than the old plan.
  await expect(text(page, /^Mini Pack replaces/)).toHaveCount(0);
});

test("doesn't sell users the plan that they already have", { tag: '@main' }, async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await startWithLink(page, 'strimzo://mysubscription/');
  await buttonMatching(page, 'View All Plans').click();
  await expect(text(page, 'Your plan')).toHaveCount(1);
  await buttonMatching(page, /Plus Pack.*Your plan/).click();
  await expect(text(page, 'You already have Plus Pack.')).toBeVisible();
  await expect(buttonMatching(page, /^Subscribe/)).toHaveCount(0);
  await buttonMatching(page, 'Manage Subscription').click();
  await expect(text(page, /will be auto-renewed on/)).toBeVisible();
});

test(
  'says what an upgrade replaces, and lets users cancel the new plan',
  { tag: '@main' },
  async ({ page, server, device }) => {
    await signIn(page, server, { plan: 'strimzo_mini' });
    await startWithLink(page, 'strimzo://mysubscription/');
    const replacementNote = page.getByText(/Plus Pack replaces your Mini Pack/).filter({ visible: true });
    await expect(replacementNote).toBeVisible();
    await expect(text(page, /^Upgrade your plan.*₹799$/i)).toBeVisible();
    await expectLines(page, [
      ...['Mini Pack', 'Active', 'Manage Subscription'],
      ...['Plus Pack', '₹799 per yr', findPlan('strimzo_plus')!.description, 'Upgrade Now'],
      ...['Max Pack', '₹1799 per yr', findPlan('strimzo_max')!.description, 'Upgrade Now'],
    ]);
    // Stadium Pack costs more, but includes none of the user's services.
    await expect(page.getByText('Stadium Pack', { exact: true })).toHaveCount(0);
    await buttonMatching(page, 'Upgrade Now').first().click();
    await expect(buttonMatching(page, /^Subscribe.*799/)).toBeVisible();
    await pressBackKey(device);
    await buttonMatching(page, 'Upgrade Now').first().click();
    await expect(replacementNote).toBeVisible();
    await buttonMatching(page, /^Subscribe.*799/).click();
    await expect(replacementNote).toBeVisible();
    await buttonMatching(page, 'Pay ₹799').click();
    await buttonMatching(page, 'Pay with UPI').click();
    await expect(page.getByText('You have successfully upgraded to').first()).toBeVisible();

    await device((phone) => phone.links.open('strimzo://mysubscription/'));
    await cancelMembership(page);
    await expect(page.getByText('Your membership has been cancelled.')).toBeVisible();
    const { plans } = await server.control<{ plans: { name: string; status: string }[] }>(
      'GET',
      `people/${USER_ID}`,
    );
    expect(plans.map(({ name, status }) => `${name} ${status}`)).toEqual([
      'Plus Pack non_renewing',
      'Mini Pack cancelled',
    ]);
  },
);

for (const platform of ['android', 'ios'])
  test(`plays a film after an upgrade to a plan that includes it (${platform})`, async ({ page, server }) => {
    await signIn(page, server, { plan: 'strimzo_mini' });
    const film = titles.find(({ name }) => name === 'Jugni Express')!;
    await startWithLink(page, `movie/film/${film.seo_url}`, `&platform=${platform}`);
    await buttonMatching(page, 'Upgrade the Plan to Watch').click();

    await expect(text(page, 'Plans that include Jugni Express')).toBeVisible();
    await expect(text(page, /Stadium Pack replaces.*You will no longer have ZEE5 and Dust/)).toBeVisible();
    await expect(text(page, '₹999 per yr')).toBeVisible();
    await expect(text(page, 'Plus Pack')).toHaveCount(0);
    // Max Pack includes everything in the current plan, so it comes first.
    const upgradeButton = buttonMatching(page, 'Upgrade Now').first();
    if (platform === 'ios') {
      const message = 'Plans are not sold where you are.';
      await server.override({
        path: 'subscription/*',
        body: { planPurchaseAllowed: false, message },
        times: 1,
      });
      await upgradeButton.click();
      await expect(text(page, message)).toBeVisible();
    }
    await upgradeButton.click();
    if (platform === 'ios') {
      await buttonMatching(page, 'Continue').click();
      await appStoreSheet(page).getByRole('button', { name: 'Subscribe' }).click();
    } else {
      await buttonMatching(page, /^Subscribe.*1799/).click();
      await buttonMatching(page, 'Pay ₹1799').click();
      await buttonMatching(page, 'Pay with UPI').click();
    }
    await expect(heading(page, 'Jugni Express')).toBeVisible();
    // SonyLIV plays its titles in its own app or on its website. On iPhones without the app, the App Store opens.
    await buttonMatching(page, 'Play Jugni Express').click();
    await expect(page.getByText(/\/(partner|store\/ios)\/sonyliv/)).toBeVisible();
  });

test('returns to the match after the user upgrades their plan', async ({ page, server }) => {
  const [, , liveMatch] = matches;
  await signIn(page, server, { plan: 'strimzo_mini' });
  await startWithLink(page, `sports/cricket/match/${liveMatch.strimzo_id}`);
  await buttonMatching(page, /^Upgrade the Plan to Watch/).click();
  await expect(text(page, `Plans that include ${liveMatch.name}`)).toBeVisible();
  await buttonMatching(page, 'View All Plans').click();
  await buttonMatching(page, /Stadium Pack/).click();
  await buttonMatching(page, /^Subscribe.*999/).click();
  await buttonMatching(page, 'Pay ₹999').click();
  await buttonMatching(page, 'Pay with UPI').click();
  await expect(heading(page, liveMatch.name)).toBeVisible();
  await expect(buttonMatching(page, /^Play/)).toBeVisible();
});
