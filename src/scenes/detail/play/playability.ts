import { goodPlan, isForPlans, waysToWatch, withAwaitedPlan } from '@/account/plans/watching';
import type { SubscriptionPlan, TitleRecord, UserSubscription, WhereToWatchEntry } from '@/constants/records';
import { partnerShowing } from '@/utils/title/showings';

/** Everything about a person that decides what they can play. */
export type Account = {
  /** An account that a purchase in the app store has made. It holds plans, and cannot play. */
  isGuestAccount: boolean;
  plans: UserSubscription[];
  /** They have a plan, and the server has not told which. They are offered none, and Play waits for it. */
  isPlanAwaited?: boolean;
  /** Every plan there is, in the order of the catalogue; missing until they are known. */
  catalogue?: SubscriptionPlan[];
};

/** What the play block goes by. */
export type Playability = {
  /** The service that Play is about; missing until it is known, and for a title that no plan brings. */
  showing?: WhereToWatchEntry;
  /** How the title stands to the person's plan; null when no plan brings it. */
  access: 'inPlan' | 'needsPlan' | 'needsBiggerPlan' | null;
  /** The plans on sale that play the title, the cheapest first; null for a title that no plan brings. */
  plansToBuy: SubscriptionPlan[] | null;
  /** null until it is known. */
  needsSignIn: boolean | null;
};

/** The same service for a page, also while the person's plans are looked up. */
export const showingOn = ({
  showing,
  titleData,
}: Pick<Playability, 'showing'> & { titleData: TitleRecord }) => showing ?? partnerShowing(titleData);

function waysOf({ plans, isPlanAwaited, catalogue }: Account, title: TitleRecord, now?: number) {
  const ways = waysToWatch(title, plans, catalogue, now);
  return isPlanAwaited ? withAwaitedPlan(ways) : ways;
}

/** Whether the server is asked for the stream before anybody presses Play. It tells guest accounts to sign in. */
export const isEntitled = (account: Account, title: TitleRecord): boolean =>
  account.isGuestAccount
    ? !!goodPlan(account.plans) || !!account.isPlanAwaited
    : waysOf(account, title).isInPlan;

export function resolvePlayability(title: TitleRecord, account: Account, now?: number): Playability {
  if (!isForPlans(title, now)) return { access: null, plansToBuy: null, needsSignIn: null };
  const { showing, isInPlan, plansToBuy, isUpgrade } = waysOf(account, title, now);
  if (isInPlan) return { showing, access: 'inPlan', plansToBuy, needsSignIn: null };
  return { showing, access: isUpgrade ? 'needsBiggerPlan' : 'needsPlan', plansToBuy, needsSignIn: false };
}
