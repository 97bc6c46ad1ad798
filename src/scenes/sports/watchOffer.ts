import type { WaysToWatch } from '@/account/plans/watching';
import type { PlanMark } from '@/components/title/card/WideTitleCard';
import type { SportsRecord } from '@/constants/records';
import { timeSinceStart } from './eventDates';

// What a person can do to watch a tournament or match. It follows from the ways to watch the event and, for a match, from
// what the partner has answered.

export type Standing = WaysToWatch & {
  /** The person's plans are still being looked up. */
  isUnknown?: boolean;
  /** No plan brings the event, so its services are named instead. */
  isOutOfPlans: boolean;
};

/** `wait` keeps the place of a button free. */
export type EventOffer = 'wait' | 'upgrade' | 'subscribe';

/** A tournament is watched by its matches, so this is all that its page has to offer. */
export function planOffer({ showing, isUnknown, isInPlan, isUpgrade }: Standing): EventOffer | undefined {
  if (!showing) return undefined;
  if (isUnknown) return 'wait';
  if (isInPlan) return undefined;
  return isUpgrade ? 'upgrade' : 'subscribe';
}

/** Both are missing until the servers have answered. */
export type Playback = {
  /** The partner has a link into its app, or a reason to refuse. */
  canPress?: boolean;
  /** They own a plan, and have no account yet. */
  needsSignIn?: boolean;
  /** The person has begun to watch the match. */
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
  // The phone's clock can be wrong. Of a match without a date, only the partner knows whether it plays.
  const hasStarted = isLive || !start || timeSinceStart(start, now) > 0;
  if (!hasStarted || canPress === false) return undefined;
  if (needsSignIn) return 'signIn';
  if (canPress === undefined || isBegun === undefined) return 'wait';
  return isBegun ? 'resume' : 'play';
}

/** What the highlights on the page of a match are marked with. */
export function markOnMatch({ showing, isUnknown, isInPlan }: Standing): PlanMark | undefined {
  if (!showing || isUnknown) return undefined;
  return isInPlan ? 'in your plan' : 'with a plan';
}

/** The same on the page of a tournament, where visitors see no marks. */
export function markOnTournament(
  standing: Standing,
  isSignedIn: boolean,
  card: SportsRecord,
): PlanMark | undefined {
  if (!isSignedIn || (standing.isInPlan && !card.cover_image)) return undefined;
  return markOnMatch(standing);
}
