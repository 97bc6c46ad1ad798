import { expect, test, vi } from 'vitest';
import { inAppBrowser } from './inAppBrowser.native';

vi.mock('./platformName', () => ({ platformName: () => 'ios' }));
const safari = vi.hoisted(() => ({ openBrowserAsync: vi.fn(), dismissBrowser: vi.fn() }));
vi.mock('expo-web-browser', () => ({
  ...safari,
  WebBrowserPresentationStyle: { FULL_SCREEN: 'fullScreen' },
  WebBrowserResultType: { LOCKED: 'locked', CANCEL: 'cancel' },
}));

test('an iPhone opens a page only when the one before has gone, and tells when it does not open', async () => {
  let hasGone = () => {};
  safari.dismissBrowser.mockReturnValueOnce(new Promise<void>((resolve) => (hasGone = resolve)));
  safari.openBrowserAsync.mockResolvedValueOnce({ type: 'cancel' });
  inAppBrowser.close();
  const isOver = inAppBrowser.open('https://example.com');
  await new Promise((resolve) => setTimeout(resolve));
  expect(safari.openBrowserAsync).not.toHaveBeenCalled();
  hasGone();
  await isOver;

  safari.openBrowserAsync.mockResolvedValueOnce({ type: 'locked' });
  await expect(inAppBrowser.open('https://example.com')).rejects.toThrow('still open');
  await expect(inAppBrowser.open('tel:100')).rejects.toThrow('web pages');
});
