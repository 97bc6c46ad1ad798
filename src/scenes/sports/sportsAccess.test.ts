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
  isNotInAnyPlan: false,
  needsUpgrade: false,
};
const withPlan = { ...withoutPlan, isInUserPlan: true };
const withOtherPlan = { ...withoutPlan, needsUpgrade: true };
const withPendingPlans = { ...withoutPlan, isPending: true };
const notInAnyPlan = { ...withoutPlan, watchOption: undefined, isNotInAnyPlan: true };

// The last two columns are the plan button and the badge on highlights.
const ACCESS_CASES = [
  ['a user without a plan', withoutPlan, 'subscribe', 'needs a plan'],
  ['a subscriber', withPlan, 'none', 'in your plan'],
  ['a subscriber whose plan lacks the match', withOtherPlan, 'upgrade', 'needs a plan'],
  ['a user whose plans are still loading', withPendingPlans, 'placeholder', 'none'],
  ['a match that no plan includes', notInAnyPlan, 'none', 'none'],
] as const;
const highlight = { cover_image: 'c' };

test.each(ACCESS_CASES)('the plan button for %s is $2', (_case, access, planButton) =>
  expect(getPlanOfferKind(access) ?? 'none').toBe(planButton),
);

test.each(ACCESS_CASES)('the badge on highlights for %s is $3', (_case, access, _planButton, badge) => {
  expect(getMatchHighlightBadge(access) ?? 'none').toBe(badge);
  expect(getTournamentHighlightBadge(access, highlight, { isSignedIn: true }) ?? 'none').toBe(badge);
});

test("shows guests no badge on a tournament's highlights", () =>
  expect(getTournamentHighlightBadge(withoutPlan, highlight, { isSignedIn: false })).toBeUndefined());

const playable = { canPressPlay: true, hasStartedWatching: false };

const MATCHES = [
  ['has started', createMatch(-1), playable, 'play'],
  ['is live according to the server', { ...createMatch(1), is_live_match: true }, playable, 'play'],
  ['has been watched in part', createMatch(-1), { ...playable, hasStartedWatching: true }, 'resume'],
  ['needs a sign-in', createMatch(-1), { ...playable, needsSignIn: true }, 'signIn'],
  ['has no response from the partner yet', createMatch(-1), { hasStartedWatching: true }, 'placeholder'],
  ["has no link to the partner's app", createMatch(-1), { ...playable, canPressPlay: false }, 'none'],
  ['starts later', createMatch(1), playable, 'none'],
  ['is starting right now', createMatch(0), playable, 'none'],
  ['has no start date', {}, playable, 'play'],
] as const;

test.each(MATCHES)('the button for subscribers is $3 if the match %s', (_case, match, playback, buttonKind) =>
  expect(getMatchButtonKind(match, withPlan, playback, NOW) ?? 'none').toBe(buttonKind),
);

test.each(MATCHES)(
  'offers a subscription to users without a plan if the match %s',
  (_case, match, playback) => expect(getMatchButtonKind(match, withoutPlan, playback, NOW)).toBe('subscribe'),
);
