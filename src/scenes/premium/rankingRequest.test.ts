import { expect, test } from 'vitest';
import { premiumWidgetList } from '@/constants/premiumWidgets';
import { getRankingUrl } from './rankingRequest';

test.each([
  ['one language', 'Hindi', 'Hindi'],
  ['several languages', ['Hindi', 'Tamil'], 'Hindi,Tamil'],
  ['several IDs', [12, 7], '12,7'],
  ['no language', null, ''],
])('creates the query parameter for %s: $2', (_case, filter, expected) => {
  const widget = { section: 'crime', language: filter, genre_id: filter };
  const [entry] = premiumWidgetList({ result: [{ active: [widget] }] })!.result![0].active!;
  const { searchParams } = new URL(getRankingUrl(entry, 1), 'https://api.example');
  expect([searchParams.get('language'), searchParams.get('genre_id')]).toEqual([expected, expected]);
});
