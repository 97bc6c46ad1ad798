import { expect, test } from 'vitest';
import { onBoardingReducer } from '@/store/reducers/onboarding';
import { providerTitlesQuery } from './providerTitlesQuery';

const events = [
  { type: 'UPDATE_SELECTED_LANGUAGES', payload: [{ language: 'Hindi' }] },
  { type: 'UPDATE_SELECTED_GENRES', payload: [{ name: 'Drama' }] },
  { type: 'SORT_DATA', payload: { pageName: 'Providers', sortIndex: 1, sortType: 'upcoming' } },
];
const state = events.reduce<ReturnType<typeof onBoardingReducer> | undefined>(
  (before, event) => onBoardingReducer(before, event as never),
  undefined,
)!;

test.each([
  ['a visit begins', {}, {}],
  ['a visit goes on', { page: 2, refreshCount: 0 }, { page: 2 }],
  ['a refreshed list goes on', { page: 2, refreshCount: 3 }, { page: 2, refresh: true, refreshCount: 3 }],
])('%s with all languages and genres', (_when, wish, expected) => {
  expect(providerTitlesQuery(state, 'ZEE5', wish)).toEqual({
    limit: 10,
    provider: 'ZEE5',
    release_status: 'upcoming',
    ...expected,
  });
});
