import type { Page } from '@playwright/test';
import { findGenre } from '../sample-server/catalogue/languagesAndGenres.mjs';
import { expect, clearConsoleErrors, pressBackKey, test } from './app';
import { USER_PLANS_PATH } from './plans';
import { button, heading, openMePage, selectedTab, tab, text } from './screen';
import { signIn, signOut, USER_TOKEN } from './signIn';

// How requests identify the phone and its user, and which data stays on the phone when the user changes.

const APP_HEADERS = { authorization: 'Bearer sample-app-key' };

test("identifies guests only by their phone's ID", async ({ page, server }) => {
  await page.goto('/');
  const { headers } = await server.waitForRequestTo('content/v3/mobile/genre');
  expect(headers).toMatchObject({
    ...APP_HEADERS,
    auth: '',
    user_id: '',
    client_id: '',
    devicetype: 'android',
    appversion: expect.stringMatching(/^\d+\.\d+\.\d+\(2\)$/),
  });
  expect(headers.unique_id).toMatch(/^[0-9a-f]{16}$/);
  expect(headers.device_id).toBe(headers.unique_id);
});

test('identifies signed-in users by ID and token', async ({ page, server }) => {
  await page.addInitScript(() => {
    const credentials = { authData: { clientId: 'kx-7' }, authToken: 'token-7' };
    localStorage.setItem('AUTH_DATA_STORAGE_KEY', JSON.stringify(credentials));
    // Some phones have saved the ID as JSON, with quotes around it.
    const userProfileReducer = JSON.stringify({ userInfo: { userProfileID: '"kx-7"' } });
    const userDataReducer = JSON.stringify({ userData: { isLogin: true, userId: 'kx-7' } });
    localStorage.setItem('root', JSON.stringify({ userProfileReducer, userDataReducer }));
  });
  await page.goto('/?platform=ios');

  const { headers } = await server.waitForRequestTo('content/v3/mobile/genre');
  const userHeaders = { auth: 'token-7', client_id: 'kx-7' };
  expect(headers).toMatchObject({ ...APP_HEADERS, ...userHeaders, user_id: 'kx-7', devicetype: 'ios' });

  const plansRequest = await server.waitForRequestTo(USER_PLANS_PATH);
  expect(plansRequest.headers).toMatchObject({ ...APP_HEADERS, ...userHeaders, platform: 'ios' });
  expect(plansRequest.headers).not.toHaveProperty('device_id');
});

test("opens the account pages even if the user's details were saved as numbers or null", async ({ page }) => {
  await page.addInitScript(() => {
    const credentials = { authData: { clientId: 7 }, authToken: 'token-7' };
    localStorage.setItem('AUTH_DATA_STORAGE_KEY', JSON.stringify(credentials));
    const userInfoStore = JSON.stringify({ userName: 'Asha', userEmail: null, userNumber: 919800000001 });
    const userProfileReducer = JSON.stringify({ userInfo: { userProfileID: 7, userInfoStore } });
    const userDataReducer = JSON.stringify({ userData: { isLogin: true, userId: 7, emailId: null } });
    localStorage.setItem('root', JSON.stringify({ userProfileReducer, userDataReducer }));
  });
  await page.goto('/');
  await openMePage(page);
  await text(page, 'Asha').click();
  await expect(button(page, 'Edit profile')).toBeVisible();
  await button(page, 'Back').click();
  await button(page, 'Manage Devices').click();
  await expect(heading(page, 'Manage Devices')).toBeVisible();
});

async function signInWithGoogle(page: Page) {
  await openMePage(page);
  await button(page, 'Sign In').click();
  await button(page, 'Sign in with Google').click();
  await button(page, /Meera Kulkarni/).click();
  await expect(selectedTab(page, 'Home')).toBeVisible();
}

test("hides the user's searches from the next user of the phone", async ({ page, server }) => {
  await signIn(page, server);
  await page.goto('/');
  await tab(page, 'Search').click();
  const searchField = page.getByRole('searchbox', { name: 'Search' });
  const results = page.getByTestId('results').getByRole('button', { name: 'Raat Pali' });
  await searchField.fill('Raat Pali');
  await results.first().click();
  await expect(heading(page, 'Raat Pali')).toBeVisible();
  await button(page, 'Back').click();
  await expect(results.first()).toBeVisible();

  await signOut(page);
  expect(await page.evaluate(() => localStorage.getItem('searchResults'))).not.toContain('Raat Pali');
  await tab(page, 'Search').click();
  await expect(searchField).toHaveValue('');
  await expect(results).toHaveCount(0);
  await expect(text(page, 'Recent searches')).toHaveCount(0);
});

test("hides the user's recommendations from the next user of the phone, even offline", async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  const recommendation = { _id: 'p', strimzo_id: 'p', name: 'Only For Asha', content_type: 'movie' };
  const path = 'content/v2.1/mobile/re/filter/foryou';
  const body = {
    result: [recommendation],
    currentPage: 1,
    nextPage: 0,
    type: 'postonboarding',
    userpref: { genreIds: [findGenre('Comedy')!._id] },
  };
  await server.override({ path, auth: USER_TOKEN, body });
  await signIn(page, server);
  await page.goto('/');
  const recommendedCard = text(page, recommendation.name);
  for (const name of ['For You', 'Home']) {
    await tab(page, name).click();
    await expect(recommendedCard).toBeVisible();
  }

  await device((phone) => phone.network.set('none'));
  await openMePage(page);
  await button(page, 'Logout').click();
  await button(page, 'OK').click();
  await expect(button(page, 'Sign In')).toBeVisible();
  await pressBackKey(device);
  await expect(text(page, 'Trending Today')).toBeVisible();
  await expect(recommendedCard).toHaveCount(0);

  await device((phone) => phone.network.set('wifi'));
  await expect(text(page, 'Recommended For You')).toBeVisible();
  await expect(recommendedCard).toHaveCount(0);

  // While the guest's recommendations load, the filter must not use the previous user's genres.
  await server.override({ path, hold: true });
  await tab(page, 'For You').click();
  await text(page, 'Filter').click();
  await text(page, 'Genres').click();
  await expect(text(page, 'Comedy')).toBeVisible();
  await expect(text(page, 'Drama')).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test("saves a guest's choices to their account when they sign in, even after an offline launch", async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await page.goto('/');
  await openMePage(page);
  await button(page, 'My Genres').click();
  await button(page, 'Comedy').click();
  await button(page, 'Done').click();
  await page.goto('/?network=none');
  // Let the app's first requests fail before the connection returns.
  await page.waitForTimeout(1000);
  await server.clearRequests();
  await device((phone) => phone.network.set('wifi'));
  await server.waitForRequestTo('content/v3/mobile/user/v2/first-seen');

  await signInWithGoogle(page);
  const saveRequest = await server.waitForRequestTo('content/v3/mobile/user/auth/preferred-data', 'PUT');
  const { client_id } = saveRequest.headers;
  expect(client_id).toBeTruthy();
  // Push notifications are sent to this ID.
  expect(await device((phone) => phone.analytics.moEngage)).toContainEqual({
    call: 'uniqueId',
    params: client_id,
  });
  expect(saveRequest.body).toMatchObject({ genre_pref: findGenre('Comedy')!._id });
  expect(await server.getRequests('content/v3/mobile/user/auth/preferred-data', 'PUT')).toHaveLength(1);

  await openMePage(page);
  await button(page, 'My Genres').click();
  const comedyOption = button(page, 'Comedy');
  await expect(comedyOption).toHaveAttribute('aria-pressed', 'true');
  await pressBackKey(device);
  await pressBackKey(device);
  await signOut(page);
  await openMePage(page);
  await button(page, 'My Genres').click();
  await expect(comedyOption).toHaveAttribute('aria-pressed', 'false');
  clearConsoleErrors(consoleErrors);
});

test("gives the next user the region's languages instead of the previous user's", async ({
  page,
  server,
}) => {
  const heldResponse = await server.override({ path: 'geo', hold: true });
  const preferencesOverride = await server.override({
    path: 'content/v3/mobile/user/auth/data/*',
    body: { data: [{ language_pref: [{ _id: 'hi', language: 'Hindi' }] }] },
  });
  await page.goto('/');
  await signInWithGoogle(page);
  const getLanguages = () => page.evaluate(() => localStorage.getItem('languages'));
  await expect.poll(getLanguages).toContain('Hindi');
  await heldResponse.release();
  await expect
    .poll(() => page.evaluate(() => localStorage.getItem('regionalLanguages')))
    .toContain('Kannada');
  await signOut(page);
  await preferencesOverride.undo();

  await server.control('PUT', 'accounts/asha@example.in', { name: 'Asha', password: 'Monsoon7!' });
  await openMePage(page);
  await button(page, 'Sign In').click();
  await page.getByPlaceholder('Enter Email or Mobile Number').fill('asha@example.in');
  await button(page, 'Continue').click();
  await page.getByPlaceholder('Enter password or OTP').fill('Monsoon7!');
  await button(page, 'Sign In').click();
  await expect.poll(getLanguages).toContain('Kannada');
  await tab(page, 'Home').click();
  await expect(text(page, 'Recommended For You')).toBeVisible();
});
