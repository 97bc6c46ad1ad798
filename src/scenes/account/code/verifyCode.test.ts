import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { startTestServer } from '@/api/testServer';
import type { CodeContext } from './codeContext';

vi.mock('@/utils/appNavigation', () => ({ useAppNavigation: vi.fn() }));
vi.mock('@react-navigation/native', () => ({}));
const platformName = vi.hoisted(() => vi.fn(() => 'android'));
vi.mock('@/platform/platformName', () => ({ platformName }));
vi.mock('@/platform/analytics/appsFlyer', { spy: true });

const server = await startTestServer();
const { CODE_VERIFIERS } = await import('./verifyCode');
const { fetchWhatsappConsent } = await import('./whatsappConsent');
const { authStorage } = await import('@/api/authStorage');
const appsFlyer = await import('@/platform/analytics/appsFlyer');
const { onFlashMessage } = await import('@/utils/flashMessages');
const { store } = await import('@/store/store');
const { getUserData } = await import('@/store/selectors');
const { clearUserData, setUserInfo, setUserProfileId } = await import('@/store/actions/user');

const user = { clientId: 'kx-7', name: 'Asha', email: 'asha@example.in', cellNumber: '9876543210' };
const acceptedResponse = { body: { success: true, data: user }, headers: { authorization: 'token-7' } };
const createRefusal = (text: string, data?: object) => ({
  body: { success: false, message: { text }, data },
});
const freePack = { plan_code: 'strimzo_one', name: 'Free Pack', status: 'live' };

/** Sets the responses, keyed by the end of the path. Other requests succeed with an empty body. */
const respondWith = (responses: Record<string, object>) =>
  server.respondWith(({ url }) => {
    const path = url.split('?')[0];
    return Object.entries(responses).find(([pathEnd]) => path.endsWith(pathEnd))?.[1] ?? { body: {} };
  });
const getLastRequestBody = (pathEnd: string) => {
  const request = server.requests.findLast(({ url }) => url.split('?')[0].endsWith(pathEnd));
  return request && JSON.parse(request.text);
};

/** Stands in for all functions that open a page. */
const navigate = vi.fn();
const createContext = (params: Partial<CodeContext>): CodeContext => ({
  emailOrPhone: '9876543210',
  isMobile: true,
  flow: 'REGISTER',
  wantsAlerts: true,
  navigation: {
    navigate,
    push: navigate,
    replace: navigate,
    findWatchPageBelow: () => undefined,
    whenVisible: (action: () => void) => action(),
  } as unknown as CodeContext['navigation'],
  ...params,
});
const verifyAndContinue = async (purpose: keyof typeof CODE_VERIFIERS, context: CodeContext) =>
  (await CODE_VERIFIERS[purpose](context, '123456'))();
const isSignedIn = () => getUserData(store.getState()).isLogin;
const getProfileId = () => store.getState().userProfileReducer.userInfo.userProfileID;

beforeEach(async () => {
  vi.clearAllMocks();
  platformName.mockReturnValue('android');
  server.requests.length = 0;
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

test('opens the payment page for a buyer with an account', async () => {
  respondWith({ 'login/viaOtp': acceptedResponse });
  await verifyAndContinue(
    'signIn',
    createContext({ ...buyer, registered: true, paramsData: { movieORShowSeoURL: 'a/b' } }),
  );
  expect(navigate).toHaveBeenCalledExactlyOnceWith(
    'PurchaseRazorPay',
    expect.objectContaining({ plansData: buyer.plansData, movieORShowSeoURL: 'a/b', source: 'verify_otp' }),
  );
  expect([isSignedIn(), getProfileId()]).toEqual([true, 'kx-7']);
});

test("merges an iPhone buyer's guest account when they sign in", async () => {
  platformName.mockReturnValue('ios');
  const guest = { isUserDummy: true, userId: 'guest-9' };
  store.dispatch(setUserInfo({ userInfoStore: JSON.stringify(guest) }));
  const mergeResponse = { success: true, data: user, headers: { authorization: 'token-7' } };
  respondWith({ 'user/viaOtp': { body: { data: mergeResponse } } });

  await verifyAndContinue('signIn', createContext({ ...buyer, registered: true }));
  expect(getLastRequestBody('user/viaOtp')).toMatchObject({ otp: '123456', dummy_client_id: 'guest-9' });
  expect(navigate).toHaveBeenCalledExactlyOnceWith('InApp', expect.anything());
  expect([isSignedIn(), getProfileId()]).toEqual([true, 'kx-7']);
});

test('turns on WhatsApp alerts for a guest who signs in to get them', async () => {
  respondWith({
    'registration/verifyOtp': acceptedResponse,
    'user/whatsappConsent': { body: { status: 'success' } },
  });
  const alertParams = {
    isSubscriptionFlow: true,
    navigatedFrom: 'EnterNoPage',
    enableWhatsapp: true,
  } as const;
  await verifyAndContinue('register', createContext(alertParams));
  expect(navigate).toHaveBeenCalledExactlyOnceWith('ThankYouScreen', { enableWhatsapp: true });
  const eventNames = vi.mocked(appsFlyer.logEvent).mock.calls.map(([name]) => name);
  expect(eventNames).toContain('subscription_otp_provided_success');
  await vi.waitFor(() =>
    expect(getLastRequestBody('updateUserWhatsappConsentStatus')).toEqual({
      customer_id: 'kx-7',
      attributes: { moe_wa_subscription: true },
    }),
  );
});

const ALREADY_REGISTERED_MESSAGE = 'This mobile number is already registered with us.';
const existingAccountResponse = {
  ...createRefusal(ALREADY_REGISTERED_MESSAGE, user),
  headers: { authorization: 'old' },
};

test('signs in a user who registers with the number of their existing account', async () => {
  respondWith({ 'registration/verifyOtp': existingAccountResponse });
  await verifyAndContinue('register', createContext({}));
  expect(navigate).toHaveBeenCalledExactlyOnceWith(
    'MainStack',
    expect.objectContaining({ screen: 'Premium' }),
  );
  expect(await authStorage.getAuthToken()).toBe('old');
});

test.each([
  ['account', createRefusal(ALREADY_REGISTERED_MESSAGE)],
  ['token', createRefusal(ALREADY_REGISTERED_MESSAGE, user)],
])('opens the sign-in page for a registered number if the server sends no %s', async (_case, response) => {
  respondWith({ 'registration/verifyOtp': response });
  await verifyAndContinue('register', createContext({}));
  expect(isSignedIn()).toBe(false);
  const params = { emailOrNumber: '9876543210' };
  expect(navigate).toHaveBeenCalledExactlyOnceWith('SSOSignIn', expect.objectContaining(params));
});

test('keeps the WhatsApp setting of a buyer whose number is already registered', async () => {
  respondWith({
    'registration/verifyOtp': existingAccountResponse,
    whatsappConsentStatus: { body: { whatsAppNotification: false } },
  });
  await verifyAndContinue('register', createContext({ ...buyer, registered: false }));
  expect(navigate).toHaveBeenCalledExactlyOnceWith('PurchaseRazorPay', expect.anything());
  await vi.waitFor(() => expect(server.requests.some(({ url }) => url.includes('ConsentStatus'))).toBe(true));
  // This request first waits for any save in progress.
  await fetchWhatsappConsent();
  expect(getLastRequestBody('user/whatsappConsent')).toBeUndefined();
});

const deviceSignOutContext = createContext({
  emailOrPhone: '919876543210',
  isManageDevices: true,
  userData: { token: 'tv-token', user_id: 'kx-7', device_unique_id: 'tv' },
});

test("doesn't sign out the other device if the code is wrong", async () => {
  respondWith({ 'login/viaOtp': createRefusal('Please enter a valid OTP.') });
  await expect(verifyAndContinue('signOutOtherDevice', deviceSignOutContext)).rejects.toThrow(
    'Please enter a valid OTP.',
  );
  expect(getLastRequestBody('auth/logout')).toBeUndefined();
});

test('signs out the other device if the code is correct', async () => {
  respondWith({ 'login/viaOtp': acceptedResponse, 'auth/logout': { body: { message: 'Signed out' } } });
  await verifyAndContinue('signOutOtherDevice', deviceSignOutContext);
  expect(getLastRequestBody('auth/logout')).toEqual({
    token: 'tv-token',
    client_id: 'kx-7',
    device_id: 'tv',
    other_device: true,
  });
  expect(navigate).toHaveBeenCalledExactlyOnceWith('ManageDevices');
});

test.each([
  ['the user gets the free pack', {}, [freePack], { isPremiumUser: true, showFreeTrialModel: true }],
  [
    "a subscriber can't get the free pack",
    { status: 409 },
    [{ plan_code: 'plus', status: 'live' }],
    { isPremiumUser: true, showFreeTrialModel: false },
  ],
])('opens Premium if %s and there is no title to watch', async (_case, packResponse, plans, flags) => {
  respondWith({
    'registration/verifyOtp': acceptedResponse,
    'ott-trial': { body: {}, ...packResponse },
    getusersubscription: { body: { plans } },
  });
  await verifyAndContinue('register', createContext({ ...buyer, plansData: { free_plan: true } }));
  expect(store.getState().userProfileReducer.userInfo).toMatchObject({ ...flags, userProfileID: 'kx-7' });
  const params = { showModal: flags.showFreeTrialModel };
  expect(navigate).toHaveBeenCalledExactlyOnceWith('MainStack', { screen: 'Premium', params });
});

const titleParams = { movieOrShowData: { name: 'Chai' }, navigateBackToDetails: true };
test.each([
  ['the user had the pack before', 409, [{ ...freePack, status: 'cancelled' }], /^You can get One only once/],
  ['the user has another plan', 409, [{ plan_code: 'plus', status: 'live' }], /^You are already Subscribed/],
  ['the server is down', 503, [], /^Oops!/],
])(
  "returns to the free pack's page if %s and there is a title to watch",
  async (_case, status, plans, expectedMessage) => {
    const messages: string[] = [];
    const stopListening = onFlashMessage(({ message }) => messages.push(message));
    respondWith({
      'registration/verifyOtp': acceptedResponse,
      'ott-trial': { body: {}, status },
      getusersubscription: { body: { plans } },
    });
    const plansData = { free_plan: true, name: 'One' };
    await verifyAndContinue('register', createContext({ ...buyer, plansData, paramsData: titleParams }));
    stopListening();
    expect(messages.at(-1)).toMatch(expectedMessage);
    expect(navigate).toHaveBeenCalledExactlyOnceWith(
      'SubscriptionPlanDetail',
      expect.objectContaining({ item: plansData, ...titleParams }),
    );
  },
);
