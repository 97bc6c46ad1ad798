import { expect, test } from 'vitest';
import { onBoardingReducer } from '@/store/reducers/onboarding';
import { getRefineOptions } from './refineTypes';

const ALL_SERVICES = ['ZEE5', 'SonyLIV', 'Lumora'];
const serviceOptions = ALL_SERVICES.map((provider) => ({
  _id: provider,
  strimzo_id: provider,
  provider,
}));

function getOfferedServices(pageName: string, onBoardingType: string, recommendedServices: string[]) {
  const state = onBoardingReducer(undefined, { type: '' });
  const services = {
    data: serviceOptions,
    onBoardingType,
    providerFromRecommendation: recommendedServices,
  };
  return getRefineOptions('Streaming Services', pageName, state, services).map(({ title }) => title);
}

test('offers the services that the For You recommendations are based on, in the same order', () =>
  expect(getOfferedServices('ForYou', 'postonboarding', ['Lumora', 'unknown', 'ZEE5'])).toEqual([
    'Lumora',
    'ZEE5',
  ]));

test.each([
  ["if the For You recommendations aren't based on any", 'ForYou', 'postonboarding', []],
  ['for recommendations of the type "onboarding"', 'ForYou', 'onboarding', ['Lumora']],
  ['on other pages', 'New', 'postonboarding', ['Lumora']],
])('offers all services %s', (_case, pageName, onBoardingType, recommendedServices) =>
  expect(getOfferedServices(pageName, onBoardingType, recommendedServices)).toEqual(ALL_SERVICES),
);
