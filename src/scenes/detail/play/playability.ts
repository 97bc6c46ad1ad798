import { planOffer } from '@/account/plans/planOffer';
import { FREE_PACK } from '@/constants/planCodes';
import type {
  ProviderRecord,
  SubscriptionPlan,
  TitleRecord,
  UserSubscription,
  WhereToWatchEntry,
} from '@/constants/records';
import { wholeDaysUntil } from '@/utils/dates';
import { partnerEntry } from '@/utils/title/titleOffers';

/** Everything about a person that decides what they can play. */
export type Account = {
  isLogin: boolean;
  /** An account that a purchase in the app store has made. It holds plans, and cannot play. */
  isGuestAccount: boolean;
  isPremiumUser: boolean;
  /** The current one first. */
  plans: UserSubscription[];
  /** Every plan there is, in the order of the catalogue. */
  catalogue: SubscriptionPlan[];
};

/** What the play block offers. */
export type Playability = {
  /** The offer that can be played inside the app. */
  provider: WhereToWatchEntry | null;
  /** The plans on sale that carry its service; null for a title that no plan brings. */
  allPlansProp: SubscriptionPlan[] | null;
  /** The cheapest of them. */
  minval: SubscriptionPlan | null;
  /** Play and Resume, not the offer of a plan. */
  premiumFlagProp: boolean;
  /** The offer is a bigger plan, not a first one. */
  upgradeFlagProp: boolean;
  showVideoPlayerForPremiumUser: boolean;
  showPlayButton: boolean;
  /** null until it is known, true when the title needs a signed-in user. */
  isSignInButton: boolean | null;
};

const idOf = (service?: ProviderRecord) => service?._id || service?.id;

export const planCarries = (plan: UserSubscription | undefined, service?: ProviderRecord): boolean =>
  !!idOf(service) && !!plan?.providers?.some((provider) => idOf(provider) === idOf(service));

/** Whether the person's plans count at all. A free pack does up to its last whole day. */
const isPremium = ({ plans: [plan], isPremiumUser }: Account, now: number) =>
  !!plan && (isPremiumUser || (plan.plan_code === FREE_PACK && wholeDaysUntil(plan.expiry, now) > 0));

/** Whether the server is asked for the stream before anybody presses Play. It tells guest accounts to sign in. */
export const isEntitled = ({ plans: [plan], isGuestAccount }: Account, service?: ProviderRecord): boolean =>
  !!plan && plan.status !== 'cancelled' && (isGuestAccount || planCarries(plan, service));

export function resolvePlayability(title: TitleRecord, account: Account, now = Date.now()): Playability {
  const provider = partnerEntry(title) ?? null;
  const [plan] = account.plans;
  const nothing: Playability = {
    provider,
    allPlansProp: null,
    minval: null,
    premiumFlagProp: isPremium(account, now),
    upgradeFlagProp: false,
    showVideoPlayerForPremiumUser: false,
    showPlayButton: false,
    isSignInButton: null,
  };
  if (!provider) return nothing;

  const { plans, cheapest } = planOffer(provider.provider?.name, account.catalogue);
  const offer = { ...nothing, allPlansProp: plans, minval: cheapest };
  if (plan?.status !== 'cancelled' && planCarries(plan, provider.provider))
    return { ...offer, showPlayButton: true };
  return {
    ...offer,
    premiumFlagProp: false,
    upgradeFlagProp: !!plan && plan.price !== 0,
    showVideoPlayerForPremiumUser: true,
    isSignInButton: false,
  };
}
