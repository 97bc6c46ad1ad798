import { updateUninstallToken } from '@/platform/measuring/appsFlyer';
import { setCollectionEnabled } from '@/platform/measuring/firebaseAnalytics';
import { setTrackingAllowed } from '@/platform/measuring/whenTrackingAllowed';
import { setDataTracking } from '@/platform/measuring/moEngage';
import { request, status, type TrackingStatus } from '@/platform/measuring/trackingConsent';
import { requestPermission, token } from '@/platform/pushMessaging';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';

// Otherwise, the tracking prompt would cover the one for notifications.
const PAUSE_BETWEEN_QUESTIONS = 2000;

/** Applies the user's consent to every analytics service. */
function applyTrackingConsent(consent: TrackingStatus): void {
  const isAllowed = consent === 'authorized' || consent === 'unavailable';
  setCollectionEnabled(isAllowed);
  setDataTracking(isAllowed);
  setTrackingAllowed(isAllowed);
}

export async function setupPushAndTracking() {
  const known = await status();
  if (known !== 'not-determined') applyTrackingConsent(known);
  try {
    await requestPermission();
  } catch (error) {
    logIfBug(error);
    return;
  }
  await new Promise((resolve) => setTimeout(resolve, PAUSE_BETWEEN_QUESTIONS));

  if (known === 'not-determined') applyTrackingConsent(await request().catch(fallbackTo(known)));
  updateUninstallToken(await token());
}
