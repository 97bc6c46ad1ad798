import { expect, test } from 'vitest';
import { getShortEventLabel, getShortPlaybackPath } from './playbackEvents';

const createPlayback = (name: string, service: string, content_type = 'show') => ({
  data: { name, content_type },
  provider: { provider: { name: service } },
  episodeLabel: 'Season 1 : Episode 2',
});
const createText = (length: number) => 'x'.repeat(length);

test.each([
  ['a series', createPlayback('Low Tide', 'Sun NXT'), '/show/Low Tide/Sun NXT/S1:E2'],
  ['a film', createPlayback('Low Tide', 'Sun NXT', 'movie'), '/movie/Low Tide/Sun NXT'],
  [
    'a series with a long name',
    createPlayback(createText(120), 'Sun NXT'),
    `/show/${createText(25)}/Sun NXT/S1:E2`,
  ],
  [
    'a series with a long name and service',
    createPlayback(createText(120), createText(80)),
    `/show/${createText(25)}/${createText(70)}/S1:E2`,
  ],
])('builds the path of %s', (_case, playback, path) => expect(getShortPlaybackPath(playback)).toBe(path));

test.each([
  ['keeps the genres in a label of 99 characters', 99, 88],
  ['cuts off ten characters of the genres in a label of 100 characters', 100, 79],
])('%s', (_case, length, genresLength) => {
  const title = {
    primary_language: { name: 'Odia' },
    genres: [{ name: createText(length - '/Odia//free'.length) }],
  };
  expect(getShortEventLabel(title, 'free')).toBe(`/Odia/${createText(genresLength)}/free`);
});
