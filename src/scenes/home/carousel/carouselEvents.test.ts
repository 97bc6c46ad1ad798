import { expect, test } from 'vitest';
import { reportCarouselBanner, reportCarouselTitle, reportPlansFromBanner } from './carouselEvents';

const lastOf = (service: 'firebase' | 'appsFlyer') => window.device.analytics[service].at(-1);

test.each([
  ['99 characters stay', 77, 77],
  ['100 characters lose the end of the name', 78, 25],
])('the path of a banner: %s', (_rule, length, kept) => {
  reportCarouselBanner({ _id: 'b1', name: 'x'.repeat(length) });
  expect(lastOf('firebase')).toMatchObject({
    name: 'home_carousel',
    params: { eventAction: `/banner_click/banner/${'x'.repeat(kept)}/`, eventValue: 'b1' },
  });
});

test('reports a title without a service', () => {
  reportCarouselTitle('movie', { _id: 't1', name: 'Night Ferry' });
  expect(lastOf('firebase')).toMatchObject({
    params: {
      eventAction: '/banner_click/movie/Night Ferry/',
      eventLabel: 'plain/Night Ferry',
      eventValue: 't1',
    },
  });
});

test('only tells AppsFlyer about steps towards a plan, named after the place', () => {
  const before = window.device.analytics.appsFlyer.length;
  reportCarouselBanner({ name: 'Quiz Night' });
  reportPlansFromBanner({ name: 'Rain Offer', banner_type: 'offer' });
  expect(window.device.analytics.appsFlyer.slice(before).map(({ name }) => name)).toEqual([
    'subscription_journey_started_home_page_carousel_banner',
  ]);
});
