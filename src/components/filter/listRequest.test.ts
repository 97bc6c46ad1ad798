import { expect, test, vi } from 'vitest';
import { corvidApi } from '@/api/corvidApi';
import { SCREENS } from '@/constants/screens';
import { rootReducers, type RootState } from '@/store/rootReducers';
import { getOnboardingData } from '@/store/selectors';
import { getEmptyFilter } from './filterPayload';
import { fetchListPage, matchesRequest, getListRequest, getNextListStep } from './listRequest';

const { FOR_YOU, FOR_YOU_SHOWS_AND_MOVIES: SERVICE_PAGE } = SCREENS;
type TestAction = [type: string, payload: unknown];
const getStateAfter = (actions: TestAction[]) =>
  actions.reduce(
    (state: RootState, [type, payload]) => rootReducers(state, { type, payload }),
    rootReducers(undefined, { type: '' }),
  );

const zee = { _id: 'z', provider: 'ZEE5' };
const tamil = { strimzo_id: 'ta', language: 'Tamil' };
const createFilterAction = (choices: object, pageName: string = FOR_YOU): TestAction => [
  'APPLY_REFINE_FILTER',
  { pageName, ...choices },
];
const signInAction: TestAction = ['ON_SUCCESS_LOGIN', { userId: 'kx-7' }];
const userServicesAction: TestAction = ['UPDATE_SELECTED_PROVIDERS', [zee]];
const dramaChoice = { filterByGenres: [{ _id: 'drama', name: 'Drama' }] };
const dramaFilterAction = createFilterAction(dramaChoice);
const planAndDramaFilterAction = createFilterAction({ ...dramaChoice, is_subscribed: true });

test.each<[string, TestAction[], object]>([
  ['shows a guest all titles', [], { is_subscribed: false, isRefine: false }],
  [
    'starts with "My Subscription" for a signed-in user',
    [signInAction],
    { is_subscribed: true, isRefine: false },
  ],
  [
    'keeps "My Subscription" off after the user turns it off',
    [signInAction, createFilterAction({ is_subscribed: false })],
    { is_subscribed: false },
  ],
  [
    'turns off "My Subscription" when the user applies a filter',
    [signInAction, dramaFilterAction],
    { is_subscribed: false, isRefine: true, genresRefine: 'drama' },
  ],
  [
    'turns on "My Subscription" again when the user removes the filter',
    [signInAction, dramaFilterAction, createFilterAction({})],
    { is_subscribed: true, isRefine: false },
  ],
  [
    'combines "My Subscription" with a filter if the user turns on both',
    [signInAction, planAndDramaFilterAction],
    { is_subscribed: true, isRefine: true },
  ],
  [
    'turns off "My Subscription" when the user selects services',
    [signInAction, createFilterAction({ filterByStreamingServices: [zee] })],
    { is_subscribed: false, isRefine: true, providersRefine: 'z' },
  ],
  [
    'turns off "My Subscription" when the user selects prices',
    [signInAction, createFilterAction({ filterByPrices: [{ id: 1, title: 'Free', value: 'free' }] })],
    { is_subscribed: false, isRefine: true, price: 'free' },
  ],
  [
    'turns off "My Subscription" when the user taps another pill',
    [signInAction, createFilterAction({ filterByMovies: true })],
    { is_subscribed: false, content_type: 'movie' },
  ],
  [
    'limits "My Providers" to the services chosen by the user',
    [signInAction, userServicesAction, createFilterAction({ filterByMyProviders: true })],
    { content_type: 'provider', providersRefine: 'z' },
  ],
  [
    'ignores "My Providers" after the user signs out',
    [userServicesAction, createFilterAction({ filterByMyProviders: true })],
    { isRefine: false, providersRefine: '' },
  ],
])('For You %s', (_case, actions, params) => {
  expect(getListRequest(getStateAfter(actions), FOR_YOU).params).toMatchObject(params);
});

const createPlansAction = (...codes: string[]): TestAction => [
  'SAVE_MY_SUBSCRIPTION_PLANS',
  codes.map((plan_code) => ({ plan_code })),
];
const premiumUserAction: TestAction = ['SET_PREMIUM_USER', { isPremiumUser: true }];

test.each<[string, TestAction[], TestAction[], boolean]>([
  ['become outdated when the user applies a filter', [], [dramaFilterAction], false],
  [
    'stay valid when the user removes the filter again',
    [],
    [dramaFilterAction, createFilterAction({})],
    true,
  ],
  [
    'become outdated when the user changes the sort order',
    [],
    [['SORT_DATA', { pageName: FOR_YOU, sortIndex: 1, sortType: 'rating' }]],
    false,
  ],
  [
    'stay valid when the user changes the sort order of another page',
    [],
    [['SORT_DATA', { pageName: SERVICE_PAGE, sortIndex: 1, sortType: 'upcoming' }]],
    true,
  ],
  [
    'become outdated when the user changes their languages',
    [],
    [['UPDATE_SELECTED_LANGUAGES', [tamil]]],
    false,
  ],
  ['become outdated when the user signs in', [], [signInAction], false],
  [
    'become outdated when the user buys a plan',
    [signInAction],
    [premiumUserAction, createPlansAction('gold')],
    false,
  ],
  [
    'become outdated when the user buys a second plan',
    [signInAction, premiumUserAction, createPlansAction('gold')],
    [createPlansAction('gold', 'sports')],
    false,
  ],
  [
    'stay valid when the app loads a plan that the server already knew about',
    [signInAction, premiumUserAction],
    [createPlansAction('gold')],
    true,
  ],
  [
    'stay valid when the user buys a plan while "My Subscription" is off',
    [signInAction, dramaFilterAction, createFilterAction({ is_subscribed: false })],
    [createPlansAction('gold')],
    true,
  ],
])('the loaded titles %s', (_case, setup, change, isMatch) => {
  const requestBefore = getListRequest(getStateAfter(setup), FOR_YOU);
  expect(matchesRequest(requestBefore, getListRequest(getStateAfter([...setup, ...change]), FOR_YOU))).toBe(
    isMatch,
  );
});

const unfilteredRequest = getListRequest(getStateAfter([]), FOR_YOU);
const filteredRequest = getListRequest(getStateAfter([dramaFilterAction]), FOR_YOU);
const otherTasteRequest = getListRequest(
  getStateAfter([['UPDATE_SELECTED_GENRES', [{ _id: 'drama' }]]]),
  FOR_YOU,
);
const sortedRequest = { ...unfilteredRequest, sort: { sortIndex: 1, sortType: 'rating' } };
const createPendingLoad = (request: typeof unfilteredRequest) => ({ request });
const createFailedLoad = (request: typeof unfilteredRequest) => ({ request, hasFailed: true });

test.each<[string, Partial<Parameters<typeof getNextListStep>[0]>, ReturnType<typeof getNextListStep>]>([
  ['loads titles into an empty list', { answeredRequest: undefined, hasTitles: false }, 'load'],
  ["doesn't load the same titles again", {}, 'keep'],
  [
    'keeps the requested titles while others are loading',
    { latestLoad: createPendingLoad(filteredRequest) },
    'keep',
  ],
  [
    'keeps the requested titles after a failed reload',
    { latestLoad: createFailedLoad(unfilteredRequest) },
    'keep',
  ],
  ["keeps the titles after the user's taste has changed", { answeredRequest: otherTasteRequest }, 'keep'],
  [
    "reloads an empty list after the user's taste has changed",
    { answeredRequest: otherTasteRequest, hasTitles: false },
    'load',
  ],
  ['replaces the titles after the filter has changed', { answeredRequest: filteredRequest }, 'load'],
  [
    'waits if the requested titles are already loading',
    { answeredRequest: filteredRequest, latestLoad: createPendingLoad(unfilteredRequest) },
    'wait',
  ],
  [
    "doesn't retry a failed sort automatically",
    { answeredRequest: sortedRequest, latestLoad: createFailedLoad(unfilteredRequest) },
    'give up',
  ],
  [
    'retries a failed sort when the user returns',
    { answeredRequest: sortedRequest, latestLoad: createFailedLoad(unfilteredRequest), shouldRetry: true },
    'load',
  ],
  [
    'loads the requested titles after a request with another filter failed',
    { answeredRequest: undefined, latestLoad: createFailedLoad(filteredRequest) },
    'load',
  ],
])('%s', (_case, situation, action) => {
  expect(
    getNextListStep({
      answeredRequest: unfilteredRequest,
      request: unfilteredRequest,
      hasTitles: true,
      shouldRetry: false,
      ...situation,
    }),
  ).toBe(action);
});

test.each([
  ['For You', FOR_YOU],
  ["a service's page", SERVICE_PAGE],
] as const)('on %s, `ignoreFilters` requests the same titles as clearing the filters', (_page, pageName) => {
  const stateBefore = getStateAfter([
    signInAction,
    ['SORT_DATA', { pageName, sortIndex: 1, sortType: 'rating' }],
    createFilterAction(
      { filterByMovies: true, is_subscribed: false, filterByGenres: [{ _id: 'drama', name: 'Drama' }] },
      pageName,
    ),
  ]);
  const payload = getEmptyFilter(getOnboardingData(stateBefore), pageName);
  const stateAfterClearing = rootReducers(stateBefore, { type: 'APPLY_REFINE_FILTER', payload });
  const service = { name: 'Lumora' };
  const requestIgnoringFilters = getListRequest(stateBefore, pageName, { service, ignoreFilters: true });
  expect(matchesRequest(requestIgnoringFilters, getListRequest(stateBefore, pageName, { service }))).toBe(
    false,
  );
  expect(
    matchesRequest(requestIgnoringFilters, getListRequest(stateAfterClearing, pageName, { service })),
  ).toBe(true);
});

test("requests a service's titles in all languages unless the user filters by language", () => {
  const getAllShows = vi.spyOn(corvidApi, 'getAllShows').mockResolvedValue({ error: {}, syserror: null });
  const preferenceActions: TestAction[] = [['UPDATE_SELECTED_LANGUAGES', [tamil]], userServicesAction];
  const service = { name: 'Lumora', listsShows: true };
  const getRequest = (...actions: TestAction[]) =>
    getListRequest(getStateAfter([...preferenceActions, ...actions]), SERVICE_PAGE, { service });
  const getSentQuery = () =>
    JSON.parse(JSON.stringify(getAllShows.mock.lastCall![0], (_key, value) => value ?? undefined));

  void fetchListPage({ ...getRequest(), refreshCount: 3 }, 2);
  expect(getSentQuery()).toEqual({ limit: 10, provider: 'Lumora', refresh: true, refreshCount: 3, page: 2 });

  // Unlike on For You, selecting the user's preferred language counts as a filter here.
  void fetchListPage(
    getRequest(createFilterAction({ filterByLanguages: [tamil], filterByShows: true }, SERVICE_PAGE)),
  );
  expect(getSentQuery()).toEqual({ limit: 10, provider: 'Lumora', language: 'Tamil', content_type: 'show' });
});
