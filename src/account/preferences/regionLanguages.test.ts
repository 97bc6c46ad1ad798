import { expect, test } from 'vitest';
import { firstLanguages } from './regionLanguages';

const record = (language: string) => ({ language, strimzo_id: language.toLowerCase() });
const [english, hindi, kannada] = ['English', 'Hindi', 'Kannada'].map(record);
const CATALOGUE = [hindi, kannada, english];

test.each([
  ['a region with languages of its own', CATALOGUE, 'KA', [english, kannada], [english, kannada]],
  ['a region that we do not know', CATALOGUE, 'BAVARIA', [english], english],
  ['no region', CATALOGUE, '', [], english],
  ['a catalogue without English', [hindi], 'BAVARIA', [], undefined],
  ['a language that the server lists twice', [english, kannada, kannada], 'KA', [english], [english]],
  ['a region named like a built-in', CATALOGUE, 'constructor', [english], english],
])('%s', (_case, catalogue, region, selected, remembered) =>
  expect(firstLanguages(catalogue, region)).toEqual({ selected, remembered }),
);
