import * as Analytics from '@react-native-firebase/analytics';
import type * as BrowserVersion from './firebaseAnalytics';
import { whenTrackingAllowed } from './whenTrackingAllowed';
import { callSdk } from '../sdkErrors';

export const logEvent: typeof BrowserVersion.logEvent = (name, params) =>
  whenTrackingAllowed(() => Analytics.logEvent(Analytics.getAnalytics(), name, { ...params }));

export const logScreenView: typeof BrowserVersion.logScreenView = (params) =>
  new Promise((resolve) => {
    const log = async () => Analytics.logEvent(Analytics.getAnalytics(), 'screen_view', params);
    whenTrackingAllowed(() => resolve(log()));
  });

export const setUserProperty: typeof BrowserVersion.setUserProperty = (name, value) =>
  whenTrackingAllowed(() => Analytics.setUserProperty(Analytics.getAnalytics(), name, value));

export const setCollectionEnabled: typeof BrowserVersion.setCollectionEnabled = (isOn) =>
  callSdk(() => Analytics.setAnalyticsCollectionEnabled(Analytics.getAnalytics(), isOn));
