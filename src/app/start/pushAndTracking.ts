import { enableUninstallTracking } from '@/platform/analytics/appsFlyer';
import { setCollectionEnabled } from '@/platform/analytics/firebaseAnalytics';
import { setTrackingAllowed } from '@/platform/analytics/whenTrackingAllowed';
import { setDataTracking } from '@/platform/analytics/moEngage';
import {
  getTrackingConsent,
  requestTrackingConsent,
  type TrackingConsent,
} from '@/platform/analytics/trackingConsent';
import { getPushToken, requestPushPermission } from '@/platform/pushMessaging';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';

/** iPhones only show the tracking prompt while the app is active, and the notification prompt makes it inactive. */
const PAUSE_BETWEEN_PROMPTS = 2000;

function applyTrackingConsent(consent: TrackingConsent): void {
  const isAllowed = consent === 'authorized' || consent === 'unavailable';
  setCollectionEnabled(isAllowed);
  setDataTracking(isAllowed);
  setTrackingAllowed(isAllowed);
}

export async function setupPushAndTracking() {
  const currentConsent = await getTrackingConsent();
  if (currentConsent !== 'not-determined') applyTrackingConsent(currentConsent);
  try {
    await requestPushPermission();
  } catch (error) {
    logIfBug(error);
    return;
  }
  await new Promise((resolve) => setTimeout(resolve, PAUSE_BETWEEN_PROMPTS));

  if (currentConsent === 'not-determined')
    applyTrackingConsent(await requestTrackingConsent().catch(fallbackTo(currentConsent)));
  enableUninstallTracking(await getPushToken());
}
