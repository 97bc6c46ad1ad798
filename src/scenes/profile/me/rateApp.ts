import { analyticsTracker } from '@/analytics/analyticsTracker';
import { getSupportPageUrls } from '@/account/supportPages';
import { canOpenLink, openLink } from '@/platform/links';
import { platformName } from '@/platform/platformName';
import * as storeReview from '@/platform/storeReview';
import { logIfBug } from '@/utils/caughtErrors';

async function promptForRating(): Promise<void> {
  if (await storeReview.isAvailable()) return storeReview.request();
  const { SHARE_APPSTORE, SHARE_PLAYSTORE } = await getSupportPageUrls();
  if (platformName() === 'ios') {
    if (SHARE_APPSTORE) await openLink(SHARE_APPSTORE);
  } else if (SHARE_PLAYSTORE && (await canOpenLink(SHARE_PLAYSTORE))) {
    await openLink(SHARE_PLAYSTORE);
  }
}

/** Asks for a rating inside the app. If that isn't possible, opens the app's store page. */
export async function rateApp(): Promise<void> {
  analyticsTracker.track('rate_app', { eventAction: 'settings' });
  await promptForRating().catch(logIfBug);
}
