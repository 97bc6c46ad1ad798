import { getCurrentClientId } from '@/account/currentUser';
import { isFreePack } from '@/account/plans/isFreePack';
import { mayHavePlansToLoad, loadPlansIfNeeded } from '@/account/plans/userPlans';
import { getActivePlan, hasActiveOrLoadingPlan } from '@/account/plans/useActivePlan';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleDetailParams } from '@/constants/pageParams';
import { inAppBrowser } from '@/platform/inAppBrowser';
import { getLaunchLink, onLink } from '@/platform/links';
import type { PushClick } from '@/platform/analytics/moEngage';
import { prefetchTitle } from '@/scenes/detail/fetchTitle';
import { store } from '@/store/store';
import { isInTabs, isTitlePage } from '@/utils/appNavigation';
import { fallbackTo } from '@/utils/caughtErrors';
import { loadScreens } from '../screenLoader';
import { getLinkAction, getPushClickAction } from '../links/linkAction';
import type { LinkUser } from '../links/linkTargets';
import { parseLink } from '../links/parseLink';
import { performLinkAction } from '../links/performLinkAction';
import { markAppStarted, getLinkNavigation, enqueueLink, dequeueLinks, type IncomingLink } from './linkQueue';

/** The delay before the launch link's page opens, in milliseconds. Any tabs underneath can render during this time. */
const LINK_DELAY = 800;

function getLinkUser(): LinkUser {
  const state = store.getState();
  const plan = getActivePlan(state);
  return {
    hasPlan: hasActiveOrLoadingPlan(state),
    hasClientId: !!getCurrentClientId(),
    hasFreePack: isFreePack(plan),
    isOverdue: plan?.isOverdue,
  };
}

/** Whether the user's plans must load before the link's target is known. */
const mustLoadPlansFirst = (link: string) =>
  getLinkUser().hasPlan && mayHavePlansToLoad() && !!parseLink(link).path?.startsWith('plans');

const LINK_RESOLVERS = { push: getPushClickAction, link: getLinkAction };

async function openIncomingLink({ source, link }: IncomingLink) {
  // Where the link leads depends on the plan, but the device only remembers that the user has one.
  if (mustLoadPlansFirst(link)) await loadPlansIfNeeded();
  performLinkAction(LINK_RESOLVERS[source](link, getLinkUser()), getLinkNavigation());
}

const openQueuedLinks = () => dequeueLinks().forEach((incomingLink) => void openIncomingLink(incomingLink));

function handleIncomingLink(incomingLink: IncomingLink) {
  // A duplicate must not close the web page that the link has already opened.
  if (!enqueueLink(incomingLink)) return;
  inAppBrowser.close();
  openQueuedLinks();
}

export function routePushClick(click: PushClick) {
  const link = click.payload?.app_extra?.moe_deeplink;
  // Campaign authors can put anything here. Without a link, the push only brings the user back to the app.
  if (typeof link !== 'string' || !link) return inAppBrowser.close();
  analyticsTracker.trackAppsFlyerEvents('notification_clicked');
  handleIncomingLink({ source: 'push', link });
}

// Other apps or the browser may open links while the app is running.
onLink((link) => handleIncomingLink({ source: 'link', link }));

/**
 * Queues the link that launched the app, and returns it. A tapped push also arrives as a link, but must open only one
 * page. `enqueueLink` recognises the duplicate, whichever comes first.
 */
export async function queueLaunchLink(): Promise<string | null> {
  const launchLink = await getLaunchLink().catch(fallbackTo(null));
  if (launchLink) enqueueLink({ source: 'link', link: launchLink }, { isLaunchLink: true });
  return launchLink;
}

export async function prefetchLinkedTitle(): Promise<void> {
  const launchLink = await getLaunchLink();
  const action = launchLink && getLinkAction(launchLink, getLinkUser());
  if (action && action.type === 'openPage' && isTitlePage(action.name))
    prefetchTitle(action.params as TitleDetailParams);
}

/** Replaces the `SplashScreen` page with the tabs, unless an onboarded user's link can open its page right away. */
export function openTabsIfNeeded(launchLink: string | null, hasOnboarded: boolean): void {
  if (!hasOnboarded || !launchLink || mustLoadPlansFirst(launchLink))
    getLinkNavigation().reset({ index: 0, routes: [{ name: 'MainStack' }] });
}

/**
 * Lets links and pushes open their pages, starting with the one that launched the app. Does nothing if Android has
 * closed the app's window in the meantime.
 */
export async function startOpeningLinks(
  launchLink: string | null,
  isWindowOpen: () => boolean,
): Promise<void> {
  const action = launchLink && getLinkAction(launchLink, getLinkUser());
  // Load the screens first. Otherwise, the page would open empty, and only render after any tabs underneath it.
  if (action && action.type === 'openPage' && !isInTabs(action.name))
    await Promise.all([loadScreens(), new Promise((resolve) => setTimeout(resolve, LINK_DELAY))]);
  if (!isWindowOpen()) return;
  markAppStarted();
  openQueuedLinks();
}
