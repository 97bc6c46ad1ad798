import { currentClientId } from '@/account/currentUser';
import { isFreePack } from '@/account/plans/isFreePack';
import { mayHaveUnloadedPlans, loadMissingPlans } from '@/account/plans/userPlans';
import { getActivePlan, hasActivePlan } from '@/account/plans/useActivePlan';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleDetailParams } from '@/constants/pageParams';
import { inAppBrowser } from '@/platform/inAppBrowser';
import { launchScreen } from '@/platform/launchScreen';
import { getLaunchLink, onLink } from '@/platform/links';
import type { PushClick } from '@/platform/measuring/moEngage';
import { prefetchTitle } from '@/scenes/detail/requestTitle';
import { store } from '@/store/store';
import { isInTabs, isTitlePage } from '@/utils/appNavigation';
import { fallbackTo } from '@/utils/caughtErrors';
import { loadScreens } from '../screenLoader';
import { getLinkAction, getPushClickAction } from '../links/linkAction';
import type { LinkUser } from '../links/linkTargets';
import { parseLink } from '../links/parseLink';
import { performLinkAction } from '../links/performLinkAction';
import { markAppStarted, getLinkNavigation, enqueueLink, dequeueLinks, type IncomingLink } from './linkQueue';

/** Hides the launch screen at the latest this long after `openTabs`. */
const MAX_LAUNCH_SCREEN_TIME = 10_000;

/** Gives the first tab time to render before a link opens a page on top of it. */
const LINK_PAUSE = 800;

function currentLinkUser(): LinkUser {
  const state = store.getState();
  const plan = getActivePlan(state);
  return {
    hasPurchased: hasActivePlan(state),
    hasProfile: !!currentClientId(),
    hasFreePack: isFreePack(plan),
    isOverdue: plan?.isOverdue,
  };
}

/** Whether the link's target depends on the user's plans, which haven't loaded yet. */
const waitsForPlans = (link: string) =>
  currentLinkUser().hasPurchased && mayHaveUnloadedPlans() && !!parseLink(link).path?.startsWith('plans');

const ACTION_GETTERS = { push: getPushClickAction, link: getLinkAction };

async function openIncomingLink({ source, link }: IncomingLink) {
  // The phone only stores that the user has a plan, not which one. Free pack users may still buy another.
  if (waitsForPlans(link)) await loadMissingPlans();
  performLinkAction(ACTION_GETTERS[source](link, currentLinkUser()), getLinkNavigation());
}

const openQueuedLinks = () => dequeueLinks().forEach((arrival) => void openIncomingLink(arrival));

function handleIncomingLink(arrival: IncomingLink) {
  // Duplicates must not close the web page that the link has opened.
  if (!enqueueLink(arrival)) return;
  inAppBrowser.close();
  openQueuedLinks();
}

export function routePushClick(click: PushClick) {
  const link = click.payload?.app_extra?.moe_deeplink;
  // Campaign authors can put anything here.
  if (typeof link !== 'string' || !link) return inAppBrowser.close();
  analyticsTracker.trackAppsFlyerEvents('notification_clicked');
  handleIncomingLink({ source: 'push', link });
}

/** Links that other apps or the browser open while the app is running. */
onLink((link) => handleIncomingLink({ source: 'link', link }));

/**
 * The link that started the app. Must run before any push is delivered: a tapped push arrives as both, but must open
 * only one page. If Android reopens the window of a running app, the push comes first.
 */
export async function queueLaunchLink(): Promise<string | null> {
  const link = await getLaunchLink().catch(fallbackTo(null));
  if (link) enqueueLink({ source: 'link', link }, { hasStartedApp: true });
  return link;
}

/** Prefetches the title of the launch link while the tabs are still loading. */
export async function prefetchLinkedTitle(): Promise<void> {
  const link = await getLaunchLink();
  const action = link && getLinkAction(link, currentLinkUser());
  if (action && action.type === 'openPage' && isTitlePage(action.name))
    prefetchTitle(action.params as TitleDetailParams);
}

/** Replaces the splash screen with the tabs, unless a link skips them. */
export function openTabs(link: string | null, hasOnboarded: boolean): void {
  if (!hasOnboarded || !link || waitsForPlans(link))
    getLinkNavigation().reset({ index: 0, routes: [{ name: 'MainStack' }] });
  setTimeout(() => launchScreen.hide(), MAX_LAUNCH_SCREEN_TIME);
}

/** Lets links and pushes open their pages, starting with the one that launched the app. */
export async function startOpeningLinks(link: string | null, isOpen: () => boolean): Promise<void> {
  const action = link && getLinkAction(link, currentLinkUser());
  // Load the screens first. A page opened earlier would render only after the tabs below it are done.
  if (action && action.type === 'openPage' && !isInTabs(action.name))
    await Promise.all([loadScreens(), new Promise((resolve) => setTimeout(resolve, LINK_PAUSE))]);
  if (!isOpen()) return;
  markAppStarted();
  openQueuedLinks();
}
