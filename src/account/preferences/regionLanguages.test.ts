import { expect, test } from 'vitest';
import { getInitialLanguages, regionLanguages } from './regionLanguages';

const createLanguage = (language: string) => ({ language, strimzo_id: language.toLowerCase() });
const [english, hindi, kannada] = ['English', 'Hindi', 'Kannada'].map(createLanguage);
const CATALOGUE = [hindi, kannada, english];

test.each([
  ['a region with languages of its own', CATALOGUE, 'KA', [english, kannada], [english, kannada]],
  ['an unknown region', CATALOGUE, 'BAVARIA', [english], english],
  ['no region', CATALOGUE, '', [], english],
  ['a catalogue without English', [hindi], 'BAVARIA', [], undefined],
  ['a catalogue that lists a language twice', [english, kannada, kannada], 'KA', [english], [english]],
  ['a region named like a built-in property', CATALOGUE, 'constructor', [english], english],
])('selects and remembers default languages for %s', (_case, catalogue, region, selected, remembered) =>
  expect(getInitialLanguages(catalogue, region)).toEqual({ selected, remembered }),
);

test.each([
  ['Telangana', ['TS', 'TG'], 'Telugu'],
  ['Odisha', ['OR', 'OD'], 'Odia'],
  ['Chhattisgarh', ['CG', 'CT'], 'Punjabi'],
  ['Uttarakhand', ['UK', 'UT'], 'Hindi'],
])('finds the languages of %s by each of its codes', (_case, codes, language) =>
  codes.forEach((code) => expect(regionLanguages(code)).toContain(language)),
);
