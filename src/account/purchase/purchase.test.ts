import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { startTestServer } from '@/api/testServer';
import { HOUR } from '@/utils/dates';
import type { Payment, PlanSelection } from './purchaseState';
import type { Checkout } from './checkouts';

vi.mock('@/utils/appNavigation', () => ({ useAppNavigation: vi.fn() }));
vi.mock('@react-navigation/native', () => ({}));
vi.mock('@/platform/alert', () => ({ showAlert: vi.fn() }));

const server = await startTestServer();
const { getCurrentClientId, getStoredUserInfo } = await import('../currentUser');
const { buyPlan, settleOlderPayment, checkPaymentNow } = await import('./purchase');
const { prepareGuestTransfer } = await import('./guestPlan');
const { findGuestBuyerId, forgetReplacedGuestPayments } = await import('./pendingPayments');
const { saveLostPayment, pruneLostPayments, transferLostPayments } = await import('./lostPayments');
const { getTermKeys } = await import('./purchaseOutcome');
const { applyPlans } = await import('../plans/userPlans');
const { createAppStoreCheckout, gatewayCheckout } = await import('./checkouts');
const { appStorePurchase } = await import('@/platform/payment/appStorePurchase');
const { authStorage } = await import('@/api/authStorage');
const { httpRequest } = await import('@/api/httpRequest');
const { showAlert } = await import('@/platform/alert');
const { storage } = await import('@/platform/storage');
const { store } = await import('@/store/store');
const { markVideoPlaying } = await import('@/utils/playingVideos');
const { subscriptionPlanCarsuelData } = await import('@/store/actions/titles');
const { setLoginSuccessData, setMySubscriptionPlans, setUserInfo, setUserProfileId } =
  await import('@/store/actions/user');

const selection: PlanSelection = { planCode: 'plus', planName: 'Plus', price: 799, clientId: 'asha' };
const unpaidPayment: Payment = {
  id: 'o1',
  planCode: 'plus',
  planName: 'Plus',
  clientId: 'asha',
  reportTo: 'gateway',
};
const paid = { id: 'p1', receipt: { razorpay_payment_id: 'p1' } };
const payment: Payment = { ...unpaidPayment, ...paid };
const pay = vi.fn(async () => ({ sheetStatus: 'paid', paid }) as const);
const createCheckout = (changes: Partial<Payment> = {}): Checkout => ({
  createOrder: async () => ({ price: 799, payment: { ...unpaidPayment, ...changes }, pay }),
});
const checkout = createCheckout();
const failingCheckout = { createOrder: vi.fn(() => Promise.reject<never>(new Error('Closed'))) };

const switchUser = (userProfileID: string) => store.dispatch(setUserProfileId({ userProfileID }));
const getUserPlanCodes = () =>
  store.getState().plansReducer.mySubscriptionPlans.map(({ plan_code }) => plan_code);
const GUEST_PAYMENT = { clientId: 'guest-1', isGuests: true, reportTo: 'appStore' } as const;
const isReport = ({ url }: { url: string }) => /subscribeplancallback|applepaysubscribe/.test(url);
const getReports = () => server.requests.filter(isReport);
const getPendingPaymentKeys = async () =>
  (await storage.keys()).filter((key) => key.startsWith('unreportedPayment'));
const savePayment = (payment: unknown) => storage.set('unreportedPayment_asha', JSON.stringify(payment));

const OLD_TERM = { plan_code: 'plus', status: 'non_renewing', subscription_id: 's1', expiry: '2099' };
const NEW_TERM = { ...OLD_TERM, status: 'live', subscription_id: 's2' };

function respondToReports(status: number, plans: object[] = [NEW_TERM]) {
  server.respondWith((request) => {
    if (isReport(request)) return { status, body: {} };
    return { body: { plans: status === 200 && getReports().length > 0 ? plans : [] } };
  });
}

beforeEach(async () => {
  server.requests.length = 0;
  // If a failed test has left an alert open, signing out keeps the next tests from waiting for an answer.
  await authStorage.removeAuthData();
  vi.clearAllMocks();
  store.dispatch(setMySubscriptionPlans([]));
  for (const key of await storage.keys()) if (key.includes('Payment')) await storage.remove(key);
  store.dispatch(setUserInfo({ userInfoStore: '' }));
  switchUser('asha');
});
afterAll(() => server.close());

test('after a failed report, adds the plan only when the buyer signs in again', async () => {
  respondToReports(503, []);
  const purchase = buyPlan(selection, checkout);
  await vi.waitFor(() => expect(getReports()).toHaveLength(1));
  switchUser('');
  await purchase;

  respondToReports(200);
  switchUser('ravi');
  await settleOlderPayment();
  expect(getUserPlanCodes()).toEqual([]);
  switchUser('asha');
  await settleOlderPayment();
  expect(getUserPlanCodes()).toEqual(['plus']);
  expect(getReports()).toHaveLength(2);
});

test("gives a guest's purchase to the next user who signs in on their phone", async () => {
  respondToReports(503);
  switchUser('guest-1');
  const purchase = buyPlan({ ...selection, clientId: 'guest-1' }, createCheckout(GUEST_PAYMENT));
  await vi.waitFor(() => expect(getReports()).toHaveLength(1));
  switchUser('asha');
  await purchase;

  server.requests.length = 0;
  respondToReports(200);
  await settleOlderPayment();
  expect(getReports().at(-1)?.headers.client_id).toBe('asha');
  expect(getUserPlanCodes()).toEqual(['plus']);
  expect(await storage.get('unreportedPayment_guest plus')).toBeNull();
});

function saveGuestPayment(planCode: string, changes: object) {
  const defaults = {
    planName: 'Plan',
    ...GUEST_PAYMENT,
    id: planCode,
    planCode,
    receipt: { plan_code: planCode },
  };
  return storage.set(`unreportedPayment_guest ${planCode}`, JSON.stringify({ ...defaults, ...changes }));
}

test("uses the guest account's name from the server, even if the guest has paid before", async () => {
  switchUser('');
  await saveGuestPayment('plus', { openAt: 1 });
  respondToReports(200);
  await buyPlan(
    { ...selection, clientId: 'guest-1' },
    createAppStoreCheckout({ clientId: 'guest-1', name: 'Guest 1' }),
  );
  expect(getCurrentClientId()).toBe('guest-1');
  expect(getStoredUserInfo()).toMatchObject({ userName: 'Guest 1', isUserDummy: true });
});

test("doesn't switch to a guest account if the user signs out while the app reads their saved payment", async () => {
  await savePayment(payment);
  const settling = settleOlderPayment();
  switchUser('');
  await settling;
  expect(getCurrentClientId()).toBe('');
});

test("doesn't move a guest's plan to a second account", async () => {
  await saveGuestPayment('plus', {
    openAt: 1,
    guestId: 'guest-1',
    clientId: 'ravi',
    termBefore: '',
    isAccepted: true,
  });
  respondToReports(200);
  await settleOlderPayment();
  expect(getReports()).toEqual([]);
  // The app also keeps the payment when another user buys something on this phone.
  await forgetReplacedGuestPayments({ ...payment, openAt: 2 });
  switchUser('ravi');
  await settleOlderPayment();
  expect(getUserPlanCodes()).toEqual(['plus']);
});

test("moves only the latest of a guest's plans to their account", async () => {
  await saveGuestPayment('mini', { openAt: 1, guestsPlan: 's1' });
  await saveGuestPayment('plus', { openAt: 2, toldAt: 3 });
  respondToReports(200);
  await settleOlderPayment();
  await vi.waitFor(async () => expect(await getPendingPaymentKeys()).toEqual([]));
  expect(getReports().map(({ text }) => JSON.parse(text).plan_code)).toEqual(['plus']);
});

const PLUS = { plan_code: 'plus', providers: [{ name: 'SonyLIV' }] };
const MINI = { ...NEW_TERM, plan_code: 'mini', name: 'Mini', providers: [{ name: 'ZEE5' }] };
const createPlan = (plan_code: string) => ({ ...NEW_TERM, plan_code, providers: [{ name: 'SonyLIV' }] });

test('asks once, after the video ends, which of two plans to keep', async () => {
  server.respondWith(({ url }) => ({
    body: url.includes('getplans') ? { subscriptionplans: [PLUS] } : { plans: [MINI] },
  }));
  await saveGuestPayment('plus', { openAt: 1, guestsPlan: 's1' });
  const endVideo = markVideoPlaying();
  const settled = Promise.all([settleOlderPayment(), settleOlderPayment()]);
  await vi.waitFor(() => expect(server.requests.some(({ url }) => url.includes('getplans'))).toBe(true));
  await new Promise((resolve) => setTimeout(resolve, 100));
  expect(showAlert).not.toHaveBeenCalled();
  endVideo();
  await vi.waitFor(() => expect(showAlert).toHaveBeenCalledOnce());
  vi.mocked(showAlert).mock.lastCall?.[0].buttons?.[0].onPress?.();
  await settled;
  expect(getReports()).toEqual([]);
  // The app has to forget the guest. Otherwise, the user's next sign-in would merge both accounts, and add the plan
  // that they declined.
  expect(await findGuestBuyerId()).toBeUndefined();
});

test("doesn't sell users a plan that they bought as a guest and later declined", async () => {
  server.respondWith({ body: { plans: [MINI] } });
  store.dispatch(subscriptionPlanCarsuelData([PLUS]));
  await saveGuestPayment('plus', { openAt: 1, guestsPlan: 's1', declinedBy: 'asha mini' });
  vi.mocked(showAlert).mockImplementationOnce(({ buttons }) => buttons?.[0].onPress?.());
  await buyPlan(selection, failingCheckout);
  expect(failingCheckout.createOrder).not.toHaveBeenCalled();
  await buyPlan({ ...selection, planCode: 'max' }, failingCheckout);
  expect(failingCheckout.createOrder).toHaveBeenCalledOnce();
});

test.each([
  ["the guest's payment has already been reported", {}, 'live'],
  ["the guest's plan has ended", { isAccepted: true }, 'cancelled'],
])("doesn't ask which plan to keep if %s", async (_case, changes, status) => {
  server.respondWith((request) => {
    if (isReport(request)) return { body: {} };
    if (request.headers.client_id === 'guest-1')
      return { body: { plans: [{ ...NEW_TERM, subscription_id: 's1', status }] } };
    return { body: { plans: getReports().length > 0 ? [NEW_TERM] : [MINI] } };
  });
  store.dispatch(subscriptionPlanCarsuelData([PLUS]));
  const reportState = { guestId: 'guest-1', clientId: 'asha', toldAt: Date.now() };
  await saveGuestPayment('plus', { openAt: 1, guestsPlan: 's1', ...reportState, ...changes });
  void settleOlderPayment();
  await vi.waitFor(() => expect(getUserPlanCodes()).toEqual(['plus']));
  expect(showAlert).not.toHaveBeenCalled();
});

test("finishes a guest's purchase without reporting it if signing in has already added the plan", async () => {
  const finishPurchase = vi.spyOn(appStorePurchase, 'finish');
  server.respondWith({ body: { plans: [NEW_TERM] } });
  store.dispatch(subscriptionPlanCarsuelData([PLUS]));
  await saveGuestPayment('plus', { openAt: 1, toldAt: 2 });
  await settleOlderPayment();
  expect(getReports()).toEqual([]);
  expect(showAlert).not.toHaveBeenCalled();
  expect(finishPurchase).toHaveBeenCalledWith('plus');
  expect(await getPendingPaymentKeys()).toEqual([]);
});

/** Lets a guest who has bought two plans sign in to an account whose plan has the same services. */
async function signInWithTwoGuestPlans() {
  server.respondWith((request) => ({ body: isReport(request) ? {} : { plans: [createPlan('max')] } }));
  store.dispatch(subscriptionPlanCarsuelData([createPlan('plus'), createPlan('mini')]));
  await saveGuestPayment('mini', { openAt: 1, guestsPlan: 's1' });
  await saveGuestPayment('plus', { openAt: 2, planName: 'Plus' });
  await settleOlderPayment();
  await settleOlderPayment();
}

test("warns about Apple's charges only for a guest's latest plan", async () => {
  await signInWithTwoGuestPlans();
  expect(vi.mocked(showAlert).mock.calls.map(([{ message }]) => message)).toEqual([
    expect.stringContaining('charging you for the Plus'),
  ]);
});

test("forgets a guest's plans after another purchase in the App Store", async () => {
  await signInWithTwoGuestPlans();
  server.respondWith(() => ({ body: { plans: [createPlan(getReports().length > 0 ? 'all' : 'max')] } }));
  const nextPlan = { planCode: 'all', planName: 'All' };
  await buyPlan(
    { ...selection, ...nextPlan, givesUp: 'max' },
    createCheckout({ ...nextPlan, reportTo: 'appStore' }),
  );
  expect(getUserPlanCodes()).toEqual(['all']);
  await vi.waitFor(async () => expect(await getPendingPaymentKeys()).toEqual([]));
});

test.each([
  ["warns about Apple's charges if the guest's plan renews", 'live', 1],
  ["doesn't warn about Apple's charges if the guest's plan won't renew", 'non_renewing', 0],
])('%s', async (_case, status, alertCount) => {
  server.respondWith(({ headers }) => ({
    body: {
      plans:
        headers.client_id === 'asha' ? [createPlan('max')] : [{ ...OLD_TERM, subscription_id: 's1', status }],
    },
  }));
  store.dispatch(subscriptionPlanCarsuelData([createPlan('plus')]));
  await saveGuestPayment('plus', { openAt: 1, guestsPlan: 's1' });
  await settleOlderPayment();
  expect(await getPendingPaymentKeys()).toHaveLength(1);
  expect(showAlert).toHaveBeenCalledTimes(alertCount);
});

test("reports a guest's payment again after they sign in, even if the first report is unanswered", async () => {
  let respond = () => {};
  const delayedResponse = new Promise<void>((resolve) => (respond = resolve));
  respondToReports(200);
  const post = vi.spyOn(httpRequest, 'post').mockImplementationOnce(async () => {
    await delayedResponse;
    return { status: 200, data: {}, headers: {} };
  });
  switchUser('guest-1');
  const purchase = buyPlan({ ...selection, clientId: 'guest-1' }, createCheckout(GUEST_PAYMENT));
  await vi.waitFor(() => expect(post).toHaveBeenCalled());

  switchUser('asha');
  await settleOlderPayment();
  expect(getReports().map(({ headers }) => headers.client_id)).toEqual(['asha']);
  expect(getUserPlanCodes()).toEqual(['plus']);

  const nextPurchase = buyPlan({ ...selection, planCode: 'max', givesUp: 'plus' }, checkout);
  respond();
  await Promise.all([purchase, nextPurchase]);
  expect(pay).toHaveBeenCalledTimes(2);
  expect(await storage.get('unreportedPayment_guest plus')).toBeNull();
});

test("doesn't charge a user who signs out before the payment sheet opens", async () => {
  respondToReports(200, []);
  const orderAndSignOut = vi.fn(async () => {
    await authStorage.removeAuthData();
    return { price: 799, payment: unpaidPayment, pay };
  });
  await buyPlan(selection, { createOrder: orderAndSignOut });
  expect(orderAndSignOut).toHaveBeenCalled();
  expect(pay).not.toHaveBeenCalled();
});

test.each([
  [{ amount: 79900, currency: 'INR' }, '₹', 799],
  [{ amount: '79900', currency: '&#8377;' }, '₹', 799],
  [{ amount: '799.00' }, '₹', 799],
  [{ amount: '₹1,799.50' }, '₹', 1799.5],
  [{ amount: 26910.000000000004 }, '₹', 269.1],
  [{ amount: 900, currency: 'usd' }, '$', 9],
])('reads the price of an order: %j costs %s%d', async (orderData, currency, price) => {
  server.respondWith({ body: { data: { order_id: 'o1', ...orderData } } });
  expect(await gatewayCheckout.createOrder(selection)).toMatchObject({ currency, price });
});

test('activates a plan without a payment if a coupon covers the full price', async () => {
  server.respondWith(({ url }) => ({
    body: /subscribeplan$/.test(url)
      ? { data: { order_id: null, amount: 0 } }
      : { plans: server.requests.some((request) => /subscribeplan$/.test(request.url)) ? [NEW_TERM] : [] },
  }));
  await buyPlan({ ...selection, price: 0, currency: '₹' }, gatewayCheckout);
  expect(getUserPlanCodes()).toEqual(['plus']);
  expect(getReports()).toEqual([]);
  expect(await getPendingPaymentKeys()).toEqual([]);
});

test('remembers that a payment was made from a guest account', async () => {
  const guest = { userId: 'guest-1', isUserDummy: true };
  store.dispatch({ type: 'SET_USER_INFO', payload: { userInfoStore: JSON.stringify(guest) } });
  const appStoreOrder = await createAppStoreCheckout().createOrder({ ...selection, clientId: 'guest-1' });
  expect(appStoreOrder.payment).toMatchObject({ clientId: 'guest-1', isGuests: true });
});

test.each([
  ['a new subscription if it replaces no plan', 'appStore', undefined],
  [
    'a new subscription if it only replaces the free pack',
    'appStore',
    { name: 'Strimzo One', price: 0, free_plan: true },
  ],
  ['an upgrade if it replaces a paid plan', 'appStoreUpgrade', { name: 'Mini', price: 399 }],
  [
    'an upgrade if it replaces a plan paid for with a coupon',
    'appStoreUpgrade',
    { name: 'Mini', price: 0, free_plan: false },
  ],
])('reports an App Store purchase as %s', async (_case, reportTo, currentPlan) => {
  expect((await createAppStoreCheckout().createOrder(selection, currentPlan)).payment.reportTo).toBe(
    reportTo,
  );

  // The same goes for a plan that a guest bought before signing in.
  server.respondWith({ body: { plans: currentPlan ? [{ plan_code: 'mini', ...currentPlan }] : [] } });
  store.dispatch(subscriptionPlanCarsuelData([PLUS]));
  expect(await prepareGuestTransfer({ ...payment, guestId: 'guest-1' }, () => true)).toMatchObject({
    reportTo,
  });
});

test.each([
  ["doesn't alert a user who got the plan anyway", [], [NEW_TERM], true],
  ['alerts a user who only has the old plan', [OLD_TERM], [OLD_TERM], false],
  ["doesn't alert a user whose plan was renewed under a new ID", [OLD_TERM], [NEW_TERM], true],
  ["doesn't alert a user whose plan was extended", [OLD_TERM], [{ ...OLD_TERM, expiry: '2100' }], true],
  [
    "doesn't alert a user who got the plan, even if it has ended since",
    [],
    [{ ...NEW_TERM, status: 'cancelled' }],
    true,
  ],
  ['alerts a user who has no plan', [], [], false],
])('after a refused payment, %s', async (_case, plansBefore, plansAfter, wasPlanActivated) => {
  server.respondWith(({ url }) => {
    if (url.includes('subscribeplancallback')) return { status: 402, body: {} };
    return { body: { plans: getReports().length > 0 ? plansAfter : plansBefore } };
  });
  await buyPlan({ ...selection, givesUp: plansBefore[0]?.plan_code }, checkout);
  expect(showAlert).toHaveBeenCalledTimes(wasPlanActivated ? 0 : 1);
  expect(await storage.get('unreportedPayment_asha')).toBeNull();
});

test("doesn't interrupt a video to tell the user about a refused payment", async () => {
  respondToReports(402);
  const endVideo = markVideoPlaying();
  await buyPlan(selection, checkout);
  expect(showAlert).not.toHaveBeenCalled();
  expect(await storage.get('unreportedPayment_asha')).toContain(payment.id);
  endVideo();
  await vi.waitFor(() => expect(showAlert).toHaveBeenCalledOnce());
  expect(await storage.get('unreportedPayment_asha')).toBeNull();
});

test.each([
  ['the server accepts it once and then refuses it', [200, 402, 402]],
  ['the gateway captures it late', [409, 400, 200]],
])('reports a payment until its plan arrives, even if %s', async (_case, statuses) => {
  server.respondWith(({ url }) => {
    if (url.includes('subscribeplancallback'))
      return { status: statuses[getReports().length - 1], body: 'OK' };
    return { body: { plans: getReports().length > 2 ? [NEW_TERM] : [] } };
  });
  await savePayment({ ...payment, toldAt: Date.now() - 60_000 });
  const retryTimer = setInterval(checkPaymentNow, 20);
  await settleOlderPayment();
  clearInterval(retryTimer);
  expect(getReports()).toHaveLength(3);
  expect(showAlert).not.toHaveBeenCalled();
  expect(getUserPlanCodes()).toEqual(['plus']);
});

test.each([
  ['a pending payment', payment],
  ['a pending payment without a plan name', { ...payment, planName: undefined }],
])('reports %s instead of charging again', async (_case, pendingPayment) => {
  await savePayment(pendingPayment);
  respondToReports(200);
  await buyPlan(selection, checkout);
  expect(getReports()).toHaveLength(1);
  expect(pay).not.toHaveBeenCalled();
});

test.each([
  ['without a valid receipt', { ...payment, receipt: 'lost' }],
  ['with an unknown endpoint', { ...payment, reportTo: 'bank' }],
  ["with only the buyer's ID", { clientId: 'asha', receipt: {} }],
])('ignores a corrupt pending payment %s', async (_case, pendingPayment) => {
  await savePayment(pendingPayment);
  respondToReports(200);
  await buyPlan(selection, checkout);
  expect(getReports()).toHaveLength(1);
  expect(pay).toHaveBeenCalledOnce();
});

test.each([
  [
    'starts the next purchase if the plan of a pending payment has ended',
    1,
    200,
    [{ ...NEW_TERM, status: 'cancelled' }],
  ],
  ["doesn't start the next purchase if the server refuses a pending payment", 0, 402, []],
])('%s', async (_case, orderCount, status, plans) => {
  await savePayment(payment);
  server.respondWith((request) => (isReport(request) ? { status, body: {} } : { body: { plans } }));
  await buyPlan({ ...selection, planCode: 'max' }, failingCheckout);
  expect(failingCheckout.createOrder).toHaveBeenCalledTimes(orderCount);
});

const getLostPaymentIds = async (buyerId: string) => (await pruneLostPayments(buyerId)).map(({ id }) => id);
const losePayment = async (changes: Partial<Payment> = {}) => {
  applyPlans([]);
  respondToReports(200, []);
  await savePayment({ ...payment, ...changes, toldAt: Date.now() - 25 * HOUR });
  await settleOlderPayment();
  await vi.waitFor(async () => expect(await getPendingPaymentKeys()).toEqual([]));
  vi.mocked(showAlert).mockReset();
};

test.each([
  ['"Not Now" cancels the purchase', 'Not Now', 'plus', 0],
  ['"Continue" orders the plan again', 'Continue', 'plus', 1],
  ['"Continue" orders another plan', 'Continue', 'max', 1],
])('in the warning about a lost payment, %s', async (_case, choice, planCode, orderCount) => {
  await losePayment();
  vi.mocked(showAlert).mockImplementationOnce(({ buttons }) =>
    buttons?.find(({ text }) => text === choice)?.onPress?.(),
  );
  await buyPlan({ ...selection, planCode }, failingCheckout);
  expect(vi.mocked(showAlert).mock.calls).toMatchObject([[{ message: expect.stringContaining('p1') }]]);
  expect(failingCheckout.createOrder).toHaveBeenCalledTimes(orderCount);
  expect(await getLostPaymentIds('asha')).toEqual(['p1']);
});

test.each([
  ['another user buys a plan', { clientId: 'ravi' }],
  ['a coupon covers the full price', { price: 0 }],
])("doesn't warn about a lost payment if %s", async (_case, changes) => {
  await losePayment();
  const nextSelection = { ...selection, ...changes };
  switchUser(nextSelection.clientId);
  await buyPlan(nextSelection, failingCheckout);
  expect(showAlert).not.toHaveBeenCalled();
  expect(failingCheckout.createOrder).toHaveBeenCalledOnce();
});

test('shows a lost payment until the user has a new plan', async () => {
  await losePayment({ termBefore: getTermKeys([MINI]), givesUp: 'mini' });
  applyPlans([{ ...MINI, expiry: '2100' }]);
  expect(await getLostPaymentIds('asha')).toEqual(['p1']);
  applyPlans([{ ...NEW_TERM, plan_code: 'max', subscription_id: 's3' }]);
  expect(await getLostPaymentIds('asha')).toEqual([]);
  // It doesn't reappear when that plan ends.
  applyPlans([]);
  await vi.waitFor(async () => expect(await getLostPaymentIds('asha')).toEqual([]));
});

test("shows a guest's lost payment only to the first user who signs in", async () => {
  await saveLostPayment({ ...payment, ...GUEST_PAYMENT });
  server.respondWith({ body: { plans: [MINI] } });
  const signIn = (userId: string) => {
    switchUser(userId);
    store.dispatch(setLoginSuccessData({ userId, loginType: 'kxsso' }));
  };
  signIn('asha');
  await transferLostPayments();
  signIn('ravi');
  await transferLostPayments();
  expect([
    await getLostPaymentIds('guest-1'),
    await getLostPaymentIds('ravi'),
    await getLostPaymentIds('asha'),
  ]).toEqual([[], [], ['p1']]);
});

test('activates a plan whose purchase is approved after the user cancels another one', async () => {
  const createFakeAppStoreCheckout = (
    planCode: string,
    sheetStatus: 'awaitingApproval' | 'cancelled',
  ): Checkout => ({
    createOrder: async () => ({
      payment: { ...unpaidPayment, planCode, reportTo: 'appStore' },
      pay: async () => ({ sheetStatus }),
    }),
  });
  const findUnfinishedPurchaseId = vi
    .spyOn(appStorePurchase, 'findUnfinishedPurchaseId')
    .mockResolvedValue(undefined);
  vi.spyOn(appStorePurchase, 'getReceipt').mockResolvedValue('proof');
  const finishPurchase = vi.spyOn(appStorePurchase, 'finish').mockResolvedValue();
  server.respondWith({ body: { plans: [] } });
  await buyPlan(selection, createFakeAppStoreCheckout('plus', 'awaitingApproval'));
  await buyPlan({ ...selection, planCode: 'max' }, createFakeAppStoreCheckout('max', 'cancelled'));

  findUnfinishedPurchaseId.mockImplementation(async (planCode) => (planCode === 'plus' ? 't1' : undefined));
  server.respondWith({ body: { plans: [NEW_TERM] } });
  await settleOlderPayment();
  expect(getUserPlanCodes()).toEqual(['plus']);
  // The app has to finish the purchase. Otherwise, the store reports it again at every launch.
  expect(finishPurchase).toHaveBeenCalledWith('t1');
});

test("doesn't charge for a plan that the user already has", async () => {
  server.respondWith({ body: { plans: [NEW_TERM] } });
  const placeOrder = vi.fn(checkout.createOrder);
  await buyPlan(selection, { createOrder: placeOrder });
  expect(placeOrder).not.toHaveBeenCalled();
});

test("doesn't charge while the user's plans can't be loaded", async () => {
  server.respondWith({ status: 503 });
  await buyPlan(selection, checkout);
  expect(pay).not.toHaveBeenCalled();
});

test("doesn't charge while pending payments can't be read", async () => {
  const readKeys = vi.spyOn(storage, 'keys').mockRejectedValueOnce(new Error('busy'));
  respondToReports(200);
  await buyPlan(selection, checkout);
  expect(readKeys).toHaveBeenCalled();
  expect(pay).not.toHaveBeenCalled();
});

test('settles a purchase after a restart if the app closed during the payment', async () => {
  respondToReports(200, []);
  const unsettledPromise = new Promise<never>(() => {});
  pay.mockReturnValueOnce(unsettledPromise);
  void buyPlan(selection, checkout);
  await vi.waitFor(() => expect(pay).toHaveBeenCalled());
  expect(JSON.parse((await storage.get('unreportedPayment_asha'))!)).toMatchObject(unpaidPayment);

  vi.resetModules();
  const restartedPurchase = await import('./purchase');
  const restartedStore = await import('@/store/store');
  restartedStore.store.dispatch(setUserProfileId({ userProfileID: 'asha' }));
  server.respondWith({ body: { plans: [NEW_TERM] } });
  await restartedPurchase.settleOlderPayment();
  expect(restartedStore.store.getState().plansReducer.mySubscriptionPlans).toMatchObject([NEW_TERM]);
  expect(await storage.get('unreportedPayment_asha')).toBeNull();
  expect(getReports()).toEqual([]);
});
