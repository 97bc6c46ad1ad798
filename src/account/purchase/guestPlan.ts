import { parseDate } from '@/constants/parseDate';
import type { SubscriptionPlan, UserSubscription } from '@/constants/records';
import { showAlert } from '@/platform/alert';
import { appStorePurchase } from '@/platform/buying/appStorePurchase';
import { getPlansOnSale } from '@/store/selectors';
import { store } from '@/store/store';
import { DAY } from '@/utils/dates';
import { whenNoVideoPlays } from '@/utils/playingVideos';
import { suggestOpeningAppleAccount } from '../appleAccount';
import { currentClientId } from '../currentUser';
import { isFreePack } from '../plans/isFreePack';
import { isLive, isAutoRenewing } from '../plans/isLive';
import { tryFetchPlans } from '../plans/userPlans';
import { loadMissingPlansOnSale } from '../plans/planCatalogue';
import { activePlan, activePlans } from '../plans/watching';
import { forgetPayment, keepForAccount, leaveWithGuest } from './keptPayment';
import { combineActivePlans, joinWithAnd, servicesLost } from './planExchange';
import { matchesPlanOf, termsOf } from './purchaseEnd';
import type { News } from './purchaseNews';
import { isTransferredFromGuest, type Payment } from './purchaseState';
import { replacesPlan } from './checkouts';

// On an iPhone, a plan can be bought without an account. It belongs to the next user who signs in there. If their
// account already has a plan, the server keeps one of the two.

/** Returns the guest's plan, if the server has merged the guest's account with this one. */
export function findMergedPlan(
  payment: Pick<Payment, 'planCode' | 'planName' | 'guestsPlan' | 'openAt'>,
  plans: UserSubscription[],
): UserSubscription | undefined {
  const { guestsPlan, openAt = 0 } = payment;
  // The guest never had the plan.
  if (guestsPlan === undefined) return undefined;
  // If its ID is unknown, don't confuse it with an older plan of the same kind.
  const isGuests = (plan: UserSubscription) =>
    guestsPlan
      ? plan.subscription_id === guestsPlan
      : matchesPlanOf(payment)(plan) && !(Number(parseDate(plan.purchase_date)) < openAt - DAY);
  return plans.find((plan) => isLive(plan) && isGuests(plan));
}

type Choice = 'present' | 'bought';

/** The plan that has all services of the other one. `bought` is undefined if that plan is no longer on sale. */
export function betterPlan(present: UserSubscription, bought?: SubscriptionPlan): Choice | undefined {
  if (!bought) return undefined;
  if (servicesLost(bought, present).length === 0) return 'present';
  return servicesLost(present, bought).length === 0 ? 'bought' : undefined;
}

async function planOnSale(planCode: string): Promise<SubscriptionPlan | undefined> {
  if (!(await loadMissingPlansOnSale())) throw new Error('Nobody can say what is in the plan');
  return getPlansOnSale(store.getState()).find(({ plan_code }) => plan_code === planCode);
}

/** Asks the user which plan to keep, because neither is known to include the other. */
function askWhichPlanToKeep(
  { planName, clientId }: Payment,
  present: UserSubscription,
  bought?: SubscriptionPlan,
) {
  const only = (name = '', services: string[]) =>
    services.length > 0 ? [`Only ${name} has ${joinWithAnd(services)}.`] : [];
  const message = [
    `You bought ${planName} on this iPhone, but your account already has ${present.name}. You can only use one of them.`,
    ...(bought
      ? [
          ...only(planName, servicesLost(bought, present)),
          ...only(present.name, servicesLost(present, bought)),
        ]
      : []),
  ].join(' ');
  return new Promise<Choice>((resolve) =>
    whenNoVideoPlays(() => {
      if (currentClientId() !== clientId) return resolve('present');
      showAlert({
        title: 'You have two plans',
        message,
        buttons: [
          { text: `Keep ${present.name}`, onPress: () => resolve('present') },
          { text: `Switch to ${planName}`, onPress: () => resolve('bought') },
        ],
      });
    }),
  );
}

const warnOfDoubleCharge = ({ planName }: Payment, present: UserSubscription) =>
  whenNoVideoPlays(() =>
    suggestOpeningAppleAccount(
      `Your account already has ${present.name}, so nothing changes there. Apple will keep charging you for the ${planName} you bought on this iPhone until you cancel it in your Apple account.`,
    ),
  );

/** Tells users when they pay for a plan that another one includes. Merging two accounts at sign-in keeps both plans. */
function warnOfRedundantPlan(payment: Payment, joined: UserSubscription, plans: UserSubscription[]): void {
  if (!isAutoRenewing(joined)) return;
  const others = activePlans(plans).filter((plan) => plan !== joined && !isFreePack(plan));
  const bigger = others.find((plan) => servicesLost(joined, plan).length === 0);
  if (bigger) return warnOfDoubleCharge(payment, bigger);
  const smaller = others.find((plan) => isAutoRenewing(plan) && servicesLost(plan, joined).length === 0);
  if (!smaller) return;
  whenNoVideoPlays(() =>
    showAlert({
      title: 'You have two plans',
      message: `${joined.name} includes everything in ${smaller.name}, and you’re paying for both. You can cancel ${smaller.name} under "My Subscription".`,
    }),
  );
}

/** What the guest has bought, as listed by the server for one of the two accounts. */
function boughtPlan({ guestsPlan }: Payment, plans: UserSubscription[]): UserSubscription | undefined {
  const named = plans.filter(({ subscription_id }) => !!guestsPlan && subscription_id === guestsPlan);
  return activePlans(named)[0] ?? named[0];
}

/** Identifies the account and its plan. Users who declined the guest's plan are asked again once this changes. */
const userAndPlanKey = ({ clientId }: Payment, plans: UserSubscription[]): string =>
  `${clientId} ${activePlan(plans)?.plan_code ?? ''}`;

/** Forgets a purchase that is over. A guest's purchase stays on the phone until an account has the plan. */
export function forgetOrKeepForGuest(payment: Payment, { end, plans = [] }: News): Promise<void> {
  const isAlong = isTransferredFromGuest(payment);
  if (end === 'bought' && payment.isGuests && !isAlong) return keepForAccount(payment, plans);
  if (end === 'refused' && isAlong) return leaveWithGuest(payment, userAndPlanKey(payment, plans), true);
  return forgetPayment(payment);
}

/**
 * Prepares a guest's payment to be reported for the signed-in user's account. Returns undefined if the account goes on
 * without the plan, or if there is nothing left to report. Rejects if that can't be decided yet.
 */
export async function transferGuestPayment(
  payment: Payment,
  isWanted: () => boolean,
): Promise<Payment | undefined> {
  // The plan is already moving to this account.
  if (payment.isAccepted) return payment;
  const [plans, guests = []] = await Promise.all([tryFetchPlans(), tryFetchPlans(payment.guestId)]);
  const sold = boughtPlan(payment, [...(plans ?? []), ...guests]);
  // The plan has expired or been refunded. Another report wouldn't bring it back.
  if (sold && !isLive(sold)) {
    await forgetPayment(payment);
    return undefined;
  }
  if (payment.toldAt) return payment;
  if (!plans) throw new Error('Nobody can say which plan they have');

  const joined = findMergedPlan(payment, plans);
  if (joined) {
    await forgetPayment(payment);
    void appStorePurchase.finish(payment.id);
    warnOfRedundantPlan(payment, joined, plans);
    return undefined;
  }

  const present = combineActivePlans(plans);
  const standing = userAndPlanKey(payment, plans);
  if (payment.declinedBy === standing && !isWanted()) return undefined;
  if (present && !isFreePack(present)) {
    const bought = await planOnSale(payment.planCode);
    const taken = betterPlan(present, bought) ?? (await askWhichPlanToKeep(payment, present, bought));
    if (currentClientId() !== payment.clientId) return undefined;
    if (taken === 'present') {
      await leaveWithGuest(payment, standing);
      if (!sold || isAutoRenewing(sold)) warnOfDoubleCharge(payment, present);
      return undefined;
    }
  }
  const reportTo = replacesPlan({ plan_code: payment.planCode }, present) ? 'appStoreUpgrade' : 'appStore';
  return { ...payment, reportTo, termBefore: termsOf(plans) };
}
