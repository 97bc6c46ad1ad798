import { expect, test } from 'vitest';
import { onBoardingReducer } from '@/store/reducers/onboarding';
import { providerTitlesQuery } from './providerTitlesQuery';

const events = [
  { type: 'UPDATE_SELECTED_LANGUAGES', payload: [{ language: 'Hindi' }, { language: 'Tamil' }] },
  { type: 'SORT_DATA', payload: { pageName: 'Providers', sortIndex: 1, sortType: 'upcoming' } },
];
const state = events.reduce<ReturnType<typeof onBoardingReducer> | undefined>(
  (before, event) => onBoardingReducer(before, event as never),
  undefined,
)!;

test.each([
  ['a visit begins', { hasAllLanguages: true }, { language: null }],
  ['a visit goes on', { hasAllLanguages: true, page: 2, refreshCount: 0 }, { language: null, page: 2 }],
  [
    'a refreshed list goes on',
    { hasAllLanguages: false, page: 2, refreshCount: 3 },
    { language: 'Hindi,Tamil', page: 2, refresh: true, refreshCount: 3 },
  ],
])('%s', (_when, wish, expected) => {
  expect(providerTitlesQuery(state, 'ZEE5', wish)).toEqual({
    limit: 10,
    provider: 'ZEE5',
    release_status: 'upcoming',
    genre: null,
    ...expected,
  });
});
