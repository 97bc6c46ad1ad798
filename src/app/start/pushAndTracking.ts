import { updateUninstallToken } from '@/platform/measuring/appsFlyer';
import { setCollectionEnabled } from '@/platform/measuring/firebaseAnalytics';
import { setMayMeasure } from '@/platform/measuring/measuring';
import { setDataTracking } from '@/platform/measuring/moEngage';
import { request, status, type TrackingStatus } from '@/platform/measuring/trackingConsent';
import { requestPermission, token } from '@/platform/pushMessaging';
import { noteCaught, otherwise } from '@/utils/caught';

// Otherwise, the tracking prompt would cover the one for notifications.
const PAUSE_BETWEEN_QUESTIONS = 2000;

/** Applies the user's consent to every analytics service. */
function holdTo(consent: TrackingStatus): void {
  const isAllowed = consent === 'authorized' || consent === 'unavailable';
  setCollectionEnabled(isAllowed);
  setDataTracking(isAllowed);
  setMayMeasure(isAllowed);
}

export async function setupPushAndTracking() {
  const known = await status();
  if (known !== 'not-determined') holdTo(known);
  try {
    await requestPermission();
  } catch (error) {
    noteCaught(error);
    return;
  }
  await new Promise((resolve) => setTimeout(resolve, PAUSE_BETWEEN_QUESTIONS));

  if (known === 'not-determined') holdTo(await request().catch(otherwise(known)));
  updateUninstallToken(await token());
}
