import { expect, test } from 'vitest';
import { getCardCaption, getCardImage, getPlanBadge } from './widgetCards';

const film = { content_type: 'short_film', primary_language: { name: 'Tamil' } };
const createFilmOn = (name: string, from_user_subscription?: boolean) => ({
  ...film,
  where_to_watch: [{ provider: { name }, from_user_subscription }, { provider: { name: 'Dust' } }],
});

test.each([
  ["marks titles in the user's plan", true, true, 'in your plan'],
  ["shows no badge for titles in a guest's plan", true, false, undefined],
  ['tells users which titles need another plan', false, true, 'needs a plan'],
  ['tells guests which titles need a plan', false, false, 'needs a plan'],
  ["shows no badge if the server doesn't say whether a plan is needed", undefined, true, undefined],
])('%s', (_case, isIncluded, isSignedIn, badge) => {
  expect(getPlanBadge(createFilmOn('ZEE5', isIncluded), isSignedIn)).toBe(badge);
});

test.each([
  ['with its service', createFilmOn('ZEE5'), true, 'short film • ZEE5'],
  ['without a service', film, true, 'short film'],
  ['with its language', createFilmOn('ZEE5'), false, 'short film • Tamil'],
  ['without a language', { content_type: 'movie' }, false, 'movie'],
])('returns the caption of a title %s: $3', (_case, title, withService, caption) => {
  expect(getCardCaption(title, withService)).toBe(caption);
});

test('prefers wide images to posters, but ignores the trailers of sports and uses their `backdrop_url` last', () => {
  const title = {
    videos_trailers: [{ thumbnail_url: 'still' }],
    backdrops: [{ url: 'backdrop' }],
    posters: ['poster'],
    backdrop_url: 'stadium',
  };
  expect(getCardImage(title, false)).toBe('still');
  expect(getCardImage(title, true)).toBe('backdrop');
  expect(getCardImage({ ...title, videos_trailers: [{}], backdrops: [{}] }, false)).toBe('poster');
  expect(getCardImage({ backdrop_url: 'stadium' }, true)).toBe('stadium');
  expect(getCardImage({ backdrop_url: 'stadium' }, false)).toBeUndefined();
});
