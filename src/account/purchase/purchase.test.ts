import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { startTestServer } from '@/api/testServer';
import type { Payment, PlanSelection } from './purchaseState';
import type { Checkout } from './checkouts';

vi.mock('@/utils/appNavigation', () => ({ useAppNavigation: vi.fn() }));
vi.mock('@react-navigation/native', () => ({}));
vi.mock('@/platform/alert', () => ({ showAlert: vi.fn() }));

const server = await startTestServer();
const { currentClientId, storedUserInfo } = await import('../currentUser');
const { buyPlan, resumeOpenPayment, retryNow } = await import('./purchase');
const { transferGuestPayment } = await import('./guestPlan');
const { findBuyingGuestId, forgetReplacedGuestPlans } = await import('./keptPayment');
const { keepLost, lostPaymentsOf, transferLostPayments } = await import('./lostPayments');
const { termsOf } = await import('./purchaseEnd');
const { applyPlans } = await import('../plans/userPlans');
const { appStoreCheckout, gatewayCheckout } = await import('./checkouts');
const { appStorePurchase } = await import('@/platform/buying/appStorePurchase');
const { authStorage } = await import('@/api/authStorage');
const { plainRequest } = await import('@/api/plainRequest');
const { showAlert } = await import('@/platform/alert');
const { storage } = await import('@/platform/storage');
const { store } = await import('@/store/store');
const { markVideoPlaying } = await import('@/utils/playingVideos');
const { subscriptionPlanCarsuelData } = await import('@/store/actions/titles');
const { setLoginSuccessData, setMySubscriptionPlans, setUserInfo, setUserProfileId } =
  await import('@/store/actions/user');

const selection: PlanSelection = { planCode: 'plus', planName: 'Plus', price: 799, clientId: 'asha' };
const order: Payment = {
  ...{ id: 'o1', planCode: 'plus', planName: 'Plus', clientId: 'asha', reportTo: 'gateway' },
};
const paid = { id: 'p1', receipt: { razorpay_payment_id: 'p1' } };
const payment: Payment = { ...order, ...paid };
const pay = vi.fn(async () => ({ sheet: 'paid', paid }) as const);
const checkoutWith = (changes: Partial<Payment> = {}, paying = pay): Checkout => ({
  order: async () => ({ price: 799, payment: { ...order, ...changes }, pay: paying }),
});
const checkout = checkoutWith();
const closedCheckout = { order: vi.fn(() => Promise.reject<never>(new Error('Closed'))) };

const become = (userProfileID: string) => store.dispatch(setUserProfileId({ userProfileID }));
const userPlanCodes = () =>
  store.getState().plansReducer.mySubscriptionPlans.map(({ plan_code }) => plan_code);
const GUESTS = { clientId: 'guest-1', isGuests: true, reportTo: 'appStore' } as const;
const isReport = ({ url }: { url: string }) => /subscribeplancallback|applepaysubscribe/.test(url);
const reports = () => server.heard.filter(isReport);
const storedPaymentKeys = async () =>
  (await storage.keys()).filter((key) => key.startsWith('unreportedPayment'));
const keep = (kept: unknown) => storage.set('unreportedPayment_asha', JSON.stringify(kept));

const OLD_TERM = { plan_code: 'plus', status: 'non_renewing', subscription_id: 's1', expiry: '2099' };
const NEW_TERM = { ...OLD_TERM, status: 'live', subscription_id: 's2' };

function answerReports(status: number, plans: object[] = [NEW_TERM]) {
  server.respondWith((request) => {
    if (isReport(request)) return { status, body: {} };
    return { body: { plans: status === 200 && reports().length > 0 ? plans : [] } };
  });
}

beforeEach(async () => {
  server.heard.length = 0;
  // A failed test may leave a question open, and the others would wait for the answer. A sign-out ends the wait.
  await authStorage.removeAuthData();
  vi.clearAllMocks();
  store.dispatch(setMySubscriptionPlans([]));
  for (const place of await storage.keys()) if (place.includes('Payment')) await storage.remove(place);
  store.dispatch(setUserInfo({ userInfoStore: '' }));
  become('asha');
});
afterAll(() => server.close());

test('delivers the plan to a returning user who signed out before their payment was reported', async () => {
  answerReports(503, []);
  const purchase = buyPlan(selection, checkout);
  await vi.waitFor(() => expect(reports()).toHaveLength(1));
  become('');
  await purchase;

  answerReports(200);
  become('ravi');
  await resumeOpenPayment();
  expect(userPlanCodes()).toEqual([]);
  become('asha');
  await resumeOpenPayment();
  expect(userPlanCodes()).toEqual(['plus']);
  expect(reports()).toHaveLength(2);
});

test("gives a guest's purchase to the next user who signs in on their phone", async () => {
  answerReports(503);
  become('guest-1');
  const purchase = buyPlan({ ...selection, clientId: 'guest-1' }, checkoutWith(GUESTS));
  await vi.waitFor(() => expect(reports()).toHaveLength(1));
  become('asha');
  await purchase;

  server.heard.length = 0;
  answerReports(200);
  await resumeOpenPayment();
  expect(reports().at(-1)?.headers.client_id).toBe('asha');
  expect(userPlanCodes()).toEqual(['plus']);
  expect(await storage.get('unreportedPayment_guest plus')).toBeNull();
});

/** Stores a plan that a guest bought in an earlier run. */
function storeGuestPayment(planCode: string, more: object) {
  const kept = { planName: 'Plan', ...GUESTS, id: planCode, planCode, receipt: { plan_code: planCode } };
  return storage.set(`unreportedPayment_guest ${planCode}`, JSON.stringify({ ...kept, ...more }));
}

test("uses the server's name for a guest who has paid before", async () => {
  become('');
  await storeGuestPayment('plus', { openAt: 1 });
  answerReports(200);
  await buyPlan(
    { ...selection, clientId: 'guest-1' },
    appStoreCheckout({ clientId: 'guest-1', name: 'Guest 1' }),
  );
  expect(currentClientId()).toBe('guest-1');
  expect(storedUserInfo()).toMatchObject({ userName: 'Guest 1', isUserDummy: true });
});

test("doesn't turn a user into a guest who signs out while storage is read", async () => {
  await keep(payment);
  const report = resumeOpenPayment();
  become('');
  await report;
  expect(currentClientId()).toBe('');
});

test("doesn't take a plan away from the account that the server has accepted it for", async () => {
  await storeGuestPayment('plus', {
    openAt: 1,
    guestId: 'guest-1',
    clientId: 'ravi',
    termBefore: '',
    isAccepted: true,
  });
  answerReports(200);
  await resumeOpenPayment();
  expect(reports()).toEqual([]);
  // Nor is it forgotten when another user buys something on this phone.
  await forgetReplacedGuestPlans({ ...payment, openAt: 2 });
  become('ravi');
  await resumeOpenPayment();
  expect(userPlanCodes()).toEqual(['plus']);
});

test("moves only a guest's latest plan, even if its report comes late", async () => {
  await storeGuestPayment('mini', { openAt: 1, guestsPlan: 's1' });
  await storeGuestPayment('plus', { openAt: 2, toldAt: 3 });
  answerReports(200);
  await resumeOpenPayment();
  await vi.waitFor(async () => expect(await storedPaymentKeys()).toEqual([]));
  expect(reports().map(({ text }) => JSON.parse(text).plan_code)).toEqual(['plus']);
});

const PLUS = { plan_code: 'plus', providers: [{ name: 'SonyLIV' }] };
const MINI = { ...NEW_TERM, plan_code: 'mini', name: 'Mini', providers: [{ name: 'ZEE5' }] };

test('asks once, and not during a video, which of two plans the user wants', async () => {
  server.respondWith(({ url }) => ({
    body: url.includes('getplans') ? { subscriptionplans: [PLUS] } : { plans: [MINI] },
  }));
  await storeGuestPayment('plus', { openAt: 1, guestsPlan: 's1' });
  const endVideo = markVideoPlaying();
  const reported = Promise.all([resumeOpenPayment(), resumeOpenPayment()]);
  await vi.waitFor(() => expect(server.heard.some(({ url }) => url.includes('getplans'))).toBe(true));
  await new Promise((resolve) => setTimeout(resolve, 100));
  expect(showAlert).not.toHaveBeenCalled();
  endVideo();
  await vi.waitFor(() => expect(showAlert).toHaveBeenCalledOnce());
  vi.mocked(showAlert).mock.lastCall?.[0].buttons?.[0].onPress?.();
  await reported;
  expect(reports()).toEqual([]);
  // Otherwise their next sign-in would merge both accounts, and the more expensive plan would count.
  expect(await findBuyingGuestId()).toBeUndefined();
});

test("doesn't sell users a plan that they paid for as a guest and turned down", async () => {
  server.respondWith({ body: { plans: [MINI] } });
  store.dispatch(subscriptionPlanCarsuelData([PLUS]));
  await storeGuestPayment('plus', { openAt: 1, guestsPlan: 's1', declinedBy: 'asha mini' });
  vi.mocked(showAlert).mockImplementationOnce(({ buttons }) => buttons?.[0].onPress?.());
  await buyPlan(selection, closedCheckout);
  expect(closedCheckout.order).not.toHaveBeenCalled();
  await buyPlan({ ...selection, planCode: 'max' }, closedCheckout);
  expect(closedCheckout.order).toHaveBeenCalledOnce();
});

test.each([
  ['has been sent', {}, 'live'],
  ['was accepted, and the guest has it no more', { isAccepted: true }, 'cancelled'],
])("doesn't ask again which plan the user wants when the report of it %s", async (_what, more, status) => {
  server.respondWith((request) => {
    if (isReport(request)) return { body: {} };
    if (request.headers.client_id === 'guest-1')
      return { body: { plans: [{ ...NEW_TERM, subscription_id: 's1', status }] } };
    return { body: { plans: reports().length > 0 ? [NEW_TERM] : [MINI] } };
  });
  store.dispatch(subscriptionPlanCarsuelData([PLUS]));
  const told = { guestId: 'guest-1', clientId: 'asha', toldAt: Date.now() };
  await storeGuestPayment('plus', { openAt: 1, guestsPlan: 's1', ...told, ...more });
  void resumeOpenPayment();
  await vi.waitFor(() => expect(userPlanCodes()).toEqual(['plus']));
  expect(showAlert).not.toHaveBeenCalled();
});

test('settles a plan that came with the sign-in, even if the guest never heard of it', async () => {
  const finish = vi.spyOn(appStorePurchase, 'finish');
  server.respondWith({ body: { plans: [NEW_TERM] } });
  store.dispatch(subscriptionPlanCarsuelData([PLUS]));
  await storeGuestPayment('plus', { openAt: 1, toldAt: 2 });
  await resumeOpenPayment();
  expect(reports()).toEqual([]);
  expect(showAlert).not.toHaveBeenCalled();
  expect(finish).toHaveBeenCalledWith('plus');
  expect(await storedPaymentKeys()).toEqual([]);
});

test("doesn't warn about Apple's charges for a plan that another one has replaced there", async () => {
  const own = (plan_code: string, name = 'SonyLIV') => ({ ...NEW_TERM, plan_code, providers: [{ name }] });
  server.respondWith((request) => ({ body: isReport(request) ? {} : { plans: [own('max')] } }));
  store.dispatch(subscriptionPlanCarsuelData([own('plus'), own('mini')]));
  await storeGuestPayment('mini', { openAt: 1, guestsPlan: 's1' });
  await storeGuestPayment('plus', { openAt: 2, planName: 'Plus' });
  await resumeOpenPayment();
  await resumeOpenPayment();
  expect(vi.mocked(showAlert).mock.calls.map(([{ message }]) => message)).toEqual([
    expect.stringContaining('charging you for the Plus'),
  ]);

  server.respondWith(() => ({ body: { plans: [own(reports().length > 0 ? 'all' : 'max')] } }));
  const next = { planCode: 'all', planName: 'All' };
  await buyPlan({ ...selection, ...next, givesUp: 'max' }, checkoutWith({ ...next, reportTo: 'appStore' }));
  expect(userPlanCodes()).toEqual(['all']);
  await vi.waitFor(async () => expect(await storedPaymentKeys()).toEqual([]));
});

test.each([
  ['live', 1],
  ['non_renewing', 0],
])(
  "warns about charges for a guest's %s plan when the account has a bigger one: %i",
  async (status, times) => {
    const own = (plan_code: string) => ({ ...NEW_TERM, plan_code, providers: [{ name: 'SonyLIV' }] });
    server.respondWith(({ headers }) => ({
      body: {
        plans: headers.client_id === 'asha' ? [own('max')] : [{ ...OLD_TERM, subscription_id: 's1', status }],
      },
    }));
    store.dispatch(subscriptionPlanCarsuelData([own('plus')]));
    await storeGuestPayment('plus', { openAt: 1, guestsPlan: 's1' });
    await resumeOpenPayment();
    expect(await storedPaymentKeys()).toHaveLength(1);
    expect(showAlert).toHaveBeenCalledTimes(times);
  },
);

test("doesn't let a hanging report block the same payment after a sign-in, or the next one", async () => {
  let answerLate = () => {};
  const isLate = new Promise<void>((resolve) => (answerLate = resolve));
  answerReports(200);
  const post = vi.spyOn(plainRequest, 'post').mockImplementationOnce(async () => {
    await isLate;
    return { status: 200, data: {}, headers: {} };
  });
  become('guest-1');
  const purchase = buyPlan({ ...selection, clientId: 'guest-1' }, checkoutWith(GUESTS));
  await vi.waitFor(() => expect(post).toHaveBeenCalled());

  become('asha');
  await resumeOpenPayment();
  expect(reports().map(({ headers }) => headers.client_id)).toEqual(['asha']);
  expect(userPlanCodes()).toEqual(['plus']);

  const next = buyPlan({ ...selection, planCode: 'max', givesUp: 'plus' }, checkout);
  answerLate();
  await Promise.all([purchase, next]);
  expect(pay).toHaveBeenCalledTimes(2);
  expect(await storage.get('unreportedPayment_guest plus')).toBeNull();
});

test("doesn't charge a user who has signed out in the meantime", async () => {
  answerReports(200, []);
  const signOutMeanwhile = vi.fn(async () => {
    await authStorage.removeAuthData();
    return { price: 799, payment: order, pay };
  });
  await buyPlan(selection, { order: signOutMeanwhile });
  expect(signOutMeanwhile).toHaveBeenCalled();
  expect(pay).not.toHaveBeenCalled();
});

test.each([
  [{ amount: 79900, currency: 'INR' }, '₹', 799],
  [{ amount: '79900', currency: '&#8377;' }, '₹', 799],
  [{ amount: '799.00' }, '₹', 799],
  [{ amount: '₹1,799.50' }, '₹', 1799.5],
  [{ amount: 26910.000000000004 }, '₹', 269.1],
  [{ amount: 900, currency: 'usd' }, '$', 9],
])('an order of %j costs %s%d', async (sent, currency, price) => {
  server.respondWith({ body: { data: { order_id: 'o1', ...sent } } });
  expect(await gatewayCheckout.order(selection)).toMatchObject({ currency, price });
});

test('activates a plan that a coupon pays for, without an order, a payment or a report', async () => {
  server.respondWith(({ url }) => ({
    body: /subscribeplan$/.test(url)
      ? { data: { order_id: null, amount: 0 } }
      : { plans: server.heard.some((request) => /subscribeplan$/.test(request.url)) ? [NEW_TERM] : [] },
  }));
  await buyPlan({ ...selection, price: 0, currency: '₹' }, gatewayCheckout);
  expect(userPlanCodes()).toEqual(['plus']);
  expect(reports()).toEqual([]);
  expect(await storedPaymentKeys()).toEqual([]);
});

test("treats a purchase from a guest account as a guest's", async () => {
  const guest = { userId: 'guest-1', isUserDummy: true };
  store.dispatch({ type: 'SET_USER_INFO', payload: { userInfoStore: JSON.stringify(guest) } });
  const ordered = await appStoreCheckout().order({ ...selection, clientId: 'guest-1' });
  expect(ordered.payment).toMatchObject({ clientId: 'guest-1', isGuests: true });
});

test.each([
  ['nothing', undefined, 'appStore'],
  ['the free pack', { name: 'Strimzo One', price: 0, free_plan: true }, 'appStore'],
  ['a plan that was paid', { name: 'Mini', price: 399 }, 'appStoreUpgrade'],
  ['a plan that a coupon paid for', { name: 'Mini', price: 0, free_plan: false }, 'appStoreUpgrade'],
])('tells the server what a purchase in the App Store replaces: %s', async (_what, present, reportTo) => {
  expect((await appStoreCheckout().order(selection, present)).payment.reportTo).toBe(reportTo);

  // The same goes for a plan that a guest bought before signing in.
  server.respondWith({ body: { plans: present ? [{ plan_code: 'mini', ...present }] : [] } });
  store.dispatch(subscriptionPlanCarsuelData([PLUS]));
  expect(await transferGuestPayment({ ...payment, guestId: 'guest-1' }, () => true)).toMatchObject({
    reportTo,
  });
});

test.each([
  ['the plan is there: an earlier report was accepted', [], [NEW_TERM], true],
  ['the plan is there, but it is the one from before', [OLD_TERM], [OLD_TERM], false],
  ['the plan runs for another year', [OLD_TERM], [NEW_TERM], true],
  ['the subscription has been lengthened', [OLD_TERM], [{ ...OLD_TERM, expiry: '2100' }], true],
  ['the plan has ended since', [], [{ ...NEW_TERM, status: 'cancelled' }], true],
  ['there is no plan', [], [], false],
])('finds the outcome when the server refuses a payment, and %s', async (_case, before, after, isBought) => {
  server.respondWith(({ url }) => {
    if (url.includes('subscribeplancallback')) return { status: 402, body: {} };
    return { body: { plans: reports().length > 0 ? after : before } };
  });
  await buyPlan({ ...selection, givesUp: before[0]?.plan_code }, checkout);
  expect(showAlert).toHaveBeenCalledTimes(isBought ? 0 : 1);
  expect(await storage.get('unreportedPayment_asha')).toBeNull();
});

test("doesn't interrupt a video to report a refused payment, and keeps it for the next run", async () => {
  answerReports(402);
  const endVideo = markVideoPlaying();
  await buyPlan(selection, checkout);
  expect(showAlert).not.toHaveBeenCalled();
  expect(await storage.get('unreportedPayment_asha')).toContain(payment.id);
  endVideo();
  await vi.waitFor(() => expect(showAlert).toHaveBeenCalledOnce());
  expect(await storage.get('unreportedPayment_asha')).toBeNull();
});

test.each([
  ['the server has taken, and refuses the second time', [200, 402, 402]],
  ['the gateway has to bring in first', [409, 400, 200]],
])('reports a payment until its plan is there, even one that %s', async (_which, statuses) => {
  server.respondWith(({ url }) => {
    if (url.includes('subscribeplancallback')) return { status: statuses[reports().length - 1], body: 'OK' };
    return { body: { plans: reports().length > 2 ? [NEW_TERM] : [] } };
  });
  await keep({ ...payment, toldAt: Date.now() - 60_000 });
  const hurry = setInterval(retryNow, 20);
  await resumeOpenPayment();
  clearInterval(hurry);
  expect(reports()).toHaveLength(3);
  expect(showAlert).not.toHaveBeenCalled();
  expect(userPlanCodes()).toEqual(['plus']);
});

test.each([
  ['whole', payment, 1, 0],
  ['without its name', { ...payment, planName: undefined }, 1, 0],
  ['without a receipt', { ...payment, receipt: 'lost' }, 1, 1],
  ['for nobody who could hear of it', { ...payment, reportTo: 'bank' }, 1, 1],
  ['nothing but the buyer', { clientId: 'asha', receipt: {} }, 1, 1],
])('reports a valid stored payment before the next purchase: %s', async (_case, kept, told, paid) => {
  await keep(kept);
  answerReports(200);
  await buyPlan(selection, checkout);
  expect(reports()).toHaveLength(told);
  expect(pay).toHaveBeenCalledTimes(paid);
});

test.each([
  ['goes on when the plan of the kept payment is over', 1, 200, [{ ...NEW_TERM, status: 'cancelled' }]],
  ['waits until somebody has read that the kept payment is refused', 0, 402, []],
])('the next purchase %s', async (_what, times, status, plans) => {
  await keep(payment);
  server.respondWith((request) => (isReport(request) ? { status, body: {} } : { body: { plans } }));
  await buyPlan({ ...selection, planCode: 'max' }, closedCheckout);
  expect(closedCheckout.order).toHaveBeenCalledTimes(times);
});

const lostPaymentIdsOf = async (buyer: string) => (await lostPaymentsOf(buyer)).map(({ id }) => id);
const loseOnePayment = async (more: Partial<Payment> = {}) => {
  applyPlans([]);
  answerReports(200, []);
  await keep({ ...payment, ...more, toldAt: Date.now() - 25 * 3_600_000 });
  await resumeOpenPayment();
  await vi.waitFor(async () => expect(await storedPaymentKeys()).toEqual([]));
  vi.mocked(showAlert).mockReset();
};

test.each([
  ['Not Now', 'plus', 0],
  ['Continue', 'plus', 1],
  ['Continue', 'max', 1],
])(
  'warns users who have paid for nothing before they pay again, and they say "%s" to %s',
  async (says, planCode, orders) => {
    await loseOnePayment();
    for (const { clientId, price } of [
      { clientId: 'ravi', price: 799 },
      { clientId: 'asha', price: 0 },
    ]) {
      become(clientId);
      await buyPlan({ ...selection, clientId, price }, closedCheckout);
      expect(showAlert).not.toHaveBeenCalled();
      expect(closedCheckout.order).toHaveBeenCalledOnce();
      closedCheckout.order.mockClear();
    }

    vi.mocked(showAlert).mockImplementationOnce(({ buttons }) =>
      buttons?.find(({ text }) => text === says)?.onPress?.(),
    );
    await buyPlan({ ...selection, planCode }, closedCheckout);
    expect(vi.mocked(showAlert).mock.calls).toMatchObject([[{ message: expect.stringContaining('p1') }]]);
    expect(closedCheckout.order).toHaveBeenCalledTimes(orders);
    expect(await lostPaymentIdsOf('asha')).toEqual(['p1']);
  },
);

test('shows a lost payment until a new plan comes, and ignores renewals', async () => {
  await loseOnePayment({ termBefore: termsOf([MINI]), givesUp: 'mini' });
  applyPlans([{ ...MINI, expiry: '2100' }]);
  expect(await lostPaymentIdsOf('asha')).toEqual(['p1']);
  applyPlans([{ ...NEW_TERM, plan_code: 'max', subscription_id: 's3' }]);
  expect(await lostPaymentIdsOf('asha')).toEqual([]);
  applyPlans([]);
  await vi.waitFor(async () => expect(await lostPaymentIdsOf('asha')).toEqual([]));
});

test("shows a guest's lost payment only to the first user who signs in", async () => {
  await keepLost({ ...payment, ...GUESTS });
  server.respondWith({ body: { plans: [MINI] } });
  const signIn = (userId: string) => {
    become(userId);
    store.dispatch(setLoginSuccessData({ userId, loginType: 'kxsso' }));
  };
  signIn('asha');
  await transferLostPayments();
  signIn('ravi');
  await transferLostPayments();
  expect([
    await lostPaymentIdsOf('guest-1'),
    await lostPaymentIdsOf('ravi'),
    await lostPaymentIdsOf('asha'),
  ]).toEqual([[], [], ['p1']]);
});

test('delivers a plan that is approved after the user has looked at another one', async () => {
  const tillInStore = (planCode: string, sheet: 'waiting' | 'cancelled'): Checkout => ({
    order: async () => ({
      payment: { ...order, planCode, reportTo: 'appStore' },
      pay: async () => ({ sheet }),
    }),
  });
  const paidBefore = vi.spyOn(appStorePurchase, 'paidBefore').mockResolvedValue(undefined);
  vi.spyOn(appStorePurchase, 'receipt').mockResolvedValue('proof');
  const finish = vi.spyOn(appStorePurchase, 'finish').mockResolvedValue();
  server.respondWith({ body: { plans: [] } });
  await buyPlan(selection, tillInStore('plus', 'waiting'));
  await buyPlan({ ...selection, planCode: 'max' }, tillInStore('max', 'cancelled'));

  paidBefore.mockImplementation(async (planCode) => (planCode === 'plus' ? 't1' : undefined));
  server.respondWith({ body: { plans: [NEW_TERM] } });
  await resumeOpenPayment();
  expect(userPlanCodes()).toEqual(['plus']);
  // Otherwise the store would report it at every start.
  expect(finish).toHaveBeenCalledWith('t1');
});

test("doesn't charge for a plan that the user already has", async () => {
  server.respondWith({ body: { plans: [NEW_TERM] } });
  const order = vi.fn(checkout.order);
  await buyPlan(selection, { order });
  expect(order).not.toHaveBeenCalled();
});

test("doesn't charge while the server can't say which plan would end", async () => {
  server.respondWith({ status: 503 });
  await buyPlan(selection, checkout);
  expect(pay).not.toHaveBeenCalled();
});

test("doesn't charge while storage can't say whether the user has already paid", async () => {
  const reading = vi.spyOn(storage, 'keys').mockRejectedValueOnce(new Error('busy'));
  answerReports(200);
  await buyPlan(selection, checkout);
  expect(reading).toHaveBeenCalled();
  expect(pay).not.toHaveBeenCalled();
});

test('stores an order before it can be paid, and finds out in the next run how it ended', async () => {
  answerReports(200, []);
  const appEnds = new Promise<never>(() => {});
  const underTheSheet = vi.fn(() => appEnds);
  void buyPlan(selection, checkoutWith({}, underTheSheet));
  await vi.waitFor(() => expect(underTheSheet).toHaveBeenCalled());
  expect(JSON.parse((await storage.get('unreportedPayment_asha'))!)).toMatchObject(order);

  vi.resetModules();
  const nextRun = await import('./purchase');
  const next = await import('@/store/store');
  next.store.dispatch(setUserProfileId({ userProfileID: 'asha' }));
  server.respondWith({ body: { plans: [NEW_TERM] } });
  await nextRun.resumeOpenPayment();
  expect(next.store.getState().plansReducer.mySubscriptionPlans).toMatchObject([NEW_TERM]);
  expect(await storage.get('unreportedPayment_asha')).toBeNull();
  expect(reports()).toEqual([]);
});
