import { afterEach, expect, test, vi } from 'vitest';
import { getHomeAdSize } from './adRules';

const phone = vi.hoisted(() => ({ name: 'android' }));
vi.mock('@/platform/platformName', () => ({ platformName: () => phone.name }));
afterEach(() => void (phone.name = 'android'));

const PROMOTION = 'ads_promotion';

test.each([
  ['a promotion for premium users, even without an ad unit', PROMOTION, true, '', [390, 150]],
  ['a promotion without an ad unit', PROMOTION, false, '', undefined],
  ['a promotion', PROMOTION, false, '/unit', [390, 150]],
  ['an ad for premium users', '', true, '/unit', undefined],
  ['an ad without an ad unit', '', false, '', undefined],
  ['an ad', '', false, '/unit', [300, 280]],
])('returns the size of %s', (_case, content_type, isPremiumUser, adCode, size) => {
  const adSize = getHomeAdSize({ content_type, isPremiumUser, adCode }, true);
  expect(adSize && [adSize.width, adSize.height]).toEqual(size);
});

test('reserves no space on pages without ads', () => {
  const ad = { content_type: '', isPremiumUser: false, adCode: '/unit' };
  expect(getHomeAdSize(ad, false)).toEqual({ width: 0, height: 0 });
});

test('reserves a taller space for promotions to premium users on iPhones', () => {
  phone.name = 'ios';
  const promotion = { content_type: PROMOTION, isPremiumUser: true, adCode: '/unit' };
  expect(getHomeAdSize(promotion, true)).toEqual({ width: 300, height: 280 });
});
