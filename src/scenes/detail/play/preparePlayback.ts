import { isGuestAccount, loadMissingPlans } from '@/account/missingPlans';
import { notePresentPlan } from '@/account/notePresentPlan';
import { actionDispatch } from '@/context-store/contextStore';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { partnerEntry } from '@/utils/titleOffers';
import { isSinglePiece } from './episodes';
import { requestPartnerPlayback } from './partnerPlayback';
import { isEntitled, resolvePlayability, type Account } from './playability';
import type { TitlePage } from '../titlePage';
import { loadResumePoint } from './watchProgress';

export function accountNow(): Account {
  const state = store.getState();
  const { isPremiumUser } = state.userProfileReducer.userInfo;
  return {
    isLogin: !!getUserData(state).isLogin,
    isGuestAccount: isGuestAccount(),
    isPremiumUser: !!isPremiumUser,
    plans: state.plansReducer.mySubscriptionPlans,
    catalogue: state.subscriptionPlanCarsuelDataReducer.subscriptionPlanCarsuelData.data ?? [],
  };
}

/** Tells one state of an account from another. */
export const standingOf = ({ isLogin, plans }: Account): string =>
  [isLogin, ...plans.map(({ plan_code, status, expiry }) => `${plan_code} ${status} ${expiry}`)].join();

/** Finds out what the play block offers. Whoever may watch finds the stream ready when they press Play. */
export async function preparePlayback(page: TitlePage): Promise<void> {
  const isNewest = page.loads.current();
  const { titleData } = page.now();
  const service = partnerEntry(titleData)?.provider;
  if (service) await loadMissingPlans();
  if (!isNewest()) return;

  const account = accountNow();
  page.decidedFor = standingOf(account);
  page.tell({ type: 'playabilityKnown', playability: resolvePlayability(titleData, account) });
  notePresentPlan();
  if (!service) return;
  actionDispatch(
    'STORE_PROVIDER_ID',
    page.params().providerId || titleData.where_to_watch?.[0]?.provider?._id || '',
  );
  if (!isEntitled(account, service)) return;

  const lookUp = page.now().premiumFlagProp && loadResumePoint(page);
  // The resume point of a series says which episode to ask for.
  if (!isSinglePiece(titleData)) await lookUp;
  // Somebody quick has chosen an episode by now.
  if (isNewest() && !page.now().isPlayRequested) await requestPartnerPlayback(page);
}
