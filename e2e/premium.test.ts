import type { Page } from '@playwright/test';
import { matches } from '../sample-server/catalogue/sports.mjs';
import {
  closeOpenedPage,
  comeBackAfterHours,
  enlargeText,
  expect,
  SITE,
  startWithLink,
  test,
  removeFromCatalogue,
} from './app';
import { button, expectLines, heading, scrollTo, text } from './screen';
import { setUserPlan, signIn, signOut } from './signIn';

const LIST = { path: 'content/v2.1/mobile/widget/list', query: { menu: 'Subscription' } };
const RANKING = 'content/v2.1/mobile/ranking';

const seeAll = (page: Page, name: string) =>
  page.getByRole('heading', { name, exact: true }).locator('../..').getByRole('button', { name: 'See All' });

test('shows Premium on the first start, and preloads Home', async ({ page, server, device }) => {
  await page.goto('/');
  await expect(page.getByRole('tab', { name: 'Premium' })).toHaveAttribute('aria-selected', 'true');
  await expect(text(page, 'Fresh This Month')).toBeVisible();
  const headings = async () => (await page.getByRole('heading').allTextContents()).slice(0, 3);
  await expect.poll(headings).toEqual(['All In One Plan', 'Fresh This Month', 'Series Worth The Night']);
  const [{ headers, query }] = await server.requests(LIST.path);
  expect(query).toMatchObject({ menu: 'Subscription', platform: 'android' });
  expect(headers).toMatchObject({ client_id: '', appversion: expect.stringMatching(/^\d+\.\d+\.\d+\(2\)$/) });
  expect(headers).not.toHaveProperty('authorization');
  const visits = () =>
    device(
      (phone) => phone.analytics.firebase.filter(({ name }) => name === 'nav_hamburger_icon_click').length,
    );
  expect(await visits()).toBe(0);

  // Home's data loads while Premium is open.
  const sections = async () => (await server.requests(RANKING)).map(({ query }) => query.section);
  await expect.poll(sections).toContain('Trending');
  await server.override({ path: 'content/*', hold: true });
  await page.getByRole('tab', { name: 'Home' }).click();
  await expect(text(page, 'Trending Today')).toBeVisible();
  await page.getByRole('tab', { name: 'Home' }).click();
  expect(await visits()).toBe(1);
});

test('reloads Premium the next day, even if Home was not opened after a change of plan', async ({
  page,
  server,
  device,
}) => {
  const lists = async () => (await server.requests(LIST.path)).map(({ query }) => query.menu);
  await signIn(page, server, { plan: 'strimzo_plus' });
  await page.goto('/');
  await expect(text(page, 'Fresh This Month')).toBeVisible();
  await expect.poll(lists).toContain('Home');
  await server.clearRequests();
  await setUserPlan(server, { plan: 'strimzo_mini' });
  await comeBackAfterHours(1, page, device);
  // The app may also request Home's list, at any time.
  const ofPremium = async () => (await lists()).filter((menu) => menu === 'Subscription').length;
  await expect.poll(ofPremium).toBe(1);
  await comeBackAfterHours(24, page, device);
  await expect.poll(ofPremium).toBeGreaterThan(1);
});

test('updates Premium the next day after a short visit, and removes a row that has ended', async ({
  page,
  server,
  device,
}) => {
  await page.goto('/');
  await expect(text(page, 'Series Worth The Night')).toBeVisible();
  await device((phone) => phone.app.toBackground());
  const film = { _id: 'f', name: 'Day Ferry', content_type: 'movie', where_to_watch: [] };
  const rowOf = (section: string, rank: object[]) =>
    server.override({ path: RANKING, query: { section }, body: { rank } });
  await rowOf('premium_new', [{ movie: film }]);
  await rowOf('premium_series', []);
  await comeBackAfterHours(24, page, device);
  await expect(text(page, 'Day Ferry')).toBeVisible();
  await expect(text(page, 'Series Worth The Night')).toHaveCount(0);
});

test('loads the rows for guests with one request each after a sign-out', async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await page.goto('/');
  await expect(button(page, /, in your plan$/).first()).toBeVisible();
  await server.clearRequests();
  await signOut(page);
  const sections = async () =>
    (await server.requests(RANKING))
      .filter(({ headers }) => !headers.client_id)
      .map(({ query }) => query.section)
      .filter((section) => section.startsWith('premium'));
  await expect.poll(sections).toContain('premium_new');
  await page.waitForTimeout(1000);
  await expect(button(page, /, needs a plan$/).first()).toBeVisible();
  await expect(button(page, /, in your plan$/)).toHaveCount(0);
  const asked = await sections();
  expect(asked).toEqual([...new Set(asked)]);
});

test('scrolls to the end, refreshes, and opens a title', async ({ page, server, device }) => {
  await page.goto('/');
  await expect(text(page, 'Fresh This Month')).toBeVisible();
  await expect(text(page, 'True Stories')).toHaveCount(0);
  const { result } = await server.fetchResponseTo(LIST);
  const [, ...rows] = result[0].active.map(({ title }: { title: string }) => title);
  await expectLines(page, rows);
  await page.getByRole('button', { name: 'Back to top' }).click();
  await expect(text(page, 'Fresh This Month')).toBeInViewport();

  // Pulling down at the top reloads the list.
  await server.clearRequests();
  await expect(async () => {
    await page.mouse.wheel(0, -120);
    expect(await server.requests(LIST.path)).not.toEqual([]);
  }).toPass();
  await expect(text(page, 'Fresh This Month')).toBeVisible();

  await page.reload();
  await expect(text(page, 'Fresh This Month')).toBeVisible();
  await server.clearRequests();
  const card = page.getByRole('button', { name: /^Kallarai Thottam/ }).first();
  await expect(card).toHaveAccessibleName(/^Kallarai Thottam, movie • Fuse\+, \d\.\d, needs a plan$/);
  await card.click();
  await server.waitForRequestTo('content/v3.1/mobile/movie/seo/url');
  const click = await device((phone) => phone.analytics.firebase.find(({ name }) => name === 'movie_click'));
  expect(click?.params).toMatchObject({ previous_page_data: '/premium/Fresh This Month' });

  // The tab below the title must not render its last rows, which the user hasn't reached.
  await expect(heading(page, 'Kallarai Thottam')).toBeVisible();
  await page.waitForTimeout(500);
  await device((phone) => phone.backKey.press());
  await expect(text(page, 'Fresh This Month')).toBeVisible();
  await page.waitForTimeout(500);
  expect(await page.getByText('True Stories', { exact: true }).count()).toBe(0);
});

test('shows the service of a match with a long name even in large text', async ({ page }) => {
  await enlargeText(page);
  await page.goto('/');
  const name = text(page, 'Malwa Mavericks vs Coromandel Crows');
  await scrollTo(page, name);
  const service = await name.locator('xpath=following-sibling::*[1]').boundingBox();
  expect(service!.height).toBeGreaterThan(14);
});

for (const [name, title] of [
  ['Premium', 'Abar Ooty'],
  ['Home', 'Padma & Sons'],
])
  test(`keeps the header's background on ${name} if a title is opened while the page is scrolling`, async ({
    page,
    device,
  }) => {
    await page.goto('/');
    await page.getByRole('tab', { name }).click();
    const card = text(page, title).first();
    await expect(card).toBeVisible();
    const ground = () =>
      page
        .getByLabel('Strimzo home')
        .filter({ visible: true })
        .evaluate((logo) => {
          const blurOf = (bar: Element) =>
            [...bar.querySelectorAll('*')].find((layer) => getComputedStyle(layer).backdropFilter !== 'none');
          let bar = logo;
          while (!blurOf(bar)) bar = bar.parentElement!;
          return getComputedStyle(blurOf(bar)!.parentElement!).opacity;
        });
    await card.evaluate((element: HTMLElement) => {
      let list = element;
      while (getComputedStyle(list).overflowY !== 'auto') list = list.parentElement!;
      list.scrollTop = 70;
      setTimeout(() => element.click(), 50);
    });
    await expect(heading(page, title)).toBeVisible();
    await device((phone) => phone.backKey.press());
    await expect(card).toBeVisible();
    expect(await ground()).toBe('0.7');
  });

test('hides a row whose cards fail to load until they can be loaded', async ({
  page,
  server,
  consoleErrors,
}) => {
  const failing = await server.override({ path: RANKING, query: { section: 'premium_new' }, status: 500 });
  await page.goto('/');
  await expect(text(page, 'Series Worth The Night')).toBeVisible();
  await expect(text(page, 'Fresh This Month')).toHaveCount(0);
  await failing.undo();
  await seeAll(page, 'Fresh This Month').click();
  const all = { module_name: 'Subscription', section: 'premium_new', limit: '99' };
  const { rank }: { rank: { movie: { name: string } }[] } = await server.fetchResponseTo({
    path: RANKING,
    query: all,
  });
  await expectLines(
    page,
    rank.map(({ movie }) => movie.name),
  );
  await button(page, /^Deva Rayalu/).click();
  await expect(heading(page, 'Deva Rayalu')).toBeVisible();
  consoleErrors.length = 0;
});

test('shows a banner as cards if editors have filled it only with matches', async ({ page, server }) => {
  const sport = { ...matches[0], name: 'Kites vs Crows' };
  const body = { rank: [{ content_type: 'sport', sport }] };
  await server.override({ path: RANKING, query: { section: 'premium_highlights' }, body });
  await page.goto('/');
  await text(page, sport.name).click();
  await expect(heading(page, sport.name)).toBeVisible();
  // A film's page would have the same heading.
  await server.waitForRequestTo('content/v3.1/web/tournaments/sports-details');
});

test('offers to retry a failed list, and loads it by itself once there is a connection', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  const failing = await server.override({ ...LIST, status: 500, body: {} });
  await page.goto('/');
  await expect(page.getByText('Something went wrong')).toBeVisible();
  await failing.undo();
  await page.getByRole('button', { name: 'Try Again' }).click();
  await expect(text(page, 'Fresh This Month')).toBeVisible();

  await page.goto('/?network=none');
  await expect(page.getByText('Could not connect to the internet').first()).toBeVisible();
  await device((phone) => phone.network.set('wifi'));
  await expect(text(page, 'Fresh This Month')).toBeVisible();
  consoleErrors.length = 0;
});

test('returns to the Premium tab by link, and keeps its list if a refresh fails', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await page.goto('/');
  await expect(text(page, 'Fresh This Month')).toBeVisible();
  await page.getByRole('tab', { name: 'Home' }).click();
  await device((phone) => phone.links.open('strimzo://plans/'));
  await expect(page.getByRole('button', { name: /Plus Pack.*Curiosity Stream/ })).toBeVisible();
  await device((phone, url) => phone.links.open(url), `${SITE}premium/`);
  await expect(text(page, 'Fresh This Month')).toBeVisible();
  await expect(page.getByRole('tab', { name: 'Premium' })).toHaveCount(1);

  const failing = await server.override({ ...LIST, status: 500, body: {} });
  await page.mouse.move(180, 500);
  await server.clearRequests();
  await expect(async () => {
    await page.mouse.wheel(0, -120);
    expect((await server.requests(LIST.path)).at(-1)?.status).toBe(500);
  }).toPass();
  await expect(text(page, 'Fresh This Month')).toBeVisible();
  await failing.undo();
  await expect.poll(async () => (await server.requests(LIST.path)).at(-1)?.status).toBe(200);
  await expect(text(page, 'Fresh This Month')).toBeVisible();
  consoleErrors.length = 0;
});

test('opens a partner service and a list by link, and loads the list to its last page', async ({
  page,
  server,
  device,
}) => {
  await startWithLink(page, 'subscriptions/zee5/');
  await expectLines(page, [
    ...['Zee', 'GET Zee in', 'Mini Pack + 2 More Packs', '349', 'Save upto ₹150'],
    ...['Films', 'Series', 'Short Films'],
  ]);

  const { rank }: { rank: { show: { name: string } }[] } = await server.fetchResponseTo({
    path: RANKING,
    query: { module_name: 'Subscription', section: 'premium_comedy', limit: '99' },
  });
  const gone = ['Ek Tha Lata', 'Paper Tigers Club'];
  await removeFromCatalogue(page, ...gone);
  const list = 'module_name=Subscription&limit=15&section=premium_comedy&title=Comedies&page=1&randomId=1234';
  await device((phone, url) => phone.links.open(url), `${SITE}subs-see-all?${list}`);
  await expect(heading(page, 'Comedies')).toBeVisible();
  const pages = async () =>
    (await server.requests(RANKING))
      .filter(({ query }) => query.title === 'Comedies')
      .map(({ query }) => query.page);
  await page.mouse.move(180, 500);
  await expect(async () => {
    await page.mouse.wheel(0, 1500);
    expect(await pages()).toEqual(['1', '2', '3']);
  }).toPass();
  const names = rank.map(({ show }) => show.name).filter((name) => !gone.includes(name));
  await expect(button(page, /, /)).toHaveCount(names.length);
  await expect(button(page, /, /)).toContainText(names);

  // Home is preloaded below the service, which must not count as a visit.
  await server.clearRequests();
  await startWithLink(page, 'subscriptions/zee5/home');
  await expect(text(page, 'Films')).toBeVisible();
  await expect
    .poll(async () => (await server.requests(RANKING)).map(({ query }) => query.section))
    .toContain('Trending');
  await device((phone) => phone.backKey.press());
  await page.getByRole('tab', { name: 'Home' }).click();
  await expect(text(page, 'Trending Today')).toBeVisible();
  const visits = await device((phone) =>
    phone.analytics.firebase.filter(({ name }) => name === 'nav_hamburger_icon_click'),
  );
  expect(visits).toHaveLength(1);
});

test('shows the slides of a service at the top of its page', { tag: '@main' }, async ({ page }) => {
  await startWithLink(page, 'subscriptions/zee5/');
  const slides = page.getByTestId('banner-slider').filter({ visible: true });
  await expect(slides.getByRole('button', { name: 'Raat Pali' })).toBeInViewport();
  // The slides advance by themselves.
  await expect(slides.getByRole('button').nth(1)).toBeInViewport({ ratio: 0.9 });
});

for (const [place, link, path, section, genre] of [
  ['Premium', 'premium/', LIST.path, 'premium_new', 'Drama'],
  ['a service', 'subscriptions/zee5/', 'content/v2.1/mobile/widget/providerwidget', 'partner_films'],
])
  test(`cleans up the heading of a row of ${place}, but returns it to the server unchanged`, async ({
    page,
    server,
  }) => {
    const title = '\tFilms &amp; More ';
    const row = { title, section, template_name: 'movies_widget', genre };
    await server.override({ path, body: { result: [{ active: [row] }] } });
    await signIn(page, server, { plan: 'strimzo_max' });
    await startWithLink(page, link);
    await seeAll(page, 'Films & More').click();
    await expect(heading(page, 'Films & More')).toBeVisible();
    await page.mouse.move(180, 500);
    await expect(async () => {
      await page.mouse.wheel(0, 1500);
      // The row's own request has no page number.
      const asked = (await server.requests()).filter(({ query }) => query.section === section && query.page);
      expect(asked.map(({ query }) => [query.page, query.title, query.genre]).slice(0, 2)).toEqual([
        ['1', title, genre],
        ['2', title, genre],
      ]);
    }).toPass();
    // Users with this plan get no offer.
    await expect(page.getByText(/^GET /)).toHaveCount(0);
  });

test('says if a service has no titles, and offers to retry if they fail to load', async ({
  page,
  server,
  consoleErrors,
}) => {
  const path = 'content/v2.1/mobile/ranking/providerwidgetranking';
  await server.override({ path, body: { rank: [] } });
  await startWithLink(page, 'subscriptions/zee5/');
  await expect(page.getByText('Nothing to show here yet')).toBeVisible();

  await server.override({ path, status: 503 });
  await startWithLink(page, 'subscriptions/zee5/');
  await expect(page.getByText('Something went wrong')).toBeVisible();
  await server.control('DELETE', 'overrides');
  await page.getByRole('button', { name: 'Try Again' }).click();
  // The tab below may show the same title.
  await expect(page.getByText('Raat Pali').filter({ visible: true }).first()).toBeVisible();
  consoleErrors.length = 0;
});

test.describe('opens the right page for each tap', () => {
  test.use({ entry: 'e2e/pages/PremiumPages.tsx' });

  const title = {
    _id: 't1',
    strimzo_id: 's1',
    name: 'Night Ferry',
    seo_url: 'night-ferry/1',
    where_to_watch: [{ _id: 'offer', provider: { _id: 'p1', name: 'ZEE5' } }],
  };
  const banner = (cta_mobile?: string) => ({
    content_type: 'banner',
    banner: { _id: 'b1', name: 'Night Ferry', banner_type: 'offer', cta_mobile },
  });
  const plan = (plan_code: string) => ({
    content_type: 'subscription_plan',
    subscription_plan: { plan_code, name: 'Night Ferry' },
  });

  test('from the slides', async ({ page, server, device }) => {
    const slides: [row: object, route: string, params?: Record<string, unknown>][] = [
      [
        { content_type: 'movie', movie: title },
        'MovieDetail',
        { id: 't1', source: 'Home', providerId: 'p1' },
      ],
      [{ content_type: 'documentary', movie: title }, 'MovieDetail', { seoKey: 'night-ferry/1' }],
      [{ content_type: 'sport', sport: title }, 'SportsDetail', { strimzo_id: 's1' }],
      [
        { content_type: 'sport', sport: { ...title, tournament_name: 'Monsoon Cup' } },
        'MatchDetailScreen',
        { strimzo_id: 's1' },
      ],
      [
        banner('https://staging.strimzo.example/movie/night-ferry/1'),
        'MovieDetail',
        { seoKey: 'night-ferry/1' },
      ],
      [banner('strimzo_plus'), 'SubscriptionPlanDetail', { item: { plan_code: 'strimzo_plus' } }],
      [banner('/plans'), 'SubscriptionPlanPage'],
      [plan('strimzo_max'), 'SubscriptionPlanDetail', { item: { plan_code: 'strimzo_max' } }],
      [plan('long_gone'), 'SubscriptionPlanPage'],
    ];
    // One slider per slide, so that all slides are visible at once.
    const widget = (place: number) => ({ section: `slide${place}`, template_name: 'subscription_banner' });
    await server.override({
      ...LIST,
      body: { result: [{ active: slides.map((_slide, place) => widget(place)) }] },
    });
    for (const [place, [row]] of slides.entries()) {
      // With only matches or documentaries, it would be a row of cards.
      const rank = [row, { content_type: 'movie', movie: { name: 'Day Ferry' } }];
      await server.override({ path: RANKING, query: { section: `slide${place}` }, body: { rank } });
    }
    await page.goto('/');
    await page.mouse.move(180, 500);
    await expect(async () => {
      await page.mouse.wheel(0, 2000);
      await expect(page.getByTestId('banner-slider')).toHaveCount(slides.length, { timeout: 500 });
    }).toPass();
    for (const [place, [row, name, params]] of slides.entries()) {
      const slider = page.getByTestId('banner-slider').nth(place);
      await slider.getByRole('button', { name: 'Night Ferry' }).click();
      const arrived = await closeOpenedPage(page);
      expect(arrived.name, JSON.stringify(row)).toBe(name);
      if (params) expect(arrived.params).toMatchObject(params);
    }
    const steps = await device((phone) =>
      phone.analytics.firebase
        .filter(({ name }) => name?.startsWith('subscription_'))
        .map(({ name }) => name),
    );
    expect(steps).toEqual([
      'subscription_plan_selected',
      'subscription_plan_selected',
      'subscription_journey_started',
    ]);
  });

  test("from a partner's tile to its offer and lists, even if analytics requests hang", async ({
    page,
    server,
  }) => {
    await server.override({ path: 'content/v3/mobile/analytics', hold: true });
    const offer = text(page, 'Mini Pack + 2 More Packs');
    await page.goto('/');
    await page.getByRole('button', { name: 'ZEE5', exact: true }).click();
    await expect(offer).toHaveCount(1);
    await page.getByText('GET ZEE5 in').click();
    expect(await closeOpenedPage(page)).toMatchObject({
      name: 'SubscriptionPlanDetail',
      params: { item: { plan_code: 'strimzo_mini' } },
    });

    await seeAll(page, 'Series').click();
    await expect(heading(page, 'Series')).toBeVisible();
    await expect(offer).toHaveCount(1);
    await page.getByText('GET ZEE5 in').filter({ visible: true }).last().click();
    expect((await closeOpenedPage(page)).name).toBe('SubscriptionPlanDetail');
    await page.getByText('Raat Pali').filter({ visible: true }).last().click();
    expect(await closeOpenedPage(page)).toMatchObject({
      name: 'MovieDetail',
      params: { source: 'ChannelPartnerSeeAll', name: 'Raat Pali', showOnlyMovieButton: false },
    });
  });
});
