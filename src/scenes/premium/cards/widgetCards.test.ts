import { expect, test } from 'vitest';
import { getCardCaption, getCardImage, getPlanBadge } from './widgetCards';

const film = { content_type: 'short_film', primary_language: { name: 'Tamil' } };
const createFilmOn = (name: string, from_user_subscription?: boolean) => ({
  ...film,
  where_to_watch: [{ provider: { name }, from_user_subscription }, { provider: { name: 'Dust' } }],
});

test.each([
  ["marks titles in the user's plan", { isIncluded: true, isSignedIn: true }, 'in your plan'],
  ["doesn't tell guests that a title is in their plan", { isIncluded: true, isSignedIn: false }, undefined],
  ['tells users which titles need another plan', { isIncluded: false, isSignedIn: true }, 'needs a plan'],
  ['tells guests which titles need a plan', { isIncluded: false, isSignedIn: false }, 'needs a plan'],
  [
    "shows no badge if the server doesn't say whether a plan is needed",
    { isIncluded: undefined, isSignedIn: true },
    undefined,
  ],
])('%s', (_case, { isIncluded, isSignedIn }, badge) => {
  expect(getPlanBadge(createFilmOn('ZEE5', isIncluded), isSignedIn)).toBe(badge);
});

test.each([
  ['the type and service', createFilmOn('ZEE5'), { withService: true }, 'short film • ZEE5'],
  ['only the type if there is no service', film, { withService: true }, 'short film'],
  ['the type and language', createFilmOn('ZEE5'), { withService: false }, 'short film • Tamil'],
  ['only the type if there is no language', { content_type: 'movie' }, { withService: false }, 'movie'],
])('the caption shows %s: $3', (_case, title, options, caption) => {
  expect(getCardCaption(title, options)).toBe(caption);
});

const titleWithImages = {
  videos_trailers: [{ thumbnail_url: 'still' }],
  backdrops: [{ url: 'backdrop' }],
  posters: ['poster'],
  backdrop_url: 'stadium',
};

test("uses a title's poster only if there is no wide image", () => {
  expect(getCardImage(titleWithImages, { isSports: false })).toBe('still');
  const titleWithPoster = { ...titleWithImages, videos_trailers: [{}], backdrops: [{}] };
  expect(getCardImage(titleWithPoster, { isSports: false })).toBe('poster');
});

test("doesn't use trailer images for sports", () =>
  expect(getCardImage(titleWithImages, { isSports: true })).toBe('backdrop'));

test('uses `backdrop_url` only for sports', () => {
  expect(getCardImage({ backdrop_url: 'stadium' }, { isSports: true })).toBe('stadium');
  expect(getCardImage({ backdrop_url: 'stadium' }, { isSports: false })).toBeUndefined();
});
