import { expect, test } from 'vitest';
import { createAlsoReadEvent } from './alsoReadImpression';

const article = { content_type: 'news', meta_title: 'Rain ahead', _id: 'n1', published_on: '2024-01-02' };

const createEvent = (similar_news_type?: string) =>
  createAlsoReadEvent({ ...article, similar_news_type }, 'NewsDetails');

test.each([
  ['algo', 'an algorithm chose the list', 'algo-based'],
  ['algo', '`similar_news_type` is missing', undefined],
  ['editorial', 'our editors chose the list', 'editorial'],
])('reports the source "%s" if %s', (source, _case, similar_news_type) => {
  expect(createEvent(similar_news_type)).toMatchObject({
    eventLabel: `${source}/news/Rain ahead/n1`,
    details: { source, number_of_seconds: 2, section: 'news' },
  });
});

test('spells the action "Alsoread" for an algorithm, but "AlsoRead" for our editors', () => {
  expect(createEvent('algo-based').eventAction).toBe('NewsDetails/Alsoread');
  expect(createEvent('editorial').eventAction).toBe('NewsDetails/AlsoRead');
});

test("uses the meta title as `title_name` if the headline is missing, but not for our editors' lists", () => {
  expect(createEvent('algo-based').details.title_name).toBe('Rain ahead');
  expect(createEvent('editorial').details.title_name).toBe('');
});

test('adds the formatted ID and location only if an algorithm chose the list', () => {
  const addedDetails = { formatted_id: 'n1', event_location: 'NewsDetails' };
  expect(createEvent('algo-based').details).toMatchObject(addedDetails);
  const { details } = createEvent('editorial');
  expect(details).not.toHaveProperty('formatted_id');
  expect(details).not.toHaveProperty('event_location');
});
