import { expect, test } from 'vitest';
import {
  reportContentBannerClick,
  reportCarouselTitleClick,
  reportAllPlansBannerClick,
} from './carouselEvents';

const getLastEvent = (analyticsService: 'firebase' | 'appsFlyer') =>
  window.device.analytics[analyticsService].at(-1);

test.each([
  ['reports the full name of a clicked banner if the event action has 99 characters', 77, 77],
  ['shortens the name of a clicked banner if the event action would have 100 characters', 78, 25],
])('%s', (_case, nameLength, reportedNameLength) => {
  reportContentBannerClick({ _id: 'b1', name: 'x'.repeat(nameLength) });
  expect(getLastEvent('firebase')).toMatchObject({
    name: 'home_carousel',
    params: { eventAction: `/banner_click/banner/${'x'.repeat(reportedNameLength)}/`, eventValue: 'b1' },
  });
});

test('reports a click on a title that is not on any service', () => {
  reportCarouselTitleClick('movie', { _id: 't1', name: 'Night Ferry' });
  expect(getLastEvent('firebase')).toMatchObject({
    params: {
      eventAction: '/banner_click/movie/Night Ferry/',
      eventLabel: 'plain/Night Ferry',
      eventValue: 't1',
    },
  });
});

test('reports a click on a banner to AppsFlyer only if the banner leads to plans', () => {
  const previousCount = window.device.analytics.appsFlyer.length;
  reportContentBannerClick({ name: 'Quiz Night' });
  reportAllPlansBannerClick({ name: 'Rain Offer', banner_type: 'offer' });
  expect(window.device.analytics.appsFlyer.slice(previousCount).map(({ name }) => name)).toEqual([
    'subscription_journey_started_home_page_carousel_banner',
  ]);
});
