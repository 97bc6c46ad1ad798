import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { reportRecommendationImpressions } from './usePremiumImpressionTracker';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  // Ends the 20 seconds during which a template isn't reported again.
  vi.runAllTimers();
  vi.useRealTimers();
  window.device.analytics.firebase.length = 0;
});

const getReportedPaths = () =>
  window.device.analytics.firebase
    .filter(({ name }) => name === 'widget_impression')
    .map(({ params }) => (params as { eventAction: string }).eventAction);

test('only reports widgets with recommendations', () => {
  reportRecommendationImpressions([
    { title: 'Highlights', template_name: 'subscription_banner' },
    { title: 'All services', template_name: 'providers' },
    { title: 'Fresh', template_name: 'recommended_movies' },
  ]);
  expect(getReportedPaths()).toEqual(['/premium/Fresh']);
});

test('reports each template at most once every 20 seconds', () => {
  const fresh = { title: 'Fresh', template_name: 'recommended_movies' };
  const older = { ...fresh, title: 'Older' };
  reportRecommendationImpressions([fresh, older]);
  vi.advanceTimersByTime(19_000);
  reportRecommendationImpressions([older]);
  expect(getReportedPaths()).toEqual(['/premium/Fresh']);
  vi.advanceTimersByTime(1000);
  reportRecommendationImpressions([older]);
  expect(getReportedPaths()).toEqual(['/premium/Fresh', '/premium/Older']);
});

test('shortens long headings in reports', () => {
  reportRecommendationImpressions([{ title: 'x'.repeat(120), template_name: 'recommended_shows' }]);
  expect(getReportedPaths()).toEqual([`/premium/${'x'.repeat(90)}`]);
});
