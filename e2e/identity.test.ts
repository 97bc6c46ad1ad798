import { expect, test } from './app';
import { button, heading, openMe, text } from './screen';

// What the servers learn about the phone and its user, seen from the other end of the line.

const APP = { authorization: 'Bearer sample-app-key' };

test('a guest is known by the phone alone', async ({ page, server }) => {
  await page.goto('/');
  const { headers } = await server.requestTo('content/v3/mobile/genre');
  expect(headers).toMatchObject({
    ...APP,
    auth: '',
    user_id: '',
    client_id: '',
    devicetype: 'android',
    appversion: expect.stringMatching(/^\d+\.\d+\.\d+\(2\)$/),
  });
  expect(headers.unique_id).toMatch(/^[0-9a-f]{16}$/);
  expect(headers.device_id).toBe(headers.unique_id);
});

test('a signed-in user is known by id and token', async ({ page, server }) => {
  await page.addInitScript(() => {
    const signIn = { authData: { clientId: 'kx-7' }, authToken: 'token-7' };
    localStorage.setItem('AUTH_DATA_STORAGE_KEY', JSON.stringify(signIn));
    // Older versions have kept the id as JSON text.
    const userProfileReducer = JSON.stringify({ userInfo: { userProfileID: '"kx-7"' } });
    const userDataReducer = JSON.stringify({ userData: { isLogin: true, userId: 'kx-7' } });
    localStorage.setItem('root', JSON.stringify({ userProfileReducer, userDataReducer }));
  });
  await page.goto('/?platform=ios');

  const { headers } = await server.requestTo('content/v3/mobile/genre');
  const user = { auth: 'token-7', client_id: 'kx-7' };
  expect(headers).toMatchObject({ ...APP, ...user, user_id: 'kx-7', devicetype: 'ios' });

  const plans = await server.requestTo('content/v4.1/mobile/plansubscribe/getusersubscription');
  expect(plans.headers).toMatchObject({ ...APP, ...user, platform: 'ios' });
  expect(plans.headers).not.toHaveProperty('device_id');
});

test('what an older release has kept of a person still opens their pages', async ({ page }) => {
  await page.addInitScript(() => {
    const signIn = { authData: { clientId: 7 }, authToken: 'token-7' };
    localStorage.setItem('AUTH_DATA_STORAGE_KEY', JSON.stringify(signIn));
    const userInfoStore = JSON.stringify({ userName: 'Asha', userEmail: null, userNumber: 919800000001 });
    const userProfileReducer = JSON.stringify({ userInfo: { userProfileID: 7, userInfoStore } });
    const userDataReducer = JSON.stringify({ userData: { isLogin: true, userId: 7, emailId: null } });
    localStorage.setItem('root', JSON.stringify({ userProfileReducer, userDataReducer }));
  });
  await page.goto('/');
  await openMe(page);
  await text(page, 'Asha').click();
  await expect(button(page, 'Edit profile')).toBeVisible();
  await button(page, 'Back').click();
  await button(page, 'Manage Devices').click();
  await expect(heading(page, 'Manage Devices')).toBeVisible();
});
