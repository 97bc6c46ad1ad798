import { afterEach, expect, test, vi } from 'vitest';
import { getHomeAdSize } from './adRules';

const phone = vi.hoisted(() => ({ platform: 'android' }));
vi.mock('@/platform/platformName', () => ({ platformName: () => phone.platform }));
afterEach(() => void (phone.platform = 'android'));

const PROMOTION = 'ads_promotion';

test.each([
  ['shows promotions without an ad unit to premium users', PROMOTION, true, '', [390, 150]],
  ['hides promotions without an ad unit from other users', PROMOTION, false, '', undefined],
  ['shows promotions with an ad unit to other users', PROMOTION, false, '/unit', [390, 150]],
  ['hides ads from premium users', '', true, '/unit', undefined],
  ['hides ads without an ad unit', '', false, '', undefined],
  ['shows ads to other users', '', false, '/unit', [300, 280]],
])('%s', (_case, content_type, isPremiumUser, adCode, size) => {
  const adSize = getHomeAdSize({ content_type, isPremiumUser, adCode }, true);
  expect(adSize && [adSize.width, adSize.height]).toEqual(size);
});

test('reserves no space for ads turned off by the server', () => {
  const ad = { content_type: '', isPremiumUser: false, adCode: '/unit' };
  expect(getHomeAdSize(ad, false)).toEqual({ width: 0, height: 0 });
});

test('shows promotions of 300 × 280 to premium users on iPhones', () => {
  phone.platform = 'ios';
  const promotion = { content_type: PROMOTION, isPremiumUser: true, adCode: '/unit' };
  expect(getHomeAdSize(promotion, true)).toEqual({ width: 300, height: 280 });
});
