import { expect, test } from 'vitest';
import { config } from '@/platform/config';
import { markTitlesOnWatchlist, getPersonKey, getPersonScreenView } from './personPage';

test.each([
  ["gets a person's key from a card", { seoUrl: 'zoya-pinto/p1' }, 'zoya-pinto/p1'],
  [
    "gets a person's key from a link",
    { seoUrl: `${config.WEB_SITE_ROOT}people/zoya-pinto/p1` },
    'zoya-pinto/p1',
  ],
  ["joins the two parts of a person's key", { seoUrl1: 'zoya-pinto', seoUrl2: 'p1' }, 'zoya-pinto/p1'],
  ['returns "/" if the page was opened without a key', {}, '/'],
])('%s', (_case, params, key) => expect(getPersonKey(params)).toBe(key));

test('reports different screen views for actors and crew members', () => {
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

test('marks titles that are on the watchlist, but only the first of several duplicates', () => {
  const titles = [{ name: 'Nameless' }, { _id: '1' }, { _id: '1' }, { strimzo_id: 's2' }];
  markTitlesOnWatchlist(titles, [{ name: 'Also nameless' }, { _id: '1' }, { strimzo_id: 's2' }]);
  expect(titles.map((title) => 'addedToWatchList' in title)).toEqual([false, true, false, true]);
});
