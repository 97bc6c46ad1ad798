import { expect, test } from 'vitest';
import { saveRating } from '@/context-store/deckRatings';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { restoreAppState } from '@/context-store/restoreAppState';
import { saveChoice } from './saveChoice';

const genre = (_id: string) => ({ _id, name: _id });

const film = (_id: string) => ({ _id, content_type: 'movie' });

test.each([
  ['choice', () => saveChoice('onboardGenres', [genre('new')]), 'onboardGenres', 'selectedGenres', ['new']],
  [
    'rating',
    () => saveRating('likedMoviesOrShows', film('new')),
    'onboardingMovies',
    'likedMoviesOrShows',
    ['own', 'new'],
  ],
])('a %s is not overwritten by data from a recent sign-in', async (_what, choose, key, list, ids) => {
  await restoreAppState();
  dispatchBoth('SYNC_USER_PREFERENCES', { genre_pref: [genre('own')], movie_likes: [film('own')] });
  choose();
  // Longer than any delayed write.
  await new Promise((resolve) => setTimeout(resolve, 200));
  const kept = JSON.parse(localStorage.getItem(key)!) as Record<string, { _id: string }[]>;
  expect(kept[list].map(({ _id }) => _id)).toEqual(ids);
});
