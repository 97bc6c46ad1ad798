import type { Page } from '@playwright/test';
import { matches } from '../sample-server/catalogue/sports.mjs';
import { expect, clearConsoleErrors, removeErrorsWithCode, test } from './app';
import { button, loadingIndicator, openMePage, tab, text } from './screen';

const createTabOpener = (name: string) => (page: Page) => tab(page, name).click();
const openHomeTab = createTabOpener('Home');
/** Loads Home, and then makes the app check whether Home's data is outdated. */
const returnToHome = async (page: Page) => {
  await openHomeTab(page);
  await expect(page.getByText(HOME_ROW, { exact: true })).toBeVisible();
  await page.evaluate(() => {
    window.device.app.toBackground();
    window.device.app.toForeground();
  });
};
const openPremiumTab = createTabOpener('Premium');
const openZee5 = (page: Page) => page.getByRole('button', { name: 'ZEE5', exact: true }).first().click();

const createLinkOpener = (link: string) => (page: Page) =>
  page.evaluate((url) => window.device.links.open(url), link);
const openCalendar = createLinkOpener('strimzo://ott-releases-streaming-now-this-week-watch-online');

const PREMIUM_ROW = 'Fresh This Month';
const HOME_ROW = 'Trending Today';
const ERROR_TEXT = 'Something went wrong';
const WIDGET_PATHS = [
  'content/v2.1/mobile/ranking',
  'content/v3.1/mobile/ranking',
  'content/v2.1/mobile/re/filter/foryou',
];

/** Each entry is tested with all the invalid responses below. When you add a page to the app, add an entry for it. */
const CASES: {
  /** What the requests load, as worded in the test titles. */
  content: string;
  paths: string[];
  /** Navigates from the initial tab to the page that shows the content. */
  open: (page: Page) => Promise<void>;
  /** Visible if the response contains valid records, even among invalid ones. */
  textIfValid: string;
  /** Visible if the response contains no valid records. */
  textIfInvalid: string;
  /** Visible if the server says that there are no records. Defaults to `textIfInvalid`. */
  textIfEmpty?: string;
  /** Whether the page shows nothing but this content, so that it must show an error during an outage. */
  isWholePage?: boolean;
}[] = [
  {
    content: 'the startup data',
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
    open: openPremiumTab,
    textIfValid: PREMIUM_ROW,
    textIfInvalid: PREMIUM_ROW,
  },
  {
    content: 'the list of widgets on Premium',
    paths: ['content/v2.1/mobile/widget/list'],
    open: openPremiumTab,
    textIfValid: PREMIUM_ROW,
    textIfInvalid: ERROR_TEXT,
    textIfEmpty: 'Nothing to show here yet',
  },
  {
    content: 'the widgets on Premium',
    paths: ['content/v2.1/mobile/ranking'],
    open: openPremiumTab,
    textIfValid: PREMIUM_ROW,
    // Widgets without content take up no space, so look for the header instead.
    textIfInvalid: 'Strimzo home',
    isWholePage: true,
  },
  {
    content: "a partner's page",
    paths: ['content/v2.1/mobile/widget/providerwidget', 'content/v2.1/mobile/ranking/provider'],
    open: openZee5,
    textIfValid: 'Films',
    textIfInvalid: 'GET ZEE5 in',
  },
  {
    content: "Home's last update time",
    paths: ['content/v3/mobile/home/sync'],
    open: returnToHome,
    textIfValid: HOME_ROW,
    textIfInvalid: HOME_ROW,
  },
  {
    content: 'the list of widgets on Home',
    paths: ['content/v2.1/mobile/widget/list'],
    open: openHomeTab,
    textIfValid: HOME_ROW,
    textIfInvalid: ERROR_TEXT,
    textIfEmpty: 'Nothing to show here yet',
  },
  {
    content: 'the widgets on Home',
    paths: WIDGET_PATHS,
    open: openHomeTab,
    textIfValid: HOME_ROW,
    textIfInvalid: 'Strimzo home',
    isWholePage: true,
  },
  {
    content: 'the For You feed',
    paths: ['content/v2.1/mobile/re/filter/foryou'],
    open: createTabOpener('For You'),
    textIfValid: 'More options',
    textIfInvalid: ERROR_TEXT,
    textIfEmpty: 'Allow us some time to serve you the best recommendations',
    isWholePage: true,
  },
  {
    content: 'the calendar',
    paths: ['content/v3.1/mobile/new-release'],
    open: openCalendar,
    textIfValid: 'Releasing this week',
    textIfInvalid: ERROR_TEXT,
    textIfEmpty: 'No results to show for the filters applied',
    isWholePage: true,
  },
  {
    content: 'the services in the filter',
    paths: ['content/v3.1/mobile/provider'],
    open: async (page) => {
      await openCalendar(page);
      await page.getByText('Filter', { exact: true }).filter({ visible: true }).click();
    },
    textIfValid: 'SonyLIV',
    // Without any services, the list can still be filtered in other ways.
    textIfInvalid: 'Languages',
  },
  {
    content: 'the services in My Providers',
    paths: ['content/v3.1/mobile/provider'],
    open: async (page) => {
      await openMePage(page);
      await page.getByText('My Providers', { exact: true }).click();
    },
    textIfValid: 'SonyLIV',
    textIfInvalid: 'Done',
  },
  {
    content: "a title's page",
    paths: ['content/v3.1/mobile/movie/seo/url', 'content/v2.1/mobile/mediaprogress/similar'],
    open: async (page) => {
      await page.getByRole('tab', { name: 'For You' }).click();
      await page.getByTestId('feed').getByText('Nine Lanterns', { exact: true }).click();
    },
    textIfValid: 'Where to Watch',
    textIfInvalid: ERROR_TEXT,
    textIfEmpty: 'This title is no longer in our catalogue.',
  },
  {
    content: 'a match page',
    paths: ['content/v3.1/web/tournaments'],
    open: createLinkOpener(`strimzo://sports/cricket/match/${matches[0].strimzo_id}`),
    textIfValid: 'Other Cricket Tournaments',
    textIfInvalid: ERROR_TEXT,
    textIfEmpty: 'Not found',
    isWholePage: true,
  },
  {
    content: 'search results',
    paths: ['content/v4/mobile/search/all'],
    open: async (page) => {
      await createTabOpener('Search')(page);
      await page.getByRole('searchbox').fill('monsoon');
    },
    textIfValid: 'The Monsoon Ledger',
    textIfInvalid: 'Oops !',
    textIfEmpty: 'Sorry !',
  },
  {
    content: 'the trending titles on Search',
    paths: ['content/v2.1/mobile/ranking'],
    open: createTabOpener('Search'),
    textIfValid: 'This is trending',
    textIfInvalid: 'No recent history',
  },
  {
    content: "a person's page",
    paths: ['content/v3.1/mobile/cast'],
    open: createLinkOpener('strimzo://people/aaravi-okonjo'),
    textIfValid: 'About',
    textIfInvalid: 'Back',
    isWholePage: true,
  },
  {
    content: 'the plans on sale',
    paths: ['content/v2.1/web/subscriptionplans/getplans'],
    open: createLinkOpener('strimzo://plans/'),
    textIfValid: 'Max Pack',
    // Below this text, the page says that there are no plans, or that they failed to load.
    textIfInvalid: 'WATCH ON TV, WEB & MOBILE APP',
  },
  {
    content: 'the links to help pages',
    paths: ['content/v2.1/mobile/footer', 'content/v4.1/mobile/plansubscribe/getusersubscription'],
    open: openMePage,
    textIfValid: 'FAQs',
    textIfInvalid: 'FAQs',
  },
  {
    content: 'the full list of a row on Home',
    paths: ['content/v2.1/mobile/ranking'],
    open: createLinkOpener('https://www.strimzo.example/home-see-all?section=Trending&title=Trending'),
    textIfValid: 'Kallarai Thottam',
    textIfInvalid: ERROR_TEXT,
    textIfEmpty: 'Nothing to show here yet',
    isWholePage: true,
  },
  {
    content: "a service's titles",
    paths: ['content/v3.1/mobile/movie'],
    open: async (page) => {
      await openHomeTab(page);
      await page.getByRole('button', { name: 'Lumora', exact: true }).first().click();
    },
    textIfValid: 'More options',
    textIfInvalid: ERROR_TEXT,
    textIfEmpty: 'No results to show for the filters applied',
  },
  {
    content: 'an article',
    paths: ['content/v2/web/review/seo/url'],
    open: createLinkOpener('strimzo://review/raat-pali/13aead85fa5217af157fd533'),
    textIfValid: 'What works, and what does not',
    textIfInvalid: ERROR_TEXT,
    textIfEmpty: 'Not found',
    isWholePage: true,
  },
];

/** Adds invalid entries to each list. In lists of several records, the first one's fields get the wrong types. */
function corrupt(value: unknown): unknown {
  if (Array.isArray(value)) {
    const [first, ...rest] = value.map(corrupt);
    return [null, 7, [], {}, isRecord(first) && rest.length ? withWrongTypes(first) : first, ...rest];
  }
  return isRecord(value)
    ? Object.fromEntries(Object.entries(value).map(([name, field]) => [name, corrupt(field)]))
    : value;
}
const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);
const withWrongTypes = (record: Record<string, unknown>) =>
  Object.fromEntries(
    Object.entries(record).map(([name, field], index) => {
      if (typeof field === 'string') return [name, [1942, null, { en: field }][index % 3]];
      return [name, typeof field === 'number' ? 'many' : Array.isArray(field) ? 'none' : [null]];
    }),
  );

const INVALID_RESPONSES: {
  description: string;
  invalidate: (body: unknown) => unknown;
  /** Which text from `CASES` the page then shows. */
  expected: 'textIfValid' | 'textIfInvalid' | 'textIfEmpty';
}[] = [
  { description: 'null', invalidate: () => null, expected: 'textIfEmpty' },
  { description: 'an empty object', invalidate: () => ({}), expected: 'textIfInvalid' },
  { description: 'a list that contains only null', invalidate: () => [null], expected: 'textIfInvalid' },
  { description: 'a string', invalidate: () => 'Back soon', expected: 'textIfInvalid' },
  { description: 'invalid records among valid ones', invalidate: corrupt, expected: 'textIfValid' },
];

const textOrLabel = (page: Page, name: string) =>
  text(page, name)
    .or(page.getByLabel(name, { exact: true }).filter({ visible: true }))
    .first();

/** Returns a function that counts the changed responses. */
async function overrideResponses(
  page: Page,
  paths: string[],
  changeBody: (body: unknown) => unknown,
  status?: number,
) {
  let changedCount = 0;
  const isOverridden = ({ pathname }: URL) => paths.some((path) => pathname.startsWith(`/${path}`));
  await page.route(isOverridden, async (route) => {
    const response = await route.fetch();
    const body = await response.json().catch(() => null);
    await route.fulfill({ response, json: changeBody(body), status });
    changedCount += 1;
  });
  return () => changedCount;
}

for (const { content, paths, open, ...texts } of CASES)
  for (const { description, invalidate, expected } of INVALID_RESPONSES)
    test(`recovers from an invalid response for ${content}: ${description}`, async ({
      page,
      consoleErrors,
    }) => {
      const countResponses = await overrideResponses(page, paths, invalidate);
      await page.goto('/');
      await expect(page.getByLabel('Strimzo home').filter({ visible: true })).toBeVisible();
      await open(page);
      await expect(textOrLabel(page, texts[expected] ?? texts.textIfInvalid)).toBeVisible();
      await expect.poll(countResponses).toBeGreaterThan(0);

      await page.unrouteAll({ behavior: 'ignoreErrors' });
      await page.reload();
      await openHomeTab(page);
      await expect(page.getByText(HOME_ROW, { exact: true })).toBeVisible();
      await expect(page.getByText(ERROR_TEXT)).toHaveCount(0);
      // The browser logs a 404 for each invalid image URL.
      removeErrorsWithCode(consoleErrors, '404');
    });

/** Empties all lists in a response, as if the server had no data yet. */
const withEmptyLists = (body: unknown): unknown =>
  isRecord(body)
    ? Object.fromEntries(
        Object.entries(body).map(([name, value]) => [name, Array.isArray(value) ? [] : value]),
      )
    : [];

for (const { content, paths, open } of CASES)
  for (const [description, status] of [
    ['an empty list', undefined],
    ['a 404', 404],
  ] as const)
    test(`shows no error if the server returns ${description} for ${content}`, async ({
      page,
      consoleErrors,
    }) => {
      const countResponses = await overrideResponses(page, paths, withEmptyLists, status);
      await page.goto('/');
      await expect(page.getByLabel('Strimzo home').filter({ visible: true })).toBeVisible();
      await open(page);
      await expect.poll(countResponses).toBeGreaterThan(0);
      await expect(loadingIndicator(page)).toHaveCount(0);
      await page.waitForTimeout(500);
      await expect(page.getByText(ERROR_TEXT)).toHaveCount(0);
      await page.unrouteAll({ behavior: 'ignoreErrors' });
      if (status === 404) removeErrorsWithCode(consoleErrors, '404');
    });

for (const name of ['Premium', 'Home'])
  test(`removes the error from ${name} when the server returns an empty list after an outage`, async ({
    page,
    server,
    consoleErrors,
  }) => {
    const path = 'content/v2.1/mobile/widget/list';
    await server.override({ path, body: { result: [{ active: [] }] } });
    const outage = await server.override({ path, status: 503 });
    await page.goto('/');
    await tab(page, name).click();
    await expect(text(page, ERROR_TEXT)).toBeVisible();
    await outage.undo();
    await expect(text(page, 'Nothing to show here yet')).toBeVisible();
    clearConsoleErrors(consoleErrors);
  });

for (const { content, paths, open, textIfValid } of CASES.filter(({ isWholePage }) => isWholePage)) {
  test(`"Try Again" loads ${content} after an outage`, async ({ page, server, consoleErrors }) => {
    const outages = await Promise.all(
      paths.map((path) => server.override({ path: `${path}/*`, status: 503 })),
    );
    await page.goto('/');
    await tab(page, 'Premium').waitFor();
    await open(page);
    await expect(text(page, ERROR_TEXT)).toBeVisible();
    await Promise.all(outages.map(({ undo }) => undo()));
    await button(page, 'Try Again').click();
    await expect(textOrLabel(page, textIfValid)).toBeVisible();
    clearConsoleErrors(consoleErrors);
  });

  test(`loads ${content} when the connection returns`, async ({ page, device, consoleErrors }) => {
    await page.goto('/?network=none');
    await tab(page, 'Premium').waitFor();
    await open(page);
    await expect(text(page, ERROR_TEXT)).toBeVisible();
    await expect(loadingIndicator(page)).toHaveCount(0);
    await device((phone) => phone.network.set('wifi'));
    await expect(textOrLabel(page, textIfValid)).toBeVisible();
    clearConsoleErrors(consoleErrors);
  });
}

test.describe('a page with all kinds of Home widgets', () => {
  test.use({ entry: 'e2e/pages/HomeWidgets.tsx' });

  for (const { description, invalidate } of INVALID_RESPONSES)
    test(`logs no errors if the server sends ${description}`, async ({ page, consoleErrors }) => {
      const countResponses = await overrideResponses(page, WIDGET_PATHS, invalidate);
      await page.goto('/');
      await expect.poll(countResponses).toBeGreaterThan(15);
      await page.waitForTimeout(1000);
      // A request that is still in flight at the end would fail the test.
      await page.unrouteAll({ behavior: 'ignoreErrors' });
      removeErrorsWithCode(consoleErrors, '404');
    });
});
