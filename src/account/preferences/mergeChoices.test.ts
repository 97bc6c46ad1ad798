import { expect, test } from 'vitest';
import type { StoredUserPreferences } from '@/constants/records';
import type { ChoiceNotes } from '@/context-store/types';
import { toChoices } from '@/store/shared/pickers';
import { mergeChoices } from './mergeChoices';

const createLanguage = (name: string) => ({ _id: name, language: name });
const createNamedRecord = (name: string) => ({ _id: name, name });
const createPreferences = (languages: string, genres: string, people = ''): StoredUserPreferences => ({
  language_pref: languages.split(' ').filter(Boolean).map(createLanguage),
  genre_pref: genres.split(' ').filter(Boolean).map(createNamedRecord),
  cast_pref: people.split(' ').filter(Boolean).map(createNamedRecord),
});
const createGenreChoice = (name: string) => ({ selectedGenres: [createNamedRecord(name)] });

type Case = [
  who: string,
  given: {
    userKey?: string;
    stored?: StoredUserPreferences;
    deviceChoices: StoredUserPreferences;
  } & Partial<ChoiceNotes>,
  chosen: [languages: string, genres: string, actors: string],
  unsent: string[],
];

test.each<Case>([
  [
    'a guest who has chosen a genre creates an account',
    { deviceChoices: createPreferences('Kannada', 'Drama'), unsent: { '': createGenreChoice('Drama') } },
    ['Kannada', 'Drama', ''],
    ['selectedGenres'],
  ],
  [
    'a guest who has chosen a genre signs in to an account with other genres',
    {
      stored: createPreferences('Tamil', 'Crime'),
      deviceChoices: createPreferences('Kannada', 'Drama'),
      unsent: { '': createGenreChoice('Drama') },
    },
    ['Tamil', 'Crime', ''],
    [],
  ],
  [
    'a guest who has chosen a genre signs in to an account with only actors',
    {
      stored: createPreferences('', '', 'Asha'),
      deviceChoices: createPreferences('Kannada', 'Drama', 'Ravi'),
      unsent: { '': createGenreChoice('Drama') },
    },
    ['Kannada', 'Drama', 'Asha'],
    ['selectedGenres'],
  ],
  [
    'a guest who has chosen nothing creates an account',
    { deviceChoices: createPreferences('Kannada', '') },
    ['Kannada', '', ''],
    [],
  ],
  [
    'user B, who has no preferences, signs in after user A',
    { holder: 'A', deviceChoices: createPreferences('Hindi', 'Crime', 'Asha') },
    ['English', '', ''],
    [],
  ],
  [
    'B creates an account after A, and has chosen a genre as a guest',
    {
      holder: 'A',
      deviceChoices: createPreferences('Hindi', 'Drama', 'Asha'),
      unsent: { '': createGenreChoice('Drama') },
    },
    ['English', 'Drama', ''],
    ['selectedGenres'],
  ],
  [
    'B, who has preferences, signs in after A, whose last choice is unsent',
    {
      holder: 'A',
      stored: createPreferences('Tamil', ''),
      deviceChoices: createPreferences('Hindi', 'Crime'),
      unsent: { A: createGenreChoice('Crime') },
    },
    ['Tamil', '', ''],
    [],
  ],
  [
    'A, whose last choice is unsent, signs in again after B',
    {
      userKey: 'A',
      holder: 'B',
      stored: createPreferences('Hindi', 'Drama', 'Asha'),
      deviceChoices: createPreferences('Tamil', ''),
      unsent: { A: createGenreChoice('Crime') },
    },
    ['Hindi', 'Crime', 'Asha'],
    ['selectedGenres'],
  ],
  [
    'a user has chosen a genre offline, and actors on a tablet',
    {
      holder: 'B',
      stored: createPreferences('Hindi', 'Drama', 'Asha'),
      deviceChoices: createPreferences('Hindi', 'Crime', 'Ravi'),
      unsent: { B: createGenreChoice('Crime') },
    },
    ['Hindi', 'Crime', 'Asha'],
    ['selectedGenres'],
  ],
  [
    'a user has removed all choices on a tablet',
    {
      holder: 'B',
      stored: createPreferences('Hindi', ''),
      deviceChoices: createPreferences('Hindi', 'Drama', 'Asha'),
    },
    ['Hindi', '', ''],
    [],
  ],
  [
    "an account has no preferences, and the region's languages were found late",
    { holder: 'B', deviceChoices: createPreferences('Kannada', '') },
    ['Kannada', '', ''],
    [],
  ],
  [
    'a guest uses the phone after A',
    {
      userKey: '',
      holder: 'A',
      deviceChoices: createPreferences('Hindi', 'Crime'),
      unsent: { A: createGenreChoice('Crime') },
    },
    ['English', '', ''],
    [],
  ],
])(
  'merges the choices when %s',
  (_case, { userKey = 'B', stored, deviceChoices, holder = '', unsent = {} }, expected, unsentKinds) => {
    const merged = mergeChoices({
      userKey,
      stored,
      deviceChoices: toChoices(deviceChoices),
      notes: { holder, unsent },
      regionalLanguages: [createLanguage('English')],
    });
    const { selectedLanguages, selectedGenres, selectedCasts } = merged.chosen;
    const names = [selectedLanguages, selectedGenres, selectedCasts].map((list) =>
      list.map(({ _id }) => _id).join(' '),
    );
    expect(names).toEqual(expected);
    expect(Object.keys(merged.unsent)).toEqual(unsentKinds);
  },
);
