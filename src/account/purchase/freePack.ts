import { createSameUserCheck } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import {
  isFinalFailure,
  httpRequest,
  getRefusalMessage,
  getErrorStatus,
  LONG_TIMEOUT,
} from '@/api/httpRequest';
import type { SubscriptionPlan, UserSubscription } from '@/constants/records';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { SOMETHING_WENT_WRONG } from '@/utils/flashMessages';
import { isFreePack } from '../plans/isFreePack';
import { isActivePlan } from '../plans/planStatus';
import {
  refreshPlansWithRetry,
  tryFetchPlans,
  waitForPlans,
  refreshPlans,
  reloadPlanContent,
  applyPlansAndReloadContent,
} from '../plans/userPlans';
import { retryUnlessUserChanged } from '../retryUnlessUserChanged';
import { getFreePackRefusalMessage } from './planSwitch';

type FreePackApplicant = { email?: string; cellNumber?: string; headers: Record<string, string> };

type FreePackOutcome = {
  /** The user's plans, if the app could load them, and the free pack if they got it. */
  plans: UserSubscription[];
  /** Why the user didn't get the free pack. Undefined if they did. */
  refusalMessage?: string;
};

const ALREADY_CLAIMED_STATUS = 409;
/** Any active plan must be the free pack, because users with another plan can't claim it. */
const hasActivePlan = ([plan]: UserSubscription[] = []) => isActivePlan(plan);

/** Requests the free pack and updates the app. Returns undefined if the user changes during the requests. */
export async function claimFreePack(
  { headers, ...applicant }: FreePackApplicant,
  pack?: SubscriptionPlan,
): Promise<FreePackOutcome | undefined> {
  const isSameUser = createSameUserCheck();
  const request = httpRequest.post(constUrls.freePack, applicant, {
    headers: { ...headers, device_id: deviceInfo.uniqueId(), devicetype: platformName() },
    timeout: LONG_TIMEOUT,
    isContentOptional: true,
  });
  const error: unknown = await request.then(
    () => undefined,
    (reason) => reason,
  );
  if (!isSameUser()) return undefined;
  const plans = await (error ? tryFetchPlans() : waitForPlans(hasActivePlan));
  if (!isSameUser()) return undefined;

  // An earlier request may have succeeded, although its response was lost.
  const isGranted = !error || plans?.some((plan) => isFreePack(plan) && isActivePlan(plan));
  if (plans) applyPlansAndReloadContent(plans);
  else if (isGranted) reloadPlanContent();
  // The server may activate the pack later, so keep checking, and update the pages then.
  if (isGranted && !hasActivePlan(plans))
    void retryUnlessUserChanged(async () => hasActivePlan(await refreshPlans()));
  else if (!plans) refreshPlansWithRetry();
  if (isGranted) return { plans: [...(plans ?? []), { ...pack, status: 'live' }] };
  const message =
    getErrorStatus(error) === ALREADY_CLAIMED_STATUS
      ? getFreePackRefusalMessage(plans, pack?.name)
      : isFinalFailure(error) && getRefusalMessage(error);
  return { plans: plans ?? [], refusalMessage: message || SOMETHING_WENT_WRONG };
}
