import type { PlanCoverage } from '@/account/plans/planCoverage';
import type { PlanBadge } from '@/components/title/card/WideTitleCard';
import type { SportsRecord } from '@/constants/records';
import { getTimeSinceStart } from './sportsDates';

// How the user can watch a tournament or match. This depends on the user's plans and, for a match, on the partner's
// response.

export type SportsAccess = PlanCoverage & {
  /** The match or tournament, or the user's plans, haven't loaded yet. */
  isPending?: boolean;
  /** No loaded plan covers the match or tournament, so the page lists its services instead. */
  isNotInAnyPlan: boolean;
};

export type PlanOfferKind = 'placeholder' | 'upgrade' | 'subscribe';

/** Returns which plan button to show. A tournament has no other button, because users can only watch its matches. */
export function getPlanOfferKind({
  watchOption,
  isPending,
  isInUserPlan,
  needsUpgrade,
}: SportsAccess): PlanOfferKind | undefined {
  if (!watchOption) return undefined;
  if (isPending) return 'placeholder';
  if (isInUserPlan) return undefined;
  return needsUpgrade ? 'upgrade' : 'subscribe';
}

/** `canPressPlay` and `hasStartedWatching` are undefined until the servers have responded. */
export type MatchPlaybackState = {
  /** Tapping Play has an effect: it opens the partner's app, or explains why nothing plays. */
  canPressPlay?: boolean;
  /** The user has a plan, but no account yet. */
  needsSignIn?: boolean;
  hasStartedWatching?: boolean;
};

export type MatchButtonKind = PlanOfferKind | 'signIn' | 'play' | 'resume';

export function getMatchButtonKind(
  match: SportsRecord,
  access: SportsAccess,
  { canPressPlay, needsSignIn, hasStartedWatching }: MatchPlaybackState,
  now = Date.now(),
): MatchButtonKind | undefined {
  if (access.isPending || !access.isInUserPlan) return getPlanOfferKind(access);
  const { is_live_match: isLive, event_schedule_start_date: start } = match;
  // Check the live flag as well, because the phone's clock may be wrong. Without a date, only the partner can tell
  // whether the match is on.
  const hasStarted = isLive || !start || getTimeSinceStart(start, now) > 0;
  if (!hasStarted || canPressPlay === false) return undefined;
  if (needsSignIn) return 'signIn';
  if (canPressPlay === undefined || hasStartedWatching === undefined) return 'placeholder';
  return hasStartedWatching ? 'resume' : 'play';
}

export function getMatchHighlightBadge({
  watchOption,
  isPending,
  isInUserPlan,
}: SportsAccess): PlanBadge | undefined {
  if (!watchOption || isPending) return undefined;
  return isInUserPlan ? 'in your plan' : 'needs a plan';
}

/**
 * Returns the badge for a highlight on a tournament's page. Guests see none, and "in your plan" only appears on cards
 * with their own cover image.
 */
export function getTournamentHighlightBadge(
  access: SportsAccess,
  highlight: SportsRecord,
  { isSignedIn }: { isSignedIn: boolean },
): PlanBadge | undefined {
  if (!isSignedIn || (access.isInUserPlan && !highlight.cover_image)) return undefined;
  return getMatchHighlightBadge(access);
}
