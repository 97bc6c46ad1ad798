import { expect, test } from 'vitest';
import type { TitleRecord } from '@/constants/records';
import { createTitlePageState } from '../titlePageState';
import { getPlayingTrailerUrl } from './playerSource';

const youTube = (id: string) => `https://www.youtube.com/watch?v=${id}`;
const FILM: TitleRecord = {
  content_type: 'movie',
  videos_trailers: [
    { order: 2, video_url: youTube('secondvideo') },
    { order: 1, video_url: youTube('firsttraile') },
  ],
};
const showing = (changes: object) => ({ ...FILM, where_to_watch: [changes] }) as TitleRecord;

test.each<[string, TitleRecord, string | undefined, string | undefined]>([
  ['a film', FILM, undefined, youTube('firsttraile')],
  [
    'a free film',
    showing({
      provider: { name: 'YouTube' },
      subscription_type: 'free',
      movie_url: youTube('wholefilm00'),
    }),
    undefined,
    undefined,
  ],
  [
    "a partner's film",
    showing({ partner_title_id: 'p1' }),
    'https://cdn.example/t.mp4',
    'https://cdn.example/t.mp4',
  ],
])('returns the trailer at the top of the page of %s', (_title, titleData, trailerUrl, shown) =>
  expect(getPlayingTrailerUrl({ ...createTitlePageState(titleData), videoMeta: { trailerUrl } })).toBe(shown),
);
