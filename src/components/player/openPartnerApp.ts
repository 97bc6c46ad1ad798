import type { PlaybackSource } from '@/constants/records';
import { canOpenLink, openLink } from '@/platform/links';
import { platformName } from '@/platform/platformName';
import { logIfBug } from '@/utils/caughtErrors';
import { showErrorMessage } from '@/utils/flashMessages';

export const VIDEO_UNAVAILABLE_MESSAGE = 'This video is unavailable at the moment. Please try again later.';
const CANNOT_OPEN_MESSAGE = 'Unable to Open the link';

/**
 * Opens a title or match in the partner's app. If the app isn't installed, opens the App Store on iOS, and the
 * partner's website on Android. Some links would only open the app's home page, so `titleLink` is appended to them.
 */
export async function openPartnerApp([app, website]: PlaybackSource[], titleLink = ''): Promise<void> {
  const link = app?.playback_url ?? '';
  try {
    if (await canOpenLink(link)) {
      await openLink(app.addSeoUrl ? link + titleLink : link);
      return;
    }
    const fallbackLink = platformName() === 'ios' ? app?.appStoreLink : website?.playback_url;
    if (fallbackLink) await openLink(fallbackLink);
    else showErrorMessage(VIDEO_UNAVAILABLE_MESSAGE);
  } catch (error) {
    logIfBug(error);
    showErrorMessage(CANNOT_OPEN_MESSAGE);
  }
}
