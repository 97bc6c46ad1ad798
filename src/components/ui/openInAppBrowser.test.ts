import { beforeEach, expect, test, vi } from 'vitest';
import { inAppBrowser } from '@/platform/inAppBrowser';
import { openLink } from '@/platform/links';
import { onFlashMessage } from '@/utils/flashMessages';
import { openInAppBrowser } from './openInAppBrowser';

vi.mock('@/platform/inAppBrowser', () => ({
  inAppBrowser: { isAvailable: vi.fn(), open: vi.fn(), close: vi.fn() },
}));
vi.mock('@/platform/links', () => ({ openLink: vi.fn() }));

const messages: string[] = [];
onFlashMessage(({ type, message }) => messages.push(`${type}: ${message}`));

beforeEach(() => {
  vi.clearAllMocks();
  vi.mocked(inAppBrowser.isAvailable).mockResolvedValue(true);
  messages.length = 0;
});

test.each([
  ['adds "https" to a link without a scheme', 'www.example.com', 'https://www.example.com'],
  ['opens a link with "https" unchanged', 'https://example.com/a?b=c', 'https://example.com/a?b=c'],
  ['opens a link with "http" unchanged', 'http://example.com', 'http://example.com'],
])('%s', async (_case, link, url) => {
  await openInAppBrowser(link);
  expect(inAppBrowser.open).toHaveBeenCalledExactlyOnceWith(url);
  expect(messages).toEqual([]);
});

test.each([
  ['a missing link', undefined],
  ['an empty link', ''],
  ['a link that starts with "Http"', 'Http://example.com'],
  ['a link with a leading space', ' https://example.com'],
  ['a path without a host', '/news/1'],
  ["the app's own scheme", 'strimzo://home'],
  ['an unknown scheme', 'httpx://example.com'],
  ['a script', 'javascript:alert(1)'],
])('shows an error for %s', async (_case, link) => {
  await openInAppBrowser(link);
  expect(inAppBrowser.open).not.toHaveBeenCalled();
  expect(openLink).not.toHaveBeenCalled();
  expect(messages).toEqual(['danger: Failed to open content, please try again later.']);
});

test("uses the phone's browser if there is no in-app browser", async () => {
  vi.mocked(inAppBrowser.isAvailable).mockResolvedValue(false);
  await openInAppBrowser('https://example.com');
  expect(openLink).toHaveBeenCalledWith('https://example.com');
});

test('tries again if the in-app browser refuses to open the page', async () => {
  vi.mocked(inAppBrowser.open).mockRejectedValueOnce(new Error('busy'));
  await openInAppBrowser('https://example.com');
  expect(inAppBrowser.open).toHaveBeenCalledTimes(2);
});
