import { parseDate } from '@/constants/parseDate';
import type { SubscriptionPlan, UserSubscription } from '@/constants/records';
import { showAlert } from '@/platform/alert';
import { appStorePurchase } from '@/platform/payment/appStorePurchase';
import { getPlansOnSale } from '@/store/selectors';
import { store } from '@/store/store';
import { DAY } from '@/utils/dates';
import { whenNoVideoIsPlaying } from '@/utils/playingVideos';
import { suggestOpeningAppleAccount } from '../appleAccount';
import { getCurrentClientId } from '../currentUser';
import { isFreePack } from '../plans/isFreePack';
import { isActivePlan, isAutoRenewing } from '../plans/planStatus';
import { tryFetchPlans } from '../plans/userPlans';
import { loadPlansOnSaleIfNeeded } from '../plans/plansOnSale';
import { findActivePlan, findActivePlans } from '../plans/planCoverage';
import { forgetPendingPayment, saveForNextAccount, keepPlanOnGuestAccount } from './pendingPayments';
import { combineActivePlans, joinWithAnd, getServiceNamesOnlyIn } from './planSwitch';
import { matchesPlanOf, getTermKeys } from './purchaseOutcome';
import type { PurchaseResult } from './purchaseMessages';
import { isGuestTransfer, type Payment } from './purchaseState';
import { replacesCurrentPlan } from './checkouts';

// On an iPhone, users can buy a plan without an account. When they sign in later, the app reports the purchase for
// their account, where the new plan replaces any other. So if the account already has a plan, users may have to
// choose first which one to keep. If they sign in with a mobile number, the server may already have merged the guest
// account with theirs. In that case, they keep both plans.

/** Returns the guest's plan, if the server has merged the guest's account with this one. */
export function findPlanFromMergedAccount(
  payment: Pick<Payment, 'planCode' | 'planName' | 'guestsPlan' | 'openAt'>,
  plans: UserSubscription[],
): UserSubscription | undefined {
  const { guestsPlan: guestPlanId, openAt = 0 } = payment;
  // The guest's account never got the plan.
  if (guestPlanId === undefined) return undefined;
  // If the ID of the guest's plan is unknown, use the purchase date to rule out an older plan of the same kind. Allow a
  // difference of a day, because the date may come without a time.
  const isGuestPlan = (plan: UserSubscription) =>
    guestPlanId
      ? plan.subscription_id === guestPlanId
      : matchesPlanOf(payment)(plan) && !(Number(parseDate(plan.purchase_date)) < openAt - DAY);
  return plans.find((plan) => isActivePlan(plan) && isGuestPlan(plan));
}

type PlanChoice = 'current' | 'bought';

/**
 * Chooses the plan that has all the services of the other one. Returns undefined if neither does, or if the bought plan
 * is no longer on sale, because its services are unknown then.
 */
export function chooseBetterPlan(
  currentPlan: UserSubscription,
  boughtPlan?: SubscriptionPlan,
): PlanChoice | undefined {
  if (!boughtPlan) return undefined;
  if (getServiceNamesOnlyIn(boughtPlan, currentPlan).length === 0) return 'current';
  return getServiceNamesOnlyIn(currentPlan, boughtPlan).length === 0 ? 'bought' : undefined;
}

async function findPlanOnSale(planCode: string): Promise<SubscriptionPlan | undefined> {
  if (!(await loadPlansOnSaleIfNeeded())) throw new Error("The plans on sale can't be loaded");
  return getPlansOnSale(store.getState()).find(({ plan_code }) => plan_code === planCode);
}

/** Asks the user which plan to keep, because neither is known to include the other. */
function askWhichPlanToKeep(
  { planName, clientId }: Payment,
  currentPlan: UserSubscription,
  boughtPlan?: SubscriptionPlan,
) {
  const describeExclusiveServices = (name = '', services: string[]) =>
    services.length > 0 ? [`Only ${name} has ${joinWithAnd(services)}.`] : [];
  const message = [
    `You bought ${planName} on this iPhone, but your account already has ${currentPlan.name}. You can only use one of them.`,
    ...(boughtPlan
      ? [
          ...describeExclusiveServices(planName, getServiceNamesOnlyIn(boughtPlan, currentPlan)),
          ...describeExclusiveServices(currentPlan.name, getServiceNamesOnlyIn(currentPlan, boughtPlan)),
        ]
      : []),
  ].join(' ');
  return new Promise<PlanChoice>((resolve) =>
    whenNoVideoIsPlaying(() => {
      if (getCurrentClientId() !== clientId) return resolve('current');
      showAlert({
        title: 'You have two plans',
        message,
        buttons: [
          { text: `Keep ${currentPlan.name}`, onPress: () => resolve('current') },
          { text: `Switch to ${planName}`, onPress: () => resolve('bought') },
        ],
      });
    }),
  );
}

const warnOfAppleCharges = ({ planName }: Payment, currentPlan: UserSubscription) =>
  whenNoVideoIsPlaying(() =>
    suggestOpeningAppleAccount(
      `Your account already has ${currentPlan.name}, so nothing changes there. Apple will keep charging you for the ${planName} you bought on this iPhone until you cancel it in your Apple account.`,
    ),
  );

/**
 * After the server has merged two accounts, warns users who pay for a plan that they don't need, because another of
 * their plans has all its services.
 */
function warnOfRedundantPlan(payment: Payment, guestPlan: UserSubscription, plans: UserSubscription[]): void {
  if (!isAutoRenewing(guestPlan)) return;
  const otherPlans = findActivePlans(plans).filter((plan) => plan !== guestPlan && !isFreePack(plan));
  const coveringPlan = otherPlans.find((plan) => getServiceNamesOnlyIn(guestPlan, plan).length === 0);
  if (coveringPlan) return warnOfAppleCharges(payment, coveringPlan);
  const redundantPlan = otherPlans.find(
    (plan) => isAutoRenewing(plan) && getServiceNamesOnlyIn(plan, guestPlan).length === 0,
  );
  if (!redundantPlan) return;
  whenNoVideoIsPlaying(() =>
    showAlert({
      title: 'You have two plans',
      message: `${guestPlan.name} includes everything in ${redundantPlan.name}, and you’re paying for both. You can cancel ${redundantPlan.name} under "My Subscription".`,
    }),
  );
}

/** The guest's plan, even if it has ended. Undefined if its ID is unknown, or if neither account has it. */
function findGuestPlanById(
  { guestsPlan: guestPlanId }: Payment,
  plans: UserSubscription[],
): UserSubscription | undefined {
  const matchingPlans = plans.filter(
    ({ subscription_id }) => !!guestPlanId && subscription_id === guestPlanId,
  );
  return findActivePlans(matchingPlans)[0] ?? matchingPlans[0];
}

/** Identifies the account and its plan. If either changes, the app asks again about a plan that the user declined. */
const getAccountAndPlanKey = ({ clientId }: Payment, plans: UserSubscription[]): string =>
  `${clientId} ${findActivePlan(plans)?.plan_code ?? ''}`;

/** Deletes a settled purchase from the phone, unless a guest's plan may still move to a user's account. */
export function forgetOrKeepForGuest(
  payment: Payment,
  { outcome, plans = [] }: PurchaseResult,
): Promise<void> {
  const isTransfer = isGuestTransfer(payment);
  if (outcome === 'bought' && payment.isGuests && !isTransfer) return saveForNextAccount(payment, plans);
  if (outcome === 'lost' && isTransfer)
    return keepPlanOnGuestAccount(payment, {
      declinedBy: getAccountAndPlanKey(payment, plans),
      isRefused: true,
    });
  return forgetPendingPayment(payment);
}

/**
 * Prepares a guest's payment so that the app can report it for the signed-in user's account. If the account already has
 * a plan, the user may have to choose which one to keep. Resolves with undefined if the account won't get the guest's
 * plan, or if there is nothing left to report. Rejects if that can't be decided yet.
 */
export async function prepareGuestTransfer(
  payment: Payment,
  isBuyingAgain: () => boolean,
): Promise<Payment | undefined> {
  // The plan is already moving to this account.
  if (payment.isAccepted) return payment;
  const [plans, guestPlans = []] = await Promise.all([tryFetchPlans(), tryFetchPlans(payment.guestId)]);
  const guestPlan = findGuestPlanById(payment, [...(plans ?? []), ...guestPlans]);
  // The plan has expired or been refunded. Reporting the payment again wouldn't bring it back.
  if (guestPlan && !isActivePlan(guestPlan)) {
    await forgetPendingPayment(payment);
    return undefined;
  }
  // The app has already reported the payment for this account, but the outcome is still undecided.
  if (payment.toldAt) return payment;
  if (!plans) throw new Error("The user's plans can't be loaded");

  const planFromMergedAccount = findPlanFromMergedAccount(payment, plans);
  if (planFromMergedAccount) {
    await forgetPendingPayment(payment);
    void appStorePurchase.finish(payment.id);
    warnOfRedundantPlan(payment, planFromMergedAccount, plans);
    return undefined;
  }

  const currentPlan = combineActivePlans(plans);
  const accountAndPlanKey = getAccountAndPlanKey(payment, plans);
  if (payment.declinedBy === accountAndPlanKey && !isBuyingAgain()) return undefined;
  if (currentPlan && !isFreePack(currentPlan)) {
    const boughtPlan = await findPlanOnSale(payment.planCode);
    const choice =
      chooseBetterPlan(currentPlan, boughtPlan) ??
      (await askWhichPlanToKeep(payment, currentPlan, boughtPlan));
    if (getCurrentClientId() !== payment.clientId) return undefined;
    if (choice === 'current') {
      await keepPlanOnGuestAccount(payment, { declinedBy: accountAndPlanKey, isRefused: false });
      if (!guestPlan || isAutoRenewing(guestPlan)) warnOfAppleCharges(payment, currentPlan);
      return undefined;
    }
  }
  const reportTo = replacesCurrentPlan({ plan_code: payment.planCode }, currentPlan)
    ? 'appStoreUpgrade'
    : 'appStore';
  return { ...payment, reportTo, termBefore: getTermKeys(plans) };
}
