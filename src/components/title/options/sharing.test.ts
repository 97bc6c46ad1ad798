import { beforeEach, expect, test, vi } from 'vitest';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { downloadAsBase64 } from '@/platform/fileDownload';
import { share } from '@/platform/share';
import { findPageInFrontWith } from '@/utils/lastPress';
import { shareApp, shareCatalogDetail, shareContentDetail } from './sharing';

vi.mock('@/platform/share', () => ({ share: vi.fn() }));
vi.mock('@/platform/fileDownload', () => ({ downloadAsBase64: vi.fn() }));
const track = vi.spyOn(analyticsTracker, 'track').mockReturnValue();

beforeEach(() => vi.clearAllMocks());

test('without a picture the sheet opens at once', () => {
  shareCatalogDetail('Kadal', 'movie/kadal/7');
  expect(share).toHaveBeenCalledWith(
    expect.objectContaining({ title: ' Watch Kadal', url: '', type: 'image/jpeg' }),
  );
});

test('what has a picture is shared once, also without the picture when that cannot be had', async () => {
  vi.mocked(downloadAsBase64).mockResolvedValue(null);
  const press = () => shareCatalogDetail('Kadal', 'movie/kadal/7', 'https://pictures/kadal.webp');
  press();
  press();
  await vi.waitFor(() => expect(share).toHaveBeenCalled());
  press();
  findPageInFrontWith(() => 'the next page');
  await new Promise((resolve) => setTimeout(resolve));
  expect(share).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ title: ' Watch Kadal', url: '' }));
});

test('nobody waits for long for a picture', async () => {
  vi.useFakeTimers();
  vi.mocked(downloadAsBase64).mockReturnValue(new Promise(() => {}));
  shareCatalogDetail('Kadal', 'movie/kadal/7', 'https://pictures/kadal.webp');
  await vi.advanceTimersByTimeAsync(5000);
  vi.useRealTimers();
  expect(share).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ title: ' Watch Kadal', url: '' }));
});

test('an article is reported by the start of its headline and shared with all of it', () => {
  const headline = 'x'.repeat(150);
  shareContentDetail(headline, 'news/x', undefined, 'news');
  expect(track.mock.calls.map(([name, { eventAction } = {}]) => [name, eventAction])).toEqual([
    ['news_share', headline.slice(0, 100)],
    ['share_content_detail', 'news'],
  ]);
  expect(share).toHaveBeenCalledWith(expect.objectContaining({ title: headline }));
});

test.each([
  ['https://apple', 'https://google', '\n      Android: https://google\n      iOS: https://apple'],
  [undefined, 'https://google', '\n      Android: https://google'],
  ['https://apple', undefined, '\n      iOS: https://apple'],
])('the stores %s and %s stand behind the names of their phones', (apple, google, links) => {
  shareApp(apple, google);
  const message = `Download Strimzo app now on,${links}`;
  expect(share).toHaveBeenCalledWith(expect.objectContaining({ message }));
});

test("a title without a page of its own does not lead to the web site's front page", () => {
  shareCatalogDetail('Kadal', undefined);
  const message = expect.stringMatching(/^Watch Kadal \nDownload Strimzo now /);
  expect(share).toHaveBeenCalledWith(expect.objectContaining({ message }));
});
