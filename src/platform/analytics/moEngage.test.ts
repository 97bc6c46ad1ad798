import { expect, test } from 'vitest';
import { setPushClickListener } from './moEngage';

test('reports taps on push notifications, even if they came before the listener was set', () => {
  const links: (string | undefined)[] = [];
  window.device.push.click('strimzo://news/1');
  setPushClickListener(({ payload }) => links.push(payload.app_extra?.moe_deeplink));
  window.device.push.click('strimzo://news/2');
  expect(links).toEqual(['strimzo://news/1', 'strimzo://news/2']);
});
