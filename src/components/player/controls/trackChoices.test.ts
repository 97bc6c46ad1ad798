import { expect, test } from 'vitest';
import { audioRows, subtitleRows } from './trackChoices';

const TRACKS = [
  { index: 0, title: 'ENGLISH (CC)', language: 'en' },
  { index: 1, title: 'Hindi', language: 'hi' },
  { index: 2, language: 'ta' },
];
const FILES = ['Hindi', 'Odia'].map((title) => ({ title, language: '', type: 'text/vtt', uri: '' }) as const);

const rowsOf = (rows: ReturnType<typeof audioRows>) =>
  rows.map(({ label, choice, isChosen }) => `${label} ${choice.value}${isChosen ? ' *' : ''}`);

test.each([
  ['without any track', [], [], undefined, ['Off null *']],
  ['of the stream', [], TRACKS, 1, ['Off null', 'English 0', 'Hindi 1 *', 'Tamil 2']],
  ['beside the stream', FILES, TRACKS, 1, ['Off null', 'Hindi 1 *', 'Odia 0']],
])('lists subtitles %s', (_where, files, tracks, value, rows) =>
  expect(rowsOf(subtitleRows([...files], tracks, { type: 'index', value }))).toEqual(rows),
);

test.each([
  ['index', 0, ['English 0 *', 'Hindi 1', 'Tamil 2']],
  ['language', 'hi', ['English en', 'Hindi hi *', 'Tamil ta']],
  ['system', null, ['English en', 'Hindi hi', 'Tamil ta']],
] as const)('lists audio tracks while one is chosen by %s', (type, value, rows) =>
  expect(rowsOf(audioRows(TRACKS, { type, value }))).toEqual(rows),
);
