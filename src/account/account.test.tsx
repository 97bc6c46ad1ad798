import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { afterAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { startTestServer } from '@/api/testServer';
import * as alert from '@/platform/alert';
import { deviceInfo } from '@/platform/deviceInfo';
import * as firebase from '@/platform/measuring/firebaseAnalytics';
import { googleSignIn } from '@/platform/signIn/googleSignIn';

vi.mock('@/platform/alert', () => ({ showAlert: vi.fn() }));
vi.mock('@/platform/measuring/firebaseAnalytics', { spy: true });
const navigateFromAnywhere = vi.hoisted(() => vi.fn());
vi.mock('@/utils/appNavigation', () => ({ useAppNavigation: () => ({ navigateFromAnywhere }) }));

const server = await startTestServer();
const { KXSSOProvider, useKXSSO } = await import('./KXSSOContext');
const { expectPlan, refreshPlansUntilAnswered, tryFetchPlans, refreshPlans } =
  await import('./plans/userPlans');
const { getActivePlan, hasActivePlan } = await import('./plans/useActivePlan');
const { useSubscriptionService } = await import('./plans/subscriptionService');
const { setExpiredSignInHandler, meansExpiredSignIn } = await import('./loginRequired');
const { useLogout } = await import('./useLogout');
const { authStorage } = await import('@/api/authStorage');
const { contextStore } = await import('@/context-store/contextStore');
const { store } = await import('@/store/store');
const user = await import('@/store/actions/user');

type Page = {
  service: ReturnType<typeof useSubscriptionService>;
  endSession: () => Promise<void>;
  sso: ReturnType<typeof useKXSSO>;
};
const page = {} as Page;

function SomePage() {
  const service = useSubscriptionService();
  const [endSession] = useLogout();
  const sso = useKXSSO();
  Object.assign(page, { service, endSession, sso });
  return null;
}

(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;
const root = createRoot(document.createElement('div'));
await act(async () =>
  root.render(
    <KXSSOProvider>
      <SomePage />
    </KXSSOProvider>,
  ),
);

const signIn = (loginType: string) => {
  store.dispatch(user.setLoginSuccessData({ loginType, name: 'Asha', userId: 'kx-7' }));
  store.dispatch(user.setUserProfileId({ userProfileID: '"kx-7"' }));
  store.dispatch(user.setPremiumUser({ isPremiumUser: true }));
  contextStore.dispatch({ type: 'STORE_USER_INFORMATION', payload: { userName: 'Asha', userId: 'kx-7' } });
};
const properties = () => Object.fromEntries(vi.mocked(firebase.setUserProperty).mock.calls);
const appState = () => ({
  isPremium: store.getState().userProfileReducer.userInfo.isPremiumUser,
  plans: store.getState().plansReducer.mySubscriptionPlans.length,
  isExpired: store.getState().expiryPlanReducer.isCurrentPlanExpired,
  banner: contextStore.getState().showHideHomeScreenCTA,
});

beforeEach(async () => {
  vi.clearAllMocks();
  await authStorage.setAuthData({ clientId: 'kx-7' }, 'token-7');
  signIn('kxsso');
});
afterAll(() => {
  act(() => root.unmount());
  server.close();
});

const plan = {
  plan_code: 'gold',
  name: 'Gold',
  price: 299,
  status: 'live',
  purchase_date: '2026-03-05T10:00:00Z',
  expiry: '2999-03-05T10:00:00Z',
};
const dates = { userSubscriptionSttDate: '05 Mar 2026', userSubscriptionEndDate: '05 Mar 2999' };

test.each([
  [
    'no plan',
    [],
    { isPremium: false, plans: 0, banner: false },
    {
      userType: 'logged in',
      userSubscriptionStatus: 'non-subscribed',
      userPlanSubscribed: ' ',
      userSubscriptionAmount: ' ',
      userSubscriptionSttDate: ' ',
      userSubscriptionEndDate: ' ',
    },
  ],
  [
    'a plan that has ended',
    [{ ...plan, status: 'cancelled' }],
    { isPremium: false, plans: 0, isExpired: true, banner: false },
    {
      userSubscriptionStatus: 'expired',
      userPlanSubscribed: 'Gold',
      userSubscriptionAmount: '299',
      ...dates,
    },
  ],
  [
    'the first live plan, wherever the server names it',
    [{ ...plan, status: 'cancelled' }, plan, { ...plan, name: 'Platinum', price: 599 }],
    { isPremium: true, plans: 3, isExpired: false, banner: true },
    { userSubscriptionStatus: 'subscribed', userPlanSubscribed: 'Gold', ...dates },
  ],
  [
    'a plan rather than a free pack that the server names before it',
    [{ ...plan, plan_code: 'strimzo_one' }, plan],
    { isPremium: true, plans: 2, isExpired: false, banner: true },
    { userSubscriptionStatus: 'subscribed', userPlanSubscribed: 'Gold', ...dates },
  ],
  [
    'a plan that will not renew',
    [{ ...plan, status: 'non_renewing' }],
    { isPremium: true, plans: 1, isExpired: false, banner: true },
    { userSubscriptionStatus: 'subscribed', userPlanSubscribed: 'Gold', ...dates },
  ],
  [
    'the free pack',
    [{ ...plan, plan_code: 'strimzo_one' }],
    { isPremium: true, plans: 1, isExpired: false, banner: true },
    { userPlanSubscribed: 'Free Trial Plan', userSubscriptionAmount: '0' },
  ],
])('bases the app state and analytics on %s', async (_what, plans, state, measured) => {
  server.respondWith({ body: { plans } });
  await page.service.checkingUserPlans();
  await vi.waitFor(() => expect(properties()).toMatchObject(measured));
  expect(appState()).toMatchObject(state);
  expect(server.lastRequest().headers).toMatchObject({
    client_id: 'kx-7',
    auth: 'token-7',
    authorization: 'Bearer sample-app-key',
  });
});

test.each([
  ['the free pack', { ...plan, plan_code: 'strimzo_one' }],
  ['another plan', { ...plan, plan_code: 'silver' }],
])('shows that a plan beside %s was cancelled until there is a new plan', async (_what, other) => {
  // No random delay: the phone asks for the plans as soon as one ends.
  const chance = vi.spyOn(Math, 'random').mockReturnValue(0);
  onTestFinished(() => chance.mockRestore());
  const goodbye = { show: true, description: 'Your membership has been cancelled.' };
  const news = () => contextStore.getState().planCancelSuccessBanner;
  const plansBecome = (...plans: object[]) => {
    server.respondWith({ body: { plans } });
    return refreshPlans();
  };
  await plansBecome(plan, other);
  contextStore.dispatch({ type: 'SET_PLAN_CANCEL_SUCCESS_BANNER', payload: goodbye });
  const expiry = new Date(Date.now() + 500).toISOString();
  await plansBecome({ ...plan, status: 'non_renewing', expiry }, other);
  expect(news()).toEqual(goodbye);

  const ended = { ...plan, status: 'cancelled' };
  const renewed = { ...other, expiry: '2031-01-01T10:00:00Z' };
  server.respondWith({ body: { plans: [renewed, ended] } });
  const known = () => store.getState().plansReducer.mySubscriptionPlans;
  await vi.waitFor(() => expect(known()).toMatchObject([renewed, ended]), 5000);
  expect(news()).toEqual(goodbye);

  // Some plans are sold for a single term.
  await plansBecome({ ...ended, status: 'non_renewing', expiry: renewed.expiry }, renewed);
  expect(news().show).toBe(false);
});

test('counts the user as a subscriber after their plan expires, until the server answers', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] });
  const chance = vi.spyOn(Math, 'random').mockReturnValue(0.5);
  onTestFinished(() => {
    chance.mockRestore();
    vi.useRealTimers();
  });
  const plansBecome = (code: string) =>
    vi.waitFor(async () => {
      await vi.advanceTimersByTimeAsync(100);
      expect(getActivePlan(store.getState())?.plan_code).toBe(code);
    }, 5000);
  const takePlan = (plan_code: string, seconds: number) => {
    const expiry = new Date(Date.now() + seconds * 1000).toISOString();
    server.respondWith({ body: { plans: [{ ...plan, plan_code, status: 'non_renewing', expiry }] } });
    void refreshPlans();
    return plansBecome(plan_code);
  };
  // When a plan that has been replaced expires, nothing changes.
  await takePlan('copper', 20);
  await takePlan('bronze', 60);
  await vi.advanceTimersByTimeAsync(30_000);
  expect(getActivePlan(store.getState())?.plan_code).toBe('bronze');
  const heard = server.heard.length;
  server.respondWith({ body: { plans: [{ ...plan, plan_code: 'silver' }] } });
  await vi.advanceTimersByTimeAsync(40_000);
  expect(getActivePlan(store.getState())).toBeUndefined();
  expect(hasActivePlan(store.getState())).toBe(true);
  expect(server.heard).toHaveLength(heard);
  await vi.advanceTimersByTimeAsync(30_000);
  await plansBecome('silver');
});

test('believes a server that finds no plan after the last one expired', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] });
  // No random delay: the phone asks for the plans as soon as one ends.
  const chance = vi.spyOn(Math, 'random').mockReturnValue(0);
  onTestFinished(() => {
    chance.mockRestore();
    vi.useRealTimers();
  });
  expectPlan(Promise.resolve());
  const soon = (check: () => void) =>
    vi.waitFor(async () => {
      await vi.advanceTimersByTimeAsync(100);
      check();
    }, 5000);
  const end = Date.now() + 60_000;
  const expiry = new Date(end).toISOString();
  server.respondWith({ body: { plans: [{ ...plan, status: 'non_renewing', expiry }] } });
  void refreshPlans();
  await soon(() => expect(getActivePlan(store.getState())?.expiry).toBe(expiry));
  server.respondWith({ status: 404, body: { message: 'Nothing found' } });
  await vi.advanceTimersByTimeAsync(end + 1010 - Date.now());
  await soon(() => expect(hasActivePlan(store.getState())).toBe(false));
  const heard = server.heard.length;
  await vi.advanceTimersByTimeAsync(10 * 60_000);
  expect(server.heard).toHaveLength(heard);
});

test('asks users to sign in again when their sign-in has expired, and signs them out on "OK"', async () => {
  setExpiredSignInHandler(() => void page.endSession());
  // Leaving a page undoes its override.
  setExpiredSignInHandler(() => {})();
  // This server refuses guests.
  server.respondWith(({ headers }) => ({ status: headers.auth ? 500 : 401 }));
  await page.service.checkingUserPlans();
  await vi.waitFor(() => expect(alert.showAlert).toHaveBeenCalledOnce());
  const [request] = vi.mocked(alert.showAlert).mock.calls[0];
  expect(request).toMatchObject({
    title: 'Login Required',
    message: 'Your session has expired, Please login.',
    cancelable: false,
  });
  request.buttons![0].onPress!();
  await vi.waitFor(() => expect(navigateFromAnywhere).toHaveBeenCalledWith('HomeScreen'));
  expect(store.getState().userDataReducer.userData.isLogin).toBe(false);
  // Guests must not get the user's push messages.
  expect(window.device.analytics.moEngage).toContainEqual(expect.objectContaining({ call: 'logout' }));

  // Guests have no sign-in that could expire.
  vi.mocked(alert.showAlert).mockClear();
  server.respondWith({ status: 500 });
  const asked = () => server.heard.filter(({ url }) => url.includes('getusersubscription'));
  const before = asked().length;
  await page.service.checkingUserPlans();
  await vi.waitFor(() => expect(asked().length).toBe(before + 2));
  expect(asked().at(-1)?.headers).toMatchObject({ client_id: '', auth: '' });
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(alert.showAlert).not.toHaveBeenCalled();
});

test.each([
  [500, 401],
  [401, 200],
])('reports an expired sign-in (%i) within seconds, even if a request gets lost', async (own, others) => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  server.respondWith({ drop: true });
  refreshPlansUntilAnswered();
  await vi.waitFor(() => expect(server.lastRequest().url).toContain('getusersubscription'));
  server.respondWith(({ headers }) => ({ status: headers.auth ? own : others }));
  for (let second = 0; second < 10; second += 1) await vi.advanceTimersByTimeAsync(1000);
  await vi.waitFor(() => expect(alert.showAlert).toHaveBeenCalledOnce());
  vi.mocked(alert.showAlert).mock.calls[0][0].buttons![0].onPress!();
});

test('keeps a known plan through a short 404, but not a lasting one', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const plansAfter = async (answer: object, minutes = 0) => {
    vi.setSystemTime(Date.now() + minutes * 60_000);
    server.respondWith(answer);
    await refreshPlans();
    return appState().plans;
  };
  const known = { body: { plans: [plan] } };
  expect(await plansAfter(known)).toBe(1);
  expect(await plansAfter({ status: 404 })).toBe(1);
  await expect(page.service.getUserPlans()).rejects.toThrow();
  expect(await plansAfter(known, 5)).toBe(1);
  expect(await plansAfter({ status: 404 }, 5)).toBe(1);
  expect(await plansAfter({ status: 404 }, 0.75)).toBe(0);
  expect((await page.service.getUserPlans()).data.plans).toEqual([]);
  expect(await plansAfter(known)).toBe(1);
  expect(await plansAfter({ status: 204 })).toBe(0);
  vi.useRealTimers();
});

test('restores a plan lost to a lasting 404 soon after the server recovers', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const plansBecome = (count: number) =>
    vi.waitFor(async () => {
      await vi.advanceTimersByTimeAsync(5000);
      expect(appState().plans).toBe(count);
    }, 5000);
  const known = { body: { plans: [plan] } };
  server.respondWith(known);
  refreshPlansUntilAnswered();
  await plansBecome(1);
  server.respondWith({ status: 404 });
  refreshPlansUntilAnswered();
  await plansBecome(0);
  server.respondWith(known);
  await plansBecome(1);
});

test("doesn't take a gateway's 404 for an account without plans", async () => {
  server.respondWith({ status: 404, body: '404 page not found' });
  expect(await tryFetchPlans('kx-8')).toBeUndefined();
});

test.each([401, 403, 404])(
  'finds no plans for a guest if the server refuses the request (%i)',
  async (status) => {
    server.respondWith({ status });
    expect((await page.service.userPlanInfo('')).data.plans).toEqual([]);
  },
);

test('keeps the current plan in sight while a purchased one is on its way', async () => {
  server.respondWith({ body: { plans: [plan] } });
  await page.service.checkingUserPlans();
  await vi.waitFor(() => expect(appState().plans).toBe(1));

  let end = () => {};
  expectPlan(new Promise<void>((resolve) => (end = resolve)));
  const heard = server.heard.length;
  server.respondWith({ body: { plans: [] } });
  await page.service.checkingUserPlans();
  await vi.waitFor(() => expect(server.heard.length).toBe(heard + 1));
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(appState().plans).toBe(1);
  end();
  await vi.waitFor(() => expect(appState().plans).toBe(0));
});

test.each([
  ['a refusal of another kind', () => 403, 1],
  ['a server that no longer knows the app', () => 401, 3],
  ['a server that asks guests to sign in', (place: number) => (place === 2 ? 200 : 401), 4],
  ['a server that is down', () => 500, 3],
  ['an outage of the plans alone', (place: number) => (place === 2 ? 200 : 500), 4],
  ['a server that is too busy', (place: number) => (place === 2 || place === 3 ? 429 : 500), 3],
  ['a hiccup of the server', (place: number) => (place === 0 ? 500 : 403), 2],
])("%s doesn't change the plans or count as an expired sign-in", async (_what, statusOf, requests) => {
  const before = appState();
  const heard = server.heard.length;
  server.respondWith(() => ({ status: statusOf(server.heard.length - heard - 1) }));
  await page.service.checkingUserPlans();
  await vi.waitFor(() => expect(server.heard.length).toBe(heard + requests));
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(alert.showAlert).not.toHaveBeenCalled();
  expect(appState()).toEqual(before);
});

test("doesn't take a single refused request for an expired sign-in", async () => {
  server.respondWith({ body: { plans: [] } });
  expect(await meansExpiredSignIn(500)).toBe(false);
});

test('sends the account deletion code to the stored phone number and email address', async () => {
  const record = { userName: 'Asha', userEmail: 'asha@example.in', userNumber: '919800000000' };
  store.dispatch(user.setUserInfo({ userInfoStore: JSON.stringify(record) }));
  server.respondWith({ body: { success: true } });
  await page.service.deleteAccountFromOtp();
  expect(JSON.parse(server.lastRequest().text)).toEqual({
    mobile: '919800000000',
    email: 'asha@example.in',
    otpFor: 'DELETE_ACCOUNT',
    referrer: 'sample-referrer',
  });
  server.respondWith({ status: 500 });
  await expect(page.service.verifyDeleteAccountOtp('1234', 'too dear')).rejects.toMatchObject({
    response: { status: 500 },
  });
});

test.each([
  ['a user of the sign-on service', 'kxsso', true, 'HomeScreen'],
  ['a Facebook user', 'FACEBOOK', true, 'Settings'],
  ['a Google user', 'GOOGLE', true, 'Settings'],
  ['a Google user whom Google does not let go', 'GOOGLE', false, 'Settings'],
  ['an Apple user', 'APPLE', true, 'Settings'],
])('signs out %s', async (_who, loginType, googleConfirms, goesTo) => {
  vi.spyOn(googleSignIn, 'signOut').mockResolvedValue(googleConfirms);
  signIn(loginType);
  // Signing in has already requested a Home reload, so clear the flag.
  store.dispatch({ type: 'UPDATE_HOME_SYNC_STATUS', payload: false });
  await act(() => page.endSession());
  await vi.waitFor(() => expect(navigateFromAnywhere.mock.calls).toEqual([[goesTo]]));

  expect(page.sso.ssoStore.loading).toBe(false);
  expect(appState()).toMatchObject({ isPremium: false, plans: 0, banner: false });
  expect(store.getState().userProfileReducer.userInfo).toMatchObject({
    userProfileID: '',
    userInfoStore: '',
  });
  expect(store.getState().userDataReducer.userData).toMatchObject({ isLogin: false, loginType: '' });
  expect(contextStore.getState().userInfo.userId).toBeUndefined();
  expect(store.getState().syncReducer.sync.homeSyncRequired).toBe(true);
  expect(properties()).toMatchObject({ userType: 'guest', user_unique_id: deviceInfo.uniqueId() });
  expect(firebase.logEvent).toHaveBeenCalledWith('sso_logout', { eventCategory: 'sso_logout' });
  expect(await authStorage.getAuthData()).toEqual({});
});

test('stops loading when any sign-in flow ends', () => {
  act(() => page.sso.ssoActionDispatch('INITIATE_VERIFY_OTP'));
  expect(page.sso.ssoStore.loading).toBe(true);
  act(() => page.sso.ssoActionDispatch('ON_FAILURE_SIGN_IN_OR_REGISTER'));
  act(() => page.sso.ssoActionDispatch('NAVIGATE_TO', 'UserProfile'));
  expect(page.sso.ssoStore).toEqual({ loading: false, navigateTo: 'UserProfile' });
});

test('clears the messages about plans when the user signs out', async () => {
  const news = () => [
    store.getState().paymentReducer.paymentSuccessBanner.show,
    store.getState().userProfileReducer.userInfo.showFreeTrialModel,
    contextStore.getState().planCancelSuccessBanner.show,
  ];
  const banner = { show: true, planName: 'Gold', details: '', isUpgradable: false };
  store.dispatch(user.setPaymentSuccessBanner(banner));
  store.dispatch(user.setFreeTrialModelStatus({ showFreeTrialModel: true }));
  contextStore.dispatch({
    type: 'SET_PLAN_CANCEL_SUCCESS_BANNER',
    payload: { show: true, description: 'Bye' },
  });
  expect(news()).toEqual([true, true, true]);
  await page.endSession();
  expect(news()).toEqual([false, false, false]);
});
