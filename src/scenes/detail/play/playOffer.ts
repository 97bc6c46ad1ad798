import { hasSubscriberWatchOption } from '@/account/plans/planCoverage';
import type { ResumeProgress } from '@/components/player/playerTypes';
import type { SubscriptionPlan } from '@/constants/records';
import type { TitlePageState } from '../titlePageState';

type PlayOffer = 'signIn' | 'upgrade' | 'subscribe' | 'play' | 'resume';

type OfferConditions = Pick<TitlePageState, 'access' | 'plansToBuy' | 'needsSignIn' | 'resumePoint'>;

export function getPlayOffer(conditions: OfferConditions): PlayOffer | undefined {
  const { access, plansToBuy, needsSignIn, resumePoint } = conditions;
  if (needsSignIn === null) return undefined;
  if (needsSignIn) return 'signIn';
  if (access === 'inPlan') return resumePoint ? 'resume' : 'play';
  if (!plansToBuy?.length) return undefined;
  return access === 'needsPlan' ? 'subscribe' : 'upgrade';
}

/**
 * Like `getPlayOffer`, but returns `pending` while the title, the plans or the partner's response are loading. If no
 * plan can cover the title, returns undefined.
 */
export function getPlayButtonState(state: TitlePageState): PlayOffer | 'pending' | undefined {
  const { titleData, needsSignIn, loadStatus } = state;
  if (!hasSubscriberWatchOption(titleData)) return undefined;
  if (needsSignIn === null && (loadStatus === 'loading' || loadStatus === 'loaded')) return 'pending';
  return getPlayOffer(state);
}

/** If the first plan on offer has exactly this price, the button to subscribe or upgrade is disabled. */
const UNAVAILABLE_PRICE = 350;

export const isPlanUnavailable = (plan?: SubscriptionPlan): boolean =>
  plan?.plan_discount?.price_after_discount === UNAVAILABLE_PRICE;

/** Returns undefined if the video's duration is unknown. */
export const getMinutesLeft = ({ progress, duration }: ResumeProgress): number | undefined =>
  duration > 0 ? Math.max(0, Math.round((duration - progress) / 60)) : undefined;

/** Where the button ends, as a percentage of the row. */
const BUTTON_END_PERCENT = 94;

/**
 * Returns the length of the progress bar along the button, as a percentage of the row, and whether the bar reaches the
 * button's rounded corner.
 */
export function getProgressBarLength({ progress, duration }: ResumeProgress): {
  percent: number;
  reachesCorner: boolean;
} {
  const percent = duration > 0 ? (progress / duration) * 100 : 0;
  return Math.trunc(percent) > BUTTON_END_PERCENT
    ? { percent: BUTTON_END_PERCENT, reachesCorner: true }
    : { percent, reachesCorner: false };
}
