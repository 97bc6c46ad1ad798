import { expect, test } from 'vitest';
import type { SearchResultItem } from '@/store/reducers/searchResults';
import { castNames, rowFacts } from './resultFacts';

const onZee5 = [{ provider: { name: 'ZEE5' } }, { provider: { name: 'SonyLIV' } }];
const day = '2024-03-07T12:00:00';

test.each<[what: string, item: SearchResultItem, facts: string]>([
  [
    'a film',
    {
      content_type: 'movie',
      primary_language: { name: 'Tamil' },
      language: 'Hindi',
      where_to_watch: onZee5,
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
  ['news', { content_type: 'news', published_on: day, release_year: 2024 }, 'News • Mar 7 2024'],
  ['a story named by its plural', { content_type: 'listicles', published_on: day }, 'Listicle • Mar 7 2024'],
  ['news of a day that is none', { content_type: 'news', published_on: 'soon' }, 'News'],
  ['a quiz', { content_type: 'quiz', published_on: day }, 'Quiz'],
  ['an actor', { content_type: 'cast' }, 'Cast'],
  ['something unknown', { language: 'Tamil' }, ''],
])('lists the facts of %s', (_what, item, facts) => expect(rowFacts(item).join(' • ')).toBe(facts));

test('lists the cast of films only', () => {
  const casts = [{ cast: { name: 'Asha' } }, { character_name: 'A voice' }, { cast: { name: 'Ravi' } }];
  expect(castNames({ content_type: 'movie', casts })).toBe('Asha, Ravi');
  expect(castNames({ content_type: 'show', casts })).toBe('');
});
