import { storedUserInfo } from '@/account/currentUser';
import { isFreePack } from '@/account/plans/isFreePack';
import { isLive } from '@/account/plans/isLive';
import {
  bringPlans,
  plansIfKnown,
  reloadForPlans,
  takeOverPlans,
  welcomePlans,
} from '@/account/plans/ownPlans';
import { whyNoFreePack } from '@/account/purchase/planExchange';
import { accountHeaders } from '@/account/accountHeaders';
import { noteAsker } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { plainRequest, refusalStatus, WAIT_FOR_MONEY } from '@/api/plainRequest';
import { isPlayed, openWanted } from '@/components/plan/openWanted';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { setFreeTrialModelStatus } from '@/store/actions/user';
import { store } from '@/store/store';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { SOMETHING_WENT_WRONG, showErrorMessage } from '@/utils/flashMessages';
import { useOneAtATime } from '@/utils/useOneAtATime';

const TAKEN_BEFORE = 409;

async function requestFreePack(): Promise<void> {
  const { userEmail: email, userNumber: cellNumber } = storedUserInfo();
  const headers = {
    ...(await accountHeaders()),
    device_id: deviceInfo.uniqueId(),
    devicetype: platformName(),
  };
  await plainRequest.post(constUrls.freePack, { email, cellNumber }, { headers, timeout: WAIT_FOR_MONEY });
}

/** Gives the free pack to a signed-in user, and leads on when they have it: to what they came for, if it plays that. */
export function useFreePack(setIsBusy: (isBusy: boolean) => void) {
  const navigation = useAppNavigation();
  const visit = usePageParams<'SubscriptionPlanDetail'>();
  const oneAtATime = useOneAtATime();
  const takePack = async () => {
    const isStillHere = noteAsker();
    setIsBusy(true);
    const refusal: unknown = await requestFreePack().catch((error) => error);
    const plans = await plansIfKnown();
    if (!isStillHere()) return setIsBusy(false);
    // The answer to an earlier request can have been lost.
    const hasPack = plans?.some((plan) => isFreePack(plan) && isLive(plan));
    if (refusal && !hasPack) {
      setIsBusy(false);
      if (plans) takeOverPlans(plans);
      const isTaken = refusalStatus(refusal) === TAKEN_BEFORE;
      const message = isTaken ? whyNoFreePack(plans, visit.item?.name) : SOMETHING_WENT_WRONG;
      return navigation.whenInFront(() => showErrorMessage(message));
    }
    // The pack is theirs by now, whether the server can say so or not.
    if (plans) welcomePlans(plans);
    else {
      reloadForPlans();
      bringPlans();
    }
    store.dispatch(setFreeTrialModelStatus({ showFreeTrialModel: true }));
    setIsBusy(false);
    navigation.whenInFront(() => {
      if (isPlayed(visit, plans ?? [])) openWanted(navigation, visit);
      else navigation.navigate('MainStack', { screen: 'Premium', params: { showModal: true } });
    });
  };
  return () => oneAtATime(takePack);
}
