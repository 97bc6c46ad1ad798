import { isFreePack } from '@/account/plans/isFreePack';
import { isActivePlan } from '@/account/plans/planStatus';
import { claimFreePack } from '@/account/purchase/freePack';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { createSameUserCheck } from '@/api/authStorage';
import { pickReturnParams } from '@/components/plan/openPlan';
import { hasPlanForTitle, openTitleToWatch } from '@/components/plan/openTitleToWatch';
import type { UserSubscription } from '@/constants/records';
import { setFreeTrialModelStatus } from '@/store/actions/user';
import { store } from '@/store/store';
import { SOMETHING_WENT_WRONG, showErrorMessage } from '@/utils/flashMessages';
import type { SignedInUser } from '../shared/signInSteps';
import type { CodeContext } from './codeContext';
import { signInVerifiedUser } from './signInVerifiedUser';

/** In milliseconds. Gives users time to read why they can't have the free pack. */
const ERROR_DISPLAY_TIME = 2000;

export function openPremium({ navigation }: CodeContext, hasFreePack = false): void {
  navigation.whenVisible(() =>
    navigation.navigate('MainStack', { screen: 'Premium', params: { showModal: hasFreePack } }),
  );
}

/** Opens the title that the user wanted to watch if their plan covers it, and otherwise the Premium tab. */
function openTitleOrPremium(context: CodeContext, plans: UserSubscription[], hasFreePack = false): void {
  const returnParams = context.paramsData || {};
  if (!hasPlanForTitle(returnParams, plans)) return openPremium(context, hasFreePack);
  context.navigation.whenVisible(() => openTitleToWatch(context.navigation, returnParams));
}

/**
 * For users who didn't get the free pack. Returns to the pack's page, unless they already have a plan for the title
 * that they wanted to watch. If they chose no title, any plan will do.
 */
function continueWithoutFreePack(context: CodeContext, plans: UserSubscription[] = []): void {
  const returnParams = pickReturnParams(context.paramsData || {});
  if (hasPlanForTitle(returnParams, plans) || (isActivePlan(plans[0]) && !returnParams.movieOrShowData))
    return openTitleOrPremium(context, plans);
  const item = context.plansData || undefined;
  context.navigation.whenVisible(() =>
    context.navigation.navigate('SubscriptionPlanDetail', { item, ...returnParams }),
  );
}

/** Opens the next page for users who may already have the free pack. The Premium tab congratulates those who do. */
export function continueWithCurrentPlans(context: CodeContext, plans: UserSubscription[] = []): void {
  const [plan] = plans;
  const hasFreePack = isFreePack(plan) && isActivePlan(plan);
  store.dispatch(setFreeTrialModelStatus({ showFreeTrialModel: hasFreePack }));
  openTitleOrPremium(context, plans, hasFreePack);
}

/** Signs in a user whose code was correct, requests the free pack for them, and opens the next page. */
export async function activateFreePack(context: CodeContext, user: SignedInUser): Promise<void> {
  if (!(await signInVerifiedUser(context, user))) return;
  const isSameUser = createSameUserCheck();
  const { email, cellNumber, clientId, token } = user;
  const headers = { 'Content-Type': 'application/json', client_id: clientId, auth: token };
  const outcome = await claimFreePack({ email, cellNumber, headers }, context.plansData || undefined);
  // There is no outcome if the user has changed during the requests.
  if (!outcome) return;
  const { plans, refusalMessage } = outcome;

  const hasFreePack = !refusalMessage;
  store.dispatch(setFreeTrialModelStatus({ showFreeTrialModel: hasFreePack }));
  if (hasFreePack) {
    analyticsTracker.track('free_trial_availed', {
      eventAction: `/${plans[0].name ?? ''}`,
      eventLabel: `/${plans[0].plan_code ?? ''}`,
    });
    return openTitleOrPremium(context, plans, hasFreePack);
  }
  context.navigation.whenVisible(() => showErrorMessage(refusalMessage));
  if (refusalMessage !== SOMETHING_WENT_WRONG)
    await new Promise((resolve) => setTimeout(resolve, ERROR_DISPLAY_TIME));
  if (isSameUser()) continueWithoutFreePack(context, plans);
}
