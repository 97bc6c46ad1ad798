import { expect, test } from 'vitest';
import { areAdsAllowed } from './areAdsAllowed';

test.each([
  ['{"news_detail":true}', 'news_detail', true],
  ['{"news_detail":true}', 'review_detail', false],
  ['{"news_detail":true}', undefined, false],
  ['{"news_detail":1}', 'news_detail', false],
  ['{"news_detail":"true"}', 'news_detail', false],
  ['', 'news_detail', false],
  [undefined, 'news_detail', false],
  ['not JSON', 'news_detail', false],
  ['null', 'news_detail', false],
])('the switches %j allow ads on page %j: %s', (switches, page, isAllowed) =>
  expect(areAdsAllowed(switches, page)).toBe(isAllowed),
);
