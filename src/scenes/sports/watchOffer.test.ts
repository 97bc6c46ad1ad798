import { expect, test } from 'vitest';
import type { SportsRecord, UserSubscription } from '@/constants/records';
import {
  markOnMatch,
  markOnTournament,
  matchOffer,
  SPORTS_PARTNER_PROVIDER_ID,
  tournamentOffers,
  type Standing,
} from './watchOffer';

const NOW = Date.parse('2026-03-10T12:00:00Z');
const HOUR = 3_600_000;
const at = (hours: number) => new Date(NOW + hours * HOUR).toISOString();

const sony = { _id: SPORTS_PARTNER_PROVIDER_ID, name: 'SonyLIV' };
const zee = { _id: 'z', name: 'ZEE5' };
const arena = { _id: 'a', name: 'Arena Live' };

const match = (more: SportsRecord = {}): SportsRecord => ({
  event_schedule_start_date: at(-1),
  where_to_watch: [{ provider: sony }],
  ...more,
});
const holding = (providers: UserSubscription['providers'], more: UserSubscription = {}): Standing => ({
  isSignedIn: true,
  isPremium: more.status !== 'cancelled',
  plan: { status: 'live', providers, ...more },
});
const visitor: Standing = { isSignedIn: false, isPremium: false };
const lookedUp: Standing = { ...visitor, isSignedIn: true, isUnknown: true };
const subscriber = holding([sony]);
const ready = { canPress: true, isBegun: false };

test.each([
  ['a visitor', visitor, match(), ready, 'subscribe'],
  ['a subscriber', subscriber, match(), ready, 'play'],
  ['somebody whose plans are not here yet', lookedUp, match(), ready, 'wait'],
  ['a subscriber whose partner has not answered yet', subscriber, match(), { isBegun: true }, 'wait'],
  ['a subscriber who has begun to watch', subscriber, match(), { ...ready, isBegun: true }, 'resume'],
  [
    'a subscriber before the start',
    subscriber,
    match({ event_schedule_start_date: at(1) }),
    ready,
    undefined,
  ],
  [
    'a subscriber at the very start',
    subscriber,
    match({ event_schedule_start_date: at(0) }),
    ready,
    undefined,
  ],
  [
    'a subscriber, when nobody knows the start',
    subscriber,
    match({ event_schedule_start_date: undefined }),
    ready,
    undefined,
  ],
  ['a subscriber without a link to the app', subscriber, match(), { ...ready, canPress: false }, undefined],
  ['a plan with other services', holding([zee]), match(), ready, 'upgrade'],
  [
    'a plan with the sports partner, but not the service of the match',
    subscriber,
    match({ where_to_watch: [{ provider: zee }] }),
    ready,
    'upgrade',
  ],
  [
    'a plan with a service that is not the first of the match',
    subscriber,
    match({ where_to_watch: [{ provider: arena }, { provider: zee }, { provider: sony }] }),
    ready,
    'play',
  ],
  [
    'a plan with the service of the match, but not the sports partner',
    holding([zee]),
    match({ where_to_watch: [{ provider: zee }] }),
    ready,
    undefined,
  ],
  [
    'a plan that writes the service otherwise',
    holding([{ ...sony, name: 'SONYLIV' }]),
    match(),
    ready,
    'upgrade',
  ],
  ['a cancelled plan', holding([sony], { status: 'cancelled' }), match(), ready, 'subscribe'],
  [
    'everybody, of a match on no partner',
    visitor,
    match({ where_to_watch: [{ provider: arena }] }),
    ready,
    undefined,
  ],
  ['everybody, of a match without services', visitor, match({ where_to_watch: [] }), ready, undefined],
])('what %s can do', (_who, standing, what, playback, offer) =>
  expect(matchOffer(what, standing, playback, NOW)).toBe(offer),
);

const cup: SportsRecord = { where_to_watch: [{ provider: sony }], matches: [match()] };
const premiumPlan = (hours: number) => ({ plan_code: 'strimzo_premium', expiry: at(hours) });

test.each([
  ['a visitor', visitor, cup, ['subscribe']],
  ['a subscriber', subscriber, cup, []],
  ['somebody whose plans are not here yet', lookedUp, cup, ['wait']],
  ['a plan with other services', holding([zee]), cup, ['upgrade']],
  [
    'a cancelled plan with other services',
    holding([zee], { status: 'cancelled' }),
    cup,
    ['subscribe', 'upgrade'],
  ],
  ['the premium plan', holding([zee], premiumPlan(25)), cup, []],
  ['the premium plan on its last day', holding([zee], premiumPlan(1)), cup, []],
  ['the premium plan when it has expired', holding([zee], premiumPlan(-1)), cup, ['upgrade']],
  [
    'everybody, of matches on no partner',
    visitor,
    { ...cup, matches: [{ where_to_watch: [{ provider: arena }] }] },
    [],
  ],
  ['everybody, of a tournament without matches', visitor, { ...cup, matches: [] }, []],
])('what %s is offered on the page of a tournament', (_who, standing, tournament, offers) =>
  expect(tournamentOffers(tournament, standing, NOW)).toEqual(offers),
);

test.each([
  ['a visitor', visitor, 'with a plan', undefined],
  ['somebody signed in', { ...visitor, isSignedIn: true }, 'with a plan', 'with a plan'],
  ['a subscriber', subscriber, 'in your plan', 'in your plan'],
  ['a plan with other services', holding([zee]), 'with a plan', 'with a plan'],
])('how highlights are marked for %s', (_who, standing, onMatch, onTournament) => {
  expect(markOnMatch(match(), standing)).toBe(onMatch);
  expect(markOnTournament(cup, standing, { cover_image: 'c' })).toBe(onTournament);
});
