import { expect, test } from 'vitest';
import type { StoredUserPreferences } from '@/constants/records';
import type { ChoiceNotes } from '@/context-store/types';
import { toChoices } from '@/store/shared/pickers';
import { mergeChoices } from './mergeChoices';

const language = (name: string) => ({ _id: name, language: name });
const namedRecord = (name: string) => ({ _id: name, name });
const preferences = (languages: string, genres: string, people = ''): StoredUserPreferences => ({
  language_pref: languages.split(' ').filter(Boolean).map(language),
  genre_pref: genres.split(' ').filter(Boolean).map(namedRecord),
  cast_pref: people.split(' ').filter(Boolean).map(namedRecord),
});
const genre = (name: string) => ({ selectedGenres: [namedRecord(name)] });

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
    { deviceChoices: preferences('Kannada', 'Drama'), unsent: { '': genre('Drama') } },
    ['Kannada', 'Drama', ''],
    ['selectedGenres'],
  ],
  [
    'a guest who has chosen a genre signs in to an account with other genres',
    {
      stored: preferences('Tamil', 'Crime'),
      deviceChoices: preferences('Kannada', 'Drama'),
      unsent: { '': genre('Drama') },
    },
    ['Tamil', 'Crime', ''],
    [],
  ],
  [
    'a guest who has chosen a genre signs in to an account with only actors',
    {
      stored: preferences('', '', 'Asha'),
      deviceChoices: preferences('Kannada', 'Drama', 'Ravi'),
      unsent: { '': genre('Drama') },
    },
    ['Kannada', 'Drama', 'Asha'],
    ['selectedGenres'],
  ],
  [
    'a guest who has chosen nothing creates an account',
    { deviceChoices: preferences('Kannada', '') },
    ['Kannada', '', ''],
    [],
  ],
  [
    'user B, who has no preferences, signs in after user A',
    { holder: 'A', deviceChoices: preferences('Hindi', 'Crime', 'Asha') },
    ['English', '', ''],
    [],
  ],
  [
    'B creates an account after A, and has chosen a genre as a guest',
    { holder: 'A', deviceChoices: preferences('Hindi', 'Drama', 'Asha'), unsent: { '': genre('Drama') } },
    ['English', 'Drama', ''],
    ['selectedGenres'],
  ],
  [
    'B, who has preferences, signs in after A, whose last choice is unsent',
    {
      holder: 'A',
      stored: preferences('Tamil', ''),
      deviceChoices: preferences('Hindi', 'Crime'),
      unsent: { A: genre('Crime') },
    },
    ['Tamil', '', ''],
    [],
  ],
  [
    'A, whose last choice is unsent, signs in again after B',
    {
      userKey: 'A',
      holder: 'B',
      stored: preferences('Hindi', 'Drama', 'Asha'),
      deviceChoices: preferences('Tamil', ''),
      unsent: { A: genre('Crime') },
    },
    ['Hindi', 'Crime', 'Asha'],
    ['selectedGenres'],
  ],
  [
    'a user has chosen a genre offline, and actors on a tablet',
    {
      holder: 'B',
      stored: preferences('Hindi', 'Drama', 'Asha'),
      deviceChoices: preferences('Hindi', 'Crime', 'Ravi'),
      unsent: { B: genre('Crime') },
    },
    ['Hindi', 'Crime', 'Asha'],
    ['selectedGenres'],
  ],
  [
    'a user has removed all choices on a tablet',
    { holder: 'B', stored: preferences('Hindi', ''), deviceChoices: preferences('Hindi', 'Drama', 'Asha') },
    ['Hindi', '', ''],
    [],
  ],
  [
    "an account has no preferences, and the region's languages were found late",
    { holder: 'B', deviceChoices: preferences('Kannada', '') },
    ['Kannada', '', ''],
    [],
  ],
  [
    'a guest uses the phone after A',
    { userKey: '', holder: 'A', deviceChoices: preferences('Hindi', 'Crime'), unsent: { A: genre('Crime') } },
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
      regionalLanguages: [language('English')],
    });
    const { selectedLanguages, selectedGenres, selectedCasts } = merged.chosen;
    const names = [selectedLanguages, selectedGenres, selectedCasts].map((list) =>
      list.map(({ _id }) => _id).join(' '),
    );
    expect(names).toEqual(expected);
    expect(Object.keys(merged.unsent)).toEqual(unsentKinds);
  },
);
