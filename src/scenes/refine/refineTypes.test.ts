import { expect, test } from 'vitest';
import { onBoardingReducer } from '@/store/reducers/onboarding';
import { getChoices } from './refineTypes';

const data = ['ZEE5', 'SonyLIV', 'Lumora'].map((provider) => ({
  _id: provider,
  strimzo_id: provider,
  provider,
}));

test.each([
  ['by their taste', 'ForYou', 'postonboarding', ['Lumora', 'gone', 'ZEE5'], ['Lumora', 'ZEE5']],
  ['without a taste', 'ForYou', 'postonboarding', [], ['ZEE5', 'SonyLIV', 'Lumora']],
  ['before they tell it', 'ForYou', 'onboarding', ['Lumora'], ['ZEE5', 'SonyLIV', 'Lumora']],
  ['elsewhere', 'New', 'postonboarding', ['Lumora'], ['ZEE5', 'SonyLIV', 'Lumora']],
])('offers services to users %s', (_when, pageName, onBoardingType, providerFromRecommendation, offered) => {
  const state = onBoardingReducer(undefined, { type: '' });
  const services = { data, onBoardingType, providerFromRecommendation };
  const choices = getChoices('Streaming Services', pageName, state.refine.forYou, state, services);
  expect(choices.map(({ title }) => title)).toEqual(offered);
});
