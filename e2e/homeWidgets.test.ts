import { readAndClosePage, expect, clearConsoleErrors, test, type SampleServer } from './app';
import { button } from './screen';
import { signIn } from './signIn';

test.use({ entry: 'e2e/pages/HomeWidgets.tsx' });

const RANKING_PATH = 'content/v2.1/mobile/ranking';

const setWidgets = (server: SampleServer, ...widgets: [section: string, template_name: string][]) =>
  server.override({
    path: 'content/v2.1/mobile/widget/list',
    body: { result: [{ active: widgets.map(([section, template_name]) => ({ section, template_name })) }] },
  });
const setWidgetEntries = (server: SampleServer, section: string, rank: object[]) =>
  server.override({ path: RANKING_PATH, query: { section }, body: { rank } });

const title = {
  _id: 't1',
  strimzo_id: 's1',
  name: 'Night Ferry',
  seo_url: 'night-ferry/1',
  where_to_watch: [{ _id: 'offer', provider: { _id: 'p1', name: 'ZEE5' }, partner_title_id: 'ferry' }],
};
const homeParams = { source: 'Home', keywordSearched: '' };
const createBanner = (cta_mobile?: string) => ({
  content_type: 'banner',
  banner: {
    _id: 'b1',
    name: 'Rain Offer',
    banner_type: 'offer',
    custom_text: 'Night Ferry',
    custom_cta_text: 'See the offer',
    cta_mobile,
  },
});

test('opens a title, match, plan or web page from its carousel slide', async ({ page, server, device }) => {
  const slides: [entry: object, route: string, params?: Record<string, unknown>][] = [
    [
      { content_type: 'movie', movie: { ...title, content_type: 'movie' } },
      'MovieDetail',
      {
        ...homeParams,
        id: 't1',
        seoKey: 'night-ferry/1',
        contentType: 'movie',
        name: 'Night Ferry',
        providerName: title.where_to_watch[0],
        providerId: 'p1',
      },
    ],
    [
      { content_type: 'show', show: { name: 'Night Ferry', id: 't2' } },
      'MovieDetail',
      { ...homeParams, id: 't2', seoKey: '', contentType: 'movie', providerName: null, providerId: null },
    ],
    [{ content_type: 'sport', sport: title }, 'SportsDetail', { strimzo_id: 's1', item: title }],
    [
      { content_type: 'sport', sport: { ...title, tournament_name: 'Monsoon Cup' } },
      'MatchDetailScreen',
      { strimzo_id: 's1' },
    ],
    [
      createBanner('https://staging.strimzo.example/movie/night-ferry/1'),
      'MovieDetail',
      { ...homeParams, seoKey: 'night-ferry/1', contentType: 'movie', name: '', providerId: null },
    ],
    [createBanner('strimzo_plus'), 'SubscriptionPlanDetail', { item: { plan_code: 'strimzo_plus' } }],
    [createBanner('/plans'), 'SubscriptionPlanPage'],
    [createBanner(), 'SubscriptionPlanPage'],
  ];
  // Each slide gets its own carousel, so that all of them are on the screen at once.
  await setWidgets(
    server,
    ...slides.map((_slide, index): [string, string] => [`slide${index}`, 'mix_search']),
  );
  for (const [index, [entry]] of slides.entries()) await setWidgetEntries(server, `slide${index}`, [entry]);
  await page.goto('/');
  const carousels = page.getByTestId('featured-carousel');
  await expect(carousels).toHaveCount(slides.length);
  await expect(carousels.last()).toContainText('See the offer');
  for (const [index, [entry, route, params]] of slides.entries()) {
    await carousels.nth(index).getByText('Night Ferry').click();
    const openedPage = await readAndClosePage(page);
    expect(openedPage.name, JSON.stringify(entry)).toBe(route);
    if (params) expect(openedPage.params).toMatchObject(params);
    else expect(openedPage.params).toBeUndefined();
  }

  await setWidgetEntries(server, 'slide0', [createBanner('https://paper.example/news/ferry')]);
  await page.reload();
  await carousels.first().getByText('Night Ferry').click();
  await expect
    .poll(() => device((phone) => phone.inAppBrowser.opened))
    .toEqual(['https://paper.example/news/ferry']);
});

test('hides a failed carousel while retrying it', async ({ page, server, consoleErrors }) => {
  await server.override({ path: RANKING_PATH, query: { section: 'Featured' }, status: 500, body: {} });
  await setWidgets(server, ['Featured', 'mix_search']);
  await page.goto('/');
  const countRequests = async () =>
    (await server.getRequests(RANKING_PATH)).filter(({ query }) => query.section === 'Featured').length;
  await expect.poll(countRequests).toBe(2);
  await expect(page.getByTestId('featured-carousel')).toHaveCount(0);
  clearConsoleErrors(consoleErrors);
});

test('opens the plans for a title when a guest presses "SUBSCRIBE" on its slide', async ({
  page,
  server,
  device,
}) => {
  await setWidgets(server, ['Featured', 'mix_search']);
  await setWidgetEntries(server, 'Featured', [{ content_type: 'movie', movie: title }]);
  await page.goto('/');
  await page.getByText('SUBSCRIBE').click();
  expect(await readAndClosePage(page)).toMatchObject({
    name: 'SubscriptionPlanPage',
    params: { filter: true, movieOrShowData: { name: title.name } },
  });
  const events = await device((phone) => phone.analytics.appsFlyer.map(({ name }) => name));
  expect(events).toEqual(['subscription_journey_started_home_page_carousel_banner']);
});

test('opens a title when a subscriber presses "Play" on its slide', async ({ page, server }) => {
  await setWidgets(server, ['Featured', 'mix_search']);
  await setWidgetEntries(server, 'Featured', [{ content_type: 'movie', movie: title }]);
  await signIn(page, server, { plan: 'strimzo_plus' });
  await page.goto('/');
  await page.getByText('Play', { exact: true }).click();
  expect(await readAndClosePage(page)).toMatchObject({ name: 'MovieDetail' });
});

const createArticle = (content_type: string, extraFields: object = {}) => ({
  content_type,
  strimzo_id: `${content_type}-1`,
  title: `A story &amp; its ${content_type}`,
  seo_url: 'a-story/1',
  ...extraFields,
});

test('opens an article in the in-app browser only if it has a web page', async ({ page, server, device }) => {
  const articles = [
    createArticle('news'),
    createArticle('interviews'),
    createArticle('quiz'),
    createArticle('review', { publisher: 'Strimzo', permalink: 'news/ours' }),
    createArticle('feature', { canonical_url: 'https://kolvar.example/feature' }),
  ];
  await setWidgets(server, ['', 'news_widget']);
  // Articles follow the editors' `order`, not the order of the response.
  await setWidgetEntries(
    server,
    'News',
    articles.map((record, index) => ({ order: index, news: record })).reverse(),
  );
  await page.goto('/');
  const openArticle = (kind: string) => page.getByText(`A story & its ${kind}`).click();

  for (const [kind, route] of [
    ['news', 'NewsDetails'],
    ['interviews', 'InterviewDetails'],
    ['quiz', 'NewsDetails'],
  ]) {
    await openArticle(kind);
    expect(await readAndClosePage(page)).toMatchObject({
      name: route,
      params: {
        contentType: kind,
        seoUrl: 'a-story/1',
        pageName: 'Home',
        section: 'News',
        page_name_analytics: 'HomeScreen',
        item: { strimzo_id: `${kind}-1` },
      },
    });
  }
  const getOpenedWebPages = () => device((phone) => phone.inAppBrowser.opened);
  await openArticle('review');
  await expect
    .poll(getOpenedWebPages)
    .toEqual([expect.stringMatching(/\/site\/news\/ours\/\?isSubscribedFromApp=false$/)]);
  await page.reload();
  await openArticle('feature');
  await expect.poll(getOpenedWebPages).toEqual(['https://kolvar.example/feature']);

  const analyticsRequests = await server.getRequests('content/v3/mobile/analytics');
  const clickEvents = analyticsRequests.map(({ body }) => (body as { event: string }).event);
  // Taps on news are missing, because the article page reports them, and it's only a stub here.
  expect(clickEvents).toEqual(['interview_click', 'listicle_click', 'review_click', 'listicle_click']);
});

test('opens the list of all interviews when the user taps "See All"', async ({ page, server }) => {
  await setWidgets(server, ['Interviews', 'interviews_widget']);
  await page.goto('/');
  await page.getByRole('button', { name: /^See All/ }).click();
  expect(await readAndClosePage(page)).toMatchObject({ name: 'NewsRoom', params: { source: 'Interviews' } });
});

test('opens the right page for a service, plan, partner or review', async ({ page, server }) => {
  await setWidgets(
    server,
    ['Provider', 'streaming_service_round_widget'],
    ['subscription_plans', 'subscription_plan_list'],
    ['plan_partners', 'providers'],
    ['', 'reviews_widget'],
  );
  await setWidgetEntries(server, 'plan_partners', [{ provider: { name: 'ZEE5' } }, { upgrade_plan: true }]);
  await page.goto('/');
  // Match the button, because plan cards contain the same name.
  await button(page, 'DocuBay').click();
  expect(await readAndClosePage(page)).toMatchObject({
    name: 'Providers',
    params: { name: 'DocuBay', title: 'titles', isMovies: true, providerData: { name: 'DocuBay' } },
  });

  const plansCarousel = page.getByTestId('plans-carousel');
  await expect(plansCarousel).toContainText(/Mini Pack.*₹349 per .*Save upto ₹150.*Plus Pack.*₹799 per /s);
  await plansCarousel.getByText('Mini Pack').click();
  expect(await readAndClosePage(page)).toMatchObject({
    name: 'SubscriptionPlanDetail',
    params: { item: { plan_code: 'strimzo_mini' } },
  });

  await plansCarousel.getByRole('button', { name: /^See All/ }).click();
  expect((await readAndClosePage(page)).name).toBe('SubscriptionPlanPage');

  // The first of these buttons is in the row of all services, and the second is the partner.
  await expect(button(page, 'ZEE5')).toHaveCount(2);
  await button(page, 'ZEE5').last().click();
  expect(await readAndClosePage(page)).toMatchObject({
    name: 'ChannelPartnerDetails',
    params: { partnerDetails: { name: 'ZEE5' } },
  });
  for (const upgradeText of ['Upgrade Plan', /^Upgrade your plan and start/]) {
    await page.getByText(upgradeText, { exact: true }).click();
    expect((await readAndClosePage(page)).name).toBe('MySubscription');
  }

  await expect(page.getByText(/ review: /)).toHaveText([
    /^Raat Pali/,
    /^The Monsoon Ledger/,
    /^Karuppu Vellai/,
    /^Rayalaseema Rocket/,
    /^Chhat Pe Chaand/,
  ]);
  await expect(page.getByRole('button', { name: /Karuppu Vellai review/ })).toContainText(
    /Kolvar Express.*Tarang\+2$/,
  );
  await page.getByText('Raat Pali review').click();
  expect(await readAndClosePage(page)).toMatchObject({
    name: 'ReviewDetails',
    params: { pageName: 'Home', rating: 4, movieOrShowData: { name: 'Raat Pali' } },
  });
});

test('lets guests close the invitation to create an account', async ({ page, server }) => {
  await setWidgets(server, ['', 'sign_up_widget']);
  await page.goto('/');
  const signUpButton = page.getByRole('button', { name: 'Create Account' });
  await signUpButton.click();
  expect((await readAndClosePage(page)).name).toBe('SignInOrRegister');
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(signUpButton).toHaveCount(0);
});

test('shows "NEW EPISODES", "FREE", a runtime or a release date on cards', async ({ page, server }) => {
  await setWidgets(
    server,
    ['widget-7', 'movies_widget'],
    ['widget_short_films', 'movies_widget'],
    ['widget_trailers', 'movies_widget'],
  );
  const watchOption = {
    provider: { _id: 'l', name: 'Lumora', status: true },
    subscription_type: 'subscription',
  };
  const createTitle = (name: string, extraFields: object) => ({
    _id: name,
    strimzo_id: name,
    name,
    content_type: 'movie',
    primary_language: { name: 'Tamil' },
    runTime: '00:14:00',
    release_date: '2024-03-05',
    where_to_watch: [watchOption],
    ...extraFields,
  });
  const yesterday = new Date(Date.now() - 86_400_000).toISOString();
  await setWidgetEntries(server, 'widget-7', [
    { show: createTitle('Serial', { content_type: 'show', episodes: [{ air_date: yesterday }] }) },
    { movie: createTitle('Gift', { where_to_watch: [{ ...watchOption, subscription_type: 'free' }] }) },
  ]);
  await setWidgetEntries(server, 'widget_short_films', [{ movie: createTitle('Short', {}) }]);
  await setWidgetEntries(server, 'widget_trailers', [{ movie: createTitle('Clip', {}) }]);
  await page.goto('/');
  await expect(page.getByRole('button', { name: /^(Serial|Gift|Short|Clip)/ })).toHaveText([
    'SerialLumoraNEW EPISODES',
    'Giftmovie  LumoraFREE',
    'ShortTamil Lumora00:14',
    'ClipTamil05 Mar 24',
  ]);
});

test('removes only the widget that fails to render', async ({ page, server, consoleErrors }) => {
  await server.override({ path: RANKING_PATH, query: { section: 'widget-99' }, hold: true });
  await page.addInitScript(() => localStorage.setItem('HOME_WIDGETS_widget99', '[{"name":"Night Ferry"}]'));
  await page.goto('/?broken=widget-99');
  await expect(page.getByText('Trending Today', { exact: true })).toBeVisible();
  await expect.poll(() => consoleErrors.join()).toContain('TypeError');
  await expect.poll(() => page.evaluate(() => localStorage.getItem('HOME_WIDGETS_widget99'))).toBeNull();
  await expect(page.getByText('Trending Today', { exact: true })).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

for (const width of [375, 360])
  test(`keeps the layout stable while widgets load on a screen ${width} pixels wide`, async ({
    page,
    server,
  }) => {
    await page.setViewportSize({ width, height: 740 });
    const widgets = [
      ['widget-5', 'movies_widget'],
      ['News', 'news_widget'],
      ['widget_free_movies', 'movies_widget'],
      ['Reviews', 'reviews_widget'],
      ['plan_partners', 'providers'],
      ['Listicles', 'listicles_widget'],
      ['Trending', 'movies_widget'],
    ].map(([section, template_name]) => ({ section, template_name, title: `About ${section}` }));
    await server.override({
      path: 'content/v2.1/mobile/widget/list',
      body: { result: [{ active: widgets }] },
    });
    const heldResponses = await server.override({ path: RANKING_PATH, hold: true });
    await page.goto('/');
    const lastHeading = page.getByText('About Trending', { exact: true });
    await expect(lastHeading).toBeAttached();
    const getTop = () => lastHeading.evaluate((heading) => heading.getBoundingClientRect().top);
    const topBefore = await getTop();

    await heldResponses.undo();
    for (const { title } of widgets) await expect(page.getByText(title, { exact: true })).toBeAttached();
    await expect(page.getByText('Padma & Sons', { exact: true })).toBeAttached();
    await expect(page.getByLabel('ZEE5')).toBeAttached();
    // Allow for rounding errors, which add up.
    expect(Math.abs((await getTop()) - topBefore)).toBeLessThan(5);
  });
