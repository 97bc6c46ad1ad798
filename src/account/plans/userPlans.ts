import { useSyncExternalStore } from 'react';
import { getUserType } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { createSameUserCheck } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { AMBIGUOUS_REFUSAL } from '@/api/effectiveStatus';
import {
  parseBody,
  emptyIfNotFound,
  plainRequest,
  refusalStatus,
  type HttpResponse,
} from '@/api/plainRequest';
import { parseDate } from '@/constants/parseDate';
import { userSubscription, type UserSubscription } from '@/constants/records';
import { listOf, record, type ValueOf } from '@/constants/shapes';
import { actionDispatch } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { deviceInfo } from '@/platform/deviceInfo';
import { retryUntilLoaded } from '@/platform/retry';
import { platformName } from '@/platform/platformName';
import { currentPlanExpired } from '@/store/actions/titles';
import {
  setFreeTrialModelStatus,
  setPremiumUser,
  setSyncSubscriptionScreen,
  setuserHasPurchasedSubscription,
} from '@/store/actions/user';
import { store } from '@/store/store';
import { fallbackTo } from '@/utils/caughtErrors';
import { DAY, getFormattedDateToDisplay, isInFuture, MINUTE, SECOND } from '@/utils/dates';
import { accountHeaders } from '../accountHeaders';
import { currentClientId, isGuestAccount, isSignedIn, signedInUserId } from '../currentUser';
import { mayMeanExpired, showLoginRequiredIfExpired } from '../loginRequired';
import { shareRequest } from '../userRequests';
import { lastAnswerWas404, isTransient404 } from '../transient404';
import { isFreePack } from './isFreePack';
import { hasFailedToRenew, isLive, isAutoRenewing } from './isLive';
import { hasActivePlan } from './useActivePlan';
import { activePlans } from './watching';

// The user's plans. The server knows them, and `applyPlans` applies them to the app.

const userPlans = record({ plans: listOf(userSubscription) });
type UserPlans = ValueOf<typeof userPlans>;

/** Whether the server should find a plan. After the last one expires, a new one is awaited, but there may be none. */
const isPlanExpected = (): boolean =>
  hasActivePlan(store.getState()) &&
  (lastApplied.plans.length === 0 || activePlans(lastApplied.plans).length > 0);

/**
 * A 404 that doesn't last longer may come from a gateway. This is shorter than for lists: a plan that was dropped by
 * mistake comes back by itself, while an expired one shouldn't offer its titles for longer than a minute.
 */
const MAX_GATEWAY_GAP = 40 * SECOND;

/** A `AMBIGUOUS_REFUSAL` may mean a server error, however long it lasts. It doesn't end a plan before its expiry date. */
const hasPaidTimeLeft = () => isInFuture(store.getState().userProfileReducer.userInfo.paidUntil);

async function askForPlans(
  clientId: string,
  more?: Record<string, string>,
  isRoutine = false,
): Promise<HttpResponse<UserPlans>> {
  const isStillHere = createSameUserCheck();
  // `createSameUserCheck` doesn't notice guests who get an account by buying in the App Store.
  const account = currentClientId();
  const headers = { ...(await accountHeaders(clientId)), ...more };
  const ask = () => emptyIfNotFound(plainRequest.get<unknown>(constUrls.getusersubscription, { headers }));
  const answer = await ask().catch((error: unknown) => {
    const status = refusalStatus(error);
    // Some servers refuse to look up plans without a client ID.
    if (status && !clientId && status < 500) return { status, headers: {}, data: {} };
    // If the sign-in has expired, the server refuses again.
    if (mayMeanExpired(status) && !isRoutine) return ask();
    throw error;
  });
  if (!isStillHere() || account !== currentClientId())
    throw new Error('Whoever asked for the plans has gone');
  const isKnown = [undefined, clientId].includes(lastApplied.owner) && isPlanExpected();
  const isPassing = isTransient404('plans', answer.status, MAX_GATEWAY_GAP);
  const isDoubtful = isPassing || (answer.status === AMBIGUOUS_REFUSAL && hasPaidTimeLeft());
  if (isDoubtful && clientId === account && isKnown)
    throw new Error('The plan that they have is not found at the moment');
  const { plans: sent = [] } = parseBody(userPlans, answer);
  const serverTime = Date.parse(answer.headers.date);
  const plans = sent.map((plan) =>
    hasFailedToRenew(plan, serverTime) ? { ...plan, isOverdue: true } : plan,
  );
  return { ...answer, data: { plans: plans.sort((one, other) => rankOf(one) - rankOf(other)) } };
}

/**
 * The sort order: active plans, then an active free pack, then ended plans. The app goes by the first plan. Otherwise,
 * the server's order counts.
 */
const rankOf = (plan: UserSubscription): number => (!isLive(plan) ? 2 : isFreePack(plan) ? 1 : 0);

/**
 * Requests the user's plans, the current one first. Rejects if that fails or the user changes in the meantime. Only for
 * callers that have just changed the plans; others should use `refreshPlans`.
 */
export const getUserPlans = (isRoutine?: boolean) =>
  askForPlans(currentClientId(), { platform: platformName() }, isRoutine);

/** The plans of the user or of another account, such as a guest account created for this phone. */
export async function fetchPlansOf(clientId = currentClientId()): Promise<UserSubscription[]> {
  const { data } = await (clientId === currentClientId() ? getUserPlans() : userPlanInfo(clientId));
  return data.plans ?? [];
}

/** Like `plansOf`, but resolves with undefined on failure. */
export const tryFetchPlans = (clientId?: string) => fetchPlansOf(clientId).catch(fallbackTo(undefined));

/** The server may take seconds to book what it has agreed to. */
const ACTIVATION_TIMEOUT = 10 * SECOND;

/**
 * Polls until the server has booked what it has agreed to. Resolves with the plans, even if that takes too long, or
 * with undefined if they can't be loaded.
 */
export async function waitForPlans(
  isBooked: (plans: UserSubscription[]) => boolean,
  longest = ACTIVATION_TIMEOUT,
): Promise<UserSubscription[] | undefined> {
  const end = Date.now() + longest;
  for (;;) {
    const plans = await tryFetchPlans();
    if (!plans || isBooked(plans) || Date.now() >= end) return plans;
    await new Promise((resolve) => setTimeout(resolve, SECOND));
  }
}

/** The plans of any account, even one that isn't signed in yet. */
export const userPlanInfo = (clientId: string) => askForPlans(clientId);

const day = (date?: string) => getFormattedDateToDisplay(date, 'DD MMM YYYY') ?? ' ';

/** What the analytics services know about a plan. */
const planProperties = (plan: UserSubscription) => ({
  userPlanSubscribed: plan.name ?? ' ',
  userSubscriptionAmount: String(plan.price ?? ' '),
  userSubscriptionSttDate: day(plan.purchase_date),
  userSubscriptionEndDate: day(plan.expiry),
});
const NO_PLAN = {
  userPlanSubscribed: ' ',
  userSubscriptionAmount: ' ',
  userSubscriptionSttDate: ' ',
  userSubscriptionEndDate: ' ',
};

/** Tells the analytics services who the user is and which plan they have. */
function reportUserToAnalytics(plan?: UserSubscription): void {
  const isSubscribed = isLive(plan);
  analyticsTracker.setAnalyticsUserProperties({
    userType: getUserType(isSignedIn()),
    user_unique_id: signedInUserId() || deviceInfo.uniqueId(),
    userSubscriptionStatus: isSubscribed ? 'subscribed' : plan ? 'expired' : 'non-subscribed',
    ...(plan ? planProperties(plan) : NO_PLAN),
    ...(isSubscribed &&
      isFreePack(plan) && {
        userPlanSubscribed: 'Free Trial Plan',
        userSubscriptionAmount: '0',
      }),
  });
}

/**
 * Identifies a state of the plans. A plan can expire without any change on the server, so `isLive` is included. Expiry
 * dates of renewing plans are not: a renewal changes nothing for the user, and many happen at midnight.
 */
const fingerprintOf = (plans: UserSubscription[]) =>
  plans
    .map((plan) => [
      plan.plan_code,
      plan.status,
      isAutoRenewing(plan) || plan.expiry,
      isLive(plan),
      plan.isOverdue,
    ])
    .join();

/** The latest plans and their owner. Answers to older requests are stale. */
let lastApplied: { owner?: string; plans: UserSubscription[]; text: string } = { plans: [], text: '' };

/** All known plans of the user, including those that have ended. */
export const useUserPlans = (): UserSubscription[] =>
  useSyncExternalStore(store.subscribe, () => lastApplied.plans);

/** The known plans of this user. Empty if theirs haven't loaded. */
export const knownPlansOf = (clientId: string): UserSubscription[] =>
  lastApplied.owner === clientId ? lastApplied.plans : [];

let expiryTimer: ReturnType<typeof setTimeout>;

/** Many plans end at midnight. A random delay of up to this long keeps phones from all asking at once. */
const MAX_REFRESH_DELAY = MINUTE;

/**
 * Handles a plan that expires while the app is open. The user may already have a new one, so it counts as awaited until
 * the server answers. When the user returns to the app later, it asks the server anyway.
 */
function refreshAtNextExpiry(plans: UserSubscription[]): void {
  clearTimeout(expiryTimer);
  const waits = plans.map(({ expiry }) => Number(parseDate(expiry)) - Date.now()).filter((wait) => wait > 0);
  const wait = Math.min(...waits);
  if (wait >= DAY) return;
  expiryTimer = setTimeout(() => {
    dispatchBoth('SAVE_MY_SUBSCRIPTION_PLANS', activePlans(plans));
    expiryTimer = setTimeout(refreshPlansUntilAnswered, Math.random() * MAX_REFRESH_DELAY);
  }, wait + SECOND);
}

const lastDayOf = (plans: UserSubscription[]): number =>
  Math.max(0, ...plans.map(({ expiry }) => Number(parseDate(expiry)) || 0));

/** Whether the plan was bought after these were active, or has been set to renew again. */
const isNewSince =
  (before: UserSubscription[]) =>
  (plan: UserSubscription): boolean =>
    !before.some((old) => old.plan_code === plan.plan_code && (isAutoRenewing(old) || !isAutoRenewing(plan)));

/**
 * Applies the user's plans to the stores and the analytics. Screens don't read these flags: `useActivePlan` tells which
 * plan is active.
 */
export function applyPlans(plans: UserSubscription[]): void {
  const before = activePlans(lastApplied.plans);
  lastApplied = { owner: currentClientId(), plans, text: fingerprintOf(plans) };
  const [plan] = plans;
  const good = activePlans(plans);
  refreshAtNextExpiry(good);
  const isSubscribed = isLive(plan);
  store.dispatch(currentPlanExpired(!!plan && !isSubscribed));
  store.dispatch(setPremiumUser({ isPremiumUser: isSubscribed, paidUntil: lastDayOf(good) }));
  store.dispatch(setuserHasPurchasedSubscription({ userHasPurchasedSubscription: isSubscribed }));
  dispatchBoth('SAVE_MY_SUBSCRIPTION_PLANS', isSubscribed ? plans : []);
  actionDispatch('SHOWHIDEHOMESCREENCTA', isSubscribed);
  actionDispatch('UPDATE_IS_USER_SUBSCRIBED', {
    showHeaderTag: isSubscribed || !plan,
    isUserSubscribed: isSubscribed,
  });
  // The cancellation banner stays until the user has a new plan. Plans that they already had don't count.
  if (good.some(isNewSince(before)))
    actionDispatch('SET_PLAN_CANCEL_SUCCESS_BANNER', { show: false, description: '' });
  if (plan && !(isSubscribed && isFreePack(plan)))
    store.dispatch(setFreeTrialModelStatus({ showFreeTrialModel: false }));
  reportUserToAnalytics(plan);
}

/** Reloads Home, Premium and the service lists, which show what the user's plans include. */
export function reloadPlanContent(): void {
  // The new list decides whether to offer an upgrade.
  actionDispatch('SHOW_UPGRADE_AD', false);
  dispatchBoth('UPDATE_HOME_SYNC_STATUS', true);
  actionDispatch('FETCH_CHANNELS_DATA_SUCCESS', []);
  store.dispatch(setSyncSubscriptionScreen(true));
}

/** After the user has cancelled this plan, only the expiry date of another one outweighs a `AMBIGUOUS_REFUSAL`. */
export function acceptCancellationOf(id: string): void {
  const { isPremiumUser } = store.getState().userProfileReducer.userInfo;
  const others = activePlans(lastApplied.plans).filter(({ subscription_id }) => subscription_id !== id);
  store.dispatch(setPremiumUser({ isPremiumUser, paidUntil: lastDayOf(others) }));
}

/** Call this when the user's plans have changed on the server. */
export function applyPlansAndReload(plans: UserSubscription[]): void {
  applyPlans(plans);
  reloadPlanContent();
}

/** The page after the sign-in waits for the plans, but a slow server must not hold the user up for longer. */
const MAX_SIGN_IN_DELAY = 5 * SECOND;
/** With slow mobile data, a plan may take longer than that to arrive. */
const PLAN_ARRIVAL_TIMEOUT = MINUTE;
let expectedPlan: Promise<unknown> = Promise.resolve();

const within = (wait: number, coming: Promise<unknown>): Promise<boolean> =>
  Promise.race([
    coming.then(() => true),
    new Promise<boolean>((resolve) => setTimeout(() => resolve(false), wait)),
  ]);

/** Called at sign-in, when a plan that the user has paid for may still be on its way to their account. */
export function expectPlan(coming: Promise<unknown>): void {
  expectedPlan = within(PLAN_ARRIVAL_TIMEOUT, coming);
}

/**
 * Loads the user's plans and applies them. Concurrent callers share one request. Resolves with the plans, or with
 * undefined if they can't be loaded. Asks the user to sign in again if that is the reason, but routine requests skip
 * this check.
 */
export const refreshPlans = shareRequest(
  async (isRoutine?: boolean): Promise<UserSubscription[] | undefined> => {
    const before = lastApplied;
    try {
      const { plans = [] } = (await getUserPlans(isRoutine)).data;
      // Don't offer what the user has just paid for. Until it arrives, their plan as a guest stays in sight.
      const mayCome = !isLive(plans[0]) || isFreePack(plans[0]);
      const isComing = mayCome && !(await within(MAX_SIGN_IN_DELAY, expectedPlan));
      if (lastApplied !== before) return lastApplied.plans;
      if (isComing && hasActivePlan(store.getState())) return undefined;
      applyPlans(plans);
      // A plan has ended while the app was running, or was bought on another device.
      if (before.owner === currentClientId() && before.text !== fingerprintOf(plans)) reloadPlanContent();
      return plans;
    } catch (error) {
      if (!isRoutine) void showLoginRequiredIfExpired(error);
      return undefined;
    }
  },
);

let stopRetrying = () => {};

/** Keeps trying for about an hour, so that subscribers don't wait long once the server is back. */
const RETRY_LIMIT = { mostTries: 60 };

/**
 * Calls `refreshPlans` until the server has answered. Also goes on after a 404 has ended a plan, as a gateway may have
 * sent it. Guests without an account have no plan to wait for.
 */
export function refreshPlansUntilAnswered(): void {
  stopRetrying();
  let hadPlan = false;
  let tries = 0;
  const hasAll = async () => {
    hadPlan ||= isPlanExpected();
    // In an outage, all phones keep asking, so most retries don't check why they were refused.
    const isRoutine = tries > 4 && tries % 8 > 0;
    tries += 1;
    const isAnswered = !!(await refreshPlans(isRoutine)) && !(hadPlan && lastAnswerWas404('plans'));
    return isAnswered || !currentClientId();
  };
  stopRetrying = retryUntilLoaded(hasAll, () => {}, RETRY_LIMIT).stop;
}

/** Whether the user may have plans that haven't loaded yet. */
export const mayHaveUnknownPlans = (): boolean =>
  (isSignedIn() || isGuestAccount()) && store.getState().plansReducer.mySubscriptionPlans.length === 0;

/** Loads the user's plans if they are missing, because a link may open a page before they arrive. */
export const loadMissingPlans = async (): Promise<boolean> =>
  !mayHaveUnknownPlans() || !!(await refreshPlans());
