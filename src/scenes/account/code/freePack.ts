import { isFreePack } from '@/account/plans/isFreePack';
import { isLive } from '@/account/plans/isLive';
import { bringPlans, plansIfKnown, welcomePlans } from '@/account/plans/ownPlans';
import { whyNoFreePack } from '@/account/purchase/planExchange';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { noteAsker } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { wantedIn } from '@/components/plan/openPlan';
import { isPlayed, openWanted } from '@/components/plan/openWanted';
import { plainRequest, refusalStatus } from '@/api/plainRequest';
import type { UserSubscription } from '@/constants/records';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { setFreeTrialModelStatus } from '@/store/actions/user';
import { store } from '@/store/store';
import { SOMETHING_WENT_WRONG, showErrorMessage } from '@/utils/flashMessages';
import type { SignedInUser } from '../kit/signInSteps';
import type { CodeRoad } from './codeRoad';
import { signInVerifiedUser } from './verifiedUser';

/** Long enough to read why there is no second free pack. */
const READING_TIME = 2000;

export function openPremium({ navigation }: CodeRoad, showModal = false): void {
  navigation.whenInFront(() =>
    navigation.navigate('MainStack', { screen: 'Premium', params: { showModal } }),
  );
}

/** Leads to what somebody came for, if their plan plays it, and otherwise to the Premium tab. */
function leadOn(road: CodeRoad, plans: UserSubscription[], showModal = false): void {
  const wanted = road.paramsData || {};
  if (!isPlayed(wanted, plans)) return openPremium(road, showModal);
  road.navigation.whenInFront(() => openWanted(road.navigation, wanted));
}

/**
 * The same for somebody who has not got the pack: back on its page, they can choose another plan for what they came for.
 * Subscribers who came for nothing else have Premium.
 */
function leadBack(road: CodeRoad, plans: UserSubscription[] = []): void {
  const wanted = wantedIn(road.paramsData || {});
  if (isPlayed(wanted, plans) || (isLive(plans[0]) && !wanted.movieOrShowData)) return leadOn(road, plans);
  const item = road.plansData || undefined;
  road.navigation.whenInFront(() => road.navigation.navigate('SubscriptionPlanDetail', { item, ...wanted }));
}

/** The Premium tab congratulates those who have the free pack. */
export function leadToFreePack(road: CodeRoad, plans: UserSubscription[] = []): void {
  const [plan] = plans;
  const hasFreePack = isFreePack(plan) && isLive(plan);
  store.dispatch(setFreeTrialModelStatus({ showFreeTrialModel: hasFreePack }));
  leadOn(road, plans, hasFreePack);
}

async function askForFreePack(user: SignedInUser): Promise<'given' | 'refused' | 'failed'> {
  const body = { email: user.email, cellNumber: user.cellNumber };
  const headers = {
    'Content-Type': 'application/json',
    device_id: deviceInfo.uniqueId(),
    client_id: user.clientId,
    auth: user.token,
    devicetype: platformName(),
  };
  try {
    await plainRequest.post(constUrls.freePack, body, { headers });
    return 'given';
  } catch (error) {
    return refusalStatus(error) === 409 ? 'refused' : 'failed';
  }
}

/** Signs in somebody whose code was right, and gives them the free pack. */
export async function activateFreePack(road: CodeRoad, user: SignedInUser): Promise<void> {
  if (!(await signInVerifiedUser(road, user))) return;
  const tellFailure = (message: string) => road.navigation.whenInFront(() => showErrorMessage(message));
  const isStillHere = noteAsker();
  const outcome = await askForFreePack(user);
  const plans = isStillHere() ? await plansIfKnown() : undefined;
  if (!isStillHere()) return;
  if (plans) welcomePlans(plans);
  else bringPlans();

  if (outcome === 'given') {
    if (!plans) tellFailure(SOMETHING_WENT_WRONG);
    const plan = plans?.[0];
    analyticsTracker.track('free_trial_availed', {
      eventAction: `/${plan?.name ?? ''}`,
      eventLabel: `/${plan?.plan_code ?? ''}`,
    });
    return leadToFreePack(road, plans);
  }
  store.dispatch(setFreeTrialModelStatus({ showFreeTrialModel: false }));
  if (outcome === 'failed') tellFailure(SOMETHING_WENT_WRONG);
  else {
    tellFailure(whyNoFreePack(plans, road.plansData ? road.plansData.name : undefined));
    await new Promise((resolve) => setTimeout(resolve, READING_TIME));
  }
  if (isStillHere()) leadBack(road, plans);
}
