import { expect, test } from 'vitest';
import { getAppState } from './appState';
import { canOpenLink, onLink, openLink } from './links';

test("returns whether the phone has an app for a link, and rejects if the phone can't tell", async () => {
  const { links } = window.device;
  expect(await canOpenLink('https://partner.example/watch')).toBe(true);
  expect(await canOpenLink('partner://watch/1')).toBe(false);
  links.setCanOpen('partner', true);
  expect(await canOpenLink('partner://watch/1')).toBe(true);
  links.setCanOpen('partner', 'fails');
  await expect(canOpenLink('partner://watch/1')).rejects.toThrow('partner');
});

test('returns to the app when another app opens a link to it, and ignores links for its SDKs', async () => {
  const receivedLinks: string[] = [];
  const unsubscribe = onLink((url) => receivedLinks.push(url));
  await openLink('https://partner.example/watch');
  expect(getAppState()).toBe('background');
  window.device.links.open('strimzo://premium');
  expect(getAppState()).toBe('active');
  expect(document.querySelector('.phone-page')).toBeNull();
  // A callback to a sign-in SDK isn't meant for the app.
  window.device.links.open('fb1234://authorize');
  expect(receivedLinks).toEqual(['strimzo://premium']);
  unsubscribe();
});
