import { expect, test } from 'vitest';
import type { TitleRecord } from '@/constants/records';
import { createTitlePageState } from '../titlePageState';
import { getInlineTrailerUrl } from './playerSource';

// YouTube IDs have 11 characters.
const getYouTubeUrl = (id: string) => `https://www.youtube.com/watch?v=${id}`;
const FILM: TitleRecord = {
  content_type: 'movie',
  videos_trailers: [
    { order: 2, video_url: getYouTubeUrl('secondvideo') },
    { order: 1, video_url: getYouTubeUrl('firsttraile') },
  ],
};
const createFilm = (watchOption: object) => ({ ...FILM, where_to_watch: [watchOption] }) as TitleRecord;

test.each<[string, TitleRecord, string | undefined, string | undefined]>([
  ['the first trailer of a film', FILM, undefined, getYouTubeUrl('firsttraile')],
  [
    'no trailer if a free film plays there',
    createFilm({
      provider: { name: 'YouTube' },
      subscription_type: 'free',
      movie_url: getYouTubeUrl('wholefilm00'),
    }),
    undefined,
    undefined,
  ],
  [
    "a partner's own trailer if it has one",
    createFilm({ partner_title_id: 'p1' }),
    'https://cdn.example/t.mp4',
    'https://cdn.example/t.mp4',
  ],
])('the top of the page shows %s', (_case, titleData, trailerUrl, expected) =>
  expect(getInlineTrailerUrl({ ...createTitlePageState(titleData), videoMeta: { trailerUrl } })).toBe(
    expected,
  ),
);
