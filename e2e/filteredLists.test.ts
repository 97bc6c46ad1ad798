import type { Page } from '@playwright/test';
import { planWithCode } from '../sample-server/catalogue/plans.mjs';
import { openServices, serviceNamed } from '../sample-server/catalogue/services.mjs';
import { genreNamed, languages } from '../sample-server/catalogue/vocabulary.mjs';
import { subscriptionTo } from '../sample-server/content/plans.mjs';
import { expect, removeErrorsWithStatus, test, type SampleServer } from './app';
import { button, feed, feedRows, openMePage, selectedTab, tab, text } from './screen';
import { signOut } from './signIn';

const FEED = 'content/v2.1/mobile/re/filter/foryou';
const MOVIES = 'content/v3.1/mobile/movie';
const PASSWORD = 'Monsoon7!';
const USER_SERVICES = ['ZEE5', 'SonyLIV'];
const USER_LANGUAGES = ['Hindi', 'Tamil'];

const serviceIds = (names: string[]) => names.map((name) => serviceNamed(name)!.id).join(',');
const languageIds = (names: string[]) =>
  languages.flatMap(({ language, _id }) => (names.includes(language) ? _id : [])).join(',');
const genreIds = (names: string[]) => names.map((name) => genreNamed(name)!._id).join(',');

type Body = Record<string, unknown>;
type FeedRequest = { id: number; status?: number; body: Body; headers: Record<string, string> };

/** Returns For You's requests. Home's rows call the same endpoint with other limits. */
async function getFeedRequests(server: SampleServer): Promise<FeedRequest[]> {
  const requests = (await server.requests(FEED)) as FeedRequest[];
  return requests.filter(({ body, headers }) => body?.limit === 10 && !headers['x-test']);
}

/** Creates a subscriber who has chosen languages and services on another phone. Returns their client ID. */
async function createSubscriber(server: SampleServer, number: string): Promise<string> {
  const account = { name: 'Asha', password: PASSWORD };
  const { clientId } = await server.control<{ clientId: string }>('PUT', `accounts/91${number}`, account);
  await server.control('PUT', `people/${clientId}`, {
    plans: [subscriptionTo(planWithCode('strimzo_plus'))],
    preferences: { language_pref: languageIds(USER_LANGUAGES), provider_pref: serviceIds(USER_SERVICES) },
  });
  return clientId;
}

async function signInAs(page: Page, number: string) {
  await openMePage(page);
  await text(page, 'Sign In').click();
  await page.getByPlaceholder('Enter Email or Mobile Number').last().fill(number);
  await button(page, 'Continue').click();
  await page.getByPlaceholder('Enter password or OTP').fill(PASSWORD);
  await button(page, 'Sign In').click();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
}

const openForYou = (page: Page) => tab(page, 'For You').click();
const filterButton = (page: Page) => text(page, 'Filter').last();
const pill = (page: Page, name: string) => button(page, name).first();

const PILLS = ['Free', 'Movies', 'Shows'];
const USER_PILLS = ['My Subscription', 'My Providers'];
async function getSelectedPill(page: Page): Promise<string> {
  for (const name of [...PILLS, ...USER_PILLS])
    if (await pill(page, name).and(page.locator('[aria-selected=true]')).count()) return name;
  return '';
}

async function refine(page: Page, pane: string, option: string) {
  await filterButton(page).click();
  await tab(page, pane).click();
  await text(page, option).last().click();
  await filterButton(page).click();
}

async function sortBy(page: Page, name: string, confirm = 'Sort') {
  await button(page, 'Sort').click();
  // While the sheet opens, a press may miss its row.
  const order = page.getByRole('radio', { name });
  await expect(async () => {
    await order.click({ timeout: 2000 });
    await expect(order).toBeChecked({ timeout: 300 });
  }).toPass();
  await button(page, confirm).last().click();
  await expect(order).toHaveCount(0);
}

async function openService(page: Page, name: string) {
  await tab(page, 'Home').click();
  await button(page, name).first().click();
  await expect(feed(page)).toBeVisible();
}

/** The user and what they have chosen above the list, apart from the selected pill. */
type FilterBar = {
  genres: string[];
  services: string[];
  languages: string[];
  prices: string[];
  sort: string;
  userId: string;
  /** The languages that apply while none is ticked. */
  own?: string[];
};
const NO_FILTERS = { genres: [], services: [], languages: [], prices: [] };

const KINDS: Record<string, string> = {
  Free: 'free',
  Movies: 'movie',
  Shows: 'show',
  'My Providers': 'provider',
};

const requestFor = (lit: string, { genres, services, languages, prices, sort }: FilterBar): Body => ({
  content_type: KINDS[lit] ?? '',
  price: lit === 'Free' ? 'free' : prices.join(),
  is_subscribed: lit === 'My Subscription',
  genresRefine: genreIds(genres),
  providersRefine: serviceIds(lit === 'My Providers' ? USER_SERVICES : services),
  sort,
  isRefine: !!KINDS[lit] || [genres, services, languages, prices].some(({ length }) => length),
});

/**
 * Checks that the newest request matches the filter bar, and that the list shows the server's answer to it. Returns the
 * request, and whether there is a second page.
 */
async function compareList(page: Page, server: SampleServer, bar: FilterBar) {
  const kinds = [bar.genres, bar.services, bar.languages, bar.prices].filter(
    (chosen) => chosen.length,
  ).length;
  expect(await button(page, 'Clear').count()).toBe(kinds ? 1 : 0);
  if (kinds) expect(await text(page, String(kinds)).count()).toBeGreaterThan(0);

  const wanted = requestFor(await getSelectedPill(page), bar);
  const newest = (await getFeedRequests(server)).findLast(
    ({ body, status }) => !body.page && status === 200 && body.isRefine === wanted.isRefine,
  );
  expect({ ...newest?.body, userId: newest?.headers.client_id }).toMatchObject({
    ...wanted,
    userId: bar.userId,
  });
  const spoken = bar.languages.length ? bar.languages : bar.own;
  if (spoken) expect(String(newest!.body.lang).split(',').sort()).toEqual(spoken.toSorted());

  const { host: _host, connection: _connection, 'content-length': _length, ...headers } = newest!.headers;
  const answer = await fetch(`${server.url}/${FEED}`, {
    method: 'POST',
    headers: { ...headers, 'x-test': 'yes' },
    body: JSON.stringify({ ...newest!.body, ...wanted }),
  });
  const { result, nextPage } = (await answer.json()) as { result: { name: string }[]; nextPage?: number };
  const names = result.slice(0, 3).map(({ name }) => name);
  if (names.length) {
    const rows = (await feedRows(page)).slice(0, names.length);
    expect(rows.map((row, place) => (row.includes(names[place]) ? names[place] : row))).toEqual(names);
  } else expect(await text(page, 'No results to show for the filters applied').count()).toBe(1);
  return { id: newest!.id, body: newest!.body, hasMore: !!nextPage };
}

async function expectRightList(page: Page, server: SampleServer, bar: FilterBar) {
  let list: Awaited<ReturnType<typeof compareList>>;
  // Pending requests may take a while, and so may the user's own pills.
  await expect(async () => {
    list = await compareList(page, server, bar);
  }).toPass({ timeout: 20_000 });
  return list!;
}

/** Scrolls to the second page, which must be requested with the same parameters as the first, and back to the top. */
async function checkSecondPage(page: Page, server: SampleServer, first: Body) {
  const since = (await server.requests()).at(-1)!.id;
  await page.mouse.move(180, 500);
  let further: FeedRequest | undefined;
  await expect(async () => {
    await page.mouse.wheel(0, 1500);
    further = (await getFeedRequests(server)).find(({ id, body }) => id > since && body.page);
    expect(further).toBeTruthy();
  }).toPass();
  // Only the first page after a pull-to-refresh sends `unique_id`.
  const { unique_id: _phone, ...wish } = first;
  expect(further!.body).toEqual({ ...wish, page: further!.body.page });
  // At the top, the wheel would refresh the list.
  const backToTop = feed(page).getByLabel('Back to top');
  await backToTop.click();
  await expect(backToTop).toHaveCount(0);
}

/** Pulls the list down at its top until it is requested again. */
async function pullDown(page: Page, server: SampleServer) {
  const since = (await server.requests()).at(-1)!.id;
  await page.mouse.move(180, 400);
  await expect(async () => {
    // If the list isn't at its top yet, this only scrolls it there.
    await page.mouse.wheel(0, -240);
    const hasAsked = async () =>
      (await getFeedRequests(server)).some(({ id, body }) => id > since && body.refreshCount);
    await expect.poll(hasAsked, { timeout: 2000 }).toBe(true);
  }).toPass();
}

/** Returns a seeded random number generator. */
function createRandom(seed: number) {
  let state = seed;
  return (count: number) => {
    state = (state * 1_103_515_245 + 12_345) % 2_147_483_648;
    return Math.floor((state / 2_147_483_648) * count);
  };
}

const NUMBER = '9876543210';
const ORDERS = { Relevance: 'relevance', 'Strimzo rating': 'rating', 'Release date': 'release_date' };

test('keeps For You in line with its filter bar, whatever the user presses', async ({
  page,
  server,
  consoleErrors,
}) => {
  // SEED=7 repeats the steps of that run, and STEPS=200 takes more steps.
  const seed = Number(process.env.SEED) || Math.ceil(Math.random() * 1_000_000);
  const steps = Number(process.env.STEPS) || 20;
  test.setTimeout(60_000 + steps * 12_000);
  const end = Date.now() + steps * 4000;
  const roll = createRandom(seed);
  const pick = <Entry>(list: readonly Entry[]) => list[roll(list.length)];
  const toggle = (list: string[], name: string) =>
    list.includes(name) ? list.filter((other) => other !== name) : [...list, name];

  const clientId = await createSubscriber(server, NUMBER);
  await page.goto('/');
  await openForYou(page);
  const bar: FilterBar = { ...NO_FILTERS, sort: 'relevance', userId: '' };
  const taken: string[] = [];
  /** IDs of requests whose second page has been loaded already. Short lists have no third page. */
  const followed = new Set<number>();

  const actions: Record<string, () => Promise<string>> = {
    async pill() {
      const name = pick(bar.userId ? [...PILLS, ...USER_PILLS] : PILLS);
      await pill(page, name).click();
      if (USER_PILLS.includes(name)) bar.services = [];
      if (['Free', 'My Subscription'].includes(name)) bar.prices = [];
      return name;
    },
    async sort() {
      const name = pick(Object.keys(ORDERS) as (keyof typeof ORDERS)[]);
      await sortBy(page, name);
      bar.sort = ORDERS[name];
      return `sort by ${name}`;
    },
    async genre() {
      const name = pick(['Drama', 'Comedy']);
      const lit = await getSelectedPill(page);
      await refine(page, 'Genres', name);
      // Genres can be combined with any of these pills.
      if (PILLS.includes(lit)) await expect(pill(page, lit)).toHaveAttribute('aria-selected', 'true');
      bar.genres = toggle(bar.genres, name);
      return `tick ${name}`;
    },
    async service() {
      const name = pick(USER_SERVICES);
      await refine(page, 'Streaming Services', name);
      bar.services = toggle(bar.services, name);
      return `tick ${name}`;
    },
    async price() {
      const name = pick(['Free', 'Buy']);
      await refine(page, 'Free/Paid', name);
      bar.prices = toggle(bar.prices, name.toLowerCase());
      return `tick ${name}`;
    },
    async language() {
      const name = pick(USER_LANGUAGES);
      const isNarrowed = requestFor(await getSelectedPill(page), bar).isRefine;
      await refine(page, 'Languages', name);
      const ticked = toggle(isNarrowed ? bar.languages : bar.own!, name);
      bar.languages = ticked.join() === bar.own!.join() ? [] : ticked;
      return `tick ${name}`;
    },
    async pull() {
      if (!(await feed(page).count())) return actions.pill();
      await pullDown(page, server);
      Object.assign(bar, NO_FILTERS);
      return 'pull';
    },
    async failedPull() {
      if (!(await feed(page).count())) return actions.pill();
      const lit = await getSelectedPill(page);
      const failure = await server.override({ path: FEED, status: 500, hold: true });
      await pullDown(page, server);
      await failure.release();
      await expect(text(page, 'New titles could not be loaded. Please try again.')).toBeVisible();
      await failure.undo();
      expect(await getSelectedPill(page)).toBe(lit);
      return 'a pull that fails';
    },
    async clear() {
      if (!(await button(page, 'Clear').count())) return actions.pill();
      await button(page, 'Clear').click();
      Object.assign(bar, NO_FILTERS);
      return 'clear';
    },
    async elsewhere() {
      const name = pick(['Drama', 'Comedy']);
      await openService(page, 'Lumora');
      await refine(page, 'Genres', name);
      await expect(button(page, 'Clear')).toBeVisible();
      await expect
        .poll(async () => (await server.requests(MOVIES)).at(-1)?.query)
        .toMatchObject({ provider: 'Lumora', genre: name });
      await button(page, 'Back').click();
      await openForYou(page);
      return `tick ${name} on the page of a service`;
    },
    async person() {
      if (bar.userId) {
        await signOut(page);
        Object.assign(bar, { ...NO_FILTERS, sort: 'relevance', userId: '' });
      } else {
        await signInAs(page, NUMBER);
        Object.assign(bar, { userId: clientId, own: USER_LANGUAGES });
      }
      await openForYou(page);
      return bar.userId ? 'sign in' : 'sign out';
    },
  };
  const narrowing = ['pill', 'pill', 'pill', 'pill', 'sort', 'genre', 'service', 'price', 'language'];
  const wheel = [...narrowing, 'clear', 'clear', 'pull', 'failedPull', 'elsewhere', 'person'];

  try {
    const { body: start } = await expectRightList(page, server, bar);
    bar.own = String(start.lang).split(',');
    while (taken.length < steps && Date.now() < end) {
      const action = pick(wheel);
      const place = taken.push(action);
      taken[place - 1] = await actions[action]();
      const { id, body, hasMore } = await expectRightList(page, server, bar);
      if (!hasMore || followed.has(id) || roll(4) !== 0) continue;
      followed.add(id);
      await checkSecondPage(page, server, body);
    }
    removeErrorsWithStatus(consoleErrors, '500');
  } catch (error) {
    console.warn(`SEED=${seed} repeats these steps: ${taken.join(', ')}`);
    throw error;
  }
});

test("applies the user's plan, languages and services after sign-in, but not for guests", async ({
  page,
  server,
}) => {
  const userId = await createSubscriber(server, NUMBER);
  const bar: FilterBar = { ...NO_FILTERS, sort: 'relevance', userId: '' };
  await page.goto('/');
  await openForYou(page);
  // Turning the pill on and off must leave no trace.
  await pill(page, 'Free').click();
  await pill(page, 'Free').click();
  await expectRightList(page, server, bar);

  await signInAs(page, NUMBER);
  await openForYou(page);
  await expect(pill(page, 'My Subscription')).toHaveAttribute('aria-selected', 'true');
  await refine(page, 'Genres', 'Drama');
  Object.assign(bar, { genres: ['Drama'], userId });
  const { body } = await expectRightList(page, server, bar);
  expect(String(body.lang).split(',').sort()).toEqual(USER_LANGUAGES);

  // "My Subscription" can't be combined with services.
  await refine(page, 'Streaming Services', 'SonyLIV');
  await expect(pill(page, 'My Subscription')).toHaveAttribute('aria-selected', 'false');
  bar.services = ['SonyLIV'];
  await expectRightList(page, server, bar);
  await expect(feed(page)).toBeVisible();

  // The latest choice wins, and the badge counts it.
  await pill(page, 'My Providers').click();
  await refine(page, 'Streaming Services', 'ZEE5');
  await expect(pill(page, 'My Providers')).toHaveAttribute('aria-selected', 'false');
  bar.services = ['ZEE5'];
  await expectRightList(page, server, bar);

  await signOut(page);
  await openForYou(page);
  for (const name of USER_PILLS) await expect(button(page, name)).toHaveCount(0);
  Object.assign(bar, { ...NO_FILTERS, userId: '' });
  const list = await expectRightList(page, server, bar);
  await checkSecondPage(page, server, list.body);
});

test('lets the latest choice of price win, even when a guest signs in with a plan', async ({
  page,
  server,
}) => {
  const userId = await createSubscriber(server, NUMBER);
  const bar: FilterBar = { ...NO_FILTERS, sort: 'relevance', userId: '' };
  await page.goto('/');
  await openForYou(page);
  await refine(page, 'Free/Paid', 'Free');
  await expectRightList(page, server, { ...bar, prices: ['free'] });
  await signInAs(page, NUMBER);
  await openForYou(page);
  await expectRightList(page, server, { ...bar, prices: ['free'], userId });
  await expect(feed(page)).toBeVisible();

  const plan = pill(page, 'My Subscription');
  await plan.click();
  await expect(plan).toHaveAttribute('aria-selected', 'true');
  await expectRightList(page, server, { ...bar, userId });
  await refine(page, 'Free/Paid', 'Free');
  await expect(plan).toHaveAttribute('aria-selected', 'false');
  await expectRightList(page, server, { ...bar, prices: ['free'], userId });
  await expect(feed(page)).toBeVisible();
});

test("keeps the list's languages after sign-out, and offers guests all languages in the filter", async ({
  page,
  server,
}) => {
  await createSubscriber(server, NUMBER);
  await page.goto('/');
  await openForYou(page);
  const guest = { ...NO_FILTERS, sort: 'relevance', userId: '' };
  await expectRightList(page, server, guest);
  // The server may have older languages stored for this phone.
  const [{ headers }] = await getFeedRequests(server);
  await server.control('PUT', `people/${headers.device_id}`, {
    preferences: { language_pref: languageIds(['English', 'Kannada']) },
  });
  await signInAs(page, NUMBER);
  await signOut(page);
  await openForYou(page);
  const { body } = await expectRightList(page, server, guest);
  expect(String(body.lang).split(',').sort()).toEqual(USER_LANGUAGES);
  await filterButton(page).click();
  await tab(page, 'Languages').click();
  for (const { language } of languages) await expect(text(page, language)).toBeVisible();
});

test('keeps "Upcoming" when a service\'s filter is cleared, and filters For You separately', async ({
  page,
  server,
}) => {
  await page.goto('/');
  await openService(page, 'Lumora');
  await pill(page, 'Movies').click();
  await sortBy(page, 'Upcoming', 'Apply');
  await button(page, 'Sort').click();
  await expect(page.getByRole('radio')).toHaveText(['Released', 'Upcoming']);
  await expect(page.getByRole('radio', { checked: true })).toHaveAccessibleName('Upcoming');
  await button(page, 'Apply').click();
  await expect(page.getByRole('radio')).toHaveCount(0);

  await filterButton(page).click();
  await expect(page.getByRole('tab')).toHaveText(['Streaming Services', 'Languages', 'Genres']);
  const options = page.locator('[aria-pressed]').filter({ visible: true });
  await tab(page, 'Streaming Services').click();
  await expect(options).toHaveText(openServices.map(({ name }) => name));
  await tab(page, 'Languages').click();
  await options.first().click();
  await page.getByRole('switch', { name: 'Select All' }).click();
  await expect(page.getByRole('button', { pressed: true })).toHaveCount(languages.length);
  await filterButton(page).click();
  await expect(button(page, 'Clear')).toBeVisible();
  await button(page, 'Clear').click();
  await expect
    .poll(async () => (await server.requests(MOVIES)).at(-1)?.query)
    .toEqual({ limit: '10', provider: 'Lumora', content_type: 'movie', release_status: 'upcoming' });

  // "Upcoming" applies to all services, so the bar shows it until the user removes it there.
  await button(page, 'Back').click();
  await button(page, 'ZEE5').first().click();
  await expect(pill(page, 'Upcoming')).toHaveAttribute('aria-selected', 'true');
  await pill(page, 'Upcoming').click();
  await expect(button(page, 'Upcoming')).toHaveCount(0);
  await expect
    .poll(async () => (await server.requests(MOVIES)).at(-1)?.query)
    .toEqual({ limit: '10', provider: 'ZEE5' });

  await button(page, 'Back').click();
  await openForYou(page);
  const bar: FilterBar = { ...NO_FILTERS, sort: 'relevance', userId: '' };
  const { body: before } = await expectRightList(page, server, bar);
  await refine(page, 'Genres', 'Drama');
  const { body } = await expectRightList(page, server, { ...bar, genres: ['Drama'] });
  expect(body.lang).toBe(before.lang);
});
