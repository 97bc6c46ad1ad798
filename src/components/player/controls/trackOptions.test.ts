import { expect, test } from 'vitest';
import { getAudioOptions, getSubtitleOptions } from './trackOptions';

const TRACKS = [
  { index: 0, title: 'ENGLISH (CC)', language: 'en' },
  { index: 1, title: 'Hindi', language: 'hi' },
  { index: 2, language: 'ta' },
];
const FILES = ['Hindi', 'Odia'].map((title) => ({ title, language: '', type: 'text/vtt', uri: '' }) as const);

const formatOptions = (options: ReturnType<typeof getAudioOptions>) =>
  options.map(
    ({ label, choice, isSelected }) => `${label}: ${choice.value}${isSelected ? ', selected' : ''}`,
  );

test.each([
  { video: 'a video without subtitles', options: ['Off: null, selected'] },
  {
    video: 'a stream with its own tracks',
    tracks: TRACKS,
    selectedIndex: 1,
    options: ['Off: null', 'English: 0', 'Hindi: 1, selected', 'Tamil: 2'],
  },
  {
    video: 'a stream with separate subtitle files',
    files: FILES,
    tracks: TRACKS,
    selectedIndex: 1,
    options: ['Off: null', 'Hindi: 1, selected', 'Odia: 0'],
  },
])('lists the subtitle choices for $video', ({ files = [], tracks = [], selectedIndex, options }) =>
  expect(formatOptions(getSubtitleOptions(files, tracks, { type: 'index', value: selectedIndex }))).toEqual(
    options,
  ),
);

test.each([
  ['a track is selected by index', 'index', 0, ['English: 0, selected', 'Hindi: 1', 'Tamil: 2']],
  ['a track is selected by language', 'language', 'hi', ['English: en', 'Hindi: hi, selected', 'Tamil: ta']],
  ['no track is selected', 'system', null, ['English: en', 'Hindi: hi', 'Tamil: ta']],
] as const)('lists the audio choices if %s', (_case, type, value, options) =>
  expect(formatOptions(getAudioOptions(TRACKS, { type, value }))).toEqual(options),
);
