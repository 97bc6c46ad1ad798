import { expect, test } from 'vitest';
import { onBoardingReducer } from '@/store/reducers/onboarding';
import type { OnboardingRefineState } from '@/store/types';
import {
  getAppliedFilter,
  countActiveFilters,
  getFilterAfterPillTap,
  getFilterWithoutChoices,
  getEmptyFilter,
  getTickedFilter,
} from './filterPayload';

const PAGE = 'ForYou';
type TestAction = [type: string, payload: unknown];
const getStateAfter = (...actions: TestAction[]): OnboardingRefineState =>
  actions.reduce(
    (state: OnboardingRefineState | undefined, [type, payload]) =>
      onBoardingReducer(state, { type, payload } as never),
    undefined,
  )!;

const zee = { _id: 'z', strimzo_id: 'z', provider: 'ZEE5' };
const drama = { _id: 'd', name: 'Drama' };
const tickActions: TestAction[] = [
  ['FILTER_STREAMING_SERVICES', { pageName: PAGE, item: zee }],
  ['FILTER_GENRES', { pageName: PAGE, item: drama }],
  ['FILTER_RUNTIME_MINUTES', { pageName: PAGE, item: { id: 5, title: '90 Mins', value: 90 } }],
];
const createFilterAction = (filter: object): TestAction => ['APPLY_REFINE_FILTER', filter];

test('counts ticked choices only after they are applied', () => {
  const ticked = getStateAfter(...tickActions);
  expect(countActiveFilters(ticked, PAGE)).toBe(0);
  const applied = getStateAfter(...tickActions, createFilterAction(getTickedFilter(ticked, PAGE)));
  expect(countActiveFilters(applied, PAGE)).toBe(3);
});

test('keeps the applied choices when a pill is tapped', () => {
  const applied = getStateAfter(
    ...tickActions,
    createFilterAction(getTickedFilter(getStateAfter(...tickActions), PAGE)),
  );
  expect(getFilterAfterPillTap(applied, PAGE, 'Movies')).toMatchObject({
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
] as const)('changes the filter on a tap on "%s" while "%s" is active: $2', (pill, activePill, payload) => {
  const stateWithShows = getStateAfter(createFilterAction({ pageName: PAGE, filterByShows: true }));
  expect(getFilterAfterPillTap(stateWithShows, PAGE, pill, activePill)).toMatchObject({
    filterByShows: false,
    ...payload,
  });
});

test('lets "Free" and ticked prices replace each other', () => {
  const subscription = { id: 2, title: 'Subscription', value: 'subscription' };
  const freeFilter = createFilterAction({ pageName: PAGE, filterByFreeProviders: true });
  const priceTick: TestAction = ['FILTER_BY_FREE_OR_PAID', { pageName: PAGE, item: subscription }];
  const ticked = getTickedFilter(getStateAfter(freeFilter, priceTick), PAGE);
  expect(ticked).toMatchObject({ filterByFreeProviders: false, filterByPrices: [subscription] });
  const applied = getStateAfter(freeFilter, priceTick, createFilterAction(ticked));
  expect(getFilterAfterPillTap(applied, PAGE, 'Free')).toMatchObject({
    filterByFreeProviders: true,
    filterByPrices: [],
  });
});

test('replaces "My Providers" with services that are ticked later', () => {
  const myProvidersFilter = createFilterAction({
    pageName: PAGE,
    filterByMyProviders: true,
    filterByStreamingServices: [],
  });
  const ticked = getTickedFilter(getStateAfter(myProvidersFilter, tickActions[0]), PAGE);
  expect(ticked).toMatchObject({ filterByMyProviders: false, filterByStreamingServices: [zee] });
  expect(
    countActiveFilters(getStateAfter(myProvidersFilter, tickActions[0], createFilterAction(ticked)), PAGE),
  ).toBe(1);
  expect(getTickedFilter(getStateAfter(myProvidersFilter, tickActions[1]), PAGE).filterByMyProviders).toBe(
    true,
  );
});

test('keeps the active pill when the choices are cleared', () => {
  const state = getStateAfter(
    createFilterAction({ pageName: PAGE, filterByShows: true, filterByGenres: [drama] }),
  );
  const cleared = getStateAfter(createFilterAction(getFilterWithoutChoices(state, PAGE)));
  expect(countActiveFilters(cleared, PAGE)).toBe(0);
  expect(getAppliedFilter(cleared, PAGE).filterByShows).toBe(true);
});

test('removes the whole filter on reset', () => {
  const state = getStateAfter(
    createFilterAction({ pageName: PAGE, filterByShows: true, filterByGenres: [drama] }),
  );
  expect(getStateAfter(createFilterAction(getEmptyFilter(state, PAGE))).refine.forYou.applyFilter).toBe(
    false,
  );
});

test.each([
  ['from 0 to 10', 0, 0, 10],
  ['up to 7', 1, 0, 7],
  ['from 6', 1, 6, 10],
])(
  'counts the active filters for a rating %s: %i',
  (_range, count, filterStrimzoRatingFrom, filterStrimzoRatingTo) => {
    const state = getStateAfter(
      createFilterAction({ pageName: PAGE, filterStrimzoRatingFrom, filterStrimzoRatingTo }),
    );
    expect(countActiveFilters(state, PAGE)).toBe(count);
  },
);
