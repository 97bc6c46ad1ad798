import { getAccountHeaders } from '@/account/accountHeaders';
import { getStoredUserInfo } from '@/account/currentUser';
import { claimFreePack } from '@/account/purchase/freePack';
import { hasPlanForTitle, openTitleToWatch } from '@/components/plan/openTitleToWatch';
import { setFreeTrialModelStatus } from '@/store/actions/user';
import { store } from '@/store/store';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { showErrorMessage } from '@/utils/flashMessages';
import { useRunUnlessBusy } from '@/utils/useRunUnlessBusy';

/**
 * Returns a function that claims the free pack for a signed-in user. Once they have it, the function opens the title
 * that they want to watch, or Premium if there is none or their plans don't include it.
 */
export function useClaimFreePack(setIsBusy: (isBusy: boolean) => void) {
  const navigation = useAppNavigation();
  const params = usePageParams<'SubscriptionPlanDetail'>();
  const runUnlessBusy = useRunUnlessBusy();
  const claimAndContinue = async () => {
    setIsBusy(true);
    const { userEmail: email, userNumber: cellNumber } = getStoredUserInfo();
    const outcome = await claimFreePack(
      { email, cellNumber, headers: await getAccountHeaders() },
      params.item,
    );
    setIsBusy(false);
    if (!outcome) return;
    const { plans, refusalMessage } = outcome;
    if (refusalMessage) return navigation.whenVisible(() => showErrorMessage(refusalMessage));
    store.dispatch(setFreeTrialModelStatus({ showFreeTrialModel: true }));
    navigation.whenVisible(() => {
      if (hasPlanForTitle(params, plans)) openTitleToWatch(navigation, params);
      else navigation.navigate('MainStack', { screen: 'Premium', params: { showModal: true } });
    });
  };
  return () => runUnlessBusy(claimAndContinue);
}
