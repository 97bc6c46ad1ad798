import { accountHeaders } from '@/account/accountHeaders';
import { storedUserInfo } from '@/account/currentUser';
import { claimFreePack } from '@/account/purchase/freePack';
import { isTitleToWatchInPlans, openTitleToWatch } from '@/components/plan/openTitleToWatch';
import { setFreeTrialModelStatus } from '@/store/actions/user';
import { store } from '@/store/store';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { showErrorMessage } from '@/utils/flashMessages';
import { useOneAtATime } from '@/utils/useOneAtATime';

/** Gets the free pack for a signed-in user. Then opens what they came for if their plans play it, or else Premium. */
export function useClaimFreePack(setIsBusy: (isBusy: boolean) => void) {
  const navigation = useAppNavigation();
  const visit = usePageParams<'SubscriptionPlanDetail'>();
  const oneAtATime = useOneAtATime();
  const takePack = async () => {
    setIsBusy(true);
    const { userEmail: email, userNumber: cellNumber } = storedUserInfo();
    const outcome = await claimFreePack({ email, cellNumber, headers: await accountHeaders() }, visit.item);
    setIsBusy(false);
    if (!outcome) return;
    const { plans, refusal } = outcome;
    if (refusal) return navigation.whenInFront(() => showErrorMessage(refusal));
    store.dispatch(setFreeTrialModelStatus({ showFreeTrialModel: true }));
    navigation.whenInFront(() => {
      if (isTitleToWatchInPlans(visit, plans)) openTitleToWatch(navigation, visit);
      else navigation.navigate('MainStack', { screen: 'Premium', params: { showModal: true } });
    });
  };
  return () => oneAtATime(takePack);
}
