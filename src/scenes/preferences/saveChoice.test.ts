import { expect, test } from 'vitest';
import { saveDeckRating } from '@/context-store/deckRatings';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { restoreAppState } from '@/context-store/restoreAppState';
import { saveChoice } from './saveChoice';

const createGenre = (_id: string) => ({ _id, name: _id });

const createFilm = (_id: string) => ({ _id, content_type: 'movie' });

test.each([
  [
    'choice',
    () => saveChoice('onboardGenres', [createGenre('new')]),
    'onboardGenres',
    { selectedGenres: [createGenre('new')] },
  ],
  [
    'rating',
    () => saveDeckRating('likedMoviesOrShows', createFilm('new')),
    'onboardingMovies',
    { likedMoviesOrShows: [createFilm('old'), createFilm('new')] },
  ],
])("after sign-in, older account data doesn't overwrite a new %s", async (_kind, save, key, savedRecord) => {
  await restoreAppState();
  dispatchBoth('SYNC_USER_PREFERENCES', {
    genre_pref: [createGenre('old')],
    movie_likes: [createFilm('old')],
  });
  save();
  // Wait longer than any delayed write takes.
  await new Promise((resolve) => setTimeout(resolve, 200));
  expect(JSON.parse(localStorage.getItem(key)!)).toMatchObject(savedRecord);
});
