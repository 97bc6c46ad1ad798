import { expect, test } from 'vitest';
import { config } from '@/platform/config';
import { markWatchlist, personKeyOf, personScreenView } from './personPage';

test.each([
  ['a card', { seoUrl: 'zoya-pinto/p1' }, 'zoya-pinto/p1'],
  ['a link', { seoUrl: `${config.WEB_SITE_ROOT}people/zoya-pinto/p1` }, 'zoya-pinto/p1'],
  ['two halves', { seoUrl1: 'zoya-pinto', seoUrl2: 'p1' }, 'zoya-pinto/p1'],
  ['nothing', {}, '/'],
])('the key that %s brings', (_opener, params, key) => expect(personKeyOf(params)).toBe(key));

test('actors and film-makers have screen views of their own', () => {
  const opener = { source: 'MovieDetail', sourceWidget: 'Cast', keywordSearched: '' };
  expect(personScreenView({ id: '7', name: 'Zoya Pinto', gender: 'Female' }, opener)).toEqual([
    '/actordetails/Zoya Pinto/Female',
    '/actordetails//7/MovieDetail/Cast/',
  ]);
  const maker = {
    _id: '8',
    name: 'Uday Tomar',
    gender: 'Male',
    content_type: 'crew',
    profession: ['Writer'],
  };
  expect(personScreenView(maker, {})).toEqual(['/crewdetails/Uday Tomar/Writer', '/crewdetails//8///']);
});

test('the watchlist marks the first title that it means, and none without an id', () => {
  const titles = [{ name: 'Nameless' }, { _id: '1' }, { _id: '1' }, { strimzo_id: 's2' }];
  markWatchlist(titles, [{ name: 'Also nameless' }, { _id: '1' }, { strimzo_id: 's2' }]);
  expect(titles.map((title) => 'addedToWatchList' in title)).toEqual([false, true, false, true]);
});
