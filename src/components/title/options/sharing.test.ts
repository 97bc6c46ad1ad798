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

const shareWithImage = () => shareCatalogDetail('Kadal', 'movie/kadal/7', 'https://images/kadal.webp');
const waitForImage = () => new Promise((resolve) => setTimeout(resolve));

test('shares only once after repeated presses', async () => {
  vi.mocked(downloadAsBase64).mockResolvedValue(null);
  shareWithImage();
  shareWithImage();
  await waitForImage();
  expect(share).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ title: ' Watch Kadal', url: '' }));
});

test("doesn't share if the user leaves the page while the image loads", async () => {
  vi.mocked(downloadAsBase64).mockResolvedValue(null);
  shareWithImage();
  setPageKeyGetter(() => 'the next page');
  await waitForImage();
  expect(share).not.toHaveBeenCalled();
});

test('shares without the image if it loads too slowly', async () => {
  vi.useFakeTimers();
  vi.mocked(downloadAsBase64).mockReturnValue(new Promise(() => {}));
  shareWithImage();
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

test('shares only the download link for a title without a permalink', () => {
  shareCatalogDetail('Kadal', undefined);
  const message = expect.stringMatching(/^Watch Kadal \nDownload Strimzo now /);
  expect(share).toHaveBeenCalledWith(expect.objectContaining({ message }));
});
