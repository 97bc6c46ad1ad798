import { createSameUserCheck } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { isRefused, plainRequest, refusalMessage, refusalStatus, PAYMENT_TIMEOUT } from '@/api/plainRequest';
import type { SubscriptionPlan, UserSubscription } from '@/constants/records';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { SOMETHING_WENT_WRONG } from '@/utils/flashMessages';
import { isFreePack } from '../plans/isFreePack';
import { isLive } from '../plans/isLive';
import {
  refreshPlansUntilAnswered,
  tryFetchPlans,
  waitForPlans,
  refreshPlans,
  reloadPlanContent,
  applyPlansAndReload,
} from '../plans/userPlans';
import { retryUntilDone } from '../retryUntilDone';
import { freePackRefusalMessage } from './planExchange';

type FreePackApplicant = { email?: string; cellNumber?: string; headers: Record<string, string> };

type FreePackOutcome = {
  /** The user's plans, as far as they are known. */
  plans: UserSubscription[];
  /** Why the user has no free pack. Undefined if they have it. */
  refusal?: string;
};

const TAKEN_BEFORE = 409;
/** Any active plan is the free pack: users with another plan can't get it. */
const hasPlan = ([plan]: UserSubscription[] = []) => isLive(plan);

/** Requests the free pack and updates the app. Returns undefined if the user has changed in the meantime. */
export async function claimFreePack(
  { headers, ...person }: FreePackApplicant,
  pack?: SubscriptionPlan,
): Promise<FreePackOutcome | undefined> {
  const isStillHere = createSameUserCheck();
  const request = plainRequest.post(constUrls.freePack, person, {
    headers: { ...headers, device_id: deviceInfo.uniqueId(), devicetype: platformName() },
    timeout: PAYMENT_TIMEOUT,
    anyBody: true,
  });
  const error: unknown = await request.then(
    () => undefined,
    (reason) => reason,
  );
  if (!isStillHere()) return undefined;
  const plans = await (error ? tryFetchPlans() : waitForPlans(hasPlan));
  if (!isStillHere()) return undefined;

  // An earlier request may have succeeded, although its answer was lost.
  const isGiven = !error || plans?.some((plan) => isFreePack(plan) && isLive(plan));
  if (plans) applyPlansAndReload(plans);
  else if (isGiven) reloadPlanContent();
  // If the server books it even later, the pages follow.
  if (isGiven && !hasPlan(plans)) void retryUntilDone(async () => hasPlan(await refreshPlans()));
  else if (!plans) refreshPlansUntilAnswered();
  if (isGiven) return { plans: [...(plans ?? []), { ...pack, status: 'live' }] };
  const reason =
    refusalStatus(error) === TAKEN_BEFORE
      ? freePackRefusalMessage(plans, pack?.name)
      : isRefused(error) && refusalMessage(error);
  return { plans: plans ?? [], refusal: reason || SOMETHING_WENT_WRONG };
}
