import { hasGuestAccount, isSignedIn } from '@/account/currentUser';
import { loadPlansIfNeeded } from '@/account/plans/userPlans';
import { loadPlansOnSaleIfNeeded } from '@/account/plans/plansOnSale';
import { hasUnloadedPlan } from '@/account/plans/useActivePlan';
import { hasWatchOptionForPlans } from '@/account/plans/planCoverage';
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
    hasUnloadedPlan: hasUnloadedPlan(state),
    plansOnSale: getPlansOnSaleIfLoaded(state),
  };
}

/**
 * Identifies what the offer depends on: whether the user is signed in, their plans and, if these don't include the
 * title, whether those on sale have loaded.
 */
function getOfferKey(context: PlanContext, title: TitleRecord): string {
  const { plans, plansOnSale } = context;
  return [
    isSignedIn(),
    !shouldPrefetchStream(context, title) && plansOnSale?.length,
    ...plans.map(({ plan_code, status, expiry }) => `${plan_code} ${status} ${expiry}`),
  ].join();
}

/**
 * Updates the offer when the user's plans change. They may load after the title, or the user may buy one later. Returns
 * a function that stops these updates.
 */
export function keepOfferUpToDate(page: TitlePage): () => void {
  const updateOfferIfOutdated = () => {
    // Don't interrupt playback, or a user who is waiting for it.
    if (!page.offerKey || page.getState().isPlayRequested) return;
    if (page.offerKey !== getOfferKey(getPlanContext(), page.getState().titleData))
      void preparePlayback(page);
  };
  updateOfferIfOutdated();
  return store.subscribe(updateOfferIfOutdated);
}

/** Updates the Play button. Requests the stream in advance for users who may watch. */
export async function preparePlayback(page: TitlePage): Promise<void> {
  const isLatest = page.loadTracker.createRunCheck();
  page.offerKey = '';
  const playabilityUpdate = updatePlayability(page, isLatest);
  page.latestPlayabilityUpdate = playabilityUpdate;
  const shouldRequestStream = await playabilityUpdate;
  if (!shouldRequestStream) return;

  const { titleData, access } = page.getState();
  const previousStreamRequest = page.latestStreamRequest;
  const resumePointLoad = access === 'inPlan' && loadResumePoint(page);
  // The resume point of a series says which episode to request.
  if (!isSingleVideo(titleData)) await resumePointLoad;
  // The user may have tapped an episode by now, and be waiting for its stream.
  if (isLatest() && page.latestStreamRequest === previousStreamRequest) await requestPartnerPlayback(page);
}

/** Updates what the Play button offers. Returns whether to request the stream from the partner. */
async function updatePlayability(page: TitlePage, isLatest: () => boolean): Promise<boolean> {
  const { titleData } = page.getState();
  const isInAnyPlan = hasWatchOptionForPlans(titleData);
  if (isInAnyPlan) await loadPlansIfNeeded();
  // Users who may watch need no offer, and shouldn't have to wait for one.
  if (isInAnyPlan && !shouldPrefetchStream(getPlanContext(), titleData)) await loadPlansOnSaleIfNeeded();
  if (!isLatest()) return false;

  const context = getPlanContext();
  page.offerKey = getOfferKey(context, titleData);
  page.dispatch({ type: 'playabilityUpdated', playability: resolvePlayability(titleData, context) });
  if (!isInAnyPlan) return false;
  // After a purchase, the checkout reopens this page with the ID.
  actionDispatch(
    'STORE_PROVIDER_ID',
    page.params().providerId || titleData.where_to_watch?.[0]?.provider?._id || '',
  );
  return shouldPrefetchStream(context, titleData);
}
