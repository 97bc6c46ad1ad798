import { expect, test } from 'vitest';
import { cardFacts, cardPicture, getPlanBadge } from './widgetCards';

const film = { content_type: 'short_film', primary_language: { name: 'Tamil' } };
const offeredBy = (name: string, from_user_subscription?: boolean) => ({
  ...film,
  where_to_watch: [{ provider: { name }, from_user_subscription }, { provider: { name: 'Dust' } }],
});

test.each([
  ['in the person’s plan', true, true, 'in your plan'],
  ['in a plan, seen by a guest', true, false, undefined],
  ['in a plan of others', false, true, 'needs a plan'],
  ['in a plan of others, seen by a guest', false, false, 'needs a plan'],
  ['in no plan', undefined, true, undefined],
])('returns the plan mark of a title %s', (_where, isIncluded, isSignedIn, mark) => {
  expect(getPlanBadge(offeredBy('ZEE5', isIncluded), isSignedIn)).toBe(mark);
});

test.each([
  ['with its service', offeredBy('ZEE5'), true, 'short film • ZEE5'],
  ['that no service has', film, true, 'short film'],
  ['with its language', offeredBy('ZEE5'), false, 'short film • Tamil'],
  ['without a language', { content_type: 'movie' }, false, 'movie'],
])('describes a title %s', (_what, title, withService, facts) => {
  expect(cardFacts(title, withService)).toBe(facts);
});

test('picks the best wide picture for a card', () => {
  const all = {
    videos_trailers: [{ thumbnail_url: 'still' }],
    backdrops: [{ url: 'backdrop' }],
    posters: ['poster'],
    backdrop_url: 'stadium',
  };
  expect(cardPicture(all, false)).toBe('still');
  expect(cardPicture(all, true)).toBe('backdrop');
  expect(cardPicture({ ...all, videos_trailers: [{}], backdrops: [{}] }, false)).toBe('poster');
  expect(cardPicture({ backdrop_url: 'stadium' }, true)).toBe('stadium');
  expect(cardPicture({ backdrop_url: 'stadium' }, false)).toBeUndefined();
});
