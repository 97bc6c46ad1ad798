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

// The last two columns are the plan button and the badge on highlights.
const SIGNED_IN_USERS = [
  ['a user without a plan', withoutPlan, 'subscribe', 'needs a plan'],
  ['a subscriber', withPlan, 'none', 'in your plan'],
  ['a subscriber whose plan lacks the match', withOtherPlan, 'upgrade', 'needs a plan'],
  ['a user whose plans are still loading', withPendingPlans, 'placeholder', 'none'],
  ['a user who opens a match that no plan includes', outsideAllPlans, 'none', 'none'],
] as const;
const highlight = { cover_image: 'c' };

test.each(SIGNED_IN_USERS)('chooses the plan button for %s: $2', (_user, access, planButton) =>
  expect(getPlanOfferKind(access) ?? 'none').toBe(planButton),
);

test.each(SIGNED_IN_USERS)(
  'chooses the badge on highlights for %s: $3',
  (_user, access, _planButton, badge) => {
    expect(getMatchHighlightBadge(access) ?? 'none').toBe(badge);
    expect(getTournamentHighlightBadge(access, highlight, { isSignedIn: true }) ?? 'none').toBe(badge);
  },
);

test("shows guests no badge on a tournament's highlights", () =>
  expect(getTournamentHighlightBadge(withoutPlan, highlight, { isSignedIn: false })).toBeUndefined());

const playable = { canPressPlay: true, hasStartedWatching: false };

const MATCHES = [
  ['that has started', createMatch(-1), playable, 'play'],
  ['that the server marks as live', { ...createMatch(1), is_live_match: true }, playable, 'play'],
  [
    'that the user has started watching',
    createMatch(-1),
    { ...playable, hasStartedWatching: true },
    'resume',
  ],
  ['that needs a sign-in', createMatch(-1), { ...playable, needsSignIn: true }, 'signIn'],
  ["whose partner hasn't responded yet", createMatch(-1), { hasStartedWatching: true }, 'placeholder'],
  ["without a link to the partner's app", createMatch(-1), { ...playable, canPressPlay: false }, 'none'],
  ['that starts later', createMatch(1), playable, 'none'],
  ['that is starting right now', createMatch(0), playable, 'none'],
  ['without a start date', {}, playable, 'play'],
] as const;

test.each(MATCHES)(
  'chooses the button that subscribers see for a match %s: $3',
  (_case, match, playback, buttonKind) =>
    expect(getMatchButtonKind(match, withPlan, playback, NOW) ?? 'none').toBe(buttonKind),
);

test.each(MATCHES)('without a plan, offers a subscription for a match %s', (_case, match, playback) =>
  expect(getMatchButtonKind(match, withoutPlan, playback, NOW)).toBe('subscribe'),
);
