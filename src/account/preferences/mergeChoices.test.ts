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
  behaviour: string,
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
    "moves a guest's choices to a new account",
    ['Kannada', 'Drama', 'none'],
    { deviceChoices: createPreferences('Kannada', 'Drama'), unsent: { '': createGenreChoice('Drama') } },
    ['selectedGenres'],
  ],
  [
    "keeps an account's genres when a guest with other genres signs in",
    ['Tamil', 'Crime', 'none'],
    {
      stored: createPreferences('Tamil', 'Crime'),
      deviceChoices: createPreferences('Kannada', 'Drama'),
      unsent: { '': createGenreChoice('Drama') },
    },
    [],
  ],
  [
    "adds a guest's genres to an account that only has actors",
    ['Kannada', 'Drama', 'Asha'],
    {
      stored: createPreferences('', '', 'Asha'),
      deviceChoices: createPreferences('Kannada', 'Drama', 'Ravi'),
      unsent: { '': createGenreChoice('Drama') },
    },
    ['selectedGenres'],
  ],
  [
    "keeps the phone's languages when a guest who chose nothing creates an account",
    ['Kannada', 'none', 'none'],
    { deviceChoices: createPreferences('Kannada', '') },
    [],
  ],
  [
    "doesn't give the previous user's choices to a user who has none",
    ['English', 'none', 'none'],
    { holder: 'A', deviceChoices: createPreferences('Hindi', 'Crime', 'Asha') },
    [],
  ],
  [
    "moves a guest's choices to a new account, but not those of the previous user",
    ['English', 'Drama', 'none'],
    {
      holder: 'A',
      deviceChoices: createPreferences('Hindi', 'Drama', 'Asha'),
      unsent: { '': createGenreChoice('Drama') },
    },
    ['selectedGenres'],
  ],
  [
    "doesn't add the previous user's unsent choice to another account",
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
    "restores a user's unsent choice when they sign in again",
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
    'merges a genre chosen offline with actors chosen on a tablet',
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
    'removes the choices that the user removed on a tablet',
    ['Hindi', 'none', 'none'],
    {
      holder: 'B',
      stored: createPreferences('Hindi', ''),
      deviceChoices: createPreferences('Hindi', 'Drama', 'Asha'),
    },
    [],
  ],
  [
    "keeps the phone's languages if the server has no preferences for the user",
    ['Kannada', 'none', 'none'],
    { holder: 'B', deviceChoices: createPreferences('Kannada', '') },
    [],
  ],
  [
    "doesn't give the previous user's choices to a guest",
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
  '%s',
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
