import { expect, test } from 'vitest';
import { premiumWidgetsResponse } from '@/constants/premiumWidgets';
import { getRankingUrl } from './rankingRequest';

test.each([
  ['a single filter value', 'Hindi', 'Hindi'],
  ['several filter values, separated by commas', ['Hindi', 'Tamil'], 'Hindi,Tamil'],
  ['several numeric IDs, separated by commas', [12, 7], '12,7'],
  ['an empty parameter for a missing filter', null, ''],
])('requests a ranking with %s', (_case, filter, expected) => {
  const widget = { section: 'crime', language: filter, genre_id: filter };
  const [entry] = premiumWidgetsResponse({ result: [{ active: [widget] }] })!.result![0].active!;
  const { searchParams } = new URL(getRankingUrl(entry), 'https://api.example');
  expect([searchParams.get('language'), searchParams.get('genre_id')]).toEqual([expected, expected]);
});
