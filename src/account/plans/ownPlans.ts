import { useSyncExternalStore } from 'react';
import { getUserType } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { noteAsker } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { PLAIN_NO } from '@/api/meantStatus';
import { bodyInShape, orNone, plainRequest, refusalStatus, type HttpResponse } from '@/api/plainRequest';
import { readDate } from '@/constants/readDate';
import { userSubscription, type UserSubscription } from '@/constants/records';
import { listOf, record, type ValueOf } from '@/constants/shapes';
import { actionDispatch } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { deviceInfo } from '@/platform/deviceInfo';
import { askUntilThere } from '@/platform/askAgain';
import { platformName } from '@/platform/platformName';
import { currentPlanExpired } from '@/store/actions/titles';
import {
  setFreeTrialModelStatus,
  setPremiumUser,
  setSyncSubscriptionScreen,
  setuserHasPurchasedSubscription,
} from '@/store/actions/user';
import { store } from '@/store/store';
import { otherwise } from '@/utils/caught';
import { DAY, getFormattedDateToDisplay, isAhead, MINUTE, SECOND } from '@/utils/dates';
import { accountHeaders } from '../accountHeaders';
import { currentClientId, isGuestAccount, isSignedIn, signedInUserId } from '../currentUser';
import { mayMeanExpired, showIfSignInExpired } from '../loginRequired';
import { askedOnce } from '../ownAnswer';
import { isMissing, isPassing404 } from '../passing404';
import { isFreePack } from './isFreePack';
import { hasFailedToRenew, isLive, isRenewed } from './isLive';
import { hasGoodPlan } from './useGoodPlan';
import { goodPlans } from './watching';

// What somebody has bought. The server knows it, and `takeOverPlans` alone brings the app in line with it.

const userPlans = record({ plans: listOf(userSubscription) });
type UserPlans = ValueOf<typeof userPlans>;

/** Whether the server should find a plan. One that has run out can be awaited, but "none" is no wonder then. */
const isPlanExpected = (): boolean =>
  hasGoodPlan(store.getState()) && (present.plans.length === 0 || goodPlans(present.plans).length > 0);

/**
 * So long a 404 may be a gateway's. A plan that it has ended comes back by itself, and one that has ended should not offer
 * its films for longer than a minute, so this is shorter than for lists.
 */
const LONGEST_GAP = 40 * SECOND;

/** A plain "no" can be about a fault for as long as it likes. It ends no plan whose last day lies ahead. */
const isPaidAhead = () => isAhead(store.getState().userProfileReducer.userInfo.paidUntil);

async function askForPlans(
  clientId: string,
  more?: Record<string, string>,
  isRoutine = false,
): Promise<HttpResponse<UserPlans>> {
  const isStillHere = noteAsker();
  // A guest who buys in the App Store gets an account without any sign-in.
  const account = currentClientId();
  const headers = { ...(await accountHeaders(clientId)), ...more };
  const ask = () => orNone(plainRequest.get<unknown>(constUrls.getusersubscription, { headers }));
  const answer = await ask().catch((error: unknown) => {
    const status = refusalStatus(error);
    // Some servers look for plans only when they know whose.
    if (status && !clientId && status < 500) return { status, headers: {}, data: {} };
    // An expired sign-in would be refused again.
    if (mayMeanExpired(status) && !isRoutine) return ask();
    throw error;
  });
  if (!isStillHere() || account !== currentClientId())
    throw new Error('Whoever asked for the plans has gone');
  const isKnown = [undefined, clientId].includes(present.owner) && isPlanExpected();
  const isPassing = isPassing404('plans', answer.status, LONGEST_GAP);
  const isDoubtful = isPassing || (answer.status === PLAIN_NO && isPaidAhead());
  if (isDoubtful && clientId === account && isKnown)
    throw new Error('The plan that they have is not found at the moment');
  const { plans: sent = [] } = bodyInShape(userPlans, answer);
  const serverTime = Date.parse(answer.headers.date);
  const plans = sent.map((plan) =>
    hasFailedToRenew(plan, serverTime) ? { ...plan, isOverdue: true } : plan,
  );
  return { ...answer, data: { plans: plans.sort((one, other) => rankOf(one) - rankOf(other)) } };
}

/**
 * The app goes by the first plan. The server may name an ended one before a good one, or a free pack before what somebody
 * pays for. Otherwise its order counts.
 */
const rankOf = (plan: UserSubscription): number => (!isLive(plan) ? 2 : isFreePack(plan) ? 1 : 0);

/**
 * The user's plans as they are at this moment, the current one first. Rejects when they cannot be had, or are somebody
 * else's by then. It is for whoever has just changed them; everybody else takes `refreshPlans`.
 */
export const getUserPlans = (isRoutine?: boolean) =>
  askForPlans(currentClientId(), { platform: platformName() }, isRoutine);

/** The same, or those of a guest's account that the server has made for this phone. */
export async function plansOf(clientId = currentClientId()): Promise<UserSubscription[]> {
  const { data } = await (clientId === currentClientId() ? getUserPlans() : userPlanInfo(clientId));
  return data.plans ?? [];
}

/** The same, but nothing when they cannot be had. */
export const plansIfKnown = (clientId?: string) => plansOf(clientId).catch(otherwise(undefined));

/** What the server has agreed to can be booked seconds later. */
const LONGEST_BOOKING = 10 * SECOND;

/**
 * The plans as soon as the server has booked what it has agreed to, or after so long as they are then. Nothing when they
 * cannot be had.
 */
export async function plansOnceBooked(
  isBooked: (plans: UserSubscription[]) => boolean,
  longest = LONGEST_BOOKING,
): Promise<UserSubscription[] | undefined> {
  const end = Date.now() + longest;
  for (;;) {
    const plans = await plansIfKnown();
    if (!plans || isBooked(plans) || Date.now() >= end) return plans;
    await new Promise((resolve) => setTimeout(resolve, SECOND));
  }
}

/** The plans of a user who is just signing in. */
export const userPlanInfo = (clientId: string) => askForPlans(clientId);

const day = (date?: string) => getFormattedDateToDisplay(date, 'DD MMM YYYY') ?? ' ';

/** What the measuring services know about a plan. */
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

/** Tells the measuring services who is here, and what they have bought. */
function measureUser(plan?: UserSubscription): void {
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
 * Tells one state of the plans from another. One can run out without a change in the server's record. One that renews
 * itself opens the same as before, and many do so at midnight.
 */
const textOf = (plans: UserSubscription[]) =>
  plans
    .map((plan) => [
      plan.plan_code,
      plan.status,
      isRenewed(plan) || plan.expiry,
      isLive(plan),
      plan.isOverdue,
    ])
    .join();

/** The plans that were taken over last, and whose they are. An answer to a question from before is out of date. */
let present: { owner?: string; plans: UserSubscription[]; text: string } = { plans: [], text: '' };

/** All plans of the user that are known, for a component. One that has ended is among them. */
export const useOwnPlans = (): UserSubscription[] =>
  useSyncExternalStore(store.subscribe, () => present.plans);

/** The same for one person; none when nobody knows them. */
export const knownPlansOf = (clientId: string): UserSubscription[] =>
  present.owner === clientId ? present.plans : [];

let waitForEnd: ReturnType<typeof setTimeout>;

/** Many plans end at midnight, and not all phones should ask at once. */
const LONGEST_DOUBT = MINUTE;

/**
 * Somebody can be looking when a plan runs out. They can also have a new one, so it is awaited until the server has told.
 * Whoever comes back to the app has it asked anyway.
 */
function askAtFirstEnd(plans: UserSubscription[]): void {
  clearTimeout(waitForEnd);
  const waits = plans.map(({ expiry }) => Number(readDate(expiry)) - Date.now()).filter((wait) => wait > 0);
  const wait = Math.min(...waits);
  if (wait >= DAY) return;
  waitForEnd = setTimeout(() => {
    dispatchBoth('SAVE_MY_SUBSCRIPTION_PLANS', goodPlans(plans));
    waitForEnd = setTimeout(bringPlans, Math.random() * LONGEST_DOUBT);
  }, wait + SECOND);
}

const lastDayOf = (plans: UserSubscription[]): number =>
  Math.max(0, ...plans.map(({ expiry }) => Number(readDate(expiry)) || 0));

/** Whether a plan has been bought since these were good, or is renewed again. */
const isNewSince =
  (before: UserSubscription[]) =>
  (plan: UserSubscription): boolean =>
    !before.some((old) => old.plan_code === plan.plan_code && (isRenewed(old) || !isRenewed(plan)));

/**
 * Brings the app in line with the user's plans. Nothing else writes what follows from them, and no screen goes by these
 * marks: `useGoodPlan` tells which plan is good.
 */
export function takeOverPlans(plans: UserSubscription[]): void {
  const before = goodPlans(present.plans);
  present = { owner: currentClientId(), plans, text: textOf(plans) };
  const [plan] = plans;
  const good = goodPlans(plans);
  askAtFirstEnd(good);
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
  // Whoever has given up a plan reads so until they have another one. What goes on beside it is none.
  if (good.some(isNewSince(before)))
    actionDispatch('SET_PLAN_CANCEL_SUCCESS_BANNER', { show: false, description: '' });
  if (plan && !(isSubscribed && isFreePack(plan)))
    store.dispatch(setFreeTrialModelStatus({ showFreeTrialModel: false }));
  measureUser(plan);
}

/** Home, Premium and the lists of services show what the user's plans open, so they load again. */
export function reloadForPlans(): void {
  // The list that has offered a bigger plan says anew whether there is one.
  actionDispatch('SHOW_UPGRADE_AD', false);
  dispatchBoth('UPDATE_HOME_SYNC_STATUS', true);
  actionDispatch('FETCH_CHANNELS_DATA_SUCCESS', []);
  store.dispatch(setSyncSubscriptionScreen(true));
}

/** Once somebody has given up this plan, only the last day of another one speaks against a plain "no". */
export function believeEndOf(id: string): void {
  const { isPremiumUser } = store.getState().userProfileReducer.userInfo;
  const others = goodPlans(present.plans).filter(({ subscription_id }) => subscription_id !== id);
  store.dispatch(setPremiumUser({ isPremiumUser, paidUntil: lastDayOf(others) }));
}

/** The user's plans have changed at the server. */
export function welcomePlans(plans: UserSubscription[]): void {
  takeOverPlans(plans);
  reloadForPlans();
}

/** The next page waits for the plans, and a slow server must not hold anybody in the sign-in. */
const LONGEST_HOLD = 5 * SECOND;
/** Over slow mobile data, a plan needs longer than that. */
const LONGEST_ARRIVAL = MINUTE;
let arrival: Promise<unknown> = Promise.resolve();

const within = (wait: number, coming: Promise<unknown>): Promise<boolean> =>
  Promise.race([
    coming.then(() => true),
    new Promise<boolean>((resolve) => setTimeout(() => resolve(false), wait)),
  ]);

/** Somebody signs in, and a plan that they have paid for can be on its way to their account. */
export function awaitPlan(coming: Promise<unknown>): void {
  arrival = within(LONGEST_ARRIVAL, coming);
}

/**
 * Asks the server for the user's plans and takes them over. One request serves all who wait. Answers the plans, or
 * undefined when they cannot be had; whoever has to sign in again for them is told so. A routine question does not find out
 * why it is refused.
 */
export const refreshPlans = askedOnce(
  async (isRoutine?: boolean): Promise<UserSubscription[] | undefined> => {
    const before = present;
    try {
      const { plans = [] } = (await getUserPlans(isRoutine)).data;
      // Nobody is offered what they have just paid for. The plan that they had as a guest stays in sight until then.
      const mayCome = !isLive(plans[0]) || isFreePack(plans[0]);
      const isComing = mayCome && !(await within(LONGEST_HOLD, arrival));
      if (present !== before) return present.plans;
      if (isComing && hasGoodPlan(store.getState())) return undefined;
      takeOverPlans(plans);
      // One has ended while the app ran, or has been bought on another device.
      if (before.owner === currentClientId() && before.text !== textOf(plans)) reloadForPlans();
      return plans;
    } catch (error) {
      if (!isRoutine) void showIfSignInExpired(error);
      return undefined;
    }
  },
);

let stopBringing = () => {};

/** Whoever has paid should not wait long once the server is back. These are tries for an hour. */
const UNTIL_ANSWERED = { mostTries: 60 };

/**
 * The same, until the server has answered. A 404 can still be a gateway's when it has ended a plan, which comes back then.
 * Whoever has no account misses no plan.
 */
export function bringPlans(): void {
  stopBringing();
  let hadPlan = false;
  let tries = 0;
  const hasAll = async () => {
    hadPlan ||= isPlanExpected();
    // In an outage, all phones ask. So they look into a refusal only now and then.
    const isRoutine = tries > 4 && tries % 8 > 0;
    tries += 1;
    const isAnswered = !!(await refreshPlans(isRoutine)) && !(hadPlan && isMissing('plans'));
    return isAnswered || !currentClientId();
  };
  stopBringing = askUntilThere(hasAll, () => {}, UNTIL_ANSWERED).stop;
}

/** Whether the person may hold plans that the app does not know of. */
export const lacksPlans = (): boolean =>
  (isSignedIn() || isGuestAccount()) && store.getState().plansReducer.mySubscriptionPlans.length === 0;

/** Somebody who has opened the app by a link may be on a page before their plans are there. */
export const loadMissingPlans = async (): Promise<boolean> => !lacksPlans() || !!(await refreshPlans());
