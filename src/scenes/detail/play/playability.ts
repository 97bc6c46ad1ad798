import { isLive } from '@/account/plans/isLive';
import { planOffer } from '@/account/plans/planOffer';
import { FREE_PACK } from '@/constants/planCodes';
import type {
  ProviderRecord,
  SubscriptionPlan,
  TitleRecord,
  UserSubscription,
  WhereToWatchEntry,
} from '@/constants/records';
import { isAhead } from '@/utils/dates';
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

/** What the play block goes by. */
export type Playability = {
  /** What Play is about; missing until it is known, and for a title that no plan brings. */
  offer?: WhereToWatchEntry;
  /** How the title stands to the person's plans; null when no plan brings it. */
  access: 'inPlan' | 'needsPlan' | 'needsBiggerPlan' | null;
  /** The person has a plan that is good, and it does not leave this title out. */
  isPremium: boolean;
  /** The plans on sale that carry the title's service; null for a title that no plan brings. */
  plansOnSale: SubscriptionPlan[] | null;
  cheapestPlan: SubscriptionPlan | null;
  /** null until it is known. */
  needsSignIn: boolean | null;
};

const idOf = (service?: ProviderRecord) => service?._id || service?.id;

export const planCarries = (plan: UserSubscription | undefined, service?: ProviderRecord): boolean =>
  !!idOf(service) && !!plan?.providers?.some((provider) => idOf(provider) === idOf(service));

/** The offer that can be played inside the app: of several, one whose service the plan has, or else a plan on sale. */
function offerToPlay(
  title: TitleRecord,
  { plans: [plan], catalogue }: Account,
): WhereToWatchEntry | undefined {
  const offers = title.where_to_watch?.filter(({ partner_title_id }) => partner_title_id) ?? [];
  return (
    offers.find(({ provider }) => planCarries(plan, provider)) ??
    offers.find(({ provider }) => planOffer(provider?.name, catalogue).cheapest) ??
    offers[0]
  );
}

/** The same for a page, also while the person's plans are looked up. */
export const offerOn = ({ offer, titleData }: Pick<Playability, 'offer'> & { titleData: TitleRecord }) =>
  offer ?? partnerEntry(titleData);

/** Whether the person's plans count at all. A free pack does until it expires. */
const isPremiumNow = ({ plans: [plan], isPremiumUser }: Account, now: number) =>
  !!plan && (isPremiumUser || (plan.plan_code === FREE_PACK && isAhead(plan.expiry, now)));

/** Whether the server is asked for the stream before anybody presses Play. It tells guest accounts to sign in. */
export function isEntitled(account: Account, title: TitleRecord): boolean {
  const [plan] = account.plans;
  return isLive(plan) && (account.isGuestAccount || planCarries(plan, offerToPlay(title, account)?.provider));
}

export function resolvePlayability(title: TitleRecord, account: Account, now = Date.now()): Playability {
  const [plan] = account.plans;
  const offer = offerToPlay(title, account);
  const service = offer?.provider;
  const isPremium = isPremiumNow(account, now);
  if (!service)
    return { offer, access: null, isPremium, plansOnSale: null, cheapestPlan: null, needsSignIn: null };

  const { plans: plansOnSale, cheapest: cheapestPlan } = planOffer(service.name, account.catalogue);
  if (isLive(plan) && planCarries(plan, service))
    return { offer, access: 'inPlan', isPremium, plansOnSale, cheapestPlan, needsSignIn: null };
  const access = plan && plan.price !== 0 ? 'needsBiggerPlan' : 'needsPlan';
  return { offer, access, isPremium: false, plansOnSale, cheapestPlan, needsSignIn: false };
}
