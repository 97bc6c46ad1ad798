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
    'the services that the For You recommendations are based on, in that order',
    'ForYou',
    'postonboarding',
    ['Lumora', 'unknown', 'ZEE5'],
    ['Lumora', 'ZEE5'],
  ],
  [
    'all services if the For You recommendations are based on none',
    'ForYou',
    'postonboarding',
    [],
    ['ZEE5', 'SonyLIV', 'Lumora'],
  ],
  [
    'all services for recommendations of the type "onboarding"',
    'ForYou',
    'onboarding',
    ['Lumora'],
    ['ZEE5', 'SonyLIV', 'Lumora'],
  ],
  ['all services on other pages', 'New', 'postonboarding', ['Lumora'], ['ZEE5', 'SonyLIV', 'Lumora']],
])('offers %s', (_case, pageName, onBoardingType, providerFromRecommendation, expected) => {
  const state = onBoardingReducer(undefined, { type: '' });
  const services = { data: serviceOptions, onBoardingType, providerFromRecommendation };
  const options = getRefineOptions('Streaming Services', pageName, state.refine.forYou, state, services);
  expect(options.map(({ title }) => title)).toEqual(expected);
});
