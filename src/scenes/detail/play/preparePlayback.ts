import { storedUserInfo } from '@/account/currentUser';
import { notePresentPlan } from '@/account/notePresentPlan';
import { getUserPlans } from '@/account/subscriptionService';
import { actionDispatch } from '@/context-store/contextStore';
import { setMySubscriptionPlans, setPremiumUser } from '@/store/actions/user';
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
    isGuestAccount: Number(storedUserInfo().isUserDummy) === 1,
    isPremiumUser: !!isPremiumUser,
    plans: state.plansReducer.mySubscriptionPlans,
    catalogue: state.subscriptionPlanCarsuelDataReducer.subscriptionPlanCarsuelData.data ?? [],
  };
}

/** Tells one state of an account from another. */
export const standingOf = ({ isLogin, plans }: Account): string =>
  [isLogin, ...plans.map(({ plan_code, status, expiry }) => `${plan_code} ${status} ${expiry}`)].join();

/** Somebody who has opened the app by a link may be here before their plans are. */
async function fetchPlans(): Promise<void> {
  try {
    const { plans = [] } = (await getUserPlans()).data;
    if (plans.length === 0) return;
    store.dispatch(setMySubscriptionPlans(plans));
    store.dispatch(setPremiumUser({ isPremiumUser: plans[0].status !== 'cancelled' }));
  } catch {
    // They are offered a plan, like everybody without one.
  }
}

/** Finds out what the play block offers. Whoever may watch finds the stream ready when they press Play. */
export async function preparePlayback(page: TitlePage): Promise<void> {
  const isNewest = page.loads.current();
  const { titleData } = page.now();
  const service = partnerEntry(titleData)?.provider;
  const { isLogin, isGuestAccount: isGuest, plans } = accountNow();
  if (service && (isLogin || isGuest) && plans.length === 0) await fetchPlans();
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
