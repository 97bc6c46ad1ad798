import { expect, test, vi } from 'vitest';
import { inAppBrowser } from './inAppBrowser.native';
import type { PlatformName } from './platformName';
import { whenAppUncovered } from '@/utils/webPageOverApp';

const phone = vi.hoisted(() => ({ platform: 'ios' as PlatformName }));
vi.mock('./platformName', () => ({ platformName: () => phone.platform }));
const browser = vi.hoisted(() => ({
  openBrowserAsync: vi.fn(),
  dismissBrowser: vi.fn(),
  getCustomTabsSupportingBrowsersAsync: vi.fn(),
}));
const listeners = vi.hoisted(() => new Set<(state: string) => void>());
const emitAppState = (state: string) => [...listeners].forEach((listener) => listener(state));
vi.mock('./appState', () => ({
  onAppStateChange(listener: (state: string) => void) {
    listeners.add(listener);
    return () => listeners.delete(listener);
  },
}));
vi.mock('expo-web-browser', () => ({
  ...browser,
  WebBrowserPresentationStyle: { FULL_SCREEN: 'fullScreen' },
  WebBrowserResultType: { LOCKED: 'locked', CANCEL: 'cancel', OPENED: 'opened' },
}));

test('opens a page on an iPhone only after the previous one closes', async () => {
  let finishClosing = () => {};
  browser.dismissBrowser.mockReturnValueOnce(new Promise<void>((resolve) => (finishClosing = resolve)));
  browser.openBrowserAsync.mockResolvedValueOnce({ type: 'cancel' });
  inAppBrowser.close();
  const opening = inAppBrowser.open('https://example.com');
  await new Promise((resolve) => setTimeout(resolve));
  expect(browser.openBrowserAsync).not.toHaveBeenCalled();
  finishClosing();
  await opening;
});

test('rejects a page if another one is still open', async () => {
  browser.openBrowserAsync.mockResolvedValueOnce({ type: 'locked' });
  await expect(inAppBrowser.open('https://example.com')).rejects.toThrow('still open');
});

test("rejects URLs that aren't for web pages", async () => {
  await expect(inAppBrowser.open('tel:100')).rejects.toThrow('web pages');
});

test.each([
  [
    "the user's default browser",
    { defaultBrowserPackage: 'chosen', preferredBrowserPackage: 'other' },
    'chosen',
  ],
  [
    'the suggested browser if the user has no default',
    { defaultBrowserPackage: null, preferredBrowserPackage: 'other' },
    'other',
  ],
  [
    'the first browser if none is suggested',
    { defaultBrowserPackage: null, preferredBrowserPackage: null },
    'first',
  ],
])('on Android, opens pages in %s', async (_case, browsers, expected) => {
  phone.platform = 'android';
  const browserPackages = ['first', 'other', 'chosen'];
  browser.getCustomTabsSupportingBrowsersAsync.mockResolvedValue({ ...browsers, browserPackages });
  browser.openBrowserAsync.mockResolvedValueOnce({ type: 'opened' });
  await inAppBrowser.open('https://www.strimzo.example/news/a');
  const options = expect.objectContaining({ browserPackage: expected });
  expect(browser.openBrowserAsync).toHaveBeenLastCalledWith('https://www.strimzo.example/news/a', options);
});

test('on Android, a web page covers the app until the app is active again', async () => {
  phone.platform = 'android';
  browser.openBrowserAsync.mockResolvedValueOnce({ type: 'opened' });
  await inAppBrowser.open('https://www.strimzo.example/news/a');
  const callback = vi.fn();
  whenAppUncovered(callback);
  emitAppState('background');
  expect(callback).not.toHaveBeenCalled();
  emitAppState('active');
  await vi.waitFor(() => expect(callback).toHaveBeenCalled());
});
