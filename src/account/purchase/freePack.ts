import { noteAsker } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { isRefused, plainRequest, refusalMessage, refusalStatus, WAIT_FOR_MONEY } from '@/api/plainRequest';
import type { SubscriptionPlan, UserSubscription } from '@/constants/records';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { SOMETHING_WENT_WRONG } from '@/utils/flashMessages';
import { isFreePack } from '../plans/isFreePack';
import { isLive } from '../plans/isLive';
import {
  bringPlans,
  plansIfKnown,
  plansOnceBooked,
  refreshPlans,
  reloadForPlans,
  welcomePlans,
} from '../plans/ownPlans';
import { untilDone } from '../untilDone';
import { whyNoFreePack } from './planExchange';

type Asker = { email?: string; cellNumber?: string; headers: Record<string, string> };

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
export async function takeFreePack(
  { headers, ...person }: Asker,
  pack?: SubscriptionPlan,
): Promise<FreePackOutcome | undefined> {
  const isStillHere = noteAsker();
  const request = plainRequest.post(constUrls.freePack, person, {
    headers: { ...headers, device_id: deviceInfo.uniqueId(), devicetype: platformName() },
    timeout: WAIT_FOR_MONEY,
    anyBody: true,
  });
  const error: unknown = await request.then(
    () => undefined,
    (reason) => reason,
  );
  if (!isStillHere()) return undefined;
  const plans = await (error ? plansIfKnown() : plansOnceBooked(hasPlan));
  if (!isStillHere()) return undefined;

  // An earlier request may have succeeded, although its answer was lost.
  const isGiven = !error || plans?.some((plan) => isFreePack(plan) && isLive(plan));
  if (plans) welcomePlans(plans);
  else if (isGiven) reloadForPlans();
  // If the server books it even later, the pages follow.
  if (isGiven && !hasPlan(plans)) void untilDone(async () => hasPlan(await refreshPlans()));
  else if (!plans) bringPlans();
  if (isGiven) return { plans: [...(plans ?? []), { ...pack, status: 'live' }] };
  const reason =
    refusalStatus(error) === TAKEN_BEFORE
      ? whyNoFreePack(plans, pack?.name)
      : isRefused(error) && refusalMessage(error);
  return { plans: plans ?? [], refusal: reason || SOMETHING_WENT_WRONG };
}
