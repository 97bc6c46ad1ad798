import { expect, test } from 'vitest';
import { pickLanguagesForRegion, regionLanguages } from './regionLanguages';

const createLanguage = (language: string) => ({ language, strimzo_id: language.toLowerCase() });
const [english, hindi, kannada] = ['English', 'Hindi', 'Kannada'].map(createLanguage);
const ALL_LANGUAGES = [hindi, kannada, english];

test.each([
  [
    "selects English and the region's own languages",
    'KA',
    { selected: [english, kannada], defaultLanguages: [english, kannada] },
  ],
  ['selects English for an unknown region', 'BAVARIA', { selected: [english], defaultLanguages: english }],
  [
    'selects English for a region called "constructor"',
    'constructor',
    { selected: [english], defaultLanguages: english },
  ],
  ['selects nothing without a region', '', { selected: [], defaultLanguages: english }],
])('%s', (_case, region, languages) =>
  expect(pickLanguagesForRegion(ALL_LANGUAGES, region)).toEqual(languages),
);

test("selects nothing for an unknown region if the server doesn't list English", () =>
  expect(pickLanguagesForRegion([hindi], 'BAVARIA')).toEqual({ selected: [], defaultLanguages: undefined }));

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
