import { expect, test } from 'vitest';
import { HOUR } from '@/utils/dates';
import {
  getMatchHighlightBadge,
  getTournamentHighlightBadge,
  getMatchButtonKind,
  getPlanOfferKind,
  type SportsAccess,
} from './sportsAccess';

const NOW = Date.parse('2026-03-10T12:00:00Z');
const createMatch = (hoursUntilStart: number) => ({
  event_schedule_start_date: new Date(NOW + hoursUntilStart * HOUR).toISOString(),
});

const withoutPlan: SportsAccess = {
  watchOption: { provider: { name: 'SonyLIV' } },
  isInUserPlan: false,
  plansToBuy: [],
  isOutsideAllPlans: false,
  needsUpgrade: false,
};
const withPlan = { ...withoutPlan, isInUserPlan: true };
const withOtherPlan = { ...withoutPlan, needsUpgrade: true };
const withPendingPlans = { ...withoutPlan, isPending: true };
const outsideAllPlans = { ...withoutPlan, watchOption: undefined, isOutsideAllPlans: true };

// The last three columns are the plan button, and the badges on the highlights of a match and of a tournament.
const USERS = [
  ['a guest', false, withoutPlan, 'subscribe', 'needs a plan', 'none'],
  ['a signed-in user without a plan', true, withoutPlan, 'subscribe', 'needs a plan', 'needs a plan'],
  ['a subscriber', true, withPlan, 'none', 'in your plan', 'in your plan'],
  ['a subscriber whose plan lacks the match', true, withOtherPlan, 'upgrade', 'needs a plan', 'needs a plan'],
  ['a user whose plans are still loading', true, withPendingPlans, 'placeholder', 'none', 'none'],
  ['a user who opens a match that no plan includes', true, outsideAllPlans, 'none', 'none', 'none'],
] as const;

test.each(USERS)('the plan button for %s: $3', (_case, _isSignedIn, access, offer) =>
  expect(getPlanOfferKind(access) ?? 'none').toBe(offer),
);

test.each(USERS)(
  "the badge on a match's highlights for %s: $4",
  (_case, _isSignedIn, access, _offer, badge) => expect(getMatchHighlightBadge(access) ?? 'none').toBe(badge),
);

test.each(USERS)(
  "the badge on a tournament's highlights for %s: $5",
  (_case, isSignedIn, access, _offer, _matchBadge, badge) =>
    expect(getTournamentHighlightBadge(access, isSignedIn, { cover_image: 'c' }) ?? 'none').toBe(badge),
);

const playable = { canPressPlay: true, hasStartedWatching: false };

const MATCHES = [
  ['that has started', createMatch(-1), playable, 'play'],
  ['that the server marks as live', { ...createMatch(1), is_live_match: true }, playable, 'play'],
  ['that the user started to watch', createMatch(-1), { ...playable, hasStartedWatching: true }, 'resume'],
  ['that needs a sign-in', createMatch(-1), { ...playable, needsSignIn: true }, 'signIn'],
  ["whose partner hasn't responded yet", createMatch(-1), { hasStartedWatching: true }, 'placeholder'],
  ["without a link to the partner's app", createMatch(-1), { ...playable, canPressPlay: false }, 'none'],
  ['that starts later', createMatch(1), playable, 'none'],
  ['that is starting right now', createMatch(0), playable, 'none'],
  ['without a start date', {}, playable, 'play'],
] as const;

test.each(MATCHES)('the button for subscribers on a match %s: $3', (_case, match, playback, buttonKind) =>
  expect(getMatchButtonKind(match, withPlan, playback, NOW) ?? 'none').toBe(buttonKind),
);

test.each(MATCHES)('the button for users without a plan on a match %s: subscribe', (_case, match, playback) =>
  expect(getMatchButtonKind(match, withoutPlan, playback, NOW)).toBe('subscribe'),
);
