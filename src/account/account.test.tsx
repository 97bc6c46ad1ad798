import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { afterAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { startTestServer } from '@/api/testServer';
import * as alert from '@/platform/alert';
import { deviceInfo } from '@/platform/deviceInfo';
import * as firebase from '@/platform/analytics/firebaseAnalytics';
import { googleSignIn } from '@/platform/signIn/googleSignIn';

vi.mock('@/platform/alert', () => ({ showAlert: vi.fn() }));
vi.mock('@/platform/analytics/firebaseAnalytics', { spy: true });
const navigateFromAnywhere = vi.hoisted(() => vi.fn());
vi.mock('@/utils/appNavigation', () => ({ useAppNavigation: () => ({ navigateFromAnywhere }) }));

const server = await startTestServer();
const { KXSSOProvider, useKXSSO } = await import('./KXSSOContext');
const { makePlanRefreshWaitFor, refreshPlansWithRetry, tryFetchPlans, refreshPlans } =
  await import('./plans/userPlans');
const { getActivePlan, hasActiveOrLoadingPlan } = await import('./plans/useActivePlan');
const { useSubscriptionService } = await import('./plans/subscriptionService');
const { setExpiredSignInHandler, checkIfSignInExpired } = await import('./loginRequired');
const { useLogout } = await import('./useLogout');
const { authStorage } = await import('@/api/authStorage');
const { contextStore } = await import('@/context-store/contextStore');
const { store } = await import('@/store/store');
const userActions = await import('@/store/actions/user');

type Hooks = {
  service: ReturnType<typeof useSubscriptionService>;
  endSession: () => Promise<void>;
  sso: ReturnType<typeof useKXSSO>;
};
const hooks = {} as Hooks;

function TestPage() {
  const service = useSubscriptionService();
  const [endSession] = useLogout();
  const sso = useKXSSO();
  Object.assign(hooks, { service, endSession, sso });
  return null;
}

(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;
const root = createRoot(document.createElement('div'));
await act(async () =>
  root.render(
    <KXSSOProvider>
      <TestPage />
    </KXSSOProvider>,
  ),
);

const signIn = (loginType: string) => {
  store.dispatch(userActions.setLoginSuccessData({ loginType, name: 'Asha', userId: 'kx-7' }));
  store.dispatch(userActions.setUserProfileId({ userProfileID: '"kx-7"' }));
  store.dispatch(userActions.setPremiumUser({ isPremiumUser: true }));
  contextStore.dispatch({ type: 'STORE_USER_INFORMATION', payload: { userName: 'Asha', userId: 'kx-7' } });
};
const getUserProperties = () => Object.fromEntries(vi.mocked(firebase.setUserProperty).mock.calls);
const getPlanState = () => ({
  isPremium: store.getState().userProfileReducer.userInfo.isPremiumUser,
  planCount: store.getState().plansReducer.mySubscriptionPlans.length,
  isExpired: store.getState().expiryPlanReducer.isCurrentPlanExpired,
  hasHomeCta: contextStore.getState().showHideHomeScreenCTA,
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
const planDates = { userSubscriptionSttDate: '05 Mar 2026', userSubscriptionEndDate: '05 Mar 2999' };

test.each([
  [
    "a user without a plan isn't a subscriber",
    [],
    { isPremium: false, planCount: 0, hasHomeCta: false },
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
    'a cancelled plan counts as expired',
    [{ ...plan, status: 'cancelled' }],
    { isPremium: false, planCount: 0, isExpired: true, hasHomeCta: false },
    {
      userSubscriptionStatus: 'expired',
      userPlanSubscribed: 'Gold',
      userSubscriptionAmount: '299',
      ...planDates,
    },
  ],
  [
    'the current plan is the first active one',
    [{ ...plan, status: 'cancelled' }, plan, { ...plan, name: 'Platinum', price: 599 }],
    { isPremium: true, planCount: 3, isExpired: false, hasHomeCta: true },
    { userSubscriptionStatus: 'subscribed', userPlanSubscribed: 'Gold', ...planDates },
  ],
  [
    'a paid plan takes precedence over the free pack',
    [{ ...plan, plan_code: 'strimzo_one' }, plan],
    { isPremium: true, planCount: 2, isExpired: false, hasHomeCta: true },
    { userSubscriptionStatus: 'subscribed', userPlanSubscribed: 'Gold', ...planDates },
  ],
  [
    "a plan that won't renew is still active",
    [{ ...plan, status: 'non_renewing' }],
    { isPremium: true, planCount: 1, isExpired: false, hasHomeCta: true },
    { userSubscriptionStatus: 'subscribed', userPlanSubscribed: 'Gold', ...planDates },
  ],
  [
    'the free pack counts as a free trial',
    [{ ...plan, plan_code: 'strimzo_one' }],
    { isPremium: true, planCount: 1, isExpired: false, hasHomeCta: true },
    { userPlanSubscribed: 'Free Trial Plan', userSubscriptionAmount: '0' },
  ],
])('%s', async (_case, plans, state, userProperties) => {
  server.respondWith({ body: { plans } });
  await hooks.service.checkingUserPlans();
  await vi.waitFor(() => expect(getUserProperties()).toMatchObject(userProperties));
  expect(getPlanState()).toMatchObject(state);
  expect(server.getLastRequest().headers).toMatchObject({
    client_id: 'kx-7',
    auth: 'token-7',
    authorization: 'Bearer sample-app-key',
  });
});

test.each([
  ['the free pack', { ...plan, plan_code: 'strimzo_one' }],
  ['another plan', { ...plan, plan_code: 'silver' }],
])(
  'hides the cancellation banner when the user subscribes again, but not when %s renews',
  async (_case, otherPlan) => {
    setDelayAfterExpiry(0);
    const banner = { show: true, description: 'Your membership has been cancelled.' };
    const getCancellationBanner = () => contextStore.getState().planCancelSuccessBanner;
    const refreshWith = (...plans: object[]) => {
      server.respondWith({ body: { plans } });
      return refreshPlans();
    };
    await refreshWith(plan, otherPlan);
    contextStore.dispatch({ type: 'SET_PLAN_CANCEL_SUCCESS_BANNER', payload: banner });
    const expiry = new Date(Date.now() + 500).toISOString();
    await refreshWith({ ...plan, status: 'non_renewing', expiry }, otherPlan);
    expect(getCancellationBanner()).toEqual(banner);

    const endedPlan = { ...plan, status: 'cancelled' };
    const renewedPlan = { ...otherPlan, expiry: '2031-01-01T10:00:00Z' };
    server.respondWith({ body: { plans: [renewedPlan, endedPlan] } });
    const getStoredPlans = () => store.getState().plansReducer.mySubscriptionPlans;
    await vi.waitFor(() => expect(getStoredPlans()).toMatchObject([renewedPlan, endedPlan]), 5000);
    expect(getCancellationBanner()).toEqual(banner);

    // The new plan may not renew either, because some plans are sold for a single term.
    await refreshWith({ ...endedPlan, status: 'non_renewing', expiry: renewedPlan.expiry }, renewedPlan);
    expect(getCancellationBanner().show).toBe(false);
  },
);

function startFakeClock() {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
}

/** Sets the random delay before the app refreshes an expired plan, from 0 (none) to 1 (the longest). */
function setDelayAfterExpiry(fraction: number) {
  const random = vi.spyOn(Math, 'random').mockReturnValue(fraction);
  onTestFinished(() => random.mockRestore());
}

const advanceUntil = (check: () => void, step = 100) =>
  vi.waitFor(async () => {
    await vi.advanceTimersByTimeAsync(step);
    check();
  }, 5000);

const getActivePlanCode = () => getActivePlan(store.getState())?.plan_code;

async function loadExpiringPlan(plan_code: string, seconds: number) {
  const expiry = new Date(Date.now() + seconds * 1000).toISOString();
  server.respondWith({ body: { plans: [{ ...plan, plan_code, status: 'non_renewing', expiry }] } });
  void refreshPlans();
  await advanceUntil(() => expect(getActivePlan(store.getState())?.expiry).toBe(expiry));
}

test('keeps the current plan when the plan that it replaced expires', async () => {
  startFakeClock();
  await loadExpiringPlan('copper', 20);
  await loadExpiringPlan('bronze', 60);
  await vi.advanceTimersByTimeAsync(30_000);
  expect(getActivePlanCode()).toBe('bronze');
});

test('treats users as subscribers after their plan expires, until the server responds', async () => {
  startFakeClock();
  setDelayAfterExpiry(0.5);
  await loadExpiringPlan('bronze', 60);
  const requestCount = server.requests.length;
  server.respondWith({ body: { plans: [{ ...plan, plan_code: 'silver' }] } });
  await vi.advanceTimersByTimeAsync(70_000);
  expect(getActivePlanCode()).toBeUndefined();
  expect(hasActiveOrLoadingPlan(store.getState())).toBe(true);
  expect(server.requests).toHaveLength(requestCount);
  await vi.advanceTimersByTimeAsync(30_000);
  await advanceUntil(() => expect(getActivePlanCode()).toBe('silver'));
});

test('stops requesting an expired plan after the first 404', async () => {
  startFakeClock();
  setDelayAfterExpiry(0);
  makePlanRefreshWaitFor(Promise.resolve());
  const expiresAt = Date.now() + 60_000;
  await loadExpiringPlan('copper', 60);
  server.respondWith({ status: 404, body: { message: 'Nothing found' } });
  await vi.advanceTimersByTimeAsync(expiresAt + 1010 - Date.now());
  await advanceUntil(() => expect(hasActiveOrLoadingPlan(store.getState())).toBe(false));
  const requestCount = server.requests.length;
  await vi.advanceTimersByTimeAsync(10 * 60_000);
  expect(server.requests).toHaveLength(requestCount);
});

test('asks users to sign in again when their sign-in has expired', async () => {
  setExpiredSignInHandler(() => void hooks.endSession());
  // A page can override the handler. Leaving the page restores the previous one.
  setExpiredSignInHandler(() => {})();
  // The plan server also refuses guests, but with another status.
  server.respondWith(({ headers }) => ({ status: headers.auth ? 500 : 401 }));
  await hooks.service.checkingUserPlans();
  await vi.waitFor(() => expect(alert.showAlert).toHaveBeenCalledOnce());
  const [shownAlert] = vi.mocked(alert.showAlert).mock.calls[0];
  expect(shownAlert).toMatchObject({
    title: 'Login Required',
    message: 'Your session has expired, Please login.',
    cancelable: false,
  });
  shownAlert.buttons![0].onPress!();
  await vi.waitFor(() => expect(navigateFromAnywhere).toHaveBeenCalledWith('HomeScreen'));
  expect(store.getState().userDataReducer.userData.isLogin).toBe(false);
  // Guests must not get the user's push notifications.
  expect(window.device.analytics.moEngage).toContainEqual(expect.objectContaining({ call: 'logout' }));
});

test('never tells guests that their sign-in has expired', async () => {
  await hooks.endSession();
  server.respondWith({ status: 500 });
  const getPlanRequests = () => server.requests.filter(({ url }) => url.includes('getusersubscription'));
  const requestCount = getPlanRequests().length;
  await hooks.service.checkingUserPlans();
  await vi.waitFor(() => expect(getPlanRequests().length).toBe(requestCount + 2));
  expect(getPlanRequests().at(-1)?.headers).toMatchObject({ client_id: '', auth: '' });
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(alert.showAlert).not.toHaveBeenCalled();
});

test.each([
  [500, 401],
  [401, 200],
])(
  'detects an expired sign-in soon after a lost connection (status %i for the user, %i for guests)',
  async (userStatus, guestStatus) => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    onTestFinished(() => void vi.useRealTimers());
    server.respondWith({ drop: true });
    refreshPlansWithRetry();
    await vi.waitFor(() => expect(server.getLastRequest().url).toContain('getusersubscription'));
    server.respondWith(({ headers }) => ({ status: headers.auth ? userStatus : guestStatus }));
    for (let second = 0; second < 10; second += 1) await vi.advanceTimersByTimeAsync(1000);
    await vi.waitFor(() => expect(alert.showAlert).toHaveBeenCalledOnce());
    vi.mocked(alert.showAlert).mock.calls[0][0].buttons![0].onPress!();
  },
);

test('keeps the plans after a brief 404, but not after a 204 or a lasting 404', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const getPlanCountAfter = async (response: object, minutes = 0) => {
    vi.setSystemTime(Date.now() + minutes * 60_000);
    server.respondWith(response);
    await refreshPlans();
    return getPlanState().planCount;
  };
  const plansResponse = { body: { plans: [plan] } };
  expect(await getPlanCountAfter(plansResponse)).toBe(1);
  expect(await getPlanCountAfter({ status: 404 })).toBe(1);
  await expect(hooks.service.getUserPlans()).rejects.toThrow();
  expect(await getPlanCountAfter(plansResponse, 5)).toBe(1);
  expect(await getPlanCountAfter({ status: 404 }, 5)).toBe(1);
  expect(await getPlanCountAfter({ status: 404 }, 0.75)).toBe(0);
  expect((await hooks.service.getUserPlans()).data.plans).toEqual([]);
  expect(await getPlanCountAfter(plansResponse)).toBe(1);
  expect(await getPlanCountAfter({ status: 204 })).toBe(0);
  vi.useRealTimers();
});

test('restores the plan once the server stops responding with 404', async () => {
  startFakeClock();
  const waitForPlanCount = (count: number) =>
    advanceUntil(() => expect(getPlanState().planCount).toBe(count), 5000);
  const plansResponse = { body: { plans: [plan] } };
  server.respondWith(plansResponse);
  refreshPlansWithRetry();
  await waitForPlanCount(1);
  server.respondWith({ status: 404 });
  refreshPlansWithRetry();
  await waitForPlanCount(0);
  server.respondWith(plansResponse);
  await waitForPlanCount(1);
});

test("treats a gateway's 404 as a failure, not as an empty list of plans", async () => {
  server.respondWith({ status: 404, body: '404 page not found' });
  expect(await tryFetchPlans('kx-8')).toBeUndefined();
});

test.each([401, 403, 404])(
  'returns no plans for a guest if the server responds with status %i',
  async (status) => {
    server.respondWith({ status });
    expect((await hooks.service.userPlanInfo('')).data.plans).toEqual([]);
  },
);

test("doesn't remove the current plan while the app waits for a purchased one", async () => {
  server.respondWith({ body: { plans: [plan] } });
  await hooks.service.checkingUserPlans();
  await vi.waitFor(() => expect(getPlanState().planCount).toBe(1));

  let stopWaitingForPlan = () => {};
  makePlanRefreshWaitFor(new Promise<void>((resolve) => (stopWaitingForPlan = resolve)));
  const requestCount = server.requests.length;
  server.respondWith({ body: { plans: [] } });
  await hooks.service.checkingUserPlans();
  await vi.waitFor(() => expect(server.requests.length).toBe(requestCount + 1));
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(getPlanState().planCount).toBe(1);
  stopWaitingForPlan();
  await vi.waitFor(() => expect(getPlanState().planCount).toBe(0));
});

test.each([
  ['the server refuses the request', () => 403, 1],
  ['the server rejects the app key', () => 401, 3],
  ['the server asks guests to sign in, too', (index: number) => (index === 2 ? 200 : 401), 4],
  ['the server is down', () => 500, 3],
  ['only the plan server is down', (index: number) => (index === 2 ? 200 : 500), 4],
  ['the server is too busy', (index: number) => (index === 2 || index === 3 ? 429 : 500), 3],
  ['the server fails, and then refuses the request', (index: number) => (index === 0 ? 500 : 403), 2],
])('keeps the plans and the sign-in if %s', async (_case, getStatus, expectedRequestCount) => {
  const stateBefore = getPlanState();
  const requestCount = server.requests.length;
  server.respondWith(() => ({ status: getStatus(server.requests.length - requestCount - 1) }));
  await hooks.service.checkingUserPlans();
  await vi.waitFor(() => expect(server.requests.length).toBe(requestCount + expectedRequestCount));
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(alert.showAlert).not.toHaveBeenCalled();
  expect(getPlanState()).toEqual(stateBefore);
});

test("doesn't treat the sign-in as expired if the next request succeeds", async () => {
  server.respondWith({ body: { plans: [] } });
  expect(await checkIfSignInExpired(500)).toBe(false);
});

test("requests the account deletion code for the user's stored phone number and email address", async () => {
  const userDetails = { userName: 'Asha', userEmail: 'asha@example.in', userNumber: '919800000000' };
  store.dispatch(userActions.setUserInfo({ userInfoStore: JSON.stringify(userDetails) }));
  server.respondWith({ body: { success: true } });
  await hooks.service.deleteAccountFromOtp();
  expect(JSON.parse(server.getLastRequest().text)).toEqual({
    mobile: '919800000000',
    email: 'asha@example.in',
    otpFor: 'DELETE_ACCOUNT',
    referrer: 'sample-referrer',
  });
});

test('passes on the error if the account deletion fails', async () => {
  server.respondWith({ status: 500 });
  await expect(hooks.service.verifyDeleteAccountOtp('1234', 'too expensive')).rejects.toMatchObject({
    response: { status: 500 },
  });
});

test.each([
  ['a user of the sign-on server', 'kxsso', true, 'HomeScreen'],
  ['a Facebook user', 'FACEBOOK', true, 'Settings'],
  ['a Google user', 'GOOGLE', true, 'Settings'],
  ["a Google user, even if Google's own sign-out fails", 'GOOGLE', false, 'Settings'],
  ['an Apple user', 'APPLE', true, 'Settings'],
])('signs out %s', async (_case, loginType, isGoogleSignedOut, openedPage) => {
  vi.spyOn(googleSignIn, 'signOut').mockResolvedValue(isGoogleSignedOut);
  signIn(loginType);
  // Signing in has already requested a Home reload, so clear the flag.
  store.dispatch({ type: 'UPDATE_HOME_SYNC_STATUS', payload: false });
  await act(() => hooks.endSession());
  await vi.waitFor(() => expect(navigateFromAnywhere.mock.calls).toEqual([[openedPage]]));

  expect(hooks.sso.ssoStore.loading).toBe(false);
  expect(getPlanState()).toMatchObject({ isPremium: false, planCount: 0, hasHomeCta: false });
  expect(store.getState().userProfileReducer.userInfo).toMatchObject({
    userProfileID: '',
    userInfoStore: '',
  });
  expect(store.getState().userDataReducer.userData).toMatchObject({ isLogin: false, loginType: '' });
  expect(contextStore.getState().userInfo.userId).toBeUndefined();
  expect(store.getState().syncReducer.sync.homeSyncRequired).toBe(true);
  expect(getUserProperties()).toMatchObject({ userType: 'guest', user_unique_id: deviceInfo.uniqueId() });
  expect(firebase.logEvent).toHaveBeenCalledWith('sso_logout', { eventCategory: 'sso_logout' });
  expect(await authStorage.getAuthData()).toEqual({});
});

test('shows the loader during a sign-in, and hides it if the sign-in fails', () => {
  act(() => hooks.sso.ssoActionDispatch('INITIATE_VERIFY_OTP'));
  expect(hooks.sso.ssoStore.loading).toBe(true);
  act(() => hooks.sso.ssoActionDispatch('ON_FAILURE_SIGN_IN_OR_REGISTER'));
  expect(hooks.sso.ssoStore.loading).toBe(false);
});

test('remembers which page to open when the user closes the sign-in pages', () => {
  act(() => hooks.sso.ssoActionDispatch('NAVIGATE_TO', 'UserProfile'));
  expect(hooks.sso.ssoStore.navigateTo).toBe('UserProfile');
});

test('clears messages about plans when the user signs out', async () => {
  const getMessageVisibility = () => [
    store.getState().paymentReducer.paymentSuccessBanner.show,
    store.getState().userProfileReducer.userInfo.showFreeTrialModel,
    contextStore.getState().planCancelSuccessBanner.show,
  ];
  const banner = { show: true, planName: 'Gold', details: '', isUpgradable: false };
  store.dispatch(userActions.setPaymentSuccessBanner(banner));
  store.dispatch(userActions.setFreeTrialModelStatus({ showFreeTrialModel: true }));
  contextStore.dispatch({
    type: 'SET_PLAN_CANCEL_SUCCESS_BANNER',
    payload: { show: true, description: 'Bye' },
  });
  expect(getMessageVisibility()).toEqual([true, true, true]);
  await hooks.endSession();
  expect(getMessageVisibility()).toEqual([false, false, false]);
});
