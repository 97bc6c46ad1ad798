import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import { currentClientId } from '@/account/currentUser';
import { loadMissingPlans } from '@/account/plans/ownPlans';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { actions } from '@/context-store/actions';
import { actionDispatch } from '@/context-store/contextStore';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';
import { inAppBrowser } from '@/platform/inAppBrowser';
import { launchScreen } from '@/platform/launchScreen';
import { launchLink, onLink } from '@/platform/links';
import * as moEngage from '@/platform/measuring/moEngage';
import * as smartlook from '@/platform/measuring/smartlook';
import { platformName } from '@/platform/platformName';
import { store } from '@/store/store';
import { storeTexts } from '@/store/storeTexts';
import { isInTabs } from '@/utils/appNavigation';
import { newestRun } from '@/utils/newestRun';
import { linkStep, pushClickStep } from '../links/linkStep';
import type { LinkUser } from '../links/linkTargets';
import { repetitionOfPush } from '../links/repetitionOfPush';
import { takeLinkStep } from '../links/takeLinkStep';

type RootNavigation = NavigationProp<ParamListBase>;

/** Whoever still looks at the launch screen by then is let in. */
const LATEST_ENTRY = 10_000;

/** The first tab needs a moment to stand before a page opens on top of it. */
const LINK_PAUSE = 800;

function currentLinkUser(): LinkUser {
  const { userProfileReducer, plansReducer } = store.getState();
  return {
    hasPurchased: !!userProfileReducer.userInfo.userHasPurchasedSubscription,
    hasProfile: !!currentClientId(),
    planCode: plansReducer.mySubscriptionPlans[0]?.plan_code,
  };
}

const isRepetition = repetitionOfPush();

/** Android can close the app's window and keep its script, which then starts once more in the next one. */
const windows = newestRun();
let navigation: RootNavigation;

let hasStarted = false;
/** The tabs replace whatever is open when the app has started, so the pages of links wait for them. */
const waiting: (() => void)[] = [];
const onceStarted = (step: () => void) => void (hasStarted ? step() : waiting.push(step));

/** From now on links wait for the tabs of this window, and when it has closed for those of the next one. */
export function openWindow(): () => void {
  const isNewest = windows.begin();
  hasStarted = false;
  return () => {
    // Android can take its time, and the next one is open by then.
    if (!isNewest()) return;
    windows.end();
    hasStarted = false;
  };
}

/** Links open their pages in this window. Answers with the question whether it is still open. */
export function openLinksIn(window: RootNavigation): () => boolean {
  navigation = window;
  return windows.current();
}

async function follow(link: string, stepOf: typeof linkStep) {
  // The phone keeps that somebody has a plan, but not which: whoever has the free one may still buy another.
  if (currentLinkUser().hasPurchased && link.includes('plans')) await loadMissingPlans();
  takeLinkStep(stepOf(link, currentLinkUser()), navigation);
}

function routePushClick(click: moEngage.PushClick) {
  inAppBrowser.close();
  const link = click.payload?.app_extra?.moe_deeplink;
  // Whoever writes a campaign can put anything there.
  if (typeof link !== 'string' || !link) return;
  analyticsTracker.trackAppsFlyerEvents('notification_clicked');
  if (!isRepetition('push', link)) onceStarted(() => void follow(link, pushClickStep));
}

/** A link that another app or the browser hands to the running app. */
function routeIncomingDeepLink(url: string) {
  if (!url || isRepetition('link', url)) return;
  inAppBrowser.close();
  onceStarted(() => void follow(url, linkStep));
}
onLink(routeIncomingDeepLink);

function startMoEngage() {
  const version = deviceInfo.osVersion();
  moEngage.initialize();
  moEngage.setUserAttribute('user_unique_id', deviceInfo.uniqueId());
  moEngage.setUserAttribute('Android Version', platformName() === 'android' ? version : ' ');
  moEngage.setUserAttribute('iOS Version', platformName() === 'ios' ? version : ' ');
  moEngage.onPushClick(routePushClick);
}

/** Leaves the splash picture: for the tabs, and from there for the page of the link that started the app. */
export async function routeAfterLaunch(isOnboarded: Promise<boolean>, isOpen: () => boolean) {
  if (!isOpen()) return;
  const link = await launchLink().catch(() => null);
  if (link) actionDispatch(actions.UPDATE_DEEPLINK_USER_STATE, true);
  // Noted before any push is told, so that the one that has brought it opens no second page. Between two windows the push
  // comes first, and waits for the end of this.
  const isOfWaitingPush = !!link && isRepetition('link', link);
  const hasOnboarded = await isOnboarded.catch(() => false);

  if (!hasOnboarded) {
    if (config.SMARTLOOK_KEY) smartlook.start(config.SMARTLOOK_KEY);
    void storeTexts([['isSkip', 'false']]);
    actionDispatch(actions.CHANGE_ISSKIP, { data: false });
  }
  if (!hasOnboarded || !link) navigation.reset({ index: 0, routes: [{ name: 'MainStack' }] });
  setTimeout(() => launchScreen.hide(), LATEST_ENTRY);
  // The push that started the app is told at once, and its page belongs on top of the tabs.
  startMoEngage();

  if (link) {
    const step = linkStep(link, currentLinkUser());
    if (step.type === 'openPage' && !isInTabs(step.name))
      await new Promise((resolve) => setTimeout(resolve, LINK_PAUSE));
    if (!isOfWaitingPush && isOpen()) await follow(link, linkStep);
  }
  if (!isOpen()) return;
  hasStarted = true;
  waiting.splice(0).forEach((step) => step());
}
