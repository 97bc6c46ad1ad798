import { expect, test } from 'vitest';
import type { SearchResultItem } from '@/store/reducers/searchResults';
import { getCastNames, getRowFacts } from './resultFacts';

const WHERE_TO_WATCH = [{ provider: { name: 'ZEE5' } }, { provider: { name: 'SonyLIV' } }];
const PUBLISHED_ON = '2024-03-07T12:00:00';

test.each<[description: string, item: SearchResultItem, facts: string]>([
  [
    'a film',
    {
      content_type: 'movie',
      primary_language: { name: 'Tamil' },
      language: 'Hindi',
      where_to_watch: WHERE_TO_WATCH,
      release_year: 2021,
    },
    'Movie • Tamil • ZEE5 • 2021',
  ],
  ['a short film', { content_type: 'short_film', release_year: 2021 }, 'Short Film'],
  [
    'a match',
    { content_type: 'sport', language: 'English', format: 'T20', release_year: 2024 },
    'Sport • English • T20 • 2024',
  ],
  ['news', { content_type: 'news', published_on: PUBLISHED_ON, release_year: 2024 }, 'News • Mar 7 2024'],
  [
    'a story with a plural type',
    { content_type: 'listicles', published_on: PUBLISHED_ON },
    'Listicle • Mar 7 2024',
  ],
  ['news with an invalid date', { content_type: 'news', published_on: 'soon' }, 'News'],
  ['a quiz', { content_type: 'quiz', published_on: PUBLISHED_ON }, 'Quiz'],
  ['an actor', { content_type: 'cast' }, 'Cast'],
  ['an item without a type', { language: 'Tamil' }, ''],
])('lists the facts of %s', (_case, item, facts) => expect(getRowFacts(item).join(' • ')).toBe(facts));

test('lists the cast of films only', () => {
  const casts = [{ cast: { name: 'Asha' } }, { character_name: 'A voice' }, { cast: { name: 'Ravi' } }];
  expect(getCastNames({ content_type: 'movie', casts })).toBe('Asha, Ravi');
  expect(getCastNames({ content_type: 'show', casts })).toBe('');
});
