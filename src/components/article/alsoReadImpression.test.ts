import { expect, test } from 'vitest';
import { createAlsoReadEvent } from './alsoReadImpression';

const article = { content_type: 'news', meta_title: 'Rain ahead', _id: 'n1', published_on: '2024-01-02' };

test.each([
  ['an algorithm chose the list', 'algo-based'],
  ['`similar_news_type` is missing', undefined],
])('reports the source "algo" if %s', (_case, similar_news_type) => {
  expect(createAlsoReadEvent({ ...article, similar_news_type }, 'NewsDetails')).toMatchObject({
    eventAction: 'NewsDetails/Alsoread',
    eventLabel: 'algo/news/Rain ahead/n1',
    details: {
      source: 'algo',
      title_name: 'Rain ahead',
      formatted_id: 'n1',
      event_location: 'NewsDetails',
    },
  });
});

test('reports the source "editorial" if our editors chose the list', () => {
  const event = createAlsoReadEvent({ ...article, similar_news_type: 'editorial' }, 'NewsDetails');
  expect(event).toMatchObject({
    eventAction: 'NewsDetails/AlsoRead',
    eventLabel: 'editorial/news/Rain ahead/n1',
    details: { source: 'editorial', number_of_seconds: 2, section: 'news' },
  });
  expect(event.details).not.toHaveProperty('formatted_id');
  expect(event.details).not.toHaveProperty('event_location');
});
