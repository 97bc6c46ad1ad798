import { expect, test, vi } from 'vitest';
import { corvidApi } from '@/api/corvidApi';
import { SCREENS } from '@/constants/screens';
import { rootReducers, type RootState } from '@/store/rootReducers';
import { getOnboardingData } from '@/store/selectors';
import { getEmptyFilter } from './filterPayload';
import { fetchListPage, matchesRequest, getListRequest, getNextAction } from './listRequest';

const { FOR_YOU, FOR_YOU_SHOWS_AND_MOVIES: SERVICE } = SCREENS;
type Event = [type: string, payload: unknown];
const getStateAfter = (events: Event[]) =>
  events.reduce(
    (state: RootState, [type, payload]) => rootReducers(state, { type, payload }),
    rootReducers(undefined, { type: '' }),
  );

const zee = { _id: 'z', provider: 'ZEE5' };
const tamil = { strimzo_id: 'ta', language: 'Tamil' };
const createFilterEvent = (choices: object, pageName: string = FOR_YOU): Event => [
  'APPLY_REFINE_FILTER',
  { pageName, ...choices },
];
const signInEvent: Event = ['ON_SUCCESS_LOGIN', { userId: 'kx-7' }];
const userServicesEvent: Event = ['UPDATE_SELECTED_PROVIDERS', [zee]];
const genres = { filterByGenres: [{ _id: 'drama', name: 'Drama' }] };
const dramaFilter = createFilterEvent(genres);
const planAndDramaFilter = createFilterEvent({ ...genres, is_subscribed: true });

test.each<[string, Event[], object]>([
  ['a guest', [], { is_subscribed: false, isRefine: false }],
  ['a signed-in user', [signInEvent], { is_subscribed: true, isRefine: false }],
  [
    'a user who has turned off "My Subscription"',
    [signInEvent, createFilterEvent({ is_subscribed: false })],
    { is_subscribed: false },
  ],
  [
    'a user who filters',
    [signInEvent, dramaFilter],
    { is_subscribed: false, isRefine: true, genresRefine: 'drama' },
  ],
  [
    'a user who has removed the filter',
    [signInEvent, dramaFilter, createFilterEvent({})],
    { is_subscribed: true, isRefine: false },
  ],
  [
    '"My Subscription" together with a filter',
    [signInEvent, planAndDramaFilter],
    { is_subscribed: true, isRefine: true },
  ],
  [
    'ticked services, which turn off "My Subscription"',
    [signInEvent, createFilterEvent({ filterByStreamingServices: [zee] })],
    { is_subscribed: false, isRefine: true, providersRefine: 'z' },
  ],
  [
    'ticked prices, which turn off "My Subscription"',
    [signInEvent, createFilterEvent({ filterByPrices: [{ id: 1, title: 'Free', value: 'free' }] })],
    { is_subscribed: false, isRefine: true, price: 'free' },
  ],
  [
    'another pill',
    [signInEvent, createFilterEvent({ filterByMovies: true })],
    { is_subscribed: false, content_type: 'movie' },
  ],
  [
    '"My Providers"',
    [signInEvent, userServicesEvent, createFilterEvent({ filterByMyProviders: true })],
    { content_type: 'provider', providersRefine: 'z' },
  ],
  [
    '"My Providers" after the user has signed out',
    [userServicesEvent, createFilterEvent({ filterByMyProviders: true })],
    { isRefine: false, providersRefine: '' },
  ],
])('requests the right For You titles for %s', (_case, events, params) => {
  expect(getListRequest(getStateAfter(events), FOR_YOU).params).toMatchObject(params);
});

const createPlansEvent = (...codes: string[]): Event => [
  'SAVE_MY_SUBSCRIPTION_PLANS',
  codes.map((plan_code) => ({ plan_code })),
];
const premiumUserEvent: Event = ['SET_PREMIUM_USER', { isPremiumUser: true }];

test.each<[string, Event[], Event[], boolean]>([
  ['a filter', [], [dramaFilter], false],
  ['a filter that is removed again', [], [dramaFilter, createFilterEvent({})], true],
  ['a sort', [], [['SORT_DATA', { pageName: FOR_YOU, sortIndex: 1, sortType: 'rating' }]], false],
  [
    'a sort on another page',
    [],
    [['SORT_DATA', { pageName: SERVICE, sortIndex: 1, sortType: 'upcoming' }]],
    true,
  ],
  ['a change of languages', [], [['UPDATE_SELECTED_LANGUAGES', [tamil]]], false],
  ['a sign-in', [], [signInEvent], false],
  ['a purchase', [signInEvent], [premiumUserEvent, createPlansEvent('gold')], false],
  [
    'the purchase of a second plan',
    [signInEvent, premiumUserEvent, createPlansEvent('gold')],
    [createPlansEvent('gold', 'sports')],
    false,
  ],
  [
    'the late arrival of a plan code that the server knew',
    [signInEvent, premiumUserEvent],
    [createPlansEvent('gold')],
    true,
  ],
  [
    'a purchase that the list does not depend on',
    [signInEvent, dramaFilter, createFilterEvent({ is_subscribed: false })],
    [createPlansEvent('gold')],
    true,
  ],
])('tells whether the titles still match after %s: $3', (_case, stateBefore, change, isMatch) => {
  const answeredRequest = getListRequest(getStateAfter(stateBefore), FOR_YOU);
  expect(
    matchesRequest(answeredRequest, getListRequest(getStateAfter([...stateBefore, ...change]), FOR_YOU)),
  ).toBe(isMatch);
});

const plainRequest = getListRequest(getStateAfter([]), FOR_YOU);
const filteredRequest = getListRequest(getStateAfter([dramaFilter]), FOR_YOU);
const otherTasteRequest = getListRequest(
  getStateAfter([['UPDATE_SELECTED_GENRES', [{ _id: 'drama' }]]]),
  FOR_YOU,
);
const sortedRequest = { ...plainRequest, sort: { sortIndex: 1, sortType: 'rating' } };
const createPendingLoad = (request: typeof plainRequest) => ({ request });
const createFailedLoad = (request: typeof plainRequest) => ({ request, hasFailed: true });

test.each<[string, Partial<Parameters<typeof getNextAction>[0]>, ReturnType<typeof getNextAction>]>([
  ['without titles', { answeredRequest: undefined, hasTitles: false }, 'load'],
  ['with the right titles', {}, 'keep'],
  ['with the right titles, while others are loading', { load: createPendingLoad(filteredRequest) }, 'keep'],
  ['with the right titles, after a failed reload', { load: createFailedLoad(plainRequest) }, 'keep'],
  ['with titles for another taste', { answeredRequest: otherTasteRequest }, 'keep'],
  ['that is empty for another taste', { answeredRequest: otherTasteRequest, hasTitles: false }, 'load'],
  ['with titles for another filter', { answeredRequest: filteredRequest }, 'load'],
  [
    'with titles for another filter, while the right ones are loading',
    { answeredRequest: filteredRequest, load: createPendingLoad(plainRequest) },
    'wait',
  ],
  [
    'in the old order, after a failed sort',
    { answeredRequest: sortedRequest, load: createFailedLoad(plainRequest) },
    'give up',
  ],
  [
    'in the old order, when the user returns after a failed sort',
    { answeredRequest: sortedRequest, load: createFailedLoad(plainRequest), isNew: true },
    'load',
  ],
  [
    'without titles, after another request has failed',
    { answeredRequest: undefined, load: createFailedLoad(filteredRequest) },
    'load',
  ],
])('decides what to do with a list %s: $2', (_case, situation, action) => {
  expect(
    getNextAction({
      answeredRequest: plainRequest,
      request: plainRequest,
      hasTitles: true,
      isNew: false,
      ...situation,
    }),
  ).toBe(action);
});

test.each([
  ['For You', FOR_YOU],
  ['a service', SERVICE],
] as const)(
  'requests the unfiltered list of %s as if the user had cleared its filters',
  (_page, pageName) => {
    const stateBefore = getStateAfter([
      signInEvent,
      ['SORT_DATA', { pageName, sortIndex: 1, sortType: 'rating' }],
      createFilterEvent(
        { filterByMovies: true, is_subscribed: false, filterByGenres: [{ _id: 'drama', name: 'Drama' }] },
        pageName,
      ),
    ]);
    const payload = getEmptyFilter(getOnboardingData(stateBefore), pageName);
    const stateAfterClearing = rootReducers(stateBefore, { type: 'APPLY_REFINE_FILTER', payload });
    const fullListRequest = getListRequest(stateBefore, pageName, { name: 'Lumora' }, true);
    expect(matchesRequest(fullListRequest, getListRequest(stateBefore, pageName, { name: 'Lumora' }))).toBe(
      false,
    );
    expect(
      matchesRequest(fullListRequest, getListRequest(stateAfterClearing, pageName, { name: 'Lumora' })),
    ).toBe(true);
  },
);

test("requests a service's titles in all languages, unless the user filters by language", () => {
  const getAllShows = vi.spyOn(corvidApi, 'getAllShows').mockResolvedValue({ error: {}, syserror: null });
  const preferenceEvents: Event[] = [['UPDATE_SELECTED_LANGUAGES', [tamil]], userServicesEvent];
  const service = { name: 'Lumora', isAboutShows: true };
  const getRequest = (...events: Event[]) =>
    getListRequest(getStateAfter([...preferenceEvents, ...events]), SERVICE, service);
  const getSentQuery = () =>
    JSON.parse(JSON.stringify(getAllShows.mock.lastCall![0], (_key, value) => value ?? undefined));

  void fetchListPage({ ...getRequest(), refreshCount: 3 }, 2);
  expect(getSentQuery()).toEqual({ limit: 10, provider: 'Lumora', refresh: true, refreshCount: 3, page: 2 });

  // Here, the user's own language is a filter like any other.
  void fetchListPage(
    getRequest(createFilterEvent({ filterByLanguages: [tamil], filterByShows: true }, SERVICE)),
  );
  expect(getSentQuery()).toEqual({ limit: 10, provider: 'Lumora', language: 'Tamil', content_type: 'show' });
});
