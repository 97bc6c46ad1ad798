import type { WaysToWatch } from '@/account/plans/watching';
import type { PlanMark } from '@/components/title/card/WideTitleCard';
import type { SportsRecord } from '@/constants/records';
import { timeSinceStart } from './eventDates';

// How the user can watch a tournament or match. This depends on the ways to watch the event and, for a match, on the
// partner's answer.

export type Standing = WaysToWatch & {
  /** The event or the user's plans are still loading. */
  isUnknown?: boolean;
  /** No plan includes the event, so its services are listed instead. */
  isOutOfPlans: boolean;
};

/** `wait` shows a placeholder for the button. */
export type EventOffer = 'wait' | 'upgrade' | 'subscribe';

/** Returns the offer on the page of a tournament. There is no Play button, because users watch its matches. */
export function planOffer({ showing, isUnknown, isInPlan, isUpgrade }: Standing): EventOffer | undefined {
  if (!showing) return undefined;
  if (isUnknown) return 'wait';
  if (isInPlan) return undefined;
  return isUpgrade ? 'upgrade' : 'subscribe';
}

/** `canPress` and `isBegun` are undefined until the servers have answered. */
export type Playback = {
  /** Whether pressing Play does anything: open the partner's app, or explain a refusal. */
  canPress?: boolean;
  /** The user has a plan, but no account yet. */
  needsSignIn?: boolean;
  /** The user has started to watch the match. */
  isBegun?: boolean;
};

export type MatchOffer = EventOffer | 'signIn' | 'play' | 'resume';

export function matchOffer(
  match: SportsRecord,
  standing: Standing,
  { canPress, needsSignIn, isBegun }: Playback,
  now = Date.now(),
): MatchOffer | undefined {
  if (standing.isUnknown || !standing.isInPlan) return planOffer(standing);
  const { is_live_match: isLive, event_schedule_start_date: start } = match;
  // The live flag counts too, because the phone's clock may be wrong. Without a date, only the partner knows whether
  // the match is on.
  const hasStarted = isLive || !start || timeSinceStart(start, now) > 0;
  if (!hasStarted || canPress === false) return undefined;
  if (needsSignIn) return 'signIn';
  if (canPress === undefined || isBegun === undefined) return 'wait';
  return isBegun ? 'resume' : 'play';
}

/** Returns the mark for highlights on the page of a match. */
export function markOnMatch({ showing, isUnknown, isInPlan }: Standing): PlanMark | undefined {
  if (!showing || isUnknown) return undefined;
  return isInPlan ? 'in your plan' : 'needs a plan';
}

/** The same on the page of a tournament, where guests see no marks. */
export function markOnTournament(
  standing: Standing,
  isSignedIn: boolean,
  card: SportsRecord,
): PlanMark | undefined {
  if (!isSignedIn || (standing.isInPlan && !card.cover_image)) return undefined;
  return markOnMatch(standing);
}
