import type { Page } from '@playwright/test';
import { findPlan } from '../sample-server/catalogue/plans.mjs';
import { availableServices, findService } from '../sample-server/catalogue/services.mjs';
import { findGenre, languages } from '../sample-server/catalogue/languagesAndGenres.mjs';
import { createSubscription } from '../sample-server/content/plans.mjs';
import { expect, removeErrorsWithCode, test, type SampleServer } from './app';
import { button, feed, getFeedRowTexts, openMePage, selectedTab, tab, text } from './screen';
import { signOut } from './signIn';

const FEED_PATH = 'content/v2.1/mobile/re/filter/foryou';
const MOVIES_PATH = 'content/v3.1/mobile/movie';
const PASSWORD = 'Monsoon7!';
const USER_SERVICES = ['ZEE5', 'SonyLIV'];
const USER_LANGUAGES = ['Hindi', 'Tamil'];

const joinServiceIds = (names: string[]) => names.map((name) => findService(name)!.id).join(',');
const joinLanguageIds = (names: string[]) =>
  languages.flatMap(({ language, _id }) => (names.includes(language) ? _id : [])).join(',');
const joinGenreIds = (names: string[]) => names.map((name) => findGenre(name)!._id).join(',');

type Body = Record<string, unknown>;
type FeedRequest = { id: number; status?: number; body: Body; headers: Record<string, string> };

/** Returns For You's requests, but not those of Home's rows (other limits) or of `checkListOnce` (`x-test` header). */
async function getFeedRequests(server: SampleServer): Promise<FeedRequest[]> {
  const requests = (await server.getRequests(FEED_PATH)) as FeedRequest[];
  return requests.filter(({ body, headers }) => body?.limit === 10 && !headers['x-test']);
}

/** Creates a subscriber who has chosen languages and services on another phone. Returns their client ID. */
async function createSubscriber(server: SampleServer, number: string): Promise<string> {
  const account = { name: 'Asha', password: PASSWORD };
  const { clientId } = await server.control<{ clientId: string }>('PUT', `accounts/91${number}`, account);
  await server.control('PUT', `people/${clientId}`, {
    plans: [createSubscription(findPlan('strimzo_plus'))],
    preferences: {
      language_pref: joinLanguageIds(USER_LANGUAGES),
      provider_pref: joinServiceIds(USER_SERVICES),
    },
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

const COMMON_PILLS = ['Free', 'Movies', 'Shows'];
const SIGNED_IN_PILLS = ['My Subscription', 'My Providers'];
async function getSelectedPill(page: Page): Promise<string> {
  for (const name of [...COMMON_PILLS, ...SIGNED_IN_PILLS])
    if (await pill(page, name).and(page.locator('[aria-selected=true]')).count()) return name;
  return '';
}

async function refine(page: Page, pane: string, option: string) {
  await filterButton(page).click();
  await tab(page, pane).click();
  await text(page, option).last().click();
  await filterButton(page).click();
}

async function sortBy(page: Page, name: string, confirmButtonName = 'Sort') {
  await button(page, 'Sort').click();
  // While the sheet is still opening, a tap may miss the option.
  const sortOption = page.getByRole('radio', { name });
  await expect(async () => {
    await sortOption.click({ timeout: 2000 });
    await expect(sortOption).toBeChecked({ timeout: 300 });
  }).toPass();
  await button(page, confirmButtonName).last().click();
  await expect(sortOption).toHaveCount(0);
}

async function openService(page: Page, name: string) {
  await tab(page, 'Home').click();
  await button(page, name).first().click();
  await expect(feed(page)).toBeVisible();
}

/** What the user has chosen in the filter bar, except for the selected pill, which tests read from the screen. */
type FilterBarState = {
  genres: string[];
  services: string[];
  languages: string[];
  prices: string[];
  sort: string;
  /** Empty for guests. */
  userId: string;
  /** The languages that apply while none are chosen in the filter. */
  defaultLanguages?: string[];
};
const NO_FILTERS = { genres: [], services: [], languages: [], prices: [] };
const INITIAL_FILTER_BAR: FilterBarState = { ...NO_FILTERS, sort: 'relevance', userId: '' };

const CONTENT_TYPES: Record<string, string> = {
  Free: 'free',
  Movies: 'movie',
  Shows: 'show',
  'My Providers': 'provider',
};

const createExpectedBody = (
  selectedPill: string,
  { genres, services, languages, prices, sort }: FilterBarState,
): Body => ({
  content_type: CONTENT_TYPES[selectedPill] ?? '',
  price: selectedPill === 'Free' ? 'free' : prices.join(),
  is_subscribed: selectedPill === 'My Subscription',
  genresRefine: joinGenreIds(genres),
  providersRefine: joinServiceIds(selectedPill === 'My Providers' ? USER_SERVICES : services),
  sort,
  isRefine:
    !!CONTENT_TYPES[selectedPill] || [genres, services, languages, prices].some(({ length }) => length),
});

/**
 * Checks that the newest request for the visible list matches the filter bar, and that the page shows the server's
 * response. The app keeps a filtered and an unfiltered list, so the newest request of all may be for the other one.
 */
async function checkListOnce(page: Page, server: SampleServer, bar: FilterBarState) {
  const filterCount = [bar.genres, bar.services, bar.languages, bar.prices].filter(
    (choices) => choices.length,
  ).length;
  expect(await button(page, 'Clear').count()).toBe(filterCount ? 1 : 0);
  if (filterCount) expect(await text(page, String(filterCount)).count()).toBeGreaterThan(0);

  const expected = createExpectedBody(await getSelectedPill(page), bar);
  const newestRequest = (await getFeedRequests(server)).findLast(
    ({ body, status }) => !body.page && status === 200 && body.isRefine === expected.isRefine,
  );
  expect({ ...newestRequest?.body, userId: newestRequest?.headers.client_id }).toMatchObject({
    ...expected,
    userId: bar.userId,
  });
  const expectedLanguages = bar.languages.length ? bar.languages : bar.defaultLanguages;
  if (expectedLanguages)
    expect(String(newestRequest!.body.lang).split(',').sort()).toEqual(expectedLanguages.toSorted());

  const {
    host: _host,
    connection: _connection,
    'content-length': _length,
    ...headers
  } = newestRequest!.headers;
  const response = await fetch(`${server.url}/${FEED_PATH}`, {
    method: 'POST',
    headers: { ...headers, 'x-test': 'yes' },
    body: JSON.stringify({ ...newestRequest!.body, ...expected }),
  });
  const { result, nextPage } = (await response.json()) as { result: { name: string }[]; nextPage?: number };
  const names = result.slice(0, 3).map(({ name }) => name);
  if (names.length) {
    const rows = (await getFeedRowTexts(page)).slice(0, names.length);
    expect(rows.map((row, index) => (row.includes(names[index]) ? names[index] : row))).toEqual(names);
  } else expect(await text(page, 'No results to show for the filters applied').count()).toBe(1);
  return { id: newestRequest!.id, body: newestRequest!.body, hasMore: !!nextPage };
}

async function waitForMatchingList(page: Page, server: SampleServer, bar: FilterBarState) {
  let request: Awaited<ReturnType<typeof checkListOnce>>;
  // Retry, because requests may be pending, and the pills for signed-in users may not have appeared yet.
  await expect(async () => {
    request = await checkListOnce(page, server, bar);
  }).toPass({ timeout: 20_000 });
  return request!;
}

/** Scrolls to the second page, which must be requested with the same parameters as the first, and back to the top. */
async function checkSecondPage(page: Page, server: SampleServer, firstBody: Body) {
  const lastRequestId = (await server.getRequests()).at(-1)!.id;
  await page.mouse.move(180, 500);
  let nextPageRequest: FeedRequest | undefined;
  await expect(async () => {
    await page.mouse.wheel(0, 1500);
    nextPageRequest = (await getFeedRequests(server)).find(({ id, body }) => id > lastRequestId && body.page);
    expect(nextPageRequest).toBeTruthy();
  }).toPass();
  // After a pull-to-refresh, only the request for the first page contains `unique_id`.
  const { unique_id: _uniqueId, ...expectedBody } = firstBody;
  expect(nextPageRequest!.body).toEqual({ ...expectedBody, page: nextPageRequest!.body.page });
  // Use the button, because scrolling up at the top would refresh the list.
  const backToTopButton = feed(page).getByLabel('Back to top');
  await backToTopButton.click();
  await expect(backToTopButton).toHaveCount(0);
}

async function pullToRefresh(page: Page, server: SampleServer) {
  const lastRequestId = (await server.getRequests()).at(-1)!.id;
  await page.mouse.move(180, 400);
  await expect(async () => {
    // If the list isn't at its top yet, this only scrolls it there.
    await page.mouse.wheel(0, -240);
    const hasRefreshed = async () =>
      (await getFeedRequests(server)).some(({ id, body }) => id > lastRequestId && body.refreshCount);
    await expect.poll(hasRefreshed, { timeout: 2000 }).toBe(true);
  }).toPass();
}

/** Returns a generator of random indexes below a given count. The same seed gives the same indexes. */
function createRandomIndexGenerator(seed: number) {
  let state = seed;
  return (count: number) => {
    state = (state * 1_103_515_245 + 12_345) % 2_147_483_648;
    return Math.floor((state / 2_147_483_648) * count);
  };
}

const PHONE_NUMBER = '9876543210';
const SORT_ORDERS = { Relevance: 'relevance', 'Strimzo rating': 'rating', 'Release date': 'release_date' };

test('shows titles that match the filter bar after random actions', async ({
  page,
  server,
  consoleErrors,
}) => {
  // To repeat a run, pass its seed: SEED=7. For a longer run, add STEPS=200.
  const seed = Number(process.env.SEED) || Math.ceil(Math.random() * 1_000_000);
  const maxSteps = Number(process.env.STEPS) || 20;
  test.setTimeout(60_000 + maxSteps * 12_000);
  const deadline = Date.now() + maxSteps * 4000;
  const getRandomIndex = createRandomIndexGenerator(seed);
  const pick = <Entry>(list: readonly Entry[]) => list[getRandomIndex(list.length)];
  const toggle = (list: string[], name: string) =>
    list.includes(name) ? list.filter((other) => other !== name) : [...list, name];

  const clientId = await createSubscriber(server, PHONE_NUMBER);
  await page.goto('/');
  await openForYou(page);
  const bar = { ...INITIAL_FILTER_BAR };
  const actionLog: string[] = [];
  /** Requests whose list has already been scrolled to its second page. Don't scroll again, as there may be no third. */
  const scrolledRequestIds = new Set<number>();

  const actions: Record<string, () => Promise<string>> = {
    async tapPill() {
      const name = pick(bar.userId ? [...COMMON_PILLS, ...SIGNED_IN_PILLS] : COMMON_PILLS);
      await pill(page, name).click();
      if (SIGNED_IN_PILLS.includes(name)) bar.services = [];
      if (['Free', 'My Subscription'].includes(name)) bar.prices = [];
      return name;
    },
    async changeSort() {
      const name = pick(Object.keys(SORT_ORDERS) as (keyof typeof SORT_ORDERS)[]);
      await sortBy(page, name);
      bar.sort = SORT_ORDERS[name];
      return `sort by ${name}`;
    },
    async toggleGenre() {
      const name = pick(['Drama', 'Comedy']);
      const selectedPill = await getSelectedPill(page);
      await refine(page, 'Genres', name);
      // Genres can be combined with any of these pills.
      if (COMMON_PILLS.includes(selectedPill))
        await expect(pill(page, selectedPill)).toHaveAttribute('aria-selected', 'true');
      bar.genres = toggle(bar.genres, name);
      return `toggle ${name}`;
    },
    async toggleService() {
      const name = pick(USER_SERVICES);
      await refine(page, 'Streaming Services', name);
      bar.services = toggle(bar.services, name);
      return `toggle ${name}`;
    },
    async togglePrice() {
      const name = pick(['Free', 'Buy']);
      await refine(page, 'Free/Paid', name);
      bar.prices = toggle(bar.prices, name.toLowerCase());
      return `toggle ${name}`;
    },
    async toggleLanguage() {
      const name = pick(USER_LANGUAGES);
      const hasFilter = createExpectedBody(await getSelectedPill(page), bar).isRefine;
      await refine(page, 'Languages', name);
      const selectedLanguages = toggle(hasFilter ? bar.languages : bar.defaultLanguages!, name);
      bar.languages = selectedLanguages.join() === bar.defaultLanguages!.join() ? [] : selectedLanguages;
      return `toggle ${name}`;
    },
    async refresh() {
      if (!(await feed(page).count())) return actions.tapPill();
      await pullToRefresh(page, server);
      Object.assign(bar, NO_FILTERS);
      return 'refresh';
    },
    async refreshDuringOutage() {
      if (!(await feed(page).count())) return actions.tapPill();
      const selectedPill = await getSelectedPill(page);
      const heldResponse = await server.override({ path: FEED_PATH, status: 500, hold: true });
      await pullToRefresh(page, server);
      await heldResponse.release();
      await expect(text(page, 'New titles could not be loaded. Please try again.')).toBeVisible();
      await heldResponse.undo();
      expect(await getSelectedPill(page)).toBe(selectedPill);
      return 'refresh during an outage';
    },
    async clearFilters() {
      if (!(await button(page, 'Clear').count())) return actions.tapPill();
      await button(page, 'Clear').click();
      Object.assign(bar, NO_FILTERS);
      return 'clear';
    },
    async filterServicePage() {
      const name = pick(['Drama', 'Comedy']);
      await openService(page, 'Lumora');
      await refine(page, 'Genres', name);
      await expect(button(page, 'Clear')).toBeVisible();
      await expect
        .poll(async () => (await server.getRequests(MOVIES_PATH)).at(-1)?.query)
        .toMatchObject({ provider: 'Lumora', genre: name });
      await button(page, 'Back').click();
      await openForYou(page);
      return `toggle ${name} on a service page`;
    },
    async signInOrOut() {
      // If a guest has filtered by exactly the user's languages, the filter no longer counts them after the sign-in.
      if (!bar.userId && bar.languages.toSorted().join() === USER_LANGUAGES.join()) return actions.tapPill();
      if (bar.userId) {
        await signOut(page);
        Object.assign(bar, INITIAL_FILTER_BAR);
      } else {
        await signInAs(page, PHONE_NUMBER);
        Object.assign(bar, { userId: clientId, defaultLanguages: USER_LANGUAGES });
      }
      await openForYou(page);
      return bar.userId ? 'sign in' : 'sign out';
    },
  };
  const weightedActions = [...Object.keys(actions), 'tapPill', 'tapPill', 'tapPill', 'clearFilters'];

  try {
    const { body: initialBody } = await waitForMatchingList(page, server, bar);
    bar.defaultLanguages = String(initialBody.lang).split(',');
    while (actionLog.length < maxSteps && Date.now() < deadline) {
      const action = pick(weightedActions);
      const stepCount = actionLog.push(action);
      actionLog[stepCount - 1] = await actions[action]();
      const { id, body, hasMore } = await waitForMatchingList(page, server, bar);
      if (!hasMore || scrolledRequestIds.has(id) || getRandomIndex(4) !== 0) continue;
      scrolledRequestIds.add(id);
      await checkSecondPage(page, server, body);
    }
    removeErrorsWithCode(consoleErrors, '500');
  } catch (error) {
    console.warn(`SEED=${seed} repeats these steps: ${actionLog.join(', ')}`);
    throw error;
  }
});

test('turns off "My Subscription" and "My Providers" when the user chooses services', async ({
  page,
  server,
}) => {
  const userId = await createSubscriber(server, PHONE_NUMBER);
  const bar = { ...INITIAL_FILTER_BAR };
  await page.goto('/');
  await openForYou(page);
  // Turning a pill on and off again must not change the list.
  await pill(page, 'Free').click();
  await pill(page, 'Free').click();
  await waitForMatchingList(page, server, bar);

  await signInAs(page, PHONE_NUMBER);
  await openForYou(page);
  await expect(pill(page, 'My Subscription')).toHaveAttribute('aria-selected', 'true');
  await refine(page, 'Genres', 'Drama');
  Object.assign(bar, { genres: ['Drama'], userId });
  const { body } = await waitForMatchingList(page, server, bar);
  expect(String(body.lang).split(',').sort()).toEqual(USER_LANGUAGES);

  // "My Subscription" can't be combined with services.
  await refine(page, 'Streaming Services', 'SonyLIV');
  await expect(pill(page, 'My Subscription')).toHaveAttribute('aria-selected', 'false');
  bar.services = ['SonyLIV'];
  await waitForMatchingList(page, server, bar);
  await expect(feed(page)).toBeVisible();

  // Services from the filter replace "My Providers".
  await pill(page, 'My Providers').click();
  await refine(page, 'Streaming Services', 'ZEE5');
  await expect(pill(page, 'My Providers')).toHaveAttribute('aria-selected', 'false');
  bar.services = ['ZEE5'];
  await waitForMatchingList(page, server, bar);

  // Guests have neither of these pills.
  await signOut(page);
  await openForYou(page);
  for (const name of SIGNED_IN_PILLS) await expect(button(page, name)).toHaveCount(0);
  Object.assign(bar, { ...NO_FILTERS, userId: '' });
  const request = await waitForMatchingList(page, server, bar);
  await checkSecondPage(page, server, request.body);
});

test('turns off "My Subscription" when the user filters by price, and vice versa', async ({
  page,
  server,
}) => {
  const userId = await createSubscriber(server, PHONE_NUMBER);
  const bar = { ...INITIAL_FILTER_BAR };
  await page.goto('/');
  await openForYou(page);
  await refine(page, 'Free/Paid', 'Free');
  await waitForMatchingList(page, server, { ...bar, prices: ['free'] });
  await signInAs(page, PHONE_NUMBER);
  await openForYou(page);
  await waitForMatchingList(page, server, { ...bar, prices: ['free'], userId });
  await expect(feed(page)).toBeVisible();

  const subscriptionPill = pill(page, 'My Subscription');
  await subscriptionPill.click();
  await expect(subscriptionPill).toHaveAttribute('aria-selected', 'true');
  await waitForMatchingList(page, server, { ...bar, userId });
  await refine(page, 'Free/Paid', 'Free');
  await expect(subscriptionPill).toHaveAttribute('aria-selected', 'false');
  await waitForMatchingList(page, server, { ...bar, prices: ['free'], userId });
  await expect(feed(page)).toBeVisible();
});

test("keeps the user's languages in For You after they sign out", async ({ page, server }) => {
  await createSubscriber(server, PHONE_NUMBER);
  await page.goto('/');
  await openForYou(page);
  await waitForMatchingList(page, server, INITIAL_FILTER_BAR);
  // The server may have older languages stored for this phone.
  const [{ headers }] = await getFeedRequests(server);
  await server.control('PUT', `people/${headers.device_id}`, {
    preferences: { language_pref: joinLanguageIds(['English', 'Kannada']) },
  });
  await signInAs(page, PHONE_NUMBER);
  await signOut(page);
  await openForYou(page);
  const { body } = await waitForMatchingList(page, server, INITIAL_FILTER_BAR);
  expect(String(body.lang).split(',').sort()).toEqual(USER_LANGUAGES);
  await filterButton(page).click();
  await tab(page, 'Languages').click();
  for (const { language } of languages) await expect(text(page, language)).toBeVisible();
});

test('keeps "Upcoming" selected when the user clears the filters or opens another service', async ({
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
  await expect(options).toHaveText(availableServices.map(({ name }) => name));
  await tab(page, 'Languages').click();
  await options.first().click();
  await page.getByRole('switch', { name: 'Select All' }).click();
  await expect(page.getByRole('button', { pressed: true })).toHaveCount(languages.length);
  await filterButton(page).click();
  await expect(button(page, 'Clear')).toBeVisible();
  await button(page, 'Clear').click();
  await expect
    .poll(async () => (await server.getRequests(MOVIES_PATH)).at(-1)?.query)
    .toEqual({ limit: '10', provider: 'Lumora', content_type: 'movie', release_status: 'upcoming' });

  // "Upcoming" applies to all services, so its pill also appears for ZEE5.
  await button(page, 'Back').click();
  await button(page, 'ZEE5').first().click();
  await expect(pill(page, 'Upcoming')).toHaveAttribute('aria-selected', 'true');
  await pill(page, 'Upcoming').click();
  await expect(button(page, 'Upcoming')).toHaveCount(0);
  await expect
    .poll(async () => (await server.getRequests(MOVIES_PATH)).at(-1)?.query)
    .toEqual({ limit: '10', provider: 'ZEE5' });
});

test("doesn't change For You's languages when the user filters a service by language", async ({
  page,
  server,
}) => {
  await page.goto('/');
  await openService(page, 'Lumora');
  await filterButton(page).click();
  await tab(page, 'Languages').click();
  await page.getByRole('switch', { name: 'Select All' }).click();
  await expect(page.getByRole('button', { pressed: true })).toHaveCount(languages.length);
  await filterButton(page).click();
  await expect(button(page, 'Clear')).toBeVisible();
  await button(page, 'Back').click();
  await openForYou(page);
  const bar = { ...INITIAL_FILTER_BAR };
  const { body: unfilteredBody } = await waitForMatchingList(page, server, bar);
  await refine(page, 'Genres', 'Drama');
  const { body } = await waitForMatchingList(page, server, { ...bar, genres: ['Drama'] });
  expect(body.lang).toBe(unfilteredBody.lang);
});
