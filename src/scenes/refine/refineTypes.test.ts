import { expect, test } from 'vitest';
import { onBoardingReducer } from '@/store/reducers/onboarding';
import { getRefineOptions } from './refineTypes';

const serviceOptions = ['ZEE5', 'SonyLIV', 'Lumora'].map((provider) => ({
  _id: provider,
  strimzo_id: provider,
  provider,
}));

test.each([
  [
    'the recommended services on For You',
    'ForYou',
    'postonboarding',
    ['Lumora', 'unknown', 'ZEE5'],
    ['Lumora', 'ZEE5'],
  ],
  [
    'all services if there are no recommendations',
    'ForYou',
    'postonboarding',
    [],
    ['ZEE5', 'SonyLIV', 'Lumora'],
  ],
  ['all services during onboarding', 'ForYou', 'onboarding', ['Lumora'], ['ZEE5', 'SonyLIV', 'Lumora']],
  ['all services on other pages', 'New', 'postonboarding', ['Lumora'], ['ZEE5', 'SonyLIV', 'Lumora']],
])('offers %s', (_case, pageName, onBoardingType, providerFromRecommendation, expected) => {
  const state = onBoardingReducer(undefined, { type: '' });
  const services = { data: serviceOptions, onBoardingType, providerFromRecommendation };
  const options = getRefineOptions('Streaming Services', pageName, state.refine.forYou, state, services);
  expect(options.map(({ title }) => title)).toEqual(expected);
});
