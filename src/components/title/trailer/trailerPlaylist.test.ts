import { expect, test } from 'vitest';
import type { TitleRecord } from '@/constants/records';
import { trailerPlaylist } from './trailerPlaylist';

const film = (name: string, ...videos: string[]): TitleRecord => ({
  name,
  videos_trailers: videos.map((video_url) => ({ video_url, title: `${name} trailer` })),
});

const [one, two, three, four, silent] = [
  film('One', 'v1', 'v9'),
  film('Two', 'v2'),
  film('Three', 'v3'),
  film('Four', 'v4'),
  film('Silent'),
];
const shown = [one, silent, two, three, four];
const rows = [{ movie: one }, { movie: silent }, { show: two }, { movie: three, show: one }, { movie: four }];
const urls = (list: { video_url?: string }[]) => list.map(({ video_url }) => video_url);

test('starts with the tapped trailer and wraps around', () => {
  const { trailersList, ...rest } = trailerPlaylist(three, rows, shown);
  expect(urls(trailersList)).toEqual(['v3', 'v4', 'v1', 'v2']);
  expect(trailersList.map(({ isVisible }) => isVisible)).toEqual([false, true, true, true]);
  expect(rest).toEqual({ selectedIndex: 0, selectedIndex2: 3, movieOrShowName: 'Three trailer' });
});

test('lists a video once, at its first position and with its last title', () => {
  const again = film('One again', 'v1');
  const { trailersList } = trailerPlaylist(two, [{ movie: one }, { movie: two }, { movie: again }], shown);
  expect(trailersList.map(({ title }) => title)).toEqual(['Two trailer', 'One again trailer']);
});

test('puts the tapped title first if the list lacks it, even if another trailer has its name', () => {
  const twin = { name: 'Twin', videos_trailers: [{ video_url: 'v7', title: 'Four trailer' }] };
  const { trailersList, ...rest } = trailerPlaylist(twin, rows, [...shown, twin]);
  expect(urls(trailersList)).toEqual(['v7', 'v1', 'v2', 'v3', 'v4']);
  expect(rest).toEqual({ selectedIndex: 0, selectedIndex2: 5, movieOrShowName: 'Four trailer' });
});

test('has nothing to play if the list never loaded', () => {
  expect(trailerPlaylist(three, [], shown)).toEqual({
    trailersList: [],
    selectedIndex: -1,
    selectedIndex2: undefined,
    movieOrShowName: undefined,
  });
});
