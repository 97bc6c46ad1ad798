import { expect, test } from 'vitest';
import { getShortLabelPath, getShortTitlePath } from './playbackEvents';
import { createPlaybackErrorReport } from './reportPlaybackError';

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
])('builds the path of %s', (_case, playback, path) => expect(getShortTitlePath(playback)).toBe(path));

test.each([
  [99, 88],
  [100, 79],
])('a label of %i characters keeps %i characters of its genres', (length, genresLength) => {
  const title = { primary_language: { name: 'Odia' }, genres: [{ name: createText(length - 11) }] };
  expect(getShortLabelPath(title, 'free')).toBe(`/Odia/${createText(genresLength)}/free`);
});

test('keeps the secrets of a protected stream out of error reports', () => {
  const report = createPlaybackErrorReport(
    {
      data: { name: 'Low Tide', release_year: 2024 },
      videoMeta: { token: 'secret', kid: 'key7', strimzoId: 'z1' },
    },
    'Licence https://drm.example/proxy?t=secret refused secret for key7',
  );
  expect(report).toMatchObject({ name: 'Low Tide', release_year: '2024', strimzo_id: 'z1' });
  expect(report.error).toBe('Licence … refused … for …');
});
