import { isLive } from '@/account/plans/isLive';
import { reloadForPlans } from '@/account/plans/planChange';
import { getUserPlans } from '@/account/plans/subscriptionService';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { noteAsker } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { corvidApi } from '@/api/corvidApi';
import { plainRequest, refusalStatus } from '@/api/plainRequest';
import { FREE_PACK } from '@/constants/planCodes';
import type { UserSubscription } from '@/constants/records';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { setFreeTrialModelStatus, setPremiumUser } from '@/store/actions/user';
import { store } from '@/store/store';
import { SOMETHING_WENT_WRONG, showErrorMessage } from '@/utils/flashMessages';
import { rememberClientId, sessionBody, type SignedInUser } from '../kit/signInSteps';
import type { CodeRoad } from './codeRoad';
import { signInVerifiedUser } from './verifiedUser';

/** Long enough to read why there is no second free pack. */
const READING_TIME = 2000;

export function openPremium({ navigation, isInFront }: CodeRoad, showModal = false): void {
  if (isInFront()) navigation.navigate('MainStack', { screen: 'Premium', params: { showModal } });
}

/** The Premium tab congratulates those who have the free pack. */
export function leadToFreePack(road: CodeRoad, [plan]: UserSubscription[], isPremiumUser: boolean): void {
  const hasFreePack = plan?.plan_code === FREE_PACK && isLive(plan);
  store.dispatch(setFreeTrialModelStatus({ showFreeTrialModel: hasFreePack }));
  store.dispatch(setPremiumUser({ isPremiumUser }));
  openPremium(road, hasFreePack);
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
  const isStillHere = noteAsker();
  await corvidApi.saveAuthData({ ...sessionBody(user), platform: platformName() });
  if (!isStillHere()) return;
  rememberClientId(user.clientId);
  signInVerifiedUser(user);

  const outcome = await askForFreePack(user);
  if (!isStillHere()) return;
  if (outcome === 'failed') showErrorMessage(SOMETHING_WENT_WRONG);
  if (outcome === 'hasPlan') {
    showErrorMessage('You are already Subscribed with this number.');
    await new Promise((resolve) => setTimeout(resolve, READING_TIME));
  }

  const plans = await getUserPlans().then(
    ({ data }) => data.plans ?? [],
    () => {
      if (outcome !== 'failed' && isStillHere()) showErrorMessage(SOMETHING_WENT_WRONG);
      return [];
    },
  );
  if (!isStillHere()) return;
  const [plan] = plans;
  reloadForPlans();
  dispatchBoth('SAVE_MY_SUBSCRIPTION_PLANS', plans);
  if (outcome === 'given') {
    analyticsTracker.track('free_trial_availed', {
      eventAction: `/${plan?.name ?? ''}`,
      eventLabel: `/${plan?.plan_code ?? ''}`,
    });
    leadToFreePack(road, plans, isLive(plan));
  } else {
    store.dispatch(setFreeTrialModelStatus({ showFreeTrialModel: false }));
    store.dispatch(setPremiumUser({ isPremiumUser: !!plan }));
    openPremium(road);
  }
}
