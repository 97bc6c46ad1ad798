import { expect, test, vi } from 'vitest';
import { inAppBrowser } from './inAppBrowser.native';
import type { PlatformName } from './platformName';
import { whenUncovered } from '@/utils/webPageOverApp';

const phone = vi.hoisted(() => ({ name: 'ios' as PlatformName }));
vi.mock('./platformName', () => ({ platformName: () => phone.name }));
const browser = vi.hoisted(() => ({
  openBrowserAsync: vi.fn(),
  dismissBrowser: vi.fn(),
  getCustomTabsSupportingBrowsersAsync: vi.fn(),
}));
const listeners = vi.hoisted(() => new Set<(state: string) => void>());
const tellState = (state: string) => [...listeners].forEach((listener) => listener(state));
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

test('an iPhone waits for the previous page to close, and reports a page that fails to open', async () => {
  let hasGone = () => {};
  browser.dismissBrowser.mockReturnValueOnce(new Promise<void>((resolve) => (hasGone = resolve)));
  browser.openBrowserAsync.mockResolvedValueOnce({ type: 'cancel' });
  inAppBrowser.close();
  const isOver = inAppBrowser.open('https://example.com');
  await new Promise((resolve) => setTimeout(resolve));
  expect(browser.openBrowserAsync).not.toHaveBeenCalled();
  hasGone();
  await isOver;

  browser.openBrowserAsync.mockResolvedValueOnce({ type: 'locked' });
  await expect(inAppBrowser.open('https://example.com')).rejects.toThrow('still open');
  await expect(inAppBrowser.open('tel:100')).rejects.toThrow('web pages');
});

test.each([
  ['the chosen one', { defaultBrowserPackage: 'chosen', preferredBrowserPackage: 'other' }, 'chosen'],
  ['one that suits', { defaultBrowserPackage: null, preferredBrowserPackage: 'other' }, 'other'],
  ['any', { defaultBrowserPackage: null, preferredBrowserPackage: null }, 'first'],
])(
  'Android is told which browser to use, so that it never picks this app: %s',
  async (_which, found, named) => {
    phone.name = 'android';
    const browserPackages = ['first', 'other', 'chosen'];
    browser.getCustomTabsSupportingBrowsersAsync.mockResolvedValue({ ...found, browserPackages });
    browser.openBrowserAsync.mockResolvedValueOnce({ type: 'opened' });
    await inAppBrowser.open('https://www.strimzo.example/news/a');
    const options = expect.objectContaining({ browserPackage: named });
    expect(browser.openBrowserAsync).toHaveBeenLastCalledWith('https://www.strimzo.example/news/a', options);
  },
);

test('on Android, a page covers the app until the app is active again', async () => {
  phone.name = 'android';
  browser.openBrowserAsync.mockResolvedValueOnce({ type: 'opened' });
  await inAppBrowser.open('https://www.strimzo.example/news/a');
  const step = vi.fn();
  whenUncovered(step);
  tellState('background');
  expect(step).not.toHaveBeenCalled();
  tellState('active');
  await vi.waitFor(() => expect(step).toHaveBeenCalled());
});
