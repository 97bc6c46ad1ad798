import { expect, test } from 'vitest';
import { areAdsAllowed } from './areAdsAllowed';

test('allows ads on a page whose switch is on', () =>
  expect(areAdsAllowed('{"news_detail":true}', 'news_detail')).toBe(true));

test.each([
  ['only another page has a switch', '{"news_detail":true}', 'review_detail'],
  ['no page is given', '{"news_detail":true}', undefined],
  ['the switch is a number', '{"news_detail":1}', 'news_detail'],
  ['the switch is a string', '{"news_detail":"true"}', 'news_detail'],
  ['the switches are empty', '', 'news_detail'],
  ["the switches haven't loaded", undefined, 'news_detail'],
  ["the switches aren't valid JSON", 'not JSON', 'news_detail'],
  ['the switches are null', 'null', 'news_detail'],
])("doesn't allow ads if %s", (_case, switches, page) => expect(areAdsAllowed(switches, page)).toBe(false));
