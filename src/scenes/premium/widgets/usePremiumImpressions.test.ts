import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { reportViewed } from './usePremiumImpressions';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const reported = () =>
  window.device.analytics.firebase
    .filter(({ name }) => name === 'widget_impression')
    .map(({ params }) => (params as { eventAction: string }).eventAction);

test('reports each kind of recommendation at most once in 20 seconds, for its topmost widget', () => {
  const films = { title: 'Fresh', template_name: 'recommended_movies' };
  const others = [
    { title: 'Highlights', template_name: 'subscription_banner' },
    { title: 'All services', template_name: 'providers' },
    { title: 'x'.repeat(120), template_name: 'recommended_shows' },
  ];
  reportViewed([films, { ...films, title: 'Older' }, ...others]);
  const first = [`/premium/Fresh`, `/premium/${'x'.repeat(90)}`];
  expect(reported()).toEqual(first);

  vi.advanceTimersByTime(19_000);
  reportViewed([{ ...films, title: 'Older' }]);
  expect(reported()).toEqual(first);
  vi.advanceTimersByTime(1000);
  reportViewed([{ ...films, title: 'Older' }]);
  expect(reported()).toEqual([...first, '/premium/Older']);
});
