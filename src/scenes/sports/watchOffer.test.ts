import { expect, test } from 'vitest';
import {
  getMatchPlanBadge,
  getTournamentPlanBadge,
  getMatchOffer,
  getPlanOffer,
  type EventAccess,
} from './watchOffer';

const NOW = Date.parse('2026-03-10T12:00:00Z');
const startsIn = (hours: number) => ({
  event_schedule_start_date: new Date(NOW + hours * 3_600_000).toISOString(),
});

const visitor: EventAccess = {
  showing: { provider: { name: 'SonyLIV' } },
  isInPlan: false,
  plansToBuy: [],
  isInNoPlan: false,
  isUpgrade: false,
};
const subscriber = { ...visitor, isInPlan: true };
const withSmallPlan = { ...visitor, isUpgrade: true };
const lookedUp = { ...visitor, isUnknown: true };
const nowhere = { ...visitor, showing: undefined };

test.each([
  ['a visitor', visitor, 'subscribe', 'needs a plan', undefined],
  ['somebody signed in', visitor, 'subscribe', 'needs a plan', 'needs a plan'],
  ['a subscriber', subscriber, undefined, 'in your plan', 'in your plan'],
  ['a plan without it', withSmallPlan, 'upgrade', 'needs a plan', 'needs a plan'],
  ['somebody whose plans are not here yet', lookedUp, 'wait', undefined, undefined],
  ['everybody, of an event on no partner', nowhere, undefined, undefined, undefined],
])('picks the offer and the marks on highlights for %s', (who, access, offer, onMatch, onTournament) => {
  expect(getPlanOffer(access)).toBe(offer);
  expect(getMatchPlanBadge(access)).toBe(onMatch);
  expect(getTournamentPlanBadge(access, who !== 'a visitor', { cover_image: 'c' })).toBe(onTournament);
});

const ready = { canPress: true, isBegun: false };

test.each([
  ['while it is on', startsIn(-1), ready, 'play'],
  ['that the server calls live', { ...startsIn(1), is_live_match: true }, ready, 'play'],
  ['that they have begun to watch', startsIn(-1), { ...ready, isBegun: true }, 'resume'],
  ['without an account', startsIn(-1), { ...ready, needsSignIn: true }, 'signIn'],
  ['before the partner has answered', startsIn(-1), { isBegun: true }, 'wait'],
  ['without a link to the app', startsIn(-1), { ...ready, canPress: false }, undefined],
  ['before its start', startsIn(1), ready, undefined],
  ['at its very start', startsIn(0), ready, undefined],
  ['of which only the partner knows the start', {}, ready, 'play'],
])('picks the button that a subscriber sees for a match %s', (_when, match, playback, offer) => {
  expect(getMatchOffer(match, subscriber, playback, NOW)).toBe(offer);
  expect(getMatchOffer(match, visitor, playback, NOW)).toBe('subscribe');
});
