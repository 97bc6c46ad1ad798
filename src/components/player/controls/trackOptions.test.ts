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
  ['offers only "Off" for a video without subtitles', [], [], undefined, ['Off: null, selected']],
  [
    "offers a stream's own subtitle tracks",
    [],
    TRACKS,
    1,
    ['Off: null', 'English: 0', 'Hindi: 1, selected', 'Tamil: 2'],
  ],
  [
    "offers separate subtitle files instead of the stream's own tracks",
    FILES,
    TRACKS,
    1,
    ['Off: null', 'Hindi: 1, selected', 'Odia: 0'],
  ],
])('%s', (_case, files, tracks, selectedIndex, options) =>
  expect(formatOptions(getSubtitleOptions(files, tracks, { type: 'index', value: selectedIndex }))).toEqual(
    options,
  ),
);

test.each([
  [
    'by index if the current one was selected by index',
    'index',
    0,
    ['English: 0, selected', 'Hindi: 1', 'Tamil: 2'],
  ],
  [
    'by language if the current one was selected by language',
    'language',
    'hi',
    ['English: en', 'Hindi: hi, selected', 'Tamil: ta'],
  ],
  ['by language if none is selected', 'system', null, ['English: en', 'Hindi: hi', 'Tamil: ta']],
] as const)('offers audio tracks %s', (_case, type, value, options) =>
  expect(formatOptions(getAudioOptions(TRACKS, { type, value }))).toEqual(options),
);
