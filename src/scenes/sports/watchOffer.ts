import type { PlanMark } from '@/components/title/card/WideTitleCard';
import type { SportsRecord, UserSubscription, WhereToWatchEntry } from '@/constants/records';
import { isAhead } from '@/utils/dates';
import { isPartnerTitle } from '@/utils/title/titleOffers';
import { timeSinceStart } from './eventDates';

// What a person can do to watch a tournament or match. Everything follows from the event, the person's plan, and what
// the partner has answered.

/** The service that plans need for live sports, by its id. */
export const SPORTS_PARTNER_PROVIDER_ID = '5f456c2aff9ccd034434e6fd';
const PREMIUM_PLAN = 'strimzo_premium';

export type Standing = {
  isSignedIn: boolean;
  isPremium: boolean;
  /** The current one. */
  plan?: UserSubscription;
  /** Their plans are still being looked up. */
  isUnknown?: boolean;
};

/** The offer of a service that the plan has. Plans name their services as the events do, capitals included. */
export const offerInPlan = ({ plan }: Standing, event: SportsRecord): WhereToWatchEntry | undefined =>
  event.where_to_watch?.find(
    ({ provider }) => provider?.name && plan?.providers?.some(({ name }) => name === provider.name),
  );

const planLacksService = (standing: Standing, event: SportsRecord): boolean =>
  !!standing.plan &&
  !!event.where_to_watch?.some(({ provider }) => provider?.name) &&
  !offerInPlan(standing, event);

/** Live sports need the sports partner in the plan besides the service of the match. */
const planBringsMatch = (standing: Standing, match: SportsRecord) =>
  !planLacksService(standing, match) &&
  !!standing.plan?.providers?.some(({ _id }) => _id === SPORTS_PARTNER_PROVIDER_ID);

/** `wait` keeps the place of a button free. */
export type MatchOffer = 'play' | 'resume' | 'wait' | 'upgrade' | 'subscribe';

/** Both are missing until the servers have answered. */
export type Playback = {
  /** The partner has a link into its app, or a reason to refuse. */
  canPress?: boolean;
  /** The person has begun to watch the match. */
  isBegun?: boolean;
};

export function matchOffer(
  match: SportsRecord,
  standing: Standing,
  { canPress, isBegun }: Playback,
  now = Date.now(),
): MatchOffer | undefined {
  if (!isPartnerTitle(match)) return undefined;
  if (standing.isUnknown) return 'wait';
  const hasStarted = timeSinceStart(match.event_schedule_start_date, now) > 0;
  if (standing.isPremium && planBringsMatch(standing, match)) {
    if (!hasStarted || canPress === false) return undefined;
    if (canPress === undefined || isBegun === undefined) return 'wait';
    return isBegun ? 'resume' : 'play';
  }
  if (planLacksService(standing, match)) return 'upgrade';
  return standing.isPremium ? undefined : 'subscribe';
}

/** A tournament is watched by its matches, so there is nothing to play. The first match tells who shows them. */
export function tournamentOffers(
  tournament: SportsRecord,
  standing: Standing,
  now = Date.now(),
): ('subscribe' | 'upgrade' | 'wait')[] {
  if (!isPartnerTitle(tournament.matches?.[0])) return [];
  if (standing.isUnknown) return ['wait'];
  const { plan, isPremium } = standing;
  const hasPremiumPlan = plan?.plan_code === PREMIUM_PLAN && isAhead(plan.expiry, now);
  return [
    ...(isPremium ? [] : (['subscribe'] as const)),
    ...(planLacksService(standing, tournament) && !hasPremiumPlan ? (['upgrade'] as const) : []),
  ];
}

/** What the highlights on the page of a match are marked with. */
export function markOnMatch(match: SportsRecord, standing: Standing): PlanMark | undefined {
  const { isSignedIn, isPremium } = standing;
  if (!isSignedIn || !isPremium) return 'with a plan';
  if (planBringsMatch(standing, match)) return 'in your plan';
  return planLacksService(standing, match) ? 'with a plan' : undefined;
}

/** The same on the page of a tournament, where visitors see no marks. */
export function markOnTournament(
  tournament: SportsRecord,
  standing: Standing,
  card: SportsRecord,
): PlanMark | undefined {
  const { isSignedIn, isPremium } = standing;
  if (planLacksService(standing, tournament) || (isSignedIn && !isPremium)) return 'with a plan';
  return isSignedIn && card.cover_image ? 'in your plan' : undefined;
}
