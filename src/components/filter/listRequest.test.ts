import { expect, test, vi } from 'vitest';
import { corvidApi } from '@/api/corvidApi';
import { SCREENS } from '@/constants/screens';
import { rootReducers, type RootState } from '@/store/rootReducers';
import { getOnboardingData } from '@/store/selectors';
import { getEmptyFilter } from './filterPayload';
import { fetchListPage, matchesRequest, getListRequest, getNextStep } from './listRequest';

const { FOR_YOU, FOR_YOU_SHOWS_AND_MOVIES: SERVICE } = SCREENS;
type Event = [type: string, payload: unknown];
const stateAfter = (events: Event[]) =>
  events.reduce(
    (state: RootState, [type, payload]) => rootReducers(state, { type, payload }),
    rootReducers(undefined, { type: '' }),
  );

const zee = { _id: 'z', provider: 'ZEE5' };
const tamil = { strimzo_id: 'ta', language: 'Tamil' };
const filter = (choices: object, pageName: string = FOR_YOU): Event => [
  'APPLY_REFINE_FILTER',
  { pageName, ...choices },
];
const signIn: Event = ['ON_SUCCESS_LOGIN', { userId: 'kx-7' }];
const userServices: Event = ['UPDATE_SELECTED_PROVIDERS', [zee]];
const genres = { filterByGenres: [{ _id: 'drama', name: 'Drama' }] };
const drama = filter(genres);
const planAndDrama = filter({ ...genres, is_subscribed: true });

test.each<[string, Event[], object]>([
  ['a guest', [], { is_subscribed: false, isRefine: false }],
  ['somebody signed in', [signIn], { is_subscribed: true, isRefine: false }],
  ['"My Subscription" turned off', [signIn, filter({ is_subscribed: false })], { is_subscribed: false }],
  ['a filter', [signIn, drama], { is_subscribed: false, isRefine: true, genresRefine: 'drama' }],
  ['a filter that is gone again', [signIn, drama, filter({})], { is_subscribed: true, isRefine: false }],
  [
    '"My Subscription" tapped beside a filter',
    [signIn, planAndDrama],
    { is_subscribed: true, isRefine: true },
  ],
  [
    'services ticked beside it',
    [signIn, filter({ filterByStreamingServices: [zee] })],
    { is_subscribed: false, isRefine: true, providersRefine: 'z' },
  ],
  [
    'prices ticked beside it',
    [signIn, filter({ filterByPrices: [{ id: 1, title: 'Free', value: 'free' }] })],
    { is_subscribed: false, isRefine: true, price: 'free' },
  ],
  [
    'another pill',
    [signIn, filter({ filterByMovies: true })],
    { is_subscribed: false, content_type: 'movie' },
  ],
  [
    '"My Providers"',
    [signIn, userServices, filter({ filterByMyProviders: true })],
    { content_type: 'provider', providersRefine: 'z' },
  ],
  [
    '"My Providers" of somebody who has gone',
    [userServices, filter({ filterByMyProviders: true })],
    { isRefine: false, providersRefine: '' },
  ],
])('requests the right For You titles for %s', (_who, events, params) => {
  expect(getListRequest(stateAfter(events), FOR_YOU).params).toMatchObject(params);
});

const plan = (...codes: string[]): Event => [
  'SAVE_MY_SUBSCRIPTION_PLANS',
  codes.map((plan_code) => ({ plan_code })),
];
const hasPlan: Event = ['SET_PREMIUM_USER', { isPremiumUser: true }];

test.each<[string, Event[], Event[], boolean]>([
  ['a filter', [], [drama], false],
  ['a filter that is gone again', [], [drama, filter({})], true],
  ['a sort', [], [['SORT_DATA', { pageName: FOR_YOU, sortIndex: 1, sortType: 'rating' }]], false],
  ['a sort elsewhere', [], [['SORT_DATA', { pageName: SERVICE, sortIndex: 1, sortType: 'upcoming' }]], true],
  ['other languages', [], [['UPDATE_SELECTED_LANGUAGES', [tamil]]], false],
  ['a sign-in', [], [signIn], false],
  ['a plan', [signIn], [hasPlan, plan('gold')], false],
  ['another plan', [signIn, hasPlan, plan('gold')], [plan('gold', 'sports')], false],
  ['the name of a plan that was there all along', [signIn, hasPlan], [plan('gold')], true],
  ['a plan beside other titles', [signIn, drama, filter({ is_subscribed: false })], [plan('gold')], true],
])('checks whether titles still fit after %s', (_what, before, change, stillFit) => {
  const asked = getListRequest(stateAfter(before), FOR_YOU);
  expect(matchesRequest(asked, getListRequest(stateAfter([...before, ...change]), FOR_YOU))).toBe(stillFit);
});

const plain = getListRequest(stateAfter([]), FOR_YOU);
const filteredRequest = getListRequest(stateAfter([drama]), FOR_YOU);
const otherTaste = getListRequest(stateAfter([['UPDATE_SELECTED_GENRES', [{ _id: 'drama' }]]]), FOR_YOU);
const byRating = { ...plain, sort: { sortIndex: 1, sortType: 'rating' } };
const pendingLoad = (request: typeof plain) => ({ request });
const failedLoad = (request: typeof plain) => ({ request, hasFailed: true });

test.each<[string, Partial<Parameters<typeof getNextStep>[0]>, ReturnType<typeof getNextStep>]>([
  ['without titles', { asked: undefined, hasTitles: false }, 'load'],
  ['with the right titles', {}, 'keep'],
  ['with the right titles, and others on their way', { load: pendingLoad(filteredRequest) }, 'keep'],
  ['with the right titles, of which no newer ones could be had', { load: failedLoad(plain) }, 'keep'],
  ['with titles of another taste', { asked: otherTaste }, 'keep'],
  ['that is right for another taste, and empty', { asked: otherTaste, hasTitles: false }, 'load'],
  ['with titles of another filter', { asked: filteredRequest }, 'load'],
  [
    'with titles of another filter, and the right ones on their way',
    { asked: filteredRequest, load: pendingLoad(plain) },
    'wait',
  ],
  ['in another order, when this one cannot be had', { asked: byRating, load: failedLoad(plain) }, 'give up'],
  [
    'that could not be had, for somebody who comes back',
    { asked: byRating, load: failedLoad(plain), isNew: true },
    'load',
  ],
  [
    'after which another one could not be had',
    { asked: undefined, load: failedLoad(filteredRequest) },
    'load',
  ],
])('finds the next step for a list %s', (_which, situation, step) => {
  expect(getNextStep({ asked: plain, request: plain, hasTitles: true, isNew: false, ...situation })).toBe(
    step,
  );
});

test.each([
  ['For You', FOR_YOU],
  ['a service', SERVICE],
] as const)('requests the whole list of %s as if its filters were cleared', (_page, pageName) => {
  const before = stateAfter([
    signIn,
    ['SORT_DATA', { pageName, sortIndex: 1, sortType: 'rating' }],
    filter(
      { filterByMovies: true, is_subscribed: false, filterByGenres: [{ _id: 'drama', name: 'Drama' }] },
      pageName,
    ),
  ]);
  const payload = getEmptyFilter(getOnboardingData(before), pageName);
  const cleared = rootReducers(before, { type: 'APPLY_REFINE_FILTER', payload });
  const whole = getListRequest(before, pageName, { name: 'Lumora' }, true);
  expect(matchesRequest(whole, getListRequest(before, pageName, { name: 'Lumora' }))).toBe(false);
  expect(matchesRequest(whole, getListRequest(cleared, pageName, { name: 'Lumora' }))).toBe(true);
});

test("requests a service's titles in all languages, and further pages like the first", () => {
  const ask = vi.spyOn(corvidApi, 'getAllShows').mockResolvedValue({ error: {}, syserror: null });
  const prefers: Event[] = [['UPDATE_SELECTED_LANGUAGES', [tamil]], userServices];
  const shows = { name: 'Lumora', isAboutShows: true };
  const request = (...events: Event[]) => getListRequest(stateAfter([...prefers, ...events]), SERVICE, shows);
  const sent = () => JSON.parse(JSON.stringify(ask.mock.lastCall![0], (_key, value) => value ?? undefined));

  void fetchListPage({ ...request(), refreshCount: 3 }, 2);
  expect(sent()).toEqual({ limit: 10, provider: 'Lumora', refresh: true, refreshCount: 3, page: 2 });

  // Here, the user's own language is a filter like any other.
  void fetchListPage(request(filter({ filterByLanguages: [tamil], filterByShows: true }, SERVICE)));
  expect(sent()).toEqual({ limit: 10, provider: 'Lumora', language: 'Tamil', content_type: 'show' });
});
