import * as Analytics from '@react-native-firebase/analytics';
import type * as Browser from './firebaseAnalytics';
import { measure } from './measuring';
import { quietly } from '../quietly';

export const logEvent: typeof Browser.logEvent = (name, params) =>
  measure(() => Analytics.logEvent(Analytics.getAnalytics(), name, { ...params }));

export const logScreenView: typeof Browser.logScreenView = (params) =>
  new Promise((resolve) => {
    const log = async () => Analytics.logEvent(Analytics.getAnalytics(), 'screen_view', params);
    measure(() => resolve(log()));
  });

export const setUserProperty: typeof Browser.setUserProperty = (name, value) =>
  measure(() => Analytics.setUserProperty(Analytics.getAnalytics(), name, value));

export const setCollectionEnabled: typeof Browser.setCollectionEnabled = (isOn) =>
  quietly(() => Analytics.setAnalyticsCollectionEnabled(Analytics.getAnalytics(), isOn));
