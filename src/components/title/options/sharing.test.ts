import { beforeEach, expect, test, vi } from 'vitest';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { downloadAsBase64 } from '@/platform/fileDownload';
import { share } from '@/platform/share';
import { setPageKeyGetter } from '@/utils/lastPress';
import { shareApp, shareCatalogDetail, shareContentDetail } from './sharing';

vi.mock('@/platform/share', () => ({ share: vi.fn() }));
vi.mock('@/platform/fileDownload', () => ({ downloadAsBase64: vi.fn() }));
const track = vi.spyOn(analyticsTracker, 'track').mockReturnValue();

beforeEach(() => vi.clearAllMocks());

test('opens the share sheet immediately if there is no image', () => {
  shareCatalogDetail('Kadal', 'movie/kadal/7');
  expect(share).toHaveBeenCalledWith(
    expect.objectContaining({ title: ' Watch Kadal', url: '', type: 'image/jpeg' }),
  );
});

test('shares only once after repeated presses, and not after the user leaves the page', async () => {
  vi.mocked(downloadAsBase64).mockResolvedValue(null);
  const press = () => shareCatalogDetail('Kadal', 'movie/kadal/7', 'https://images/kadal.webp');
  press();
  press();
  await vi.waitFor(() => expect(share).toHaveBeenCalled());
  press();
  setPageKeyGetter(() => 'the next page');
  await new Promise((resolve) => setTimeout(resolve));
  expect(share).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ title: ' Watch Kadal', url: '' }));
});

test('shares without the image if it loads too slowly', async () => {
  vi.useFakeTimers();
  vi.mocked(downloadAsBase64).mockReturnValue(new Promise(() => {}));
  shareCatalogDetail('Kadal', 'movie/kadal/7', 'https://images/kadal.webp');
  await vi.advanceTimersByTimeAsync(5000);
  vi.useRealTimers();
  expect(share).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ title: ' Watch Kadal', url: '' }));
});

test('shortens long headlines only in analytics', () => {
  const headline = 'x'.repeat(150);
  shareContentDetail(headline, 'news/x', undefined, 'news');
  expect(track.mock.calls.map(([name, { eventAction } = {}]) => [name, eventAction])).toEqual([
    ['news_share', headline.slice(0, 100)],
    ['share_content_detail', 'news'],
  ]);
  expect(share).toHaveBeenCalledWith(expect.objectContaining({ title: headline }));
});

test.each([
  [
    'both stores',
    'https://apple',
    'https://google',
    '\n      Android: https://google\n      iOS: https://apple',
  ],
  ['Google Play alone', undefined, 'https://google', '\n      Android: https://google'],
  ['the App Store alone', 'https://apple', undefined, '\n      iOS: https://apple'],
])('names the platforms when linking to %s', (_stores, appStoreLink, playStoreLink, links) => {
  shareApp(appStoreLink, playStoreLink);
  const message = `Download Strimzo app now on,${links}`;
  expect(share).toHaveBeenCalledWith(expect.objectContaining({ message }));
});

test('shares only the download link for a title without its own page', () => {
  shareCatalogDetail('Kadal', undefined);
  const message = expect.stringMatching(/^Watch Kadal \nDownload Strimzo now /);
  expect(share).toHaveBeenCalledWith(expect.objectContaining({ message }));
});
