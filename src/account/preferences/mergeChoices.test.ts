import { expect, test } from 'vitest';
import type { StoredUserPreferences } from '@/constants/records';
import type { ChoiceNotes } from '@/context-store/types';
import { toChoices } from '@/store/shared/pickers';
import { mergeChoices } from './mergeChoices';

const language = (name: string) => ({ _id: name, language: name });
const named = (name: string) => ({ _id: name, name });
const preferences = (languages: string, genres: string, actors = ''): StoredUserPreferences => ({
  language_pref: languages.split(' ').filter(Boolean).map(language),
  genre_pref: genres.split(' ').filter(Boolean).map(named),
  cast_pref: actors.split(' ').filter(Boolean).map(named),
});
const genre = (name: string) => ({ selectedGenres: [named(name)] });

type Case = [
  who: string,
  given: {
    person?: string;
    stored?: StoredUserPreferences;
    inSight: StoredUserPreferences;
  } & Partial<ChoiceNotes>,
  chosen: [languages: string, genres: string, actors: string],
  unsent: string[],
];

test.each<Case>([
  [
    'a guest who chose a genre, and registers',
    { inSight: preferences('Kannada', 'Drama'), unsent: { '': genre('Drama') } },
    ['Kannada', 'Drama', ''],
    ['selectedGenres'],
  ],
  [
    'a guest who chose a genre, and has an account with others',
    {
      stored: preferences('Tamil', 'Crime'),
      inSight: preferences('Kannada', 'Drama'),
      unsent: { '': genre('Drama') },
    },
    ['Tamil', 'Crime', ''],
    [],
  ],
  [
    'a guest who chose a genre, and has an account that knows nothing but actors',
    {
      stored: preferences('', '', 'Asha'),
      inSight: preferences('Kannada', 'Drama', 'Ravi'),
      unsent: { '': genre('Drama') },
    },
    ['Kannada', 'Drama', 'Asha'],
    ['selectedGenres'],
  ],
  [
    'a guest who chose nothing, and registers',
    { inSight: preferences('Kannada', '') },
    ['Kannada', '', ''],
    [],
  ],
  [
    'B, who has never chosen anything, after A',
    { holder: 'A', inSight: preferences('Hindi', 'Crime', 'Asha') },
    ['English', '', ''],
    [],
  ],
  [
    'B, who registers after A, and has chosen a genre in between',
    { holder: 'A', inSight: preferences('Hindi', 'Drama', 'Asha'), unsent: { '': genre('Drama') } },
    ['English', 'Drama', ''],
    ['selectedGenres'],
  ],
  [
    'B, who has preferences, after A, whose last choice has not been sent',
    {
      holder: 'A',
      stored: preferences('Tamil', ''),
      inSight: preferences('Hindi', 'Crime'),
      unsent: { A: genre('Crime') },
    },
    ['Tamil', '', ''],
    [],
  ],
  [
    'A, back after B, whose last choice had not been sent',
    {
      person: 'A',
      holder: 'B',
      stored: preferences('Hindi', 'Drama', 'Asha'),
      inSight: preferences('Tamil', ''),
      unsent: { A: genre('Crime') },
    },
    ['Hindi', 'Crime', 'Asha'],
    ['selectedGenres'],
  ],
  [
    'a genre chosen offline, and actors on a tablet',
    {
      holder: 'B',
      stored: preferences('Hindi', 'Drama', 'Asha'),
      inSight: preferences('Hindi', 'Crime', 'Ravi'),
      unsent: { B: genre('Crime') },
    },
    ['Hindi', 'Crime', 'Asha'],
    ['selectedGenres'],
  ],
  [
    'everything taken away on a tablet',
    { holder: 'B', stored: preferences('Hindi', ''), inSight: preferences('Hindi', 'Drama', 'Asha') },
    ['Hindi', '', ''],
    [],
  ],
  [
    'an account without preferences, with languages of a region that was found late',
    { holder: 'B', inSight: preferences('Kannada', '') },
    ['Kannada', '', ''],
    [],
  ],
  [
    'a guest after A',
    { person: '', holder: 'A', inSight: preferences('Hindi', 'Crime'), unsent: { A: genre('Crime') } },
    ['English', '', ''],
    [],
  ],
])(
  'finds the right choices: %s',
  (_who, { person = 'B', stored, inSight, holder = '', unsent = {} }, expected, toSend) => {
    const own = mergeChoices({
      person,
      stored,
      inSight: toChoices(inSight),
      notes: { holder, unsent },
      regional: [language('English')],
    });
    const { selectedLanguages, selectedGenres, selectedCasts } = own.chosen;
    const names = [selectedLanguages, selectedGenres, selectedCasts].map((list) =>
      list.map(({ _id }) => _id).join(' '),
    );
    expect(names).toEqual(expected);
    expect(Object.keys(own.unsent)).toEqual(toSend);
  },
);
