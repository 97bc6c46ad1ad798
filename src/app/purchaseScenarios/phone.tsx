import { createContext, type ComponentType, type ReactNode } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import {
  BaseNavigationContainer,
  createNavigationContainerRef,
  createNavigatorFactory,
  StackRouter,
  useNavigationBuilder,
  type ParamListBase,
} from '@react-navigation/core';
import { Provider } from 'react-redux';
import { vi } from 'vitest';
import type { PlatformName } from '@/platform/platformName';

// Runs the app's real modules and pages on two simulated phones, one at a time. The fake clock only advances when the
// app is idle, so long waits take no time, and the speed of the machine makes no difference.

// These mocks replace modules that only load on a phone or in a browser.
vi.mock('@react-navigation/native', () => import('@react-navigation/core'));
vi.mock('@react-navigation/bottom-tabs', () => ({ BottomTabBarHeightContext: createContext(0) }));
vi.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));
vi.mock('expo-blur', () => ({ BlurView: 'div' }));
vi.mock('@/components/ui/loading/Loader', () => ({ Loader: () => null }));
// The browser version of `Modal` only closes after an animation.
vi.mock('@/platform/Modal', () => ({
  Modal: ({ visible, children }: { visible: boolean; children: ReactNode }) =>
    visible && (
      <div data-over-app>
        <div>{children}</div>
      </div>
    ),
}));
vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] });

const loadApp = async () => ({
  ...(await import('@/account/brokenSignIn')),
  ...(await import('@/account/currentUser')),
  ...(await import('@/account/forgetUser')),
  ...(await import('@/account/completeSignIn')),
  ...(await import('@/account/plans/userPlans')),
  ...(await import('@/account/plans/plansOnSale')),
  ...(await import('@/account/purchase/purchase')),
  ...(await import('@/account/signInReport')),
  ...(await import('@/context-store/StoreProvider')),
  ...(await import('@/scenes/account/shared/accountError')),
  ...(await import('@/scenes/account/shared/signInSteps')),
  ...(await import('@/scenes/account/signIn/sendCredentials')),
  ...(await import('@/scenes/plans/detail/SubscriptionPlanDetailScreen')),
  ...(await import('@/scenes/plans/membership/cancelPlan')),
  ...(await import('@/scenes/plans/membership/MySubscriptionScreen')),
  ...(await import('@/scenes/plans/purchase/PurchaseScreen')),
  ...(await import('@/store/store')),
  ...(await import('@/utils/flashMessages')),
});

export const currentPhone = {
  platform: 'ios' as PlatformName,
  app: {} as Awaited<ReturnType<typeof loadApp>>,
  /** Flash messages that the user hasn't read yet. */
  messages: [] as string[],
};

/** Each phone's storage while the other phone is in use. */
const savedStorage: Record<PlatformName, [string, string][]> = { android: [], ios: [] };
let root: Root | undefined;
/** Counts the running app's pending requests. Each start of the app has its own counter. */
let currentRequestCounter = { pendingCount: 0 };
const navigation = createNavigationContainerRef<ParamListBase>();

export function resetPhones(): void {
  localStorage.clear();
  Object.assign(savedStorage, { android: [], ios: [] });
  vi.setSystemTime('2027-01-04T12:00');
}

/** Quits the app, and starts it on the same phone or the other one. */
export async function startApp(
  platform: PlatformName,
  serverUrl: string,
  respond: typeof fetch,
): Promise<void> {
  root?.unmount();
  // Clearing the timers also resets the clock.
  const now = Date.now();
  vi.clearAllTimers();
  vi.setSystemTime(now);
  savedStorage[currentPhone.platform] = Object.entries(localStorage);
  localStorage.clear();
  savedStorage[platform].forEach(([key, value]) => localStorage.setItem(key, value));
  document.cookie = `phone=${platform}; path=/`;
  (window as unknown as { happyDOM: { setURL(url: string): void } }).happyDOM.setURL(
    `${serverUrl}/?platform=${platform}`,
  );
  replaceFetch(respond);

  vi.resetModules();
  const app = await loadApp();
  Object.assign(currentPhone, { platform, app, messages: [] });
  app.onFlashMessage(({ message }) => void currentPhone.messages.push(message));
  await app.persistor.whenRestored;
  await app.cleanUpBrokenSignIn();
  app.loadUserData();
  void app.loadPlansOnSaleIfNeeded();
  void app.settleOlderPayment();
  renderApp(app);
  await waitUntil(() => navigation.isReady());
}

/**
 * Makes `fetch` send one request at a time, so that a scenario runs the same way every time. Requests from before a
 * restart never get a response.
 */
function replaceFetch(respond: typeof fetch): void {
  const requestCounter = { pendingCount: 0 };
  currentRequestCounter = requestCounter;
  let previousRequest: Promise<unknown> = Promise.resolve();
  globalThis.fetch = async (...request) => {
    requestCounter.pendingCount += 1;
    const response = previousRequest.then(() => respond(...request));
    previousRequest = response.catch(() => {}).then(() => (requestCounter.pendingCount -= 1));
    await previousRequest;
    return currentRequestCounter === requestCounter ? response : new Promise(() => {});
  };
}

function PageStack(props: object) {
  const { state, descriptors, NavigationContent } = useNavigationBuilder(StackRouter, props as never);
  return (
    <NavigationContent>
      {state.routes.map(({ key }) => (
        <main key={key}>{descriptors[key].render()}</main>
      ))}
    </NavigationContent>
  );
}
const Stack = createNavigatorFactory(PageStack)() as unknown as Record<
  'Navigator' | 'Screen',
  ComponentType<object>
>;
const EmptyPage = () => null;

function renderApp({ store, StoreProvider, PurchaseScreen, ...app }: typeof currentPhone.app): void {
  const pages = {
    MainStack: EmptyPage,
    SubscriptionPlanDetail: app.SubscriptionPlanDetailScreen,
    PersonalDetails: EmptyPage,
    PurchaseRazorPay: PurchaseScreen,
    InApp: PurchaseScreen,
    InAppPurchase: PurchaseScreen,
    MySubscription: app.MySubscriptionScreen,
  };
  document.body.innerHTML = '';
  root = createRoot(document.body.appendChild(document.createElement('div')));
  root.render(
    <Provider store={store}>
      <StoreProvider>
        <BaseNavigationContainer ref={navigation}>
          <Stack.Navigator>
            {Object.entries(pages).map(([name, component]) => (
              <Stack.Screen key={name} {...{ name, component }} />
            ))}
          </Stack.Navigator>
        </BaseNavigationContainer>
      </StoreProvider>
    </Provider>,
  );
}

/** The app is treated as idle after this many turns of the event loop without a pending request. */
const IDLE_TURNS = 12;

async function waitUntilIdle(): Promise<void> {
  for (let turns = 0; turns < IDLE_TURNS; turns += 1) {
    await new Promise((resolve) => setImmediate(resolve));
    if (currentRequestCounter.pendingCount > 0) turns = 0;
  }
}

/** Advances the clock until the check passes, by about 20 seconds at most. Returns whether it passed. */
export async function waitUntil(check: () => boolean): Promise<boolean> {
  for (const end = Date.now() + 20_000; ; vi.advanceTimersToNextTimer()) {
    await waitUntilIdle();
    if (check()) return true;
    if (vi.getTimerCount() === 0 || Date.now() > end) return false;
  }
}

export const openPage = (name: string, params: object) =>
  navigation.resetRoot({ index: 1, routes: [{ name: 'MainStack' }, { name, params }] });
export const getCurrentRouteName = () => navigation.getCurrentRoute()?.name;

/** The open dialog, or else the current page. Like the `Modal` mock, the app's alerts have `data-over-app`. */
const getFrontElement = () =>
  document.querySelector('[data-over-app] > *') ?? [...document.querySelectorAll('main')].at(-1)!;

export function getVisibleText(): string {
  const copy = getFrontElement().cloneNode(true) as HTMLElement;
  copy.querySelectorAll('style').forEach((style) => style.remove());
  return copy.textContent;
}

export const findButton = (text: string) =>
  [...getFrontElement().querySelectorAll<HTMLElement>('button, [role=button]')].findLast(({ textContent }) =>
    textContent.startsWith(text),
  );
