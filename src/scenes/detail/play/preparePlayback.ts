import { hasGuestAccount, isSignedIn } from '@/account/currentUser';
import { loadPlansIfNeeded } from '@/account/plans/userPlans';
import { loadPlansOnSaleIfNeeded } from '@/account/plans/plansOnSale';
import { isPlanStillLoading } from '@/account/plans/useActivePlan';
import { hasSubscriberWatchOption } from '@/account/plans/planCoverage';
import type { TitleRecord } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import { getPlansOnSaleIfLoaded } from '@/store/selectors';
import { store } from '@/store/store';
import { isSingleVideo } from './episodes';
import { requestPartnerPlayback } from './partnerPlayback';
import { shouldPrefetchStream, resolvePlayability, type PlanContext } from './playability';
import type { TitlePage } from '../titlePage';
import { loadResumePoint } from './watchProgress';

function getPlanContext(): PlanContext {
  const state = store.getState();
  return {
    isGuestAccount: hasGuestAccount(),
    plans: state.plansReducer.mySubscriptionPlans,
    isPlanStillLoading: isPlanStillLoading(state),
    plansOnSale: getPlansOnSaleIfLoaded(state),
  };
}

/**
 * Returns a key that changes when the Play button may need a new offer. The plans on sale only matter if the user's
 * plans don't include the title.
 */
function getPlayOfferKey(context: PlanContext, title: TitleRecord): string {
  const { plans, plansOnSale } = context;
  return [
    isSignedIn(),
    !shouldPrefetchStream(context, title) && plansOnSale?.length,
    ...plans.map(({ plan_code, status, expiry }) => `${plan_code} ${status} ${expiry}`),
  ].join();
}

/**
 * Updates the Play button's offer when the user's plans change. They may load after the title, or the user may buy one
 * later. Returns a function that stops these updates.
 */
export function keepPlayOfferUpToDate(page: TitlePage): () => void {
  const updateIfOutdated = () => {
    // Don't interrupt users who are watching the title, or waiting for it to start.
    if (!page.playOfferKey || page.getState().isPlayRequested) return;
    if (page.playOfferKey !== getPlayOfferKey(getPlanContext(), page.getState().titleData))
      void preparePlayback(page);
  };
  updateIfOutdated();
  return store.subscribe(updateIfOutdated);
}

/** Updates the Play button. Requests the stream in advance if the user's plan may include the title. */
export async function preparePlayback(page: TitlePage): Promise<void> {
  const isLatest = page.loadTracker.createLatestCheck();
  page.playOfferKey = '';
  const playabilityUpdate = updatePlayability(page, isLatest);
  page.latestPlayabilityUpdate = playabilityUpdate;
  const shouldRequestStream = await playabilityUpdate;
  if (!shouldRequestStream) return;

  const { titleData, access } = page.getState();
  const previousStreamRequest = page.latestStreamRequest;
  const resumePointLoad = access === 'inPlan' && loadResumePoint(page);
  // The resume point of a series says which episode to request.
  if (!isSingleVideo(titleData)) await resumePointLoad;
  // By now, the user may have tapped an episode. A new request would replace the one for its stream.
  if (isLatest() && page.latestStreamRequest === previousStreamRequest) await requestPartnerPlayback(page);
}

/** Updates what the Play button offers. Returns whether to request the stream from the partner. */
async function updatePlayability(page: TitlePage, isLatest: () => boolean): Promise<boolean> {
  const { titleData } = page.getState();
  const hasSubscriberOption = hasSubscriberWatchOption(titleData);
  if (hasSubscriberOption) await loadPlansIfNeeded();
  // Users who can already watch the title need no offer, so don't make them wait for the plans on sale.
  if (hasSubscriberOption && !shouldPrefetchStream(getPlanContext(), titleData))
    await loadPlansOnSaleIfNeeded();
  if (!isLatest()) return false;

  const context = getPlanContext();
  page.playOfferKey = getPlayOfferKey(context, titleData);
  page.dispatch({ type: 'playabilityUpdated', playability: resolvePlayability(titleData, context) });
  if (!hasSubscriberOption) return false;
  // After a purchase, the checkout reopens this page with the provider's ID.
  actionDispatch(
    'STORE_PROVIDER_ID',
    page.params().providerId || titleData.where_to_watch?.[0]?.provider?._id || '',
  );
  return shouldPrefetchStream(context, titleData);
}
