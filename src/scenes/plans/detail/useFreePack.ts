import { storedUserInfo } from '@/account/currentUser';
import { reloadForPlans, welcomePlans } from '@/account/plans/planChange';
import { getUserPlans } from '@/account/plans/subscriptionService';
import { accountHeaders } from '@/account/accountHeaders';
import { constUrls } from '@/api/constUrls';
import { plainRequest, refusalStatus } from '@/api/plainRequest';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { setFreeTrialModelStatus } from '@/store/actions/user';
import { store } from '@/store/store';
import { useAppNavigation } from '@/utils/appNavigation';
import { SOMETHING_WENT_WRONG, showErrorMessage } from '@/utils/flashMessages';

const TAKEN_BEFORE = 409;

async function requestFreePack(): Promise<void> {
  const { userEmail: email, userNumber: cellNumber } = storedUserInfo();
  const headers = {
    ...(await accountHeaders()),
    device_id: deviceInfo.uniqueId(),
    devicetype: platformName(),
  };
  await plainRequest.post(constUrls.freePack, { email, cellNumber }, { headers });
}

/** Gives the free pack to a signed-in user, and leaves for the Premium tab when they have it. */
export function useFreePack(setIsBusy: (isBusy: boolean) => void) {
  const navigation = useAppNavigation();
  return async () => {
    setIsBusy(true);
    try {
      await requestFreePack();
      // The pack is theirs by now; without an answer the pages find out when they load again.
      const plans = await getUserPlans().catch(() => undefined);
      if (plans) welcomePlans(plans.data.plans ?? []);
      else reloadForPlans();
      store.dispatch(setFreeTrialModelStatus({ showFreeTrialModel: true }));
      navigation.navigate('MainStack', { screen: 'Premium', params: { showModal: true } });
    } catch (error) {
      setIsBusy(false);
      showErrorMessage(
        refusalStatus(error) === TAKEN_BEFORE
          ? 'You are already Subscribed with this number.'
          : SOMETHING_WENT_WRONG,
      );
    }
  };
}
