import type { Page } from '@playwright/test';
import { matches } from '../sample-server/catalogue/sports.mjs';
import {
  readAndClosePage,
  returnHoursLater,
  enlargeText,
  expect,
  clearConsoleErrors,
  pressBackKey,
  removeFromCatalogue,
  SITE,
  startWithLink,
  test,
} from './app';
import { button, expectLines, heading, scrollTo, text } from './screen';
import { setUserPlan, signIn, signOut } from './signIn';

const WIDGET_LIST_REQUEST = { path: 'content/v2.1/mobile/widget/list', query: { menu: 'Subscription' } };
const RANKING_PATH = 'content/v2.1/mobile/ranking';

const seeAllButton = (page: Page, name: string) =>
  page.getByRole('heading', { name, exact: true }).locator('../..').getByRole('button', { name: 'See All' });

test('preloads Home while Premium is open, without reporting a visit', async ({ page, server, device }) => {
  await page.goto('/');
  await expect(page.getByRole('tab', { name: 'Premium' })).toHaveAttribute('aria-selected', 'true');
  await expect(text(page, 'Fresh This Month')).toBeVisible();
  const getHeadings = async () => (await page.getByRole('heading').allTextContents()).slice(0, 3);
  await expect.poll(getHeadings).toEqual(['All In One Plan', 'Fresh This Month', 'Series Worth The Night']);
  const [{ headers, query }] = await server.getRequests(WIDGET_LIST_REQUEST.path);
  expect(query).toMatchObject({ menu: 'Subscription', platform: 'android' });
  expect(headers).toMatchObject({ client_id: '', appversion: expect.stringMatching(/^\d+\.\d+\.\d+\(2\)$/) });
  expect(headers).not.toHaveProperty('authorization');
  // The app reports this event when the user switches to a tab.
  const countVisits = () =>
    device(
      (phone) => phone.analytics.firebase.filter(({ name }) => name === 'nav_hamburger_icon_click').length,
    );
  expect(await countVisits()).toBe(0);

  const getRequestedSections = async () =>
    (await server.getRequests(RANKING_PATH)).map(({ query }) => query.section);
  await expect.poll(getRequestedSections).toContain('Trending');
  await server.override({ path: 'content/*', hold: true });
  await page.getByRole('tab', { name: 'Home' }).click();
  await expect(text(page, 'Trending Today')).toBeVisible();
  await page.getByRole('tab', { name: 'Home' }).click();
  expect(await countVisits()).toBe(1);
});

test("reloads Premium when the user's plan changes, and again the next day", async ({
  page,
  server,
  device,
}) => {
  const getRequestedMenus = async () =>
    (await server.getRequests(WIDGET_LIST_REQUEST.path)).map(({ query }) => query.menu);
  await signIn(page, server, { plan: 'strimzo_plus' });
  await page.goto('/');
  await expect(text(page, 'Fresh This Month')).toBeVisible();
  await expect.poll(getRequestedMenus).toContain('Home');
  await server.clearRequests();
  await setUserPlan(server, { plan: 'strimzo_mini' });
  await returnHoursLater(1, page, device);
  // Count only Premium's requests, because the app may request Home's list at any time.
  const countPremiumRequests = async () =>
    (await getRequestedMenus()).filter((menu) => menu === 'Subscription').length;
  await expect.poll(countPremiumRequests).toBe(1);
  await returnHoursLater(24, page, device);
  await expect.poll(countPremiumRequests).toBeGreaterThan(1);
});

test('removes a row if it is empty the next day', async ({ page, server, device }) => {
  await page.goto('/');
  await expect(text(page, 'Series Worth The Night')).toBeVisible();
  await device((phone) => phone.app.toBackground());
  const film = { _id: 'f', name: 'Day Ferry', content_type: 'movie', where_to_watch: [] };
  const overrideRow = (section: string, rank: object[]) =>
    server.override({ path: RANKING_PATH, query: { section }, body: { rank } });
  await overrideRow('premium_new', [{ movie: film }]);
  await overrideRow('premium_series', []);
  await returnHoursLater(24, page, device);
  await expect(text(page, 'Day Ferry')).toBeVisible();
  await expect(text(page, 'Series Worth The Night')).toHaveCount(0);
});

test('requests each row only once after the user signs out', async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await page.goto('/');
  await expect(button(page, /, in your plan$/).first()).toBeVisible();
  await server.clearRequests();
  await signOut(page);
  const getRequestedSections = async () =>
    (await server.getRequests(RANKING_PATH))
      .filter(({ headers }) => !headers.client_id)
      .map(({ query }) => query.section)
      .filter((section) => section.startsWith('premium'));
  await expect.poll(getRequestedSections).toContain('premium_new');
  await page.waitForTimeout(1000);
  await expect(button(page, /, needs a plan$/).first()).toBeVisible();
  await expect(button(page, /, in your plan$/)).toHaveCount(0);
  const requestedSections = await getRequestedSections();
  expect(requestedSections).toEqual([...new Set(requestedSections)]);
});

test('loads rows as the user scrolls', async ({ page, server }) => {
  await page.goto('/');
  await expect(text(page, 'Fresh This Month')).toBeVisible();
  await expect(text(page, 'True Stories')).toHaveCount(0);
  const { result } = await server.fetchResponseTo(WIDGET_LIST_REQUEST);
  const [, ...rows] = result[0].active.map(({ title }: { title: string }) => title);
  await expectLines(page, rows);
  // The button only appears after a long scroll, but the last row may have loaded earlier.
  await page.mouse.wheel(0, 1500);
  await page.getByRole('button', { name: 'Back to top' }).click();
  await expect(text(page, 'Fresh This Month')).toBeInViewport();
});

test('reloads Premium when the user pulls it down', async ({ page, server }) => {
  await page.goto('/');
  await expect(text(page, 'Fresh This Month')).toBeVisible();
  await page.mouse.move(180, 500);
  await server.clearRequests();
  await expect(async () => {
    await page.mouse.wheel(0, -120);
    expect(await server.getRequests(WIDGET_LIST_REQUEST.path)).not.toEqual([]);
  }).toPass();
  await expect(text(page, 'Fresh This Month')).toBeVisible();
});

test("doesn't render more rows while a title covers the tab", async ({ page, server, device }) => {
  await page.goto('/');
  await expect(text(page, 'Fresh This Month')).toBeVisible();
  await server.clearRequests();
  const card = page.getByRole('button', { name: /^Kallarai Thottam/ }).first();
  await expect(card).toHaveAccessibleName(/^Kallarai Thottam, movie • Fuse\+, \d\.\d, needs a plan$/);
  await card.click();
  await server.waitForRequestTo('content/v3.1/mobile/movie/seo/url');
  const clickEvent = await device((phone) =>
    phone.analytics.firebase.find(({ name }) => name === 'movie_click'),
  );
  expect(clickEvent?.params).toMatchObject({ previous_page_data: '/premium/Fresh This Month' });

  await expect(heading(page, 'Kallarai Thottam')).toBeVisible();
  await page.waitForTimeout(500);
  await pressBackKey(device);
  await expect(text(page, 'Fresh This Month')).toBeVisible();
  await page.waitForTimeout(500);
  // This row is near the end, and the user hasn't scrolled that far.
  expect(await page.getByText('True Stories', { exact: true }).count()).toBe(0);
});

test('shows the service below a long match name when text is enlarged', async ({ page }) => {
  await enlargeText(page);
  await page.goto('/');
  const name = text(page, 'Malwa Mavericks vs Coromandel Crows');
  await scrollTo(page, name);
  const serviceBox = await name.locator('xpath=following-sibling::*[1]').boundingBox();
  expect(serviceBox!.height).toBeGreaterThan(14);
});

for (const [name, title] of [
  ['Premium', 'Abar Ooty'],
  ['Home', 'Padma & Sons'],
])
  test(`keeps ${name}'s header background if the user opens a title while scrolling`, async ({
    page,
    device,
  }) => {
    await page.goto('/');
    await page.getByRole('tab', { name }).click();
    const card = text(page, title).first();
    await expect(card).toBeVisible();
    const getHeaderOpacity = () =>
      page
        .getByLabel('Strimzo home')
        .filter({ visible: true })
        .evaluate((logo) => {
          const findBlurLayer = (bar: Element) =>
            [...bar.querySelectorAll('*')].find((layer) => getComputedStyle(layer).backdropFilter !== 'none');
          let bar = logo;
          while (!findBlurLayer(bar)) bar = bar.parentElement!;
          return getComputedStyle(findBlurLayer(bar)!.parentElement!).opacity;
        });
    await card.evaluate((element: HTMLElement) => {
      let list = element;
      while (getComputedStyle(list).overflowY !== 'auto') list = list.parentElement!;
      list.scrollTop = 70;
      setTimeout(() => element.click(), 50);
    });
    await expect(heading(page, title)).toBeVisible();
    await pressBackKey(device);
    await expect(card).toBeVisible();
    expect(await getHeaderOpacity()).toBe('0.7');
  });

test('hides a row if it fails to load, and shows it once a retry succeeds', async ({
  page,
  server,
  consoleErrors,
}) => {
  const outage = await server.override({
    path: RANKING_PATH,
    query: { section: 'premium_new' },
    status: 500,
  });
  await page.goto('/');
  await expect(text(page, 'Series Worth The Night')).toBeVisible();
  await expect(text(page, 'Fresh This Month')).toHaveCount(0);
  await outage.undo();
  await seeAllButton(page, 'Fresh This Month').click();
  const listQuery = { module_name: 'Subscription', section: 'premium_new', limit: '99' };
  const { rank }: { rank: { movie: { name: string } }[] } = await server.fetchResponseTo({
    path: RANKING_PATH,
    query: listQuery,
  });
  await expectLines(
    page,
    rank.map(({ movie }) => movie.name),
  );
  await button(page, /^Deva Rayalu/).click();
  await expect(heading(page, 'Deva Rayalu')).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test('shows a banner as cards if it contains only matches', async ({ page, server }) => {
  const sport = { ...matches[0], name: 'Kites vs Crows' };
  const body = { rank: [{ content_type: 'sport', sport }] };
  await server.override({ path: RANKING_PATH, query: { section: 'premium_highlights' }, body });
  await page.goto('/');
  await text(page, sport.name).click();
  await expect(heading(page, sport.name)).toBeVisible();
  // A film's page would have the same heading, so check that the app requests a match.
  await server.waitForRequestTo('content/v3.1/web/tournaments/sports-details');
});

test('offers to retry if Premium fails to load', async ({ page, server, consoleErrors }) => {
  const outage = await server.override({ ...WIDGET_LIST_REQUEST, status: 500, body: {} });
  await page.goto('/');
  await expect(page.getByText('Something went wrong')).toBeVisible();
  await outage.undo();
  await page.getByRole('button', { name: 'Try Again' }).click();
  await expect(text(page, 'Fresh This Month')).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test('loads Premium when the connection returns', async ({ page, device, consoleErrors }) => {
  await page.goto('/?network=none');
  await expect(page.getByText('Could not connect to the internet').first()).toBeVisible();
  await device((phone) => phone.network.set('wifi'));
  await expect(text(page, 'Fresh This Month')).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test('returns to the Premium tab when the user follows a link to it', async ({ page, device }) => {
  await page.goto('/');
  await expect(text(page, 'Fresh This Month')).toBeVisible();
  await page.getByRole('tab', { name: 'Home' }).click();
  await device((phone) => phone.links.open('strimzo://plans/'));
  await expect(page.getByRole('button', { name: /Plus Pack.*Curiosity Stream/ })).toBeVisible();
  await device((phone, url) => phone.links.open(url), `${SITE}premium/`);
  await expect(text(page, 'Fresh This Month')).toBeVisible();
  await expect(page.getByRole('tab', { name: 'Premium' })).toHaveCount(1);
});

test("keeps Premium's rows when a refresh fails", async ({ page, server, consoleErrors }) => {
  await page.goto('/');
  await expect(text(page, 'Fresh This Month')).toBeVisible();
  const outage = await server.override({ ...WIDGET_LIST_REQUEST, status: 500, body: {} });
  await page.mouse.move(180, 500);
  await server.clearRequests();
  await expect(async () => {
    await page.mouse.wheel(0, -120);
    expect((await server.getRequests(WIDGET_LIST_REQUEST.path)).at(-1)?.status).toBe(500);
  }).toPass();
  await expect(text(page, 'Fresh This Month')).toBeVisible();
  await outage.undo();
  await expect
    .poll(async () => (await server.getRequests(WIDGET_LIST_REQUEST.path)).at(-1)?.status)
    .toBe(200);
  await expect(text(page, 'Fresh This Month')).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test("opens a service's page from a link", async ({ page }) => {
  await startWithLink(page, 'subscriptions/zee5/');
  await expectLines(page, [
    ...['Zee', 'GET Zee in', 'Mini Pack + 2 More Packs', '349', 'Save upto ₹150'],
    ...['Films', 'Series', 'Short Films'],
  ]);
});

test('loads all pages of a list opened from a link', async ({ page, server, device }) => {
  await page.goto('/');
  await expect(text(page, 'Fresh This Month')).toBeVisible();
  const { rank }: { rank: { show: { name: string } }[] } = await server.fetchResponseTo({
    path: RANKING_PATH,
    query: { module_name: 'Subscription', section: 'premium_comedy', limit: '99' },
  });
  const removedTitles = ['Ek Tha Lata', 'Paper Tigers Club'];
  await removeFromCatalogue(page, ...removedTitles);
  const listQuery =
    'module_name=Subscription&limit=15&section=premium_comedy&title=Comedies&page=1&randomId=1234';
  await device((phone, url) => phone.links.open(url), `${SITE}subs-see-all?${listQuery}`);
  await expect(heading(page, 'Comedies')).toBeVisible();
  const getRequestedPages = async () =>
    (await server.getRequests(RANKING_PATH))
      .filter(({ query }) => query.title === 'Comedies')
      .map(({ query }) => query.page);
  await page.mouse.move(180, 500);
  await expect(async () => {
    await page.mouse.wheel(0, 1500);
    expect(await getRequestedPages()).toEqual(['1', '2', '3']);
  }).toPass();
  const names = rank.map(({ show }) => show.name).filter((name) => !removedTitles.includes(name));
  await expect(button(page, /, /)).toHaveCount(names.length);
  await expect(button(page, /, /)).toContainText(names);
});

test("doesn't report a visit to Home while it loads behind a service's page", async ({
  page,
  server,
  device,
}) => {
  await startWithLink(page, 'subscriptions/zee5/home');
  await expect(text(page, 'Films')).toBeVisible();
  await expect
    .poll(async () => (await server.getRequests(RANKING_PATH)).map(({ query }) => query.section))
    .toContain('Trending');
  await pressBackKey(device);
  await page.getByRole('tab', { name: 'Home' }).click();
  await expect(text(page, 'Trending Today')).toBeVisible();
  const visits = await device((phone) =>
    phone.analytics.firebase.filter(({ name }) => name === 'nav_hamburger_icon_click'),
  );
  expect(visits).toHaveLength(1);
});

test("shows a service's slides at the top of its page", { tag: '@main' }, async ({ page }) => {
  await startWithLink(page, 'subscriptions/zee5/');
  const slides = page.getByTestId('banner-slider').filter({ visible: true });
  await expect(slides.getByRole('button', { name: 'Raat Pali' })).toBeInViewport();
  // The slides advance by themselves.
  await expect(slides.getByRole('button').nth(1)).toBeInViewport({ ratio: 0.9 });
});

for (const { pageName, link, path, section, genre } of [
  {
    pageName: 'Premium',
    link: 'premium/',
    path: WIDGET_LIST_REQUEST.path,
    section: 'premium_new',
    genre: 'Drama',
  },
  {
    pageName: "a service's page",
    link: 'subscriptions/zee5/',
    path: 'content/v2.1/mobile/widget/providerwidget',
    section: 'partner_films',
  },
])
  test(`decodes a row's title for display on ${pageName}, but sends it to the server unchanged`, async ({
    page,
    server,
  }) => {
    const title = '\tFilms &amp; More ';
    const row = { title, section, template_name: 'movies_widget', genre };
    await server.override({ path, body: { result: [{ active: [row] }] } });
    await signIn(page, server, { plan: 'strimzo_max' });
    await startWithLink(page, link);
    await seeAllButton(page, 'Films & More').click();
    await expect(heading(page, 'Films & More')).toBeVisible();
    await page.mouse.move(180, 500);
    await expect(async () => {
      await page.mouse.wheel(0, 1500);
      // Skip the row's own request, which has no page number.
      const pageRequests = (await server.getRequests()).filter(
        ({ query }) => query.section === section && query.page,
      );
      expect(pageRequests.map(({ query }) => [query.page, query.title, query.genre]).slice(0, 2)).toEqual([
        ['1', title, genre],
        ['2', title, genre],
      ]);
    }).toPass();
    // Users with this plan get no offer.
    await expect(page.getByText(/^GET /)).toHaveCount(0);
  });

const SERVICE_RANKING_PATH = 'content/v2.1/mobile/ranking/providerwidgetranking';

test('explains that a service has no titles yet', async ({ page, server }) => {
  await server.override({ path: SERVICE_RANKING_PATH, body: { rank: [] } });
  await startWithLink(page, 'subscriptions/zee5/');
  await expect(page.getByText('Nothing to show here yet')).toBeVisible();
});

test("offers to retry if a service's titles fail to load", async ({ page, server, consoleErrors }) => {
  await server.override({ path: SERVICE_RANKING_PATH, status: 503 });
  await startWithLink(page, 'subscriptions/zee5/');
  await expect(page.getByText('Something went wrong')).toBeVisible();
  await server.control('DELETE', 'overrides');
  await page.getByRole('button', { name: 'Try Again' }).click();
  // The tab underneath may show the same title.
  await expect(page.getByText('Raat Pali').filter({ visible: true }).first()).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test.describe('on Premium and service pages', () => {
  test.use({ entry: 'e2e/pages/PremiumPages.tsx' });

  const title = {
    _id: 't1',
    strimzo_id: 's1',
    name: 'Night Ferry',
    seo_url: 'night-ferry/1',
    where_to_watch: [{ _id: 'offer', provider: { _id: 'p1', name: 'ZEE5' } }],
  };
  const createBannerEntry = (cta_mobile?: string) => ({
    content_type: 'banner',
    banner: { _id: 'b1', name: 'Night Ferry', banner_type: 'offer', cta_mobile },
  });
  const createPlanEntry = (plan_code: string) => ({
    content_type: 'subscription_plan',
    subscription_plan: { plan_code, name: 'Night Ferry' },
  });

  test('opens the title, match or plans that a slide shows', async ({ page, server, device }) => {
    const slides: [entry: object, route: string, params?: Record<string, unknown>][] = [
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
        createBannerEntry('https://staging.strimzo.example/movie/night-ferry/1'),
        'MovieDetail',
        { seoKey: 'night-ferry/1' },
      ],
      [createBannerEntry('strimzo_plus'), 'SubscriptionPlanDetail', { item: { plan_code: 'strimzo_plus' } }],
      [createBannerEntry('/plans'), 'SubscriptionPlanPage'],
      [createPlanEntry('strimzo_max'), 'SubscriptionPlanDetail', { item: { plan_code: 'strimzo_max' } }],
      [createPlanEntry('long_gone'), 'SubscriptionPlanPage'],
    ];
    // Each slide gets its own slider, so that all of them are visible at the same time.
    const createWidget = (index: number) => ({
      section: `slide${index}`,
      template_name: 'subscription_banner',
    });
    await server.override({
      ...WIDGET_LIST_REQUEST,
      body: { result: [{ active: slides.map((_slide, index) => createWidget(index)) }] },
    });
    for (const [index, [entry]] of slides.entries()) {
      // Add a film, because a banner with only matches or documentaries becomes a row of cards.
      const rank = [entry, { content_type: 'movie', movie: { name: 'Day Ferry' } }];
      await server.override({ path: RANKING_PATH, query: { section: `slide${index}` }, body: { rank } });
    }
    await page.goto('/');
    await page.mouse.move(180, 500);
    await expect(async () => {
      await page.mouse.wheel(0, 2000);
      await expect(page.getByTestId('banner-slider')).toHaveCount(slides.length, { timeout: 500 });
    }).toPass();
    for (const [index, [entry, route, params]] of slides.entries()) {
      const slider = page.getByTestId('banner-slider').nth(index);
      await slider.getByRole('button', { name: 'Night Ferry' }).click();
      const openedPage = await readAndClosePage(page);
      expect(openedPage.name, JSON.stringify(entry)).toBe(route);
      if (params) expect(openedPage.params).toMatchObject(params);
    }
    const planEvents = await device((phone) =>
      phone.analytics.firebase
        .filter(({ name }) => name?.startsWith('subscription_'))
        .map(({ name }) => name),
    );
    expect(planEvents).toEqual([
      'subscription_plan_selected',
      'subscription_plan_selected',
      'subscription_journey_started',
    ]);
  });

  test("opens plans and titles from a service's page without waiting for analytics", async ({
    page,
    server,
  }) => {
    await server.override({ path: 'content/v3/mobile/analytics', hold: true });
    const offer = text(page, 'Mini Pack + 2 More Packs');
    await page.goto('/');
    await page.getByRole('button', { name: 'ZEE5', exact: true }).click();
    await expect(offer).toHaveCount(1);
    await page.getByText('GET ZEE5 in').click();
    expect(await readAndClosePage(page)).toMatchObject({
      name: 'SubscriptionPlanDetail',
      params: { item: { plan_code: 'strimzo_mini' } },
    });

    await seeAllButton(page, 'Series').click();
    await expect(heading(page, 'Series')).toBeVisible();
    await expect(offer).toHaveCount(1);
    await page.getByText('GET ZEE5 in').filter({ visible: true }).last().click();
    expect((await readAndClosePage(page)).name).toBe('SubscriptionPlanDetail');
    await page.getByText('Raat Pali').filter({ visible: true }).last().click();
    expect(await readAndClosePage(page)).toMatchObject({
      name: 'MovieDetail',
      params: { source: 'ChannelPartnerSeeAll', name: 'Raat Pali', showOnlyMovieButton: false },
    });
  });
});
