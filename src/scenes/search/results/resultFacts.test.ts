import { expect, test } from 'vitest';
import type { SearchResultItem } from '@/store/reducers/searchResults';
import { formatMovieCast, getRowFacts } from './resultFacts';

const WHERE_TO_WATCH = [{ provider: { name: 'ZEE5' } }, { provider: { name: 'SonyLIV' } }];
const PUBLISHED_ON = '2024-03-07T12:00:00';

test.each<[description: string, facts: string, item: SearchResultItem]>([
  [
    'a film',
    'Movie • Tamil • ZEE5 • 2021',
    {
      content_type: 'movie',
      primary_language: { name: 'Tamil' },
      language: 'Hindi',
      where_to_watch: WHERE_TO_WATCH,
      release_year: 2021,
    },
  ],
  ['a short film', 'Short Film', { content_type: 'short_film', release_year: 2021 }],
  [
    'a match',
    'Sport • English • T20 • 2024',
    { content_type: 'sport', language: 'English', format: 'T20', release_year: 2024 },
  ],
  ['news', 'News • Mar 7 2024', { content_type: 'news', published_on: PUBLISHED_ON, release_year: 2024 }],
  [
    'a story with a plural type',
    'Listicle • Mar 7 2024',
    { content_type: 'listicles', published_on: PUBLISHED_ON },
  ],
  ['news with an invalid date', 'News', { content_type: 'news', published_on: 'soon' }],
  ['a quiz', 'Quiz', { content_type: 'quiz', published_on: PUBLISHED_ON }],
  ['an actor', 'Cast', { content_type: 'cast' }],
])('describes %s as "%s"', (_case, facts, item) => expect(getRowFacts(item).join(' • ')).toBe(facts));

test('returns no facts for a result without a type', () =>
  expect(getRowFacts({ language: 'Tamil' })).toEqual([]));

test('lists the cast for films, but not for series', () => {
  const casts = [{ cast: { name: 'Asha' } }, { character_name: 'A voice' }, { cast: { name: 'Ravi' } }];
  expect(formatMovieCast({ content_type: 'movie', casts })).toBe('Asha, Ravi');
  expect(formatMovieCast({ content_type: 'show', casts })).toBe('');
});
