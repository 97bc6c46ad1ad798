import { beforeEach, expect, test } from 'vitest';
import { getAppState } from './appState';
import { canOpenLink, onLink, openLink } from './links';

const { links } = window.device;

test('returns whether the phone has an app for a link', async () => {
  expect(await canOpenLink('https://partner.example/watch')).toBe(true);
  expect(await canOpenLink('partner://watch/1')).toBe(false);
  links.setCanOpen('partner', true);
  expect(await canOpenLink('partner://watch/1')).toBe(true);
});

test("rejects if the phone can't tell whether it has an app for a link", async () => {
  links.setCanOpen('partner', 'fails');
  await expect(canOpenLink('partner://watch/1')).rejects.toThrow('partner');
});

const receivedLinks: string[] = [];
beforeEach(() => {
  receivedLinks.length = 0;
  return onLink((url) => receivedLinks.push(url));
});

test('returns to the app when another app opens a link to it', async () => {
  await openLink('https://partner.example/watch');
  expect(getAppState()).toBe('background');
  links.open('strimzo://premium');
  expect(getAppState()).toBe('active');
  expect(document.querySelector('.phone-page')).toBeNull();
  expect(receivedLinks).toEqual(['strimzo://premium']);
});

test('ignores links for sign-in SDKs', () => {
  links.open('fb1234://authorize');
  expect(receivedLinks).toEqual([]);
});
