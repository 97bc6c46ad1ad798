import type { Page } from '@playwright/test';
import { matches } from '../sample-server/catalogue/sports.mjs';
import { titles } from '../sample-server/catalogue/titles.mjs';
import { expect, startWithLink, test } from './app';
import { busySign, button, heading, scrollTo, text } from './screen';
import { holdPlan, signIn } from './signIn';

const PLANS = 'content/v4.1/mobile/plansubscribe/getusersubscription';

const film = titles.find(({ name }) => name === 'Jugni Express')!;
const match = matches[2];

const open = async (page: Page, path: string, name: string, more?: string) => {
  await startWithLink(page, path, more);
  await expect(heading(page, name)).toBeVisible();
};
const openFilm = (page: Page, more?: string) => open(page, `movie/${film.seo_url}`, film.name, more);
const openMatch = (page: Page, more?: string) =>
  open(page, `sports/cricket/match/${match.strimzo_id}`, match.name, more);

test('an episode that is tapped before the plans are there plays when they have come', async ({
  page,
  server,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  const plans = await server.override({ path: PLANS, hold: true });
  await open(page, 'show/series/jai-puri', 'Jai Puri');
  const episode = page.getByText('E2. ').first();
  await scrollTo(page, episode);
  await episode.click();
  await expect(busySign(page)).toBeVisible();
  await plans.release();
  await expect(page.getByText(/Jai Puri • S1 : E2 - /)).toBeVisible();
});

test('somebody with a plan is not asked to subscribe while the server cannot say which, and plays once it can', async ({
  page,
  server,
  consoleErrors,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  const failure = await server.override({ path: PLANS, status: 503 });
  await openMatch(page);
  await expect(button(page, /subscribe/i)).toHaveCount(0);
  await openFilm(page);
  await button(page, /^Play/).click();
  await expect(text(page, 'Something went wrong, please try again.')).toBeVisible();
  await expect(button(page, /subscribe/i)).toHaveCount(0);

  await open(page, 'show/series/jai-puri', 'Jai Puri');
  const episode = page.getByText('E2. ').first();
  await scrollTo(page, episode);
  await episode.click();
  await expect(text(page, 'Something went wrong, please try again.')).toBeVisible();
  await failure.undo();
  await expect(async () => {
    await episode.click({ timeout: 1000 });
    await expect(page.getByText(/Jai Puri • S1 : E2 - /)).toBeVisible({ timeout: 3000 });
  }).toPass();
  consoleErrors.length = 0;
});

test('a plan that the server calls live plays, also when its renewal is booked late', async ({
  page,
  server,
}) => {
  await signIn(page, server, { plan: 'strimzo_sports', daysLeft: -1 });
  await openFilm(page);
  await expect(button(page, /^Play/)).toBeVisible();
  await openMatch(page);
  await expect(button(page, /^Play/)).toBeVisible();

  await holdPlan(server, { plan: 'strimzo_sports', daysLeft: -1, status: 'non_renewing' });
  await openFilm(page);
  await expect(button(page, /^Subscribe to Watch/)).toBeVisible();
  await openMatch(page);
  await expect(button(page, /^Subscribe to Watch/)).toBeVisible();
});

for (const phone of ['android', 'ios'])
  test(`on ${phone}, somebody with a small plan buys one that plays a match, and watches it`, async ({
    page,
    server,
    device,
  }) => {
    await signIn(page, server, { plan: 'strimzo_mini' });
    await openMatch(page, `&platform=${phone}`);
    await button(page, /^Upgrade the Plan to Watch.*2 packs starting at ₹999/).click();
    // The price is there, and no plan that leaves the match out.
    await expect(text(page, /^₹999/)).toBeVisible();
    await expect(text(page, 'Plus Pack')).toHaveCount(0);
    await button(page, 'Upgrade Now').first().click();
    if (phone === 'ios') {
      await button(page, 'Go On').click();
      await page
        .getByRole('dialog', { name: 'App Store' })
        .getByRole('button', { name: 'Subscribe' })
        .click();
    } else {
      await button(page, /^Subscribe.*1799/).click();
      await button(page, /Pay ₹1799/).click();
      await button(page, /Pay with UPI/).click();
    }
    await expect(heading(page, match.name)).toBeVisible();
    await button(page, /^Play/).click();
    await expect.poll(() => device((opened) => opened.links.opened.at(-1))).toContain('sonyliv');
  });
