import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { reportRecommendationImpressions } from './usePremiumImpressions';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const getReportedPaths = () =>
  window.device.analytics.firebase
    .filter(({ name }) => name === 'widget_impression')
    .map(({ params }) => (params as { eventAction: string }).eventAction);

test('reports only recommendations, each template at most once every 20 seconds, and shortens long headings', () => {
  const films = { title: 'Fresh', template_name: 'recommended_movies' };
  const otherWidgets = [
    { title: 'Highlights', template_name: 'subscription_banner' },
    { title: 'All services', template_name: 'providers' },
    { title: 'x'.repeat(120), template_name: 'recommended_shows' },
  ];
  reportRecommendationImpressions([films, { ...films, title: 'Older' }, ...otherWidgets]);
  const firstPaths = [`/premium/Fresh`, `/premium/${'x'.repeat(90)}`];
  expect(getReportedPaths()).toEqual(firstPaths);

  vi.advanceTimersByTime(19_000);
  reportRecommendationImpressions([{ ...films, title: 'Older' }]);
  expect(getReportedPaths()).toEqual(firstPaths);
  vi.advanceTimersByTime(1000);
  reportRecommendationImpressions([{ ...films, title: 'Older' }]);
  expect(getReportedPaths()).toEqual([...firstPaths, '/premium/Older']);
});
