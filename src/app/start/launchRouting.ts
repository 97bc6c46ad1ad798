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

/** Whoever still looks at the launch screen by then is let in. */
const LATEST_ENTRY = 10_000;

/** The first tab needs a moment to stand before a page opens on top of it. */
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

export function routePushClick(click: PushClick) {
  const link = click.payload?.app_extra?.moe_deeplink;
  // Whoever writes a campaign can put anything there.
  if (typeof link !== 'string' || !link) return inAppBrowser.close();
  analyticsTracker.trackAppsFlyerEvents('notification_clicked');
  arrive({ way: 'push', link });
}

/** A link that another app or the browser hands to the running app. */
onLink((link) => arrive({ way: 'link', link }));

/**
 * The link that started the app. It must be asked for before any push is told, so that the one that has brought it opens
 * no second page. Between two windows the push comes first.
 */
export async function takeLaunchLink(): Promise<string | null> {
  const link = await launchLink().catch(otherwise(null));
  if (link) takeIn({ way: 'link', link }, { hasStartedApp: true });
  return link;
}

/** Asks for the title that this link names, while the tabs are still on their way. */
export async function askForLinkedTitle(): Promise<void> {
  const link = await launchLink();
  const step = link && linkStep(link, currentLinkUser());
  if (step && step.type === 'openPage' && isTitlePage(step.name))
    askForTitleOfStart(step.params as TitleDetailParams);
}

/** Leaves the splash picture for the tabs, unless a link leads past them. */
export function openTabs(link: string | null, hasOnboarded: boolean): void {
  if (!hasOnboarded || !link || waitsForPlans(link))
    openNavigation().reset({ index: 0, routes: [{ name: 'MainStack' }] });
  setTimeout(() => launchScreen.hide(), LATEST_ENTRY);
}

/** From now on links and pushes open their pages: first the one that started the app. */
export async function followLinks(link: string | null, isOpen: () => boolean): Promise<void> {
  const step = link && linkStep(link, currentLinkUser());
  // A page that opens before its screen is there would be drawn only when the tabs below it have nothing left to draw.
  if (step && step.type === 'openPage' && !isInTabs(step.name))
    await Promise.all([loadScreens(), new Promise((resolve) => setTimeout(resolve, LINK_PAUSE))]);
  if (!isOpen()) return;
  endStart();
  followAll();
}
