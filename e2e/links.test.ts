import { expect, SITE, startWithLink, test } from './app';
import { heading, openTab, tab } from './screen';

const FILM = `${SITE}movie/film/teesri-ghanti`;

test('links and taps that come while the app starts open their pages on top of the tabs', async ({
  page,
  server,
  device,
}) => {
  const plans = await server.override({ path: 'content/v2.1/web/subscriptionplans/getplans', hold: true });
  await page.goto('/');
  await server.requestTo('content/v2.1/web/subscriptionplans/getplans');
  await device((phone, url) => phone.links.open(url), FILM);
  await plans.release();
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(openTab(page, 'Premium')).toBeVisible();
});

test('every link to Premium leads there, as a push too', async ({ page, device }) => {
  await startWithLink(page, 'premium/');
  for (const way of ['links', 'push'] as const) {
    await expect(openTab(page, 'Premium')).toBeVisible();
    await tab(page, 'Home').click();
    await expect(openTab(page, 'Home')).toBeVisible();
    await device((phone, kind) => {
      const link = `strimzo://premium/?utm_source=${kind}`;
      if (kind === 'push') phone.push.click(link);
      else phone.links.open(link);
    }, way);
  }
  await expect(openTab(page, 'Premium')).toBeVisible();
});
