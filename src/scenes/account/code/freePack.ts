import { isFreePack } from '@/account/plans/isFreePack';
import { isLive } from '@/account/plans/isLive';
import { takeFreePack } from '@/account/purchase/freePack';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { noteAsker } from '@/api/authStorage';
import { wantedIn } from '@/components/plan/openPlan';
import { isPlayed, openWanted } from '@/components/plan/openWanted';
import type { UserSubscription } from '@/constants/records';
import { setFreeTrialModelStatus } from '@/store/actions/user';
import { store } from '@/store/store';
import { SOMETHING_WENT_WRONG, showErrorMessage } from '@/utils/flashMessages';
import type { SignedInUser } from '../kit/signInSteps';
import type { CodeRoad } from './codeRoad';
import { signInVerifiedUser } from './verifiedUser';

/** Long enough to read why there is no free pack. */
const READING_TIME = 2000;

export function openPremium({ navigation }: CodeRoad, showModal = false): void {
  navigation.whenInFront(() =>
    navigation.navigate('MainStack', { screen: 'Premium', params: { showModal } }),
  );
}

/** Opens what the user came for if their plan plays it, and the Premium tab otherwise. */
function leadOn(road: CodeRoad, plans: UserSubscription[], showModal = false): void {
  const wanted = road.paramsData || {};
  if (!isPlayed(wanted, plans)) return openPremium(road, showModal);
  road.navigation.whenInFront(() => openWanted(road.navigation, wanted));
}

/**
 * The same for users who didn't get the pack. If they need a plan, they return to the pack's page, and can choose
 * another one from there.
 */
function leadBack(road: CodeRoad, plans: UserSubscription[] = []): void {
  const wanted = wantedIn(road.paramsData || {});
  if (isPlayed(wanted, plans) || (isLive(plans[0]) && !wanted.movieOrShowData)) return leadOn(road, plans);
  const item = road.plansData || undefined;
  road.navigation.whenInFront(() => road.navigation.navigate('SubscriptionPlanDetail', { item, ...wanted }));
}

/** The Premium tab congratulates users who have the free pack. */
export function leadToFreePack(road: CodeRoad, plans: UserSubscription[] = []): void {
  const [plan] = plans;
  const hasFreePack = isFreePack(plan) && isLive(plan);
  store.dispatch(setFreeTrialModelStatus({ showFreeTrialModel: hasFreePack }));
  leadOn(road, plans, hasFreePack);
}

/** Signs in a user whose code was correct, and requests the free pack for them. */
export async function activateFreePack(road: CodeRoad, user: SignedInUser): Promise<void> {
  if (!(await signInVerifiedUser(road, user))) return;
  const isStillHere = noteAsker();
  const { email, cellNumber, clientId, token } = user;
  const headers = { 'Content-Type': 'application/json', client_id: clientId, auth: token };
  const outcome = await takeFreePack({ email, cellNumber, headers }, road.plansData || undefined);
  if (!outcome) return;
  const { plans, refusal } = outcome;

  store.dispatch(setFreeTrialModelStatus({ showFreeTrialModel: !refusal }));
  if (!refusal) {
    analyticsTracker.track('free_trial_availed', {
      eventAction: `/${plans[0].name ?? ''}`,
      eventLabel: `/${plans[0].plan_code ?? ''}`,
    });
    return leadOn(road, plans, true);
  }
  road.navigation.whenInFront(() => showErrorMessage(refusal));
  if (refusal !== SOMETHING_WENT_WRONG) await new Promise((resolve) => setTimeout(resolve, READING_TIME));
  if (isStillHere()) leadBack(road, plans);
}
