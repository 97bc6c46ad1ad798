import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import { lookUpCountry } from '@/account/preferences/countryLookup';
import { askForLostSignIn, endBrokenSignIn } from '@/account/brokenSignIn';
import { currentClientId, signedInUserId } from '@/account/currentUser';
import { showStoredUser } from '@/account/ownDetails';
import { loadOptions } from '@/account/preferences/optionLists';
import { refreshPreferences } from '@/account/preferences/ownPreferences';
import { endExpiredSignInsWith } from '@/account/loginRequired';
import { bringOwnData } from '@/account/markSignedIn';
import { loadPlansAndLowestPrice } from '@/account/plans/planCatalogue';
import { bringPlans } from '@/account/plans/ownPlans';
import { reportKeptPayment } from '@/account/purchase/purchase';
import { openSessionAtLast } from '@/account/session';
import { loadSupportPages } from '@/account/supportPages';
import { takeTitlesAlongAtLast } from '@/account/titles/guestTitles';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { actions } from '@/context-store/actions';
import { actionDispatch } from '@/context-store/contextStore';
import { checkIfFirstLaunch, userHasOnboarded } from '@/context-store/deviceFlags';
import { appStateRestored } from '@/context-store/restoreAppState';
import { onAppStateChange } from '@/platform/appState';
import { askUntilThere, bringInTime } from '@/platform/askAgain';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';
import { launchLink } from '@/platform/links';
import * as moEngage from '@/platform/measuring/moEngage';
import { requestSmsReading } from '@/platform/permissions';
import { platformName } from '@/platform/platformName';
import * as smartlook from '@/platform/measuring/smartlook';
import { setStatusBarContent } from '@/platform/statusBar';
import { storage } from '@/platform/storage';
import { askForWidgetsOfStart } from '@/scenes/premium/usePremiumWidgets';
import { setSyncSubscriptionScreen } from '@/store/actions/user';
import { persistor, store } from '@/store/store';
import { storeTexts } from '@/store/storeTexts';
import { loadFonts } from '@/platform/loadFonts';
import { noteCaught, otherwise } from '@/utils/caught';
import { loadFirstTab } from '../tabs/TabNavigator';
import { askForLinkedTitle, followLinks, openTabs, routePushClick, takeLaunchLink } from './launchRouting';
import { openLinksIn } from './linkQueue';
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
const askForRegion = (ask: () => Promise<boolean>) => void askUntilThere(ask, () => {}, { mostTries: 5 });

/** Selects languages by region if that's still to be done. Users who sign in before that keep their own. */
async function selectFirstLanguages(userId: string) {
  const kept = await storage.getMany(['isOnboarded', 'regionalLanguages']).catch(otherwise([]));
  // Shared by all tries, so that analytics count each outcome once per start.
  const reported = new Set<string>();
  if (kept.some(([, text]) => !text)) askForRegion(() => selectRegionLanguages(userId, reported));
}

/** Skipped if a link leads past the first tab. Its list would be stale by the time the user gets there. */
async function askForFirstTab() {
  if (!(await launchLink())) askForWidgetsOfStart();
}

function startRecording(): void {
  if (config.SMARTLOOK_KEY) smartlook.start(config.SMARTLOOK_KEY);
}

function setIsSkip(isSkip: boolean): void {
  void storeTexts([['isSkip', String(isSkip)]]);
  actionDispatch(actions.CHANGE_ISSKIP, { data: isSkip });
}

function startMessages(): void {
  const version = deviceInfo.osVersion();
  moEngage.initialize();
  moEngage.setUserAttribute('user_unique_id', deviceInfo.uniqueId());
  moEngage.setUserAttribute('Android Version', platformName() === 'android' ? version : ' ');
  moEngage.setUserAttribute('iOS Version', platformName() === 'ios' ? version : ' ');
  moEngage.onPushClick(routePushClick);
}

/** The splash screen waits this long for the plans. After that, they arrive later. */
const LONGEST_START = 10_000;
const longEnough = () => new Promise((resolve) => setTimeout(resolve, LONGEST_START));

const inBackground = (task: Promise<unknown>) => void task.catch(noteCaught);

function startForUser(endSession: () => void): void {
  inBackground(askForLostSignIn(endSession));
  endExpiredSignInsWith(endSession);
  bringOwnData();
  inBackground(reportKeptPayment());
  inBackground(openSessionAtLast());
  inBackground(appStateRestored().then(takeTitlesAlongAtLast));
  showStoredUser();
}

onAppStateChange((state) => {
  if (state !== 'active' || !currentClientId()) return;
  // In the meantime, a plan may have ended or been bought elsewhere, and preferences may have changed on other devices.
  bringPlans();
  void refreshPreferences();
});

/** Leaves the splash screen for the tabs, then for the page of the link that started the app. */
async function routeAfterLaunch(isOnboarded: Promise<boolean>, isOpen: () => boolean): Promise<void> {
  const link = await takeLaunchLink();
  const hasOnboarded = await isOnboarded;
  if (!hasOnboarded) {
    startRecording();
    setIsSkip(false);
  }
  openTabs(link, hasOnboarded);
  // The push that started the app is reported at once, and its page belongs on top of the tabs.
  startMessages();
  await followLinks(link, isOpen);
}

/** Runs the startup tasks, mostly in parallel. Resolves when the app leaves the splash screen or its window closes. */
export async function runStartup(navigation: RootNavigation, endSession: () => void): Promise<void> {
  const isOpen = openLinksIn(navigation);
  inBackground(askForLinkedTitle());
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
  startForUser(endSession);
  if (!persistor.isRead()) {
    // Storage was so slow to name the last user that the app started as if for a guest.
    void persistor.read.then((isKnown) => isKnown && startForUser(endSession));
  }
  analyticsTracker.appsFlyerSetup();
  inBackground(setupPushAndTracking());
  askForRegion(async () => !!(await lookUpCountry()));
  const plansAreLoaded = Promise.race([bringInTime(loadPlansAndLowestPrice), longEnough()]);
  setIsSkip(true);
  setStatusBarContent('light');

  inBackground(sendRetentionEvent(userId));
  inBackground(loadSupportPages());
  inBackground(selectFirstLanguages(userId));
  actionDispatch(actions.UPDATE_ONBOARD_USER_STATE, true);
  store.dispatch(setSyncSubscriptionScreen(true));

  // Done while the plans are loading.
  inBackground(askForFirstTab());
  loadFirstTab();
  await Promise.all([plansAreLoaded, loadFonts()]);
  if (isOpen()) await routeAfterLaunch(isOnboarded, isOpen);
}
