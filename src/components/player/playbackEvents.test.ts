import { expect, test } from 'vitest';
import { getShortEventLabel, getShortPlaybackPath } from './playbackEvents';

const createPlayback = (name: string, service: string, content_type = 'show') => ({
  data: { name, content_type },
  provider: { provider: { name: service } },
  episodeLabel: 'Season 1 : Episode 2',
});
const createText = (length: number) => 'x'.repeat(length);

test.each([
  [
    'builds the analytics path of a series',
    createPlayback('Low Tide', 'Sun NXT'),
    '/show/Low Tide/Sun NXT/S1:E2',
  ],
  [
    'builds the analytics path of a film',
    createPlayback('Low Tide', 'Sun NXT', 'movie'),
    '/movie/Low Tide/Sun NXT',
  ],
  [
    'shortens the long name of a series in the analytics path',
    createPlayback(createText(120), 'Sun NXT'),
    `/show/${createText(25)}/Sun NXT/S1:E2`,
  ],
  [
    'shortens the long names of a series and its service in the analytics path',
    createPlayback(createText(120), createText(80)),
    `/show/${createText(25)}/${createText(70)}/S1:E2`,
  ],
])('%s', (_case, playback, path) => expect(getShortPlaybackPath(playback)).toBe(path));

test.each([
  ['keeps all genres in an event label of 99 characters', 99, 88],
  ['shortens the genres by ten characters in an event label of 100 characters', 100, 79],
])('%s', (_case, length, genresLength) => {
  const title = {
    primary_language: { name: 'Odia' },
    genres: [{ name: createText(length - '/Odia//free'.length) }],
  };
  expect(getShortEventLabel(title, 'free')).toBe(`/Odia/${createText(genresLength)}/free`);
});
