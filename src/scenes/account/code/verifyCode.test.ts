import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { startTestServer } from '@/api/testServer';
import type { CodeContext } from './codeContext';

vi.mock('@/utils/appNavigation', () => ({ useAppNavigation: vi.fn() }));
vi.mock('@react-navigation/native', () => ({}));
const platformName = vi.hoisted(() => vi.fn(() => 'android'));
vi.mock('@/platform/platformName', () => ({ platformName }));
vi.mock('@/platform/measuring/appsFlyer', { spy: true });

const server = await startTestServer();
const { CODE_VERIFIERS } = await import('./verifyCode');
const { fetchWhatsappConsent } = await import('./whatsappConsent');
const { authStorage } = await import('@/api/authStorage');
const appsFlyer = await import('@/platform/measuring/appsFlyer');
const { onFlashMessage } = await import('@/utils/flashMessages');
const { store } = await import('@/store/store');
const { getUserData } = await import('@/store/selectors');
const { clearUserData, setUserInfo, setUserProfileId } = await import('@/store/actions/user');

const user = { clientId: 'kx-7', name: 'Asha', email: 'asha@example.in', cellNumber: '9876543210' };
const accepted = { body: { success: true, data: user }, headers: { authorization: 'token-7' } };
const refused = (text: string, data?: object) => ({ body: { success: false, message: { text }, data } });
const freePack = { plan_code: 'strimzo_one', name: 'Free Pack', status: 'live' };

/** Answers by the end of the path. Other requests succeed with an empty body. */
const answers = (table: Record<string, object>) =>
  server.answer(({ url }) => {
    const path = url.split('?')[0];
    return Object.entries(table).find(([end]) => path.endsWith(end))?.[1] ?? { body: {} };
  });
const bodyOf = (end: string) => {
  const request = server.heard.findLast(({ url }) => url.split('?')[0].endsWith(end));
  return request && JSON.parse(request.text);
};

const navigate = vi.fn();
const context = (params: Partial<CodeContext>): CodeContext => ({
  emailOrPhone: '9876543210',
  isMobile: true,
  flow: 'REGISTER',
  wantsAlerts: true,
  navigation: {
    navigate,
    push: navigate,
    replace: navigate,
    findWatchPageBelow: () => undefined,
    whenInFront: (step: () => void) => step(),
  } as unknown as CodeContext['navigation'],
  ...params,
});
/** Verifies a code, and takes the next step. */
const take = async (way: keyof typeof CODE_VERIFIERS, given: CodeContext, code = '123456') =>
  (await CODE_VERIFIERS[way](given, code))();
const isSignedIn = () => getUserData(store.getState()).isLogin;
const profileId = () => store.getState().userProfileReducer.userInfo.userProfileID;

beforeEach(async () => {
  vi.clearAllMocks();
  platformName.mockReturnValue('android');
  server.heard.length = 0;
  localStorage.clear();
  store.dispatch(clearUserData());
  store.dispatch(setUserProfileId({ userProfileID: '' }));
});
afterAll(() => server.close());

const buyer = {
  isSubscriptionFlow: true,
  source: 'PersonalDetails',
  plansData: { plan_code: 'plus', name: 'Plus' },
};

test('takes a buyer with an account on to the payment, with the title they came for', async () => {
  answers({ 'login/viaOtp': accepted });
  await take('signIn', context({ ...buyer, registered: true, paramsData: { movieORShowSeoURL: 'a/b' } }));
  expect(navigate).toHaveBeenCalledExactlyOnceWith(
    'PurchaseRazorPay',
    expect.objectContaining({ plansData: buyer.plansData, movieORShowSeoURL: 'a/b', source: 'verify_otp' }),
  );
  expect([isSignedIn(), profileId()]).toEqual([true, 'kx-7']);
});

test('joins the purchase of an iPhone guest to the account, and goes on to the App Store', async () => {
  platformName.mockReturnValue('ios');
  const guest = { isUserDummy: true, userId: 'guest-9' };
  store.dispatch(setUserInfo({ userInfoStore: JSON.stringify(guest) }));
  const joined = { success: true, data: user, headers: { authorization: 'token-7' } };
  answers({ 'user/viaOtp': { body: { data: joined } } });

  await take('signIn', context({ ...buyer, registered: true }));
  expect(bodyOf('user/viaOtp')).toMatchObject({ otp: '123456', dummy_client_id: 'guest-9' });
  expect(navigate).toHaveBeenCalledExactlyOnceWith('InApp', expect.anything());
  expect([isSignedIn(), profileId()]).toEqual([true, 'kx-7']);
});

test('signs in and thanks a guest who wants alerts', async () => {
  answers({
    'registration/verifyOtp': accepted,
    'user/whatsappConsent': { body: { status: 'success' } },
  });
  const wish = { isSubscriptionFlow: true, navigatedFrom: 'EnterNoPage', enableWhatsapp: true } as const;
  await take('register', context(wish));
  expect(navigate).toHaveBeenCalledExactlyOnceWith('ThankYouScreen', { enableWhatsapp: true });
  const told = vi.mocked(appsFlyer.logEvent).mock.calls.map(([name]) => name);
  expect(told).toContain('subscription_otp_provided_success');
  await vi.waitFor(() =>
    expect(bodyOf('updateUserWhatsappConsentStatus')).toEqual({
      customer_id: 'kx-7',
      attributes: { moe_wa_subscription: true },
    }),
  );
});

const OLD_NUMBER = 'This mobile number is already registered with us.';
test('signs in a number that has an account only if the answer has a token', async () => {
  answers({ 'registration/verifyOtp': { ...refused(OLD_NUMBER, user), headers: { authorization: 'old' } } });
  await take('register', context({}));
  expect(navigate).toHaveBeenCalledExactlyOnceWith(
    'MainStack',
    expect.objectContaining({ screen: 'Premium' }),
  );
  expect(await authStorage.getAuthToken()).toBe('old');

  store.dispatch(clearUserData());
  for (const answer of [refused(OLD_NUMBER), refused(OLD_NUMBER, user)]) {
    answers({ 'registration/verifyOtp': answer });
    await take('register', context({}));
    expect(isSignedIn()).toBe(false);
    const address = { emailOrNumber: '9876543210' };
    expect(navigate).toHaveBeenLastCalledWith('SSOSignIn', expect.objectContaining(address));
  }
});

test('keeps the alert setting of a buyer whose number turns out to have an account', async () => {
  answers({
    'registration/verifyOtp': { ...refused(OLD_NUMBER, user), headers: { authorization: 'old' } },
    whatsappConsentStatus: { body: { whatsAppNotification: false } },
  });
  await take('register', context({ ...buyer, registered: false }));
  expect(navigate).toHaveBeenCalledExactlyOnceWith('PurchaseRazorPay', expect.anything());
  await vi.waitFor(() => expect(server.heard.some(({ url }) => url.includes('ConsentStatus'))).toBe(true));
  // Waits for any save in flight.
  await fetchWhatsappConsent();
  expect(bodyOf('user/whatsappConsent')).toBeUndefined();
});

test('signs out the other device only if the code is correct', async () => {
  const device = { token: 'theirs', user_id: 'kx-7', device_unique_id: 'tv' };
  const given = context({ emailOrPhone: '919876543210', isManageDevices: true, userData: device });
  answers({ 'login/viaOtp': refused('Please enter a valid OTP.') });
  await expect(take('signOutOtherDevice', given, '000000')).rejects.toThrow('Please enter a valid OTP.');
  expect(bodyOf('auth/logout')).toBeUndefined();

  answers({ 'login/viaOtp': accepted, 'auth/logout': { body: { message: 'Signed out' } } });
  await take('signOutOtherDevice', given);
  expect(bodyOf('auth/logout')).toEqual({
    token: 'theirs',
    client_id: 'kx-7',
    device_id: 'tv',
    other_device: true,
  });
  expect(navigate).toHaveBeenCalledExactlyOnceWith('ManageDevices');
});

test.each([
  ['given', {}, [freePack], { isPremiumUser: true, showFreeTrialModel: true }],
  [
    'refused to somebody with a plan',
    { status: 409 },
    [{ plan_code: 'plus', status: 'live' }],
    { isPremiumUser: true, showFreeTrialModel: false },
  ],
])('opens the Premium tab when the free pack is %s', async (_how, trial, plans, flags) => {
  answers({
    'registration/verifyOtp': accepted,
    'ott-trial': { body: {}, ...trial },
    getusersubscription: { body: { plans } },
  });
  await take('register', context({ ...buyer, plansData: { free_plan: true } }));
  expect(store.getState().userProfileReducer.userInfo).toMatchObject({ ...flags, userProfileID: 'kx-7' });
  const params = { showModal: flags.showFreeTrialModel };
  expect(navigate).toHaveBeenCalledExactlyOnceWith('MainStack', { screen: 'Premium', params });
});

const film = { movieOrShowData: { name: 'Chai' }, navigateBackToDetails: true };
test.each([
  ['to somebody who has had it', 409, [{ ...freePack, status: 'cancelled' }], /^You can get One only once/],
  ['to a subscriber', 409, [{ plan_code: 'plus', status: 'live' }], /^You are already Subscribed/],
  ['by a server that is down', 503, [], /^Oops!/],
])('returns to the plan with the film if the pack is refused %s', async (_whom, status, plans, news) => {
  const told: string[] = [];
  const stop = onFlashMessage(({ message }) => told.push(message));
  answers({
    'registration/verifyOtp': accepted,
    'ott-trial': { body: {}, status },
    getusersubscription: { body: { plans } },
  });
  const plansData = { free_plan: true, name: 'One' };
  await take('register', context({ ...buyer, plansData, paramsData: film }));
  stop();
  expect(told.at(-1)).toMatch(news);
  expect(navigate).toHaveBeenCalledExactlyOnceWith(
    'SubscriptionPlanDetail',
    expect.objectContaining({ item: plansData, ...film }),
  );
});
