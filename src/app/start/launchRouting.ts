import { currentClientId } from '@/account/currentUser';
import { lacksPlans, loadMissingPlans } from '@/account/plans/ownPlans';
import { getGoodPlan, hasGoodPlan } from '@/account/plans/useGoodPlan';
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
import { linkStep, pushClickStep } from '../links/linkStep';
import type { LinkUser } from '../links/linkTargets';
import { readLink } from '../links/readLink';
import { takeLinkStep } from '../links/takeLinkStep';
import { endStart, openNavigation, takeIn, takeOut, type Arrival } from './linkQueue';

/** Whoever still looks at the launch screen by then is let in. */
const LATEST_ENTRY = 10_000;

/** The first tab needs a moment to stand before a page opens on top of it. */
const LINK_PAUSE = 800;

function currentLinkUser(): LinkUser {
  const state = store.getState();
  return {
    hasPurchased: hasGoodPlan(state),
    hasProfile: !!currentClientId(),
    planCode: getGoodPlan(state)?.plan_code,
  };
}

/** Whether the plans decide where the link leads, and the phone does not know them yet. */
const waitsForPlans = (link: string) =>
  currentLinkUser().hasPurchased && lacksPlans() && !!readLink(link).path?.startsWith('plans');

const STEP_OF = { push: pushClickStep, link: linkStep };

async function follow({ way, link }: Arrival) {
  // The phone keeps that somebody has a plan, but not which: whoever has the free one may still buy another.
  if (waitsForPlans(link)) await loadMissingPlans();
  takeLinkStep(STEP_OF[way](link, currentLinkUser()), openNavigation());
}

const followAll = () => takeOut().forEach((arrival) => void follow(arrival));

function arrive(arrival: Arrival) {
  // The page that is open can be the very one that this link has opened.
  if (!takeIn(arrival)) return;
  inAppBrowser.close();
  followAll();
}

function routePushClick(click: moEngage.PushClick) {
  const link = click.payload?.app_extra?.moe_deeplink;
  // Whoever writes a campaign can put anything there.
  if (typeof link !== 'string' || !link) return inAppBrowser.close();
  analyticsTracker.trackAppsFlyerEvents('notification_clicked');
  arrive({ way: 'push', link });
}

/** A link that another app or the browser hands to the running app. */
onLink((link) => arrive({ way: 'link', link }));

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
  // Before any push is told, so that the one that has brought it opens no second page. Between two windows the push
  // comes first.
  if (link) takeIn({ way: 'link', link }, { hasStartedApp: true });
  const hasOnboarded = await isOnboarded.catch(() => false);

  if (!hasOnboarded) {
    if (config.SMARTLOOK_KEY) smartlook.start(config.SMARTLOOK_KEY);
    void storeTexts([['isSkip', 'false']]);
    actionDispatch(actions.CHANGE_ISSKIP, { data: false });
  }
  if (!hasOnboarded || !link || waitsForPlans(link))
    openNavigation().reset({ index: 0, routes: [{ name: 'MainStack' }] });
  setTimeout(() => launchScreen.hide(), LATEST_ENTRY);
  // The push that started the app is told at once, and its page belongs on top of the tabs.
  startMoEngage();

  const step = link && linkStep(link, currentLinkUser());
  if (step && step.type === 'openPage' && !isInTabs(step.name))
    await new Promise((resolve) => setTimeout(resolve, LINK_PAUSE));
  if (!isOpen()) return;
  endStart();
  followAll();
}
