import { expect, test, vi } from 'vitest';
import { corvidApi } from '@/api/corvidApi';
import { SCREENS } from '@/constants/screens';
import { rootReducers, type RootState } from '@/store/rootReducers';
import { getOnboardingData } from '@/store/selectors';
import { noFilter } from './filterPayload';
import { askFor, fits, listRequest, stepOf } from './listRequest';

const { FOR_YOU, FOR_YOU_SHOWS_AND_MOVIES: SERVICE } = SCREENS;
type Event = [type: string, payload: unknown];
const after = (events: Event[]) =>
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
const ownServices: Event = ['UPDATE_SELECTED_PROVIDERS', [zee]];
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
    [signIn, ownServices, filter({ filterByMyProviders: true })],
    { content_type: 'provider', providersRefine: 'z' },
  ],
  [
    '"My Providers" of somebody who has gone',
    [ownServices, filter({ filterByMyProviders: true })],
    { isRefine: false, providersRefine: '' },
  ],
])('requests the right For You titles for %s', (_who, events, params) => {
  expect(listRequest(after(events), FOR_YOU).params).toMatchObject(params);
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
  const asked = listRequest(after(before), FOR_YOU);
  expect(fits(asked, listRequest(after([...before, ...change]), FOR_YOU))).toBe(stillFit);
});

const plain = listRequest(after([]), FOR_YOU);
const narrowed = listRequest(after([drama]), FOR_YOU);
const otherTaste = listRequest(after([['UPDATE_SELECTED_GENRES', [{ _id: 'drama' }]]]), FOR_YOU);
const byRating = { ...plain, sort: { sortIndex: 1, sortType: 'rating' } };
const coming = (request: typeof plain) => ({ request });
const failed = (request: typeof plain) => ({ request, hasFailed: true });

test.each<[string, Partial<Parameters<typeof stepOf>[0]>, ReturnType<typeof stepOf>]>([
  ['without titles', { asked: undefined, hasTitles: false }, 'load'],
  ['with the right titles', {}, 'keep'],
  ['with the right titles, and others on their way', { load: coming(narrowed) }, 'keep'],
  ['with the right titles, of which no newer ones could be had', { load: failed(plain) }, 'keep'],
  ['with titles of another taste', { asked: otherTaste }, 'keep'],
  ['that is right for another taste, and empty', { asked: otherTaste, hasTitles: false }, 'load'],
  ['with titles of another filter', { asked: narrowed }, 'load'],
  [
    'with titles of another filter, and the right ones on their way',
    { asked: narrowed, load: coming(plain) },
    'wait',
  ],
  ['in another order, when this one cannot be had', { asked: byRating, load: failed(plain) }, 'give up'],
  [
    'that could not be had, for somebody who comes back',
    { asked: byRating, load: failed(plain), isNew: true },
    'load',
  ],
  ['after which another one could not be had', { asked: undefined, load: failed(narrowed) }, 'load'],
])('finds the next step for a list %s', (_which, situation, step) => {
  expect(stepOf({ asked: plain, request: plain, hasTitles: true, isNew: false, ...situation })).toBe(step);
});

test.each([
  ['For You', FOR_YOU],
  ['a service', SERVICE],
] as const)('requests the whole list of %s as if its filters were cleared', (_page, pageName) => {
  const before = after([
    signIn,
    ['SORT_DATA', { pageName, sortIndex: 1, sortType: 'rating' }],
    filter(
      { filterByMovies: true, is_subscribed: false, filterByGenres: [{ _id: 'drama', name: 'Drama' }] },
      pageName,
    ),
  ]);
  const payload = noFilter(getOnboardingData(before), pageName);
  const cleared = rootReducers(before, { type: 'APPLY_REFINE_FILTER', payload });
  const whole = listRequest(before, pageName, { name: 'Lumora' }, true);
  expect(fits(whole, listRequest(before, pageName, { name: 'Lumora' }))).toBe(false);
  expect(fits(whole, listRequest(cleared, pageName, { name: 'Lumora' }))).toBe(true);
});

test("requests a service's titles in all languages, and further pages like the first", () => {
  const ask = vi.spyOn(corvidApi, 'getAllShows').mockResolvedValue({ error: {}, syserror: null });
  const prefers: Event[] = [['UPDATE_SELECTED_LANGUAGES', [tamil]], ownServices];
  const shows = { name: 'Lumora', isAboutShows: true };
  const request = (...events: Event[]) => listRequest(after([...prefers, ...events]), SERVICE, shows);
  const sent = () => JSON.parse(JSON.stringify(ask.mock.lastCall![0], (_key, value) => value ?? undefined));

  void askFor({ ...request(), refreshCount: 3 }, 2);
  expect(sent()).toEqual({ limit: 10, provider: 'Lumora', refresh: true, refreshCount: 3, page: 2 });

  // Here, the user's own language is a filter like any other.
  void askFor(request(filter({ filterByLanguages: [tamil], filterByShows: true }, SERVICE)));
  expect(sent()).toEqual({ limit: 10, provider: 'Lumora', language: 'Tamil', content_type: 'show' });
});
