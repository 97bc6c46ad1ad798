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

/** Ad blockers keep the region from a phone for good. Others have it long before the last of these tries. */
const askForRegion = (ask: () => Promise<boolean>) => void askUntilThere(ask, () => {}, { mostTries: 5 });

/** Somebody can have signed in, and have languages of their own, before the region was found. */
async function selectFirstLanguages(userId: string) {
  const kept = await storage.getMany(['isOnboarded', 'regionalLanguages']).catch(otherwise([]));
  // A start tries several times, and whoever reads the analytics counts starts.
  const reported = new Set<string>();
  if (kept.some(([, text]) => !text)) askForRegion(() => selectRegionLanguages(userId, reported));
}

/** A link leads past the first tab. Its list would be old by the time that somebody comes there. */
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

/** Nobody looks longer at the splash picture for the plans. They come later then. */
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
  // A plan can have ended meanwhile, or have been bought elsewhere. The same person also chooses on other devices.
  bringPlans();
  void refreshPreferences();
});

/** Leaves the splash picture: for the tabs, and from there for the page of the link that started the app. */
async function routeAfterLaunch(isOnboarded: Promise<boolean>, isOpen: () => boolean): Promise<void> {
  const link = await takeLaunchLink();
  const hasOnboarded = await isOnboarded;
  if (!hasOnboarded) {
    startRecording();
    setIsSkip(false);
  }
  openTabs(link, hasOnboarded);
  // The push that started the app is told at once, and its page belongs on top of the tabs.
  startMessages();
  await followLinks(link, isOpen);
}

/** Starts every task of the app's start, none waiting for another, and resolves when the splash picture is left. */
export async function runStartup(navigation: RootNavigation, endSession: () => void): Promise<void> {
  const isOpen = openLinksIn(navigation);
  inBackground(askForLinkedTitle());
  // Later than that, somebody may be signing in just now.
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
    // The app has started as for a guest, because the phone took so long to say who was here last.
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

  // There is time for this while the plans are on their way.
  inBackground(askForFirstTab());
  loadFirstTab();
  await Promise.all([plansAreLoaded, loadFonts()]);
  if (isOpen()) await routeAfterLaunch(isOnboarded, isOpen);
}
