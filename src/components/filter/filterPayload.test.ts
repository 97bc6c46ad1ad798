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
const getStateAfter = (...events: Event[]): OnboardingRefineState =>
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
const createFilterEvent = (filter: object): Event => ['APPLY_REFINE_FILTER', filter];

test('counts ticked choices only once they are applied', () => {
  const ticked = getStateAfter(...ticks);
  expect(countActiveFilters(ticked, PAGE)).toBe(0);
  const applied = getStateAfter(...ticks, createFilterEvent(getTickedFilter(ticked, PAGE)));
  expect(countActiveFilters(applied, PAGE)).toBe(3);
});

test('keeps the applied choices when a pill is tapped', () => {
  const applied = getStateAfter(...ticks, createFilterEvent(getTickedFilter(getStateAfter(...ticks), PAGE)));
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
] as const)('applies a tap on "%s" while "%s" is active', (pill, activePill, payload) => {
  const stateWithShows = getStateAfter(createFilterEvent({ pageName: PAGE, filterByShows: true }));
  expect(getFilterAfterPill(stateWithShows, PAGE, pill, activePill)).toMatchObject({
    filterByShows: false,
    ...payload,
  });
});

test('keeps only the latest of "Free" and ticked prices', () => {
  const subscription = { id: 2, title: 'Subscription', value: 'subscription' };
  const freeFilter = createFilterEvent({ pageName: PAGE, filterByFreeProviders: true });
  const priceTick: Event = ['FILTER_BY_FREE_OR_PAID', { pageName: PAGE, item: subscription }];
  const ticked = getTickedFilter(getStateAfter(freeFilter, priceTick), PAGE);
  expect(ticked).toMatchObject({ filterByFreeProviders: false, filterByPrices: [subscription] });
  const applied = getStateAfter(freeFilter, priceTick, createFilterEvent(ticked));
  expect(getFilterAfterPill(applied, PAGE, 'Free')).toMatchObject({
    filterByFreeProviders: true,
    filterByPrices: [],
  });
});

test('replaces "My Providers" with services that are ticked later', () => {
  const myProvidersFilter = createFilterEvent({
    pageName: PAGE,
    filterByMyProviders: true,
    filterByStreamingServices: [],
  });
  const ticked = getTickedFilter(getStateAfter(myProvidersFilter, ticks[0]), PAGE);
  expect(ticked).toMatchObject({ filterByMyProviders: false, filterByStreamingServices: [zee] });
  expect(
    countActiveFilters(getStateAfter(myProvidersFilter, ticks[0], createFilterEvent(ticked)), PAGE),
  ).toBe(1);
  expect(getTickedFilter(getStateAfter(myProvidersFilter, ticks[1]), PAGE).filterByMyProviders).toBe(true);
});

test('keeps the active pill when the choices are cleared', () => {
  const state = getStateAfter(
    createFilterEvent({ pageName: PAGE, filterByShows: true, filterByGenres: [drama] }),
  );
  const cleared = getStateAfter(createFilterEvent(getFilterWithoutChoices(state, PAGE)));
  expect(countActiveFilters(cleared, PAGE)).toBe(0);
  expect(getAppliedFilter(cleared, PAGE).filterByShows).toBe(true);
});

test('removes the whole filter on reset', () => {
  const state = getStateAfter(
    createFilterEvent({ pageName: PAGE, filterByShows: true, filterByGenres: [drama] }),
  );
  expect(getStateAfter(createFilterEvent(getEmptyFilter(state, PAGE))).refine.forYou.applyFilter).toBe(false);
});

test.each([
  ['from 0 to 10', 0, 10, 0],
  ['up to 7', 0, 7, 1],
  ['from 6', 6, 10, 1],
])(
  'counts the filters for a rating %s: $3',
  (_range, filterStrimzoRatingFrom, filterStrimzoRatingTo, count) => {
    const state = getStateAfter(
      createFilterEvent({ pageName: PAGE, filterStrimzoRatingFrom, filterStrimzoRatingTo }),
    );
    expect(countActiveFilters(state, PAGE)).toBe(count);
  },
);
