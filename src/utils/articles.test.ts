import { expect, test } from 'vitest';
import { getListiclesNews, getNews } from './articles';

test('converts an article to a card, with fallbacks for empty fields', () => {
  const [card] = getNews([
    {
      content_type: 'quiz',
      title: '',
      headline: 'Ten questions',
      published_date: '2024-01-02',
      published_on: '2024-01-01',
      cover_image: {},
      news: { strimzo_id: 'q1' },
      source: { name: 'DailyQuill', logo_url: 'https://x.test/l.png' },
    },
  ]);
  expect(card).toMatchObject({
    content_type: 'quiz',
    news_type: 'quiz',
    strimzo_id: 'q1',
    title: 'Ten questions',
    headline: 'Ten questions',
    coverImage: 'http://',
    cover_image: { url: 'http://' },
    publishedOn: '2024-01-02',
    published_on: '2024-01-02',
    publisherName: 'DailyQuill',
    logoUrl: 'https://x.test/l.png',
  });
});

test("reads the articles nested in a title's news", () => {
  const entry = {
    content_type: 'news',
    title: 'Long title',
    headline: 'Short',
    published_on: '2024-01-01',
    seo_url: 'outside',
    news: { strimzo_id: 'n1', cover_image: { url: 'https://x.test/c.png' }, seo_url: 'inside' },
  };
  expect(getNews([entry], false)).toEqual([
    expect.objectContaining({
      strimzo_id: 'n1',
      title: 'Short',
      headline: 'Long title',
      coverImage: 'https://x.test/c.png',
      seo_url: 'inside',
    }),
  ]);
});

test('returns undefined in place of missing articles', () => {
  const cards = getNews([null, { content_type: 'news' }], false);
  expect(cards).toEqual([undefined, expect.objectContaining({ content_type: 'news' })]);
});

test('returns undefined for a missing list of articles', () => expect(getNews(undefined)).toBeUndefined());

test('converts listicles to cards, with Strimzo as the publisher', () => {
  const [withoutImage, withImage] = getListiclesNews([
    { name: 'Best of May', images: [] },
    {
      name: 'Best of June',
      content_type: 'list',
      images: [{ url: 'https://x.test/j.png', caption: 'June' }],
    },
  ]);
  expect(withoutImage).toMatchObject({
    title: 'Best of May',
    content_type: 'listicles',
    news_type: 'listicles',
    publisher: 'Strimzo',
    publisherShort: 'OTT',
    coverImage: 'http://',
    images: [{ url: 'http://', caption: '' }],
  });
  expect(withImage).toMatchObject({
    news_type: 'list',
    images: [{ url: 'https://x.test/j.png', caption: 'June' }],
  });
});
