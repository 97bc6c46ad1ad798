import { expect, test } from 'vitest';
import { buildUrl, withQuery } from './buildUrl';

test.each([
  ['a plain ID', buildUrl`v3/mobile/episode/${'ab-1_2.3~4'}`, 'v3/mobile/episode/ab-1_2.3~4'],
  ['an ID with separators', buildUrl`movie/${'a/b?c'}/list?page=${2}`, 'movie/a%2Fb%3Fc/list?page=2'],
  [
    'text with special characters',
    buildUrl`seo/url?seoUrl=${'tom & jerry#1'}&x=1`,
    'seo/url?seoUrl=tom%20%26%20jerry%231&x=1',
  ],
  ['an empty string for a missing value', buildUrl`search?sort_by=${undefined}`, 'search?sort_by='],
])('inserts %s into a URL: $2', (_case, url, expected) => expect(url).toBe(expected));

test.each([
  ['no query', 'footer', undefined, 'footer'],
  ['a query', 'list', { menu: 'Home', page: 0 }, 'list?menu=Home&page=0'],
  ['parameters after an existing query', 'list?randomId=7', { menu: 'Home' }, 'list?randomId=7&menu=Home'],
  ['only missing values', 'list', { a: null, b: undefined }, 'list'],
  ['an empty value', 'list', { language: '' }, 'list?language='],
  [
    'special characters',
    'list',
    { section: 'Movies & Shows', q: 'a,b:[c]' },
    'list?section=Movies+%26+Shows&q=a,b:[c]',
  ],
  ['a plus sign', 'list', { q: 'a+b' }, 'list?q=a%2Bb'],
  ['a list', 'list', { genre: ['1', '2'] }, 'list?genre[]=1&genre[]=2'],
])('builds a URL with %s: $3', (_case, url, query, expected) => expect(withQuery(url, query)).toBe(expected));
