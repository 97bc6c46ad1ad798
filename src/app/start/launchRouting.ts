import { currentClientId } from '@/account/currentUser';
import { isFreePack } from '@/account/plans/isFreePack';
import { lacksPlans, loadMissingPlans } from '@/account/plans/ownPlans';
import { getGoodPlan, hasGoodPlan } from '@/account/plans/useGoodPlan';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleDetailParams } from '@/constants/pageParams';
import { inAppBrowser } from '@/platform/inAppBrowser';
import { launchScreen } from '@/platform/launchScreen';
import { launchLink, onLink } from '@/platform/links';
import type { PushClick } from '@/platform/measuring/moEngage';
import { askForTitleOfStart } from '@/scenes/detail/requestTitle';
import { store } from '@/store/store';
import { isInTabs, isTitlePage } from '@/utils/appNavigation';
import { otherwise } from '@/utils/caught';
import { loadScreens } from '../screenLoader';
import { linkStep, pushClickStep } from '../links/linkStep';
import type { LinkUser } from '../links/linkTargets';
import { readLink } from '../links/readLink';
import { takeLinkStep } from '../links/takeLinkStep';
import { endStart, openNavigation, takeIn, takeOut, type Arrival } from './linkQueue';

/** Hides the launch screen at the latest this long after `openTabs`. */
const LATEST_ENTRY = 10_000;

/** Gives the first tab time to render before a link opens a page on top of it. */
const LINK_PAUSE = 800;

function currentLinkUser(): LinkUser {
  const state = store.getState();
  const plan = getGoodPlan(state);
  return {
    hasPurchased: hasGoodPlan(state),
    hasProfile: !!currentClientId(),
    hasFreePack: isFreePack(plan),
    isOverdue: plan?.isOverdue,
  };
}

/** Whether the link's target depends on the user's plans, which haven't loaded yet. */
const waitsForPlans = (link: string) =>
  currentLinkUser().hasPurchased && lacksPlans() && !!readLink(link).path?.startsWith('plans');

const STEP_OF = { push: pushClickStep, link: linkStep };

async function follow({ way, link }: Arrival) {
  // The phone only stores that the user has a plan, not which one. Free pack users may still buy another.
  if (waitsForPlans(link)) await loadMissingPlans();
  takeLinkStep(STEP_OF[way](link, currentLinkUser()), openNavigation());
}

const followAll = () => takeOut().forEach((arrival) => void follow(arrival));

function arrive(arrival: Arrival) {
  // Duplicates must not close the web page that the link has opened.
  if (!takeIn(arrival)) return;
  inAppBrowser.close();
  followAll();
}

export function routePushClick(click: PushClick) {
  const link = click.payload?.app_extra?.moe_deeplink;
  // Campaign authors can put anything here.
  if (typeof link !== 'string' || !link) return inAppBrowser.close();
  analyticsTracker.trackAppsFlyerEvents('notification_clicked');
  arrive({ way: 'push', link });
}

/** Links that other apps or the browser open while the app is running. */
onLink((link) => arrive({ way: 'link', link }));

/**
 * The link that started the app. Must run before any push is delivered: a tapped push arrives as both, but must open
 * only one page. If Android reopens the window of a running app, the push comes first.
 */
export async function takeLaunchLink(): Promise<string | null> {
  const link = await launchLink().catch(otherwise(null));
  if (link) takeIn({ way: 'link', link }, { hasStartedApp: true });
  return link;
}

/** Prefetches the title of the launch link while the tabs are still loading. */
export async function askForLinkedTitle(): Promise<void> {
  const link = await launchLink();
  const step = link && linkStep(link, currentLinkUser());
  if (step && step.type === 'openPage' && isTitlePage(step.name))
    askForTitleOfStart(step.params as TitleDetailParams);
}

/** Replaces the splash screen with the tabs, unless a link skips them. */
export function openTabs(link: string | null, hasOnboarded: boolean): void {
  if (!hasOnboarded || !link || waitsForPlans(link))
    openNavigation().reset({ index: 0, routes: [{ name: 'MainStack' }] });
  setTimeout(() => launchScreen.hide(), LATEST_ENTRY);
}

/** Lets links and pushes open their pages, starting with the one that launched the app. */
export async function followLinks(link: string | null, isOpen: () => boolean): Promise<void> {
  const step = link && linkStep(link, currentLinkUser());
  // Load the screens first. A page opened earlier would render only after the tabs below it are done.
  if (step && step.type === 'openPage' && !isInTabs(step.name))
    await Promise.all([loadScreens(), new Promise((resolve) => setTimeout(resolve, LINK_PAUSE))]);
  if (!isOpen()) return;
  endStart();
  followAll();
}
