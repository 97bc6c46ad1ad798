import { expect, test } from 'vitest';
import type { TitleRecord } from '@/constants/records';
import { createPlaylistParams } from './trailerPlaylist';

const createFilm = (name: string, ...videos: string[]): TitleRecord => ({
  name,
  videos_trailers: videos.map((video_url) => ({ video_url, title: `${name} trailer` })),
});

const [one, two, three, four, filmWithoutTrailer] = [
  createFilm('One', 'v1', 'v9'),
  createFilm('Two', 'v2'),
  createFilm('Three', 'v3'),
  createFilm('Four', 'v4'),
  createFilm('Silent'),
];
const visibleTitles = [one, filmWithoutTrailer, two, three, four];
const entries = [
  { movie: one },
  { movie: filmWithoutTrailer },
  { show: two },
  { movie: three, show: one },
  { movie: four },
];
const getUrls = (list: { video_url?: string }[]) => list.map(({ video_url }) => video_url);

test('starts with the tapped trailer and wraps around', () => {
  const { trailersList, ...selection } = createPlaylistParams(three, entries, visibleTitles);
  expect(getUrls(trailersList)).toEqual(['v3', 'v4', 'v1', 'v2']);
  expect(trailersList.map(({ isVisible }) => isVisible)).toEqual([false, true, true, true]);
  expect(selection).toEqual({ selectedIndex: 0, selectedIndex2: 3, movieOrShowName: 'Three trailer' });
});

test('lists each video once, under the last title that has it', () => {
  const duplicate = createFilm('One again', 'v1');
  const { trailersList } = createPlaylistParams(
    two,
    [{ movie: one }, { movie: two }, { movie: duplicate }],
    visibleTitles,
  );
  expect(trailersList.map(({ title }) => title)).toEqual(['Two trailer', 'One again trailer']);
});

test('puts the tapped trailer first if the loaded list lacks it', () => {
  const unlistedFilm = { name: 'Twin', videos_trailers: [{ video_url: 'v7', title: 'Four trailer' }] };
  const { trailersList, ...selection } = createPlaylistParams(unlistedFilm, entries, [
    ...visibleTitles,
    unlistedFilm,
  ]);
  expect(getUrls(trailersList)).toEqual(['v7', 'v1', 'v2', 'v3', 'v4']);
  expect(selection).toEqual({ selectedIndex: 0, selectedIndex2: 5, movieOrShowName: 'Four trailer' });
});

test("returns an empty playlist if the list of trailers hasn't loaded", () => {
  expect(createPlaylistParams(three, [], visibleTitles)).toEqual({
    trailersList: [],
    selectedIndex: -1,
    selectedIndex2: undefined,
    movieOrShowName: undefined,
  });
});
