import { updateUninstallToken } from '@/platform/appsFlyer';
import { setCollectionEnabled } from '@/platform/firebaseAnalytics';
import { requestPermission, token } from '@/platform/pushMessaging';
import { request, status } from '@/platform/trackingConsent';

// The question about tracking would otherwise cover the one about messages.
const PAUSE_BETWEEN_QUESTIONS = 2000;

export async function setupPushAndTracking() {
  try {
    await requestPermission();
  } catch {
    return;
  }
  await new Promise((resolve) => setTimeout(resolve, PAUSE_BETWEEN_QUESTIONS));

  let consent = await status();
  if (consent === 'not-determined') consent = await request().catch(() => consent);
  updateUninstallToken(await token());
  setCollectionEnabled(consent === 'authorized' || consent === 'unavailable');
}
