import * as Analytics from '@react-native-firebase/analytics';
import type * as Browser from './firebaseAnalytics';
import { quietly } from './quietly';

export const logEvent: typeof Browser.logEvent = (name, params) =>
  quietly(() => Analytics.logEvent(Analytics.getAnalytics(), name, { ...params }));

export const logScreenView: typeof Browser.logScreenView = async (params) =>
  Analytics.logScreenView(Analytics.getAnalytics(), params);

export const setUserProperty: typeof Browser.setUserProperty = (name, value) =>
  quietly(() => Analytics.setUserProperty(Analytics.getAnalytics(), name, value));

export const setCollectionEnabled: typeof Browser.setCollectionEnabled = (isOn) =>
  quietly(() => Analytics.setAnalyticsCollectionEnabled(Analytics.getAnalytics(), isOn));
