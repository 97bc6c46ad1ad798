import { expect, test } from 'vitest';
import { preferencesAtStart } from '@/store/shared/preferencesStart';
import { tasteRequest } from './forYouRequest';

test.each([
  ['at first', undefined, true, true],
  ['once they have turned it off', false, true, false],
  ['for a guest', undefined, false, false],
])('titles of the own services %s', (_when, is_subscribed, isSignedIn, expected) => {
  const { refine } = preferencesAtStart;
  const forYou = { ...refine.forYou, filter: { ...refine.forYou.filter, is_subscribed } };
  const state = { ...preferencesAtStart, refine: { ...refine, forYou } };
  expect(tasteRequest(state, { isSignedIn, page: 2 }).is_subscribed).toBe(expected);
});
