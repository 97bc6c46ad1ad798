import { updateUninstallToken } from '@/platform/measuring/appsFlyer';
import { setCollectionEnabled } from '@/platform/measuring/firebaseAnalytics';
import { setTrackingAllowed } from '@/platform/measuring/whenTrackingAllowed';
import { setDataTracking } from '@/platform/measuring/moEngage';
import { request, status, type TrackingStatus } from '@/platform/measuring/trackingConsent';
import { requestPermission, token } from '@/platform/pushMessaging';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';

/** Without a pause, the tracking prompt would cover the one for notifications. */
const PAUSE_BETWEEN_PROMPTS = 2000;

/** Applies the user's consent to every analytics service. */
function applyTrackingConsent(consent: TrackingStatus): void {
  const isAllowed = consent === 'authorized' || consent === 'unavailable';
  setCollectionEnabled(isAllowed);
  setDataTracking(isAllowed);
  setTrackingAllowed(isAllowed);
}

export async function setupPushAndTracking() {
  const currentConsent = await status();
  if (currentConsent !== 'not-determined') applyTrackingConsent(currentConsent);
  try {
    await requestPermission();
  } catch (error) {
    logIfBug(error);
    return;
  }
  await new Promise((resolve) => setTimeout(resolve, PAUSE_BETWEEN_PROMPTS));

  if (currentConsent === 'not-determined')
    applyTrackingConsent(await request().catch(fallbackTo(currentConsent)));
  updateUninstallToken(await token());
}
