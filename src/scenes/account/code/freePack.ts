import { isFreePack } from '@/account/plans/isFreePack';
import { isLive } from '@/account/plans/isLive';
import { bringPlans, plansIfKnown, welcomePlans } from '@/account/plans/ownPlans';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { noteAsker } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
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

/** The Premium tab congratulates those who have the free pack. */
export function leadToFreePack(road: CodeRoad, plans: UserSubscription[] = []): void {
  const [plan] = plans;
  const hasFreePack = isFreePack(plan) && isLive(plan);
  store.dispatch(setFreeTrialModelStatus({ showFreeTrialModel: hasFreePack }));
  leadOn(road, plans, hasFreePack);
}

async function askForFreePack(user: SignedInUser): Promise<'given' | 'hasPlan' | 'failed'> {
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
    return refusalStatus(error) === 409 ? 'hasPlan' : 'failed';
  }
}

/** Signs in somebody whose code was right, and gives them the free pack. */
export async function activateFreePack(road: CodeRoad, user: SignedInUser): Promise<void> {
  if (!(await signInVerifiedUser(road, user))) return;
  const tellFailure = (message: string) => road.navigation.whenInFront(() => showErrorMessage(message));
  const isStillHere = noteAsker();
  const outcome = await askForFreePack(user);
  if (!isStillHere()) return;
  if (outcome === 'failed') tellFailure(SOMETHING_WENT_WRONG);
  if (outcome === 'hasPlan') {
    tellFailure('You are already Subscribed with this number.');
    await new Promise((resolve) => setTimeout(resolve, READING_TIME));
  }

  const plans = await plansIfKnown();
  if (!isStillHere()) return;
  if (plans) welcomePlans(plans);
  else {
    if (outcome !== 'failed') tellFailure(SOMETHING_WENT_WRONG);
    bringPlans();
  }
  if (outcome === 'given') {
    const plan = plans?.[0];
    analyticsTracker.track('free_trial_availed', {
      eventAction: `/${plan?.name ?? ''}`,
      eventLabel: `/${plan?.plan_code ?? ''}`,
    });
    leadToFreePack(road, plans);
  } else {
    store.dispatch(setFreeTrialModelStatus({ showFreeTrialModel: false }));
    leadOn(road, plans ?? []);
  }
}
