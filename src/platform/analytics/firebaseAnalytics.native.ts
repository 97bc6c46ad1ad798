import * as Analytics from '@react-native-firebase/analytics';
import type * as Browser from './firebaseAnalytics';
import { whenTrackingAllowed } from './whenTrackingAllowed';
import { ignoreErrors } from '../sdkErrors';

export const logEvent: typeof Browser.logEvent = (name, params) =>
  whenTrackingAllowed(() => Analytics.logEvent(Analytics.getAnalytics(), name, { ...params }));

export const logScreenView: typeof Browser.logScreenView = (params) =>
  new Promise((resolve) => {
    const log = async () => Analytics.logEvent(Analytics.getAnalytics(), 'screen_view', params);
    whenTrackingAllowed(() => resolve(log()));
  });

export const setUserProperty: typeof Browser.setUserProperty = (name, value) =>
  whenTrackingAllowed(() => Analytics.setUserProperty(Analytics.getAnalytics(), name, value));

export const setCollectionEnabled: typeof Browser.setCollectionEnabled = (isOn) =>
  ignoreErrors(() => Analytics.setAnalyticsCollectionEnabled(Analytics.getAnalytics(), isOn));
