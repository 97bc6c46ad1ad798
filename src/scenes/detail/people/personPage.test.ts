import { expect, test } from 'vitest';
import { config } from '@/platform/config';
import { markWatchlist, personKeyOf, personScreenView } from './personPage';

test.each([
  ['a card', { seoUrl: 'zoya-pinto/p1' }, 'zoya-pinto/p1'],
  ['a link', { seoUrl: `${config.WEB_SITE_ROOT}people/zoya-pinto/p1` }, 'zoya-pinto/p1'],
  ['two halves', { seoUrl1: 'zoya-pinto', seoUrl2: 'p1' }, 'zoya-pinto/p1'],
  ['nothing', {}, '/'],
])('reads the key from %s', (_opener, params, key) => expect(personKeyOf(params)).toBe(key));

test('reports separate screen views for actors and crew members', () => {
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

test('marks the first match of each watchlist title, but no title without an ID', () => {
  const titles = [{ name: 'Nameless' }, { _id: '1' }, { _id: '1' }, { strimzo_id: 's2' }];
  markWatchlist(titles, [{ name: 'Also nameless' }, { _id: '1' }, { strimzo_id: 's2' }]);
  expect(titles.map((title) => 'addedToWatchList' in title)).toEqual([false, true, false, true]);
});
