import { beforeEach, expect, test, vi } from 'vitest';
import { deviceInfo } from '@/platform/deviceInfo';
import * as appsFlyer from '@/platform/analytics/appsFlyer';
import * as firebase from '@/platform/analytics/firebaseAnalytics';
import * as moEngage from '@/platform/analytics/moEngage';
import { getFormattedMovieId, getPreferredProvidersByName, trackErrorEvent } from './analyticsParams';
import { analyticsTracker } from './analyticsTracker';

vi.mock('@/platform/analytics/firebaseAnalytics', { spy: true });
vi.mock('@/platform/analytics/moEngage', { spy: true });
vi.mock('@/platform/analytics/appsFlyer', { spy: true });

beforeEach(() => vi.clearAllMocks());

test('sends an event to Firebase, AppsFlyer and MoEngage', () => {
  const params = { eventCategory: 'other', eventAction: '/home', eventValue: '', formatted_id: 'Hindi_7' };
  analyticsTracker.track('title_click', params);

  expect(firebase.logEvent).toHaveBeenCalledWith('title_click', params);
  expect(appsFlyer.logEvent).toHaveBeenCalledWith('title_click', params);
  expect(moEngage.trackEvent).toHaveBeenCalledWith('title_click', [
    ['eventCategory', 'title_click'],
    ['eventAction', '/home'],
    ['eventLabel', undefined],
    ['eventValue', ''],
    ['previous_page_data', undefined],
    ['strimzo_id', undefined],
  ]);
});

test("doesn't send excluded events to AppsFlyer", () => {
  analyticsTracker.track('sso__resend_otp');
  expect(firebase.logEvent).toHaveBeenCalledExactlyOnceWith('sso__resend_otp', {
    eventCategory: 'sso__resend_otp',
  });
  expect(appsFlyer.logEvent).not.toHaveBeenCalled();
});

test('shortens long screen names for Firebase only', async () => {
  const name = `/${'x'.repeat(100)}`;
  await analyticsTracker.screenView(name, name.slice(0, 100));
  expect(firebase.logScreenView).toHaveBeenCalledWith({
    screen_name: name.slice(0, 100),
    screen_class: name.slice(0, 100),
  });
  expect(moEngage.trackEvent).toHaveBeenCalledWith('screen_view', [['screen', name]]);
});

test("doesn't send MoEngage a screen view that Firebase refused", async () => {
  vi.mocked(firebase.logScreenView).mockRejectedValueOnce(new Error('off'));
  await analyticsTracker.screenView('Home');
  expect(moEngage.trackEvent).not.toHaveBeenCalled();
});

test('changes only the given user properties', () => {
  analyticsTracker.setAnalyticsUserProperties({ userType: 'guest', userPlanSubscribed: ' ' });
  const expectedCalls = [
    ['userType', 'guest'],
    ['userPlanSubscribed', ' '],
  ];
  expect(vi.mocked(firebase.setUserProperty).mock.calls).toEqual(expectedCalls);
  expect(vi.mocked(moEngage.setUserAttribute).mock.calls).toEqual(expectedCalls);
});

test('reports a tap on "Try Again" only if the device has a name', () => {
  trackErrorEvent('homeerror', 'Oops ! Something went wrong', '');
  expect(firebase.logEvent).toHaveBeenCalledWith('error_retry_click', {
    eventCategory: 'error_retry_click',
    eventAction: 'homeerror',
    eventLabel: '/Oops ! Something went wrong/',
    eventValue: `/My phone/${deviceInfo.osVersion()}`,
  });

  vi.spyOn(deviceInfo, 'deviceName').mockReturnValueOnce('');
  trackErrorEvent('homeerror', 'Oops', '');
  expect(firebase.logEvent).toHaveBeenCalledOnce();
});

test.each([
  ['a Hindi title', 'Hindi_5', { id: '5', _id: 'a', primary_language: { name: 'Hindi' } }],
  ['a title with only a database ID', 'English_a', { id: '', _id: 'a' }],
  ['an empty record', 'English_', {}],
])('formats the ID of %s as "%s" for analytics', (_case, id, title) =>
  expect(getFormattedMovieId(title)).toBe(id),
);

test('lists the names of at most five services', () => {
  const services = ['a', 'b', 'c', 'd', 'e', 'f'].map((provider) => ({ provider }));
  expect(getPreferredProvidersByName(services)).toBe('a,b,c,d,e');
  expect(getPreferredProvidersByName()).toBe('');
});
