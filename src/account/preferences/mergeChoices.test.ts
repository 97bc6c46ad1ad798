import { expect, test } from 'vitest';
import type { StoredUserPreferences } from '@/constants/records';
import type { ChoiceSyncState } from '@/context-store/types';
import { toUserChoices } from '@/store/shared/pickers';
import { mergeChoices } from './mergeChoices';

const createLanguage = (name: string) => ({ _id: name, language: name });
const createNamedRecord = (name: string) => ({ _id: name, name });
const createPreferences = (languages: string, genres: string, actors = ''): StoredUserPreferences => ({
  language_pref: languages.split(' ').filter(Boolean).map(createLanguage),
  genre_pref: genres.split(' ').filter(Boolean).map(createNamedRecord),
  cast_pref: actors.split(' ').filter(Boolean).map(createNamedRecord),
});
const createGenreChoice = (name: string) => ({ selectedGenres: [createNamedRecord(name)] });

type Case = [
  situation: string,
  chosen: [languages: string, genres: string, actors: string],
  input: {
    userKey?: string;
    stored?: StoredUserPreferences;
    deviceChoices: StoredUserPreferences;
  } & Partial<ChoiceSyncState>,
  unsent: string[],
];

test.each<Case>([
  [
    'a guest who chose a genre creates an account',
    ['Kannada', 'Drama', 'none'],
    { deviceChoices: createPreferences('Kannada', 'Drama'), unsent: { '': createGenreChoice('Drama') } },
    ['selectedGenres'],
  ],
  [
    'a guest who chose a genre signs in to an account with other genres',
    ['Tamil', 'Crime', 'none'],
    {
      stored: createPreferences('Tamil', 'Crime'),
      deviceChoices: createPreferences('Kannada', 'Drama'),
      unsent: { '': createGenreChoice('Drama') },
    },
    [],
  ],
  [
    'a guest who chose a genre signs in to an account with only actors',
    ['Kannada', 'Drama', 'Asha'],
    {
      stored: createPreferences('', '', 'Asha'),
      deviceChoices: createPreferences('Kannada', 'Drama', 'Ravi'),
      unsent: { '': createGenreChoice('Drama') },
    },
    ['selectedGenres'],
  ],
  [
    'a guest who chose nothing creates an account',
    ['Kannada', 'none', 'none'],
    { deviceChoices: createPreferences('Kannada', '') },
    [],
  ],
  [
    'user B, who has no preferences, signs in after user A',
    ['English', 'none', 'none'],
    { holder: 'A', deviceChoices: createPreferences('Hindi', 'Crime', 'Asha') },
    [],
  ],
  [
    'a guest who chose a genre after A signed out creates account B',
    ['English', 'Drama', 'none'],
    {
      holder: 'A',
      deviceChoices: createPreferences('Hindi', 'Drama', 'Asha'),
      unsent: { '': createGenreChoice('Drama') },
    },
    ['selectedGenres'],
  ],
  [
    'B, who has preferences, signs in after A, whose last choice is unsent',
    ['Tamil', 'none', 'none'],
    {
      holder: 'A',
      stored: createPreferences('Tamil', ''),
      deviceChoices: createPreferences('Hindi', 'Crime'),
      unsent: { A: createGenreChoice('Crime') },
    },
    [],
  ],
  [
    'A, whose last choice is unsent, signs in again after B',
    ['Hindi', 'Crime', 'Asha'],
    {
      userKey: 'A',
      holder: 'B',
      stored: createPreferences('Hindi', 'Drama', 'Asha'),
      deviceChoices: createPreferences('Tamil', ''),
      unsent: { A: createGenreChoice('Crime') },
    },
    ['selectedGenres'],
  ],
  [
    'a user chose a genre offline, and actors on a tablet',
    ['Hindi', 'Crime', 'Asha'],
    {
      holder: 'B',
      stored: createPreferences('Hindi', 'Drama', 'Asha'),
      deviceChoices: createPreferences('Hindi', 'Crime', 'Ravi'),
      unsent: { B: createGenreChoice('Crime') },
    },
    ['selectedGenres'],
  ],
  [
    'a user removed all choices on a tablet',
    ['Hindi', 'none', 'none'],
    {
      holder: 'B',
      stored: createPreferences('Hindi', ''),
      deviceChoices: createPreferences('Hindi', 'Drama', 'Asha'),
    },
    [],
  ],
  [
    'the same user has languages on this phone, but no preferences on the server',
    ['Kannada', 'none', 'none'],
    { holder: 'B', deviceChoices: createPreferences('Kannada', '') },
    [],
  ],
  [
    'a guest uses the phone after A signed out',
    ['English', 'none', 'none'],
    {
      userKey: '',
      holder: 'A',
      deviceChoices: createPreferences('Hindi', 'Crime'),
      unsent: { A: createGenreChoice('Crime') },
    },
    [],
  ],
])(
  'when %s, the chosen languages, genres and actors are %j',
  (_case, expected, { userKey = 'B', stored, deviceChoices, holder = '', unsent = {} }, unsentKinds) => {
    const merged = mergeChoices({
      userKey,
      stored,
      deviceChoices: toUserChoices(deviceChoices),
      syncState: { holder, unsent },
      defaultLanguages: [createLanguage('English')],
    });
    const { selectedLanguages, selectedGenres, selectedCasts } = merged.chosen;
    const names = [selectedLanguages, selectedGenres, selectedCasts].map(
      (list) => list.map(({ _id }) => _id).join(' ') || 'none',
    );
    expect(names).toEqual(expected);
    expect(Object.keys(merged.unsent)).toEqual(unsentKinds);
  },
);
