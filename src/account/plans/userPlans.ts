import { useSyncExternalStore } from 'react';
import { getUserType } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { createSameUserCheck } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { AMBIGUOUS_REFUSAL } from '@/api/effectiveStatus';
import {
  parseBody,
  emptyIfNotFound,
  httpRequest,
  getErrorStatus,
  type HttpResponse,
} from '@/api/httpRequest';
import { parseDate } from '@/constants/parseDate';
import { userSubscriptionRecord, type UserSubscription } from '@/constants/records';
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
import { getAccountHeaders } from '../accountHeaders';
import { getCurrentClientId, hasGuestAccount, isSignedIn, getSignedInUserId } from '../currentUser';
import { mayMeanExpiredSignIn, showLoginRequiredIfExpired } from '../loginRequired';
import { dedupeRequests } from '../userRequests';
import { wasLastResponse404, checkIf404IsTransient } from '../transient404';
import { isFreePack } from './isFreePack';
import { isRenewalOverdue, isActivePlan, isAutoRenewing } from './planStatus';
import { hasActiveOrLoadingPlan } from './useActivePlan';
import { findActivePlans } from './planCoverage';

const plansResponse = record({ plans: listOf(userSubscriptionRecord) });
type PlansResponse = ValueOf<typeof plansResponse>;

/** Whether the server should return an active plan. After the last known plan has expired, there may be none. */
const isPlanExpected = (): boolean =>
  hasActiveOrLoadingPlan(store.getState()) &&
  (lastApplied.plans.length === 0 || findActivePlans(lastApplied.plans).length > 0);

/**
 * If the server responds with 404 for longer than this, the app concludes that the user has no plans. Until then, the
 * 404 may come from a gateway. The limit is shorter than for lists, because the app shouldn't offer the titles of an
 * expired plan for longer than a minute. If it removes a plan by mistake, it restores the plan later.
 */
const MAX_TRANSIENT_404_DURATION = 40 * SECOND;

/** While the user has paid time left, an `AMBIGUOUS_REFUSAL` doesn't end their plan, as it may be a server error. */
const hasPaidTimeLeft = () => isInFuture(store.getState().userProfileReducer.userInfo.paidUntil);

async function fetchPlansResponse(
  clientId: string,
  extraHeaders: Record<string, string> = {},
  { shouldCheckSignIn = true } = {},
): Promise<HttpResponse<PlansResponse>> {
  const isSameUser = createSameUserCheck();
  // `createSameUserCheck` doesn't notice when a guest gets an account by buying in the App Store.
  const initialClientId = getCurrentClientId();
  const headers = { ...(await getAccountHeaders(clientId)), ...extraHeaders };
  const sendRequest = () =>
    emptyIfNotFound(httpRequest.get<unknown>(constUrls.getusersubscription, { headers }));
  const response = await sendRequest().catch((error: unknown) => {
    const status = getErrorStatus(error);
    // Some servers refuse to look up plans without a client ID. Treat this as an empty list.
    if (status && !clientId && status < 500) return { status, headers: {}, data: {} };
    // Try once more. If the sign-in has expired, the server refuses again.
    if (mayMeanExpiredSignIn(status) && shouldCheckSignIn) return sendRequest();
    throw error;
  });
  if (!isSameUser() || initialClientId !== getCurrentClientId()) throw new Error('The user has changed');
  const shouldHavePlan = [undefined, clientId].includes(lastApplied.clientId) && isPlanExpected();
  const isTemporary = checkIf404IsTransient('plans', response.status, MAX_TRANSIENT_404_DURATION);
  const isUnreliable = isTemporary || (response.status === AMBIGUOUS_REFUSAL && hasPaidTimeLeft());
  if (isUnreliable && clientId === initialClientId && shouldHavePlan)
    throw new Error("The server doesn't find the user's plan at the moment");
  const { plans: receivedPlans = [] } = parseBody(plansResponse, response);
  const serverTime = Date.parse(response.headers.date);
  const plans = receivedPlans.map((plan) =>
    isRenewalOverdue(plan, serverTime) ? { ...plan, isOverdue: true } : plan,
  );
  return { ...response, data: { plans: plans.sort((a, b) => getRank(a) - getRank(b)) } };
}

/**
 * Ranks active paid plans first, then an active free pack, then ended plans. The app treats the first plan as the
 * current one. Plans of the same rank stay in the server's order.
 */
const getRank = (plan: UserSubscription): number => (!isActivePlan(plan) ? 2 : isFreePack(plan) ? 1 : 0);

/**
 * Fetches the user's plans, the current one first, and resolves with the whole response. Rejects if that fails or the
 * user changes during the request. To update the stores as well, use `refreshPlans` instead.
 */
export const getUserPlans = ({ shouldCheckSignIn = true } = {}) =>
  fetchPlansResponse(getCurrentClientId(), { platform: platformName() }, { shouldCheckSignIn });

/** Fetches the plans of the user, or of another account, such as this phone's guest account. */
export async function fetchPlans(clientId = getCurrentClientId()): Promise<UserSubscription[]> {
  const { data } = await (clientId === getCurrentClientId() ? getUserPlans() : userPlanInfo(clientId));
  return data.plans ?? [];
}

/** Like `fetchPlans`, but resolves with undefined on failure. */
export const tryFetchPlans = (clientId?: string) => fetchPlans(clientId).catch(fallbackTo(undefined));

/** The server may take seconds to activate a plan that it has accepted. */
const ACTIVATION_TIMEOUT = 10 * SECOND;

/**
 * Polls the server until the user's plans pass `isExpected`, or the time is up. Resolves with the latest plans, or with
 * undefined if they can't be loaded.
 */
export async function waitForPlans(
  isExpected: (plans: UserSubscription[]) => boolean,
  timeout = ACTIVATION_TIMEOUT,
): Promise<UserSubscription[] | undefined> {
  const deadline = Date.now() + timeout;
  for (;;) {
    const plans = await tryFetchPlans();
    if (!plans || isExpected(plans) || Date.now() >= deadline) return plans;
    await new Promise((resolve) => setTimeout(resolve, SECOND));
  }
}

/** Like `getUserPlans`, but for any account, even one that isn't signed in yet. */
export const userPlanInfo = (clientId: string) => fetchPlansResponse(clientId);

const formatDay = (date?: string) => getFormattedDateToDisplay(date, 'DD MMM YYYY') ?? ' ';

/** The user properties that describe a plan in the analytics services. */
const getPlanProperties = (plan: UserSubscription) => ({
  userPlanSubscribed: plan.name ?? ' ',
  userSubscriptionAmount: String(plan.price ?? ' '),
  userSubscriptionSttDate: formatDay(plan.purchase_date),
  userSubscriptionEndDate: formatDay(plan.expiry),
});
/** The blanks overwrite the properties of an earlier plan. */
const NO_PLAN_PROPERTIES = {
  userPlanSubscribed: ' ',
  userSubscriptionAmount: ' ',
  userSubscriptionSttDate: ' ',
  userSubscriptionEndDate: ' ',
};

function reportUserToAnalytics(plan?: UserSubscription): void {
  const isSubscribed = isActivePlan(plan);
  analyticsTracker.setAnalyticsUserProperties({
    userType: getUserType(isSignedIn()),
    user_unique_id: getSignedInUserId() || deviceInfo.uniqueId(),
    userSubscriptionStatus: isSubscribed ? 'subscribed' : plan ? 'expired' : 'non-subscribed',
    ...(plan ? getPlanProperties(plan) : NO_PLAN_PROPERTIES),
    ...(isSubscribed &&
      isFreePack(plan) && {
        userPlanSubscribed: 'Free Trial Plan',
        userSubscriptionAmount: '0',
      }),
  });
}

/**
 * When this changes, the app reloads its pages. Includes `isActivePlan`, because a plan can expire without any change
 * on the server. Leaves out the expiry dates of renewing plans: a renewal changes nothing for the user, and many happen
 * at midnight, so too many phones would reload at once.
 */
const getPlansFingerprint = (plans: UserSubscription[]) =>
  plans
    .map((plan) => [
      plan.plan_code,
      plan.status,
      isAutoRenewing(plan) || plan.expiry,
      isActivePlan(plan),
      plan.isOverdue,
    ])
    .join();

/** The latest plans and the account they belong to. If they change during a request, its response is stale. */
let lastApplied: { clientId?: string; plans: UserSubscription[]; fingerprint: string } = {
  plans: [],
  fingerprint: '',
};

/** All known plans of the user, including those that have ended. */
export const useUserPlans = (): UserSubscription[] =>
  useSyncExternalStore(store.subscribe, () => lastApplied.plans);

/** Returns the latest plans, or an empty list if they belong to another account. */
export const getLoadedPlans = (clientId: string): UserSubscription[] =>
  lastApplied.clientId === clientId ? lastApplied.plans : [];

let expiryTimer: ReturnType<typeof setTimeout>;

/** Many plans end at midnight. To spread the load, each phone waits for a random time, up to this long. */
const MAX_REFRESH_DELAY = MINUTE;

/**
 * Handles a plan that expires while the app is open. The user may already have a new one, so the app treats them as a
 * subscriber until the server responds. Expiries more than a day away need no timer: the app refreshes the plans when
 * the user returns to it.
 */
function refreshAtNextExpiry(plans: UserSubscription[]): void {
  clearTimeout(expiryTimer);
  const delays = plans
    .map(({ expiry }) => Number(parseDate(expiry)) - Date.now())
    .filter((delay) => delay > 0);
  const delay = Math.min(...delays);
  if (delay >= DAY) return;
  expiryTimer = setTimeout(() => {
    dispatchBoth('SAVE_MY_SUBSCRIPTION_PLANS', findActivePlans(plans));
    expiryTimer = setTimeout(refreshPlansWithRetry, Math.random() * MAX_REFRESH_DELAY);
  }, delay + SECOND);
}

const getLatestExpiry = (plans: UserSubscription[]): number =>
  Math.max(0, ...plans.map(({ expiry }) => Number(parseDate(expiry)) || 0));

/** Whether the plan is new, or the user has switched its renewal back on. */
const isNewSince =
  (previousPlans: UserSubscription[]) =>
  (plan: UserSubscription): boolean =>
    !previousPlans.some(
      (previous) =>
        previous.plan_code === plan.plan_code && (isAutoRenewing(previous) || !isAutoRenewing(plan)),
    );

/** Updates the stores and the analytics services with the user's plans. */
export function applyPlans(plans: UserSubscription[]): void {
  const previousActivePlans = findActivePlans(lastApplied.plans);
  lastApplied = { clientId: getCurrentClientId(), plans, fingerprint: getPlansFingerprint(plans) };
  const [plan] = plans;
  const activePlans = findActivePlans(plans);
  refreshAtNextExpiry(activePlans);
  const isSubscribed = isActivePlan(plan);
  store.dispatch(currentPlanExpired(!!plan && !isSubscribed));
  store.dispatch(setPremiumUser({ isPremiumUser: isSubscribed, paidUntil: getLatestExpiry(activePlans) }));
  store.dispatch(setuserHasPurchasedSubscription({ userHasPurchasedSubscription: isSubscribed }));
  dispatchBoth('SAVE_MY_SUBSCRIPTION_PLANS', isSubscribed ? plans : []);
  actionDispatch('SHOWHIDEHOMESCREENCTA', isSubscribed);
  actionDispatch('UPDATE_IS_USER_SUBSCRIBED', {
    showHeaderTag: isSubscribed || !plan,
    isUserSubscribed: isSubscribed,
  });
  // The cancellation banner stays until the user has a new plan. Plans that they already had don't hide it.
  if (activePlans.some(isNewSince(previousActivePlans)))
    actionDispatch('SET_PLAN_CANCEL_SUCCESS_BANNER', { show: false, description: '' });
  if (plan && !(isSubscribed && isFreePack(plan)))
    store.dispatch(setFreeTrialModelStatus({ showFreeTrialModel: false }));
  reportUserToAnalytics(plan);
}

/** Reloads Home, Premium and the service lists, which show what the user's plans include. */
export function reloadPlanContent(): void {
  // `PartnerProvidersWidget` turns this on again if the new list of partners offers an upgrade.
  actionDispatch('SHOW_UPGRADE_AD', false);
  dispatchBoth('UPDATE_HOME_SYNC_STATUS', true);
  actionDispatch('FETCH_CHANNELS_DATA_SUCCESS', []);
  store.dispatch(setSyncSubscriptionScreen(true));
}

/**
 * Stops counting the remaining days of a cancelled plan as paid time, so that an `AMBIGUOUS_REFUSAL` can end the plan
 * before its expiry date.
 */
export function excludeFromPaidTime(subscriptionId: string): void {
  const { isPremiumUser } = store.getState().userProfileReducer.userInfo;
  const remainingPlans = findActivePlans(lastApplied.plans).filter(
    ({ subscription_id }) => subscription_id !== subscriptionId,
  );
  store.dispatch(setPremiumUser({ isPremiumUser, paidUntil: getLatestExpiry(remainingPlans) }));
}

/** Call this when the user's plans have changed on the server. */
export function applyPlansAndReloadContent(plans: UserSubscription[]): void {
  applyPlans(plans);
  reloadPlanContent();
}

/** After a sign-in, the next page waits no longer than this for a paid plan that is still on its way to the account. */
const MAX_SIGN_IN_DELAY = 5 * SECOND;
/** How long after a sign-in a paid plan may still be on its way. Generous, because mobile data can be slow. */
const PLAN_ARRIVAL_TIMEOUT = MINUTE;
let planArrival: Promise<unknown> = Promise.resolve();

const checkIfResolvesWithin = (timeout: number, promise: Promise<unknown>): Promise<boolean> =>
  Promise.race([
    promise.then(() => true),
    new Promise<boolean>((resolve) => setTimeout(() => resolve(false), timeout)),
  ]);

/**
 * Call this at sign-in, when a paid plan may still be on its way to the user's account. If the server has no paid plan
 * yet, `refreshPlans` waits a few seconds for `arrival`.
 */
export function makePlanRefreshWaitFor(arrival: Promise<unknown>): void {
  planArrival = checkIfResolvesWithin(PLAN_ARRIVAL_TIMEOUT, arrival);
}

/**
 * Loads the user's plans and applies them. Concurrent callers share one request. Resolves with the plans, or with
 * undefined if they can't be loaded or a paid plan is still on its way. If the sign-in has expired, asks the user to
 * sign in again.
 */
export const refreshPlans = dedupeRequests(
  async ({ shouldCheckSignIn = true }: { shouldCheckSignIn?: boolean } = {}): Promise<
    UserSubscription[] | undefined
  > => {
    const previouslyApplied = lastApplied;
    try {
      const { plans = [] } = (await getUserPlans({ shouldCheckSignIn })).data;
      // Don't sell users what they have just paid for. Until their plan arrives, keep the one that they had as a guest.
      const mayBeIncomplete = !isActivePlan(plans[0]) || isFreePack(plans[0]);
      const isStillArriving =
        mayBeIncomplete && !(await checkIfResolvesWithin(MAX_SIGN_IN_DELAY, planArrival));
      if (lastApplied !== previouslyApplied) return lastApplied.plans;
      if (isStillArriving && hasActiveOrLoadingPlan(store.getState())) return undefined;
      applyPlans(plans);
      // The plans have changed while the app was running: one has ended, or the user has bought one on another device.
      if (
        previouslyApplied.clientId === getCurrentClientId() &&
        previouslyApplied.fingerprint !== getPlansFingerprint(plans)
      )
        reloadPlanContent();
      return plans;
    } catch (error) {
      if (shouldCheckSignIn) void showLoginRequiredIfExpired(error);
      return undefined;
    }
  },
);

let stopRetrying = () => {};

/** Retries for about an hour, so that subscribers don't wait long for their plan once the server is back. */
const RETRY_OPTIONS = { maxAttempts: 60, hasPriority: true };

/**
 * Calls `refreshPlans`, and retries until the server responds. If a 404 has removed a plan, keeps retrying, because the
 * 404 may have come from a gateway. Guests without an account have no plan to wait for.
 */
export function refreshPlansWithRetry(): void {
  stopRetrying();
  let hadPlan = false;
  let attempts = 0;
  const tryRefresh = async () => {
    hadPlan ||= isPlanExpected();
    // In an outage, all phones keep retrying. To spare the server, most retries don't check for an expired sign-in.
    const shouldCheckSignIn = attempts <= 4 || attempts % 8 === 0;
    attempts += 1;
    const isLoaded =
      !!(await refreshPlans({ shouldCheckSignIn })) && !(hadPlan && wasLastResponse404('plans'));
    return isLoaded || !getCurrentClientId();
  };
  stopRetrying = retryUntilLoaded(tryRefresh, () => {}, RETRY_OPTIONS).stop;
}

export const mayHavePlansToLoad = (): boolean =>
  (isSignedIn() || hasGuestAccount()) && store.getState().plansReducer.mySubscriptionPlans.length === 0;

/** Loads the user's plans if they are missing, because a link may open a page before they arrive. */
export const loadPlansIfNeeded = async (): Promise<boolean> =>
  !mayHavePlansToLoad() || !!(await refreshPlans());
