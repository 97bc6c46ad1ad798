import { expect, test } from 'vitest';
import { config } from '@/platform/config';
import { markTitlesOnWatchlist, getPersonKey, getPersonScreenView } from './personPage';

test.each([
  ['a card', { seoUrl: 'zoya-pinto/p1' }, 'zoya-pinto/p1'],
  ['a link', { seoUrl: `${config.WEB_SITE_ROOT}people/zoya-pinto/p1` }, 'zoya-pinto/p1'],
  ['a key in two parts', { seoUrl1: 'zoya-pinto', seoUrl2: 'p1' }, 'zoya-pinto/p1'],
  ['parameters without a key', {}, '/'],
])("gets a person's key from %s: $2", (_case, params, key) => expect(getPersonKey(params)).toBe(key));

test('reports separate screen views for actors and crew members', () => {
  const params = { source: 'MovieDetail', sourceWidget: 'Cast', keywordSearched: '' };
  expect(getPersonScreenView({ id: '7', name: 'Zoya Pinto', gender: 'Female' }, params)).toEqual([
    '/actordetails/Zoya Pinto/Female',
    '/actordetails//7/MovieDetail/Cast/',
  ]);
  const writer = {
    _id: '8',
    name: 'Uday Tomar',
    gender: 'Male',
    content_type: 'crew',
    profession: ['Writer'],
  };
  expect(getPersonScreenView(writer, {})).toEqual(['/crewdetails/Uday Tomar/Writer', '/crewdetails//8///']);
});

test('sets the watchlist flag only on the first record of a title', () => {
  const titles = [{ name: 'Nameless' }, { _id: '1' }, { _id: '1' }, { strimzo_id: 's2' }];
  markTitlesOnWatchlist(titles, [{ name: 'Also nameless' }, { _id: '1' }, { strimzo_id: 's2' }]);
  expect(titles.map((title) => 'addedToWatchList' in title)).toEqual([false, true, false, true]);
});
