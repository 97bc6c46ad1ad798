import type { Page } from '@playwright/test';
import { actors, filmmakers } from '../sample-server/catalogue/people.mjs';
import { availableServices, services } from '../sample-server/catalogue/services.mjs';
import { expect, clearConsoleErrors, test, type SampleServer } from './app';
import { button, heading, scrollTo, selectedTab } from './screen';
import { signIn, USER_ID } from './signIn';

test.use({ entry: 'e2e/pages/PageOverTabs.tsx' });

const SAVE_PREFERENCES_PATH = 'content/v3/mobile/user/auth/preferred-data';
const SERVICES_PATH = 'content/v3.1/mobile/provider';
const PEOPLE_PATH = 'content/v3.1/mobile/onboard/onboard';

const options = (page: Page) => page.getByTestId('options').filter({ visible: true });
const option = (page: Page, name: string) => options(page).getByRole('button', { name });
const selectedOptions = (page: Page) => options(page).getByRole('button', { pressed: true });

const getSentPreferences = async (server: SampleServer) =>
  (await server.getRequests(SAVE_PREFERENCES_PATH, 'PUT')).map(({ body }) => body as Record<string, string>);

const getNewestEventName = async (server: SampleServer) =>
  (await server.control<{ events: { event: string }[] }>('GET', 'events')).events.at(-1)?.event;

/** Returns the names of the choices that are saved under this key, separated by commas. */
const getSavedChoices = (page: Page, key: string) =>
  page.evaluate((name) => {
    const record: Record<string, Record<string, string>[]> = JSON.parse(localStorage.getItem(name) ?? '{}');
    const [, choices = []] = Object.entries(record).find(([field]) => field.startsWith('selected')) ?? [];
    return choices
      .map((choice) => choice.language ?? choice.provider ?? choice.name ?? choice.crew)
      .join(', ');
  }, key);

async function startOnPage(page: Page, name: string) {
  await page.goto(`/?page=${name}`);
  await expect(options(page).getByRole('button').first()).toBeVisible();
}

/** Marks the device as onboarded, so that the app doesn't preselect the region's languages. */
const skipRegionLanguages = (page: Page) =>
  page.addInitScript(() => localStorage.setItem('isOnboarded', 'true'));

test.describe('in the settings', () => {
  test.beforeEach(({ page }) => skipRegionLanguages(page));

  test('keeps every choice after a restart', { tag: '@main' }, async ({ page, server }) => {
    await signIn(page, server);
    const pickers = [
      {
        name: 'MyLanguages',
        entry: 'My Languages',
        indexes: [2, 0],
        field: 'language_pref',
        event: 'preferred_languages',
      },
      {
        name: 'MyGenres',
        entry: 'My Genres',
        indexes: [1, 3],
        field: 'genre_pref',
        event: 'preferred_genres',
      },
      {
        name: 'MyProviders',
        entry: 'My Providers',
        indexes: [4],
        field: 'provider_pref',
        event: 'onboarding_selected_providers',
      },
      {
        name: 'MyCrews',
        entry: 'My Filmmakers',
        indexes: [0, 2],
        field: 'crew_pref',
        event: 'preferred_crew',
      },
      {
        name: 'MyCasts',
        entry: 'My Actors',
        indexes: [1],
        field: 'cast_pref',
        event: 'preferred_cast',
      },
    ];
    const chosenNames: string[][] = [];
    for (const { name, indexes, event } of pickers) {
      await startOnPage(page, name);
      await expect(selectedOptions(page)).toHaveCount(0);
      for (const index of indexes) await options(page).getByRole('button').nth(index).click();
      await expect(selectedOptions(page)).toHaveCount(indexes.length);
      chosenNames.push(await selectedOptions(page).allTextContents());
      await server.clearRequests();
      // A double tap must save only once.
      await button(page, 'Done').dblclick();
      await expect(options(page)).toHaveCount(0);
      await server.waitForRequestTo(SAVE_PREFERENCES_PATH, 'PUT');
      await expect.poll(() => getNewestEventName(server)).toBe(event);
    }
    const [body, ...extraRequests] = await getSentPreferences(server);
    expect(extraRequests).toEqual([]);
    for (const { indexes, field } of pickers)
      expect(body[field].split(',').filter(Boolean), field).toHaveLength(indexes.length);

    await page.goto('/?page=Settings');
    for (const [index, { entry }] of pickers.entries()) {
      await page.getByText(entry, { exact: true }).click();
      await expect(selectedOptions(page), entry).toHaveText(chosenNames[index]);
      await button(page, 'Back').click();
    }
  });

  test('keeps the choices that another device has saved to the same account', async ({
    page,
    server,
    otherDevicePage,
  }) => {
    const devicePages = [page, otherDevicePage];
    for (const devicePage of devicePages) {
      await skipRegionLanguages(devicePage);
      await signIn(devicePage, server);
      await devicePage.goto('/?page=Settings');
    }
    const saveChoice = async (devicePage: Page, entry: string, name: string) => {
      await devicePage.getByText(entry, { exact: true }).click();
      await option(devicePage, name).click();
      await server.clearRequests();
      await button(devicePage, 'Done').click();
      return (await server.waitForRequestTo(SAVE_PREFERENCES_PATH, 'PUT')).body;
    };
    const firstSave = await saveChoice(page, 'My Genres', 'Comedy');
    const secondSave = await saveChoice(otherDevicePage, 'My Providers', 'SonyLIV');
    const thirdSave = await saveChoice(page, 'My Genres', 'Drama');
    expect(secondSave).toMatchObject({ genre_pref: (firstSave as Record<string, string>).genre_pref });
    expect(thirdSave).toMatchObject({ provider_pref: (secondSave as Record<string, string>).provider_pref });
  });

  test('keeps choices that another device saves during a request', async ({ page, server }) => {
    await signIn(page, server);
    await page.goto('/?page=Settings');
    const choose = async (name: string) => {
      await page.getByText('My Genres', { exact: true }).click();
      await option(page, name).click();
      await button(page, 'Done').click();
      await expect(options(page)).toHaveCount(0);
    };
    await choose('Comedy');
    await server.waitForRequestTo(SAVE_PREFERENCES_PATH, 'PUT');
    const heldResponse = await server.override({ path: 'content/v3/mobile/user/auth/*', hold: true });
    await choose('Drama');
    // "Done" without changes must keep a choice that another device saves before the response arrives.
    await page.getByText('My Providers', { exact: true }).click();
    await button(page, 'Done').click();
    await expect(options(page)).toHaveCount(0);
    const [service] = services;
    const { preferences } = await server.control<{ preferences: object }>('GET', `people/${USER_ID}`);
    await server.control('PUT', `people/${USER_ID}`, {
      preferences: { ...preferences, provider_pref: service.id },
    });
    await server.clearRequests();
    await heldResponse.release();
    expect((await server.waitForRequestTo(SAVE_PREFERENCES_PATH, 'PUT')).body).toMatchObject({
      genre_pref: expect.stringMatching(/^\w+,\w+$/),
      provider_pref: service.id,
    });
  });

  test('keeps all choices when the user opens and closes a picker', async ({ page, server }) => {
    await signIn(page, server);
    for (const name of ['MyProviders', 'MyCasts']) {
      await startOnPage(page, name);
      await options(page).getByRole('button').first().click();
      await button(page, 'Done').click();
      await expect(options(page)).toHaveCount(0);
    }
    await page.goto('/?page=Settings');
    for (const entry of ['My Providers', 'My Actors', 'My Providers', 'My Actors']) {
      await page.getByText(entry, { exact: true }).click();
      await expect(selectedOptions(page)).toHaveCount(1);
      await button(page, 'Back').click();
    }
    await server.clearRequests();
    await page.getByText('My Genres', { exact: true }).click();
    await option(page, 'Comedy').click();
    await button(page, 'Done').click();
    const { body } = await server.waitForRequestTo(SAVE_PREFERENCES_PATH, 'PUT');
    expect(body).toMatchObject({
      provider_pref: expect.stringMatching(/^\w+$/),
      cast_pref: expect.stringMatching(/^\w+$/),
      genre_pref: expect.stringMatching(/^\w+$/),
    });
  });

  test('still filters For You by "My Providers" after the user opens and closes that list', async ({
    page,
    server,
  }) => {
    await signIn(page, server);
    await startOnPage(page, 'MyProviders');
    await options(page).getByRole('button').first().click();
    await button(page, 'Done').click();
    await expect(options(page)).toHaveCount(0);
    await page.goto('/?page=Settings');
    await page.getByText('My Providers', { exact: true }).click();
    await expect(selectedOptions(page)).toHaveCount(1);
    await button(page, 'Back').click();
    await button(page, 'Back').click();
    await page.getByRole('tab', { name: 'For You' }).click();
    await server.clearRequests();
    await button(page, 'My Providers').click();
    // Check all requests, because the row of services calls the same endpoint.
    await expect
      .poll(async () =>
        (await server.getRequests('content/v2.1/mobile/re/filter/foryou')).map(({ body }) => body),
      )
      .toContainEqual(expect.objectContaining({ providers: expect.stringMatching(/\w/) }));
  });

  for (const [list, name, path] of [
    ['languages', 'MyLanguages', 'content/v3.1/mobile/language'],
    ['genres', 'MyGenres', 'content/v3/mobile/genre'],
    ['services', 'MyProviders', SERVICES_PATH],
    ['actors', 'MyCasts', `${PEOPLE_PATH}/casts`],
    ['titles to rate', 'OnBoardingScreen', 'content/v2.1/mobile/ranking'],
  ]) {
    test(`lets users go back while the list of ${list} is loading`, async ({ page, server }) => {
      const heldListResponse = await server.override({ path, hold: true });
      await page.goto(`/?page=${name}`);
      await server.waitForRequestTo(path);
      await button(page, 'Back').click();
      await expect(selectedTab(page)).toBeVisible();
      await heldListResponse.release();
    });
  }

  test('"Select All" also selects options that load later', async ({ page, server }) => {
    await server.control('PUT', 'largest-page/10');
    await startOnPage(page, 'MyProviders');
    await page.getByRole('switch').click();
    await expect(selectedOptions(page)).not.toHaveCount(0);
    await page.getByRole('switch').click();
    await expect(selectedOptions(page)).toHaveCount(0);
    await page.getByRole('switch').click();
    const getRequestedPages = async () =>
      (await server.getRequests(SERVICES_PATH)).map(({ query }) => query.page).filter((number) => number);
    await expect(async () => {
      await options(page).hover();
      await page.mouse.wheel(0, 2000);
      expect(await getRequestedPages()).toEqual(['2', '3']);
    }).toPass();
    await expect(page.getByRole('switch')).toBeChecked();
    await button(page, 'Done').click();
    const names = availableServices.map(({ name }) => name);
    await expect.poll(() => getSavedChoices(page, 'ottProviders')).toBe(names.join(', '));
    expect(await getSentPreferences(server)).toEqual([]);
  });

  for (const [people, name, expectedPeople] of [
    ['actors', 'MyCasts', actors],
    ['filmmakers', 'MyCrews', filmmakers],
  ] as const)
    test(`loads more ${people} as the user scrolls, up to the last one`, async ({ page, server }) => {
      await server.control('PUT', 'largest-page/12');
      await startOnPage(page, name);
      const lastPerson = option(page, expectedPeople.at(-1)!.name);
      await expect(lastPerson).toHaveCount(0);
      await scrollTo(page, lastPerson);
    });

  test('offers to retry if the list of services is unreadable', async ({ page, server }) => {
    const unreadableList = await server.override({ path: SERVICES_PATH, body: ['Back soon'] });
    await page.goto('/?page=MyProviders');
    await expect(page.getByText('Something went wrong')).toBeVisible();
    await unreadableList.undo();
    await button(page, 'Try Again').click();
    await expect(options(page).getByRole('button').first()).toBeVisible();
  });

  test('keeps the chosen services if the list of services fails to load', async ({
    page,
    server,
    consoleErrors,
  }) => {
    await startOnPage(page, 'MyProviders');
    await option(page, 'SonyLIV').click();
    await button(page, 'Done').click();

    const outage = await server.override({ path: SERVICES_PATH, status: 500, body: {} });
    await page.goto('/?page=MyProviders');
    await button(page, 'Done').click();
    await expect(button(page, 'Done')).toHaveCount(0);
    expect(await getSavedChoices(page, 'ottProviders')).toBe('SonyLIV');

    await page.goto('/?page=MyProviders');
    await expect(page.getByText('Nothing to choose from')).toBeVisible();
    await outage.undo();
    await button(page, 'Try Again').click();
    await expect(selectedOptions(page)).toHaveText(['SonyLIV']);
    clearConsoleErrors(consoleErrors);
  });

  test('loads the list of actors as soon as there is a connection', async ({
    page,
    device,
    consoleErrors,
  }) => {
    await page.goto('/?page=MyCasts&network=none');
    await expect(page.getByText('Nothing to choose from')).toBeVisible();
    await device((phone) => phone.network.set('wifi'));
    await expect(options(page).getByRole('button').first()).toBeVisible();
    clearConsoleErrors(consoleErrors);
  });

  test("loads filmmakers for the user's new languages, but keeps the chosen actors", async ({
    page,
    server,
  }) => {
    await startOnPage(page, 'MyCasts');
    await options(page).getByRole('button').first().click();
    await button(page, 'Done').click();
    const chosenActor = await getSavedChoices(page, 'onboardCasts');

    await startOnPage(page, 'MyLanguages');
    await expect(button(page, 'Skip')).toHaveCount(0);
    await expect(page.getByRole('link', { name: 'Sign In' })).toHaveCount(0);
    await option(page, 'Tamil').click();
    await server.clearRequests();
    await button(page, 'Done').click();
    await page.goto('/?page=MyCrews');
    const { query } = await server.waitForRequestTo(`${PEOPLE_PATH}/crews`);
    expect(query.language).toBe('Tamil');
    await startOnPage(page, 'MyCasts');
    await button(page, 'Done').click();
    expect(await getSavedChoices(page, 'onboardCasts')).toBe(chosenActor);
  });
});

test.describe('during onboarding', () => {
  test(
    'saves all choices with one request after the last page',
    { tag: '@main' },
    async ({ page, server }) => {
      await signIn(page, server);
      await skipRegionLanguages(page);
      await startOnPage(page, 'Genres');
      await button(page, 'Skip').click();

      await expect(heading(page, 'Select the actors you love!')).toBeVisible();
      await options(page).getByRole('button').first().click();
      await button(page, 'Proceed').click();

      await expect(heading(page, 'Select your favourite filmmakers!')).toBeVisible();
      await button(page, 'Back').click();
      await expect(selectedOptions(page)).toHaveCount(1);
      await button(page, 'Proceed').click();
      await button(page, 'Skip').click();

      await expect(heading(page, 'Mere Pass ____ Hai')).toBeVisible();
      await option(page, 'SonyLIV').click();
      await button(page, 'Show Recommendations').click();
      const { body } = await server.waitForRequestTo(SAVE_PREFERENCES_PATH, 'PUT');
      expect(body).toMatchObject({
        genre_pref: '',
        crew_pref: '',
        cast_pref: expect.stringMatching(/^\w+$/),
      });
      await expect(page.getByRole('tab').first()).toBeVisible();
      expect(await getSentPreferences(server)).toHaveLength(1);
      expect(await getSavedChoices(page, 'ottProviders')).toBe('SonyLIV');
    },
  );

  for (const isSignedIn of [false, true])
    test(`lets ${isSignedIn ? 'signed-in users' : 'guests'} skip every page`, async ({ page, server }) => {
      if (isSignedIn) await signIn(page, server);
      await startOnPage(page, 'LanguageSelectionScreen');
      await expect(selectedOptions(page)).toHaveCount(2);
      await option(page, 'Tamil').click();
      await button(page, 'Skip').click();
      await expect(heading(page, 'Swipe Your Type')).toBeVisible();
      await button(page, 'Skip the rest').click();
      await expect(selectedTab(page)).toHaveText(/Home/);
      expect(await getSavedChoices(page, 'languages')).toBe('English, Kannada, Tamil');

      await startOnPage(page, 'Genres');
      await server.clearRequests();
      for (const headingText of [
        /^Watch By Genres/,
        /^Select the actors/,
        /^Select your favourite/,
        /^Mere Pass/,
      ]) {
        await expect(heading(page, headingText)).toBeVisible();
        await button(page, 'Skip').click();
      }
      await expect(selectedTab(page)).toBeVisible();
      const bodies = await getSentPreferences(server);
      expect(bodies).toHaveLength(isSignedIn ? 1 : 0);
      for (const body of bodies)
        expect(body).toMatchObject({ language_pref: expect.stringContaining(','), genre_pref: '' });
      expect(await getSavedChoices(page, 'languages')).toBe('English, Kannada, Tamil');
    });

  test('keeps the scroll position of a page while the next one is open', async ({ page, server }) => {
    await startOnPage(page, 'Cast');
    await page.mouse.move(180, 500);
    await page.mouse.wheel(0, 400);
    const person = options(page).getByRole('button').nth(9);
    await expect(person).toBeInViewport();
    await person.click();
    const [name, box] = [await person.innerText(), await person.boundingBox()];
    await button(page, 'Proceed').click();
    await expect(heading(page, /^Select your favourite/)).toBeVisible();
    await server.clearRequests();
    await page.waitForTimeout(1000);
    expect(await server.getRequests(`${PEOPLE_PATH}/casts`)).toEqual([]);
    await button(page, 'Back').click();
    await expect(selectedOptions(page)).toHaveText(name);
    await expect.poll(() => selectedOptions(page).boundingBox()).toEqual(box);
  });

  test('keeps the languages that the user chose before the region loaded', async ({
    page,
    server,
    device,
  }) => {
    const heldRegionResponse = await server.override({ path: 'geo', hold: true });
    await startOnPage(page, 'LanguageSelectionScreen');
    await server.waitForRequestTo('geo');
    await option(page, 'Tamil').click();
    await button(page, 'Let’s Go').click();
    await expect(heading(page, 'Swipe Your Type')).toBeVisible();
    await server.clearRequests();
    await heldRegionResponse.release();
    const isRegionKnown = () =>
      device((phone) => phone.analytics.firebase.some(({ name }) => name === 'location_received_status'));
    await expect.poll(isRegionKnown).toBe(true);
    await button(page, 'Back').click();
    await expect(selectedOptions(page)).toHaveText([/Tamil/]);
    expect(await server.getRequests('content/v3.1/mobile/language')).toEqual([]);
  });

  test("preselects the region's languages only once", async ({ page, server }) => {
    await startOnPage(page, 'LanguageSelectionScreen');
    await expect(selectedOptions(page)).toHaveText([/English/, /Kannada/]);
    await option(page, 'Tamil').click();
    await button(page, 'Let’s Go').click();
    await expect(heading(page, 'Swipe Your Type')).toBeVisible();
    expect(await getSavedChoices(page, 'languages')).toBe('English, Kannada, Tamil');

    // The user's own choice takes precedence over the region.
    await server.clearRequests();
    await startOnPage(page, 'LanguageSelectionScreen');
    await expect(selectedOptions(page)).toHaveCount(3);
    expect(await server.getRequests('geo')).toEqual([]);
  });

  test('preselects English if the region is unknown', async ({ page, server, consoleErrors }) => {
    await server.override({ path: 'geo', status: 500, body: {} });
    await startOnPage(page, 'LanguageSelectionScreen');
    await expect(selectedOptions(page)).toHaveText([/English/]);
    await page.getByRole('switch').click();
    await expect(selectedOptions(page)).toHaveCount(await options(page).getByRole('button').count());
    await page.getByRole('switch').click();
    await expect(selectedOptions(page)).toHaveCount(0);
    await expect(button(page, 'Let’s Go')).toHaveCount(0);
    await button(page, 'Skip').click();
    await expect(heading(page, 'Swipe Your Type')).toBeVisible();
    expect(await getSavedChoices(page, 'languages')).toBe('English');
    const { body } = await server.waitForRequestTo('content/v3/mobile/analytics', 'POST');
    expect(body).toMatchObject({ event: 'onboarding_preferred_languages' });
    clearConsoleErrors(consoleErrors);
  });

  test('skips the rest of onboarding after the user signs in with a password', async ({ page, server }) => {
    const account = { name: 'Asha', password: 'Monsoon7!' };
    await server.control('PUT', 'accounts/asha@example.in', account);
    await startOnPage(page, 'LanguageSelectionScreen');
    await page.getByRole('link', { name: 'Sign In' }).click();
    await page.getByPlaceholder('Enter Email or Mobile Number').fill('asha@example.in');
    await button(page, 'Continue').click();
    await page.getByPlaceholder('Enter password or OTP').fill(account.password);
    await button(page, 'Sign In').click();
    await expect(selectedTab(page)).toHaveText(/Home/);
  });

  test('returns to the language picker after the user signs in with Google', async ({ page }) => {
    await startOnPage(page, 'LanguageSelectionScreen');
    await page.getByRole('link', { name: 'Sign In' }).click();
    await expect(page.getByText('Sign in or Register')).toBeVisible();
    await button(page, 'Sign in with Google').click();
    await button(page, 'Cancel').click();
    await expect(page.getByText('Login is cancelled.')).toBeVisible();
    await button(page, 'Sign in with Google').click();
    await button(page, /Meera Kulkarni/).click();
    await expect(button(page, 'Let’s Go')).toBeVisible();
    await expect(page.getByRole('link', { name: 'Sign In' })).toBeHidden();
  });
});
