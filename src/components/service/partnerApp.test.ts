import { beforeEach, expect, test } from 'vitest';
import { storage } from '@/platform/storage';
import { dismissPartnerApp, isPartnerAppDismissed } from './partnerApp';

const [zee5, sonyLiv, sunNxt] = ['ZEE5', 'SonyLIV', 'Sun NXT'].map((name) => ({ provider: { name } }));
const DISMISSED_SERVICES_KEY = 'widgetPromoteBaneerDissmissArr';

beforeEach(() => localStorage.clear());

test('recommends an app until the user dismisses it for that service', async () => {
  expect(await isPartnerAppDismissed(zee5)).toBe(false);
  await dismissPartnerApp(zee5);
  await dismissPartnerApp(sunNxt);
  expect(await storage.get(DISMISSED_SERVICES_KEY)).toBe('["zee5","sun nxt"]');
  expect(await Promise.all([zee5, sonyLiv, sunNxt].map(isPartnerAppDismissed))).toEqual([true, false, true]);
});

test.each([null, 'not JSON'])(
  'applies a dismissal to every service if the stored list is %s',
  async (list) => {
    await storage.set('widgetPromoteBaneerDissmiss', 'true');
    if (list) await storage.set(DISMISSED_SERVICES_KEY, list);
    expect(await isPartnerAppDismissed(sonyLiv)).toBe(true);
  },
);
