import { expect, test } from 'vitest';
import { onBoardingReducer } from '@/store/reducers/onboarding';
import type { OnboardingRefineState } from '@/store/types';
import {
  getAppliedFilter,
  countActiveFilters,
  getFilterAfterPill,
  getFilterWithoutChoices,
  getEmptyFilter,
  getTickedFilter,
} from './filterPayload';

const PAGE = 'ForYou';
type Event = [type: string, payload: unknown];
const stateAfter = (...events: Event[]): OnboardingRefineState =>
  events.reduce(
    (state: OnboardingRefineState | undefined, [type, payload]) =>
      onBoardingReducer(state, { type, payload } as never),
    undefined,
  )!;

const zee = { _id: 'z', strimzo_id: 'z', provider: 'ZEE5' };
const drama = { _id: 'd', name: 'Drama' };
const ticks: Event[] = [
  ['FILTER_STREAMING_SERVICES', { pageName: PAGE, item: zee }],
  ['FILTER_GENRES', { pageName: PAGE, item: drama }],
  ['FILTER_RUNTIME_MINUTES', { pageName: PAGE, item: { id: 5, title: '90 Mins', value: 90 } }],
];
const apply = (filter: object): Event => ['APPLY_REFINE_FILTER', filter];

test('counts ticks once they are applied, and keeps them when a pill is tapped', () => {
  const ticked = stateAfter(...ticks);
  expect(countActiveFilters(ticked, PAGE)).toBe(0);
  const applied = stateAfter(...ticks, apply(getTickedFilter(ticked, PAGE)));
  expect(countActiveFilters(applied, PAGE)).toBe(3);

  expect(getFilterAfterPill(applied, PAGE, 'Movies')).toMatchObject({
    filterByStreamingServices: [zee],
    filterByGenres: [drama],
    filterByMovies: true,
  });
});

test.each([
  ['Free', 'Shows', { filterByFreeProviders: true, is_subscribed: undefined }],
  ['Free', 'Free', { filterByFreeProviders: false, is_subscribed: undefined }],
  ['Free', 'My Subscription', { filterByFreeProviders: true, is_subscribed: false }],
  ['Movies', 'Movies', { filterByMovies: true }],
  ['My Subscription', 'Shows', { is_subscribed: true }],
  ['My Subscription', 'My Subscription', { is_subscribed: false }],
] as const)('applies a tap on "%s" while "%s" is lit', (pill, lit, payload) => {
  const shows = stateAfter(apply({ pageName: PAGE, filterByShows: true }));
  expect(getFilterAfterPill(shows, PAGE, pill, lit)).toMatchObject({ filterByShows: false, ...payload });
});

test('replaces "Free" with prices that are ticked later, and vice versa', () => {
  const subscription = { id: 2, title: 'Subscription', value: 'subscription' };
  const free = apply({ pageName: PAGE, filterByFreeProviders: true });
  const tick: Event = ['FILTER_BY_FREE_OR_PAID', { pageName: PAGE, item: subscription }];
  const ticked = getTickedFilter(stateAfter(free, tick), PAGE);
  expect(ticked).toMatchObject({ filterByFreeProviders: false, filterByPrices: [subscription] });
  const applied = stateAfter(free, tick, apply(ticked));
  expect(getFilterAfterPill(applied, PAGE, 'Free')).toMatchObject({
    filterByFreeProviders: true,
    filterByPrices: [],
  });
});

test('replaces "My Providers" with services that are ticked later, and counts them', () => {
  const mine = apply({ pageName: PAGE, filterByMyProviders: true, filterByStreamingServices: [] });
  const ticked = getTickedFilter(stateAfter(mine, ticks[0]), PAGE);
  expect(ticked).toMatchObject({ filterByMyProviders: false, filterByStreamingServices: [zee] });
  expect(countActiveFilters(stateAfter(mine, ticks[0], apply(ticked)), PAGE)).toBe(1);
  expect(getTickedFilter(stateAfter(mine, ticks[1]), PAGE).filterByMyProviders).toBe(true);
});

test('keeps the pill when the choices are cleared, and nothing after a reset', () => {
  const state = stateAfter(apply({ pageName: PAGE, filterByShows: true, filterByGenres: [drama] }));
  const cleared = stateAfter(apply(getFilterWithoutChoices(state, PAGE)));
  expect(countActiveFilters(cleared, PAGE)).toBe(0);
  expect(getAppliedFilter(cleared, PAGE).filterByShows).toBe(true);
  expect(stateAfter(apply(getEmptyFilter(state, PAGE))).refine.forYou.applyFilter).toBe(false);
});

test.each([
  ['from 0 to 10', 0, 10, 0],
  ['up to 7', 0, 7, 1],
  ['from 6', 6, 10, 1],
])('counts choices for a rating %s', (_range, filterStrimzoRatingFrom, filterStrimzoRatingTo, count) => {
  const state = stateAfter(apply({ pageName: PAGE, filterStrimzoRatingFrom, filterStrimzoRatingTo }));
  expect(countActiveFilters(state, PAGE)).toBe(count);
});
