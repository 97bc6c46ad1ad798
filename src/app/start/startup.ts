import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import { lookUpCountry } from '@/account/preferences/countryLookup';
import { showLoginRequiredIfTokenLost, endBrokenSignIn } from '@/account/brokenSignIn';
import { currentClientId, signedInUserId } from '@/account/currentUser';
import { showStoredUser } from '@/account/userDetails';
import { loadOptions } from '@/account/preferences/optionLists';
import { refreshPreferences } from '@/account/preferences/userPreferences';
import { setExpiredSignInHandler } from '@/account/loginRequired';
import { loadUserData } from '@/account/markSignedIn';
import { loadPlansAndLowestPrice } from '@/account/plans/planCatalogue';
import { refreshPlansWithRetry } from '@/account/plans/userPlans';
import { resumeOpenPayment } from '@/account/purchase/purchase';
import { resumeOpeningSession } from '@/account/session';
import { loadSupportPages } from '@/account/supportPages';
import { resumeTitleTransfer } from '@/account/titles/guestTitles';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { actions } from '@/context-store/actions';
import { actionDispatch } from '@/context-store/contextStore';
import { checkIfFirstLaunch, userHasOnboarded } from '@/context-store/deviceFlags';
import { waitForAppState } from '@/context-store/restoreAppState';
import { onAppStateChange } from '@/platform/appState';
import { retryUntilLoaded, loadWithRetry } from '@/platform/retry';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';
import { getLaunchLink } from '@/platform/links';
import * as moEngage from '@/platform/measuring/moEngage';
import { requestSmsReading } from '@/platform/permissions';
import { platformName } from '@/platform/platformName';
import * as smartlook from '@/platform/measuring/smartlook';
import { setStatusBarContent } from '@/platform/statusBar';
import { storage } from '@/platform/storage';
import { prefetchPremiumWidgets } from '@/scenes/premium/usePremiumWidgets';
import { setSyncSubscriptionScreen } from '@/store/actions/user';
import { persistor, store } from '@/store/store';
import { saveOnDevice } from '@/store/saveOnDevice';
import { loadFonts } from '@/platform/loadFonts';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import { loadFirstTab } from '../tabs/TabNavigator';
import {
  prefetchLinkedTitle,
  startOpeningLinks,
  openTabs,
  routePushClick,
  queueLaunchLink,
} from './launchRouting';
import { routeLinksTo } from './linkQueue';
import { setupPushAndTracking } from './pushAndTracking';
import { sendRetentionEvent } from './retentionEvent';
import { selectRegionLanguages } from './selectRegionLanguages';

type RootNavigation = NavigationProp<ParamListBase>;

const SMS_RATIONALE = {
  title: 'Strimzo SMS Permission',
  message: 'Strimzo needs access to SMSto auto-detect the OTP.',
  buttonNegative: 'Cancel',
  buttonPositive: 'OK',
};

/** Ad blockers may block the region for good. Everyone else gets it long before the last of these tries. */
const retryRegionRequest = (ask: () => Promise<boolean>) =>
  void retryUntilLoaded(ask, () => {}, { mostTries: 5 });

/** Selects languages by region if that's still to be done. Users who sign in before that keep their own. */
async function selectInitialLanguages(userId: string) {
  const kept = await storage.getMany(['isOnboarded', 'regionalLanguages']).catch(fallbackTo([]));
  // Shared by all tries, so that analytics count each outcome once per start.
  const reported = new Set<string>();
  if (kept.some(([, text]) => !text)) retryRegionRequest(() => selectRegionLanguages(userId, reported));
}

/** Skipped if a link leads past the first tab. Its list would be stale by the time the user gets there. */
async function prefetchFirstTab() {
  if (!(await getLaunchLink())) prefetchPremiumWidgets();
}

function startRecording(): void {
  if (config.SMARTLOOK_KEY) smartlook.start(config.SMARTLOOK_KEY);
}

function setIsSkip(isSkip: boolean): void {
  void saveOnDevice([['isSkip', String(isSkip)]]);
  actionDispatch(actions.CHANGE_ISSKIP, { data: isSkip });
}

function startMoEngage(): void {
  const version = deviceInfo.osVersion();
  moEngage.initialize();
  moEngage.setUserAttribute('user_unique_id', deviceInfo.uniqueId());
  moEngage.setUserAttribute('Android Version', platformName() === 'android' ? version : ' ');
  moEngage.setUserAttribute('iOS Version', platformName() === 'ios' ? version : ' ');
  moEngage.onPushClick(routePushClick);
}

/** The splash screen waits this long for the plans. After that, they arrive later. */
const MAX_SPLASH_TIME = 10_000;
const splashTimeout = () => new Promise((resolve) => setTimeout(resolve, MAX_SPLASH_TIME));

const inBackground = (task: Promise<unknown>) => void task.catch(logIfBug);

function runUserStartup(endSession: () => void): void {
  inBackground(showLoginRequiredIfTokenLost(endSession));
  setExpiredSignInHandler(endSession);
  loadUserData();
  inBackground(resumeOpenPayment());
  inBackground(resumeOpeningSession());
  inBackground(waitForAppState().then(resumeTitleTransfer));
  showStoredUser();
}

onAppStateChange((state) => {
  if (state !== 'active' || !currentClientId()) return;
  // In the meantime, a plan may have ended or been bought elsewhere, and preferences may have changed on other devices.
  refreshPlansWithRetry();
  void refreshPreferences();
});

/** Leaves the splash screen for the tabs, then for the page of the link that started the app. */
async function routeAfterLaunch(isOnboarded: Promise<boolean>, isOpen: () => boolean): Promise<void> {
  const link = await queueLaunchLink();
  const hasOnboarded = await isOnboarded;
  if (!hasOnboarded) {
    startRecording();
    setIsSkip(false);
  }
  openTabs(link, hasOnboarded);
  // The push that started the app is reported at once, and its page belongs on top of the tabs.
  startMoEngage();
  await startOpeningLinks(link, isOpen);
}

/** Runs the startup tasks, mostly in parallel. Resolves when the app leaves the splash screen or its window closes. */
export async function runStartup(navigation: RootNavigation, endSession: () => void): Promise<void> {
  const isOpen = routeLinksTo(navigation);
  inBackground(prefetchLinkedTitle());
  // If the store is restored later, the user may be in the middle of signing in.
  const isNobodyLeft = persistor.isRead() ? endBrokenSignIn() : undefined;
  inBackground(loadOptions('languages'));
  inBackground(loadOptions('onboardGenres'));
  await isNobodyLeft;
  const userId = signedInUserId();

  startRecording();
  inBackground(checkIfFirstLaunch().then((isFirst) => isFirst && moEngage.setAppStatus('install')));
  const isOnboarded = userHasOnboarded();

  if (platformName() === 'android') inBackground(requestSmsReading(SMS_RATIONALE));
  runUserStartup(endSession);
  if (!persistor.isRead()) {
    // Storage was so slow to name the last user that the app started as if for a guest.
    void persistor.whenRead.then((isKnown) => isKnown && runUserStartup(endSession));
  }
  analyticsTracker.appsFlyerSetup();
  inBackground(setupPushAndTracking());
  retryRegionRequest(async () => !!(await lookUpCountry()));
  const plansAreLoaded = Promise.race([loadWithRetry(loadPlansAndLowestPrice), splashTimeout()]);
  setIsSkip(true);
  setStatusBarContent('light');

  inBackground(sendRetentionEvent(userId));
  inBackground(loadSupportPages());
  inBackground(selectInitialLanguages(userId));
  actionDispatch(actions.UPDATE_ONBOARD_USER_STATE, true);
  store.dispatch(setSyncSubscriptionScreen(true));

  // Done while the plans are loading.
  inBackground(prefetchFirstTab());
  loadFirstTab();
  await Promise.all([plansAreLoaded, loadFonts()]);
  if (isOpen()) await routeAfterLaunch(isOnboarded, isOpen);
}
