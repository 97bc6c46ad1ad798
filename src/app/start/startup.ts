import { loadLocation } from '@/account/preferences/userLocation';
import { showLoginRequiredIfTokenLost, cleanUpBrokenSignIn } from '@/account/brokenSignIn';
import { getCurrentClientId, getSignedInUserId } from '@/account/currentUser';
import { copyUserToContextStore } from '@/account/userDetails';
import { loadOptions } from '@/account/preferences/optionLists';
import { syncPreferences } from '@/account/preferences/userPreferences';
import { setExpiredSignInHandler } from '@/account/loginRequired';
import { loadUserData } from '@/account/completeSignIn';
import { loadPlansAndLowestPrice } from '@/account/plans/plansOnSale';
import { refreshPlansWithRetry } from '@/account/plans/userPlans';
import { settleOlderPayment } from '@/account/purchase/purchase';
import { resumeSignInReport } from '@/account/signInReport';
import { loadSupportPages } from '@/account/supportPages';
import { resumeTitleTransfer } from '@/account/titles/guestTitles';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { actions } from '@/context-store/actions';
import { actionDispatch } from '@/context-store/contextStore';
import { checkIfFirstLaunch, userHasOnboarded } from '@/context-store/deviceFlags';
import { waitForRestoredState } from '@/context-store/restoreAppState';
import { onAppStateChange } from '@/platform/appState';
import { retryUntilLoaded, loadWithRetry } from '@/platform/retry';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';
import { launchScreen } from '@/platform/launchScreen';
import { getLaunchLink } from '@/platform/links';
import * as moEngage from '@/platform/analytics/moEngage';
import { requestSmsPermission } from '@/platform/permissions';
import { platformName } from '@/platform/platformName';
import * as smartlook from '@/platform/analytics/smartlook';
import { setStatusBarContent } from '@/platform/statusBar';
import { storage } from '@/platform/storage';
import { prefetchPremiumWidgets } from '@/scenes/premium/usePremiumWidgets';
import { setSyncSubscriptionScreen } from '@/store/actions/user';
import { persistor, store } from '@/store/store';
import { saveOnDevice } from '@/store/saveOnDevice';
import { loadFonts } from '@/platform/loadFonts';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import { loadInitialTabModule } from '../tabs/TabNavigator';
import {
  prefetchLinkedTitle,
  startOpeningLinks,
  openTabsIfNeeded,
  routePushClick,
  queueLaunchLink,
} from './launchRouting';
import { createWindowOpenCheck, setLinkNavigation, type RootNavigation } from './linkQueue';
import { setupPushAndTracking } from './pushAndTracking';
import { sendRetentionEvent } from './retentionEvent';
import { selectRegionLanguages } from './selectRegionLanguages';

const SMS_RATIONALE = {
  title: 'Strimzo SMS Permission',
  message: 'Strimzo needs access to SMSto auto-detect the OTP.',
  buttonNegative: 'Cancel',
  buttonPositive: 'OK',
};

/** Stops after a few attempts, because ad blockers may block the lookup permanently. */
const lookUpLocationWithRetry = (lookUpLocation: () => Promise<boolean>) =>
  void retryUntilLoaded(lookUpLocation, () => {}, { maxAttempts: 5 });

/** Selects languages by region, unless an earlier launch has done so. */
async function selectRegionLanguagesWithRetry(userId: string) {
  const savedValues = await storage.getMany(['isOnboarded', 'regionalLanguages']).catch(fallbackTo([]));
  // All attempts share this set, so that each outcome is only reported once per launch.
  const reportedOutcomes = new Set<string>();
  if (savedValues.some(([, text]) => !text))
    lookUpLocationWithRetry(() => selectRegionLanguages(userId, reportedOutcomes));
}

/** Does nothing if a link started the app, because the data would be stale once the user gets to the initial tab. */
async function prefetchInitialTabData() {
  if (!(await getLaunchLink())) prefetchPremiumWidgets();
}

function startSessionRecording(): void {
  if (config.SMARTLOOK_KEY) smartlook.start(config.SMARTLOOK_KEY);
}

/**
 * Saves whether the user has skipped onboarding. If so, the app doesn't report it as complete. Startup first saves
 * `true`, and then `false` if the user turns out to be new.
 */
function setOnboardingSkipped(isSkipped: boolean): void {
  void saveOnDevice([['isSkip', String(isSkipped)]]);
  actionDispatch(actions.CHANGE_ISSKIP, { data: isSkipped });
}

function startMoEngage(): void {
  const version = deviceInfo.osVersion();
  moEngage.initialize();
  moEngage.setUserAttribute('user_unique_id', deviceInfo.uniqueId());
  moEngage.setUserAttribute('Android Version', platformName() === 'android' ? version : ' ');
  moEngage.setUserAttribute('iOS Version', platformName() === 'ios' ? version : ' ');
  moEngage.setPushClickListener(routePushClick);
}

/** The splash screen waits at most this long for the plans. */
const PLANS_TIMEOUT = 10_000;
const waitForPlansTimeout = () => new Promise((resolve) => setTimeout(resolve, PLANS_TIMEOUT));

const runInBackground = (task: Promise<unknown>) => void task.catch(logIfBug);

/** Runs the startup tasks that depend on who the user is. */
function runUserStartup(endSession: () => void): void {
  runInBackground(showLoginRequiredIfTokenLost(endSession));
  setExpiredSignInHandler(endSession);
  loadUserData();
  runInBackground(settleOlderPayment());
  runInBackground(resumeSignInReport());
  runInBackground(waitForRestoredState().then(resumeTitleTransfer));
  copyUserToContextStore();
}

onAppStateChange((state) => {
  if (state !== 'active' || !getCurrentClientId()) return;
  // While the user was away, a plan may have ended, or another device may have changed plans or preferences.
  refreshPlansWithRetry();
  void syncPreferences();
});

/**
 * The native launch screen covers all pages until one of them hides it. If none does, it disappears this long after
 * startup.
 */
const MAX_LAUNCH_SCREEN_TIME = 10_000;

/** Opens the tabs, the page that the launch link points to, or both. */
async function routeAfterLaunch(
  onboardingCheck: Promise<boolean>,
  isWindowOpen: () => boolean,
): Promise<void> {
  const launchLink = await queueLaunchLink();
  const hasOnboarded = await onboardingCheck;
  if (!hasOnboarded) {
    // For new users, the recording starts a second time here.
    startSessionRecording();
    setOnboardingSkipped(false);
  }
  openTabsIfNeeded(launchLink, hasOnboarded);
  setTimeout(() => launchScreen.hide(), MAX_LAUNCH_SCREEN_TIME);
  // This immediately delivers the push that started the app, whose page must open on top of the tabs.
  startMoEngage();
  await startOpeningLinks(launchLink, isWindowOpen);
}

/** Runs the startup tasks, mostly in parallel. Resolves when the app leaves the splash screen or its window closes. */
export async function runStartup(navigation: RootNavigation, endSession: () => void): Promise<void> {
  setLinkNavigation(navigation);
  // Android may close the app's window during startup.
  const isWindowOpen = createWindowOpenCheck();
  runInBackground(prefetchLinkedTitle());
  // Skip this if the store isn't restored yet: by the time it is, the user may be in the middle of signing in.
  const brokenSignInCleanup = persistor.isRestored() ? cleanUpBrokenSignIn() : undefined;
  runInBackground(loadOptions('languages'));
  runInBackground(loadOptions('onboardGenres'));
  await brokenSignInCleanup;
  const userId = getSignedInUserId();

  startSessionRecording();
  runInBackground(checkIfFirstLaunch().then((isFirst) => isFirst && moEngage.setAppStatus('install')));
  const onboardingCheck = userHasOnboarded();

  if (platformName() === 'android') runInBackground(requestSmsPermission(SMS_RATIONALE));
  runUserStartup(endSession);
  if (!persistor.isRestored()) {
    // Storage was too slow, so the app has treated the user as a guest. Repeat these tasks once the user is known.
    void persistor.whenRestored.then((isRestored) => isRestored && runUserStartup(endSession));
  }
  analyticsTracker.appsFlyerSetup();
  runInBackground(setupPushAndTracking());
  lookUpLocationWithRetry(async () => !!(await loadLocation()));
  const plansOrTimeout = Promise.race([loadWithRetry(loadPlansAndLowestPrice), waitForPlansTimeout()]);
  setOnboardingSkipped(true);
  setStatusBarContent('light');

  runInBackground(sendRetentionEvent(userId));
  runInBackground(loadSupportPages());
  runInBackground(selectRegionLanguagesWithRetry(userId));
  actionDispatch(actions.UPDATE_ONBOARD_USER_STATE, true);
  store.dispatch(setSyncSubscriptionScreen(true));

  // Do this while the plans are loading.
  runInBackground(prefetchInitialTabData());
  loadInitialTabModule();
  await Promise.all([plansOrTimeout, loadFonts()]);
  if (isWindowOpen()) await routeAfterLaunch(onboardingCheck, isWindowOpen);
}
