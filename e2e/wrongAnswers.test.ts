import type { Page } from '@playwright/test';
import { matches } from '../sample-server/catalogue/sports.mjs';
import { expect, removeErrorsWithStatus, test } from './app';
import { loadingIndicator, button, openMePage, tab, text } from './screen';

const openTab = (name: string) => (page: Page) => tab(page, name).click();
const openHome = openTab('Home');
/** On a first start, there is no data that could be out of date. */
const comeBackHome = async (page: Page) => {
  await openHome(page);
  await expect(page.getByText(HOME_ROW, { exact: true })).toBeVisible();
  await page.evaluate(() => {
    window.device.app.toBackground();
    window.device.app.toForeground();
  });
};
const openPremium = openTab('Premium');
const openZee5 = (page: Page) => page.getByRole('button', { name: 'ZEE5', exact: true }).first().click();

const openLink = (link: string) => (page: Page) =>
  page.evaluate((url) => window.device.links.open(url), link);
const openCalendar = (page: Page) =>
  page.evaluate(() =>
    window.device.links.open('strimzo://ott-releases-streaming-now-this-week-watch-online'),
  );

const PREMIUM_ROW = 'Fresh This Month';
const HOME_ROW = 'Trending Today';
const OOPS = 'Something went wrong';
const WIDGET_PATHS = [
  'content/v2.1/mobile/ranking',
  'content/v3.1/mobile/ranking',
  'content/v2.1/mobile/re/filter/foryou',
];

/**
 * Requests for the same content share an entry. Each entry is tested with every kind of wrong answer below. Add one for
 * each new page.
 */
const CASES: {
  asked: string;
  paths: string[];
  /** Navigates from the first tab to the page that shows the answers. */
  open: (page: Page) => Promise<void>;
  /** Visible if there are valid records, even among invalid ones. */
  good: string;
  /** Visible if there are no valid records. */
  nothing: string;
  /** Visible if the server says that there are no records. Defaults to `nothing`. */
  none?: string;
  /** Whether the page is empty without these answers, and must show an error during an outage. */
  isWholePage?: boolean;
}[] = [
  {
    asked: 'the start',
    paths: [
      'geo',
      'content/v3/mobile/version',
      'content/v2.1/web/subscriptionplans/getplans',
      'content/v2.1/web/analytics/events',
      'content/v4.1/mobile/plansubscribe/getusersubscription',
      'content/v3.1/mobile/language',
      'content/v3/mobile/genre',
      'content/v2.1/mobile/footer',
      'content/v3/mobile/user',
      'content/v3/mobile/analytics',
    ],
    open: openPremium,
    good: PREMIUM_ROW,
    nothing: PREMIUM_ROW,
  },
  {
    asked: 'the list of Premium',
    paths: ['content/v2.1/mobile/widget/list'],
    open: openPremium,
    good: PREMIUM_ROW,
    nothing: OOPS,
    none: 'Nothing to show here yet',
  },
  {
    asked: 'the widgets of Premium',
    paths: ['content/v2.1/mobile/ranking'],
    open: openPremium,
    good: PREMIUM_ROW,
    // Widgets without content take up no space.
    nothing: 'Strimzo home',
    isWholePage: true,
  },
  {
    asked: 'the page of a partner',
    paths: ['content/v2.1/mobile/widget/providerwidget', 'content/v2.1/mobile/ranking/provider'],
    open: openZee5,
    good: 'Films',
    nothing: 'GET ZEE5 in',
  },
  {
    asked: 'the age of Home',
    paths: ['content/v3/mobile/home/sync'],
    open: comeBackHome,
    good: HOME_ROW,
    nothing: HOME_ROW,
  },
  {
    asked: 'the list of Home',
    paths: ['content/v2.1/mobile/widget/list'],
    open: openHome,
    good: HOME_ROW,
    nothing: OOPS,
    none: 'Nothing to show here yet',
  },
  {
    asked: 'the widgets of Home',
    paths: WIDGET_PATHS,
    open: openHome,
    good: HOME_ROW,
    // Widgets without content take up no space.
    nothing: 'Strimzo home',
    isWholePage: true,
  },
  {
    asked: 'For You',
    paths: ['content/v2.1/mobile/re/filter/foryou'],
    open: openTab('For You'),
    good: 'More options',
    nothing: OOPS,
    none: 'Allow us some time to serve you the best recommendations',
    isWholePage: true,
  },
  {
    asked: 'the calendar',
    paths: ['content/v3.1/mobile/new-release'],
    open: openCalendar,
    good: 'Releasing this week',
    nothing: OOPS,
    none: 'No results to show for the filters applied',
    isWholePage: true,
  },
  {
    asked: 'the services to filter by',
    paths: ['content/v3.1/mobile/provider'],
    open: async (page) => {
      await openCalendar(page);
      await page.getByText('Filter', { exact: true }).filter({ visible: true }).click();
    },
    good: 'SonyLIV',
    // Without any services, the list can still be filtered in other ways.
    nothing: 'Languages',
  },
  {
    asked: 'the services to choose from',
    paths: ['content/v3.1/mobile/provider'],
    open: async (page) => {
      await openMePage(page);
      await page.getByText('My Providers', { exact: true }).click();
    },
    good: 'SonyLIV',
    nothing: 'Done',
  },
  {
    asked: 'the page of a title',
    paths: ['content/v3.1/mobile/movie/seo/url', 'content/v2.1/mobile/mediaprogress/similar'],
    open: async (page) => {
      await page.getByRole('tab', { name: 'For You' }).click();
      await page.getByTestId('feed').getByText('Nine Lanterns', { exact: true }).click();
    },
    good: 'Where to Watch',
    nothing: OOPS,
    none: 'This title is no longer in our catalogue.',
  },
  {
    asked: 'the page of a match',
    paths: ['content/v3.1/web/tournaments'],
    open: openLink(`strimzo://sports/cricket/match/${matches[0].strimzo_id}`),
    good: 'Other Cricket Tournaments',
    nothing: OOPS,
    none: 'Not found',
    isWholePage: true,
  },
  {
    asked: 'a search',
    paths: ['content/v4/mobile/search/all'],
    open: async (page) => {
      await openTab('Search')(page);
      await page.getByRole('searchbox').fill('monsoon');
    },
    good: 'The Monsoon Ledger',
    nothing: 'Oops !',
    none: 'Sorry !',
  },
  {
    asked: 'the trending titles of the search',
    paths: ['content/v2.1/mobile/ranking'],
    open: openTab('Search'),
    good: 'This is trending',
    nothing: 'No recent history',
  },
  {
    asked: 'a person',
    paths: ['content/v3.1/mobile/cast'],
    open: openLink('strimzo://people/aaravi-okonjo'),
    good: 'About',
    nothing: 'Back',
    isWholePage: true,
  },
  {
    asked: 'the plans that can be bought',
    paths: ['content/v2.1/web/subscriptionplans/getplans'],
    open: openLink('strimzo://plans/'),
    good: 'Max Pack',
    // The text below says that there are no plans, or that they failed to load.
    nothing: 'WATCH ON TV, WEB & MOBILE APP',
  },
  {
    asked: 'the addresses of help',
    paths: ['content/v2.1/mobile/footer', 'content/v4.1/mobile/plansubscribe/getusersubscription'],
    open: openMePage,
    good: 'FAQs',
    nothing: 'FAQs',
  },
  {
    asked: 'all titles of a row',
    paths: ['content/v2.1/mobile/ranking'],
    open: openLink('https://www.strimzo.example/home-see-all?section=Trending&title=Trending'),
    good: 'Kallarai Thottam',
    nothing: OOPS,
    none: 'Nothing to show here yet',
    isWholePage: true,
  },
  {
    asked: 'the titles of a service',
    paths: ['content/v3.1/mobile/movie'],
    open: async (page) => {
      await openHome(page);
      await page.getByRole('button', { name: 'Lumora', exact: true }).first().click();
    },
    good: 'More options',
    nothing: OOPS,
    none: 'No results to show for the filters applied',
  },
  {
    asked: 'an article',
    paths: ['content/v2/web/review/seo/url'],
    open: openLink('strimzo://review/raat-pali/13aead85fa5217af157fd533'),
    good: 'What works, and what does not',
    nothing: OOPS,
    none: 'Not found',
    isWholePage: true,
  },
];

/** Inserts invalid entries into lists, and gives the first of several records fields of the wrong types. */
function corrupt(value: unknown): unknown {
  if (Array.isArray(value)) {
    const [first, ...others] = value.map(corrupt);
    return [null, 7, [], {}, isRecord(first) && others.length ? withWrongFields(first) : first, ...others];
  }
  return isRecord(value)
    ? Object.fromEntries(Object.entries(value).map(([name, field]) => [name, corrupt(field)]))
    : value;
}
const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);
const withWrongFields = (record: Record<string, unknown>) =>
  Object.fromEntries(
    Object.entries(record).map(([name, field], place) => {
      if (typeof field === 'string') return [name, [1942, null, { en: field }][place % 3]];
      return [name, typeof field === 'number' ? 'many' : Array.isArray(field) ? 'none' : [null]];
    }),
  );

const KINDS: [kind: string, wrong: (body: unknown) => unknown][] = [
  ['null', () => null],
  ['an empty record', () => ({})],
  ['a list', () => [null]],
  ['a text', () => 'Back soon'],
  ['bad records among good ones', corrupt],
];

/** Finds what shows these words, or has them as its accessible name. */
const shown = (page: Page, words: string) =>
  text(page, words)
    .or(page.getByLabel(words, { exact: true }).filter({ visible: true }))
    .first();

/** Changes the answers to these paths. Returns a function that counts the changed ones. */
async function overrideAnswers(
  page: Page,
  paths: string[],
  wrong: (body: unknown) => unknown,
  status?: number,
) {
  let count = 0;
  const isAsked = ({ pathname }: URL) => paths.some((path) => pathname.startsWith(`/${path}`));
  await page.route(isAsked, async (route) => {
    const answer = await route.fetch();
    const body = await answer.json().catch(() => null);
    await route.fulfill({ response: answer, json: wrong(body), status });
    count += 1;
  });
  return () => count;
}

for (const { asked, paths, open, good, nothing, none = nothing } of CASES)
  for (const [kind, wrong] of KINDS)
    test(`${asked}: ${kind} breaks nothing`, async ({ page, consoleErrors }) => {
      const count = await overrideAnswers(page, paths, wrong);
      await page.goto('/');
      await expect(page.getByLabel('Strimzo home').filter({ visible: true })).toBeVisible();
      await open(page);
      await expect(shown(page, wrong === corrupt ? good : kind === 'null' ? none : nothing)).toBeVisible();
      await expect.poll(count).toBeGreaterThan(0);

      await page.unrouteAll({ behavior: 'ignoreErrors' });
      await page.reload();
      await openHome(page);
      await expect(page.getByText(HOME_ROW, { exact: true })).toBeVisible();
      await expect(page.getByText(OOPS)).toHaveCount(0);
      // Invalid URLs lead to no images.
      removeErrorsWithStatus(consoleErrors);
    });

/** Returns the answer of a server that has no data yet. */
const withEmptyLists = (body: unknown): unknown =>
  isRecord(body)
    ? Object.fromEntries(
        Object.entries(body).map(([name, value]) => [name, Array.isArray(value) ? [] : value]),
      )
    : [];

for (const { asked, paths, open } of CASES)
  for (const [kind, status] of [
    ['an empty list', undefined],
    ['a 404', 404],
  ] as const)
    test(`${asked}: ${kind} is no error`, async ({ page, consoleErrors }) => {
      const count = await overrideAnswers(page, paths, withEmptyLists, status);
      await page.goto('/');
      await expect(page.getByLabel('Strimzo home').filter({ visible: true })).toBeVisible();
      await open(page);
      await expect.poll(count).toBeGreaterThan(0);
      await expect(loadingIndicator(page)).toHaveCount(0);
      await page.waitForTimeout(500);
      await expect(page.getByText(OOPS)).toHaveCount(0);
      await page.unrouteAll({ behavior: 'ignoreErrors' });
      if (status === 404) removeErrorsWithStatus(consoleErrors);
    });

for (const name of ['Premium', 'Home'])
  test(`removes the error from ${name} when its server is back with an empty list`, async ({
    page,
    server,
    consoleErrors,
  }) => {
    const path = 'content/v2.1/mobile/widget/list';
    await server.override({ path, body: { result: [{ active: [] }] } });
    const outage = await server.override({ path, status: 503 });
    await page.goto('/');
    await tab(page, name).click();
    await expect(text(page, OOPS)).toBeVisible();
    await outage.undo();
    await expect(text(page, 'Nothing to show here yet')).toBeVisible();
    consoleErrors.length = 0;
  });

for (const { asked, paths, open, good } of CASES.filter(({ isWholePage }) => isWholePage))
  test(`${asked}: recovers from an outage`, async ({ page, server, device, consoleErrors }) => {
    const error = text(page, OOPS);
    const content = shown(page, good);
    const outages = await Promise.all(
      paths.map((path) => server.override({ path: `${path}/*`, status: 503 })),
    );
    await page.goto('/');
    await tab(page, 'Premium').waitFor();
    await open(page);
    await expect(error).toBeVisible();
    await Promise.all(outages.map(({ undo }) => undo()));
    await button(page, 'Try Again').click();
    await expect(content).toBeVisible();

    await page.evaluate(() => localStorage.clear());
    await page.goto('/?network=none');
    await tab(page, 'Premium').waitFor();
    await open(page);
    await expect(error).toBeVisible();
    await expect(loadingIndicator(page)).toHaveCount(0);
    await device((phone) => phone.network.set('wifi'));
    await expect(content).toBeVisible();
    consoleErrors.length = 0;
  });

test.describe('all widgets of Home at once', () => {
  test.use({ entry: 'e2e/pages/HomeWidgets.tsx' });

  for (const [kind, wrong] of KINDS)
    test(`${kind} in place of their content breaks none`, async ({ page, consoleErrors }) => {
      const count = await overrideAnswers(page, WIDGET_PATHS, wrong);
      await page.goto('/');
      await expect.poll(count).toBeGreaterThan(15);
      await page.waitForTimeout(1000);
      // A request that is still in flight at the end would fail the test.
      await page.unrouteAll({ behavior: 'ignoreErrors' });
      // Invalid URLs lead to no images.
      removeErrorsWithStatus(consoleErrors);
    });
});
