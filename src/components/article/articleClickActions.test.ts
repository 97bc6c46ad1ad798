import { expect, test } from 'vitest';
import { getArticleClickAction, getArticleClickLocation } from './articleClickActions';

test.each([
  ['news', 'NewsDetails', 'no event'],
  ['reviews', 'NewsDetails', 'review_click'],
  ['interviews', 'InterviewDetails', 'interview_click'],
  ['interview', 'InterviewDetails', 'listicle_click'],
  // This kind is unknown, even though every JavaScript object has a property with this name.
  ['constructor', 'NewsDetails', 'listicle_click'],
])('a tap on an article of kind "%s" opens %s and logs %s', (kind, expectedRoute, expectedEvent) => {
  const { route, event = 'no event' } = getArticleClickAction(kind);
  expect([route, event]).toEqual([expectedRoute, expectedEvent]);
});

test('the location of a tap is the Home widget that led to the list, or else the list itself', () => {
  expect(getArticleClickLocation('interviews', 'Top Picks')).toBe('homeScreen_seeall_top_picks');
  expect(getArticleClickLocation('Strimzo Lists')).toBe('homeScreen_seeall_strimzo lists');
});
