import { expect, test } from 'vitest';
import { onBoardingReducer } from '@/store/reducers/onboarding';
import type { OnboardingRefineState } from '@/store/types';
import {
  getAppliedFilter,
  countActiveFilterPanes,
  getFilterAfterPillTap,
  getFilterWithPillsOnly,
  getEmptyFilter,
  getPendingFilter,
} from './filterPayload';
import { PILLS } from './quickPills';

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
const choiceActions: TestAction[] = [
  ['FILTER_STREAMING_SERVICES', { pageName: PAGE, item: zee }],
  ['FILTER_GENRES', { pageName: PAGE, item: drama }],
  ['FILTER_RUNTIME_MINUTES', { pageName: PAGE, item: { id: 5, title: '90 Mins', value: 90 } }],
];
const createFilterAction = (filter: object): TestAction => ['APPLY_REFINE_FILTER', filter];

test('counts pending choices only after they are applied', () => {
  const pending = getStateAfter(...choiceActions);
  expect(countActiveFilterPanes(pending, PAGE)).toBe(0);
  const applied = getStateAfter(...choiceActions, createFilterAction(getPendingFilter(pending, PAGE)));
  expect(countActiveFilterPanes(applied, PAGE)).toBe(3);
});

test('keeps the applied choices when a pill is tapped', () => {
  const applied = getStateAfter(
    ...choiceActions,
    createFilterAction(getPendingFilter(getStateAfter(...choiceActions), PAGE)),
  );
  expect(getFilterAfterPillTap(applied, PAGE, { tappedPill: 'Movies' })).toMatchObject({
    filterByStreamingServices: [zee],
    filterByGenres: [drama],
    filterByMovies: true,
  });
});

test.each([
  ['Free', 'Shows', 'replaces it', { filterByFreeProviders: true, is_subscribed: undefined }],
  ['Free', 'Free', 'turns it off', { filterByFreeProviders: false, is_subscribed: undefined }],
  ['Free', 'My Subscription', 'replaces it', { filterByFreeProviders: true, is_subscribed: false }],
  ['Movies', 'Movies', 'keeps it on', { filterByMovies: true }],
  ['My Subscription', 'Shows', 'replaces it', { is_subscribed: true }],
  ['My Subscription', 'My Subscription', 'turns it off', { is_subscribed: false }],
] as const)('a tap on "%s" while "%s" is active %s', (tappedPill, activePill, _change, payload) => {
  const state = getStateAfter(createFilterAction({ pageName: PAGE, [PILLS[activePill].flag]: true }));
  expect(getFilterAfterPillTap(state, PAGE, { tappedPill, activePill })).toMatchObject({
    filterByShows: false,
    ...payload,
  });
});

test('selecting prices turns off "Free", and tapping "Free" clears the prices', () => {
  const subscription = { id: 2, title: 'Subscription', value: 'subscription' };
  const freeFilterAction = createFilterAction({ pageName: PAGE, filterByFreeProviders: true });
  const priceChoiceAction: TestAction = ['FILTER_BY_FREE_OR_PAID', { pageName: PAGE, item: subscription }];
  const pendingFilter = getPendingFilter(getStateAfter(freeFilterAction, priceChoiceAction), PAGE);
  expect(pendingFilter).toMatchObject({ filterByFreeProviders: false, filterByPrices: [subscription] });
  const applied = getStateAfter(freeFilterAction, priceChoiceAction, createFilterAction(pendingFilter));
  expect(getFilterAfterPillTap(applied, PAGE, { tappedPill: 'Free' })).toMatchObject({
    filterByFreeProviders: true,
    filterByPrices: [],
  });
});

test('turns off "My Providers" when the user selects services, but not when they select genres', () => {
  const myProvidersFilterAction = createFilterAction({
    pageName: PAGE,
    filterByMyProviders: true,
    filterByStreamingServices: [],
  });
  const pendingFilter = getPendingFilter(getStateAfter(myProvidersFilterAction, choiceActions[0]), PAGE);
  expect(pendingFilter).toMatchObject({ filterByMyProviders: false, filterByStreamingServices: [zee] });
  expect(
    countActiveFilterPanes(
      getStateAfter(myProvidersFilterAction, choiceActions[0], createFilterAction(pendingFilter)),
      PAGE,
    ),
  ).toBe(1);
  expect(
    getPendingFilter(getStateAfter(myProvidersFilterAction, choiceActions[1]), PAGE).filterByMyProviders,
  ).toBe(true);
});

test('keeps the active pill when the choices are cleared', () => {
  const state = getStateAfter(
    createFilterAction({ pageName: PAGE, filterByShows: true, filterByGenres: [drama] }),
  );
  const cleared = getStateAfter(createFilterAction(getFilterWithPillsOnly(state, PAGE)));
  expect(countActiveFilterPanes(cleared, PAGE)).toBe(0);
  expect(getAppliedFilter(cleared, PAGE).filterByShows).toBe(true);
});

test('an empty filter clears both the choices and the active pill', () => {
  const state = getStateAfter(
    createFilterAction({ pageName: PAGE, filterByShows: true, filterByGenres: [drama] }),
  );
  expect(getStateAfter(createFilterAction(getEmptyFilter(state, PAGE))).refine.forYou.applyFilter).toBe(
    false,
  );
});

test.each([
  ["doesn't count a rating from 0 to 10 as a filter", 0, 0, 10],
  ['counts a rating up to 7 as a filter', 1, 0, 7],
  ['counts a rating from 6 as a filter', 1, 6, 10],
])('%s', (_case, count, filterStrimzoRatingFrom, filterStrimzoRatingTo) => {
  const state = getStateAfter(
    createFilterAction({ pageName: PAGE, filterStrimzoRatingFrom, filterStrimzoRatingTo }),
  );
  expect(countActiveFilterPanes(state, PAGE)).toBe(count);
});
