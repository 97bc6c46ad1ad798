import { isGuestAccount, isSignedIn } from '@/account/currentUser';
import { loadMissingPlans } from '@/account/plans/ownPlans';
import { loadMissingPlansOnSale } from '@/account/plans/planCatalogue';
import { isPlanAwaited } from '@/account/plans/useGoodPlan';
import { isForPlans } from '@/account/plans/watching';
import type { TitleRecord } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import { getKnownPlansOnSale } from '@/store/selectors';
import { store } from '@/store/store';
import { isSinglePiece } from './episodes';
import { requestPartnerPlayback } from './partnerPlayback';
import { isEntitled, resolvePlayability, type Account } from './playability';
import type { TitlePage } from '../titlePage';
import { loadResumePoint } from './watchProgress';

function accountNow(): Account {
  const state = store.getState();
  return {
    isGuestAccount: isGuestAccount(),
    plans: state.plansReducer.mySubscriptionPlans,
    isPlanAwaited: isPlanAwaited(state),
    catalogue: getKnownPlansOnSale(state),
  };
}

/**
 * Tells apart what leads to different offers: the person's account and, for whoever still needs a plan, whether those on
 * sale are there.
 */
function standingOf(account: Account, title: TitleRecord): string {
  const { plans, catalogue } = account;
  return [
    isSignedIn(),
    !isEntitled(account, title) && catalogue?.length,
    ...plans.map(({ plan_code, status, expiry }) => `${plan_code} ${status} ${expiry}`),
  ].join();
}

/** Keeps the offer in step with the plans, which can arrive after the title or be bought meanwhile. */
export function followPlans(page: TitlePage): () => void {
  const follow = () => {
    // Nobody's film is taken away while it plays.
    if (!page.decidedFor || page.now().isPlayRequested) return;
    if (page.decidedFor !== standingOf(accountNow(), page.now().titleData)) void preparePlayback(page);
  };
  follow();
  return store.subscribe(follow);
}

/** Finds out what the play block offers. Whoever may watch finds the stream ready when they press Play. */
export async function preparePlayback(page: TitlePage): Promise<void> {
  const isNewest = page.loads.current();
  page.decidedFor = '';
  const decision = decidePlayability(page, isNewest);
  page.pendingDecision = decision;
  if (!(await decision)) return;

  const { titleData, access } = page.now();
  const asked = page.pendingPlayback;
  const lookUp = access === 'inPlan' && loadResumePoint(page);
  // The resume point of a series says which episode to ask for.
  if (!isSinglePiece(titleData)) await lookUp;
  // Somebody quick has tapped an episode by now, and waits for that one.
  if (isNewest() && page.pendingPlayback === asked) await requestPartnerPlayback(page);
}

/** Answers whether the partner is asked for the stream. */
async function decidePlayability(page: TitlePage, isNewest: () => boolean): Promise<boolean> {
  const { titleData } = page.now();
  const isPlayable = isForPlans(titleData);
  if (isPlayable) await loadMissingPlans();
  // Whoever may watch needs no offer, and does not wait for one.
  if (isPlayable && !isEntitled(accountNow(), titleData)) await loadMissingPlansOnSale();
  if (!isNewest()) return false;

  const account = accountNow();
  page.decidedFor = standingOf(account, titleData);
  page.tell({ type: 'playabilityKnown', playability: resolvePlayability(titleData, account) });
  if (!isPlayable) return false;
  actionDispatch(
    'STORE_PROVIDER_ID',
    page.params().providerId || titleData.where_to_watch?.[0]?.provider?._id || '',
  );
  return isEntitled(account, titleData);
}
