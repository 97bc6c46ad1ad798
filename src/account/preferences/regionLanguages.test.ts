import { expect, test } from 'vitest';
import { pickLanguagesForRegion, regionLanguages } from './regionLanguages';

const createLanguage = (language: string) => ({ language, strimzo_id: language.toLowerCase() });
const [english, hindi, kannada] = ['English', 'Hindi', 'Kannada'].map(createLanguage);
const ALL_LANGUAGES = [hindi, kannada, english];

test.each([
  ['a known region', ALL_LANGUAGES, 'KA', [english, kannada], [english, kannada]],
  ['an unknown region', ALL_LANGUAGES, 'BAVARIA', [english], english],
  ['no region', ALL_LANGUAGES, '', [], english],
  ["a server that doesn't list English", [hindi], 'BAVARIA', [], undefined],
  ['a region named like a built-in property', ALL_LANGUAGES, 'constructor', [english], english],
])(
  'picks the languages to select and the default languages for %s',
  (_case, allLanguages, region, selected, defaultLanguages) =>
    expect(pickLanguagesForRegion(allLanguages, region)).toEqual({ selected, defaultLanguages }),
);

test('leaves out a language that the server lists twice', () =>
  expect(pickLanguagesForRegion([english, kannada, kannada], 'KA')).toEqual({
    selected: [english],
    defaultLanguages: [english],
  }));

test.each([
  ['Telangana', ['TS', 'TG'], 'Telugu'],
  ['Odisha', ['OR', 'OD'], 'Odia'],
  ['Chhattisgarh', ['CG', 'CT'], 'Punjabi'],
  ['Uttarakhand', ['UK', 'UT'], 'Hindi'],
])('finds the languages of %s by each of its codes', (_case, codes, language) =>
  codes.forEach((code) => expect(regionLanguages(code)).toContain(language)),
);
